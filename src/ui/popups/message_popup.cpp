/*
 * Shows messages in whichever popup of the scene is closed, and drops a message without an action
 * if an open popup already shows the same one. Shown and Hidden keep the input cover hidden just
 * as long as a message is open. The button's action runs through Yes or, for a whole group,
 * through ConfirmGroup.
 */
#include "ui/popups/message_popup.h"

#include <algorithm>

#include "core/localization_text.h"
#include "engine/ui/screen_file.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(MessagePopup)
REGISTER_COMPONENT(NetworkPopup)

void MessagePopup::Open(PopupText text, MessageOptions options) {
    // A lost connection makes many requests fail, but the player should see the message only once.
    const auto showsSameText = [&text](const MessagePopup* popup) {
        const PopupText& shown = popup->text_;
        return popup->IsOpen() && !shown.yes && shown.message == text.message && shown.title == text.title;
    };
    // A message with an action isn't dropped as a repetition, because its action would be lost
    // with it.
    if (!text.yes && std::ranges::any_of(PopupLayer::AllOf<MessagePopup>(), showsSameText)) return;

    auto* popup = PopupLayer::FindClosed<MessagePopup>();
    if (!popup) return;
    popup->options_ = options;
    popup->Show(std::move(text), MessageDefaults);
    popup->CloseAfter(options.closeAfterSeconds);
}

void MessagePopup::OpenByKey(const char* key) {
    Open({.message = LocalizationText::GetText(key)});
}

// Messages without a group have the number -1, so passing -1 would confirm all of those that are
// open.
void MessagePopup::ConfirmGroup(int group) {
    for (MessagePopup* popup : PopupLayer::AllOf<MessagePopup>())
        if (popup->IsOpen() && popup->options_.group == group) popup->CloseAndRun(popup->text_.yes);
}

bool MessagePopup::IsAnyOpen() {
    // An open NetworkPopup doesn't count, because AllOf finds only popups of exactly the given
    // class.
    return std::ranges::any_of(PopupLayer::AllOf<MessagePopup>(), &GamePopup::IsOpen);
}

void MessagePopup::Shown() {
    GamePopup::Shown();
    coverHidden_ = InputCover::Hide();
}

void MessagePopup::Hidden() {
    GamePopup::Hidden();
    coverHidden_.Release();
}

void MessagePopup::Yes() {
    if (options_.closesOnYes)
        CloseAndRun(text_.yes);
    else
        RunWithSound(text_.yes);
}

bool NetworkPopup::Open(PopupText text) {
    // If the popup is already open, it keeps its text and the new one is dropped. The result is
    // still true, because it only tells whether the popup exists.
    if (auto* popup = PopupLayer::FindClosed<NetworkPopup>()) popup->Show(std::move(text), MessageDefaults);
    return PopupLayer::Find<NetworkPopup>() != nullptr;
}
