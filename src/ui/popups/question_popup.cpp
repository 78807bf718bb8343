#include "ui/popups/question_popup.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(QuestionPopup)

void QuestionPopup::Bind(Binder& bind) {
    BindQuestion(bind, "txtMsg");
}

void QuestionPopup::Open(PopupText text, int group) {
    rules_ = {.group = group};
    GamePopup::Open(std::move(text), {"all_confirm", "all_yes", "all_no"});
}
