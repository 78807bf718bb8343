#pragma once

#include "engine/scene/world.h"
#include "ui/popups/game_popup.h"

// A question with "yes" and "no". A scene has a few of these popups; if all are open, a new question is
// dropped. A question that stops time is answered with "no" when the sleep screen hides all popups. Otherwise
// the game would stay stopped.
class QuestionPopup : public GamePopup {
public:
    // `group` is the number by which DeclineGroup finds the question; -1 is no group.
    static void Open(PopupText text, int group = -1, bool stopsTime = false);
    static void DeclineGroup(int group);  // Answers "no" to all questions of this group.

    void Hidden() override;
    void OnPopupsHidden() override;

protected:
    static constexpr DefaultKeys QuestionDefaults{"all_confirm", "all_yes", "all_no"};

private:
    int group_ = -1;
    Hold timeFreeze_;
};
