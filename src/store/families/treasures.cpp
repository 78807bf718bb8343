/*
 * Keeps the treasures with their levels and copies, and computes their values and their chances of
 * a level-up. Changes to ownership or level end in OnTreasuresChanged, which brings the totals and
 * the player's strength up to date. Changes to the number of copies alone skip it, since copies
 * count towards neither total.
 */
#include "store/families/treasures.h"

#include <algorithm>

#include "engine/base/random.h"
#include "store/changes.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

void OnTreasuresChanged() {
    // The totals are rebuilt from zero, so this can follow a change of one treasure or of many.
    treasures.treasuresOwned = treasures.treasureLevels = 0;
    for (auto& [id, treasure] : treasures.rows) {
        treasures.treasuresOwned += treasure.have;
        treasures.treasureLevels += treasure.have ? treasure.level : 0;
    }
    RefreshStrength();
}

void StoreState(const nIdLvInfo& state) {
    dTreasure* treasure = treasures.rows.Find(state.sid);
    if (!treasure) return;
    treasure->have = state.have;
    // A treasure that isn't owned gets level 0, whatever level the state has.
    treasure->level = state.have ? state.lv : 0;
    treasure->count = state.cnt;
}

}  // namespace

void LoadTreasureChanceTable(nProps props) {
    treasures.chanceLevels = std::move(props.lv);
    treasures.chances = std::move(props.props);
}

void LoadTreasureTable(std::vector<dTreasure> rows) {
    AddNewRows(treasures.rows, rows);
}

void SetTreasureStates(const std::vector<nIdLvInfo>& states) {
    // StoreState doesn't refresh anything, so a long list costs only one recalculation.
    for (auto& state : states) StoreState(state);
    OnTreasuresChanged();
}

void LoadTreasureBandTable(std::vector<nLvAbilityInc> rows) {
    treasures.bands = std::move(rows);
}

const nLvAbilityInc& GetTreasureBand(int level) {
    const auto& bands = treasures.bands;
    // A level below the first band uses the first band.
    return RowOf(bands, std::max(FindBand(bands, level, &nLvAbilityInc::lv), 0), "treasure band");
}

int64_t GetTreasureValue(eEffectType type, int level) {
    if (level <= 0) return 0;
    const nLvAbilityInc& band = GetTreasureBand(level);
    // For a band that starts at level 10 with value 500 and increase 20, level 13 gives 500 + 20 *
    // 3 = 560. Spd then gets 112 and Mov 28. The cast comes before the multiplication so that the
    // product can't overflow an int.
    const int64_t value = band.abilityValue + int64_t(band.abilityValueInc) * (level - band.lv);
    // Treasures raise the speeds of movement and of attacks less than other stats.
    return type == eEffectType::Mov ? value / 20 : type == eEffectType::Spd ? value / 5 : value;
}

void SetTreasureState(const nIdLvInfo& state) {
    StoreState(state);
    OnTreasuresChanged();
}

void SetTreasureLevel(int id, int level, int copies) {
    dTreasure* treasure = treasures.rows.Find(id);
    if (!treasure) return;
    treasure->level = level;
    treasure->count = copies;
    OnTreasuresChanged();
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
        AddClamped(treasure->count, count);
        return false;
    }
    treasure->have = true;
    treasure->count = count - 1;  // The first copy is the treasure itself.
    treasure->level = 1;
    OnTreasuresChanged();
    return true;
}

bool AreTreasuresComplete() {
    // One treasure below its highest level is enough for false. An empty table gives true.
    return CountIf(treasures.rows, [](auto& row) { return row.second.level != row.second.maxLv; }) == 0;
}

bool TryLevelUpTreasure(int id) {
    dTreasure* treasure = treasures.rows.Find(id);
    if (!treasure || treasure->count < 1) return false;
    // The copy is spent before the draw, so a failed attempt costs it as well.
    treasure->count--;
    if (!GameRandom().Chance(GetTreasureChance(treasure->level))) return false;
    treasure->level++;
    OnTreasuresChanged();
    return true;
}

int GetTreasureChance(int level) {
    const auto& starts = treasures.chanceLevels;
    // Finds the first start above the level; the band before it applies. With starts 1, 10 and 20,
    // level 15 finds index 2 and uses chances[1]. The starts must be in ascending order, and a
    // level below the first one uses chances[0].
    const auto next = std::upper_bound(starts.begin(), starts.end(), level);
    const int* chance = RowAt(treasures.chances, std::max(int(next - starts.begin()) - 1, 0));
    return chance ? *chance : 0;
}

}  // namespace DataHandler
