/*
 * Keeps a challenge locked until its stage is cleared, and leads from the lobby's button to the
 * battle that each subclass supplies as Fight.
 */
#include "modes/challenges/challenge_screen.h"

#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/screens/screen_table.h"

namespace {

constexpr std::pair<eMoveType, int dConst::*> UnlockStages[] = {
    {eMoveType::Pvp, &dConst::pvpOpenStage},
    {eMoveType::Arcade, &dConst::arcadeOpenStage},
    {eMoveType::HordeNight, &dConst::hordeNightOpenStage},
    {eMoveType::Tower, &dConst::towerOpenStage}};

}  // namespace

std::string ChallengeScreen::LockReason(const ScreenArguments&) const {
    // The stage numbers are read from Const at each call. A row with none of the listed jumps
    // isn't locked here.
    for (const auto& [jump, field] : UnlockStages)
        if (const int stage = (*DataHandler::Const).*field;
            Row().jumps.Has(jump) && !DataHandler::IsStageCleared(stage))
            return FormatString::TextOpenStageClear(stage);
    return {};
}

void ChallengeScreen::ChooseSetsAndFight(int loadout, Skills skills) {
    StartLobbyBattle(*this, loadout, [this](int chosenLoadout) { return Fight(chosenLoadout); }, skills);
}
