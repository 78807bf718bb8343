#include "ui/popups/message_popup.h"

#include <algorithm>

#include "core/localization_text.h"
#include "engine/ui/screen_file.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(MessagePopup)
REGISTER_COMPONENT(NetworkPopup)

void MessagePopup::Open(PopupText text, MessageRules rules) {
    // A lost connection spoils many requests; the player reads of it once.
    const auto saysIt = [&text](const MessagePopup* popup) {
        const PopupText& said = popup->text_;
        return popup->IsOpen() && !said.yes && said.message == text.message && said.title == text.title;
    };
    if (!text.yes && std::ranges::any_of(PopupLayer::AllOf<MessagePopup>(), saysIt)) return;

    auto* popup = PopupLayer::FindClosed<MessagePopup>();
    if (!popup) return;
    popup->rules_ = rules;
    popup->Show(std::move(text), {"all_notice", MessageDefaults.yes});
    popup->CloseAfter(rules.seconds);
}

void MessagePopup::Say(const char* key) {
    Open({.message = LocalizationText::GetText(key)});
}

void MessagePopup::Withdraw(int group) {
    for (MessagePopup* popup : PopupLayer::AllOf<MessagePopup>())
        if (popup->IsOpen() && popup->rules_.group == group) popup->Answer(popup->text_.yes);
}

bool MessagePopup::AnyOpen() {
    return std::ranges::any_of(PopupLayer::AllOf<MessagePopup>(), &GamePopup::IsOpen);
}

void MessagePopup::Shown() {
    GamePopup::Shown();
    coverAside_ = InputCover::PutAside();
}

void MessagePopup::Hidden() {
    GamePopup::Hidden();
    coverAside_.Release();
}

void MessagePopup::Yes() {
    if (rules_.closes)
        Answer(text_.yes);
    else
        Press(text_.yes);
}

bool NetworkPopup::Open(PopupText text) {
    if (auto* popup = PopupLayer::FindClosed<NetworkPopup>())
        popup->Show(std::move(text), {"all_notice", MessageDefaults.yes});
    return PopupLayer::Find<NetworkPopup>() != nullptr;
}
