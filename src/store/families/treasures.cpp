#include "store/families/treasures.h"

#include <algorithm>

#include "engine/base/random.h"
#include "store/changes.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

void TreasuresChanged() {
    treasures.treasuresOwned = treasures.treasureLevels = 0;
    for (auto& [id, treasure] : treasures.rows) {
        treasures.treasuresOwned += treasure.have;
        treasures.treasureLevels += treasure.have ? treasure.level : 0;
    }
    RefreshStrength();
}

}  // namespace

void LoadTreasureChances(nProps props) {
    treasures.chanceLevels = std::move(props.lv);
    treasures.chances = std::move(props.props);
}

void LoadTreasures(std::vector<dTreasure> rows) {
    AddNewRows(treasures.rows, rows);
}

void LoadTreasuresPlay(const std::vector<nIdLvInfo>& states) {
    for (auto& state : states) UpdateTreasurePlay(state);
}

void LoadTreasureBands(std::vector<nLvAbilityInc> rows) {
    treasures.bands = std::move(rows);
}

const nLvAbilityInc& GetTreasureBand(int level) {
    const auto& bands = treasures.bands;
    return RowOf(bands, std::max(BandOf(bands, level, &nLvAbilityInc::lv), 0), "treasure band");
}

int64_t GetTreasureValue(eEffectType type, int level) {
    if (level <= 0) return 0;
    const nLvAbilityInc& band = GetTreasureBand(level);
    const int64_t value = band.abilityValue + int64_t(band.abilityValueInc) * (level - band.lv);
    // Treasures raise the speeds of movement and of attacks less than other stats.
    return type == eEffectType::Mov ? value / 20 : type == eEffectType::Spd ? value / 5 : value;
}

void UpdateTreasurePlay(const nIdLvInfo& state) {
    dTreasure* treasure = treasures.rows.Find(state.sid);
    if (!treasure) return;
    treasure->have = state.have;
    UpdateTreasure(state.sid, state.have ? state.lv : 0, state.cnt);
}

void UpdateTreasure(int id, int level, int copies) {
    dTreasure* treasure = treasures.rows.Find(id);
    if (!treasure) return;
    treasure->level = level;
    treasure->count = copies;
    TreasuresChanged();
}

const OrderedMap<int, dTreasure>& GetTreasures() {
    return treasures.rows;
}

const dTreasure* GetTreasure(int id) {
    return treasures.rows.Find(id);
}

bool AddTreasure(int id, int count) {
    dTreasure* treasure = treasures.rows.Find(id);
    if (!treasure) return false;
    if (treasure->have) {
        AddCount(treasure->count, count);
        return false;
    }
    treasure->have = true;
    treasure->count = count - 1;
    treasure->level = 1;
    TreasuresChanged();
    return true;
}

bool AllTreasuresAtMax() {
    return CountIf(treasures.rows, [](auto& row) { return row.second.level != row.second.maxLv; }) == 0;
}

bool TryLevelUpTreasure(int id) {
    dTreasure* treasure = treasures.rows.Find(id);
    if (!treasure || treasure->count < 1) return false;
    treasure->count--;
    if (!Dice().Chance(GetTreasureChance(treasure->level))) return false;
    treasure->level++;
    TreasuresChanged();
    return true;
}

int GetTreasureChance(int level) {
    const auto& starts = treasures.chanceLevels;
    const auto next = std::upper_bound(starts.begin(), starts.end(), level);
    const int* chance = RowAt(treasures.chances, std::max(int(next - starts.begin()) - 1, 0));
    return chance ? *chance : 0;
}

}  // namespace DataHandler
