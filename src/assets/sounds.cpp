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

constexpr std::array<const char*, size_t(SoundName::Count)> names = {
    "BtnPress",        "ReinforceSuccess", "ReinforceFailed", "OneSummon", "MultiSummon", "SummonBoss",
    "GetGoods",        "UnlockThing",      "Siren",           "Laser",     "Switch",      "CardOpen",
    "Helicopter_idle", "Helicopter_move",  "RopeDown",        "RopeDrop",  "SignalFlare", "Door",
    "SelectCard",      "PotionEnhance",    "RareFind"};

// Whoever asks for track 2 hears track 9.
constexpr int ReplacedTrack = 2, replacingTrack = 9;

std::string KeyOf(size_t sound) {
    return std::string("sfx/") + names[sound];
}

AudioSource* MakeChannel(Object* owner, const char* group) {
    auto* channel = owner->Add<AudioSource>();
    channel->group = group;
    return channel;
}

}  // namespace

Sounds::Sounds() {
    if (!current) current = this;
}

Sounds::~Sounds() {
    if (current == this) current = nullptr;
}

void Sounds::Created() {
    if (current != this) {
        object->Destroy();
        return;
    }
    World::Keep(object);
    music_ = MakeChannel(object, "Bgm");
    music_->loop = true;
    for (auto*& channel : effects_) channel = MakeChannel(object, "Efc");
    for (auto*& channel : interface_) channel = MakeChannel(object, "Ui");
    loop_ = MakeChannel(object, "Efc");
    loop_->loop = true;
    if (!Audio::HasDevice()) return;
    for (size_t i = 0; i < clips_.size(); ++i)  // so that the first press doesn't wait for its sound
        Audio::Ask(KeyOf(i), [self = Ref<Sounds>(this), i](const std::shared_ptr<AudioClip>& clip) {
            if (self) self->clips_[i] = clip;
        });
}

bool Sounds::PlayMusic(int track) {
    return current && current->PlayTrack(track);
}

bool Sounds::NextMusic() {
    if (!current) return false;
    int next = current->track_ + 1;
    if (!DataHandler::HasTrack(next)) next = 1;
    Saves().Save(Global::MusicKey, next);
    return current->PlayTrack(next);
}

void Sounds::HoldMusic(bool held) {
    if (current) current->musicHeld_ = held;
}
void Sounds::PauseMusic() {
    if (current && current->music_) current->music_->PauseSound(true);
}
void Sounds::ResumeMusic() {
    if (current && current->music_) current->music_->PauseSound(false);
}

void Sounds::SetMusicOn(bool on) {
    if (std::exchange(musicOn, on) == on || !current) return;
    if (on)
        current->PlaySelected();
    else
        current->StopMusic();
}

bool Sounds::PlayTrack(int track) {
    if (musicHeld_) return false;
    if (track == ReplacedTrack) track = replacingTrack;
    if (track == track_) return false;
    track_ = track;
    PlaySelected();
    return true;
}

void Sounds::PlaySelected() {
    if (!musicOn || track_ < 0 || !Audio::HasDevice()) return;
    const std::string key = Text::Format(Assets::TrackPath, DataHandler::GetTrackPath(track_));
    Audio::Ask(key, [track = track_](const std::shared_ptr<AudioClip>& clip) {
        // Somebody may have chosen another track meanwhile, or silence.
        if (!current || !musicOn || current->track_ != track) return;
        current->music_->SetClip(clip);
        current->music_->Play();
    });
}

void Sounds::StopMusic() {
    music_->SetClip(nullptr);
}

void Sounds::PlayInterface(SoundName a, SoundName b, SoundName c) {
    if (current && interfaceOn) current->PlayOn(current->interface_, {a, b, c});
}
void Sounds::PlayRaised(SoundName sound, int semitones) {
    if (!current || !interfaceOn || !current->interface_[1] || !current->Clip(sound)) return;
    auto& clip = current->raised_[{sound, semitones}];
    if (!clip) clip = Audio::Transposed(*current->Clip(sound), float(semitones));
    current->interface_[1]->SetClip(clip);
    current->interface_[1]->Play();
}

void Sounds::PlayEffect(SoundName a, SoundName b, SoundName c) {
    if (current && effectsOn) current->PlayOn(current->effects_, {a, b, c});
}

void Sounds::PlayLoop(SoundName sound) {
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
        channels[i]->Play();
    }
}

const std::shared_ptr<AudioClip>& Sounds::Clip(SoundName sound) {
    const auto row = size_t(sound);
    if (!clips_[row]) clips_[row] = Audio::Load(KeyOf(row));
    return clips_[row];
}
