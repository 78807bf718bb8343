#include "ui/popups/game_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/return_key.h"
#include "ui/popups/popup_layer.h"

namespace {

Label* LabelAt(const Object& popup, std::string_view path) {
    const Object* found = popup.Find(path);
    return found ? found->Get<Label>() : nullptr;
}

// A default text is set by its key, so that it changes with the language.
void Say(Label* label, const std::string& text, const char* defaultKey) {
    if (!label) return;
    if (text.empty() && defaultKey)
        label->SetKey(defaultKey);
    else
        label->SetText(text);
}

}  // namespace

void GamePopup::Bind(Binder& bind) {
    title_ = LabelAt(*object, "title");
    message_ = LabelAt(*object, "message");
    yes_ = LabelAt(*object, "yes/label");
    no_ = LabelAt(*object, "no/label");
    bind.Value("code", code_);
    bind.On("Yes", this, &GamePopup::Yes);
    bind.On("No", this, &GamePopup::No);
    bind.On("Cross", [this](const HandlerValue&) { Answer({}); });
}

void GamePopup::Show(PopupText text, const Defaults& defaults) {
    text_ = std::move(text);
    Say(title_, text_.title, defaults.title);
    Say(message_, text_.message, nullptr);
    Say(yes_, text_.yesText, defaults.yes);
    Say(no_, text_.noText, defaults.no);
    if (text_.destroys)
        PaintYes(Pictures::Named("ui/buttonRed"), Pictures::Named("ui/buttonRedPressed"));
    else
        PaintYes(nullptr, nullptr);
    if (auto* key = yes_ ? yes_->object->GetAbove<ReturnKey>() : nullptr) key->SetEnabled(!text_.destroys);
    Show();
}

void GamePopup::Show() {
    object->SetActive(true);
    ViewChanges::Note();
}

void GamePopup::SetHeight(float height) {
    object->SetSize({object->Rectangle().size.x, height});
}

void GamePopup::EnableYes(bool enabled) {
    if (yes_) yes_->object->GetAbove<Button>()->SetInteractable(enabled);
}

void GamePopup::PaintYes(SpriteRef normal, SpriteRef pressed) {
    Button* button = yes_ ? yes_->object->GetAbove<Button>() : nullptr;
    if (!button) return;
    Button::Face& face = button->OwnFace();
    if (!ownYes_) {
        button->Refresh();  // Afterwards normalSprite is set.
        ownYes_ = face.normalSprite;
        ownPressedYes_ = face.pressedSprite;
    }
    face.normalSprite = normal ? std::move(normal) : ownYes_;
    face.pressedSprite = pressed ? std::move(pressed) : ownPressedYes_;
    button->Refresh();
}

void GamePopup::CloseAfter(float seconds) {
    CancelDelay(closing_);
    if (seconds > 0) closing_ = Delay(seconds, [this] { Close(); });
}

void GamePopup::Close() {
    object->SetActive(false);
}

void GamePopup::Back() {
    if (no_)
        No();
    else
        Answer({});
}

// The action is a copy, as it may open this popup again with another action.
void GamePopup::Answer(Action action) {
    ButtonSound::Play();
    Close();
    if (action) action();
}

void GamePopup::Press(Action action) {
    ButtonSound::Play();
    if (action) action();
}

void GamePopup::Shown() {
    if (auto* layer = object->GetAbove<PopupLayer>()) layer->Opened(*this);
}

void GamePopup::Hidden() {
    CancelDelay(closing_);
    if (auto* layer = object->GetAbove<PopupLayer>()) layer->Closed(*this);
    ViewChanges::Note();
}
