/*
 * Stores the arena's tables, the player's state and the ranking, and derives which weekly mission
 * has been reached. LoadPvpTable has to run before SetPvpState, which compares the player's weekly
 * tries with the stored missions. Storing the player's rank also refreshes the strength.
 */
#include "store/families/arena.h"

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

void LoadPvpTable(dPvp rules) {
    arena.rewards = std::move(rules.missions);
    arena.tiers = std::move(rules.tier);
    // Moved-from lists have no specified content, so they are emptied before the rules are stored.
    rules.missions.clear();
    rules.tier.clear();
    arena.rules = std::move(rules);
}

void SetPvpState(cPvpPlay state, dRank playerRank) {
    SetPvpState(std::move(state));
    arena.playerRank = std::move(playerRank);
    RefreshStrength();
}

const dPvpTier& GetPvpTier(int index) {
    return RowOrFirst(arena.tiers, index, "arena tier");
}

void SetPvpState(cPvpPlay state) {
    // Finds the last mission whose condValue isn't above weeklyTry, or -1. With values 3, 5 and 10
    // and 5 tries, the index goes from 2 to 1.
    state.availWeeklyIndex = int(arena.rewards.size()) - 1;
    while (state.availWeeklyIndex >= 0 && GetPvpReward(state.availWeeklyIndex).condValue > state.weeklyTry)
        state.availWeeklyIndex--;
    arena.state = state;
}

void SetPvpPreset(int loadout) {
    arena.state->useTotalPreset = loadout;
}

void SetPvpMyRank(dRank playerRank) {
    arena.playerRank = std::move(playerRank);
    RefreshStrength();
}

void SetPvpRanks(std::vector<dRank> ranks) {
    constexpr double refreshMinutes = 5;
    arena.ranks = std::move(ranks);
    arena.ranksStaleAt = TimeUtils::Now().AddMinutes(refreshMinutes);
}

const std::vector<dPvpTier>& GetPvpTiers() {
    return arena.tiers;
}

const dPvpRew& GetPvpReward(int index) {
    return RowOrFirst(arena.rewards, index, "arena mission");
}

}  // namespace DataHandler
