#pragma once

#include "ui/popups/game_popup.h"

// Asks whether to quit the game.
class QuitPopup : public GamePopup {
public:
    static void Open();

    void OnPopupsHidden() override { Close(); }
};
