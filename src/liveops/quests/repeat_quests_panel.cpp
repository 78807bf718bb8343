/*
 * Shows quests whose reward can be due several times over, and claims all the due ones in a single
 * request if asked. The number of claims runs through the whole file: it multiplies the reward
 * shown in the row, goes to the server with the quest id, and multiplies the goods reported once
 * the answer has arrived.
 */
#include "liveops/quests/repeat_quests_panel.h"

#include <algorithm>

#include "data/records/answers/quests.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "session/claim.h"
#include "store/families/conditions.h"
#include "store/families/quests.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;

namespace {

// Adds the rewards of `claims` claims of a quest.
void AddRewards(std::vector<nGoods>& goods, int quest, int claims) {
    // emplace_back returns the new element, so the count is multiplied in the list and the table
    // stays as it is: a reward of 50 for 3 claims adds 150.
    for (const nReward& reward : GetRepeatQuest(quest).rewards)
        goods.emplace_back(reward).propertyCount *= claims;
}

}  // namespace

void RepeatQuestsPanel::Bind(Binder& bind) {
    bind.Part("sheet/repeat/quests", list_);
}

void RepeatQuestsPanel::Enter(eMoveType jump) {
    QuestListPanel::Enter(jump);
    AddRecord(eCondition::OpenQuestRepeat, 1);
}

const OrderedMap<int, dQuest>& RepeatQuestsPanel::Quests() const {
    return GetRepeatQuests();
}

int RepeatQuestsPanel::AvailableClaims(int quest) const {
    return GetAvailableRepeatClaims(quest);
}

QuestRow::Quest RepeatQuestsPanel::MakeRowContent(const dQuest& quest) const {
    const nAchievement goal(quest, eContentType::RepeatQuest);
    constexpr bool claimed = false;  // It can always be claimed again.
    auto content = QuestRow::Quest::Of(goal, quest.rewards, claimed);
    // With none due the factor is 1, so the row shows the reward of one claim rather than 0. With
    // 3 due, a reward of 50 is shown as 150.
    content.reward.propertyCount *= std::max(AvailableClaims(quest.id), 1);
    return content;
}

void RepeatQuestsPanel::ClaimOne(int quest) {
    // Read once before the request, because the answer replaces the quest's state; afterwards the
    // number of claims could differ from the number sent.
    const int claims = AvailableClaims(quest);
    Claim(screen_, Api::ClaimRepeatQuest, {.sid = quest, .cnt = claims},
          [quest, claims](const QuestRepeatReturn& answer) {
              if (!answer.playQuestRepeat) return std::vector<nGoods>();
              SetRepeatQuestState(*answer.playQuestRepeat);
              std::vector<nGoods> goods;
              AddRewards(goods, quest, claims);
              return goods;
          });
}

void RepeatQuestsPanel::ClaimAll() {
    const nIdCnts claimed = FindClaimable();
    Claim(screen_, Api::ClaimRepeatQuests, claimed, [claimed](const QuestRepeatAllReturn& answer) {
        if (answer.playQuestRepeat.empty()) return std::vector<nGoods>();
        SetRepeatQuestStates(answer.playQuestRepeat);
        std::vector<nGoods> goods;
        for (size_t i = 0; i < claimed.sid.size(); i++) AddRewards(goods, claimed.sid[i], claimed.cnt[i]);
        return goods;
    });
}
