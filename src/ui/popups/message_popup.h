#pragma once

#include "ui/popups/game_popup.h"

struct PopupRules {
    bool close = true;  // a press closes it
    float seconds = 0;  // it closes by itself after so much game time, and then answers nothing
    int group = -1;     // popups of one group can be withdrawn together
};

// A message with one button.
class MessagePopup : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void Open(PopupText text, PopupRules rules = {});
    bool IsSaying(const PopupText& text) const;  // the same, and nothing follows either
    void BtnYesPressed() override;
    void Back() override { BtnYesPressed(); }
    // Withdraws it when it is of that group, with the answer that does the least.
    void CloseGroup(int group);

protected:
    virtual void Withdraw() { Answer(text_.yes); }
    PopupRules rules_;
};
