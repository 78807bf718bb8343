#pragma once

#include <memory>
#include <vector>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/monster.h"

// A field without a battle around it: no monsters come by themselves, and nothing can be won. Designers try
// skills on it; tests and benchmarks run fights.
class TrainingField : public Component, private BattleHost {
public:
    // Records the events that a battle would receive.
    struct EventLog {
        std::vector<int> deadSlots;
        int heroDefeats = 0, skillCasts = 0;
        BigInt damageDealt, damageTaken;  // Damage by the player's hero, and damage to him.
        float strongestShake = 0;
    };

    void Bind(Binder& bind) override;
    void Frame() override;

    Combat& GetCombat();  // Creates it at the first call.
    // With `figure` 1 the monster looks like the asset "mon/1".
    Monster& SpawnMonster(int slot, const MonsterEntry& entry, int figure = 1);
    // Lets the hero cast a skill, awakened 0 to 2 times, at monsters that only stand there.
    void DemonstrateSkill(int skill, int awakenings, int monsterCount);

    EventLog events;

private:
    void OnEnemyDied(const Fighter& enemy) override { events.deadSlots.push_back(enemy.Slot()); }
    void OnHeroDefeated() override { ++events.heroDefeats; }
    void OnDamageTaken(const Fighter& fighter, const BigInt& damage) override;
    void OnHealthChanged(const Fighter&) override {}
    void OnSkillCast() override { ++events.skillCasts; }
    void ShakeCamera(float seconds, float strength, int vibrato) override;

    Hero *hero_ = nullptr, *opponent_ = nullptr;
    Object *monsters_ = nullptr, *strikes_ = nullptr, *numbers_ = nullptr;
    SpriteView* shade_ = nullptr;
    std::unique_ptr<Combat> combat_;
};
