/*
 * Translates SDL's events into calls to Input. Fingers and the left mouse button share one path
 * through Touch, which gives each pair of SDL ids a slot in `fingers_` and passes the slot's index
 * on as Input's finger. A slot stays taken from the press until the release or ForgetFingers, and
 * events of a finger without a slot are dropped. Keys take a separate path, on which Escape and a
 * phone's back button become one action.
 */
#include "engine/input/device_input.h"

#include <SDL.h>

#include <algorithm>

#include "engine/draw/screen.h"

namespace {

int KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_KP_ENTER: return Input::Return;
        case SDLK_LEFT: return Input::ArrowLeft;
        case SDLK_RIGHT: return Input::ArrowRight;
        case SDLK_UP: return Input::ArrowUp;
        case SDLK_DOWN: return Input::ArrowDown;
        case SDLK_HOME: return Input::Home;
        case SDLK_END: return Input::End;
        default: return code <= SDLK_DELETE ? code : 0;  // SDL's codes up to Delete are ASCII. 0: ignored.
    }
}

void HandleKey(const SDL_KeyboardEvent& event) {
    const SDL_Keycode code = event.keysym.sym;
    if (code == SDLK_ESCAPE || code == SDLK_AC_BACK) {
        if (event.type == SDL_KEYDOWN && !event.repeat) Input::PressBack();
    } else if (const int key = KeyOf(code); key != 0) {
        // Repeats of a held key are passed on too: Input adds a keystroke for them, but doesn't
        // count them as new presses.
        if (event.type == SDL_KEYDOWN)
            Input::PressKey(key, event.keysym.mod & (KMOD_CTRL | KMOD_GUI));
        else
            Input::ReleaseKey(key);
    }
}

// Converts fractions of the window, from its upper left corner, to a position on the screen.
Vec2 ToScreen(Vec2 fraction) {
    // SDL's y runs down and Screen's runs up: on a screen of 1560 x 720, the fraction (0.25, 0.25)
    // becomes (390, 540).
    return Screen::Size() * Vec2{fraction.x, 1 - fraction.y};
}

}  // namespace

void DeviceInput::HandleEvent(const SDL_Event& event, Vec2 windowSize) {
    // Ignores what SDL reports a second time: touches as events of a mouse, clicks as touches, and a touch
    // pad's fingers, which have no window.
    const auto mouse = [&](const auto& mouseEvent, TouchPhase phase) {
        if (mouseEvent.which == SDL_TOUCH_MOUSEID) return;
        const Vec2 fraction{float(mouseEvent.x) / windowSize.x, float(mouseEvent.y) / windowSize.y};
        Input::MoveMouse(ToScreen(fraction));
        // While the button is up, the mouse has no slot, so Touch drops its motion and only
        // MoveMouse has an effect.
        Touch({SDL_MOUSE_TOUCHID, 0}, phase, fraction);
    };
    const auto finger = [&](TouchPhase phase) {
        const SDL_TouchFingerEvent& touch = event.tfinger;
        if (touch.touchId == SDL_MOUSE_TOUCHID || touch.windowID == 0) return;
        Touch({touch.touchId, touch.fingerId}, phase, {touch.x, touch.y});
    };
    switch (event.type) {
        case SDL_FINGERDOWN: finger(TouchPhase::Began); break;
        case SDL_FINGERMOTION: finger(TouchPhase::Moved); break;
        case SDL_FINGERUP: finger(TouchPhase::Ended); break;
        case SDL_MOUSEMOTION: mouse(event.motion, TouchPhase::Moved); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                mouse(event.button,
                      event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended);
            break;
        case SDL_MOUSEWHEEL: Input::TurnWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: HandleKey(event.key); break;
        case SDL_TEXTINPUT: Input::Type(event.text.text); break;
        case SDL_TEXTEDITING: Input::SetComposition(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:  // A composition that is too long for SDL_TEXTEDITING.
            Input::SetComposition(event.editExt.text);
            // SDL leaves this text to the receiver of the event. Input has its own copy by now, as
            // SetComposition takes a std::string.
            SDL_free(event.editExt.text);
            break;
        default: break;
    }
}

void DeviceInput::Touch(FingerId id, TouchPhase phase, Vec2 fraction) {
    // A known id keeps its slot, even if it begins again. Only a new press may take a free one.
    auto entry = std::ranges::find(fingers_, std::optional(id));
    if (entry == fingers_.end() && phase == TouchPhase::Began)
        entry = std::ranges::find(fingers_, std::optional<FingerId>());
    // Happens if all slots are taken, if the finger was forgotten while it was down, or if the
    // mouse moves without a press.
    if (entry == fingers_.end()) return;
    const int finger = int(entry - fingers_.begin());
    const Vec2 position = ToScreen(fraction);
    if (phase == TouchPhase::Began) {
        *entry = id;
        Input::PressTouch(position, finger);
    } else if (phase == TouchPhase::Moved) {
        Input::MoveTouch(position, finger);
    } else {
        // The slot is free at once, so another press may reuse the index before the next frame.
        // Input queues the release and the new press, so neither is lost.
        entry->reset();
        constexpr bool canceled = false;
        Input::ReleaseTouch(canceled, finger);
    }
}
