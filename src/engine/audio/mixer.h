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

// A clip that is playing. The owner keeps the clip alive while the mixer has the voice.
struct Voice {
    const AudioClip* clip = nullptr;
    size_t at = 0, delay = 0;  // in frames
    size_t group = 0;
    float volume = 1;
    bool loop = false, paused = false;
    size_t rise = 0;  // frames that are left of its fading in
};

// Adds up what plays. The sound device asks for it from a thread of its own; without a device only the time
// goes on. Nothing begins or ends with a click: what is cut fades out, and what goes on in its midst fades
// in.
class VoiceMixer {
public:
    static constexpr size_t Short = 220;  // frames of a fade that isn't heard as one: 5 ms

    void Play(Voice& voice, const Voice& from);  // also while it plays
    void Stop(Voice& voice, size_t fade = Short);
    void Pause(Voice& voice, bool paused);
    bool Playing(const Voice& voice);
    size_t Position(const Voice& voice);
    void SetVolume(size_t group, float factor);

    void Mix(int16_t* out, size_t frames);
    void Skip(size_t frames);

private:
    // Takes `frames` further; calls `use(sample index, first frame, count)` for each stretch that sounds.
    template <class Use>
    static bool Move(Voice& voice, size_t frames, const Use& use);
    bool Has(const Voice& voice) const;
    // Copies what a voice would play next, fading, as its clip may go at once.
    void KeepRest(Voice voice, size_t frames);
    void DropRest(size_t frames);

    // The volume of a group moves to the wanted one within the next block.
    struct Group {
        float volume = 1, wanted = 1;
    };
    Group GroupOf(size_t group) const { return group < groups_.size() ? groups_[group] : Group(); }

    std::mutex mutex_;
    std::vector<Voice*> voices_;
    std::vector<Group> groups_;
    std::vector<float> sum_, rest_;
    float gain_ = 1;  // below 1 while many loud sounds meet
};
