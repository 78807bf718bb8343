#include "ui/popups/message_popup.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(MessagePopup)

void MessagePopup::Bind(Binder& bind) {
    BindQuestion(bind, "txtMsg", false);
}

void MessagePopup::Open(PopupText text, PopupRules rules) {
    rules_ = rules;
    GamePopup::Open(std::move(text), {"all_confirm", "all_ok", nullptr});
    CloseAfter(rules.seconds);
}

bool MessagePopup::IsSaying(const PopupText& text) const {
    return IsOpen() && !text_.yes && !text.yes && text_.message == text.message && text_.title == text.title;
}

void MessagePopup::BtnYesPressed() {
    if (rules_.close)
        Answer(text_.yes);
    else
        Press(text_.yes);
}

void MessagePopup::CloseGroup(int group) {
    if (IsOpen() && group == rules_.group) Withdraw();
}
