#include "modes/dungeons/battle_menu_screen.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "modes/dungeons/challenge_row.h"
#include "modes/dungeons/dungeon_entry.h"
#include "modes/dungeons/dungeon_panel.h"
#include "session/claim.h"
#include "session/net/request.h"
#include "store/families/conditions.h"

REGISTER_COMPONENT(BattleMenuScreen)

namespace {

// Returns null for the tab of the challenges.
const DungeonEntry* DungeonAt(int tab) {
    const auto dungeons = DungeonEntry::MenuDungeons();
    return size_t(tab) < dungeons.size() ? &dungeons[tab] : nullptr;
}

}  // namespace

void BattleMenuScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/dungeon", dungeonPanel_);
    bind.Parts("sheet/challenges", challengeRows_);
    bind.Part("stage/place/picture", dungeonPicture_);
    dungeonPanel_->onSweep = [this](int count) { Sweep(count); };
}

// The screen is unlocked together with the first dungeon. A jump to a locked dungeon opens it, too, on the
// tab shown last.
std::string BattleMenuScreen::LockReason(const ScreenArguments&) const {
    return TabLockReason(0);
}

std::string BattleMenuScreen::TabLockReason(int tab) const {
    return (DungeonAt(tab) ? DungeonAt(tab) : DungeonAt(0))->LockReason();
}

void BattleMenuScreen::Opened(const ScreenArguments& arguments) {
    PlanScreen::Opened(arguments);
    listeners_.clear();
    for (Change change : {Change::Dungeons, Change::Currency, Change::Strength, Change::CurrentStage})
        listeners_.push_back(Changes::Listen(change, [this](int) { Refresh(); }));
}

void BattleMenuScreen::TabEntered() {
    const DungeonEntry* dungeon = DungeonAt(CurrentTab());
    if (!dungeon) return;
    dungeonPicture_->SetSprite(Assets::GetDungeonPanel(dungeon->type));
    dungeonPanel_->Show(*dungeon);
    DataHandler::AddRecord(eCondition::OpenBattle, 1);
}

void BattleMenuScreen::Draw() {
    if (DungeonAt(CurrentTab())) return dungeonPanel_->Draw();
    for (ChallengeRow* challenge : challengeRows_) challenge->Draw();
}

Routine BattleMenuScreen::Sweep(int count) {
    const DungeonEntry* dungeon = DungeonAt(CurrentTab());
    if (IsBusy() || !dungeon) co_return;
    const nDungeonTryInfo report = dungeon->MakeSweepReport(count);
    Request request(*this);
    const auto answer = co_await request.Send(dungeon->endpoint, report);
    if (!answer) co_return;
    // Otherwise a dungeon that the player enters later would start its next levels by itself.
    Hud::SetAutoNext(false);
    ShowReceivedGoods(dungeon->HandleAnswer(report, *answer));
}
