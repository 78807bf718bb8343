#pragma once

#include "modes/challenges/challenge_screen.h"
#include "modes/tower/tower_panel.h"

// The tower, which the hero climbs floor by floor.
class TowerScreen : public ChallengeScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening& opening) const override;
    std::string Caption() const override;  // the next floor
    bool AllWon() const override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    int Code() const override;  // of the area that it shows
    int InnerView() const override;
    void CloseInnerView() override;
    Routine Fight(int fullSet) override;
    void ShowDefeat(bool timeUp);

    TowerPanel floors_{*this};
    Object* defeat_ = nullptr;  // lies over the screen after a lost floor
    Label* advice_ = nullptr;   // … and tells what was missing
};
