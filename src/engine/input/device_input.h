#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <utility>

#include "engine/input/input.h"

union SDL_Event;

// Feeds Input with what a window hears: fingers, the mouse as one more of them, keys and input methods.
class DeviceInput {
public:
    void Handle(const SDL_Event& event, Vec2 windowSize);
    void Forget() { fingers_ = {}; }  // the fingers that are down

private:
    using FingerName = std::pair<int64_t, int64_t>;  // the device, and its own number for the finger
    void Touch(FingerName name, TouchPhase phase, Vec2 share);

    std::array<std::optional<FingerName>, Input::Fingers> fingers_;
};
