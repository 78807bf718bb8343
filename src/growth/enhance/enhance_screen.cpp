/*
 * Hosts the three training tabs and a separate view of the stat totals. Opened starts the redraw
 * at level-ups; Closed ends it, hides the stat view and checks an achievement.
 */
#include "growth/enhance/enhance_screen.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/enhance/stat_totals_panel.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/stages.h"

REGISTER_COMPONENT(EnhanceScreen)

using namespace DataHandler;

void EnhanceScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    // This order must match the enum Gold, Points, Treasures, since TabLockReason compares a tab's
    // number with it.
    BindPanels(bind, {&gold_, &points_, &treasures_});
    bind.Part("stage/stats", statTotals_);
    bind.Part("stage/top/icon", playerIcon_);
}

// While the screen is open, it is redrawn at each new level of the player, since that can unlock stats and
// gives a level point.
void EnhanceScreen::Opened(const ScreenArguments& arguments) {
    playerIcon_->SetSprite(Assets::GetPlayerIcon(PlayData->playerIcon));
    levelListener_ = Changes::Listen(Change::LevelUp, [this](int) { Refresh(); });
    TabPanelScreen::Opened(arguments);
}

void EnhanceScreen::Closed() {
    levelListener_.Stop();
    statTotals_->Hide();
    TabPanelScreen::Closed();
    CheckAchievement(int(eContent::Battle));
}

std::string EnhanceScreen::TabLockReason(int tab) const {
    const int stage = Const->gearTreasureOpenStage;
    // An empty text means that the tab is open; only the treasures have a stage to clear first.
    return tab == Treasures && !IsStageCleared(stage) ? FormatString::TextOpenStageClear(stage)
                                                      : std::string();
}

int EnhanceScreen::InnerViewCode() const {
    // 0 means that the stat view is closed. While it shows, it has its own code, one above the
    // screen's.
    return statTotals_->IsShown() ? Code() + 1 : 0;
}

void EnhanceScreen::CloseInnerView() {
    statTotals_->Hide();
}
