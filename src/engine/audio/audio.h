#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

// A sound or a piece of music. Keys are paths below content/sound, such as "sfx/BtnPress" and "bgm/acintro".
// The files are small texts, from which the sound is rendered when it is loaded.
struct AudioClip;
struct Voice;

// Loads and plays sounds. Each belongs to a named group with its own volume. Without a sound device
// everything works, but is silent.
class Audio {
public:
    static void Open(std::string soundFolder, bool useDevice);
    static void Close();
    // Call it in each frame. It brings the sound back after the device was lost for a moment, for example
    // when a headset is unplugged or the system's sound server restarts.
    static void ReopenLostDevice();
    // Returns null and logs an error if the file is missing or damaged.
    static std::shared_ptr<AudioClip> Load(std::string_view key);
    // Loads in the background. Always calls `done`, with null after a failure.
    static void LoadAsync(std::string key, std::function<void(std::shared_ptr<AudioClip>)> done);
    // Returns a copy that is `semitones` higher, and therefore shorter.
    static std::shared_ptr<AudioClip> Transposed(const AudioClip& clip, float semitones);
    static bool Has(std::string_view key);
    static bool HasDevice();
    // The groups are "Bgm", "Efc", "Ui" and "Voice".
    static void SetVolume(std::string_view group, float decibels);
};

// Plays one clip at a time, with the volume of its group.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    // These three take effect when a clip is next started.
    std::string group = "Efc";
    bool loop = false;
    float volume = 1;
    void SetClip(std::shared_ptr<AudioClip> clip);  // Stops the current clip.
    const std::shared_ptr<AudioClip>& Clip() const { return clip_; }
    void Play();                    // Starts from the beginning, even while the clip is playing.
    void PlayFrom(float seconds);   // Starts at this time of the clip.
    float PlaybackSeconds() const;  // The current time of the clip.
    void SetPaused(bool paused);
    void Stop(float fadeSeconds = 0);
    bool IsPlaying() const;
    void Hidden() override;

private:
    std::shared_ptr<AudioClip> clip_;
    std::unique_ptr<Voice> voice_;
};
