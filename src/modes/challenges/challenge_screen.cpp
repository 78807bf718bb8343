#include "modes/challenges/challenge_screen.h"

#include "battle/battle_manager.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/texts.h"
#include "session/save_service.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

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

void ChallengeScreen::Enter(int fullSet, Skills skills) {
    if (Busy()) return;
    if (BattleManager::Type() != eBattleType::Stage) return Toast::Say("donot_changedg");
    const auto chosen = [this, skills](int set, const SetChoice& sets) { Visit(set, sets, skills); };
    Screens::Open("BattlePresets", {.jump = skills == Skills::Kept ? eMoveType::HordeNight : eMoveType::None,
                                    .number = fullSet,
                                    .setsChosen = chosen});
}

Routine ChallengeScreen::Visit(int fullSet, SetChoice sets, Skills skills) {
    SaveService::Now();  // the server may not have heard of the stage that opens this challenge
    {
        PresetSession session;
        session.Wear(sets, skills);
        co_await Fight(fullSet);
    }
    if (IsOpen())
        Refresh();
    else
        Open();
}

void ChallengeScreen::ShowField() {
    for (GameScreen* screen : Screens::All())
        if (!screen->Row().overPopups) screen->Shut();  // a game that sleeps sleeps on
}
