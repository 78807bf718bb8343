/*
 * Lists quests in rows that can claim a reward or lead to the screen where the task is done. Enter
 * builds the list and scrolls to the first reward that is ready, and Draw redraws the rows in
 * place. A row gets its callbacks whenever it is shown, so the way to a screen is looked up again
 * at that moment.
 */
#include "liveops/quests/quest_panel.h"

#include <algorithm>
#include <iterator>

#include "ui/kit/widgets/recycling_view.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

namespace {

using enum eCondition;

// The screen for each kind of task. Tasks that the fight fulfils by itself have none.
constexpr struct {
    eCondition task;
    eMoveType place;
} Places[] = {{PlayAttend, eMoveType::Attend},
              {GachaAll, eMoveType::GachaWeapon},
              {GachaWeapon, eMoveType::GachaWeapon},
              {GachaSkill, eMoveType::GachaSkill},
              {GachaPet, eMoveType::GachaPet},
              {EnhanceGoldAtkCount, eMoveType::EnhanceGold},
              {EnhanceGoldHpCount, eMoveType::EnhanceGold},
              {DgClearAll, eMoveType::DgGold},
              {DecompArmorCount, eMoveType::Armor},
              {EquipComposeAll, eMoveType::BagWeapon},
              {SupplyUse, eMoveType::Supply}};

// Returns a function that opens the task's screen. It is empty if there is none or it is locked.
std::function<void()> WayTo(eCondition task) {
    const auto* row = std::ranges::find(Places, task, [](const auto& screen) { return screen.task; });
    if (row == std::end(Places)) return {};
    const GameScreen* screen = Screens::Target(row->place);
    // The lock is tested when the row is drawn, not when it is tapped; a row shown before its
    // screen unlocks gets the way at its next redraw.
    if (!screen || !screen->LockedText({.jump = row->place}).empty()) return {};
    return [jump = row->place] { Router::JumpOrExplain(jump); };
}

}  // namespace

void QuestPanel::Enter(eMoveType) {
    list_->Show<QuestRow>(Quests().Size() + 1 - first_,
                          [this](QuestRow& row, int n) { ShowQuest(row, first_ + n); });
    // Row numbers start at 0 and ids at first_: if first_ is 2 and quest 5 is the first with a
    // claim, the list jumps to row 3. Without a claim it does not jump.
    for (int quest = first_; quest <= Quests().Size(); quest++)
        if (ClaimsOf(quest) > 0) return list_->JumpTo(quest - first_);
}

void QuestPanel::Draw() {
    list_->Redraw();
}

bool QuestPanel::Badge() const {
    return !Claimable().sid.empty();
}

nIdCnts QuestPanel::Claimable() const {
    nIdCnts claimable;
    for (const auto& [id, quest] : Quests()) {
        const int claims = ClaimsOf(id);
        if (claims <= 0) continue;
        claimable.sid.push_back(id);
        claimable.cnt.push_back(claims);
    }
    return claimable;
}

void QuestPanel::ShowQuest(QuestRow& row, int quest) {
    const dQuest& task = *Quests().Find(quest);
    row.onClaim = [this, quest] { ClaimOne(quest); };
    row.onGo = WayTo(task.condType);
    row.Show(ShownAs(task));
}
