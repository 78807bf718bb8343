#include "ui/popups/game_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/view_changes.h"
#include "ui/popups/popup_layer.h"

void GamePopup::BindQuestion(Binder& bind, std::string_view message, bool hasNo) {
    bind.Part("txtTitle", txtTitle);
    if (!message.empty()) bind.Part(message, txtMsg);
    bind.Part("btnYes/txt", txtBtnYes);
    bind.On("BtnYesPressed", this, &GamePopup::BtnYesPressed);
    if (!hasNo) return;
    bind.Part("btnNo/txt", txtBtnNo);
    bind.On("BtnNoPressed", this, &GamePopup::BtnNoPressed);
}

void GamePopup::BindClose(Binder& bind) {
    bind.On("BtnClose", this, &GamePopup::BtnClose);
}

// A text of its own follows the language.
void GamePopup::Say(Label* label, std::string text, const char* otherwise) {
    if (!label) return;
    if (text.empty() && otherwise)
        label->SetKey(otherwise);
    else
        label->SetText(std::move(text));
}

void GamePopup::Open(PopupText text, const Defaults& defaults) {
    text_ = std::move(text);
    Say(txtTitle, text_.title, defaults.title);
    Say(txtMsg, text_.message, nullptr);
    Say(txtBtnYes, text_.yesText, defaults.yes);
    Say(txtBtnNo, text_.noText, defaults.no);
    Open();
}

void GamePopup::Open() {
    object->SetActive(true);
    ViewChanges::Note();
}

void GamePopup::CloseAfter(float seconds) {
    CancelDelay(closing_);
    if (seconds > 0) closing_ = Delay(seconds, [this] { Close(); });
}

void GamePopup::Close() {
    object->SetActive(false);
}

void GamePopup::EnableYes(bool enabled) {
    txtBtnYes->object->GetAbove<Button>()->SetInteractable(enabled);
}

void GamePopup::Back() {
    if (txtBtnNo)
        BtnNoPressed();
    else
        BtnClose();
}

void GamePopup::BtnClose() {
    ButtonSound::SFXBtnPress();
    Close();
}

// The action is a copy: it may open this popup with another one.
void GamePopup::Answer(Action action) {
    ButtonSound::SFXBtnPress();
    Close();
    if (action) action();
    ViewChanges::Note();
}

void GamePopup::Press(const Action& action) {
    ButtonSound::SFXBtnPress();
    if (const Action now = action) now();
}

void GamePopup::Shown() {
    if (auto* layer = object->GetAbove<PopupLayer>()) layer->Opened(this);
    ViewChanges::Note();
}

void GamePopup::Hidden() {
    CancelDelay(closing_);
    if (auto* layer = object->GetAbove<PopupLayer>()) layer->Closed(this);
    ViewChanges::Note();
}
