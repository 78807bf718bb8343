#pragma once

#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"

// Tells the player when the next day of the game begins, or with set.weekly="true" the next week. The time is
// that of the player's own clock.
class ResetNote : public Component, public GameListener {
public:
    void Bind(Binder& bind) override;
    void Shown() override { UpdateText(); }
    void LanguageChanged() override { UpdateText(); }

private:
    void UpdateText();

    bool weekly_ = false;
};
