/*
 * Finds the topmost open view and either tells it to go back or just names it. Bind collects the
 * popups row by row in the order of the table, and Top walks them together with the screens; its
 * flag decides between closing and naming. Back, TopView and BackAll build on that one search, so
 * a new popup needs only a row in the right place. Frame reads the key and calls Back once the
 * pause is over.
 */
#include "ui/main/back_key.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/fade.h"
#include "ui/kit/input_cover.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/popups/game_popup.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(BackKey)

namespace {

constexpr int Covered = 1;  // by the input cover or a fade; also the code of the main menu
constexpr float Pause = 0.15f;

// Over everything else, then the popups, then the screens: each from the topmost down.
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

int Step(GameScreen& screen, bool close) {
    const int code = screen.TopView();
    // The code is read before Back, because closing can change what TopView answers.
    if (code && close) screen.Back();
    return code;
}

}  // namespace

void BackKey::Bind(Binder& bind) {
    bind.Part("canvasFullBlack", fade_);
    for (auto& row : popupRows) {
        Popups& popups = popups_.emplace_back(Popups{row.code, {}});
        bind.Parts(row.path, popups.pool);
    }
}

void BackKey::Frame() {
    // In the frame that uses up the pause the key still isn't read; the next frame is the first to
    // look at it.
    if (fBackTick > 0)
        fBackTick -= Time::Unscaled();
    else if (Input::BackPressed())
        Back(true);
}

int BackKey::Top(bool close) const {
    for (GameScreen* screen : Screens::All())
        if (screen->Row().overPopups && screen->IsOpen()) return Step(*screen, close);
    for (const Popups& row : popups_)
        for (auto popup = row.pool.rbegin(); popup != row.pool.rend(); ++popup) {
            if (!(*popup)->IsOpen()) continue;
            if (close) (*popup)->Back();
            return row.code;
        }
    // Naming passes over the main menu here, so the answer is 0 when only that is open; closing
    // includes it.
    for (GameScreen* screen : Screens::All())
        if (screen->IsOpen() && (close || screen != Screens::Find("Menu"))) return Step(*screen, close);
    return 0;
}

int BackKey::TopView() const {
    if (fade_->IsOn()) return Covered;
    return Top(false);
}

int BackKey::Back(bool quit) {
    // Under a cover nothing is closed and no pause begins, yet the answer isn't 0, so it doesn't
    // look like the end of the views.
    if (InputCover::IsOn() || fade_->IsOn()) return Covered;
    fBackTick = Pause;
    if (int code = Top(true)) return code;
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
    std::vector<int> open;
    for (const GameScreen* screen : Screens::All()) open.push_back(screen->TopView());
    return open;
}

// Some views answer without closing: one that is busy, or one that asks first. The player decides then.
void BackKey::BackAll(bool quit) {
    for (;;) {
        const auto popups = OpenPopups();
        const auto screens = OpenScreens();
        if (Back(quit) <= 0) return;
        const auto left = OpenPopups();
        // If one open popup becomes two, the new one counts as a question and the loop stops. If
        // neither list has changed, as under a cover, another round would do the same again
        // without end.
        const bool asks = std::ranges::any_of(
            left, [&](auto* popup) { return std::ranges::find(popups, popup) == popups.end(); });
        if (asks || (left == popups && OpenScreens() == screens)) return;
    }
}
