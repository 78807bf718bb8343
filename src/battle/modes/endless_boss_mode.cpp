/*
 * Runs a battle around one boss whose health is counted in `health_` and shown by `bar_`, apart
 * from the monster itself. A derived mode passes the steps to the constructor and calls
 * SummonBoss; from then on, OnDamageTaken carries hits on the boss into both.
 */
#include "battle/modes/endless_boss_mode.h"

#include "battle/battle.h"
#include "combat/fighters/monster.h"
#include "store/families/stages.h"

EndlessBossMode::EndlessBossMode(Battle& battle, const BattleKind& kind, std::vector<BigInt> steps,
                                 const char* stepKey)
    : SideMode(battle, kind), health_(std::move(steps)), bar_(battle.hud.Parts(), stepKey) {}

void EndlessBossMode::OnBegin() {
    SideMode::OnBegin();
    bar_.ShowStep(health_.BrokenSteps());
    bar_.ShowRemainingHealth(health_.Fraction());
    // Called here and not in the constructor, where a virtual call wouldn't reach the derived
    // class.
    ShowNumbers();
}

// The boss neither walks nor attacks by itself. Its health is counted in `health_`.
void EndlessBossMode::SummonBoss(int monsterId, const BigInt& defense, Vec2 position) {
    SpawnOrder order = MakeSpawnOrder(DataHandler::GetMonster(monsterId), {.defense = defense}, BossSlot);
    order.row.group = int(eMonsterType::BigMonster);
    order.baseStats.moveSpeed = order.baseStats.attackSpeed = order.baseStats.range = order.baseStats.sight =
        0;
    order.position = position;
    order.facesRight = false;
    order.undying = true;
    order.showsHealth = false;
    battle_.monsters.LoadFigures(order.slots, order.row);
    battle_.monsters.Spawn(order);
}

Monster& EndlessBossMode::Boss() const {
    return battle_.monsters.At(BossSlot.first);
}

void EndlessBossMode::OnTimeOut() {
    battle_.flow.Win();
}

void EndlessBossMode::OnDamageTaken(const Fighter& target, const BigInt& damage) {
    SideMode::OnDamageTaken(target, damage);
    if (&target != &Boss()) return;
    // ApplyHit tells whether the number of broken steps has changed. The total is then read afresh
    // instead of being counted up by one.
    if (health_.ApplyHit(damage)) {
        result_.brokenSteps = health_.BrokenSteps();
        bar_.ShowStep(result_.brokenSteps);
    }
    bar_.ShowRemainingHealth(health_.Fraction());
    ShowNumbers();
}
