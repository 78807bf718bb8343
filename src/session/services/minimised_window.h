#pragma once

#include <optional>

#include "assets/mixer.h"
#include "ui/kit/singleton.h"

// Keeps the game silent while its window is minimised. It goes on fighting.
class MinimisedWindow : public Singleton<MinimisedWindow> {
public:
    void Frame() override;

private:
    std::optional<Mixer::Mute> mute_;
};
