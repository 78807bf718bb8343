/*
 * Plays music and short sounds through audio channels that it adds to one lasting object. The
 * static functions pass their calls to curMgr and do nothing much without it, apart from SetBgmOn,
 * which still notes the new setting. Music goes through PlayBgm, which picks the track, and
 * PlayBgmSelected, which loads it and starts it later. Short sounds take their clips from sfx,
 * which is filled early by Created or on demand by Clip.
 */
#include "assets/sound_mgr.h"

#include "assets/addressable_mgr.h"
#include "core/global.h"
#include "data/store/stages.h"
#include "engine/audio/audio.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(SoundMgr)

namespace {

// In the order of SoundName, whose value is the index. A name too few would leave a null pointer
// at the end, which KeyOf can't turn into a string.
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

SoundMgr::SoundMgr() {
    // The first manager claims the place. A later one finds it taken, and Created destroys its
    // object.
    if (!curMgr) curMgr = this;
}

SoundMgr::~SoundMgr() {
    // A surplus manager must not clear the pointer to the one that is in use.
    if (curMgr == this) curMgr = nullptr;
}

void SoundMgr::Created() {
    if (curMgr != this) {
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
        Audio::Ask(KeyOf(i), [self = Ref<SoundMgr>(this), i](const std::shared_ptr<AudioClip>& clip) {
            // The clip can arrive after the manager is gone, so the reference is checked first.
            if (self) self->sfx[i] = clip;
        });
}

bool SoundMgr::SPlayBgm(int track) {
    return curMgr && curMgr->PlayBgm(track);
}

bool SoundMgr::SChangeBgm() {
    if (!curMgr) return false;
    int next = curMgr->iSelectedBgm + 1;
    // After the last track it starts again at 1. From track 1 the next is 2: that is the number
    // saved, while PlayBgm plays 9 for it.
    if (!DataHandler::IsAvailBgm(next)) next = 1;
    Saves().Save(Global::ES3_Bgm, next);
    return curMgr->PlayBgm(next);
}

void SoundMgr::SSetBgmFixed(bool held) {
    if (curMgr) curMgr->bBgmFixed = held;
}
void SoundMgr::SPauseBgm() {
    if (curMgr && curMgr->asPlayer) curMgr->asPlayer->PauseSound(true);
}
void SoundMgr::SResumeBgm() {
    if (curMgr && curMgr->asPlayer) curMgr->asPlayer->PauseSound(false);
}

void SoundMgr::SetBgmOn(bool on) {
    // The new setting is stored even without a manager, and PlayBgmSelected reads it later.
    // Setting the same value again doesn't restart the music.
    if (std::exchange(BBgmOn, on) == on || !curMgr) return;
    if (on)
        curMgr->PlayBgmSelected();
    else
        curMgr->StopBgm();
}

bool SoundMgr::PlayBgm(int track) {
    if (bBgmFixed) return false;
    // Replaced before the comparison, so that asking for track 2 while 9 is selected changes
    // nothing.
    if (track == replacedTrack) track = replacingTrack;
    if (track == iSelectedBgm) return false;
    // The track is remembered even while music is off. The function then returns true although
    // nothing is heard, and SetBgmOn starts this track later.
    iSelectedBgm = track;
    PlayBgmSelected();
    return true;
}

void SoundMgr::PlayBgmSelected() {
    if (!BBgmOn || iSelectedBgm < 0 || !Audio::HasDevice()) return;
    const std::string key = Text::Format(AddressableMgr::PathBgmClip, DataHandler::GetBgmPath(iSelectedBgm));
    Audio::Ask(key, [track = iSelectedBgm](const std::shared_ptr<AudioClip>& clip) {
        // Somebody may have chosen another track meanwhile, or silence.
        if (!curMgr || !BBgmOn || curMgr->iSelectedBgm != track) return;
        curMgr->asPlayer->SetClip(clip);
        curMgr->asPlayer->Play();
    });
}

void SoundMgr::StopBgm() {
    // Only the clip goes; iSelectedBgm stays, so that SetBgmOn can bring the same track back.
    asPlayer->SetClip(nullptr);
}

void SoundMgr::PlaySfxUi(SoundName a, SoundName b, SoundName c) {
    if (curMgr && BUiOn) curMgr->PlaySfx(curMgr->uiPlayer, {a, b, c});
}
void SoundMgr::PlaySfxEfc(SoundName a, SoundName b, SoundName c) {
    if (curMgr && BEfcOn) curMgr->PlaySfx(curMgr->sfxPlayer, {a, b, c});
}

void SoundMgr::PlaySfx(const Channels& channels, const std::array<SoundName, 3>& sounds) {
    for (size_t i = 0; i < sounds.size(); ++i) {
        // Each position has its own channel, so None leaves the sound on that channel playing.
        if (sounds[i] == SoundName::None || !channels[i]) continue;
        channels[i]->SetClip(Clip(sounds[i]));
        channels[i]->Play();
    }
}

void SoundMgr::PlaySfxLoop(SoundName sound) {
    if (!curMgr || !curMgr->sfxPlayerLoop || !BEfcOn) return;
    curMgr->sfxPlayerLoop->SetClip(curMgr->Clip(sound));
    curMgr->sfxPlayerLoop->Play();
}
void SoundMgr::StopSfxLoop() {
    if (curMgr && curMgr->sfxPlayerLoop) curMgr->sfxPlayerLoop->Stop();
}

// The value of the sound is used as an index, so it must be below Count. A clip that is still
// null, because its early request hasn't been answered, is loaded here and kept.
const std::shared_ptr<AudioClip>& SoundMgr::Clip(SoundName sound) {
    const auto row = static_cast<size_t>(sound);
    if (!sfx[row]) sfx[row] = Audio::Load(KeyOf(row));
    return sfx[row];
}
