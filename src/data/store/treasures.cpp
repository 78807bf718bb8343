#include "data/store/treasures.h"

#include <algorithm>

#include "data/store/buff_mgr.h"
#include "data/store/load_rows.h"
#include "data/store/rows.h"
#include "engine/base/random.h"

namespace DataHandler {

namespace {

void SetHolding(dTreasure& treasure, int level, int copies) {
    treasures.iTreasureLv += level - treasure.level;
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
    AddNewRows(treasures.dicGearTreasure, rows);
}

void LoadGearTreasuresPlay(const std::vector<nIdLvInfo>& holdings) {
    treasures.iTreasureHave = treasures.iTreasureLv = 0;
    for (auto& entry : holdings) {
        dTreasure* treasure = treasures.dicGearTreasure.Find(entry.sid);
        if (!treasure) continue;
        treasure->have = entry.have;
        treasure->count = entry.cnt;
        treasure->level = entry.have ? entry.lv : 0;
        treasures.iTreasureHave += entry.have;
        treasures.iTreasureLv += treasure->level;
    }
}

void CalcTreasureEffect(eEffectType type, bool recalc) {
    int64_t sum = 0;
    for (auto& [id, treasure] : treasures.dicGearTreasure)
        if (treasure.have && treasure.abilityType == type) sum += TreasureEffect(treasure.level);
    BuffMgr::Instance.SetTreasure(type, sum, recalc);
}

void LoadGearTreasureAbilityInc(std::vector<nLvAbilityInc> rows) {
    treasures.gearTreasureAbilityInc = std::move(rows);
}

const nLvAbilityInc& GetTreasureAbilityInc(int level) {
    const auto& bands = treasures.gearTreasureAbilityInc;
    return RowOf(bands, std::max(BandOf(bands, level, &nLvAbilityInc::lv), 0), "treasure band");
}

int64_t GetGearTreasureEffect(int64_t base, int64_t increase, int level) {
    return level <= 0 ? 0 : base + increase * (level - GetTreasureAbilityInc(level).lv);
}

void UpdateGearTreasurePlay(const nIdLvInfo& info) {
    dTreasure* treasure = treasures.dicGearTreasure.Find(info.sid);
    if (!treasure) return;
    treasures.iTreasureHave += int(info.have) - int(treasure->have);
    treasure->have = info.have;
    SetHolding(*treasure, info.lv, info.cnt);
}

void UpdateGearTreasure(int id, int level, int copies) {
    if (dTreasure* treasure = treasures.dicGearTreasure.Find(id)) SetHolding(*treasure, level, copies);
}

const OrderedMap<int, dTreasure>& GetGearTreasures() {
    return treasures.dicGearTreasure;
}

const dTreasure* GetGearTreasure(int id) {
    return treasures.dicGearTreasure.Find(id);
}

bool AddGearTreasure(int key, int icount) {
    dTreasure* treasure = treasures.dicGearTreasure.Find(key);
    if (!treasure) return false;
    if (treasure->have) {
        AddCount(treasure->count, icount);
        return false;
    }
    treasure->have = true;
    treasure->count = icount - 1;
    treasure->level = 1;
    treasures.iTreasureHave++;
    treasures.iTreasureLv++;
    CalcTreasureEffect(treasure->abilityType, true);
    return true;
}

bool allTreasureMax() {
    return CountIf(treasures.dicGearTreasure,
                   [](auto& row) { return row.second.level != row.second.maxLv; }) == 0;
}

bool LvUpGearTreasure(int id) {
    dTreasure* treasure = treasures.dicGearTreasure.Find(id);
    if (!treasure || treasure->count < 1) return false;
    treasure->count--;
    if (!Dice().Chance(GetGearTreasureProp(treasure->level))) return false;
    treasure->level++;
    treasures.iTreasureLv++;
    return true;
}

int GetGearTreasureProp(int level) {
    const auto& starts = treasures.gearTreasurePropLvs;
    const auto next = std::upper_bound(starts.begin(), starts.end(), level);
    const int* chance =
        RowAt(treasures.gearTreasureProps, std::max(static_cast<int>(next - starts.begin()) - 1, 0));
    return chance ? *chance : 0;
}

}  // namespace DataHandler
