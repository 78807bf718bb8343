#pragma once

#include <memory>
#include <string_view>
#include <vector>

struct AudioClip;
class AudioSource;
class Object;

// A few voices for the many short sounds of a fight. A sound that comes again too soon is dropped; where all
// voices are taken, the oldest gives way.
class SoundPool {
public:
    using Cue = size_t;

    SoundPool(Object& owner, size_t voices);

    // With a `spread`, in semitones, it has three variants so far apart, which take turns. Sounds from a
    // throat follow the player's volume for voices.
    Cue Load(std::string_view key, float gapSeconds, float spread = 0, float semitones = 0,
             bool fromThroat = false);
    void Play(Cue cue, float volume = 1);
    void StopAll();

private:
    struct Sound {
        std::vector<std::shared_ptr<AudioClip>> variants;
        float gapSeconds;
        bool fromThroat;
        double nextTime = 0;  // real time: the ear doesn't run faster with the game
        size_t plays = 0;
    };
    struct Voice {
        AudioSource* source;
        double started = 0;
    };

    std::vector<Sound> sounds_;
    std::vector<Voice> voices_;
};
