#pragma once

#include "battle/spawn/spawn_order.h"

class Random;

// The waves of a stage: monsters from all sides, and at last an elite or, on an area's last stage, the boss.
namespace StageWaves {

// Which of a stage's monsters plays a role, and the slots that wear its figure.
struct Actor {
    std::vector<int> dArea::* ids;
    size_t place;
    SlotRange slots;

    const dMonster& In(const dArea& row) const { return MonsterIn(row.*ids, place); }
};
constexpr Actor Actors[] = {{&dArea::monsterNormal, 0, CommonSlots.Part(0, 2)},
                            {&dArea::monsterNormal, 1, CommonSlots.Part(1, 2)},
                            {&dArea::monsterEpic, 0, EliteSlots.Part(0, 2)},
                            {&dArea::monsterEpic, 1, EliteSlots.Part(1, 2)},
                            {&dArea::monsterBoss, 0, BossSlot}};

bool EndsWithBoss(int stage);
// The last of the stages that follow one another from `first` on, in its area, and all have that monster.
int LastInARow(int monster, int first);

// The monsters of a wave, for a hero that stands there. The same dice give the same wave.
SpawnOrders Orders(const dArea& row, int stage, bool lastWave, Vec2 hero, Random& dice);

}  // namespace StageWaves
