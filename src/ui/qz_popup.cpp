/*
 * Holds what the question and message popups share: binding the parts, filling the texts, opening,
 * closing and running the player's answer. Open fills the labels from the caller's text or from
 * default keys, then activates the object. A button plays the sound and either runs its action
 * after closing (Answer) or leaves the popup open (Press).
 */
#include "ui/qz_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "ui/global_btn_sound.h"
#include "ui/popup_layer.h"
#include "ui/view_changes.h"

void QZPopup::BindQuestion(Binder& bind, std::string_view message, bool hasNo) {
    bind.Part("txtTitle", txtTitle);
    if (!message.empty()) bind.Part(message, txtMsg);
    bind.Part("btnYes/txt", txtBtnYes);
    bind.On("BtnYesPressed", this, &QZPopup::BtnYesPressed);
    if (!hasNo) return;
    bind.Part("btnNo/txt", txtBtnNo);
    bind.On("BtnNoPressed", this, &QZPopup::BtnNoPressed);
}

void QZPopup::BindClose(Binder& bind) {
    bind.On("BtnClose", this, &QZPopup::BtnClose);
}

// A text of its own follows the language.
void QZPopup::Say(Label* label, std::string text, const char* otherwise) {
    // A popup that has no such label has a null pointer here, and the text is dropped.
    if (!label) return;
    if (text.empty() && otherwise)
        label->SetKey(otherwise);
    else
        label->SetText(std::move(text));
}

void QZPopup::Open(PopupText text, const Defaults& defaults) {
    text_ = std::move(text);
    Say(txtTitle, text_.title, defaults.title);
    Say(txtMsg, text_.message, nullptr);
    Say(txtBtnYes, text_.yesText, defaults.yes);
    Say(txtBtnNo, text_.noText, defaults.no);
    Open();
}

void QZPopup::Open() {
    object->SetActive(true);
    ViewChanges::Note();
}

void QZPopup::CloseAfter(float seconds) {
    // A timer left from an earlier opening would close the reopened popup too early. With 0
    // seconds no new timer starts.
    CancelDelay(closing_);
    if (seconds > 0) closing_ = Delay(seconds, [this] { Close(); });
}

void QZPopup::Close() {
    object->SetActive(false);
}

void QZPopup::EnableYes(bool enabled) {
    txtBtnYes->object->GetAbove<Button>()->SetInteractable(enabled);
}

void QZPopup::Back() {
    // The label is bound only if there is a no button, so it tells which button the back key
    // stands for.
    if (txtBtnNo)
        BtnNoPressed();
    else
        BtnClose();
}

void QZPopup::BtnClose() {
    GlobalBtnSound::SFXBtnPress();
    Close();
}

// The action is a copy: it may open this popup with another one.
void QZPopup::Answer(Action action) {
    GlobalBtnSound::SFXBtnPress();
    // Closing comes first, as it would otherwise hide a popup that the action has just opened
    // again.
    Close();
    if (action) action();
    ViewChanges::Note();
}

void QZPopup::Press(const Action& action) {
    GlobalBtnSound::SFXBtnPress();
    // The copy keeps the function alive while it runs, even if it replaces the stored action.
    if (const Action now = action) now();
}

void QZPopup::Shown() {
    if (auto* layer = object->GetAbove<PopupLayer>()) layer->Opened(this);
    ViewChanges::Note();
}

void QZPopup::Hidden() {
    CancelDelay(closing_);
    if (auto* layer = object->GetAbove<PopupLayer>()) layer->Closed(this);
    ViewChanges::Note();
}
