#include "liveops/quests/quest_list_panel.h"

#include <algorithm>
#include <iterator>

#include "ui/kit/widgets/recycling_view.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

namespace {

using enum eCondition;

// The screen for each kind of task. Tasks that need none, such as defeating monsters, aren't listed.
constexpr struct {
    eCondition condition;
    eMoveType jump;
} TaskScreens[] = {{PlayAttend, eMoveType::Attend},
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

// Returns a function that opens the task's screen, or an empty one if the task has no screen or it is locked.
std::function<void()> MakeJump(eCondition task) {
    const auto* row =
        std::ranges::find(TaskScreens, task, [](const auto& screen) { return screen.condition; });
    if (row == std::end(TaskScreens)) return {};
    const GameScreen* screen = Screens::FindByJump(row->jump);
    if (!screen || !screen->LockReason({.jump = row->jump}).empty()) return {};
    return [jump = row->jump] { Router::JumpOrExplain(jump); };
}

}  // namespace

void QuestListPanel::Enter(eMoveType) {
    list_->Show<QuestRow>(Quests().Size() + 1 - firstQuest_,
                          [this](QuestRow& row, int n) { ShowQuest(row, firstQuest_ + n); });
    for (int quest = firstQuest_; quest <= Quests().Size(); quest++)
        if (AvailableClaims(quest) > 0) return list_->JumpTo(quest - firstQuest_);
}

void QuestListPanel::Draw() {
    list_->Redraw();
}

bool QuestListPanel::HasBadge() const {
    return !FindClaimable().sid.empty();
}

nIdCnts QuestListPanel::FindClaimable() const {
    nIdCnts claimable;
    for (const auto& [id, quest] : Quests()) {
        const int claims = AvailableClaims(id);
        if (claims <= 0) continue;
        claimable.sid.push_back(id);
        claimable.cnt.push_back(claims);
    }
    return claimable;
}

void QuestListPanel::ShowQuest(QuestRow& row, int id) {
    const dQuest& quest = *Quests().Find(id);
    row.onClaim = [this, id] { ClaimOne(id); };
    row.onGoToTask = MakeJump(quest.condType);
    row.Show(MakeRowContent(quest));
}
