#pragma once

#include "battle/lobby_battle.h"
#include "ui/plan/tab_panel_screen.h"

// The lobby of a challenge: arena, arcade, tower or Horde Night. Its button calls ChooseSetsAndFight, which
// lets the player choose a loadout and runs Fight. The hero uses that loadout until Fight ends; then he wears
// his former equipment again, and the lobby opens:
//
//     Routine ArcadeScreen::Fight(int loadout) {
//         auto run = BattleManager::Begin<ArcadeMode>();
//         CloseScreensOverField();
//         const BattleResult result = co_await run->Result();
//         if (result.IsAbandoned()) co_return;
//         Request request(*this);
//         const auto answer = co_await request.Send(Api::ReportArcade, …);
//         if (!answer) co_return;
//         …  // Store the answer and show the result.
//     }
class ChallengeScreen : public TabPanelScreen {
public:
    std::string LockReason(const ScreenArguments&) const override;  // Names the stage that unlocks it.

protected:
    using Skills = PresetSession::Skills;

    // Lets the player choose a loadout, with this one selected. With Skills::Kept the hero doesn't get the
    // loadout's skills.
    void ChooseSetsAndFight(int loadout, Skills skills = Skills::Switched);
    virtual Routine Fight(int loadout) = 0;  // Begins while the lobby is open.
};
