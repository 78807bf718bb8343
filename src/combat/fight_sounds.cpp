/*
 * Maps each FightSound to a row of key, interval, volume and pitch, and plays it through a sound
 * pool. The constructor loads the rows in the order of the enum, so the number of a sound serves
 * both as its cue in the pool and as its row in the table.
 */
#include "combat/fight_sounds.h"

namespace {

struct Row {
    const char* key;
    float minIntervalSeconds;
    float volume = 1;
    float pitchSpread = 0;  // Semitones between the three variants; 0: there is only one.
    float pitch = 0;        // Semitones.
    bool isSpeech = false;
};
// In the order of FightSound.
constexpr Row Rows[] = {
    {"sfx/Slash", 0.05f, 0.8f, 2},
    {"sfx/Slash", 0.05f, 1, 1, -6},
    {"sfx/Hit", 0.05f, 0.85f, 2},
    {"sfx/HitCritical", 0.12f, 0.85f, 1},
    {"sfx/Wound", 0.16f, 0.85f, 1.5f},
    {"sfx/Pop", 0.07f, 0.9f, 2},
    {"sfx/BossFall", 0.3f},
    {"sfx/BossLanding", 0.3f},
    {"sfx/Coin", 0.06f, 1, 2},
    {"sfx/LevelUp", 0.5f, 0.85f},
    {"sfx/Defeat", 1},
    {"sfx/Heal", 2.5f, 0.5f},
    {"sfx/ShieldUp", 0.3f, 0.65f},
    {"sfx/ShieldBreak", 0.3f},
    {"sfx/Haste", 0.5f},
    {"sfx/Heartbeat", 3},
    {"sfx/Thunder", 0.15f, 0.45f, 1.5f},
    {"sfx/Laser", 0.1f, 0.6f},
    {"sfx/SignalFlare", 0.5f, 0.42f},
    {"sfx/Explosion", 0.15f, 0.8f},
    {"sfx/Voice", 0.3f, 0.8f, 1, 0, true},
};
// Catches a missing or surplus row, but not two rows that have changed places.
static_assert(std::size(Rows) == size_t(FightSound::Count));

constexpr size_t SoundSourceCount = 10;
// A swing, its hit and a death together still leave room for the music.
constexpr float MasterVolume = 0.6f;

}  // namespace

FightSounds::FightSounds(Object& owner) : pool_(owner, SoundSourceCount) {
    for (const Row& row : Rows)
        pool_.Load(row.key, row.minIntervalSeconds, row.pitchSpread, row.pitch, row.isSpeech);
}

// Several rows may share a key: "sfx/Slash" has volumes 0.8 and 1, so the result is 0.6 * 1 = 0.6.
float FightSounds::MaxVolumeOf(std::string_view key) {
    float maxVolume = 0;
    for (const Row& row : Rows)
        if (row.key == key) maxVolume = std::max(maxVolume, MasterVolume * row.volume);
    return maxVolume;
}

void FightSounds::Play(FightSound sound) {
    pool_.Play(SoundPool::Cue(sound), MasterVolume * Rows[size_t(sound)].volume);
}
