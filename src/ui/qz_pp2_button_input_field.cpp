/*
 * Adds an input field to the question. After yes, txtInput holds what the player typed; after no
 * and at each opening it is empty.
 */
#include "ui/qz_pp2_button_input_field.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(QZPp2ButtonInputField)

void QZPp2ButtonInputField::Bind(Binder& bind) {
    QZPp2Button::Bind(bind);
    bind.Part("inputName", inputName);
}

void QZPp2ButtonInputField::Open(PopupText text, int group, int maxLength) {
    txtInput.clear();
    inputName->limit = maxLength;
    inputName->SetText({}, false);
    QZPp2Button::Open(std::move(text), group);
}

void QZPp2ButtonInputField::BtnYesPressed() {
    // The text is stored before the base runs the yes action, so the action can read it.
    txtInput = inputName->Text();
    QZPp2Button::BtnYesPressed();
}

void QZPp2ButtonInputField::BtnNoPressed() {
    txtInput.clear();
    inputName->SetText({}, false);
    QZPp2Button::BtnNoPressed();
}
