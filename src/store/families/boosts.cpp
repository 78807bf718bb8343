#include "store/families/boosts.h"

#include "data/rules/boost_rules.h"
#include "store/changes.h"
#include "store/families/events.h"
#include "store/families/player.h"

namespace DataHandler {

namespace {

const BoostRules::Boost& GetBoost(int boost) {
    return BoostRules::Boosts.at(size_t(boost));
}

int& RemainingSeconds(int boost) {
    return events.boosts->adTimer.at(size_t(boost));
}

void AddBoostExperience(int boost) {
    int& experience = (*events.boosts).*GetBoost(boost).experience;
    const int maxExperience = events.boostLevels.empty() ? 0 : events.boostLevels.back().exp;
    if (experience < maxExperience) experience++;
}

}  // namespace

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
        if (PlayData->adRemove)
            RemainingSeconds(boost) = BoostRules::SecondsPerAd;
        else if (wasRunning)
            RemainingSeconds(boost)--;
        else
            continue;
        AddBoostExperience(boost);
        anyRuns = true;
        anySwitched |= wasRunning != IsBoostRunning(boost);
    }
    if (anyRuns) MarkCountersChanged();
    if (anySwitched) RefreshStrength();
}

bool CanLevelUpBoost(int boost) {
    return BoostRules::CanLevelUp(events.boostLevels, *events.boosts, GetBoost(boost));
}

}  // namespace DataHandler
