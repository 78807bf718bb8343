#pragma once

#include "ui/popups/question_popup.h"

class TextField;

// A question for a name or a short text.
class InputPopup : public QuestionPopup {
public:
    struct Field {
        int longest = 0;                                    // in characters; 0: any
        std::function<void(const std::string& text)> sent;  // as it was typed
        std::string hintKey = "totalpreset_name_input";
    };
    static void Open(PopupText text, Field field);  // one that is open stays as it is
    static void Withdraw();                         // answers no

    void Bind(Binder& bind) override;

private:
    TextField* field_ = nullptr;
    Label* hint_ = nullptr;
};
