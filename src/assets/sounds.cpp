#include "assets/sounds.h"

#include "assets/assets.h"
#include "core/global.h"
#include "data/store/stages.h"
#include "engine/audio/audio.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Sounds)

namespace {

constexpr std::array<const char*, static_cast<size_t>(SoundName::Count)> names = {
    "BtnPress",        "ReinforceSuccess", "ReinforceFailed", "OneSummon", "MultiSummon", "SummonBoss",
    "GetGoods",        "UnlockThing",      "Siren",           "Laser",     "Switch",      "CardOpen",
    "Helicopter_idle", "Helicopter_move",  "RopeDown",        "RopeDrop",  "SignalFlare", "Door",
    "SelectCard",      "PotionEnhance"};

// The second track is only asked for; the ninth plays.
constexpr int replacedTrack = 2, replacingTrack = 9;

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
    asPlayer = MakeChannel(object, "Bgm");
    asPlayer->loop = true;
    for (auto*& channel : sfxPlayer) channel = MakeChannel(object, "Efc");
    for (auto*& channel : uiPlayer) channel = MakeChannel(object, "Ui");
    sfxPlayerLoop = MakeChannel(object, "Efc");
    sfxPlayerLoop->loop = true;
    if (!Audio::HasDevice()) return;
    for (size_t i = 0; i < sfx.size(); ++i)  // so that the first press doesn't wait for its sound
        Audio::Ask(KeyOf(i), [self = Ref<Sounds>(this), i](const std::shared_ptr<AudioClip>& clip) {
            if (self) self->sfx[i] = clip;
        });
}

bool Sounds::PlayMusic(int track) {
    return current && current->PlayBgm(track);
}

bool Sounds::NextMusic() {
    if (!current) return false;
    int next = current->iSelectedBgm + 1;
    if (!DataHandler::HasBgm(next)) next = 1;
    Saves().Save(Global::MusicKey, next);
    return current->PlayBgm(next);
}

void Sounds::HoldMusic(bool held) {
    if (current) current->bBgmFixed = held;
}
void Sounds::PauseMusic() {
    if (current && current->asPlayer) current->asPlayer->PauseSound(true);
}
void Sounds::ResumeMusic() {
    if (current && current->asPlayer) current->asPlayer->PauseSound(false);
}

void Sounds::SetMusicOn(bool on) {
    if (std::exchange(musicOn, on) == on || !current) return;
    if (on)
        current->PlayBgmSelected();
    else
        current->StopBgm();
}

bool Sounds::PlayBgm(int track) {
    if (bBgmFixed) return false;
    if (track == replacedTrack) track = replacingTrack;
    if (track == iSelectedBgm) return false;
    iSelectedBgm = track;
    PlayBgmSelected();
    return true;
}

void Sounds::PlayBgmSelected() {
    if (!musicOn || iSelectedBgm < 0 || !Audio::HasDevice()) return;
    const std::string key = Text::Format(Assets::PathBgmClip, DataHandler::GetBgmPath(iSelectedBgm));
    Audio::Ask(key, [track = iSelectedBgm](const std::shared_ptr<AudioClip>& clip) {
        // Somebody may have chosen another track meanwhile, or silence.
        if (!current || !musicOn || current->iSelectedBgm != track) return;
        current->asPlayer->SetClip(clip);
        current->asPlayer->Play();
    });
}

void Sounds::StopBgm() {
    asPlayer->SetClip(nullptr);
}

void Sounds::PlayInterface(SoundName a, SoundName b, SoundName c) {
    if (current && interfaceOn) current->PlaySfx(current->uiPlayer, {a, b, c});
}
void Sounds::PlayEffect(SoundName a, SoundName b, SoundName c) {
    if (current && effectsOn) current->PlaySfx(current->sfxPlayer, {a, b, c});
}

void Sounds::PlaySfx(const Channels& channels, const std::array<SoundName, 3>& sounds) {
    for (size_t i = 0; i < sounds.size(); ++i) {
        if (sounds[i] == SoundName::None || !channels[i]) continue;
        channels[i]->SetClip(Clip(sounds[i]));
        channels[i]->Play();
    }
}

void Sounds::PlayLoop(SoundName sound) {
    if (!current || !current->sfxPlayerLoop || !effectsOn) return;
    current->sfxPlayerLoop->SetClip(current->Clip(sound));
    current->sfxPlayerLoop->Play();
}
void Sounds::StopLoop() {
    if (current && current->sfxPlayerLoop) current->sfxPlayerLoop->Stop();
}

const std::shared_ptr<AudioClip>& Sounds::Clip(SoundName sound) {
    const auto row = static_cast<size_t>(sound);
    if (!sfx[row]) sfx[row] = Audio::Load(KeyOf(row));
    return sfx[row];
}
