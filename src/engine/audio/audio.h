#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

// A sound or a piece of music. Keys are paths below content/sound, such as "sfx/click" and "bgm/ac3".
struct AudioClip;

// The mixer: named groups with a volume in decibels each. Without a sound device everything works and is
// silent.
class Audio {
public:
    static void Open(bool device);
    static std::shared_ptr<AudioClip> Load(
        std::string_view key);  // null, and one log line, where it is missing
    static void SetVolume(std::string_view group, float decibels);  // "Bgm", "Efc", "Ui", "Voice"
    static float Volume(std::string_view group);
};

// Plays one clip at a time into a group.
class AudioSource : public Component {
public:
    std::string group = "Efc";
    bool loop = false;
    float volume = 1;
    void SetClip(std::shared_ptr<AudioClip> clip);
    const std::shared_ptr<AudioClip>& Clip() const { return clip_; }
    void Play(float delaySeconds = 0);  // from the beginning, also while it plays
    void PauseSound(bool paused);
    void Stop();
    bool Playing() const;
    void Hidden() override;
    void Destroyed() override;

private:
    std::shared_ptr<AudioClip> clip_;
    int voice_ = -1;
};
