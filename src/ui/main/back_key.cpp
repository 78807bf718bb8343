#include "ui/main/back_key.h"

#include <algorithm>

#include "app/screens.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/fade.h"
#include "ui/kit/input_cover.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/main/hud.h"
#include "ui/popups/game_popup.h"

REGISTER_COMPONENT(BackKey)

namespace {

constexpr int Covered = 1;  // by the input cover or a fade; also the code of the main menu
constexpr float Pause = 0.15f;

// Over everything else, then the popups, then the screens: each from the topmost down.
constexpr const char* first = "SleepModeMgr";
constexpr struct {
    const char* path;
    int code;
} popupRows[] = {
    {"canvasPopup/popupHelp", 3},
    {"canvasPopup/popup1Buttons", 11},
    {"canvasPopup/popup2Buttons", 12},
    {"canvasPopup/popupGoodsInfo", 21},
    {"canvasPopup/popupGoods", 22},
    {"canvasPopup/popupRankRew", 23},
    {"canvasPopup/goPopupPresetName", 24},
    {"canvasPopup/popupItemUse", 31},
    {"canvasPopup/popupItemUseToSimple", 32},
    {"canvasPopup/popupItemUseTo", 33},
    {"canvasPopup/popupItemsUseTo", 34},
    {"canvasPopup/popupItemBuy", 35},
    {"canvasPopup/popupItemBuyCount", 36},
    {"canvasPopup/popupRarityCheck", 41},
    {"canvasPopup/popupRarityRate2", 42},
    {"canvasPopup/popupRate", 43},
    {"canvasPopup/popupHaveEfc", 44},
    {"canvasPopup/popupCompare", 45},
    {"canvasPopup/popupOffline", 98},
    {"canvasPopup/popupExit", 99},
    {"ppItemSelect", 46},
};
constexpr const char* screenRows[] = {
    "MailMgr",      "NoticeMgr", "AttendMgr",     "GoodsInfo",         "AdBuffMgr",  "InfoMgr",
    "GuildMgr",     "PvpMgr",    "ArcadeMgr",     "TowerMgr",          "PassMgr",    "ShopMgr",
    "CustomizeMgr", "GachaMgr",  "HordeNightMgr", "BattleManager",     "EnhanceMgr", "PetMgr",
    "SkillMgr",     "BagMgr",    "StageMgr",      "BattleContentsMgr", "GrowthMgr",  "ChatMgr",
    "ProfileMgr",   "EventMgr",  "Preferences",   "SupplyMgr",         "QuestMgr",   "BookMgr"};
constexpr const char* last = "HordeNightRun";  // what a run of the night survival shows, below the main menu

int Ask(const char* name, bool close) {
    const ScreenEntry* screen = Screens::Find(name);
    if (!screen) return 0;
    const auto& answer = close ? screen->close : screen->isOpen;
    return answer ? answer() : 0;
}

}  // namespace

void BackKey::Bind(Binder& bind) {
    bind.Part("", hud_);
    bind.Part("canvasFullBlack", fade_);
    for (auto& row : popupRows) {
        Popups& popups = popups_.emplace_back(Popups{row.code, {}});
        bind.Parts(row.path, popups.pool);
    }
}

void BackKey::Frame() {
    if (fBackTick > 0)
        fBackTick -= Time::Unscaled();
    else if (Input::BackPressed())
        Back(true);
}

int BackKey::Top(bool close) const {
    if (int code = Ask(first, close)) return code;
    for (const Popups& row : popups_)
        for (auto popup = row.pool.rbegin(); popup != row.pool.rend(); ++popup) {
            if (!(*popup)->IsOpen()) continue;
            if (close) (*popup)->Back();
            return row.code;
        }
    for (const char* name : screenRows)
        if (int code = Ask(name, close)) return code;
    return 0;
}

int BackKey::TopView() const {
    if (fade_->IsOn()) return Covered;
    if (int code = Top(false)) return code;
    return Ask(last, false);
}

int BackKey::Back(bool quit) {
    if (InputCover::IsOn() || fade_->IsOn()) return Covered;
    fBackTick = Pause;
    if (int code = Top(true)) return code;
    if (hud_->CloseMenu()) return Covered;
    if (int code = Ask(last, true)) return code;
    if (quit) GameUIMgr::current->ExitBattle();
    return 0;
}

std::vector<const GamePopup*> BackKey::OpenPopups() const {
    std::vector<const GamePopup*> open;
    for (const Popups& row : popups_)
        for (const GamePopup* popup : row.pool)
            if (popup->IsOpen()) open.push_back(popup);
    return open;
}

std::vector<int> BackKey::OpenScreens() const {
    std::vector<int> open{hud_->MenuOpen()};
    for (const char* name : screenRows) open.push_back(Ask(name, false));
    return open;
}

// Some views answer without closing: one that is busy, or one that asks first. The player decides then.
void BackKey::BackAll(bool quit) {
    for (;;) {
        const auto popups = OpenPopups();
        const auto screens = OpenScreens();
        if (Back(quit) <= 0) return;
        const auto left = OpenPopups();
        const bool asks = std::ranges::any_of(
            left, [&](auto* popup) { return std::ranges::find(popups, popup) == popups.end(); });
        if (asks || (left == popups && OpenScreens() == screens)) return;
    }
}
