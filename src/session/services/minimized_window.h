#pragma once

#include "assets/mixer.h"
#include "ui/kit/singleton.h"

// Mutes the game while its window is minimized. The fight continues.
class MinimizedWindow : public Singleton<MinimizedWindow> {
public:
    void Frame() override;

private:
    Hold mute_;
};
