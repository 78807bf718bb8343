#include "app/game_scene.h"

#include "app/offline_reward.h"
#include "assets/assets.h"
#include "battle/battle_manager.h"
#include "core/global.h"
#include "engine/draw/sprite.h"
#include "engine/ui/screen_file.h"
#include "session/heartbeat.h"
#include "session/save_service.h"
#include "store/families/notices.h"
#include "store/families/player.h"
#include "store/upkeep/loading.h"
#include "ui/kit/effects/fade.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/offline_popup.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(GameScene)

void GameScene::Started() {
    InputCover::Init();
    Router::currentBattle = BattleManager::Type;
    Router::confirmLeaveBattle = BattleManager::ConfirmLeave;
    Start();
}

Routine GameScene::Start() {
    Hold cover = InputCover::Show();
    Fade::SetColor({0, 0, 0, 1});
    Fade::Out(0);
    DataHandler::FillMissingFromBuiltIn();
    constexpr int developmentServer = -1;
    Assets::Init(developmentServer);  // Does nothing if the title has already called it.
    co_await NextFrame();
    BattleManager::CreateBattle();
    co_await NextFrame();
    Screens::LoadAll(object);
    co_await NextFrame();
    GameListener::NotifyAll(&GameListener::Prepare);
    co_await NextFrame();
    // Grants the reward before anything is saved. A save ends the absence, so the reward would be
    // lost if the game was killed between the two.
    const int64_t secondsAway = OfflineReward::SecondsAway();
    const std::vector<nGoods> reward = OfflineReward::Grant(Global::TestMode ? 0 : secondsAway);
    Heartbeat::SetPlaying(true);
    const Routine prologue = BattleManager::BeginStages();
    do co_await NextFrame();
    while (Pictures::LoadingCount() > 0);  // Otherwise the field would be empty at first.
    Fade::In(0.5f);
    SaveService::StartSaveIfIdle();
    cover.Release();
    co_await prologue;
    co_await NextFrame();

    GameListener::NotifyAll(&GameListener::GameEntered);
    if (Global::TestMode)
        OfflineReward::OfferWholeDay();
    else if (!reward.empty())
        OfflinePopup::Open(secondsAway, reward);
    DataHandler::ReportUpdateNotice();
}
