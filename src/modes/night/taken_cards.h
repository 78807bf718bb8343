#pragma once

#include "ui/screens/game_screen.h"

class Lines;

// What the cards of this night have brought so far, to the hero and to the monsters. The fight goes on.
class TakenCards : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Refresh() override;
    void LanguageChanged() override { Refresh(); }

private:
    void Opened(const Opening&) override;

    Lines* lines_ = nullptr;
};
