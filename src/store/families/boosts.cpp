/*
 * Runs the boosts, each with a timer in seconds and experience, both kept in boosts.state.
 * StartBoost fills a timer, and each call of AdvanceBoostsOneSecond counts the running ones down
 * and adds experience. Starting or ending a boost refreshes the strength.
 */
#include "store/families/boosts.h"

#include <algorithm>

#include "data/rules/boost_rules.h"
#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

const BoostRules::Boost& GetBoost(int boost) {
    return BoostRules::Boosts.at(size_t(boost));
}

int& RemainingSeconds(int boost) {
    return boosts.state->adTimer.at(size_t(boost));
}

void AddBoostExperience(int boost) {
    int& experience = (*boosts.state).*GetBoost(boost).experience;
    // Experience stops at the last level's `exp`. Without levels the limit is 0, so none is
    // gained.
    const int maxExperience = boosts.levels.empty() ? 0 : boosts.levels.back().exp;
    if (experience < maxExperience) experience++;
}

}  // namespace

void LoadBoostTable(std::vector<dAdBuff> levels) {
    boosts.levels = std::move(levels);
}

void SetBoostState(cAdBuffLevel answer) {
    boosts.state = Owners::KeepDeviceValues(&nPlayData::playBuff, std::move(answer), *boosts.state);
    MarkCountersChanged();
    RefreshStrength();
}

const dAdBuff& GetBoostLevel(int level) {
    // With 5 levels, level 0 gives row 0 and level 9 gives row 4. The outer max keeps the index
    // from becoming -1 when the table is empty.
    return RowOf(boosts.levels, std::max(std::min(level, GetMaxBoostLevel()), 1) - 1, "boost level");
}

int GetMaxBoostLevel() {
    return int(boosts.levels.size());
}

bool IsBoostRunning(int boost) {
    return RemainingSeconds(boost) > 0;
}

void StartBoost(int boost) {
    RemainingSeconds(boost) = BoostRules::SecondsPerAd;
    MarkCountersChanged();
    RefreshStrength();
}

void AdvanceBoostsOneSecond() {
    bool anyRuns = false, anySwitched = false;
    for (int boost = 0; boost < int(BoostRules::Boosts.size()); boost++) {
        const bool wasRunning = IsBoostRunning(boost);
        // With adRemove, each call refills the timer, so the boost doesn't run out.
        if (PlayData->adRemove)
            RemainingSeconds(boost) = BoostRules::SecondsPerAd;
        else if (wasRunning)
            RemainingSeconds(boost)--;
        else
            continue;
        AddBoostExperience(boost);
        anyRuns = true;
        // A timer that goes from 1 to 0 counts as a switch, and this last second still earns
        // experience.
        anySwitched |= wasRunning != IsBoostRunning(boost);
    }
    if (anyRuns) MarkCountersChanged();
    if (anySwitched) RefreshStrength();
}

bool CanLevelUpBoost(int boost) {
    return BoostRules::CanLevelUp(boosts.levels, *boosts.state, GetBoost(boost));
}

}  // namespace DataHandler
