#include "engine/input/device_input.h"

#include <SDL.h>

#include <algorithm>

#include "engine/draw/screen.h"

namespace {

void Press(SDL_Keycode key) {
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: Input::PressBack(); break;
        case SDLK_BACKSPACE: Input::PressKey(Input::Backspace); break;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: Input::PressKey(Input::Return); break;
        default: break;
    }
}

}  // namespace

void DeviceInput::Handle(const SDL_Event& event, Vec2 windowSize) {
    // A touch screen also poses as a mouse, and a touch pad as fingers without a window: each counts once.
    const auto mouse = [&](const auto& told, TouchPhase phase) {
        if (told.which == SDL_TOUCH_MOUSEID) return;
        Touch({SDL_MOUSE_TOUCHID, 0}, phase, {float(told.x) / windowSize.x, float(told.y) / windowSize.y});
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
        case SDL_KEYDOWN: Press(event.key.keysym.sym); break;
        case SDL_TEXTINPUT: Input::Type(event.text.text); break;
        case SDL_TEXTEDITING: Input::Compose(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:  // too long for the event itself
            Input::Compose(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        default: break;
    }
}

// `share` counts from the window's upper left corner, 0 to 1.
void DeviceInput::Touch(FingerName name, TouchPhase phase, Vec2 share) {
    auto place = std::ranges::find(fingers_, std::optional(name));
    if (place == fingers_.end() && phase == TouchPhase::Began)
        place = std::ranges::find(fingers_, std::optional<FingerName>());
    if (place == fingers_.end()) return;
    const int finger = static_cast<int>(place - fingers_.begin());
    const Vec2 position = Screen::Size() * Vec2{share.x, 1 - share.y};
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
