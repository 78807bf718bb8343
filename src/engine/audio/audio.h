#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

// A sound or a piece of music. Keys are paths below content/sound, such as "sfx/BtnPress" and "bgm/acintro".
// Both are small texts that become sound when they are loaded.
struct AudioClip;
struct Voice;

// The mixer: named groups with a volume in decibels each. Without a sound device everything works and is
// silent.
class Audio {
public:
    static void Open(std::string soundFolder, bool device);
    static void Close();
    // Returns null and logs one line if it is missing.
    static std::shared_ptr<AudioClip> Load(std::string_view key);
    // Loads in the background, for music. It always calls `done`, with null after a failure.
    static void Ask(std::string key, std::function<void(std::shared_ptr<AudioClip>)> done);
    // Returns the sound `semitones` higher, which makes it shorter.
    static std::shared_ptr<AudioClip> Transposed(const AudioClip& clip, float semitones);
    static bool Has(std::string_view key);
    static bool HasDevice();                                        // somebody may hear it
    static void SetVolume(std::string_view group, float decibels);  // "Bgm", "Efc", "Ui", "Voice"
};

// Plays one clip at a time into a group.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    std::string group = "Efc";
    bool loop = false;
    float volume = 1;
    void SetClip(std::shared_ptr<AudioClip> clip);  // stops the present one
    const std::shared_ptr<AudioClip>& Clip() const { return clip_; }
    void Play(float delaySeconds = 0);  // from the beginning, also while it plays
    void PlayFrom(float seconds);       // from a place within the clip
    float Place() const;                // the seconds that it has played of its clip
    void PauseSound(bool paused);
    void Stop(float fadeSeconds = 0);
    bool Playing() const;
    void Hidden() override;

private:
    std::shared_ptr<AudioClip> clip_;
    std::unique_ptr<Voice> voice_;
};
