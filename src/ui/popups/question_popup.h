#pragma once

#include "ui/popups/game_popup.h"

// A question with yes and no. A scene has a few of them; a question that finds none free is dropped.
class QuestionPopup : public GamePopup {
public:
    static void Open(PopupText text, int group = -1);
    static void Withdraw(int group);  // answers no to all of that group

protected:
    static constexpr Defaults QuestionDefaults{"all_confirm", "all_yes", "all_no"};

private:
    int group_ = -1;
};
