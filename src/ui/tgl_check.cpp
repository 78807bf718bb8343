/*
 * Recolours a toggle's parts when its state changes, by wrapping the handler that the toggle
 * already has.
 */
#include "ui/tgl_check.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(tglCheck)
REGISTER_COMPONENT(tglCheckImg)

void tglCheck::Bind(Binder& bind) {
    bind.Part("image", image);
    bind.Part("txt", text);
}

void tglCheck::Created() {
    auto* toggle = object->Get<Toggle>();
    // `told` keeps the earlier handler, which would otherwise be lost, and runs after the
    // recolouring.
    toggle->onChange = [this, told = toggle->onChange](bool on) {
        ColorChange(on);
        if (told) told(on);
    };
    // The handler reacts to changes, so the initial state is coloured here.
    ColorChange(toggle->On());
}

void tglCheck::ColorChange(bool on) {
    image->color = on ? Color::White() : Color::Bytes(166, 166, 166, 178);
    text->color = Color::Black();
}

void tglCheckImg::Bind(Binder& bind) {
    bind.Part("image", image);
}

void tglCheckImg::ColorChange(bool) {
    image->color = Color::Black();
}
