#pragma once

#include "ui/popups/game_popup.h"

class ScrollView;

// A longer text to read.
class HelpPopup : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void Open(std::string text);

private:
    ScrollView* scroll_ = nullptr;
};
