#include "app/game_scene.h"

#include "app/net/server_client.h"
#include "app/offline_reward.h"
#include "app/preferences.h"
#include "app/session/single_mgr.h"
#include "assets/assets.h"
#include "battle/battle_manager.h"
#include "data/store/loading.h"
#include "data/store/notices.h"
#include "data/store/player.h"
#include "engine/draw/sprite.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/input_cover.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(GameScene)

namespace {

void Connect() {
    SingleMgr::Init();
    DataHandler::FillFromBuiltIn();
    Assets::Init(-1);
}

void LoadScreens() {
    Screens::LoadAll(GameScene::current->object);
}

void ShowPlayer() {
    GameUIMgr::SSetPlayerName();
    GameUIMgr::SSetPlayerTitle(DataHandler::PlayData->playerTitle);
    GameUIMgr::SSetPlayerIcon(DataHandler::PlayData->playerIcon);
    GameUIMgr::SSetPlayerLv();
    BattleManager::Init();
}

void PrepareScreens() {
    PlayListener::TellAll(&PlayListener::Prepare);
}

void BeginPlay() {
    SingleMgr::SetPlay(true);
}

constexpr void (*steps[])() = {Connect,        ShowPlayer, LoadScreens,
                               PrepareScreens, BeginPlay,  BattleManager::InitCostume};

}  // namespace

void GameScene::Started() {
    InputCover::Init();
    notice_ = Changes::Listen(Change::UpdateNotice, [](int announced) {
        if (announced)
            GameUIMgr::SOpenToastNotice(DataHandler::UpdateNoticeText());
        else
            GameUIMgr::CloseToastNotine();
    });
    Start();
}

Routine GameScene::Start() {
    InputCover::Held cover = InputCover::Take();
    GameUIMgr::SSetColorFullBack(Color(0, 0, 0), 1);
    GameUIMgr::SFadeOutFullBack(0);
    for (auto step : steps) {
        step();
        co_await NextFrame();
    }
    while (BattleManager::I_InitCos > 0) co_await NextFrame();
    BattleManager::InitStage();
    do co_await NextFrame();
    while (Pictures::Loading() > 0);  // nobody fades into an empty field
    GameUIMgr::SFadeInFullBack(0.5f);
    SingleMgr::CheckSaveData(true);
    cover.Release();
    co_await NextFrame();

    PlayListener::TellAll(&PlayListener::Enter);
    if (Preferences::GetTest())
        OfflineReward::OfferMost();
    else
        OfflineReward::Open(SingleMgr::I_OfflineTime);
    DataHandler::ReportUpdateNotice();
}
