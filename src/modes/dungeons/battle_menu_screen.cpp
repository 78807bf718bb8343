#include "modes/dungeons/battle_menu_screen.h"

#include <algorithm>

#include "assets/assets.h"
#include "battle/spawn/dungeon_waves.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "modes/dungeons/challenge_row.h"
#include "modes/dungeons/dungeon_entry.h"
#include "modes/dungeons/dungeon_panel.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "ui/popups/goods_popup.h"

REGISTER_COMPONENT(BattleMenuScreen)

namespace {

// Returns null for the tab of the challenges.
const DungeonEntry* DungeonAt(int tab) {
    const auto dungeons = DungeonEntry::OfMenu();
    return size_t(tab) < dungeons.size() ? &dungeons[tab] : nullptr;
}

}  // namespace

void BattleMenuScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/dungeon", panel_);
    bind.Parts("sheet/challenges", challenges_);
    bind.Part("stage/place/picture", picture_);
    panel_->onSweep = [this](int count) { Sweep(count); };
}

// The first dungeon unlocks the screen. A jump to another dungeon needs that one to be unlocked.
std::string BattleMenuScreen::LockedText(const Opening& opening) const {
    for (int tab = 0; tab < rail->Count(); ++tab)
        if (std::ranges::count(rail->At(tab).view.jumps, opening.jump) > 0) return TabLock(tab);
    return TabLock(0);
}

std::string BattleMenuScreen::TabLock(int tab) const {
    return (DungeonAt(tab) ? DungeonAt(tab) : DungeonAt(0))->WhyClosed();
}

// Each day fills the tickets up to a limit, so the badge reminds of those that remain.
bool BattleMenuScreen::TabBadge(int tab) const {
    if (const DungeonEntry* dungeon = DungeonAt(tab))
        return dungeon->Progress().ticket > 0 && dungeon->PaysWhatIsNeeded() &&
               (dungeon->WhyNotSwept().empty() || !IsFarTooHard(dungeon->type, dungeon->NextLevel()));
    return std::ranges::any_of(challenges_, &ChallengeRow::Badge);
}

void BattleMenuScreen::Opened(const Opening& opening) {
    PlanScreen::Opened(opening);
    changes_.clear();
    for (Change change : {Change::Dungeons, Change::Currency, Change::Strength, Change::StageMove})
        changes_.push_back(Changes::Listen(change, [this](int) { Refresh(); }));
}

void BattleMenuScreen::TabEntered() {
    const DungeonEntry* dungeon = DungeonAt(Tab());
    if (!dungeon) return;
    picture_->SetSprite(Assets::GetDungeonPanel(dungeon->type));
    panel_->Show(*dungeon);
    DataHandler::AddRecord(eCondition::OpenBattle, 1);
}

void BattleMenuScreen::Draw() {
    if (DungeonAt(Tab())) return panel_->Draw();
    for (ChallengeRow* challenge : challenges_) challenge->Draw();
}

void BattleMenuScreen::EverySecond() {
    if (IsPresent() && !DungeonAt(Tab())) Draw();
}

Routine BattleMenuScreen::Sweep(int count) {
    const DungeonEntry* dungeon = DungeonAt(Tab());
    if (Busy() || !dungeon) co_return;
    const nDungeonTryInfo report = dungeon->Swept(count);
    Request request(*this);
    const auto answer = co_await request.Send(dungeon->path, report);
    if (!answer) co_return;
    Hud::SetAutoNext(false);
    GoodsPopup::Open(dungeon->Take(report, *answer));
}
