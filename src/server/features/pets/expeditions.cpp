/*
 * Runs expeditions in a fixed list of numbered slots, each of them idle or holding one party in
 * one area. Start fills an idle slot after checking the area, the pets and their power. Cancel and
 * Complete find the slot by its area, and normally make it idle again. All three end in SaveSlot,
 * which grants rewards, stores the slot and builds the answer from the same value.
 */
#include "server/features/pets/expeditions.h"

#include <algorithm>

#include "data/records/answers/pets.h"
#include "data/rules/pet_rules.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

// Slots are numbered from 1, so slot 1 is at index 0 of the list.
cPetSearch MakeIdleSlot(int number) {
    cPetSearch slot = cPetSearch::LoadNewData();
    slot.searchIndex = number;
    return slot;
}

// Returns the slots of the three expeditions that can run at once, in their order.
std::vector<cPetSearch>& SlotsOf(const Call& call) {
    Rows<cPetSearch>& slots = call.play().playPetSearch;
    if (!slots) slots.emplace();
    // Adds just the missing slots: a list with one slot gets numbers 2 and 3. After that the list
    // no longer grows here, so pointers to its slots stay valid when SlotsOf is called again.
    for (int number = int(slots->size()) + 1; number <= PetRules::MaxExpeditions; number++)
        slots->push_back(MakeIdleSlot(number));
    return *slots;
}

const dPetSearch* AreaOf(const Call& call, int64_t area) {
    const auto& areas = *call.tables.Data().sysPetSearch;
    const auto row = std::ranges::find(areas, area, &dPetSearch::area);
    return row != areas.end() ? &*row : nullptr;
}

// The elements and the total power of the pets in a party. Empty places add nothing to either.
struct Party {
    std::vector<petType> elements;
    int power = 0;
};

// Returns nothing if a pet isn't the player's or comes twice.
std::optional<Party> PartyOf(const Call& call, const std::vector<int>& pets) {
    const nSystemData& tables = call.tables.Data();
    Party party;
    for (const int id : pets) {
        if (id == PetRules::NoPet) continue;
        const auto row = std::ranges::find(*tables.sysPet, id, &dPet::id);
        const nIdLvInfo* held = FindRow(call.play().playPet, id);
        // Empty places were skipped above, so several of them don't count as duplicates.
        if (row == tables.sysPet->end() || !held || !held->have || std::ranges::count(pets, id) > 1)
            return {};
        // Rarities begin at 1, and the grades are stored in their order.
        const dPetGrade& grade = tables.sysPetGrade->at(size_t(row->rarity - 1));
        party.elements.push_back(row->petType);
        party.power += PetRules::Power(grade, held->lv, held->awaken);
    }
    return party;
}

// Replaces the slot with the same number. The rewards are granted first, so the answer is made
// from the player's state after the grant. They are moved into the answer last, when nothing else
// needs them.
nSearchReturn SaveSlot(const Call& call, const cPetSearch& slot, std::vector<nGoods> rewards = {}) {
    Grant(call.player(), rewards);
    auto answer = MakeAnswer<nSearchReturn>(call.player());
    answer.playPetSearch = SlotsOf(call).at(size_t(slot.searchIndex - 1)) = slot;
    answer.rewards = std::move(rewards);
    return answer;
}

}  // namespace

Reply<nSearchReturn> Expeditions::Start(Call& call, const nSearch& request) {
    using namespace PetRules;
    if (request.searchIndex < 1 || request.searchIndex > MaxExpeditions || request.pets.size() != PartySize)
        return eErrorCode::BAD_REQUEST_VALIDATION;
    const dPetSearch* area = AreaOf(call, request.area);
    const int stages = call.tables.Data().constData->stageMax;
    if (!area || call.play().playUser->clearStage < UnlockStage(area->area, stages))
        return eErrorCode::NOT_MATCHED_AREA;
    const std::optional<Party> party = PartyOf(call, request.pets);
    if (!party) return eErrorCode::INVALID_DATA;

    const std::vector<cPetSearch>& slots = SlotsOf(call);
    // An empty place is never away, so parties with fewer pets can be sent out too.
    const auto isAway = [&](int pet) { return pet != NoPet && FindExpeditionWith(slots, pet); };
    // The slot must be idle, the area must have no other expedition, and no pet may be in two
    // parties. A party whose power equals the area's `pp` is strong enough.
    if (slots[request.searchIndex - 1].isSearching || FindExpeditionIn(slots, area->area) ||
        std::ranges::any_of(request.pets, isAway) || party->power < area->pp)
        return eErrorCode::NOT_MATCHED_COND;
    return SaveSlot(call, {.searchIndex = request.searchIndex,
                           .area = area->area,
                           .totalPp = party->power,
                           .pets = request.pets,
                           .endAt = call.now + TimeSpan::Minutes(area->minutes),
                           .isSearching = true});
}

Reply<nSearchReturn> Expeditions::Cancel(Call& call, const nIdlLv& request) {
    const dPetSearch* area = AreaOf(call, request.sid);
    const cPetSearch* expedition = area ? PetRules::FindExpeditionIn(SlotsOf(call), area->area) : nullptr;
    if (!expedition) return eErrorCode::NOT_MATCHED_AREA;
    // Pets that have returned meanwhile keep their rewards.
    const bool returned = call.now >= expedition->endAt;
    // A returned expedition is stored again unchanged, so Complete can still pay for it. Otherwise
    // the slot becomes idle, without rewards.
    return SaveSlot(call, returned ? *expedition : MakeIdleSlot(expedition->searchIndex));
}

Reply<nSearchReturn> Expeditions::Complete(Call& call, const nIdCnt& request) {
    const dPetSearch* area = AreaOf(call, request.sid);
    const cPetSearch* expedition = PetRules::FindExpeditionIn(SlotsOf(call), request.sid);
    if (!area || !expedition) return eErrorCode::NOT_MATCHED_AREA;
    if (call.now < expedition->endAt) return eErrorCode::UNABLE_REWARD;
    // Just the elements matter here, so pets enhanced since the start don't change the bonus. If
    // the party can no longer be put together, it counts as empty, and the expedition still pays
    // its other rewards.
    const Party party = PartyOf(call, expedition->pets).value_or(Party());
    const nGoods bonus = PetRules::BonusBoxes(*area, PetRules::ElementWishes(*area, party.elements));
    const dConst& rules = *call.tables.Data().constData;
    // The earnings follow the stage that unlocks the area, not the stage that the player has
    // reached.
    const dArea& stage = call.tables.Stage(PetRules::UnlockStage(area->area, rules.stageMax));
    std::vector<nGoods> rewards = PetRules::Earnings(stage, rules.petSearchReward);
    rewards.emplace_back(area->rewards.at(0));
    if (bonus.propertyCount > 0) rewards.push_back(bonus);
    // The slot becomes idle in the same step that grants the rewards, so one expedition pays once.
    return SaveSlot(call, MakeIdleSlot(expedition->searchIndex), std::move(rewards));
}
