/*
 * Lists the guild's quests with their progress and claims their rewards, one by one or all
 * together. Enter collects the ids for the list, and Draw looks up the quests again by id, so it
 * must run after Enter. Both ways of claiming end in Claim, which stores the new state before it
 * adds and shows the goods.
 */
#include "social/guild/quests_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/rules/goals.h"
#include "engine/ui/binder.h"
#include "session/claim.h"
#include "social/guild/guild_screen.h"
#include "store/derived/texts.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"

using namespace DataHandler;

namespace {

bool CountsOtherQuests(const cGuildQuestTotal& quest) {
    return quest.condType == eCondition::GuildQuestClearTotal;
}

// Progress isn't stored in the quest: it is the guild's record for the condition. A record equal
// to the required value is enough.
bool IsClaimable(const cGuildQuestTotal& quest) {
    return quest.cond != Goals::Claimed && GetGuildRecord(quest.condType) >= quest.condValue;
}

}  // namespace

void QuestsPanel::Bind(Binder& bind) {
    bind.Part("sheet/quests/total", totalRow_);
    bind.Part("sheet/quests/list", list_);
    bind.Part("sheet/quests/claimAll", claimAll_);
    BindTap(bind, "ClaimGuildQuests", [this] { Claim(ClaimableQuests()); });
}

void QuestsPanel::Enter(eMoveType) {
    questIds_.clear();
    for (const auto& [id, quest] : guild.quests)
        if (!CountsOtherQuests(quest)) questIds_.push_back(id);
    list_->Show<QuestRow>(int(questIds_.size()), [this](QuestRow& row, int index) {
        DrawQuest(row, *GetGuildQuest(questIds_.at(size_t(index))));
    });
}

void QuestsPanel::Draw() {
    const cGuildQuestTotal* total = GetGuildQuestByCondition(eCondition::GuildQuestClearTotal);
    totalRow_->object->SetActive(total != nullptr);
    if (total) DrawQuest(*totalRow_, *total);
    list_->Redraw();
    claimAll_->SetPrice();
    if (ClaimableQuests().empty()) claimAll_->SetLockReason(LocalizationText::GetText("quest_none"));
}

void QuestsPanel::DrawQuest(QuestRow& row, const cGuildQuestTotal& quest) {
    const std::vector<nGoods> rewards = nGoods::ParseReward(quest.rewards);
    const bool claimed = quest.cond == Goals::Claimed, reached = claimed || IsClaimable(quest);
    // Caps the count at the goal: a record of 7 for a goal of 5 shows 5 of 5. A claimed quest
    // shows as full whatever the record says.
    const int count = reached ? quest.condValue : GetGuildRecord(quest.condType);
    row.onClaim = [this, id = quest.id] { Claim({id}); };
    row.Show({.reward = rewards.empty() ? nGoods() : rewards.front(),
              .moreRewards = {rewards.begin() + !rewards.empty(), rewards.end()},
              .goal = FormatString::TextCondition(quest.condType, quest.condValue),
              .reachedFraction = float(count) / float(quest.condValue),
              .progressText = FormatString::TextCountPerBlank(count, quest.condValue),
              .state = claimed   ? QuestRow::State::Done
                       : reached ? QuestRow::State::Claimable
                                 : QuestRow::State::InProgress});
}

// Returns all quests that can be claimed. If they complete the quest that counts the others, it is included.
std::vector<int> QuestsPanel::ClaimableQuests() const {
    std::vector<int> claims;
    int unreachedCount = 0;
    const cGuildQuestTotal* total = nullptr;
    for (const auto& [id, quest] : guild.quests) {
        if (quest.cond == Goals::Claimed) continue;
        if (CountsOtherQuests(quest)) total = &quest;
        if (IsClaimable(quest))
            claims.push_back(id);
        else
            unreachedCount++;
    }
    // The quest that counts the others can't be reached before they are claimed. Suppose two
    // quests are claimable and it is the only unreached one: the result is both of them, followed
    // by it. If a third quest is unreached as well, the count is 2 and it is left out.
    const bool onlyTotalIsUnreached = unreachedCount == 1 && total && !IsClaimable(*total);
    if (!claims.empty() && onlyTotalIsUnreached) claims.push_back(total->id);
    return claims;
}

Routine QuestsPanel::Claim(std::vector<int> quests) {
    if (IsBusy() || quests.empty()) co_return;
    Request request(screen_);
    // GCC 12 destroys a list twice if it is created within the co_await.
    const nIdCnts claimed{.sid = quests};
    const auto answer = co_await request.Send(Api::ClaimGuildQuests, claimed);
    // All parts of the answer are tested before the first one is stored, so the state is never
    // updated halfway.
    if (!answer || !answer->playGuild || !answer->guild || answer->playGuildMission.empty())
        co_return guildScreen_.ProcessError(request.Error());
    // Read before SetGuildState brings the new level, to find out whether the facility levels must
    // be updated.
    const int oldLevel = guild.joined->lv;
    SetGuildMyState(answer->playGuild);
    SetGuildState(answer->guild);
    UpdateGuildMyQuest(answer->playGuildMission);
    if (guild.joined->lv != oldLevel) UpdateGuildFacilityLevels();
    std::vector<nGoods> goods;
    for (const int id : quests) {
        const cGuildQuestTotal& quest = *GetGuildQuest(id);
        // Marks the daily quests as done in the player's entry of the member list, which
        // MembersPanel shows.
        if (CountsOtherQuests(quest)) UpdateGuildMemberQuest(PlayData->userCode, true);
        for (const nReward& reward : quest.rewards) goods.emplace_back(reward);
    }
    AddGoodsWithoutLedger(goods);
    ShowReceivedGoods(goods);
    request.Finish();
    screen_.Refresh();
}
