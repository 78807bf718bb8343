#pragma once

#include <array>

#include "combat/battle_rules.h"
#include "combat/fighters/stats.h"
#include "combat/rank.h"
#include "combat/slot_set.h"
#include "engine/base/geometry.h"
#include "engine/base/hold.h"

class Fighter;

struct SlotRange {
    int first = 0, count = 0;

    constexpr int End() const { return first + count; }
    constexpr bool Has(int slot) const { return slot >= first && slot < End(); }
    // Returns one of several parts of the same size, such as the slots that share a figure.
    constexpr SlotRange Part(int index, int parts) const {
        return {first + index * (count / parts), count / parts};
    }
};

// The slots on the field for each rank of monsters. All code that depends on a slot's number uses these
// ranges.
constexpr SlotRange CommonSlots{0, 200};
constexpr SlotRange EliteSlots{CommonSlots.End(), 20};
constexpr SlotRange BossSlot{EliteSlots.End(), 1};
constexpr SlotRange BigBossSlot{BossSlot.End(), 1};

// The positions of all fighters, and whether they can fight, side by side in memory, which makes loops over
// all fighters fast. The first slots are for monsters, the last two for heroes.
struct Battlefield {
    static constexpr int Monsters = BigBossSlot.End();
    static constexpr int Hero = Monsters, EnemyHero = Monsters + 1, Places = Monsters + 2;

    // Adds the depth to a point on the ground, since fighters farther down are drawn in front.
    static constexpr Vec3 Standing(Vec2 point) { return {point, point.y * 0.1f}; }
    // Returns a box on the ground, deep enough to contain every fighter who stands in it.
    static constexpr Bounds Box(Vec2 center, Vec2 size) {
        return {Standing(center), {size.x, size.y, size.y}};
    }
    static constexpr bool IsMonster(int slot) { return slot >= 0 && slot < Monsters; }
    static constexpr Rank RankAt(int slot) {
        return CommonSlots.Has(slot)  ? Rank::Normal
               : EliteSlots.Has(slot) ? Rank::Elite
               : BossSlot.Has(slot)   ? Rank::Boss
                                      : Rank::BigBoss;
    }

    SlotRange PlacesOf(Side side) const {
        if (side == Side::Friendly) return {Hero, 1};
        return rules.duel ? SlotRange{EnemyHero, 1} : SlotRange{0, Monsters};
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
