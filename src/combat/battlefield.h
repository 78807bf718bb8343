#pragma once

#include <array>

#include "combat/battle_rules.h"
#include "combat/fighters/stats.h"
#include "combat/hold.h"
#include "combat/rank.h"
#include "combat/slot_set.h"
#include "engine/base/geometry.h"

class Fighter;

// The positions of all fighters, and whether they can fight, side by side in memory, which makes loops over
// all fighters fast. The first slots are for monsters, the last two for heroes.
struct Battlefield {
    static constexpr int Monsters = 222;
    static constexpr int Hero = Monsters, EnemyHero = Monsters + 1, Places = Monsters + 2;

    // Adds the depth to a point on the ground, since fighters farther down are drawn in front.
    static constexpr Vec3 Standing(Vec2 point) { return {point, point.y * 0.1f}; }
    // Returns a box on the ground, deep enough to contain every fighter who stands in it.
    static constexpr Bounds Box(Vec2 center, Vec2 size) {
        return {Standing(center), {size.x, size.y, size.y}};
    }
    static constexpr bool IsMonster(int slot) { return slot >= 0 && slot < Monsters; }
    static constexpr Rank RankAt(int slot) {
        return slot < 200    ? Rank::Normal
               : slot < 220  ? Rank::Elite
               : slot == 220 ? Rank::Boss
                             : Rank::BigBoss;
    }

    // The slots of a side, from `first` to before `end`.
    struct Stretch {
        int first, end;
    };
    Stretch PlacesOf(Side side) const {
        if (side == Side::Friendly) return {Hero, Hero + 1};
        return rules.duel ? Stretch{EnemyHero, EnemyHero + 1} : Stretch{0, Monsters};
    }
    bool Paused() const { return pause.Any(); }

    BattleRules rules;            // Set by Combat::SetRules.
    Holds pause;                  // While it is held, nobody acts or is hurt.
    Rect area{-20, -15, 40, 30};  // Fighters walk only in this area.
    bool steered = false;         // The player moves the joystick.
    // Effects of the cards in a night's run, which end with it.
    struct Night {
        bool timeStopped = false;           // Monsters stand still.
        int monsterDamageRate = 1'000'000;  // Each hit on a monster deals this many millionths.
        int blowThunder = 0;  // Damage of the thunder that follows each basic attack, in millionths.
        Buffs monsters;       // Given to each monster that enters.
        float slow = 0, slowSeconds = 0;  // The fraction of their speed that monsters lose.
    } night;

    std::array<Fighter*, Places> fighters{};
    std::array<Vec3, Places> positions{};
    SlotSet shown;  // Fighters on the field, including those entering or dead.
    SlotSet able;   // Fighters who are shown, alive and arrived.
    SlotSet awake;  // Fighters who aren't asleep.
};
