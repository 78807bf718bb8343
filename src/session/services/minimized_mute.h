#pragma once

#include "assets/mixer.h"
#include "ui/kit/singleton.h"

// Mutes the game while its window is minimized. The fight continues.
class MinimizedMute : public Singleton<MinimizedMute> {
public:
    void Frame() override;

private:
    Hold mute_;
};
