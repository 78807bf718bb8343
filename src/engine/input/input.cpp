#include "engine/input/input.h"

#include <utility>
#include <vector>

namespace {

struct Change {
    TouchPhase phase;  // Began, Moved, Ended or Cancelled
    Vec2 position;
};

// What was fed since the last frame, and what this frame sees.
std::vector<Change> changes;
std::string fedText;
std::vector<int> fedKeys;
bool fedBack = false;

TouchPhase phase = TouchPhase::None;
Vec2 position;
std::string typed;
std::vector<int> keys;
bool back = false;

bool Down(TouchPhase at) {
    return at == TouchPhase::Began || at == TouchPhase::Moved || at == TouchPhase::Stationary;
}

// Whether the finger is down once all changes are taken over.
bool WillBeDown() {
    return Down(changes.empty() ? phase : changes.back().phase);
}

}  // namespace

TouchPhase Input::Touch() {
    return phase;
}
Vec2 Input::TouchPosition() {
    return position;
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

void Input::PressTouch(Vec2 at) {
    if (!WillBeDown()) changes.push_back({TouchPhase::Began, at});
}

void Input::MoveTouch(Vec2 at) {
    if (!WillBeDown()) return;
    if (!changes.empty() && changes.back().phase == TouchPhase::Moved)
        changes.back().position = at;
    else
        changes.push_back({TouchPhase::Moved, at});
}

void Input::ReleaseTouch(bool cancelled) {
    if (!WillBeDown()) return;
    Vec2 last = changes.empty() ? position : changes.back().position;
    changes.push_back({cancelled ? TouchPhase::Cancelled : TouchPhase::Ended, last});
}

void Input::PressBack() {
    fedBack = true;
}
void Input::Type(std::string text) {
    fedText += text;
}
void Input::PressKey(int key) {
    fedKeys.push_back(key);
}

void Input::BeginFrame() {
    if (!changes.empty()) {
        phase = changes.front().phase;
        position = changes.front().position;
        changes.erase(changes.begin());
    } else {
        phase = Down(phase) ? TouchPhase::Stationary : TouchPhase::None;
    }
    typed.swap(fedText);
    fedText.clear();
    keys.swap(fedKeys);
    fedKeys.clear();
    back = std::exchange(fedBack, false);
}

void Input::Clear() {
    changes.clear();
    fedKeys.clear();
    fedText.clear();
    fedBack = false;
    phase = TouchPhase::None;
    BeginFrame();
}
