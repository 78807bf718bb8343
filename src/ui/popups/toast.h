#pragma once

#include "ui/popups/game_popup.h"

// A short message that fades out by itself, also while game time is stopped. A new one replaces the last one
// at the same position.
class Toast : public GamePopup {
public:
    // A scene's file has its toasts in this order. If one is missing, the first one is used.
    // The game uses only Top today.
    enum Position { Top, Middle, Bottom };
    static void Open(std::string message, float seconds = 2, Position position = Top);
    static void OpenByKey(const char* key);  // Shows the text of this key.
    static void CloseAll();                  // Used before something opens that toasts would cover.
};
