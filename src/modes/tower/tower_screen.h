#pragma once

#include "modes/challenges/challenge_screen.h"
#include "modes/tower/tower_panel.h"

// The tower, which the hero climbs floor by floor.
class TowerScreen : public ChallengeScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments& arguments) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    int Code() const override;  // Each area of the tower has its own code.
    int InnerViewCode() const override;
    void CloseInnerView() override;
    Routine Fight(int loadout) override;
    void ShowDefeat();

    TowerPanel towerPanel_{*this};
    Object* defeat_ = nullptr;  // A window over the screen after a lost fight.
};
