#pragma once

#include <array>

#include "combat/battle_rules.h"
#include "combat/fighters/stats.h"
#include "combat/hold.h"
#include "combat/rank.h"
#include "combat/slot_set.h"
#include "engine/base/geometry.h"

class Fighter;

// The places of all fighters, and whether they can fight, side by side in memory: loops over all fighters
// read just this. Monsters have the first places, the two heroes the last.
struct Battlefield {
    static constexpr int Monsters = 222;
    static constexpr int Hero = Monsters, EnemyHero = Monsters + 1, Places = Monsters + 2;

    // Fighters that stand lower are drawn in front.
    static constexpr Vec3 Standing(Vec2 at) { return {at, at.y * 0.1f}; }
    // A box on the ground, deep enough for all who stand in it.
    static constexpr Bounds Box(Vec2 center, Vec2 size) {
        return {Standing(center), {size.x, size.y, size.y}};
    }
    static constexpr bool IsMonster(int place) { return place >= 0 && place < Monsters; }
    static constexpr Rank RankAt(int place) {  // of a monster
        return place < 200    ? Rank::Normal
               : place < 220  ? Rank::Elite
               : place == 220 ? Rank::Boss
                              : Rank::BigBoss;
    }

    // The places of a side: from `first` to before `end`.
    struct Stretch {
        int first, end;
    };
    Stretch PlacesOf(Side side) const {
        if (side == Side::Friendly) return {Hero, Hero + 1};
        return rules.duel ? Stretch{EnemyHero, EnemyHero + 1} : Stretch{0, Monsters};
    }
    bool Paused() const { return pause.Any(); }

    BattleRules rules;            // set by Combat::SetRules
    Holds pause;                  // nobody acts or is hurt
    Rect area{-20, -15, 40, 30};  // where fighters may walk
    bool steered = false;         // a finger is on the joystick
    // What a night's run changes, for as long as it lasts.
    struct Night {
        bool timeStopped = false;           // monsters stand still
        int monsterDamageRate = 1'000'000;  // millionths of every hit on a monster
        int blowThunder = 0;                // millionths of each blow that strike again as thunder
        Buffs monsters;                     // that each monster comes in with
        float slow = 0, slowSeconds = 0;    // the part of its walking speed that it lacks, and for how long
    } night;

    std::array<Fighter*, Places> fighters{};
    std::array<Vec3, Places> positions{};
    SlotSet shown;  // on the field, also while they enter or lie dead
    SlotSet able;   // can fight: shown, alive and arrived
    SlotSet awake;  // may act
};
