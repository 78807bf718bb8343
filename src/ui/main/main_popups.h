#pragma once

#include <string>
#include <vector>

#include "ui/popups/question_popup.h"

class Toast;

// Messages, questions and toasts for everybody. Messages and questions come in pools: the first free one
// takes a text, and when none is free the text is dropped.
class MainPopups : public Component {
public:
    void Bind(Binder& bind) override;

    void OpenMessage(PopupText text, PopupRules rules);
    void OpenQuestion(PopupText text, int group);
    void CloseMessages(int group);  // withdraws all of a group
    void CloseQuestions(int group);
    void OpenToast(std::string text, float seconds, int type);

private:
    std::vector<MessagePopup*> pp1Buttons;
    std::vector<QuestionPopup*> pp2Buttons;
    Toast *toastTop = nullptr, *toastMiddle = nullptr, *toastBottom = nullptr;
};
