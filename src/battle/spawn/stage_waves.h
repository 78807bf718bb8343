#pragma once

#include "battle/spawn/spawn_order.h"

class Random;

// The waves of a stage: monsters from all sides, and finally an elite or, in an area's last stage, the boss.
namespace StageWaves {

// Where a stage's row has the id of one of its monsters, and the slots in which that monster appears.
struct StageMonster {
    std::vector<int> dArea::* ids;
    size_t index;
    SlotRange slots;

    const dMonster& RowIn(const dArea& row) const { return MonsterAt(row.*ids, index); }
};
// Two common monsters, two elites and the boss.
constexpr StageMonster Monsters[] = {{&dArea::monsterNormal, 0, CommonSlots.Part(0, 2)},
                                     {&dArea::monsterNormal, 1, CommonSlots.Part(1, 2)},
                                     {&dArea::monsterEpic, 0, EliteSlots.Part(0, 2)},
                                     {&dArea::monsterEpic, 1, EliteSlots.Part(1, 2)},
                                     {&dArea::monsterBoss, 0, BossSlot}};

bool EndsWithBoss(int stage);
// All stages from `firstStage` to the returned one have this monster. The next stage doesn't have it, or is
// in another area.
int LastStageWith(int monsterId, int firstStage);

// Returns the monsters of a wave. In the last wave only one appears, beside the hero. The same state of
// `random` gives the same wave.
SpawnOrders Orders(const dArea& row, int stage, bool lastWave, Vec2 hero, Random& random);

}  // namespace StageWaves
