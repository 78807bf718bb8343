#pragma once

#include <vector>

#include "combat/skills/skill_file.h"
#include "combat/sound_pool.h"
#include "engine/base/random.h"

// The sounds of one skill, loaded in each of their pitches.
class SkillSounds {
public:
    SkillSounds(const std::vector<SkillSound>& sounds, SoundPool& soundPool);
    void Play(size_t sound, int repetitionIndex);

private:
    const std::vector<SkillSound>& sounds_;
    SoundPool& soundPool_;
    // One list for each sound: every file in every pitch.
    std::vector<std::vector<SoundPool::Cue>> cues_;
    Random random_;  // Separate from the random numbers of the fight, which sounds mustn't change.
};
