#include "battle/lobby_battle.h"

#include "battle/battle_manager.h"
#include "battle/hud/unlock_banner.h"
#include "session/save_service.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

namespace {

using Skills = PresetSession::Skills;

Routine PlayBattle(GameScreen& lobby, std::function<Routine(int)> fight, int loadoutIndex, SetChoice sets,
                   Skills skills) {
    SaveService::StartSave();  // The server may not know yet that this battle is unlocked.
    {
        PresetSession session;
        session.Equip(sets, skills);
        co_await fight(loadoutIndex);
    }
    if (lobby.IsOpen())
        lobby.Refresh();
    else
        lobby.Open();
}

}  // namespace

void StartLobbyBattle(GameScreen& lobby, int loadoutIndex, std::function<Routine(int)> fight, Skills skills) {
    if (lobby.IsBusy()) return;
    if (BattleManager::Type() != eBattleType::Stage) return Toast::OpenByKey("donot_changedg");
    const auto startFight = [&lobby, fight = std::move(fight), skills](int loadout, const SetChoice& sets) {
        PlayBattle(lobby, fight, loadout, sets, skills);
    };
    // For Horde Night the screen hides the skills, because that battle doesn't use them.
    Screens::Open("BattlePresets", {.jump = skills == Skills::Kept ? eMoveType::HordeNight : eMoveType::None,
                                    .number = loadoutIndex,
                                    .onSetsSelected = startFight});
}

void CloseScreensOverField() {
    for (GameScreen* screen : Screens::All())
        // The sleep screen, which lies over all popups, stays open.
        if (!screen->Row().overPopups) screen->ForceClose();
    UnlockBanner::CloseAll();
}
