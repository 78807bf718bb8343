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
    bool HasBadge() const override;
    void Refresh() override;
    void EverySecond() override { Refresh(); }
    void LanguageChanged() override { Refresh(); }

private:
    bool ConfirmOpen(const ScreenArguments& arguments) override;
    void Opened(const ScreenArguments& arguments) override;

    Routine WatchAd(int boost);
    Routine LevelUp(int boost);

    std::vector<BoostCard*> cards_;
    Object *cardRow_ = nullptr, *offer_ = nullptr;
    Label* hint_ = nullptr;
    CostButton* buy_ = nullptr;
    Vec2 cardRowSize_;  // The row's size while the offer to remove advertisements is below it.
};
