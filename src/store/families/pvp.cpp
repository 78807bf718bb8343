/*
 * Keeps the arena's rules, rewards, tiers and rankings in the shared `pvp` state and hands out
 * rows by an index that starts at 0. LoadPvp has to run before a play state is stored, because
 * UpdatePvpPlay works out the reached weekly reward from the reward list. Storing the player's own
 * rank also refreshes the strength.
 */
#include "store/families/pvp.h"

#include "core/time_utils.h"
#include "store/changes.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

template <class Row>
const Row& RowOrFirst(const std::vector<Row>& rows, int index, const char* name) {
    const Row* row = RowAt(rows, index);
    return row ? *row : RowOf(rows, 0, name);
}

}  // namespace

void LoadPvp(dPvp rules) {
    pvp.rewards = std::move(rules.missions);
    pvp.tiers = std::move(rules.tier);
    rules.missions.clear();
    rules.tier.clear();
    pvp.rules = std::move(rules);
}

void LoadPvpPlay(cPvpPlay state, dRank playerRank) {
    UpdatePvpPlay(std::move(state));
    pvp.ownRank = std::move(playerRank);
    RefreshStrength();
}

const dPvpTier& GetPvpTier(int index) {
    return RowOrFirst(pvp.tiers, index, "arena tier");
}

void UpdatePvpPlay(cPvpPlay state) {
    // Searches down from the last reward. With condValues of 5, 10 and 20 and a weeklyTry of 12,
    // the index ends at 1. It ends at -1 if no reward is reached or the list is empty.
    state.availWeeklyIndex = int(pvp.rewards.size()) - 1;
    while (state.availWeeklyIndex >= 0 && GetPvpReward(state.availWeeklyIndex).condValue > state.weeklyTry)
        state.availWeeklyIndex--;
    pvp.play = state;
}

void UpdatePvpPreset(int loadout) {
    pvp.play->useTotalPreset = loadout;
}

void UpdatePvpMyRank(dRank playerRank) {
    pvp.ownRank = std::move(playerRank);
    RefreshStrength();
}

void UpdatePvpRank(std::vector<dRank> ranks) {
    constexpr double refreshMinutes = 5;
    pvp.ranks = std::move(ranks);
    pvp.ranksStaleAt = TimeUtils::Now().AddMinutes(refreshMinutes);
}

const std::vector<dPvpTier>& GetPvpTiers() {
    return pvp.tiers;
}

const dPvpRew& GetPvpReward(int index) {
    return RowOrFirst(pvp.rewards, index, "arena mission");
}

}  // namespace DataHandler
