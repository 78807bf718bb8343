#pragma once

#include "battle/lobby_visit.h"
#include "ui/plan/panel_screen.h"

// The lobby of a challenge: arena, arcade, tower or Horde Night. Its button calls EnterWith, which asks for a
// full set; the hero borrows it for all that Fight does. However that ends, he wears his own sets again and
// the lobby is back:
//
//     Routine ArcadeScreen::Fight(int fullSet) {
//         auto run = BattleManager::Begin<ArcadeMode>();
//         ShowField();
//         const BattleResult result = co_await run->Result();
//         if (result.Left()) co_return;
//         Request request(*this);
//         const auto answer = co_await request.Send(Api::ReportArcade, …);
//         if (!answer) co_return;
//         …                                     // store the answer, show what the run has brought
//     }
//
// Caption() is what the battle menu tells of it while it is open: entries left, a tier, a season's end.
class ChallengeScreen : public PanelScreen {
public:
    std::string LockedText(const Opening&) const override;  // the stage that opens it
    virtual bool AllWon() const { return false; }           // nothing is left to be won there

protected:
    using Skills = PresetSession::Skills;

    void EnterWith(int fullSet, Skills skills = Skills::Switched);  // offers this one first
    virtual Routine Fight(int fullSet) = 0;                         // begins with the lobby open
};
