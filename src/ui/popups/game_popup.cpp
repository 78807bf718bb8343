/*
 * Fills, opens and closes a popup whose object stays in the scene and is used again. Show stores
 * the texts with their actions, resets the look of the "yes" button and activates the object. The
 * buttons end in CloseAndRun, which closes the popup and then runs the stored action. Shown and
 * Hidden report to the PopupLayer above, if there is one, and Hidden also stops a pending
 * automatic close.
 */
#include "ui/popups/game_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/return_key.h"
#include "ui/popups/popup_layer.h"

namespace {

// Null if the popup has no such child. The members that use these labels check for that, so a
// popup's file may leave them out.
Label* LabelAt(const Object& popup, std::string_view path) {
    const Object* found = popup.Find(path);
    return found ? found->Get<Label>() : nullptr;
}

// A default text is set by its key, so that it changes with the language.
void SetLabel(Label* label, const std::string& text, const char* defaultKey) {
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
    // Closes with the button sound but runs neither the "yes" nor the "no" action.
    bind.On("Cross", [this](const HandlerValue&) { CloseAndRun({}); });
}

// Everything that depends on the text is set again on each call, so nothing stays from the last
// question. A subclass that wants its own button sprites must set them after this call.
void GamePopup::Show(PopupText text, const DefaultKeys& defaults) {
    text_ = std::move(text);
    SetLabel(title_, text_.title, defaults.title);
    SetLabel(message_, text_.message, nullptr);
    SetLabel(yes_, text_.yesText, defaults.yes);
    SetLabel(no_, text_.noText, defaults.no);
    if (text_.isDestructive)
        SetYesSprites(Pictures::FindSprite("ui/buttonRed"), Pictures::FindSprite("ui/buttonRedPressed"));
    else
        SetYesSprites(nullptr, nullptr);
    // Turned off for destructive questions and on again for the others, as the same popup may show
    // both in turn.
    if (auto* key = yes_ ? yes_->object->GetInParents<ReturnKey>() : nullptr)
        key->SetEnabled(!text_.isDestructive);
    Show();
}

void GamePopup::Show() {
    object->SetActive(true);
    ViewChanges::Add();
}

void GamePopup::SetHeight(float height) {
    object->SetSize({object->GetPlacement().size.x, height});
}

void GamePopup::EnableYes(bool enabled) {
    // A popup with a "yes" label needs a Button on the label's object or above it.
    if (yes_) yes_->object->GetInParents<Button>()->SetInteractable(enabled);
}

void GamePopup::SetYesSprites(SpriteRef normal, SpriteRef pressed) {
    Button* button = yes_ ? yes_->object->GetInParents<Button>() : nullptr;
    if (!button) return;
    Button::Face& face = button->MainFace();
    // The file's sprites are saved before the first change. Later the face may hold the red
    // sprites of an earlier question, which must not become the default.
    if (!defaultYesSprite_) {
        button->Refresh();  // Afterwards normalSprite is set.
        defaultYesSprite_ = face.normalSprite;
        defaultPressedYesSprite_ = face.pressedSprite;
    }
    face.normalSprite = normal ? std::move(normal) : defaultYesSprite_;
    face.pressedSprite = pressed ? std::move(pressed) : defaultPressedYesSprite_;
    button->Refresh();
}

void GamePopup::CloseAfter(float seconds) {
    // A popup that is shown again must not be closed by the delay of its last use, so the old
    // delay ends even if `seconds` is 0.
    CancelDelay(closeDelay_);
    if (seconds > 0) closeDelay_ = Delay(seconds, [this] { Close(); });
}

void GamePopup::Close() {
    object->SetActive(false);
}

void GamePopup::Back() {
    // The label decides: without a "no/label" child the popup closes and runs no action.
    if (no_)
        No();
    else
        CloseAndRun({});
}

// The action is a copy, as it may open this popup again with another action.
void GamePopup::CloseAndRun(Action action) {
    ButtonSound::Play();
    Close();
    if (action) action();
}

void GamePopup::RunWithSound(Action action) {
    ButtonSound::Play();
    if (action) action();
}

void GamePopup::Shown() {
    if (auto* layer = object->GetInParents<PopupLayer>()) layer->Opened(*this);
}

void GamePopup::Hidden() {
    CancelDelay(closeDelay_);
    if (auto* layer = object->GetInParents<PopupLayer>()) layer->Closed(*this);
    ViewChanges::Add();
}
