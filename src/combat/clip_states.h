#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

class SkeletonData;

// What a fighter is doing; each state has a clip.
enum class eState {
    idle = 0,
    move = 1,
    attack = 2,
    damage = 3,
    die = 4,
    skill = 5,
    ceremony = 6,
    warp_in = 7,
    warp_out = 8,
    attack2 = 9,
    rush = 11
};

// What a clip tells its fighter.
enum class FighterEvent : uint8_t { None, AttackDamage, CheckAttackState, CheckDamageState };

// Clips and events of one figure as numbers, found when it is put on.
class ClipStates {
public:
    void Learn(const SkeletonData& data);
    int Clip(eState state) const { return clips_[static_cast<size_t>(state)]; }
    FighterEvent Event(int event) const { return events_[static_cast<size_t>(event)]; }

    static bool Loops(eState state) { return state == eState::idle || state == eState::move; }
    static bool Strikes(eState state) {  // and so begins the wait for the next blow anew
        return state == eState::attack || state == eState::skill || state == eState::attack2;
    }

private:
    static constexpr size_t Count = 12;
    std::array<int, Count> clips_ = [] {
        std::array<int, Count> none;
        none.fill(-1);
        return none;
    }();
    std::array<FighterEvent, 16> events_{};
};
