/*
 * Loads each file of a skill's sounds in each pitch up front, so that Play only has to pick a cue.
 * The file is random, while the pitch follows the repetition.
 */
#include "combat/skills/skill_sounds.h"

namespace {

constexpr float MinInterval = 0.07f;  // Seconds between two plays of the same sound.

}  // namespace

SkillSounds::SkillSounds(const std::vector<SkillSound>& sounds, SoundPool& soundPool)
    : sounds_(sounds), soundPool_(soundPool) {
    for (const SkillSound& sound : sounds) {
        auto& cues = cues_.emplace_back();
        for (const std::string& file : sound.files)
            for (const float pitch : sound.pitches)
                cues.push_back(soundPool.Load(file, MinInterval, 0, pitch));
    }
}

void SkillSounds::Play(size_t index, int repetitionIndex) {
    const SkillSound& sound = sounds_[index];
    const size_t file = size_t(random_.Int(0, int(sound.files.size()))), pitches = sound.pitches.size();
    // The constructor stores all pitches of a file side by side: with 3 pitches, file 1 at
    // repetition 4 is cue 1 * 3 + 1 = 4.
    soundPool_.Play(cues_[index][file * pitches + size_t(repetitionIndex) % pitches], sound.volume);
}
