/*
 * Plays music, interface sounds and effects on channels of one lasting object, which the static
 * functions reach through current. Music has three steps: PlayTrack settles which track is meant,
 * PlaySelected asks for its clip, and the callback swaps it in once it is loaded. So
 * selectedTrack_ is what should play and playingTrack_ what does play, and they differ while a
 * clip loads or music is off. Short sounds share the clips in clips_, from which PlayTransposed
 * makes higher versions.
 */
#include "assets/sounds.h"

#include "assets/assets.h"
#include "core/global.h"
#include "engine/audio/audio.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "store/families/stages.h"

REGISTER_COMPONENT(Sounds)

namespace {

// The order is that of SoundName, since KeyOf gets the enum value as an index. A new sound needs
// its name at the same position.
constexpr std::array<const char*, size_t(SoundName::Count)> Names = {
    "BtnPress",        "ReinforceSuccess", "ReinforceFailed", "OneSummon", "MultiSummon", "SummonBoss",
    "GetGoods",        "UnlockThing",      "Siren",           "Laser",     "Switch",      "CardOpen",
    "Helicopter_idle", "Helicopter_move",  "RopeDown",        "RopeDrop",  "SignalFlare", "Door",
    "SelectCard",      "PotionEnhance",    "RareFind",        "LevelStep", "Victory"};

// Track 2 stands for the music that the player has chosen for the stages, which is track 9 at first.
constexpr int StageTrack = 2, DefaultStageTrack = 9;

constexpr float MusicFadeSeconds = 0.5f;
constexpr float FlareVolume = 0.5f;  // A flare is quieter than the other sounds.

// Semitones by which a sound is raised, all from the major scale.
constexpr int StepNotes[] = {0, 2, 4, 5, 7, 9, 11, 12};
constexpr int RarityNotes[] = {0, 2, 4, 7, 9, 12, 14};
constexpr int StepsPerTopNote = 3;  // Once the highest note is reached, only every third step repeats it.

std::string KeyOf(size_t sound) {
    return std::string("sfx/") + Names[sound];
}

AudioSource* MakeChannel(Object* owner, const char* group) {
    auto* channel = owner->Add<AudioSource>();
    channel->group = group;
    return channel;
}

}  // namespace

Sounds::Sounds() {
    // Only the first object becomes current; Created destroys the object of any other.
    if (!current) current = this;
}

Sounds::~Sounds() {
    // The check keeps a surplus object from clearing current while the first one still plays.
    if (current == this) current = nullptr;
}

void Sounds::Created() {
    if (current != this) {
        object->Destroy();
        return;
    }
    World::MakePersistent(object);
    music_ = MakeChannel(object, "Bgm");
    music_->loop = true;
    for (auto*& channel : effects_) channel = MakeChannel(object, "Efc");
    for (auto*& channel : interface_) channel = MakeChannel(object, "Ui");
    loop_ = MakeChannel(object, "Efc");
    loop_->loop = true;
    if (!Audio::HasDevice()) return;
    for (size_t i = 0; i < clips_.size(); ++i)  // Loading now keeps the first tap from waiting for its sound.
        Audio::LoadAsync(KeyOf(i), [self = Ref<Sounds>(this), i](const std::shared_ptr<AudioClip>& clip) {
            // By the time the clip arrives, the object may have been destroyed.
            if (self) self->clips_[i] = clip;
        });
}

bool Sounds::PlayMusic(BGM track) {
    return current && current->PlayTrack(int(track));
}

bool Sounds::NextMusic() {
    if (!current) return false;
    // After track 1 comes StageTrack. When that is the saved choice, PlayTrack plays track 9, so tracks 3 to
    // 8 are skipped.
    int next = current->selectedTrack_ + 1;
    if (!DataHandler::HasTrack(next)) next = 1;
    // Saved even while music is locked, when PlayTrack returns false. The choice then counts the
    // next time StageTrack is asked for.
    Saves().Save(Global::MusicKey, next, Global::DeviceFile);
    return current->PlayTrack(next);
}

void Sounds::LockMusic(bool locked) {
    if (current) current->musicLocked_ = locked;
}
void Sounds::PauseMusic() {
    if (!current) return;
    current->musicPaused_ = true;
    current->UpdatePause();
}
void Sounds::ResumeMusic() {
    if (!current) return;
    current->musicPaused_ = false;
    current->UpdatePause();
}
void Sounds::MuteMusic(bool muted) {
    if (!current) return;
    current->musicMuted_ = muted;
    current->UpdatePause();
}
void Sounds::UpdatePause() {
    // The two reasons to pause are kept apart, so ResumeMusic can't start music that is still
    // muted, and unmuting can't start music that was paused.
    if (music_) music_->SetPaused(musicPaused_ || musicMuted_);
}

void Sounds::SetMusicOn(bool on) {
    if (musicOn == on) return;
    // Set before the check of current, so that the setting holds for a Sounds created later.
    musicOn = on;
    if (!current) return;
    if (on)
        current->PlaySelected();
    else
        current->StopMusic();
}

bool Sounds::PlayTrack(int track) {
    if (musicLocked_) return false;
    // Settles StageTrack in two steps: a saved 10 gives 10, while a saved 2, or nothing saved,
    // leaves 2 here and becomes 9 on the next line.
    if (track == StageTrack) track = Saves().Load(Global::MusicKey, StageTrack, Global::DeviceFile);
    if (track == StageTrack) track = DefaultStageTrack;
    // Compared after the replacement, so entering another stage with the same music doesn't
    // restart it.
    if (track == selectedTrack_) return false;
    selectedTrack_ = track;
    PlaySelected();
    return true;
}

void Sounds::PlaySelected() {
    if (!musicOn || selectedTrack_ < 0 || !Audio::HasDevice()) return;
    const std::string key = Text::Format(Assets::TrackPath, DataHandler::GetTrackPath(selectedTrack_));
    Audio::LoadAsync(key, [track = selectedTrack_](const std::shared_ptr<AudioClip>& clip) {
        // Another track may have been chosen, or music switched off, in the meantime.
        if (!current || !musicOn || current->selectedTrack_ != track) return;
        // This has to come first: it reads the position from music_ and stores it under the old
        // playingTrack_, and both are overwritten next.
        current->FadeOutTrack();
        current->playingTrack_ = track;
        current->music_->SetClip(clip);
        // A track that hasn't played before has no entry yet; the map then adds one of 0, the
        // beginning.
        current->music_->PlayFrom(current->resumeSeconds_[track]);
        // A new track ends a pause but not a mute, which is why UpdatePause decides whether it is
        // heard.
        current->musicPaused_ = false;
        current->UpdatePause();
    });
}

// Leaves selectedTrack_ alone, so switching music on again resumes it: track 9 stopped at second
// 30 goes on from there.
void Sounds::StopMusic() {
    FadeOutTrack();
    music_->SetClip(nullptr);
}

// Fades the music out, and remembers where to go on when the track is chosen again.
void Sounds::FadeOutTrack() {
    if (playingTrack_ >= 0) resumeSeconds_[playingTrack_] = music_->PlaybackSeconds();
    // With -1, a second fade before the next track starts doesn't overwrite the remembered second.
    playingTrack_ = -1;
    music_->Stop(MusicFadeSeconds);
}

void Sounds::PlayInterface(SoundName a, SoundName b, SoundName c) {
    if (current && interfaceOn) current->PlayOn(current->interface_, {a, b, c});
}
void Sounds::PlayStep(int step) {
    // Steps past the highest note, which is step 7. Step 3 gives -4 and plays 5 semitones up, step
    // 7 gives 0 and plays 12; steps 8 and 9 are skipped, and step 10 gives 3 and plays 12 again.
    // The step must not be negative, as it is used as an index.
    const int stepsAbove = step - int(std::size(StepNotes)) + 1;
    if (current && (stepsAbove <= 0 || stepsAbove % StepsPerTopNote == 0))
        current->PlayTransposed(SoundName::LevelStep,
                                StepNotes[stepsAbove < 0 ? step : std::size(StepNotes) - 1]);
}
void Sounds::PlayCardOpen(int rarity) {
    // Rarity counts from 1, and values outside the table take its nearest end: 0 and 1 give 0
    // semitones, 3 gives 4, and 9 gives 14 like 7.
    const int index = std::clamp(rarity, 1, int(std::size(RarityNotes))) - 1;
    if (current) current->PlayTransposed(SoundName::CardOpen, RarityNotes[index]);
}
void Sounds::PlayTransposed(SoundName sound, int semitones) {
    if (!interfaceOn || !interface_[1] || !Clip(sound)) return;
    // Each pair of sound and pitch is computed once and kept. The reference points into the map,
    // so the next line stores the new clip there.
    auto& clip = transposedClips_[{sound, semitones}];
    if (!clip) clip = Audio::Transposed(*Clip(sound), float(semitones));
    interface_[1]->SetClip(clip);
    interface_[1]->Play();
}

void Sounds::PlayEffect(SoundName a, SoundName b, SoundName c) {
    if (current && effectsOn) current->PlayOn(current->effects_, {a, b, c});
}

void Sounds::PlayLoop(SoundName sound) {
    // effectsOn isn't asked here. The loop is in the group "Efc", whose volume Mixer turns down,
    // so a rotor started while effects are silenced is heard once they return.
    if (!current || !current->loop_ || sound == SoundName::None) return;
    current->loop_->SetClip(current->Clip(sound));
    current->loop_->Play();
}
void Sounds::StopLoop() {
    if (current && current->loop_) current->loop_->Stop();
}

void Sounds::PlayOn(const Channels& channels, const std::array<SoundName, 3>& sounds) {
    for (size_t i = 0; i < sounds.size(); ++i) {
        if (sounds[i] == SoundName::None || !channels[i]) continue;
        channels[i]->SetClip(Clip(sounds[i]));
        // Set for each sound, because the channel keeps its volume: after a flare, the next sound
        // would otherwise play at half volume too.
        channels[i]->volume = sounds[i] == SoundName::SignalFlare ? FlareVolume : 1;
        channels[i]->Play();
    }
}

const std::shared_ptr<AudioClip>& Sounds::Clip(SoundName sound) {
    const auto index = size_t(sound);
    // Loads the clip now if the request from Created hasn't delivered it. A clip that stays null
    // is tried again at the next call.
    if (!clips_[index]) clips_[index] = Audio::Load(KeyOf(index));
    return clips_[index];
}
