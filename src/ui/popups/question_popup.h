#pragma once

#include "engine/scene/world.h"
#include "ui/popups/game_popup.h"

// A question with yes and no. A scene has a few of them; a question that finds none free is dropped. While
// one that stops time is open the game stands still, so falling asleep answers it with no.
class QuestionPopup : public GamePopup {
public:
    static void Open(PopupText text, int group = -1, bool stopsTime = false);
    static void Withdraw(int group);  // answers no to all of that group

    void Hidden() override;
    void LayerHidden() override;

protected:
    static constexpr Defaults QuestionDefaults{"all_confirm", "all_yes", "all_no"};

private:
    int group_ = -1;
    Hold frozen_;
};
