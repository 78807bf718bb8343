/*
 * Puts the awakening, mask and robot panels under the tabs of one screen, and locks each tab until
 * its stage is cleared. While the screen is open, changes to dungeons or strength refresh it; the
 * listeners start in Opened and stop in Closed.
 */
#include "growth/growth_tabs/growth_screen.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(GrowthScreen)

using namespace DataHandler;

namespace {

int UnlockStageOf(eBattleType trial) {
    const dDungeonInfo* row = GetDungeonRow(trial);
    return row ? row->openStage : 0;
}

}  // namespace

void GrowthScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&awakening_, &masks_, &robots_});
    bind.On("CloseOneView", [this](const HandlerValue&) {
        if (InnerViewCode() != 0) ButtonSound::Play();  // Closing the whole screen plays it anyway.
        Back();
    });
}

std::string GrowthScreen::TabLockReason(int tab) const {
    const int stage = tab == Masks    ? Const->makeupOpenStage
                      : tab == Robots ? UnlockStageOf(eBattleType::RobotDungeon)
                                      : UnlockStageOf(eBattleType::AwakenDungeon);
    return IsStageCleared(stage) ? std::string() : FormatString::TextOpenStageClear(stage);
}

// A jump to a locked mask or robot tab returns the reason of that tab. In all other cases,
// including a jump to one of these tabs once it is unlocked, the awakening tab decides for the
// whole screen.
std::string GrowthScreen::LockReason(const ScreenArguments& arguments) const {
    for (const int tab : {Masks, Robots})
        if (std::ranges::count(rail->At(tab).settings.jumps, arguments.jump) > 0 &&
            !TabLockReason(tab).empty())
            return TabLockReason(tab);
    return TabLockReason(Awakening);  // Awakening unlocks before the other tabs.
}

void GrowthScreen::Opened(const ScreenArguments& arguments) {
    dungeonListener_ = Changes::Listen(Change::Dungeons, [this](int) { Refresh(); });
    strengthListener_ = Changes::Listen(Change::Strength, [this](int) { Refresh(); });
    TabPanelScreen::Opened(arguments);
}

void GrowthScreen::Closed() {
    dungeonListener_.Stop();
    strengthListener_.Stop();
    TabPanelScreen::Closed();
}

void GrowthScreen::EverySecond() {
    // Draws just the mine, and only while its tab is visible, so that the rest of the screen is
    // not redrawn each second.
    if (IsPresent() && IsShown(robots_)) robots_.DrawMine();
}
