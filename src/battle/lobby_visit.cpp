/*
 * Lets the player pick a loadout for a lobby's battle, fights with it and then shows the lobby
 * again. VisitBattle just checks whether it may start and opens the preset screen; the choice made
 * there starts the Visit coroutine. The lobby is held by reference all the while, so it has to
 * outlive the fight.
 */
#include "battle/lobby_visit.h"

#include "battle/battle_manager.h"
#include "session/save_service.h"
#include "store/families/quests.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

namespace {

using Skills = PresetSession::Skills;

Routine Visit(GameScreen& lobby, std::function<Routine(int)> fight, int loadoutIndex, SetChoice sets,
              Skills skills) {
    SaveService::Now();  // The server may not know yet that this battle is unlocked.
    // Read before the fight, so that the toast at the end appears only if the mission was met in
    // between.
    const bool missionWasMet = DataHandler::CheckMission();
    {
        // The block ends the session before the lobby is shown, so the lobby finds the former
        // sets.
        PresetSession session;
        session.Wear(sets, skills);
        co_await fight(loadoutIndex);
    }
    if (lobby.IsOpen())
        lobby.Refresh();
    else
        lobby.Open();
    if (!missionWasMet && DataHandler::CheckMission()) Toast::Say("mission_done_here");
}

}  // namespace

void VisitBattle(GameScreen& lobby, int loadoutIndex, std::function<Routine(int)> fight, Skills skills) {
    if (lobby.Busy()) return;
    if (BattleManager::Type() != eBattleType::Stage) return Toast::Say("donot_changedg");
    const auto startFight = [&lobby, fight = std::move(fight), skills](int loadout, const SetChoice& sets) {
        Visit(lobby, fight, loadout, sets, skills);
    };
    Screens::Open("BattlePresets", {.jump = skills == Skills::Kept ? eMoveType::HordeNight : eMoveType::None,
                                    .number = loadoutIndex,
                                    .setsChosen = startFight});
}

void ShowField() {
    for (GameScreen* screen : Screens::All())
        // Sleep mode stays on.
        if (!screen->Row().overPopups) screen->Shut();
}
