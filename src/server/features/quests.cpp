/*
 * Checks quests against the player's records and grants their rewards. Single and bulk claims
 * share one helper for each kind of quest, which updates the quest's state before it grants. The
 * guide has only one number, which tells which mission comes next. It depends on the current
 * table, so a loaded player needs `RestoreGuideProgress` before a claim, while
 * `StoreGuideProgress` turns it into a lasting step.
 */
#include "server/features/quests.h"

#include <algorithm>

#include "data/records/answers/quests.h"
#include "data/rules/goals.h"
#include "data/rules/merged_goods.h"
#include "server/answers.h"
#include "server/features/mail.h"
#include "server/tables/master_tables.h"

namespace {

const dQuest* FindQuest(const Rows<dQuest>& quests, int id) {
    const auto quest = std::ranges::find(*quests, id, &dQuest::id);
    return quest == quests->end() ? nullptr : &*quest;
}

// Marks a finished quest as claimed and returns it, or null if there is no reward to claim.
const dQuest* MarkDailyClaimed(Call& call, int id) {
    nPlayData& play = call.play();
    const dQuest* quest = FindQuest(call.tables.Data().sysQuestDaily, id);
    cQuestDaily* state = FindRow(play.playQuestDaily, id);
    if (!quest || !state || state->cond == Goals::Claimed) return nullptr;
    // Updates the count for the quest that counts the others.
    play.playRecordDaily->clearDailyQuest = Goals::CountClaimed(*play.playQuestDaily);
    // That count holds only quests claimed before this one, so it must be fresh before the goal is
    // checked.
    const nAchievement goal(*quest, eContentType::DailyQuest);
    if (Goals::TimesMet(goal, Goals::Records::Of(play)) == 0) return nullptr;
    state->cond = Goals::Claimed;
    state->totalCnt++;
    return quest;
}

// Grants the reward, or returns false.
bool ClaimDailyReward(Call& call, int id) {
    const dQuest* quest = MarkDailyClaimed(call, id);
    if (quest) Grant(call.player(), quest->rewards);
    return quest;
}

bool ClaimRepeatReward(Call& call, int id, int times) {
    nPlayData& play = call.play();
    const dQuest* quest = FindQuest(call.tables.Data().sysQuestRepeat, id);
    cQuestRepeat* state = FindRow(play.playQuestRepeat, id);
    if (!quest || !state || times < 1) return false;
    const nAchievement goal(*quest, eContentType::RepeatQuest);
    if (times > Goals::TimesMet(goal, Goals::Records::Of(play), state->totalCnt)) return false;
    state->totalCnt += times;
    // Grants the multiplied count at once: a reward of 50 claimed 3 times is one grant of 150.
    for (nGoods reward : nGoods::ParseReward(quest->rewards))
        Grant(call.player(), reward.propertyType, reward.propertyId, reward.propertyCount * times);
    return true;
}

}  // namespace

Reply<QuestDailyReturn> Quests::ClaimDaily(Call& call, const nIdCnt& request) {
    if (!ClaimDailyReward(call, request.sid)) return Mail::ClaimError(call, "quest_title");
    auto answer = MakeAnswer<QuestDailyReturn>(call.player());
    answer.playQuestDaily = *FindRow(call.play().playQuestDaily, request.sid);
    return answer;
}

// Claims all requested quests. If one is refused, nothing is saved, so none is claimed. A request that names
// a quest twice is refused.
Reply<QuestDailyAllReturn> Quests::ClaimAllDaily(Call& call, const nIdCnts& request) {
    if (request.sid.empty()) return eErrorCode::UNABLE_REWARD;
    // The order of the ids matters: each claim counts the quests claimed up to then, so the quest
    // that counts the others has to come after them.
    for (const int id : request.sid)
        if (!ClaimDailyReward(call, id)) return Mail::ClaimError(call, "quest_title");
    auto answer = MakeAnswer<QuestDailyAllReturn>(call.player());
    answer.playQuestDaily = *call.play().playQuestDaily;
    return answer;
}

// Checks all quests twice, because one of them counts the others.
std::vector<nGoods> Quests::CollectUnclaimed(Call& call) {
    // Nothing is granted here. The caller has to deliver the list, because the quests in it can't
    // be claimed any more.
    std::vector<nGoods> unclaimed;
    // The quest that counts the others may fail in round one, if it stands before them, and
    // succeed in round two. Quests marked in round one return null then, so no reward is added
    // twice.
    for (int round = 0; round < 2; round++)
        for (const dQuest& quest : *call.tables.Data().sysQuestDaily)
            if (MarkDailyClaimed(call, quest.id))
                for (const nReward& reward : quest.rewards) MergedGoods::Add(unclaimed, nGoods(reward));
    return unclaimed;
}

Reply<QuestRepeatReturn> Quests::ClaimRepeat(Call& call, const nIdCnt& request) {
    if (!ClaimRepeatReward(call, request.sid, request.cnt)) return eErrorCode::UNABLE_REWARD;
    auto answer = MakeAnswer<QuestRepeatReturn>(call.player());
    answer.playQuestRepeat = *FindRow(call.play().playQuestRepeat, request.sid);
    return answer;
}

Reply<QuestRepeatAllReturn> Quests::ClaimAllRepeat(Call& call, const nIdCnts& request) {
    if (request.sid.empty() || request.sid.size() != request.cnt.size()) return eErrorCode::UNABLE_REWARD;
    for (size_t i = 0; i < request.sid.size(); i++) {
        const auto current = request.sid.begin() + static_cast<std::ptrdiff_t>(i);
        // Searches only the ids before this one: for 5, 8, 5 the third search finds the first 5.
        // For a new id, `find` returns `current`.
        const bool twice = std::find(request.sid.begin(), current, request.sid[i]) != current;
        if (twice || !ClaimRepeatReward(call, request.sid[i], request.cnt[i]))
            return eErrorCode::UNABLE_REWARD;
    }
    auto answer = MakeAnswer<QuestRepeatAllReturn>(call.player());
    answer.playQuestRepeat = *call.play().playQuestRepeat;
    return answer;
}

// The request is ignored, so a device can't pick a mission: the record alone decides. If no row
// has the current number, the claim is refused.
Reply<cQuestMissionReturn> Quests::ClaimMission(Call& call, const nIdCnt&) {
    const auto& missions = *call.tables.Data().sysQuestMission;
    cTotalRecord& record = *call.play().playRecordTotal;
    const auto mission = std::ranges::find(missions, Goals::CurrentMission(record), &dMission::id);
    if (mission == missions.end()) return eErrorCode::UNABLE_REWARD;
    const nAchievement goal(*mission);
    const bool serverCanCheck = Goals::FindCountingRule(goal.condition);  // Otherwise only the device can.
    if (serverCanCheck && Goals::TimesMet(goal, Goals::Records::Of(call.play())) == 0)
        return eErrorCode::UNABLE_REWARD;
    record.missionLv = mission->id + 1;
    Grant(call.player(), mission->rewards);
    return MakeAnswer<cQuestMissionReturn>(call.player());
}

void Quests::RestoreGuideProgress(Player& player, const nSystemData& tables) {
    cTotalRecord& record = *player.play.playRecordTotal;
    // Players who were stored before `guideStep` existed have only the row number, which was the same then.
    if (player.guideStep == 0) player.guideStep = Goals::CurrentMission(record) - 1;
    const auto& rows = *tables.sysQuestMission;
    const auto last = std::ranges::find(rows, player.guideStep, &dMission::step);
    if (last != rows.end()) {
        // For example, row 12 with step 40 was claimed last. If a row is inserted before it, step
        // 40 is found at id 13, and `missionLv` becomes 14 instead of naming the claimed mission
        // again.
        record.missionLv = last->id + 1;
    } else if (player.guideStep > 0) {
        // The last claimed row was deleted, so the rows after it have moved up by one.
        record.missionLv = Goals::CurrentMission(record) - 1;
        // Replaces the deleted row's step with that of an existing row, so that a later restore
        // doesn't move the player back once more.
        StoreGuideProgress(player, tables);
    }
}

void Quests::StoreGuideProgress(Player& player, const nSystemData& tables) {
    const auto& rows = *tables.sysQuestMission;
    const int claimed = Goals::CurrentMission(*player.play.playRecordTotal) - 1;
    // Row numbers start at 1, so the last claimed row is at `claimed - 1`. A number beyond the
    // table falls back to its last row: 60 claimed of 50 rows reads index 49.
    player.guideStep = claimed == 0 ? 0 : rows[std::min(size_t(claimed), rows.size()) - 1].step;
}
