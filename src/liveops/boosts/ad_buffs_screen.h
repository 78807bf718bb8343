#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "ui/screens/game_screen.h"

class BoostCard;
class CostButton;
class Label;

// The window with three boosts. Each runs for some time after an advertisement.
class AdBuffsScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    bool Badge() const override;
    void Refresh() override;
    void EverySecond() override { Refresh(); }
    void LanguageChanged() override { Refresh(); }

private:
    bool ConfirmOpen(const Opening& opening) override;
    void Opened(const Opening& opening) override;

    Routine Watch(int boost);
    Routine Raise(int boost);

    std::vector<BoostCard*> cards_;
    Object *row_ = nullptr, *offer_ = nullptr;
    Label* hint_ = nullptr;
    CostButton* buy_ = nullptr;
    Vec2 aboveOffer_;  // The size of the cards above an offer.
};
