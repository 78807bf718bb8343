/*
 * Shows the arena's two kinds of rewards, those for weekly duels and those for tiers, and claims
 * them. Both work alike: the store keeps the highest id already claimed, and whatever lies above
 * it up to the reached id can be claimed. The same checks decide about the tab's badge, the
 * buttons and whether a request is sent. Enter sets up the list of tiers, which Draw afterwards
 * only redraws; HandleAnswer puts the new state into the store after a claim.
 */
#include "modes/arena/arena_rewards_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/pvp.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "modes/arena/arena_texts.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/arena.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/tier_badge.h"

using DataHandler::arena;

namespace {

constexpr Color ReachedColor = Color::Hex(0xffc928), UnreachedColor = Color::Hex(0x8d94b8);

// Turns the index of the highest reached goal into its id. A negative index means that no goal is
// reached, and the 0 returned for it is not above any claimed id, so nothing can be claimed.
int ReachedGoalId() {
    const int index = arena.state->availWeeklyIndex;
    return index < 0 ? 0 : DataHandler::GetPvpReward(index).id;
}
// Compares ids, not counts: with goal 2 claimed and goal 4 reached, goals 3 and 4 are open.
bool CanClaimGoal() {
    return arena.state->rewardWeekly < ReachedGoalId();
}
bool CanClaimTier() {
    return arena.state->rewardTier < arena.playerRank->tier;
}

// Serves goals and tiers alike, as both records name their id and reward fields the same. With
// claimedId 2 and reachedId 4, the rows 1 and 2 are marked as claimed, 3 and 4 can be claimed, and
// 5 just shows its goods. The claimed case has to be checked first, since claimed ids are also
// reached.
template <class Row>
void DrawReward(Object& holder, const Row& row, int claimedId, int reachedId, std::function<void()> claim) {
    auto& tile = PartOf<GoodsItem>(holder, "tile");
    tile.SetGoods(row.rewardType, row.rewardId, row.rewardCount);
    if (row.id <= claimedId)
        tile.SetClaimed();
    else if (row.id <= reachedId)
        tile.SetClaimable(std::move(claim));
}

// Lists up to two bonuses below each other, and more of them in two columns.
void DrawBonuses(Object& bonuses, const dPvpTier& tier) {
    const auto count =
        std::ranges::count_if(tier.abilityType, [](auto type) { return type != eEffectType::None; });
    const Rect area = bonuses.LocalRect();
    constexpr float gap = 6;  // Between the columns.
    // Up to two bonuses get the full width each. From three on, the width is halved and the rows
    // fill from left to right.
    const int columns = count > 2 ? 2 : 1;
    const float width = area.width / float(columns), height = area.height / 2;
    for (int index = 0, shownIndex = 0; index < int(tier.abilityType.size()); ++index) {
        const eEffectType type = tier.abilityType[index];
        // Each slot of the tier has its own child, so the bonuses object needs as many children as
        // there are slots. Unused ones are hidden.
        Object& line = *bonuses.Child(index);
        line.SetActive(type != eEffectType::None);
        if (type == eEffectType::None) continue;
        PartOf<Label>(line, "nameText").SetText(FormatString::TextEffectTitle(type));
        PartOf<Label>(line, "valueText")
            .SetText("+" + FormatString::TextEffectValue(type, tier.abilityValue[index]));
        // The place follows shownIndex and not index, so an unused slot between two bonuses leaves
        // no gap.
        const auto column = float(shownIndex % columns), row = float(shownIndex / columns);
        line.SetSize({width - gap, line.LocalRect().height});
        // Positions are offsets from the middle of the area. For three bonuses in 400 x 80, a cell
        // is 200 x 40: the first two lie at x -100 and 100 with y 20, the third at x -100 with y
        // -20. A single bonus is centred at 0, 0.
        line.SetAnchoredPosition(
            {(column + 0.5f) * width - area.width / 2, (count > 1 ? 0.5f - row : 0) * height});
        ++shownIndex;
    }
}

// Takes the answer of both claims. If one of the two states is missing, the store stays as it is
// and no goods are returned.
std::vector<nGoods> HandleAnswer(const nPvpRewReturn& answer) {
    if (!answer.playCurrency || !answer.playPvp) return {};
    DataHandler::SetPvpState(*answer.playPvp);
    return answer.result;
}

}  // namespace

void ArenaRewardsPanel::Bind(Binder& bind) {
    const std::string weekly = "sheet/rewards/weekly/", tiers = "sheet/rewards/tiers/";
    // The goals are bound by their position, from "goals/[0]" on, so goals_[n] belongs to
    // arena.rewards[n] in DrawWeeklyGoals.
    for (size_t n = 0; n < goals_.size(); ++n)
        bind.Part(weekly + "goals/[" + std::to_string(n) + "]", goals_[n]);
    bind.Part(weekly + "duels", weeklyDuels_);
    bind.Part(weekly + "claimWeekly", claimWeekly_);
    bind.Part(tiers + "list", tierList_);
    bind.Part(tiers + "badge", emblem_);
    bind.Part(tiers + "tierName", tierName_);
    bind.Part(tiers + "points", points_);
    bind.Part(tiers + "claimTier", claimTier_);
    BindTap(bind, "ClaimWeekly", [this] { ClaimWeekly(); });
    BindTap(bind, "ClaimTier", [this] { ClaimTier(); });
}

bool ArenaRewardsPanel::HasBadge() const {
    return CanClaimGoal() || CanClaimTier();
}

void ArenaRewardsPanel::Enter(eMoveType) {
    tierList_->Show(int(arena.tiers.size()), [this](Object& row, int index) { DrawTier(row, index); });
    // The list counts from 0 and the tiers from 1, so tier 3 is row 2. A player without a tier
    // starts at the top.
    tierList_->JumpTo(std::max(arena.playerRank->tier - 1, 0));
}

void ArenaRewardsPanel::Draw() {
    DrawWeeklyGoals();
    tierList_->Redraw();
    emblem_->Show(arena.playerRank->tier);
    tierName_->SetText(ArenaTexts::TierName(arena.playerRank->tier));
    points_->SetText(ArenaTexts::PointsText(arena.state->point));
    // Both buttons follow the same rule: with nothing to claim they are locked with a reason,
    // otherwise they carry a badge. The badge is set in both cases, so it disappears after a
    // claim.
    for (const auto& [button, canClaim] :
         {std::pair(claimWeekly_, CanClaimGoal()), {claimTier_, CanClaimTier()}}) {
        button->SetPrice();
        if (!canClaim) button->SetLockReason(LocalizationText::GetText("quest_none"));
        button->SetBadge(canClaim);
    }
}

void ArenaRewardsPanel::DrawWeeklyGoals() {
    for (size_t index = 0; index < goals_.size(); ++index) {
        Object& goal = *goals_[index];
        // Nodes without a reward are hidden, and the next line skips them before the reward is
        // read.
        goal.SetActive(index < arena.rewards.size());
        if (index >= arena.rewards.size()) continue;
        const dPvpRew& row = arena.rewards[index];
        PartOf<Label>(goal, "tries").SetText(std::to_string(row.condValue));
        // The colour follows the number of duels and not the claim, so a reached goal keeps it
        // after its reward is taken.
        PartOf<Image>(goal, "node").color =
            row.condValue <= arena.state->weeklyTry ? ReachedColor : UnreachedColor;
        // A tap on a tile does the same as the button: ClaimWeekly sends the highest reached id,
        // not the id of the tapped goal.
        DrawReward(goal, row, arena.state->rewardWeekly, ReachedGoalId(), [this] { ClaimWeekly(); });
    }
    weeklyDuels_->SetText(FormatString::TextInt(arena.state->weeklyTry));
}

void ArenaRewardsPanel::DrawTier(Object& row, int index) {
    const dPvpTier& tier = DataHandler::GetPvpTier(index);
    PartOf(row, "own").SetActive(tier.id == arena.playerRank->tier);
    PartOf<TierBadge>(row, "badge").Show(tier.id);
    PartOf<Label>(row, "nameText").SetText(ArenaTexts::TierName(tier.id));
    PartOf<Label>(row, "points").SetText(ArenaTexts::PointsText(tier.condValue));
    DrawBonuses(PartOf(row, "bonuses"), tier);
    // A tier's id is also its rank in the order of tiers, so the claimed and the current tier can
    // be compared with it directly.
    DrawReward(row, tier, arena.state->rewardTier, arena.playerRank->tier, [this] { ClaimTier(); });
}

void ArenaRewardsPanel::ClaimWeekly() {
    // Checked again here because the tiles and the button both lead to this method. The id sent is
    // the upper end of what is claimed, as in ClaimTier with the current tier.
    if (CanClaimGoal()) Claim(screen_, Api::ClaimDuelRewards, {.sid = ReachedGoalId()}, HandleAnswer);
}

void ArenaRewardsPanel::ClaimTier() {
    if (CanClaimTier()) Claim(screen_, Api::ClaimTierRewards, {.sid = arena.playerRank->tier}, HandleAnswer);
}
