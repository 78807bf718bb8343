#pragma once

#include "ui/popups/question_popup.h"

class TextField;

// Asks the player for a name or a short text.
class InputPopup : public QuestionPopup {
public:
    struct Field {
        int maxLength = 0;                                      // In UTF-16 units; 0: no limit.
        std::function<void(const std::string& text)> onSubmit;  // Gets the text as it was typed.
    };
    static void Open(PopupText text, Field field);  // Does nothing while it is open.
    static void Decline();                          // Answers "no" if it is open. Not used by the game today.

    void Bind(Binder& bind) override;

private:
    TextField* field_ = nullptr;
};
