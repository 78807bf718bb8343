#pragma once

#include <array>

#include "combat/creature_class.h"
#include "combat/slot_set.h"
#include "data/records/battle_type.h"
#include "engine/base/geometry.h"

class Fighter;

// Who stands where and who can fight, side by side in memory: whatever looks at all fighters reads this and
// nothing else. Monsters have the first places, the two heroes the last.
struct Battlefield {
    static constexpr int Monsters = 222;
    static constexpr int Hero = Monsters, EnemyHero = Monsters + 1, Places = Monsters + 2;

    eBattleType battleType = eBattleType::Stage;
    bool letsPush = true;  // knock-backs and pulls reach the enemy side
    bool letsStun = true;  // stuns do
    bool steered = false;  // a finger is on the joystick
    // What a night's run changes, for as long as it lasts.
    struct Night {
        bool timeStopped = false;           // monsters stand still
        int monsterDamageRate = 1'000'000;  // millionths of every hit on a monster
        int blowThunder = 0;                // … of a normal attack that strikes again from the sky
    } night;

    std::array<Fighter*, Places> fighters{};
    std::array<Vec3, Places> positions{};
    std::array<int, Places> marks{};  // the last damage with a count that struck a monster
    SlotSet shown;                    // on the field, also while they enter or lie dead
    SlotSet able;                     // can fight: shown, alive and arrived
    SlotSet awake;                    // may act

    // How many summoned fighters each side has.
    void ResetSummonCount() { summons_ = {}; }
    void SetSummonCount(bool bfriendly, int ivalue) { summons_[bfriendly] += ivalue; }
    int GetSummonCount(bool bfriendly) const { return summons_[bfriendly]; }

    bool Duel() const { return battleType == eBattleType::Pvp; }
    bool CanFight(int place) const { return able.Has(place); }
    static bool IsMonster(int place) { return place >= 0 && place < Monsters; }

private:
    std::array<int, 2> summons_{};
};
