#pragma once

#include "ui/kit/singleton.h"

// Tells the player when the save files can't be written: once, and again only after they could.
class DiskWatch : public Singleton<DiskWatch> {
public:
    void Frame() override;

private:
    bool told_ = false;
};
