#pragma once

#include <string>
#include <vector>

#include "data/store/changes.h"
#include "modes/challenges/challenge_screen.h"
#include "modes/night/grades_panel.h"
#include "modes/night/operation_panel.h"

// Horde Night: a night of ever more monsters, and the potions that are brewed from its coins.
class NightScreen : public ChallengeScreen {
public:
    void Bind(Binder& bind) override;
    std::string Caption() const override;  // entries that are left

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    int InnerView() const override { return operation_.ShowsPotion() ? 97203 : 0; }
    void CloseInnerView() override { operation_.ClosePotion(); }
    Routine Fight(int fullSet) override;

    OperationPanel operation_{*this};
    GradesPanel grades_{*this};
    std::vector<Listening> changes_;
};
