/*
 * Holds the arena's tables, the player's standing and the fetched ranking. LoadPvp must run before
 * LoadPvpPlay, which looks up missions and tiers in those tables. The tier's ability goes into
 * StatTotals on load and again when the tier changes.
 */
#include "data/store/pvp.h"

#include "core/time_utils.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

template <class Row>
const Row& RowOrFirst(const std::vector<Row>& rows, int index, const char* name) {
    const Row* row = RowAt(rows, index);
    return row ? *row : RowOf(rows, 0, name);
}

}  // namespace

void LoadPvp(dPvp data) {
    pvp.pvpRewards = std::move(data.missions);
    pvp.pvpTiers = std::move(data.tier);
    // A vector that was moved from may hold anything, so both are emptied before the rest is
    // stored.
    data.missions.clear();
    data.tier.clear();
    pvpSys = std::move(data);
}

void LoadPvpPlay(cPvpPlay play, dRank rank) {
    UpdatePvpPlay(std::move(play));
    pvpMyRank = std::move(rank);
    StatTotals::Instance.SetPvpTier(GetPvpTier(pvpMyRank->tier - 1).abilityValue);
}

const dPvpTier& GetPvpTier(int index) {
    return RowOrFirst(pvp.pvpTiers, index, "arena tier");
}

void UpdatePvpPlay(cPvpPlay play) {
    // Finds the last mission whose condition is met, or -1. With conditions 5, 10 and 20, 12 tries
    // give index 1 and 3 tries give -1. The index is tested first because GetPvpReward would
    // answer -1 with the first row.
    play.availWeeklyIndex = static_cast<int>(pvp.pvpRewards.size()) - 1;
    while (play.availWeeklyIndex >= 0 && GetPvpReward(play.availWeeklyIndex).condValue > play.weeklyTry)
        play.availWeeklyIndex--;
    pvpPlay = play;
}

void UpdatePvpPreset(int totalPreset) {
    pvpPlay->useTotalPreset = totalPreset;
}

void UpdatePvpMyRank(dRank rank) {
    // Read before the old rank is replaced.
    const int before = pvpMyRank->tier;
    pvpMyRank = std::move(rank);
    if (pvpMyRank->tier != before)
        StatTotals::Instance.SetPvpTier(GetPvpTier(pvpMyRank->tier - 1).abilityValue);
}

void UpdatePvpRank(std::vector<dRank> ranks) {
    constexpr double minutes = 5;  // a ranking is good that long
    pvp.pvpRanks = std::move(ranks);
    PvpRankRefreshTime = TimeUtils::Now().AddMinutes(minutes);
}

const std::vector<dPvpRew>& GetPvpRewards() {
    return pvp.pvpRewards;
}

const std::vector<dPvpTier>& GetPvpTiers() {
    return pvp.pvpTiers;
}

const std::vector<dRank>& GetPvpRanks() {
    return pvp.pvpRanks;
}

const dPvpRew& GetPvpReward(int index) {
    return RowOrFirst(pvp.pvpRewards, index, "arena mission");
}

// Place n is read from entry n - 1, so the list must start at place 1 without gaps.
const dRank* GetPvpRank(int rank) {
    return RowAt(pvp.pvpRanks, rank - 1);
}

}  // namespace DataHandler
