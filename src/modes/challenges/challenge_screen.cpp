#include "modes/challenges/challenge_screen.h"

#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/screens/screen_table.h"

namespace {

constexpr std::pair<eMoveType, int dConst::*> OpeningStages[] = {
    {eMoveType::Pvp, &dConst::pvpOpenStage},
    {eMoveType::Arcade, &dConst::arcadeOpenStage},
    {eMoveType::HordeNight, &dConst::hordeNightOpenStage},
    {eMoveType::Tower, &dConst::towerOpenStage}};

}  // namespace

std::string ChallengeScreen::LockedText(const Opening&) const {
    for (const auto& [jump, field] : OpeningStages)
        if (const int stage = (*DataHandler::Const).*field;
            Row().jumps.Has(jump) && !DataHandler::IsStageCleared(stage))
            return FormatString::TextOpenStageClear(stage);
    return {};
}

void ChallengeScreen::EnterWith(int loadout, Skills skills) {
    VisitBattle(*this, loadout, [this](int chosenLoadout) { return Fight(chosenLoadout); }, skills);
}
