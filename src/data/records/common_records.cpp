/*
 * Makes starting rows for small shared records, from saved levels, random draws or fixed steps,
 * and condenses a piece of gear into the player's state of it.
 */
#include "data/records/common_records.h"

#include "data/records/weapons.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"

namespace {

// Reads levels for the hero's stats from the default save file, under the keys "1", "2" and so on. The game
// doesn't write these keys, so each level is 1.
std::vector<nIdLv> SavedLevels(int count) {
    std::vector<nIdLv> levels;
    // Both lists of stats use the same keys, so a level saved under "3" would appear in both.
    for (int id = 1; id <= count; id++) levels.push_back({id, Saves().Load(std::to_string(id), 1)});
    return levels;
}

}  // namespace

std::vector<nIdLv> nIdLv::BuiltInCharStats() {
    return SavedLevels(7);
}

std::vector<nIdLv> nIdLv::BuiltInCharLvPoints() {
    return SavedLevels(8);
}

nIdLvInfo::nIdLvInfo(const dGear& gear)
    : sid(gear.id),
      have(gear.have),
      cnt(gear.count),
      lv(gear.level),
      awaken(gear.awaken),
      extras(gear.extraEffects) {}

std::vector<nIdLvInfo> nIdLvInfo::BuiltIn(int count) {
    std::vector<nIdLvInfo> holdings;
    for (int id = 1; id <= count; id++) {
        bool have = GameRandom().Int(0, 2) == 1;
        // The constructor drops the drawn count if the item isn't owned, leaving count and level
        // at 0.
        holdings.emplace_back(id, have, GameRandom().IntInclusive(1, 19));
    }
    return holdings;
}

std::vector<dTotalLvValue> dTotalLvValue::BuiltIn() {
    std::vector<dTotalLvValue> rows;
    // The row for 600 levels gives 30000 millionths, or 3 %. The first row starts at 0, so low
    // sums match a row too.
    for (int i = 0; i < 6; i++) rows.push_back({200 * i, 10000 * i, 0});
    return rows;
}

std::vector<int> BuiltInNumbers::Ids(int count) {
    std::vector<int> ids;
    for (int id = 1; id <= count; id++) ids.push_back(id);
    return ids;
}

std::vector<int> BuiltInNumbers::GachaGrades() {
    // The rates add up to 1000000, so the grades have chances of 10, 20, 30 and 40 %.
    return {100000, 200000, 300000, 400000};
}
