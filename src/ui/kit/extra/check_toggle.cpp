/*
 * Colours the picture and text of a toggle, first when created and then on each change. The
 * callback installed in Created calls the virtual Paint, so a subclass changes the look without
 * hooking in again.
 */
#include "ui/kit/extra/check_toggle.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(CheckToggle)
REGISTER_COMPONENT(CheckToggleImage)

void CheckToggle::Bind(Binder& bind) {
    bind.Part("image", image_);
    bind.Part("label", text_);
}

void CheckToggle::Created() {
    auto* toggle = object->Get<Toggle>();
    // Wraps the earlier handler, which still gets each change, after the new colours are set.
    toggle->onChange = [this, previous = toggle->onChange](bool on) {
        Paint(on);
        if (previous) previous(on);
    };
    Paint(toggle->IsOn());
}

void CheckToggle::Paint(bool on) {
    image_->color = on ? Color::White() : Color::Bytes(166, 166, 166, 178);
    text_->color = Color::Black();
}

void CheckToggleImage::Bind(Binder& bind) {
    bind.Part("image", image_);
}

// Leaves text_ alone, since this class never binds it.
void CheckToggleImage::Paint(bool) {
    image_->color = Color::Black();
}
