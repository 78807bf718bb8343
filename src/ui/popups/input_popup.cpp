/*
 * Asks for a line of text and hands it to onSubmit when the player answers "yes". Open clears the
 * field each time, as the popup is used again.
 */
#include "ui/popups/input_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(InputPopup)

void InputPopup::Bind(Binder& bind) {
    QuestionPopup::Bind(bind);
    bind.Part("field", field_);
}

void InputPopup::Open(PopupText text, Field field) {
    auto* popup = PopupLayer::FindClosed<InputPopup>();
    if (!popup) return;
    popup->field_->maxLength = field.maxLength;
    popup->field_->SetText({}, false);
    // The field is read when the action runs, not now. With onSubmit set, the caller's own `yes`
    // is replaced.
    if (field.onSubmit)
        text.yes = [popup, onSubmit = field.onSubmit] { onSubmit(std::string(popup->field_->Text())); };
    popup->Show(std::move(text), QuestionDefaults);
    popup->field_->SetFocused(true);
}

void InputPopup::Decline() {
    // Takes the same way as the button, with its sound and the "no" action.
    if (auto* popup = PopupLayer::Find<InputPopup>(); popup && popup->IsOpen()) popup->No();
}
