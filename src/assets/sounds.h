#pragma once

#include <array>
#include <map>
#include <memory>

#include "engine/scene/component.h"

struct AudioClip;
class AudioSource;
enum class BGM;

enum class SoundName {
    None = -1,
    ButtonPress,
    ReinforceSuccess,
    ReinforceFailed,
    OneSummon,
    MultiSummon,
    SummonBoss,
    GetGoods,
    UnlockThing,
    Siren,
    Laser,  // Not used by the game today: a fight plays this sound by FightSounds.
    Switch,
    CardOpen,
    HelicopterIdle,
    HelicopterMove,
    RopeDown,
    RopeDrop,
    SignalFlare,
    Door,
    SelectCard,
    PotionEnhance,
    RareFind,
    LevelStep,
    Victory,
    Count
};

// Plays music and short sounds. One object does it for all scenes. Most sounds of a fight are
// played by combat/sound_pool.h.
class Sounds : public Component {
public:
    static inline Sounds* current = nullptr;
    // True if sounds of this kind can play. Use SetMusicOn to switch music.
    static inline bool musicOn = true, effectsOn = true, interfaceOn = true, voicesOn = true;

    // Returns false if music is locked or this track is selected already.
    static bool PlayMusic(BGM track);
    // Plays the next track, which is from then on also the music of the stages.
    static bool NextMusic();
    // While music is locked, its track can't be changed.
    static void LockMusic(bool locked);
    static void PauseMusic();  // Music pauses until ResumeMusic or another track.
    static void ResumeMusic();
    // Pauses music until it is unmuted, even if another track is chosen meanwhile.
    static void MuteMusic(bool muted);
    static void SetMusicOn(bool on);

    // Both play up to three sounds at once. Each of the three has a channel of its own and stops the last
    // sound on it, unless it is SoundName::None. Buttons use the interface's first channel.
    static void PlayInterface(SoundName a, SoundName b = SoundName::None, SoundName c = SoundName::None);
    static void PlayEffect(SoundName a, SoundName b = SoundName::None, SoundName c = SoundName::None);
    // Both play a sound on the interface's second channel, at a higher pitch for later steps of a held
    // button, counted from 0, or for a higher rarity.
    static void PlayStep(int step);
    static void PlayCardOpen(int rarity);
    // Repeats an effect, such as a rotor, until StopLoop. While effects are off it goes on silently.
    static void PlayLoop(SoundName sound);
    static void StopLoop();

    Sounds();
    ~Sounds() override;
    void Created() override;

    int SelectedTrack() const { return selectedTrack_; }

private:
    using Channels = std::array<AudioSource*, 3>;
    bool PlayTrack(int track);
    void PlaySelected();
    void StopMusic();
    void FadeOutTrack();
    void UpdatePause();
    void PlayTransposed(SoundName sound, int semitones);
    void PlayOn(const Channels& channels, const std::array<SoundName, 3>& sounds);
    const std::shared_ptr<AudioClip>& Clip(SoundName sound);

    AudioSource *music_ = nullptr, *loop_ = nullptr;
    Channels effects_{}, interface_{};
    std::array<std::shared_ptr<AudioClip>, size_t(SoundName::Count)> clips_;
    std::map<std::pair<SoundName, int>, std::shared_ptr<AudioClip>> transposedClips_;
    bool musicLocked_ = false, musicPaused_ = false, musicMuted_ = false;
    int selectedTrack_ = -1, playingTrack_ = -1;
    std::map<int, float> resumeSeconds_;  // The second from which each track will go on.
};
