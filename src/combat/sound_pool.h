#pragma once

#include <memory>
#include <string_view>
#include <vector>

struct AudioClip;
class AudioSource;
class Object;

// Plays the many short sounds of a fight with a few audio sources. A sound that repeats too soon is skipped.
// If all sources are busy, the oldest sound is cut off.
class SoundPool {
public:
    using Cue = size_t;

    SoundPool(Object& owner, size_t sourceCount);

    // Returns the index by which Play finds the sound, which is transposed by `semitones`. With a `spread`,
    // in semitones, it alternates with a higher and a lower variant. Speech follows the player's setting for
    // voices.
    Cue Load(std::string_view key, float minIntervalSeconds, float spread = 0, float semitones = 0,
             bool isSpeech = false);
    void Play(Cue cue, float volume = 1);
    void StopAll();

private:
    struct Sound {
        std::vector<std::shared_ptr<AudioClip>> variants;
        float minIntervalSeconds;
        bool isSpeech;
        double nextPlayTime = 0;  // Real time: a faster game doesn't repeat sounds sooner.
        size_t playCount = 0;
    };
    struct Source {
        AudioSource* audio;
        double startTime = 0;
    };

    std::vector<Sound> sounds_;
    std::vector<Source> sources_;
};
