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

void LoadPvp(dPvp data) {
    pvp.rewards = std::move(data.missions);
    pvp.tiers = std::move(data.tier);
    data.missions.clear();
    data.tier.clear();
    pvp.rules = std::move(data);
}

void LoadPvpPlay(cPvpPlay play, dRank rank) {
    UpdatePvpPlay(std::move(play));
    pvp.ownRank = std::move(rank);
    RefreshStrength();
}

const dPvpTier& GetPvpTier(int index) {
    return RowOrFirst(pvp.tiers, index, "arena tier");
}

void UpdatePvpPlay(cPvpPlay play) {
    play.availWeeklyIndex = int(pvp.rewards.size()) - 1;
    while (play.availWeeklyIndex >= 0 && GetPvpReward(play.availWeeklyIndex).condValue > play.weeklyTry)
        play.availWeeklyIndex--;
    pvp.play = play;
}

void UpdatePvpPreset(int totalPreset) {
    pvp.play->useTotalPreset = totalPreset;
}

void UpdatePvpMyRank(dRank rank) {
    pvp.ownRank = std::move(rank);
    RefreshStrength();
}

void UpdatePvpRank(std::vector<dRank> ranks) {
    constexpr double minutes = 5;  // a ranking is good that long
    pvp.ranks = std::move(ranks);
    pvp.ranksStaleAt = TimeUtils::Now().AddMinutes(minutes);
}

const std::vector<dPvpTier>& GetPvpTiers() {
    return pvp.tiers;
}

const dPvpRew& GetPvpReward(int index) {
    return RowOrFirst(pvp.rewards, index, "arena mission");
}

}  // namespace DataHandler
