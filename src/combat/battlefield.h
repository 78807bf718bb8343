#pragma once

#include <array>

#include "combat/battle_rules.h"
#include "combat/fighters/fighter_stats.h"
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
    static constexpr int MonsterSlots = BigBossSlot.End();
    static constexpr int HeroSlot = MonsterSlots, OpponentSlot = MonsterSlots + 1,
                         SlotCount = MonsterSlots + 2;

    // Adds the depth to a point on the ground, since fighters farther down are drawn in front.
    static constexpr Vec3 WithDepth(Vec2 point) { return {point, point.y * 0.1f}; }
    // Returns a box on the ground, deep enough to contain every fighter who stands in it.
    static constexpr Bounds Box(Vec2 center, Vec2 size) {
        return {WithDepth(center), {size.x, size.y, size.y}};
    }
    static constexpr bool IsMonsterSlot(int slot) { return slot >= 0 && slot < MonsterSlots; }
    static constexpr Rank MonsterRankAt(int slot) {
        return CommonSlots.Has(slot)  ? Rank::Common
               : EliteSlots.Has(slot) ? Rank::Elite
               : BossSlot.Has(slot)   ? Rank::Boss
                                      : Rank::BigBoss;
    }

    SlotRange SlotsOf(Side side) const {
        if (side == Side::Friendly) return {HeroSlot, 1};
        return rules.duel ? SlotRange{OpponentSlot, 1} : SlotRange{0, MonsterSlots};
    }
    bool IsPaused() const { return pause.IsHeld(); }

    BattleRules rules;            // Set by Combat::SetRules.
    Holds pause;                  // While it is held, nobody acts or is hurt.
    Rect area{-20, -15, 40, 30};  // Fighters walk only in this area.
    bool heroIsSteered = false;   // The player's finger is on the joystick.
    // Effects of cards and potions in a Horde Night, which end with it.
    struct NightEffects {
        bool timeStopped = false;              // Monsters stand still.
        int damageToMonstersRate = 1'000'000;  // Millionths of its damage that a hit on a monster deals.
        // Damage of the thunder that follows each basic attack, in millionths of that attack.
        int thunderRate = 0;
    } night;

    std::array<Fighter*, SlotCount> fighters{};
    std::array<Vec3, SlotCount> positions{};
    SlotSet shown;     // Fighters on the field, including those entering or dead.
    SlotSet canFight;  // Fighters who are shown, alive and arrived.
    SlotSet awake;     // Fighters who aren't asleep.
};
