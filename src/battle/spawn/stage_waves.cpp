#include "battle/spawn/stage_waves.h"

#include "battle/battle_kinds.h"
#include "engine/base/random.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"
#include "store/families/stages.h"

namespace StageWaves {

namespace {

constexpr float AnnounceSeconds = 2;  // Seconds during which the last monster only stands there.
constexpr float LastDistance = 15;

// A reduction that is larger than the value leaves one point.
BigInt Reduced(const BigInt& value, int64_t reduction) {
    const BigInt reduced = value - reduction;
    return reduced.Sign() < 0 ? BigInt(1) : reduced;
}

// The hero's bonuses that weaken enemies only count in the stages.
SpawnOrder Order(const dArea& row, const Actor& actor, MonsterStrength strength) {
    strength.attack = Reduced(strength.attack, StatTotals::Instance.Total(eEffectType::EnemyAtkDec));
    strength.health = Reduced(strength.health, StatTotals::Instance.Total(eEffectType::EnemyHpDec));
    return OrderFor(actor.In(row), strength, actor.slots);
}

bool Has(int stage, int monsterId) {
    const dArea& row = DataHandler::GetArea(stage);
    const auto plays = [&](const Actor& actor) { return actor.In(row).id == monsterId; };
    if (plays(Actors[0]) || plays(Actors[1])) return true;
    return EndsWithBoss(stage) ? plays(Actors[4]) : plays(Actors[2]) || plays(Actors[3]);
}

// Returns a position outside the view, to the left or right of the hero's home, above or below it.
Vec2 Outside(Random& dice) {
    const bool beside = dice.Int(0, 2) == 1, far = dice.Int(0, 2) == 1;
    const Vec2 offset = beside ? Vec2{(far ? 20 : -20) + dice.Float(-5, 5), dice.Float(-20, 16)}
                               : Vec2{dice.Float(-20, 20), (far ? 13 : -15) + dice.Float(-3, 3)};
    return HeroHome + offset;
}

}  // namespace

bool EndsWithBoss(int stage) {
    return stage % DataHandler::Const->stageMax == 0;
}

int LastInARow(int monsterId, int firstStage) {
    int last = firstStage;
    while (!EndsWithBoss(last) && Has(last + 1, monsterId)) ++last;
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
