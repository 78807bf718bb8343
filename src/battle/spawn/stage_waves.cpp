#include "battle/spawn/stage_waves.h"

#include "battle/battle_kinds.h"
#include "engine/base/random.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace StageWaves {

namespace {

constexpr float AnnounceSeconds = 2;  // in which the last monster only stands there
constexpr float LastDistance = 15;

// A reduction that is larger than the value leaves one point.
BigInt Reduced(const BigInt& value, int64_t by) {
    const BigInt left = value - by;
    return left.Sign() < 0 ? BigInt(1) : left;
}

// What the hero's totals take from enemies counts in the stages alone.
SpawnOrder Order(const dArea& row, const Actor& actor, MonsterStrength strength) {
    strength.attack = Reduced(strength.attack, StatTotals::Instance.Total(eEffectType::EnemyAtkDec));
    strength.health = Reduced(strength.health, StatTotals::Instance.Total(eEffectType::EnemyHpDec));
    return OrderFor(actor.In(row), strength, actor.slots);
}

bool Has(int stage, int monster) {
    const dArea& row = DataHandler::GetArea(stage);
    const auto plays = [&](const Actor& actor) { return actor.In(row).id == monster; };
    if (plays(Actors[0]) || plays(Actors[1])) return true;
    return EndsWithBoss(stage) ? plays(Actors[4]) : plays(Actors[2]) || plays(Actors[3]);
}

// Somewhere beyond the edges of the view, left or right, above or below the hero's home.
Vec2 Outside(Random& dice) {
    const bool beside = dice.Int(0, 2) == 1, far = dice.Int(0, 2) == 1;
    const Vec2 way = beside ? Vec2{(far ? 20 : -20) + dice.Float(-5, 5), dice.Float(-20, 16)}
                            : Vec2{dice.Float(-20, 20), (far ? 13 : -15) + dice.Float(-3, 3)};
    return HeroHome + way;
}

}  // namespace

bool EndsWithBoss(int stage) {
    return stage % DataHandler::Const->stageMax == 0;
}

int LastInARow(int monster, int first) {
    int last = first;
    while (!EndsWithBoss(last) && Has(last + 1, monster)) ++last;
    return last;
}

SpawnOrders Orders(const dArea& row, int stage, bool lastWave, Vec2 hero, Random& dice) {
    const MonsterStrength common{row.atk, row.hp, row.def, row.pierce};
    if (lastWave) {
        SpawnOrder order = EndsWithBoss(stage) ? Order(row, Actors[4], common.OfBoss())
                                               : Order(row, Actors[2 + dice.Int(0, 2)], common.OfElite());
        order.position = hero + Vec2{hero.x <= 0 ? LastDistance : -LastDistance, 0};
        order.waits = AnnounceSeconds;
        return {order};
    }
    SpawnOrders orders;
    for (int i = 0; i < DataHandler::Const->waveMonsterCount; ++i) {
        orders.push_back(Order(row, Actors[dice.Int(0, 2)], common));
        orders.back().position = Outside(dice);
    }
    return orders;
}

}  // namespace StageWaves
