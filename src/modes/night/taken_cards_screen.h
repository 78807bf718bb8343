#pragma once

#include "ui/screens/game_screen.h"

class InfoLines;

// Lists the lasting effects that the cards taken in this Horde Night have on the hero and the monsters. The
// screen doesn't pause the fight.
class TakenCardsScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Refresh() override;
    void LanguageChanged() override { Refresh(); }

private:
    void Opened(const ScreenArguments&) override;

    InfoLines* lines_ = nullptr;
};
