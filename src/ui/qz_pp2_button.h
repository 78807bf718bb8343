#pragma once

#include "ui/qz_pp1_button.h"

// A question with yes and no. Either closes it, and nothing else does.
class QZPp2Button : public QZPp1Button {
public:
    void Bind(Binder& bind) override;
    void Open(PopupText text, int group = -1);
    void Back() override { BtnNoPressed(); }  // not the base's yes

protected:
    void Withdraw() override { BtnNoPressed(); }
};
