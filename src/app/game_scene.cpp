#include "app/game_scene.h"

#include "app/offline_reward.h"
#include "assets/assets.h"
#include "battle/battle_manager.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/draw/sprite.h"
#include "engine/ui/screen_file.h"
#include "session/heartbeat.h"
#include "session/net/server_client.h"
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

// A computer that sleeps is as good as a closed game.
void GameScene::Frame() {
    constexpr int longestHitch = 300;  // seconds
    const DateTime now = Clock::Steady();
    const int64_t gap = (now - frameAt_).WholeSeconds();
    frameAt_ = now;
    if (gap > longestHitch && paysSleep && Heartbeat::Playing() && !Global::TestMode) Wake(gap);
}

// The background of a phone pays nothing.
void GameScene::Paused(bool) {
    frameAt_ = Clock::Steady();
}

Routine GameScene::Wake(int64_t secondsAsleep) {
    const std::vector<nGoods> reward = OfflineReward::Pay(secondsAsleep);
    const auto seen = [] { return !Screens::IsOpen("Sleep"); };
    co_await Until(seen);
    OfflinePopup::Open(secondsAsleep, reward);
}

void GameScene::Started() {
    frameAt_ = Clock::Steady();
    InputCover::Init();
    Router::battle = BattleManager::Type;
    Router::leaveBattle = BattleManager::AskToLeave;
    Start();
}

Routine GameScene::Start() {
    Hold cover = InputCover::Take();
    Fade::SetColor({0, 0, 0, 1});
    Fade::Out(0);
    DataHandler::FillFromBuiltIn();
    Assets::Init(-1);
    co_await NextFrame();
    BattleManager::BuildField();
    co_await NextFrame();
    Screens::LoadAll(object);
    co_await NextFrame();
    PlayListener::TellAll(&PlayListener::Prepare);
    co_await NextFrame();
    // The absence is paid before anything is saved: a save ends it.
    const int64_t away = std::exchange(OfflineReward::secondsAway, 0);
    const std::vector<nGoods> reward = OfflineReward::Pay(Global::TestMode ? 0 : away);
    Heartbeat::SetPlaying(true);
    const Routine prologue = BattleManager::BeginStages();
    do co_await NextFrame();
    while (Pictures::Loading() > 0);  // nobody fades into an empty field
    Fade::In(0.5f);
    SaveService::Soon();
    cover.Release();
    co_await prologue;
    co_await NextFrame();

    PlayListener::TellAll(&PlayListener::Enter);
    if (Global::TestMode)
        OfflineReward::OfferMost();
    else if (!reward.empty())
        OfflinePopup::Open(away, reward);
    DataHandler::ReportUpdateNotice();
}
