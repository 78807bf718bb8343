#include "store/families/boosts.h"

#include <algorithm>

#include "data/rules/boost_rules.h"
#include "store/changes.h"
#include "store/families/events.h"
#include "store/families/player.h"

namespace DataHandler {

namespace {

const BoostRules::Boost& At(int boost) {
    return BoostRules::All.at(size_t(boost));
}

int& SecondsOf(int boost) {
    return events.adBuffs->adTimer.at(size_t(boost));
}

void Learn(int boost) {
    int& experience = (*events.adBuffs).*At(boost).experience;
    const int maxExperience = events.adBuffLevels.empty() ? 0 : events.adBuffLevels.back().exp;
    if (experience < maxExperience) experience++;
}

}  // namespace

bool BoostRuns(int boost) {
    return SecondsOf(boost) > 0;
}

void StartBoost(int boost) {
    SecondsOf(boost) = BoostRules::SecondsAFilm;
    NoteCount();
    RefreshStrength();
}

void PassBoostSecond() {
    bool anyRuns = false, anySwitched = false;
    for (int boost = 0; boost < int(BoostRules::All.size()); boost++) {
        const bool wasRunning = BoostRuns(boost);
        if (PlayData->adRemove)
            SecondsOf(boost) = BoostRules::SecondsAFilm;
        else if (wasRunning)
            SecondsOf(boost)--;
        else
            continue;
        Learn(boost);
        anyRuns = true;
        anySwitched |= wasRunning != BoostRuns(boost);
    }
    if (anyRuns) NoteCount();
    if (anySwitched) RefreshStrength();
}

bool BoostCanRise(int boost) {
    return BoostRules::CanRise(events.adBuffLevels, *events.adBuffs, At(boost));
}

}  // namespace DataHandler
