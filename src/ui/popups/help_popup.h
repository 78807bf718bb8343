#pragma once

#include "ui/popups/game_popup.h"

class ScrollView;

// A longer text to read.
class HelpPopup : public GamePopup {
public:
    static void Open(std::string text, std::string title = {});

    void Bind(Binder& bind) override;

private:
    ScrollView* page_ = nullptr;
};
