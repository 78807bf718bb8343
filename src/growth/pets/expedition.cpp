#include "growth/pets/expedition.h"

#include <algorithm>
#include <cmath>

#include "core/time_utils.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/stages.h"

using namespace DataHandler;

const dPetSearch& Expedition::Row() const {
    return GetPetSearch(area_);
}

const cPetSearch* Expedition::Out() const {
    return PetRules::OutIn(GetPlayPetSearches(), area_);
}

Expedition::State Expedition::Now() const {
    if (const cPetSearch* out = Out()) return TimeUtils::Now() < out->endAt ? State::Away : State::Back;
    return IsStageCleared(OpeningStage()) ? State::Idle : State::Closed;
}

// The server sets the end, and the device's clock may be a few seconds behind the server's. So a few seconds
// more than the full duration aren't shown. Many more are left only after a clock was set back, and then the
// pets are really away for that long.
TimeSpan Expedition::Left() const {
    constexpr double maxLagSeconds = 10;
    const double totalSeconds = 60. * Row().minutes;
    double seconds = Out() ? std::max((Out()->endAt - TimeUtils::Now()).TotalSeconds(), 0.) : 0;
    if (seconds < totalSeconds + maxLagSeconds) seconds = std::min(seconds, totalSeconds);
    return TimeSpan::Seconds(std::ceil(seconds));
}

int Expedition::OpeningStage() const {
    return PetRules::StageThatOpens(area_, Const->stageMax);
}

std::vector<nGoods> Expedition::Earnings() const {
    return PetRules::Earnings(GetArea(OpeningStage()), Const->petSearchReward);
}

std::vector<PetRules::Wish> Expedition::Wishes(std::span<const int> party) const {
    std::vector<petType> elements;
    for (const int id : party)
        if (const dPet* pet = GetPet(id)) elements.push_back(pet->petType);
    return PetRules::Wishes(Row(), std::move(elements));
}

int Expedition::FirstBack() {
    for (const cPetSearch& slot : GetPlayPetSearches())
        if (slot.isSearching && Expedition(slot.area).Now() == State::Back) return slot.area;
    return 0;
}
