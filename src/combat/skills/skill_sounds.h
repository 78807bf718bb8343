#pragma once

#include <vector>

#include "combat/skills/skill_file.h"
#include "combat/sound_pool.h"
#include "engine/base/random.h"

// The sounds of one skill, made ready in each of their pitches.
class SkillSounds {
public:
    SkillSounds(const std::vector<SkillSound>& sounds, SoundPool& voices);
    void Play(size_t sound, int beat);

private:
    const std::vector<SkillSound>& sounds_;
    SoundPool& voices_;
    std::vector<std::vector<SoundPool::Cue>> cues_;  // of each sound: file by file, pitch by pitch
    Random chance_;                                  // not the game's dice: hearing changes no fight
};
