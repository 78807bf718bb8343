#pragma once

#include "ui/popups/question_popup.h"

// Popups and toasts for code that may run in either scene: those of the scene that is shown. Between the
// scenes nothing shows.
class Dialogs {
public:
    static void OpenPopup1Button(PopupText text, PopupRules rules);
    static void OpenPopup2Button(PopupText text);
    static bool OpenPopupCheckNet(PopupText text);  // false: nobody can see it
    static void OpenToast(std::string message, float seconds, int type);
};
