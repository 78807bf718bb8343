/*
 * Holds the tables and the player's state for Horde Night and answers questions about levels,
 * cards, rewards and waves. Maps, levels and card numbers start at 1, while the vectors start at
 * 0, so the functions subtract 1 before they look up a row. Loading the cards also sorts their
 * numbers into one list per group of kinds, and CardsOf decides the list both for loading and for
 * reading.
 */
#include "store/families/night.h"

#include <algorithm>

#include "data/rules/night_rules.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// Returns the list for a kind of cards.
std::vector<int>* CardsOf(eSelectionKinds kind) {
    switch (kind) {
        case eSelectionKinds::ActiveSkill: return &night.activeCards;
        case eSelectionKinds::PassiveSkill: return &night.passiveCards;
        case eSelectionKinds::Maps: return &night.mapCards;
        case eSelectionKinds::buff:
        case eSelectionKinds::dmgObject:
        case eSelectionKinds::Utility: return &night.specialCards;
        case eSelectionKinds::debuff: return &night.debuffCards;
        default: return nullptr;
    }
}

std::vector<dHordeNightArea>* AreasOf(int map) {
    // Map 0 wraps around to the largest size_t, so the one comparison below rejects it along with
    // maps that are too high.
    const auto index = size_t(map) - 1;
    return index < night.areas.size() ? &night.areas[index] : nullptr;
}

}  // namespace

void LoadHordeNightTable(std::vector<dHordeNightLevels> rows) {
    night.levels = std::move(rows);
}

void LoadHordeNightAreaTable(const std::vector<dHordeNightArea>& rows) {
    // The rows are appended below, so without clearing, a second load would double the groups of
    // monsters.
    for (auto& areas : night.areas) areas.clear();
    for (auto& row : rows)
        if (auto* areas = AreasOf(row.sid)) areas->push_back(row);
}

void LoadHordeNightSelectionTable(std::vector<HordeNightSelection> rows) {
    night.cards = std::move(rows);
    for (auto* list :
         {&night.mapCards, &night.activeCards, &night.passiveCards, &night.specialCards, &night.debuffCards})
        list->clear();
    int number = 0;
    for (auto& card : night.cards) {
        // The number rises for every card, even for one whose kind has no list. It thus stays
        // equal to the card's index + 1, which GetHordeNightSelection relies on.
        number++;
        if (auto* list = CardsOf(card.kind)) list->push_back(number);
    }
}

void LoadHordeNightRewardTable(std::vector<HordeNightRew> rows) {
    night.rewards = std::move(rows);
}

void SetHordeNightState(std::optional<cHordeNight> state) {
    night.state = state.value_or(cHordeNight::BuiltIn());
    // Only the built-in state needs its entries filled. A state from the server keeps the count
    // that it brings.
    if (!state) RefreshHordeNightEnterCount();
}

const dHordeNightLevels& GetHordeNight(int level) {
    return RowOf(night.levels, level - 1, "Horde Night level");
}

int GetHordeNightExp(int level) {
    const auto* row = RowAt(night.levels, level - 1);
    return row ? row->count : 0;
}

std::vector<dHordeNightArea> GetHordeNightAreas(int map) {
    const auto* areas = AreasOf(map);
    return areas ? *areas : std::vector<dHordeNightArea>();
}

const HordeNightSelection& GetHordeNightSelection(int number) {
    return RowOf(night.cards, number - 1, "Horde Night card");
}

int GetHordeNightSelectionWeight(int number) {
    return GetHordeNightSelection(number).weight;
}

const std::vector<int>* GetSortedSelectionKinds(eSelectionKinds kind) {
    return CardsOf(kind);
}

int GetEffectValue(eSelection effect, int value) {
    switch (effect) {
        case eSelection::DefInc:
        case eSelection::NormalAtkTarget:
        case eSelection::TimeStop:
        case eSelection::MonDefInc:
        // These effects are shown as they are stored. The others are divided as integers, which
        // drops the remainder.
        case eSelection::addSelectChance: return value;
        default: return value / dConst::RateDivideInt;
    }
}

const HordeNightRew& GetNightReward(int index) {
    // With 5 rows, index 8 becomes 4, the last row.
    return RowOf(night.rewards, std::min(index, int(night.rewards.size()) - 1), "Horde Night reward");
}

int GetHordeNightRewardGrade(int killCount) {
    return NightRules::Grade(night.rewards, killCount);
}

void RefreshHordeNightEnterCount() {
    // The larger value wins, so entries beyond the daily number are not lost.
    night.state.joinCnt = std::max(night.state.joinCnt, Const->HordeNightEnterCount);
}

std::vector<HordeNightWaveInfo> SortWaveInfo(int map) {
    constexpr int maxMonsters = 50;
    std::vector<HordeNightWaveInfo> waves;
    const auto areas = GetHordeNightAreas(map);
    int monsters = 0;
    for (size_t i = 0; i < areas.size(); i++) {
        // Groups stay whole and in order. With groups of 20, 25 and 10 monsters, the first two
        // make a wave of 45, and the third opens a new one because 55 is above the limit. The test
        // for an empty list opens the first wave, which back() below needs.
        if (waves.empty() || monsters + areas[i].monsterCount > maxMonsters) {
            waves.emplace_back();
            monsters = 0;
        }
        monsters += areas[i].monsterCount;
        // A wave stores indices into the list of GetHordeNightAreas for the same map, not copies
        // of the groups.
        waves.back().Waves.push_back(int(i));
        // Groups of the same kind within a wave are added up.
        waves.back().dWaveCount[areas[i].monsterKinds] += areas[i].monsterCount;
    }
    return waves;
}

}  // namespace DataHandler
