#pragma once

#include <memory>
#include <vector>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/monster.h"

// A field without a battle around it: nothing comes, ends or is won by itself. Designers try skills on it,
// tests and measurements the fight.
class TrainingField : public Component, private BattleHost {
public:
    // What a battle would have been told.
    struct Heard {
        std::vector<int> fallen;  // places
        int heroFalls = 0, casts = 0;
        BigInt dealt, taken;  // by the player's side
        float strongestShake = 0;
    };

    void Bind(Binder& bind) override;
    void Frame() override;

    Combat& Fight();  // set up at the first call
    Monster& Send(int place, const MonsterEntry& entry, int figure = 1);
    // The hero casts one skill, so often awakened, at monsters that only stand there.
    void Demonstrate(int skill, int awakenings, int monsters);

    Heard heard;

private:
    void BlowLanded(const Fighter&) override {}
    void EnemyFell(const Fighter& fallen) override { heard.fallen.push_back(fallen.Place()); }
    void HeroFell() override { ++heard.heroFalls; }
    void DamageTaken(const Fighter& struck, const BigInt& damage) override;
    void HealthChanged(const Fighter&) override {}
    void SkillCast() override { ++heard.casts; }
    void Shake(float seconds, float strength, int vibrato) override;

    Hero *hero_ = nullptr, *opponent_ = nullptr;
    Object *monsters_ = nullptr, *strikes_ = nullptr, *numbers_ = nullptr;
    SpriteView* shade_ = nullptr;
    std::unique_ptr<Combat> combat_;
};
