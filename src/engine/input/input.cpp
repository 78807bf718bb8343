#include "engine/input/input.h"

#include <array>
#include <utility>
#include <vector>

namespace {

bool IsDown(TouchPhase at) {
    return at == TouchPhase::Began || at == TouchPhase::Moved || at == TouchPhase::Stationary;
}

struct Change {
    TouchPhase phase = TouchPhase::None;
    Vec2 position;
};

struct Finger {
    Change now;               // what this frame sees
    std::vector<Change> fed;  // what the next ones will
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

// What was fed since the last frame, and what this frame sees.
std::string fedText, typed, composed;
std::vector<int> fedKeys, keys;
bool fedBack = false, back = false;

Finger& FingerOf(int number) {
    return fingers.at(static_cast<size_t>(number));
}

// When the first finger has left, one that stayed comes before one that arrives.
void ChooseFirst() {
    for (const TouchPhase wanted : {TouchPhase::Stationary, TouchPhase::Moved, TouchPhase::Began})
        for (int number = 0; number < Input::Fingers; ++number)
            if (Input::Touch(number) == wanted) {
                first = number;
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
const std::string& Input::Composed() {
    return composed;
}
bool Input::BackPressed() {
    return back;
}
const std::string& Input::Typed() {
    return typed;
}
bool Input::KeyPressed(int key) {
    for (int pressed : keys)
        if (pressed == key) return true;
    return false;
}

void Input::PressTouch(Vec2 at, int number) {
    Finger& finger = FingerOf(number);
    if (!IsDown(finger.Latest().phase)) finger.fed.push_back({TouchPhase::Began, at});
}

void Input::MoveTouch(Vec2 at, int number) {
    Finger& finger = FingerOf(number);
    if (!IsDown(finger.Latest().phase)) return;
    if (!finger.fed.empty() && finger.fed.back().phase == TouchPhase::Moved)
        finger.fed.back().position = at;
    else
        finger.fed.push_back({TouchPhase::Moved, at});
}

void Input::ReleaseTouch(bool cancelled, int number) {
    Finger& finger = FingerOf(number);
    const Change latest = finger.Latest();
    if (IsDown(latest.phase))
        finger.fed.push_back({cancelled ? TouchPhase::Cancelled : TouchPhase::Ended, latest.position});
}

void Input::PressBack() {
    fedBack = true;
}
void Input::Type(std::string text) {
    fedText += text;
    composed.clear();
}
void Input::Compose(std::string text) {
    composed = std::move(text);
}
void Input::PressKey(int key) {
    fedKeys.push_back(key);
}

void Input::BeginFrame() {
    const bool firstStays = IsDown(Touch());
    for (Finger& finger : fingers) finger.BeginFrame();
    if (!firstStays) ChooseFirst();
    typed.swap(fedText);
    fedText.clear();
    keys.swap(fedKeys);
    fedKeys.clear();
    back = std::exchange(fedBack, false);
}

void Input::Clear() {
    fingers = {};
    composed.clear();
    fedKeys.clear();
    fedText.clear();
    fedBack = false;
    BeginFrame();
}
