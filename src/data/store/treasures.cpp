/*
 * Keeps the player's treasures and turns their levels into stat values. Table rows are loaded
 * first, then the player's holdings are written onto them by id; ids without a row are skipped.
 * The number owned and the sum of levels are kept in step with each change instead of being
 * counted on demand. An effect is always sent to the live totals as the full sum for its type.
 */
#include "data/store/treasures.h"

#include <algorithm>

#include "data/store/load_rows.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"
#include "engine/base/random.h"

namespace DataHandler {

namespace {

void SetHolding(dTreasure& treasure, int level, int copies) {
    // Must come before the level is overwritten: the sum moves by the difference, so 40 becomes 43
    // when a treasure goes from 5 to 8.
    treasures.treasureLevels += level - treasure.level;
    treasure.level = level;
    treasure.count = copies;
    CalcTreasureEffect(treasure.abilityType, true);
}

}  // namespace

void LoadGearTreasureProps(nProps props) {
    treasures.gearTreasurePropLvs = std::move(props.lv);
    treasures.gearTreasureProps = std::move(props.props);
}

void LoadGearTreasures(std::vector<dTreasure> rows) {
    AddNewRows(treasures.treasureRows, rows);
}

void LoadGearTreasuresPlay(const std::vector<nIdLvInfo>& holdings) {
    treasures.treasuresOwned = treasures.treasureLevels = 0;
    for (auto& entry : holdings) {
        dTreasure* treasure = treasures.treasureRows.Find(entry.sid);
        if (!treasure) continue;
        treasure->have = entry.have;
        treasure->count = entry.cnt;
        // A treasure not owned gets level 0, so the sum of levels covers owned ones only.
        treasure->level = entry.have ? entry.lv : 0;
        treasures.treasuresOwned += entry.have;
        treasures.treasureLevels += treasure->level;
    }
}

void CalcTreasureEffect(eEffectType type, bool recalc) {
    int64_t sum = 0;
    for (auto& [id, treasure] : treasures.treasureRows)
        if (treasure.have && treasure.abilityType == type) sum += TreasureEffect(treasure.level);
    StatTotals::Instance.SetTreasure(type, sum, recalc);
}

void LoadGearTreasureAbilityInc(std::vector<nLvAbilityInc> rows) {
    treasures.gearTreasureAbilityInc = std::move(rows);
}

const nLvAbilityInc& GetTreasureAbilityInc(int level) {
    const auto& bands = treasures.gearTreasureAbilityInc;
    // A level below the first band uses the first band.
    return RowOf(bands, std::max(BandOf(bands, level, &nLvAbilityInc::lv), 0), "treasure band");
}

int64_t GetGearTreasureEffect(int64_t base, int64_t increase, int level) {
    // Growth counts from the band's first level: base 100, increase 10 and a band from level 20
    // give 130 at level 23.
    return level <= 0 ? 0 : base + increase * (level - GetTreasureAbilityInc(level).lv);
}

void UpdateGearTreasurePlay(const nIdLvInfo& info) {
    dTreasure* treasure = treasures.treasureRows.Find(info.sid);
    if (!treasure) return;
    // Gives 1, 0 or -1, and has to read the old flag before the next line replaces it.
    treasures.treasuresOwned += int(info.have) - int(treasure->have);
    treasure->have = info.have;
    SetHolding(*treasure, info.lv, info.cnt);
}

void UpdateGearTreasure(int id, int level, int copies) {
    if (dTreasure* treasure = treasures.treasureRows.Find(id)) SetHolding(*treasure, level, copies);
}

const OrderedMap<int, dTreasure>& GetGearTreasures() {
    return treasures.treasureRows;
}

const dTreasure* GetGearTreasure(int id) {
    return treasures.treasureRows.Find(id);
}

bool AddGearTreasure(int key, int icount) {
    dTreasure* treasure = treasures.treasureRows.Find(key);
    if (!treasure) return false;
    if (treasure->have) {
        AddCount(treasure->count, icount);
        return false;
    }
    treasure->have = true;
    // The first copy becomes the treasure itself: 5 copies leave 4 to spend.
    treasure->count = icount - 1;
    treasure->level = 1;
    treasures.treasuresOwned++;
    treasures.treasureLevels++;
    CalcTreasureEffect(treasure->abilityType, true);
    return true;
}

bool AllTreasuresAtMax() {
    // One treasure still at level 0 is enough to make this false, unless its maximum is 0; an
    // empty table gives true.
    return CountIf(treasures.treasureRows, [](auto& row) { return row.second.level != row.second.maxLv; }) ==
           0;
}

bool LevelUpGearTreasure(int id) {
    dTreasure* treasure = treasures.treasureRows.Find(id);
    if (!treasure || treasure->count < 1) return false;
    // The copy is spent before the roll, so a failed try costs it too.
    treasure->count--;
    if (!Dice().Chance(GetGearTreasureProp(treasure->level))) return false;
    treasure->level++;
    treasures.treasureLevels++;
    return true;
}

int GetGearTreasureProp(int level) {
    const auto& starts = treasures.gearTreasurePropLvs;
    // Finds the last start not above the level, so the starts must ascend. With starts 1, 10, 20
    // and level 12, `next` is index 2 and the chance is taken from index 1.
    const auto next = std::upper_bound(starts.begin(), starts.end(), level);
    const int* chance =
        RowAt(treasures.gearTreasureProps, std::max(static_cast<int>(next - starts.begin()) - 1, 0));
    return chance ? *chance : 0;
}

}  // namespace DataHandler
