/*
 * Fills a list of quest rows from the table that a derived class supplies, and collects the quests
 * whose rewards can be claimed, both for the badge and for claiming all at once.
 */
#include "liveops/quests/quest_list_panel.h"

#include "ui/kit/widgets/recycling_view.h"

void QuestListPanel::Enter(eMoveType) {
    list_->Show<QuestRow>(Quests().Size() + 1 - firstQuest_,
                          [this](QuestRow& row, int n) { ShowQuest(row, firstQuest_ + n); });
}

void QuestListPanel::Draw() {
    list_->Redraw();
}

bool QuestListPanel::HasBadge() const {
    return !FindClaimable().sid.empty();
}

// The two arrays run in parallel: cnt[i] is the number of claims for quest sid[i].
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
    row.onClaim = [this, id] { ClaimOne(id); };
    row.Show(MakeRowContent(*Quests().Find(id)));
}
