/*
 * Joins the awakening, mask and robot panels into one screen whose tabs are locked until their
 * stages are cleared. While open, it refreshes when the dungeons change, and once a second it
 * checks for a change of battle and updates the mine if the robots are showing.
 */
#include "growth/hub/hub_screen.h"

#include <algorithm>

#include "battle/battle_manager.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(HubScreen)

using namespace DataHandler;

namespace {

int OpeningStageOf(eBattleType trial) {
    const dDungeonInfo* row = GetDungeonRow(trial);
    return row ? row->openStage : 0;
}

}  // namespace

void HubScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&awakening_, &masks_, &robots_});
    bind.On("CloseOneView", [this](const HandlerValue&) {
        if (InnerView() != 0) ButtonSound::Play();
        Back();
    });
}

// An empty text means that the tab is open, which LockedText relies on.
std::string HubScreen::TabLock(int tab) const {
    const int stage = tab == Masks    ? Const->makeupOpenStage
                      : tab == Robots ? OpeningStageOf(eBattleType::RobotDungeon)
                                      : OpeningStageOf(eBattleType::AwakenDungeon);
    return IsStageCleared(stage) ? std::string() : FormatString::TextOpenStageClear(stage);
}

// Names the lock of the mask or robot tab if the jump leads there and it is locked. Any other jump
// gets the awakening's lock.
std::string HubScreen::LockedText(const Opening& opening) const {
    for (const int tab : {Masks, Robots})
        if (std::ranges::count(rail->At(tab).view.jumps, opening.jump) > 0 && !TabLock(tab).empty())
            return TabLock(tab);
    return TabLock(Awakening);
}

void HubScreen::Opened(const Opening& opening) {
    trials_ = Changes::Listen(Change::Dungeons, [this](int) { Refresh(); });
    PanelScreen::Opened(opening);
}

void HubScreen::Closed() {
    trials_.Stop();
    PanelScreen::Closed();
}

// Redraws everything when a battle begins or ends, since no trial can be entered during another battle.
void HubScreen::EverySecond() {
    // battle_ stays unchanged while the screen is absent, so a different battle is noticed once it
    // is present again.
    if (!IsPresent()) return;
    const eBattleType battle = BattleManager::Type();
    if (battle_ != battle) {
        battle_ = battle;
        Refresh();
    }
    if (Shows(robots_)) robots_.DrawMine();
}
