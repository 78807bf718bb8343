#pragma once

#include "assets/mixer.h"
#include "ui/kit/singleton.h"

// Keeps the game silent while its window is minimized. It goes on fighting.
class MinimizedWindow : public Singleton<MinimizedWindow> {
public:
    void Frame() override;

private:
    Hold mute_;
};
