#pragma once

#include "ui/kit/singleton.h"

// Shows a message when the save files can't be written. It is shown again only if they could be written in
// between.
class DiskWatch : public Singleton<DiskWatch> {
public:
    void Frame() override;

private:
    bool reported_ = false;
};
