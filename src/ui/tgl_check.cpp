#include "ui/tgl_check.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(tglCheck)

void tglCheck::Bind(Binder& bind) {
    bind.Part("image", image);
    bind.Part("txt", text);
    bind.Value("on", on_);
    bind.Value("off", off_);
}

void tglCheck::Created() {
    auto* toggle = object->Get<Toggle>();
    toggle->onChange = [this, told = toggle->onChange](bool on) {
        ColorChange(on);
        if (told) told(on);
    };
    ColorChange(toggle->On());
}

void tglCheck::ColorChange(bool on) {
    image->color = on ? on_ : off_;
    text->color = Color::Black();
}
