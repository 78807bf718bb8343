#include "engine/input/input.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

bool IsDown(TouchPhase phase) {
    return phase == TouchPhase::Began || phase == TouchPhase::Moved || phase == TouchPhase::Stationary;
}

struct Change {
    TouchPhase phase = TouchPhase::None;
    Vec2 position;
};

struct Finger {
    Change now;               // In this frame.
    std::vector<Change> fed;  // In the next frames.
    const Change& Latest() const { return fed.empty() ? now : fed.back(); }

    void BeginFrame() {
        if (fed.empty()) {
            now.phase = IsDown(now.phase) ? TouchPhase::Stationary : TouchPhase::None;
            return;
        }
        now = fed.front();
        fed.erase(fed.begin());
    }
};

std::array<Finger, Input::Fingers> fingers;
int first = 0;

// The input of a frame, apart from touches.
struct Happened {
    std::vector<Input::Stroke> strokes;
    std::vector<int> pressed, released;
    Vec2 wheel;
    bool back = false, mouse = false;
};
Happened fed, now;  // For the next frame and for this one.
std::vector<int> held;
std::string composed;
Vec2 mouse;

bool Has(const std::vector<int>& keys, int key) {
    return std::ranges::find(keys, key) != keys.end();
}

Finger& FingerOf(int index) {
    return fingers.at(size_t(index));
}

// Chooses a new first finger after the old one was lifted. Fingers that were already down have priority.
void ChooseFirst() {
    for (const TouchPhase phase : {TouchPhase::Stationary, TouchPhase::Moved, TouchPhase::Began})
        for (int index = 0; index < Input::Fingers; ++index)
            if (Input::Touch(index) == phase) {
                first = index;
                return;
            }
}

}  // namespace

TouchPhase Input::Touch(int finger) {
    return FingerOf(finger).now.phase;
}
Vec2 Input::TouchPosition(int finger) {
    return FingerOf(finger).now.position;
}
bool Input::Down(int finger) {
    return IsDown(Touch(finger));
}
TouchPhase Input::Touch() {
    return Touch(first);
}
Vec2 Input::TouchPosition() {
    return TouchPosition(first);
}

Vec2 Input::MousePosition() {
    return mouse;
}
bool Input::MousePressed() {
    return now.mouse;
}
Vec2 Input::Wheel() {
    return now.wheel;
}
bool Input::KeyDown(int key) {
    return Has(held, key);
}
bool Input::KeyPressed(int key) {
    return Has(now.pressed, key);
}
bool Input::KeyReleased(int key) {
    return Has(now.released, key);
}
bool Input::BackPressed() {
    return now.back;
}
const std::vector<Input::Stroke>& Input::Strokes() {
    return now.strokes;
}
const std::string& Input::Composed() {
    return composed;
}

bool Input::Attended() {
    const auto touched = [](const Finger& finger) { return finger.now.phase != TouchPhase::None; };
    return std::ranges::any_of(fingers, touched) || !now.strokes.empty() || !now.pressed.empty() ||
           now.back || now.wheel != Vec2{};
}

void Input::PressTouch(Vec2 position, int index) {
    Finger& finger = FingerOf(index);
    if (!IsDown(finger.Latest().phase)) finger.fed.push_back({TouchPhase::Began, position});
}

void Input::MoveTouch(Vec2 position, int index) {
    Finger& finger = FingerOf(index);
    if (!IsDown(finger.Latest().phase)) return;
    if (!finger.fed.empty() && finger.fed.back().phase == TouchPhase::Moved)
        finger.fed.back().position = position;
    else
        finger.fed.push_back({TouchPhase::Moved, position});
}

void Input::ReleaseTouch(bool canceled, int index) {
    Finger& finger = FingerOf(index);
    const Change latest = finger.Latest();
    if (IsDown(latest.phase))
        finger.fed.push_back({canceled ? TouchPhase::Canceled : TouchPhase::Ended, latest.position});
}

void Input::MoveMouse(Vec2 position) {
    mouse = position;
}
void Input::PressMouse() {
    fed.mouse = true;
}
void Input::TurnWheel(Vec2 notches) {
    fed.wheel += notches;
}

void Input::PressKey(int key, bool command) {
    if (!Has(held, key)) {
        held.push_back(key);
        fed.pressed.push_back(key);
    }
    if (composed.empty()) fed.strokes.push_back({{}, key, command});
}
void Input::ReleaseKey(int key) {
    if (std::erase(held, key) > 0) fed.released.push_back(key);
}

void Input::PressBack() {
    fed.back = true;
}
void Input::Type(std::string text) {
    fed.strokes.push_back({std::move(text)});
    composed.clear();
}
void Input::Compose(std::string text) {
    composed = std::move(text);
}

void Input::BeginFrame() {
    const bool firstStays = IsDown(Touch());
    for (Finger& finger : fingers) finger.BeginFrame();
    if (!firstStays) ChooseFirst();
    now = std::exchange(fed, {});
}

void Input::Clear() {
    fingers = {};
    held.clear();
    composed.clear();
    fed = {};
    BeginFrame();
}
