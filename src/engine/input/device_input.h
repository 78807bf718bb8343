#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <utility>

#include "engine/input/input.h"

union SDL_Event;

// Passes a window's events to Input: touches, keys and typed text. The left mouse button counts as a finger.
class DeviceInput {
public:
    void HandleEvent(const SDL_Event& event, Vec2 windowSize);
    void ForgetFingers() { fingers_ = {}; }

private:
    using FingerId = std::pair<int64_t, int64_t>;  // Ids of the device and of the finger on it.
    void Touch(FingerId id, TouchPhase phase, Vec2 fraction);

    std::array<std::optional<FingerId>, Input::MaxFingers> fingers_;
};
