#include "battle/spawn/stage_waves.h"

#include <algorithm>

#include "battle/battle_kinds.h"
#include "engine/base/random.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace StageWaves {

namespace {

constexpr float LastMonsterDelay = 2;      // Seconds before the last monster can act or be hurt.
constexpr float LastMonsterDistance = 15;  // Units from the hero.

// A reduction that is larger than the value leaves one point.
BigInt Reduced(const BigInt& value, int64_t reduction) {
    const BigInt reduced = value - reduction;
    return reduced.Sign() < 0 ? BigInt(1) : reduced;
}

// Bonuses that weaken enemies only count in the stages. At present nothing grants them.
SpawnOrder MakeOrder(const dArea& row, const StageMonster& monster, MonsterStrength strength) {
    strength.attack = Reduced(strength.attack, StatTotals::Instance.Total(eEffectType::EnemyAtkDec));
    strength.health = Reduced(strength.health, StatTotals::Instance.Total(eEffectType::EnemyHpDec));
    return MakeSpawnOrder(monster.RowIn(row), strength, monster.slots);
}

bool HasMonster(int stage, int monsterId) {
    const dArea& row = DataHandler::GetArea(stage);
    const auto isWanted = [&](const StageMonster& monster) { return monster.RowIn(row).id == monsterId; };
    if (isWanted(Monsters[0]) || isWanted(Monsters[1])) return true;
    return EndsWithBoss(stage) ? isWanted(Monsters[4]) : isWanted(Monsters[2]) || isWanted(Monsters[3]);
}

// Returns a position on any side of the point where the hero appears, about as far away as the edge of the
// view.
Vec2 PositionAroundStart(Random& random) {
    const bool beside = random.Int(0, 2) == 1, rightOrAbove = random.Int(0, 2) == 1;
    const Vec2 offset = beside ? Vec2{(rightOrAbove ? 20 : -20) + random.Float(-5, 5), random.Float(-20, 16)}
                               : Vec2{random.Float(-20, 20), (rightOrAbove ? 13 : -15) + random.Float(-3, 3)};
    return DefaultHeroPosition + offset;
}

}  // namespace

// An area's last stage has a boss. Its id is 350 in area 3, if an area has 50 stages.
bool EndsWithBoss(int stage) {
    return stage % 100 == DataHandler::Const->stageMax;
}

int LastStageWith(int monsterId, int firstStage) {
    int last = firstStage;
    while (!EndsWithBoss(last) && HasMonster(last + 1, monsterId)) ++last;
    return last;
}

SpawnOrders Orders(const dArea& row, int stage, bool lastWave, Vec2 hero, Random& random) {
    const MonsterStrength common{row.atk, row.hp, row.def, row.pierce};
    if (lastWave) {
        SpawnOrder order = EndsWithBoss(stage)
                               ? MakeOrder(row, Monsters[4], common.AsBoss())
                               : MakeOrder(row, Monsters[2 + random.Int(0, 2)], common.AsElite());
        order.position = hero + Vec2{hero.x <= 0 ? LastMonsterDistance : -LastMonsterDistance, 0};
        order.wakeDelay = LastMonsterDelay;
        return {order};
    }
    SpawnOrders orders;
    const int count = std::min(DataHandler::Const->waveMonsterCount, CommonSlots.count);
    for (int i = 0; i < count; ++i) {
        orders.push_back(MakeOrder(row, Monsters[random.Int(0, 2)], common));
        orders.back().position = PositionAroundStart(random);
    }
    return orders;
}

}  // namespace StageWaves
