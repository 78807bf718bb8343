#include "ui/popups/input_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(InputPopup)

void InputPopup::Bind(Binder& bind) {
    QuestionPopup::Bind(bind);
    bind.Part("inputName", inputName);
}

void InputPopup::Open(PopupText text, int group, int maxLength) {
    txtInput.clear();
    inputName->limit = maxLength;
    inputName->SetText({}, false);
    QuestionPopup::Open(std::move(text), group);
}

void InputPopup::BtnYesPressed() {
    txtInput = inputName->Text();
    QuestionPopup::BtnYesPressed();
}

void InputPopup::BtnNoPressed() {
    txtInput.clear();
    inputName->SetText({}, false);
    QuestionPopup::BtnNoPressed();
}
