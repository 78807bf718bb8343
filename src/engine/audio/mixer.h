#pragma once

#include <cstddef>
#include <cstdint>
#include <mutex>
#include <vector>

// A rendered sound: left and right in turn, at SoundRate.
struct AudioClip {
    std::vector<int16_t> samples;
    size_t Frames() const { return samples.size() / 2; }
};

// Somebody who plays a clip. The owner keeps the clip alive while the mixer has the voice.
struct Voice {
    const AudioClip* clip = nullptr;
    size_t at = 0, delay = 0;  // in frames
    size_t group = 0;
    float volume = 1;
    bool loop = false, paused = false;
};

// Adds up what plays. The sound device asks for it from a thread of its own; without a device only the time
// goes on.
class Mixer {
public:
    void Play(Voice& voice, const Voice& from);  // from the beginning, also while it plays
    void Stop(Voice& voice);
    void Pause(Voice& voice, bool paused);
    bool Playing(const Voice& voice);
    void SetVolume(size_t group, float factor);

    void Mix(int16_t* out, size_t frames);
    void Skip(size_t frames);

private:
    // Takes `frames` further; calls `use(sample index, first frame, count)` for each stretch that sounds.
    template <class Use>
    static bool Move(Voice& voice, size_t frames, const Use& use);
    float Factor(size_t group) const { return group < volumes_.size() ? volumes_[group] : 1; }

    std::mutex mutex_;
    std::vector<Voice*> voices_;
    std::vector<float> volumes_, sum_;
    float gain_ = 1;  // below 1 while many loud sounds meet
};
