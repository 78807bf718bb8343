#pragma once

#include "combat/sound_pool.h"

enum class FightSound {
    Swing,
    HeavySwing,  // of a blow that strikes again
    Hit,
    CriticalHit,
    Wound,  // the player's hero is hit
    Death,
    BossDeath,
    BossLanding,
    Coin,
    LevelUp,
    Defeat,
    Heal,
    ShieldUp,
    ShieldBreak,
    Haste,
    Heartbeat,
    Thunder,
    Laser,
    MissileFalls,
    Explosion,
    Voice,  // of the hero as he says something
    Count
};

// What a fight sounds like, but for its active skills. What is heard often takes turns among three pitches.
class FightSounds {
public:
    explicit FightSounds(Object& owner);
    void Play(FightSound sound);
    // Returns the highest volume at which a fight plays that sound by itself; 0: it doesn't.
    static float LoudestOf(std::string_view key);

private:
    SoundPool pool_;  // its cues are the sounds, in their order
};
