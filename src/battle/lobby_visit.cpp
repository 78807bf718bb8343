#include "battle/lobby_visit.h"

#include "battle/battle_manager.h"
#include "session/save_service.h"
#include "store/families/quests.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

namespace {

using Skills = PresetSession::Skills;

Routine Visit(GameScreen& lobby, std::function<Routine(int)> fight, int fullSet, SetChoice sets,
              Skills skills) {
    SaveService::Now();  // the server may not have heard of the stage that opens this battle
    const bool missionWasMet = DataHandler::CheckMission();
    {
        PresetSession session;
        session.Wear(sets, skills);
        co_await fight(fullSet);
    }
    if (lobby.IsOpen())
        lobby.Refresh();
    else
        lobby.Open();
    if (!missionWasMet && DataHandler::CheckMission()) Toast::Say("mission_done_here");
}

}  // namespace

void VisitBattle(GameScreen& lobby, int fullSet, std::function<Routine(int)> fight, Skills skills) {
    if (lobby.Busy()) return;
    if (BattleManager::Type() != eBattleType::Stage) return Toast::Say("donot_changedg");
    const auto chosen = [&lobby, fight = std::move(fight), skills](int set, const SetChoice& sets) {
        Visit(lobby, fight, set, sets, skills);
    };
    Screens::Open("BattlePresets", {.jump = skills == Skills::Kept ? eMoveType::HordeNight : eMoveType::None,
                                    .number = fullSet,
                                    .setsChosen = chosen});
}

void ShowField() {
    for (GameScreen* screen : Screens::All())
        if (!screen->Row().overPopups) screen->Shut();  // a game that sleeps sleeps on
}
