/*
 * Collects input as it arrives and hands it to the game in steps of one frame. Events fill a queue
 * for each finger and `nextInput`; BeginFrame then takes one state from each queue and the whole
 * of `nextInput`, and the queries return these until the next call. Held keys, the composition and
 * the mouse's position bypass this and change at once.
 */
#include "engine/input/input.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

bool IsDown(TouchPhase phase) {
    return phase == TouchPhase::Began || phase == TouchPhase::Moved || phase == TouchPhase::Stationary;
}

struct TouchState {
    TouchPhase phase = TouchPhase::None;
    Vec2 position;
};

struct Finger {
    TouchState current;              // The state in this frame.
    std::vector<TouchState> queued;  // The states in the next frames.
    // New events are checked against this state and not against `current`, which may be several
    // queued states behind.
    const TouchState& Latest() const { return queued.empty() ? current : queued.back(); }

    // Takes a single state per frame, so that a quick tap isn't missed: if Began and Ended arrive
    // together, the game sees Began, then Ended in the next frame, then None.
    void BeginFrame() {
        if (queued.empty()) {
            current.phase = IsDown(current.phase) ? TouchPhase::Stationary : TouchPhase::None;
            return;
        }
        current = queued.front();
        queued.erase(queued.begin());
    }
};

std::array<Finger, Input::MaxFingers> fingers;
int firstFinger = 0;

// The input of a frame, apart from touches.
struct FrameInput {
    std::vector<Input::Keystroke> keystrokes;
    std::vector<int> pressedKeys, releasedKeys;
    Vec2 wheel;
    bool backPressed = false;
};
FrameInput nextInput, currentInput;  // For the next frame and for this one.
std::vector<int> heldKeys;
std::string composition;
Vec2 mousePosition;

bool Contains(const std::vector<int>& keys, int key) {
    return std::ranges::find(keys, key) != keys.end();
}

Finger& FingerOf(int index) {
    // at() throws if the index is out of range.
    return fingers.at(size_t(index));
}

// Chooses a new first finger after the old one was lifted. Fingers that were already down have priority.
void ChooseFirstFinger() {
    // If no finger is down, `firstFinger` keeps its value.
    for (const TouchPhase phase : {TouchPhase::Stationary, TouchPhase::Moved, TouchPhase::Began})
        for (int index = 0; index < Input::MaxFingers; ++index)
            if (Input::Touch(index) == phase) {
                firstFinger = index;
                return;
            }
}

}  // namespace

TouchPhase Input::Touch(int finger) {
    return FingerOf(finger).current.phase;
}
Vec2 Input::TouchPosition(int finger) {
    return FingerOf(finger).current.position;
}
bool Input::IsFingerDown(int finger) {
    return IsDown(Touch(finger));
}
TouchPhase Input::Touch() {
    return Touch(firstFinger);
}
Vec2 Input::TouchPosition() {
    return TouchPosition(firstFinger);
}

Vec2 Input::MousePosition() {
    return mousePosition;
}
Vec2 Input::Wheel() {
    return currentInput.wheel;
}
// Tells the state at this moment: a key pressed and released between two frames is not down, but
// IsKeyPressed and IsKeyReleased are both true in the next frame.
bool Input::IsKeyDown(int key) {
    return Contains(heldKeys, key);
}
bool Input::IsKeyPressed(int key) {
    return Contains(currentInput.pressedKeys, key);
}
bool Input::IsKeyReleased(int key) {
    return Contains(currentInput.releasedKeys, key);
}
bool Input::IsBackPressed() {
    return currentInput.backPressed;
}
const std::vector<Input::Keystroke>& Input::Keystrokes() {
    return currentInput.keystrokes;
}
const std::string& Input::Composition() {
    return composition;
}

// Moving the mouse or releasing a key doesn't count, but the frame in which a touch ends does.
bool Input::HasPlayerInput() {
    const auto touched = [](const Finger& finger) { return finger.current.phase != TouchPhase::None; };
    return std::ranges::any_of(fingers, touched) || !currentInput.keystrokes.empty() ||
           !currentInput.pressedKeys.empty() || currentInput.backPressed || currentInput.wheel != Vec2{};
}

void Input::PressTouch(Vec2 position, int index) {
    Finger& finger = FingerOf(index);
    if (!IsDown(finger.Latest().phase)) finger.queued.push_back({TouchPhase::Began, position});
}

void Input::MoveTouch(Vec2 position, int index) {
    Finger& finger = FingerOf(index);
    if (!IsDown(finger.Latest().phase)) return;
    // Joins moves that wait for the same frame. If each were queued, ten moves would take ten
    // frames and the touch would lag behind the finger.
    if (!finger.queued.empty() && finger.queued.back().phase == TouchPhase::Moved)
        finger.queued.back().position = position;
    else
        finger.queued.push_back({TouchPhase::Moved, position});
}

void Input::ReleaseTouch(bool canceled, int index) {
    Finger& finger = FingerOf(index);
    const TouchState latest = finger.Latest();
    // The release repeats the last known position, and is ignored if the finger isn't down.
    if (IsDown(latest.phase))
        finger.queued.push_back({canceled ? TouchPhase::Canceled : TouchPhase::Ended, latest.position});
}

void Input::MoveMouse(Vec2 position) {
    mousePosition = position;
}
void Input::TurnWheel(Vec2 notches) {
    nextInput.wheel += notches;
}

void Input::PressKey(int key, bool command) {
    // The system repeats a held key, which must not count as another press.
    if (!Contains(heldKeys, key)) {
        heldKeys.push_back(key);
        nextInput.pressedKeys.push_back(key);
    }
    // During a composition the keys belong to the input method, so they add no keystrokes, though
    // they still count as pressed and held.
    if (composition.empty()) nextInput.keystrokes.push_back({{}, key, command});
}
void Input::ReleaseKey(int key) {
    // Ignores keys that Clear has already released.
    if (!Contains(heldKeys, key)) return;
    std::erase(heldKeys, key);
    nextInput.releasedKeys.push_back(key);
}

void Input::PressBack() {
    nextInput.backPressed = true;
}
void Input::Type(std::string text) {
    nextInput.keystrokes.push_back({std::move(text)});
    composition.clear();
}
void Input::SetComposition(std::string text) {
    composition = std::move(text);
}

void Input::BeginFrame() {
    // Asked before the fingers advance, so the frame in which the first finger ends still reports
    // its Ended. Another finger can take over one frame later.
    const bool firstStays = IsDown(Touch());
    for (Finger& finger : fingers) finger.BeginFrame();
    if (!firstStays) ChooseFirstFinger();
    // Leaves `nextInput` empty, so that presses, keystrokes and turns of the wheel last for one
    // frame.
    currentInput = std::exchange(nextInput, {});
}

// Touches go straight to None, without Ended or Canceled, and held keys aren't reported as
// released.
void Input::Clear() {
    fingers = {};
    heldKeys.clear();
    composition.clear();
    nextInput = {};
    // Moves the emptied input into the current frame too, so that queries right after Clear find
    // no old presses.
    BeginFrame();
}
