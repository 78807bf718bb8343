#include "growth/enhance/enhance_screen.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/enhance/stat_list_panel.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/stages.h"

REGISTER_COMPONENT(EnhanceScreen)

using namespace DataHandler;

void EnhanceScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&gold_, &points_, &treasures_});
    bind.Part("stage/stats", stats_);
    bind.Part("stage/top/icon", icon_);
}

// Redraws at each new level of the player, since it unlocks stats and gives a level point.
void EnhanceScreen::Opened(const Opening& opening) {
    icon_->SetSprite(Assets::GetPlayerIcon(PlayData->playerIcon));
    levelGained_ = Changes::Listen(Change::LevelUp, [this](int) { Refresh(); });
    PanelScreen::Opened(opening);
}

void EnhanceScreen::Closed() {
    levelGained_.Stop();
    stats_->Hide();
    PanelScreen::Closed();
    CheckAchievement(int(eContent::Battle));
}

std::string EnhanceScreen::TabLock(int tab) const {
    const int stage = Const->gearTreasureOpenStage;
    return tab == Treasures && !IsStageCleared(stage) ? FormatString::TextOpenStageClear(stage)
                                                      : std::string();
}

int EnhanceScreen::InnerView() const {
    return stats_->IsShown() ? Code() + 1 : 0;
}

void EnhanceScreen::CloseInnerView() {
    stats_->Hide();
}
