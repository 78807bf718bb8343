#pragma once

#include "combat/sound_pool.h"

enum class FightSound {
    Swing,
    HeavySwing,  // A basic attack with extra damage.
    Hit,
    CriticalHit,
    HeroHit,
    Death,
    BossDeath,  // Elites have the sounds of bosses.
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
    Voice,  // The hero says something.
    Count
};

// Plays the sounds of a fight, except those of active skills. Frequent sounds alternate between three
// pitches.
class FightSounds {
public:
    explicit FightSounds(Object& owner);
    void Play(FightSound sound);
    // Returns the highest volume at which a fight plays this sound, or 0 if it never does.
    static float MaxVolumeOf(std::string_view key);

private:
    SoundPool pool_;  // Its cues are in the order of FightSound.
};
