#pragma once

#include "ui/popups/game_popup.h"

// A short message that fades away by itself, also while game time stands. A new one replaces the one that is
// shown at the same place.
class Toast : public GamePopup {
public:
    // A scene lists its toasts in this order. Its first one stands in for those that it lacks.
    enum Place { Top, Middle, Bottom };
    static void Open(std::string message, float seconds = 2, Place place = Top);
    static void Say(const char* key);  // the text of that key
    static void CloseAll();            // before a screen opens that they would cover
};
