/*
 * Shows a question in a closed popup of the scene, and can stop time until it is answered. The
 * hold on time is taken in Open and released in Hidden.
 */
#include "ui/popups/question_popup.h"

#include "engine/ui/screen_file.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(QuestionPopup)

void QuestionPopup::Open(PopupText text, int group, bool stopsTime) {
    auto* popup = PopupLayer::FindClosed<QuestionPopup>();
    if (!popup) return;
    popup->group_ = group;
    // Taken only once a popup is found, so a dropped question doesn't stop time.
    if (stopsTime) popup->timeFreeze_ = Time::Freeze();
    popup->Show(std::move(text), QuestionDefaults);
}

void QuestionPopup::Hidden() {
    timeFreeze_.Release();
    GamePopup::Hidden();
}

void QuestionPopup::OnPopupsHidden() {
    if (timeFreeze_) No();  // A hidden question can't be answered, and time would stay stopped.
}

void QuestionPopup::DeclineGroup(int group) {
    // Questions without a group have -1, so passing -1 would decline them all.
    for (QuestionPopup* popup : PopupLayer::AllOf<QuestionPopup>())
        if (popup->IsOpen() && popup->group_ == group) popup->No();
}
