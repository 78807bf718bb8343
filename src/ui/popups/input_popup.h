#pragma once

#include "ui/popups/question_popup.h"

class TextField;

// A question for a name or a short text.
class InputPopup : public QuestionPopup {
public:
    static inline std::string txtInput;  // as it was typed; empty while it is open and after a no

    void Bind(Binder& bind) override;
    void Open(PopupText text, int group = -1, int maxLength = 0);
    void ClosePopup() { BtnNoPressed(); }
    void BtnYesPressed() override;
    void BtnNoPressed() override;

private:
    TextField* inputName = nullptr;
};
