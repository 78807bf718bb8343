#include "liveops/quests/quest_panel.h"

#include "ui/kit/widgets/recycling_view.h"

void QuestPanel::Enter(eMoveType) {
    list_->Show<QuestRow>(Quests().Size() + 1 - first_,
                          [this](QuestRow& row, int n) { ShowQuest(row, first_ + n); });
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
    row.onClaim = [this, quest] { ClaimOne(quest); };
    row.Show(ShownAs(*Quests().Find(quest)));
}
