/*
 * Shows a message with one yes button. The rules given to Open decide whether a press closes it,
 * after how many seconds it closes by itself, and which group can withdraw it.
 */
#include "ui/qz_pp1_button.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(QZPp1Button)

void QZPp1Button::Bind(Binder& bind) {
    BindQuestion(bind, "txtMsg", false);
}

void QZPp1Button::Open(PopupText text, PopupRules rules) {
    rules_ = rules;
    QZPopup::Open(std::move(text), {"all_confirm", "all_ok", nullptr});
    CloseAfter(rules.seconds);
}

bool QZPp1Button::IsSaying(const PopupText& text) const {
    // If either text has an action for yes, the result is false even when the words are equal.
    return IsOpen() && !text_.yes && !text.yes && text_.message == text.message && text_.title == text.title;
}

void QZPp1Button::BtnYesPressed() {
    if (rules_.close)
        Answer(text_.yes);
    else
        Press(text_.yes);
}

void QZPp1Button::CloseGroup(int group) {
    if (IsOpen() && group == rules_.group) Withdraw();
}
