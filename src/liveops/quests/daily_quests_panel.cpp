/*
 * Shows the quests of the day on a tab, with the quest that counts the others in a row of its own
 * above the list. The base class fills the list and collects what can be claimed; the functions
 * here supply the table, the row content and the two kinds of claim. Both claims send ids to the
 * server, then store the states it returns and turn the reward tables into the goods gained.
 */
#include "liveops/quests/daily_quests_panel.h"

#include "data/records/answers/quests.h"
#include "data/records/api.h"
#include "data/rules/goals.h"
#include "engine/ui/binder.h"
#include "session/claim.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;

namespace {

constexpr int TotalQuestId = 1;  // The quest that counts the other daily quests.

}  // namespace

void DailyQuestsPanel::Bind(Binder& bind) {
    bind.Part("sheet/daily/total", totalRow_);
    bind.Part("sheet/daily/quests", list_);
    // The list starts at quest 2, since quest 1 has its own row: of 8 quests it shows 7, ids 2 to
    // 8.
    firstQuest_ = TotalQuestId + 1;
}

void DailyQuestsPanel::Enter(eMoveType jump) {
    QuestListPanel::Enter(jump);
    AddRecord(eCondition::OpenQuestDaily, 1);
}

void DailyQuestsPanel::Draw() {
    // ShowQuest dereferences the quest it looks up, so the row is drawn only if the table has
    // quest 1.
    if (Quests().Find(TotalQuestId)) ShowQuest(*totalRow_, TotalQuestId);
    QuestListPanel::Draw();
}

const OrderedMap<int, dQuest>& DailyQuestsPanel::Quests() const {
    return GetDailyQuests();
}

int DailyQuestsPanel::AvailableClaims(int quest) const {
    return GetAvailableDailyClaims(quest);
}

QuestRow::Quest DailyQuestsPanel::MakeRowContent(const dQuest& quest) const {
    const bool claimed = GetDailyQuestState(quest.id).cond == Goals::Claimed;
    return QuestRow::Quest::Of(nAchievement(quest, eContentType::DailyQuest), quest.rewards, claimed);
}

// If a new day has begun when the answer arrives, the player gets the reward, but the quest has already
// started again.
void DailyQuestsPanel::ClaimOne(int quest) {
    const auto handleAnswer = [quest, day = player.day](const QuestDailyReturn& answer) {
        if (!answer.playQuestDaily) return std::vector<nGoods>();
        // The answer describes the day of the request. Stored after the change of day, it would
        // overwrite the states of the new one.
        if (day == player.day) SetDailyQuestState(*answer.playQuestDaily);
        return nGoods::ParseReward(GetDailyQuest(quest).rewards);
    };
    Claim(screen_, Api::ClaimDailyQuest, {.sid = quest}, handleAnswer);
}

void DailyQuestsPanel::ClaimAll() {
    const std::vector<int> claimed = FindClaimable().sid;
    const auto handleAnswer = [claimed, day = player.day](const QuestDailyAllReturn& answer) {
        if (answer.playQuestDaily.empty()) return std::vector<nGoods>();
        if (day == player.day) SetDailyQuestStates(answer.playQuestDaily);
        std::vector<nGoods> goods;
        for (const int quest : claimed)
            for (const nReward& reward : GetDailyQuest(quest).rewards) goods.emplace_back(reward);
        return goods;
    };
    Claim(screen_, Api::ClaimDailyQuests, {.sid = claimed}, handleAnswer);
}
