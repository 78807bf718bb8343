#include "battle/modes/endless_boss_mode.h"

#include "battle/battle.h"
#include "combat/fighters/monster.h"
#include "store/families/stages.h"

EndlessBossMode::EndlessBossMode(Battle& battle, const BattleKind& kind, std::vector<BigInt> steps,
                                 const char* stepKey)
    : SideMode(battle, kind), health_(std::move(steps)), bar_(battle.hud.Parts(), stepKey) {}

void EndlessBossMode::Begun() {
    SideMode::Begun();
    bar_.ShowStep(health_.Steps());
    bar_.ShowLeft(health_.Filled());
    ShowFigures();
}

// The boss neither walks nor attacks by itself.
void EndlessBossMode::SummonBoss(int monsterId, const BigInt& defense, Vec2 position) {
    SpawnOrder order = OrderFor(DataHandler::GetMonster(monsterId), {.defense = defense}, BossSlot);
    order.row.group = int(eMonsterType::BigMonster);
    order.status.moveSpeed = order.status.attackSpeed = order.status.range = order.status.sight = 0;
    order.position = position;
    order.facesRight = false;
    order.undying = true;
    order.showsHealth = false;
    battle_.monsters.Dress(order.slots, order.row);
    battle_.monsters.Summon(order);
}

Monster& EndlessBossMode::Boss() const {
    return battle_.monsters.At(BossSlot.first);
}

void EndlessBossMode::TimeOut() {
    battle_.flow.Win();
}

void EndlessBossMode::DamageTaken(const Fighter& target, const BigInt& damage) {
    SideMode::DamageTaken(target, damage);
    if (&target != &Boss()) return;
    if (health_.Take(damage)) {
        result_.steps = health_.Steps();
        bar_.ShowStep(result_.steps);
    }
    bar_.ShowLeft(health_.Filled());
    ShowFigures();
}
