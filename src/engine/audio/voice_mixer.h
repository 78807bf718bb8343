#pragma once

#include <cstddef>
#include <cstdint>
#include <mutex>
#include <vector>

// A rendered sound with SoundRate (tone.h) frames a second. Each frame is a left and a right sample.
struct AudioClip {
    std::vector<int16_t> samples;
    size_t FrameCount() const { return samples.size() / 2; }
};

// A clip that is playing. The owner keeps the clip alive while the mixer has the voice.
struct Voice {
    const AudioClip* clip = nullptr;
    size_t frameIndex = 0;
    size_t groupIndex = 0;  // Each group of sounds, such as music, has a volume of its own.
    float volume = 1;
    bool loop = false, paused = false;
    size_t remainingFadeInFrames = 0;
};

// Mixes all playing voices. The sound device calls Mix from its own thread; without a device Skip advances
// the voices. Short fades avoid clicks when a voice is stopped, paused, or started in the middle of its clip.
// A loop is always started like that, because its first sample follows its last one.
class VoiceMixer {
public:
    static constexpr size_t ShortFadeFrames = 220;  // 5 ms, which isn't audible as a fade.

    void Play(Voice& voice, const Voice& settings);  // Starts again if the voice is already playing.
    void Stop(Voice& voice, size_t fadeFrames = ShortFadeFrames);
    void SetPaused(Voice& voice, bool paused);
    bool IsPlaying(const Voice& voice);
    size_t FrameIndex(const Voice& voice);
    void SetVolume(size_t groupIndex, float volume);

    void Mix(int16_t* out, size_t frames);
    void Skip(size_t frames);

private:
    // Advances a voice by `frames`. Calls use(clipFrame, outputFrame, count) for each continuous part of the
    // clip that is played. Returns false when the clip has ended.
    template <class Use>
    static bool AdvanceVoice(Voice& voice, size_t frames, const Use& use);
    bool HasVoice(const Voice& voice) const;
    // Renders the fade-out of a voice right away, because its clip may be deleted after this call.
    void AddFadeOut(Voice voice, size_t frames);
    void AdvanceFadeOuts(size_t frames);

    // A group's volume reaches `targetVolume` within the next call of Mix.
    struct Group {
        float volume = 1, targetVolume = 1;
    };
    Group GroupOf(size_t index) const { return index < groups_.size() ? groups_[index] : Group(); }

    std::mutex mutex_;
    std::vector<Voice*> voices_;
    std::vector<Group> groups_;
    std::vector<float> sum_;       // The samples that Mix adds up.
    std::vector<float> fadeOuts_;  // The samples of all fade-outs that haven't been played yet.
    float gain_ = 1;               // Below 1 while many loud sounds play at once.
};
