#include "app/game_scene.h"

#include "app/net/server_client.h"
#include "app/offline_reward.h"
#include "app/preferences.h"
#include "app/screens.h"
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

REGISTER_COMPONENT(GameScene)

namespace {

// The order in which the screens write their texts.
constexpr const char* firstTexts[] = {"SupplyMgr", "EnhanceMgr", "AwakenMgr",  "BookMgr",  "BagMgr",
                                      "SkillMgr",  "PetMgr",     "DungeonMgr", "GachaMgr", "CustomizeMgr",
                                      "ShopMgr",   "PassMgr",    "PresetMgr"};
constexpr const char* otherTexts[] = {
    "BattleContentsMgr", "GrowthMgr", "StageMgr",   "Preferences", "MailMgr",       "NoticeMgr",
    "ChatMgr",           "AdBuffMgr", "ProfileMgr", "QuestMgr",    "MissionMgr",    "PvpMgr",
    "GuildMgr",          "ArcadeMgr", "TowerMgr",   "RobotMgr",    "MakeupMgr",     "InfoMgr",
    "SleepModeMgr",      "AttendMgr", "EventMgr",   "GoodsInfo",   "HordeNightMgr", "GameUIMgr"};
constexpr const char* prepared[] = {"ChatMgr", "AdBuffMgr", "GuildMgr"};
constexpr const char* entered[] = {"BookMgr", "PassMgr", "MailMgr", "QuestMgr"};
constexpr const char* guide[] = {"GuideMgr"};

void Connect() {
    SingleMgr::Init();
    DataHandler::InitLocalData();
    Assets::Init(-1);
    Screens::Localize(firstTexts, true);
}

void ShowPlayer() {
    GameUIMgr::SSetPlayerName();
    GameUIMgr::SSetPlayerTitle(DataHandler::PlayData->playerTitle);
    GameUIMgr::SSetPlayerIcon(DataHandler::PlayData->playerIcon);
    GameUIMgr::SSetPlayerLv();
    BattleManager::Init();
}

void ShowTexts() {
    Screens::Localize(otherTexts, true);
}

void PrepareScreens() {
    BattleManager::ResetSkillPreset();
    Screens::Tell(prepared, &ScreenEntry::prepare);
}

void BeginPlay() {
    SingleMgr::SetPlay(true);
}

constexpr void (*steps[])() = {Connect,        ShowPlayer, ShowTexts,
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

    Screens::Tell(entered, &ScreenEntry::enter);
    if (Preferences::GetTest())
        OfflineReward::OfferMost();
    else
        OfflineReward::Open(SingleMgr::I_OfflineTime);
    DataHandler::ReportUpdateNotice();
    Screens::Tell(guide, &ScreenEntry::enter);
}
