#pragma once

#include "ui/popups/game_popup.h"

class ScrollView;

// Shows a long text that the player can scroll.
class HelpPopup : public GamePopup {
public:
    static void Open(std::string text);

    void Bind(Binder& bind) override;

private:
    ScrollView* scrollView_ = nullptr;
};
