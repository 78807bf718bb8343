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

const cPetSearch* Expedition::Party() const {
    return PetRules::FindExpeditionIn(GetExpeditionStates(), area_);
}

Expedition::State Expedition::CurrentState() const {
    if (const cPetSearch* party = Party())
        return TimeUtils::Now() < party->endAt ? State::Away : State::Returned;
    return IsStageCleared(UnlockStage()) ? State::Idle : State::Locked;
}

// The server sets the time of the return, and TimeUtils::Now() may be a few seconds behind the server's
// clock. So a remaining time that is only a few seconds longer than the whole expedition is shortened to it.
// It is much longer only if the server's clock was set back during the expedition, and then isn't shortened.
TimeSpan Expedition::RemainingTime() const {
    constexpr double maxLagSeconds = 10;
    const double totalSeconds = 60. * Row().minutes;
    double seconds = Party() ? std::max((Party()->endAt - TimeUtils::Now()).TotalSeconds(), 0.) : 0;
    if (seconds < totalSeconds + maxLagSeconds) seconds = std::min(seconds, totalSeconds);
    return TimeSpan::Seconds(std::ceil(seconds));
}

int Expedition::UnlockStage() const {
    return PetRules::UnlockStage(area_, Const->stageMax);
}

std::vector<nGoods> Expedition::Earnings() const {
    return PetRules::Earnings(GetArea(UnlockStage()), Const->petSearchReward);
}

std::vector<PetRules::ElementWish> Expedition::ElementWishes(std::span<const int> pets) const {
    std::vector<petType> elements;
    for (const int id : pets)
        if (const dPet* pet = GetPet(id)) elements.push_back(pet->petType);
    return PetRules::ElementWishes(Row(), std::move(elements));
}

int Expedition::FirstReturnedArea() {
    for (const cPetSearch& party : GetExpeditionStates())
        if (party.isSearching && Expedition(party.area).CurrentState() == State::Returned) return party.area;
    return 0;
}
