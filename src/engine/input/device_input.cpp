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
        default: return code <= SDLK_DELETE ? code : 0;  // those that write are told by their character
    }
}

void Press(const SDL_KeyboardEvent& event) {
    const SDL_Keycode code = event.keysym.sym;
    if (code == SDLK_ESCAPE || code == SDLK_AC_BACK) {
        if (event.type == SDL_KEYDOWN && !event.repeat) Input::PressBack();
    } else if (const int key = KeyOf(code); key != 0) {
        if (event.type == SDL_KEYDOWN)
            Input::PressKey(key, event.keysym.mod & (KMOD_CTRL | KMOD_GUI));
        else
            Input::ReleaseKey(key);
    }
}

// `share` counts from the window's upper left corner, 0 to 1.
Vec2 PlaceOf(Vec2 share) {
    return Screen::Size() * Vec2{share.x, 1 - share.y};
}

}  // namespace

void DeviceInput::Handle(const SDL_Event& event, Vec2 windowSize) {
    // A touch screen also poses as a mouse, and a touch pad as fingers without a window: each counts once.
    const auto mouse = [&](const auto& told, TouchPhase phase) {
        if (told.which == SDL_TOUCH_MOUSEID) return;
        const Vec2 share{float(told.x) / windowSize.x, float(told.y) / windowSize.y};
        Input::MoveMouse(PlaceOf(share));
        if (phase == TouchPhase::Began) Input::PressMouse();
        Touch({SDL_MOUSE_TOUCHID, 0}, phase, share);
    };
    const auto finger = [&](TouchPhase phase) {
        const SDL_TouchFingerEvent& told = event.tfinger;
        if (told.touchId == SDL_MOUSE_TOUCHID || told.windowID == 0) return;
        Touch({told.touchId, told.fingerId}, phase, {told.x, told.y});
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
        case SDL_KEYUP: Press(event.key); break;
        case SDL_TEXTINPUT: Input::Type(event.text.text); break;
        case SDL_TEXTEDITING: Input::Compose(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:  // too long for the event itself
            Input::Compose(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        default: break;
    }
}

void DeviceInput::Touch(FingerName name, TouchPhase phase, Vec2 share) {
    auto place = std::ranges::find(fingers_, std::optional(name));
    if (place == fingers_.end() && phase == TouchPhase::Began)
        place = std::ranges::find(fingers_, std::optional<FingerName>());
    if (place == fingers_.end()) return;
    const int finger = int(place - fingers_.begin());
    const Vec2 position = PlaceOf(share);
    if (phase == TouchPhase::Began) {
        *place = name;
        Input::PressTouch(position, finger);
    } else if (phase == TouchPhase::Moved) {
        Input::MoveTouch(position, finger);
    } else {
        place->reset();
        Input::ReleaseTouch(false, finger);
    }
}
