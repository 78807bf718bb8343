/*
 * Works out where the monsters of a night's run appear and which slots they may take. SlotsOf
 * finds the range of a kind within its section, and Spawn appends one order for each monster of a
 * table row, with a place that PlaceOf picks by the row's map and respawn point.
 */
#include "battle/spawn_night.h"

#include "battle/battle_tables.h"
#include "combat/hit.h"
#include "engine/base/random.h"

namespace NightWaves {

namespace {

// Somewhere within so many units.
Vec2 Scattered(Vec2 place, float offset, Random& dice) {
    Vec2 way;
    dice.InUnitCircle(way.x, way.y);
    // The random factor shortens a step that already lies in the unit circle, so places crowd
    // towards the middle and stay within the offset.
    return place + way * dice.Float(0, offset);
}

Vec2 PlaceOf(const dHordeNightArea& row, int n, Random& dice) {
    const auto offset = float(row.respawnOffset);
    switch (row.sid) {
        case 1: return Scattered(Battle::V3_HordNightMap1[size_t(n % 9)], offset, dice);
        case 2: {
            const auto [first, end] = row.respawnPoint == 1   ? std::pair{0, 4}
                                      : row.respawnPoint == 2 ? std::pair{5, 10}
                                                              : std::pair{0, 10};
            return Scattered(Battle::V3_HordNightMap2[size_t(dice.Int(first, end))], offset, dice);
        }
        case 3: {  // in rows of three, away from the middle
            const bool fixed = row.respawnPoint == 1 || row.respawnPoint == 2;
            const int from = fixed ? row.respawnPoint - 1 : dice.Int(0, 2);
            const Vec2 step{float(n % 3), from == 0 ? float(n / 3) : -float(n / 3)};
            // Here the offset is the spacing of the grid, not a radius. With an offset of 2, n = 4
            // stands 2 to the right and 2 up from the first point, or 2 down from the second.
            return Battle::V3_HordNightMap3[size_t(from)] + step * offset;
        }
        default: return {};
    }
}

}  // namespace

SlotRange SlotsOf(const std::vector<HordeNightWaveInfo>& sections, int section, int kind) {
    if (section < 0 || size_t(section) >= sections.size()) return {};
    // Section 6 starts at 6 % 4 * 50 = 100, just like section 2. Kinds follow one another: after a
    // kind with 10 monsters the next one starts at 110. Ranges stay apart while a section's counts
    // add up to 50 or less.
    int first = section % SectionsAtOnce * SectionSlots;
    for (const auto& [id, count] : sections[size_t(section)].dWaveCount) {
        if (id == kind) return {first, count};
        first += count;
    }
    return {};
}

void Spawn(const dHordeNightArea& row, SlotRange slots, const MonsterOption& option, Random& dice,
           SpawnOrders& orders) {
    SpawnOrder order{slots};
    order.group = option.group;
    order.status = {.attack = row.atk,
                    .health = row.hp,
                    .defence = row.def,
                    .pierce = row.pierce,
                    .moveSpeed = float(row.mov),
                    .attackSpeed = float(row.spd),
                    .range = float(option.range),
                    .sight = float(option.detRange)};
    for (int i = 0; i < row.monsterCount; ++i) {
        order.position = PlaceOf(row, i, dice);
        orders.push_back(order);
    }
}

}  // namespace NightWaves
