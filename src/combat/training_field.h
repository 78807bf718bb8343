#pragma once

#include <memory>
#include <vector>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/monster.h"

// A field without a battle around it: nothing comes, ends or is won by itself. Designers try skills on it;
// tests and benchmarks run fights.
class TrainingField : public Component, private BattleHost {
public:
    // Records the events that a battle would receive.
    struct Heard {
        std::vector<int> fallen;
        int heroFalls = 0, casts = 0;
        BigInt dealt, taken;  // Damage by the player's hero, and damage to him.
        float strongestShake = 0;
    };

    void Bind(Binder& bind) override;
    void Frame() override;

    Combat& Fight();  // Creates it at the first call.
    Monster& Send(int slot, const MonsterEntry& entry, int figure = 1);
    // Lets the hero cast a skill, awakened 0 to 2 times, at monsters that only stand there.
    void Demonstrate(int skill, int awakenings, int monsters);

    Heard heard;

private:
    void BlowLanded(const Fighter&) override {}
    void EnemyFell(const Fighter& enemy) override { heard.fallen.push_back(enemy.Place()); }
    void HeroFell() override { ++heard.heroFalls; }
    void DamageTaken(const Fighter& fighter, const BigInt& damage) override;
    void HealthChanged(const Fighter&) override {}
    void SkillCast() override { ++heard.casts; }
    void Shake(float seconds, float strength, int vibrato) override;

    Hero *hero_ = nullptr, *opponent_ = nullptr;
    Object *monsters_ = nullptr, *strikes_ = nullptr, *numbers_ = nullptr;
    SpriteView* shade_ = nullptr;
    std::unique_ptr<Combat> combat_;
};
