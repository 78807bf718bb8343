#pragma once

#include <vector>

#include "assets/lobby_music.h"
#include "modes/challenges/challenge_screen.h"
#include "modes/night/night_grades_panel.h"
#include "modes/night/night_operation_panel.h"
#include "store/changes.h"

// Horde Night: a fight against more and more monsters, and potions that are brewed from its coins.
class NightScreen : public ChallengeScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;
    Routine Fight(int loadout) override;

    NightOperationPanel operationPanel_{*this};
    NightGradesPanel gradesPanel_{*this};
    std::vector<ListenerGuard> listeners_;
    LobbyMusic music_;
};
