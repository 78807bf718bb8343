/*
 * Builds the orders for one wave of a stage from its table row. Spawn appends either a group of
 * common monsters around the hero's home or, in the last wave, a single elite or boss beside the
 * hero. Order gives each of them its status, with the player's reductions taken off. The slots
 * come from the same Figures that StageFlow::ShowPlace dresses, so both depend on the order of
 * that table.
 */
#include "battle/spawn_stage.h"

#include <algorithm>

#include "battle/battle_tables.h"
#include "combat/hit.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/stat_totals.h"
#include "engine/base/random.h"

namespace StageWaves {

namespace {

constexpr float AnnounceSeconds = 2;  // in which the last monster only stands there
constexpr float LastDistance = 15;

// A hero's reduction never takes away the last point.
BigInt Reduced(const BigInt& value, int64_t by) {
    const BigInt left = value - by;
    return left.Sign() < 0 ? BigInt(1) : left;
}

SpawnOrder Order(const dArea& row, const Figure& figure, int atkRate, int hpRate) {
    const auto& ids = row.*figure.ids;
    // A row may list fewer monsters than there are figures. The size check avoids reading past its
    // end, and a figure without stats gets the default option.
    const MonsterOption option = figure.kind < ids.size()
                                     ? DataHandler::GetMonsterStat(ids[figure.kind]).value_or(MonsterOption{})
                                     : MonsterOption{};
    SpawnOrder order{figure.slots};
    order.group = option.group;
    // Attack and health are scaled by their rates before the flat reduction. The max is for a
    // reduction that equals the health: 100 - 100 leaves 0, which Reduced passes on.
    order.status = {
        Reduced(Damage::Part(row.atk, atkRate), StatTotals::Instance.Total(eEffectType::EnemyAtkDec)),
        std::max(Reduced(Damage::Part(row.hp, hpRate), StatTotals::Instance.Total(eEffectType::EnemyHpDec)),
                 BigInt(1)),
        row.def};
    order.status.pierce = row.pierce;
    order.status.moveSpeed = float(option.movSpeed);
    order.status.attackSpeed = float(option.atkSpeed);
    order.status.range = float(option.range);
    order.status.sight = float(option.detRange);
    return order;
}

// Somewhere beyond the edges of the view, left or right, above or below the hero's home.
Vec2 Outside(Random& dice) {
    const bool beside = dice.Int(0, 2) == 1, far = dice.Int(0, 2) == 1;
    // To the sides x is 15 to 25 units away; otherwise y is 10 to 16 above or 12 to 18 below.
    const Vec2 way = beside ? Vec2{(far ? 20 : -20) + dice.Float(-5, 5), dice.Float(-20, 16)}
                            : Vec2{dice.Float(-20, 20), (far ? 13 : -15) + dice.Float(-3, 3)};
    return Battle::V3_CharOrigin + way;
}

}  // namespace

bool EndsWithBoss(int stage) {
    return stage % DataHandler::Const->stageMax == 0;
}

void Spawn(const dArea& row, int stage, bool lastWave, Vec2 hero, Random& dice, SpawnOrders& orders) {
    const dConst& rules = *DataHandler::Const;
    if (lastWave) {
        const bool boss = EndsWithBoss(stage);
        const Figure& figure = boss ? Figures[4] : Figures[2 + dice.Int(0, 2)];
        SpawnOrder& order =
            orders.emplace_back(Order(row, figure, boss ? rules.monBossAtk : rules.monEliteAtk,
                                      boss ? rules.monBossHp : rules.monEliteHp));
        // The monster stands on the side towards the middle: a hero at x = -10 meets it at 5, a
        // hero at 10 at -5.
        order.position = hero + Vec2{hero.x <= 0 ? LastDistance : -LastDistance, 0};
        order.waits = AnnounceSeconds;
        return;
    }
    // Both kinds are worked out once and then copied, since only the position differs between
    // monsters of a kind.
    const SpawnOrder kinds[] = {Order(row, Figures[0], Damage::Rate, Damage::Rate),
                                Order(row, Figures[1], Damage::Rate, Damage::Rate)};
    for (int i = 0; i < rules.waveMonsterCount; ++i) {
        orders.push_back(kinds[dice.Int(0, 2)]);
        orders.back().position = Outside(dice);
    }
}

}  // namespace StageWaves
