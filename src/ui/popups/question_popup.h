#pragma once

#include "ui/popups/message_popup.h"

// A question with yes and no. Either closes it, and nothing else does.
class QuestionPopup : public MessagePopup {
public:
    void Bind(Binder& bind) override;
    void Open(PopupText text, int group = -1);
    void Back() override { BtnNoPressed(); }  // not the base's yes

protected:
    void Withdraw() override { BtnNoPressed(); }
};
