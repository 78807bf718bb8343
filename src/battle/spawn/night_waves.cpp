/*
 * Places the monsters of a Horde Night and divides the slots among them. SlotsOf finds the slots
 * of one kind of monster within a section, and Orders makes one order per monster of a row, all
 * sharing the slots it is given. The row's sid selects the layout from which SpawnPosition takes
 * each position.
 */
#include "battle/spawn/night_waves.h"

#include <iterator>

#include "engine/base/random.h"
#include "store/families/stages.h"

namespace NightWaves {

namespace {

// Where monsters appear on the three maps.
constexpr Vec2 Ring[] = {{0, 12}, {8, 8}, {12, 2}, {8, -4}, {2, -12}, {-2, -12}, {-8, -8}, {-12, 2}, {-8, 8}};
constexpr Vec2 RightAndLeft[] = {{22, 4},  {21, 2},  {22, 0},  {21, -2},  {22, -4},
                                 {-22, 4}, {-21, 2}, {-22, 0}, {-21, -2}, {-22, -4}};
constexpr Vec2 TopAndBottom[] = {{-2, 16}, {-2, -16}};

// Returns a random position at most `maxDistance` units from `position`.
Vec2 RandomPositionNear(Vec2 position, float maxDistance, Random& random) {
    Vec2 offset;
    random.InUnitCircle(offset.x, offset.y);
    // The distance is scaled at random once more, so monsters gather near the position instead of
    // spreading evenly.
    return position + offset * random.Float(0, maxDistance);
}

Vec2 SpawnPosition(const dHordeNightArea& row, int index, Random& random) {
    const auto offset = float(row.respawnOffset);
    switch (row.sid) {
        // The nine positions are taken in turn, and the tenth monster starts again at the first.
        // The random offset keeps the two apart.
        case 1: return RandomPositionNear(Ring[size_t(index) % std::size(Ring)], offset, random);
        case 2: {
            // The lowest position on the right is only used if monsters may come from both sides.
            const auto [first, end] = row.respawnPoint == 1   ? std::pair{0, 4}
                                      : row.respawnPoint == 2 ? std::pair{5, 10}
                                                              : std::pair{0, 10};
            return RandomPositionNear(RightAndLeft[random.Int(first, end)], offset, random);
        }
        case 3: {  // Lines of three monsters, each farther from the middle than the previous line.
            const bool sideIsFixed = row.respawnPoint == 1 || row.respawnPoint == 2;
            const int side = sideIsFixed ? row.respawnPoint - 1 : random.Int(0, 2);
            // Whole division gives the line and the remainder the place in it. With an offset of
            // 2, index 4 at the top gives a step of {1, 1} and the position {0, 18}. If the side
            // is random, it is drawn for each monster, so a line may be split between top and
            // bottom.
            const Vec2 step{float(index % 3), side == 0 ? float(index / 3) : -float(index / 3)};
            return TopAndBottom[side] + step * offset;
        }
        default: return {};
    }
}

}  // namespace

SlotRange SlotsOf(const std::vector<HordeNightWaveInfo>& sections, int sectionIndex, int monsterId) {
    if (sectionIndex < 0 || size_t(sectionIndex) >= sections.size()) return {};
    int first = CommonSlots.Part(sectionIndex % SectionsAtOnce, SectionsAtOnce).first;
    // The kinds take consecutive slots in the order of the list: if the quarter starts at 20 and
    // the counts are 6 and 4, they get 20 to 25 and 26 to 29. The counts of a section must fit
    // into its quarter.
    for (const auto& [id, count] : sections[size_t(sectionIndex)].dWaveCount) {
        if (id == monsterId) return {first, count};
        first += count;
    }
    return {};
}

SpawnOrders Orders(const dHordeNightArea& row, SlotRange slots, Random& random) {
    SpawnOrder order = MakeSpawnOrder(DataHandler::GetMonster(row.monsterKinds),
                                      {row.atk, row.hp, row.def, row.pierce}, slots);
    // The table's speeds replace those of the monster's row, whereas a dungeon's level scales
    // them.
    order.baseStats.moveSpeed = float(row.mov);
    order.baseStats.attackSpeed = float(row.spd);
    SpawnOrders orders;
    for (int i = 0; i < row.monsterCount; ++i) {
        order.position = SpawnPosition(row, i, random);
        orders.push_back(order);
    }
    return orders;
}

}  // namespace NightWaves
