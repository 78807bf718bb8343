/*
 * Opens a question with default keys for both buttons; rules other than the group return to their
 * defaults.
 */
#include "ui/qz_pp2_button.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(QZPp2Button)

void QZPp2Button::Bind(Binder& bind) {
    BindQuestion(bind, "txtMsg");
}

void QZPp2Button::Open(PopupText text, int group) {
    rules_ = {.group = group};
    QZPopup::Open(std::move(text), {"all_confirm", "all_yes", "all_no"});
}
