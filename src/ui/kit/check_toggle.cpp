/*
 * Tints a toggle's picture and text whenever the toggle changes. Created hooks into the toggle's
 * callback and paints once for the starting state. It calls ColorChange virtually, so the subclass
 * replaces only the binding and the colouring.
 */
#include "ui/kit/check_toggle.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(CheckToggle)
REGISTER_COMPONENT(CheckToggleImage)

void CheckToggle::Bind(Binder& bind) {
    bind.Part("image", image);
    bind.Part("txt", text);
}

void CheckToggle::Created() {
    auto* toggle = object->Get<Toggle>();
    // The handler set before this one is kept and called after the colours, so hooking in doesn't
    // silence it.
    toggle->onChange = [this, told = toggle->onChange](bool on) {
        ColorChange(on);
        if (told) told(on);
    };
    ColorChange(toggle->On());
}

void CheckToggle::ColorChange(bool on) {
    image->color = on ? Color::White() : Color::Bytes(166, 166, 166, 178);
    text->color = Color::Black();
}

void CheckToggleImage::Bind(Binder& bind) {
    bind.Part("image", image);
}

// Must not touch text, which stays null because this class binds only the picture.
void CheckToggleImage::ColorChange(bool) {
    image->color = Color::Black();
}
