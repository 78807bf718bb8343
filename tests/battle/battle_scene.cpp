/*
 * Builds a battle for tests without a server. The order matters: the loop is opened first, then
 * clock and server number are set, the stores are reset and filled with the tables and a new
 * player, and only then is the scene loaded. Errors in these steps are thrown as exceptions with
 * their text.
 */
#include "tests/battle/battle_scene.h"

#include <optional>
#include <stdexcept>

#include "app/game_scene.h"
#include "battle/battle_manager.h"
#include "core/global.h"
#include "data/records/play_data.h"
#include "data/records/save_files.h"
#include "engine/base/clock.h"
#include "engine/base/save_store.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "server/tables/master_tables.h"
#include "store/families/conditions.h"
#include "store/upkeep/loading.h"
#include "ui/kit/input_cover.h"

namespace {

// Used for the tables, the clock and the player's last visit, so results don't depend on the real
// day.
const DateTime Today(2025, 1, 6);

const nSystemData& Tables(const std::string& contentFolder) {
    // Loaded once and kept for all later battles, so only the first call's folder counts. After a
    // failure it stays empty, and the next call tries again.
    static std::optional<MasterTables> tables;
    if (!tables) {
        std::string error;
        tables = MasterTables::Load(contentFolder + "/tables", Today, error);
        if (!tables) throw std::runtime_error(error);
    }
    return tables->Data();
}

}  // namespace

void OpenBattle(const std::string& contentFolder, const std::string& scene, uint64_t seed, bool pictures) {
    GameSettings settings;
    settings.contentFolder = contentFolder;
    settings.window = settings.sound = false;
    settings.pictures = pictures;
    settings.seed = seed;
    std::string error;
    if (!GameLoop::Open(settings, error)) throw std::runtime_error(error);
    Clock::UseVirtual(Today);
    SaveFiles::SetServer(1);
    Global::TestMode = true;  // Unlocks all stages.
    DataHandler::ResetAll();
    // A copy, so that a step can't change the kept tables for the next battle.
    nSystemData system = Tables(contentFolder);
    for (auto step : DataHandler::SystemDataSteps) step(system);
    nPlayData play;
    play.playUser = cPlayData{.server = 1, .curStage = 101, .lastTime = Today};
    for (auto step : DataHandler::PlayDataSteps) step(play);

    auto loading = World::LoadScene(scene);
    while (!loading->done) GameLoop::StepVirtual(1 / 60.);
    if (!loading->error.empty()) throw std::runtime_error(loading->error);
    // The game scene would go on to start the whole game, which needs a server.
    if (auto* gameScene = World::FindFirst<GameScene>()) gameScene->StopAllRoutines();
    // Otherwise the prologue would come before the first fight.
    DataHandler::PlayerTotalRecord->prologueRead = true;
    // A scene without a battle manager is allowed and gets no battle.
    if (BattleManager::Current()) BattleManager::CreateBattle();
}

void CloseBattle() {
    // The input cover and the clock are global and would otherwise reach into the next test.
    InputCover::Reset();
    GameLoop::Close();
    Clock::UseDeviceClock();
}
