/*
 * Renders sound descriptions to samples and plays them through one mixer that all sources share. A
 * clip goes from Load or LoadAsync to an AudioSource, which starts it as a voice of the mixer.
 * With a device, SDL's callback pulls the mixed samples; without one, the mixer is moved on by the
 * clock whenever a source uses it. Playback positions and ends of sounds therefore work in silence
 * too.
 */
#include "engine/audio/audio.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "engine/audio/synth.h"
#include "engine/audio/tone.h"
#include "engine/audio/voice_mixer.h"
#include "engine/background_tasks.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace {

VoiceMixer mixer;
SDL_AudioDeviceID device = 0;
bool hasDevice = false;    // Stays true while a lost device can't be opened again.
double nextOpeningAt = 0;  // The real time at which a lost device is opened again.
std::string folder = "content/sound";
std::vector<std::string> groups;  // The mixer uses their indices.
// Holds no clip alive. When its last user lets it go, the next Load renders it again.
std::map<std::string, std::weak_ptr<AudioClip>, std::less<>> clips;
double mixedUntil = 0;  // The real time up to which the mixer has advanced without a device.

// Adds an unknown name. Groups are never removed or reordered, so an index stays valid.
size_t GroupIndex(std::string_view name) {
    const auto found = std::find(groups.begin(), groups.end(), name);
    if (found != groups.end()) return size_t(found - groups.begin());
    groups.emplace_back(name);
    return groups.size() - 1;
}

// Without a device nothing calls VoiceMixer::Mix, so this advances the mixer to the current time.
VoiceMixer& UpdatedMixer() {
    const double now = Time::RealSeconds();
    if (!device && now > mixedUntil) mixer.Skip(size_t((now - mixedUntil) * SoundRate));
    // Also set while a device plays, so that the time before its loss isn't skipped as a whole
    // later.
    mixedUntil = now;
    return mixer;
}

std::string PathOf(std::string_view key) {
    return folder + "/" + std::string(key) + ".xml";
}

// On failure it returns no samples. It doesn't touch `clips`, because LoadAsync runs it as
// background work.
std::vector<int16_t> Render(const std::string& key, std::string& error) {
    if (!Files::IsSafeName(key)) {
        error = "\"" + key + "\" is no name of a sound";
        return {};
    }
    return key.starts_with("bgm/") ? Synth::RenderTune(PathOf(key), folder + "/instruments.xml", error)
                                   : Synth::RenderEffect(PathOf(key), error);
}

std::shared_ptr<AudioClip> FindLoaded(std::string_view key) {
    const auto found = clips.find(key);
    return found == clips.end() ? nullptr : found->second.lock();
}

// Returns null if there are no samples. If the same key was rendered twice, the later clip
// replaces the earlier one here, which lives on with its users.
std::shared_ptr<AudioClip> StoreClip(const std::string& key, std::vector<int16_t> samples,
                                     const std::string& error) {
    if (samples.empty()) {
        if (!error.empty()) Log::WriteOnce(LogLevel::Error, "{}", error);
        return nullptr;
    }
    auto clip = std::make_shared<AudioClip>(AudioClip{std::move(samples)});
    clips[key] = clip;
    return clip;
}

// SDL calls this from its audio thread. A buffer of 4096 bytes holds 1024 frames of 4 bytes.
void FillDeviceBuffer(void*, Uint8* out, int bytes) {
    constexpr size_t frameBytes = 2 * sizeof(int16_t);  // Left and right.
    mixer.Mix(reinterpret_cast<int16_t*>(out), size_t(bytes) / frameBytes);
}

void OpenDevice() {
    SDL_AudioSpec spec{};
    spec.freq = SoundRate;
    spec.format = AUDIO_S16SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.callback = FillDeviceBuffer;
    // Opens a device only if one is listed, because the system's sound library prints many errors if there is
    // none.
    if (SDL_GetNumAudioDevices(0) != 0) device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    // SDL opens devices paused.
    if (device) SDL_PauseAudioDevice(device, 0);
}

// Setting `device` to 0 makes UpdatedMixer advance the mixer by the clock from now on.
void CloseDevice() {
    if (device) SDL_CloseAudioDevice(device);
    device = 0;
}

}  // namespace

// Can be called again to change the folder or device. The folder is set in any case, because clips
// can be loaded without a device.
void Audio::Open(std::string soundFolder, bool useDevice) {
    Close();
    folder = std::move(soundFolder);
    if (!useDevice) return;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) OpenDevice();
    hasDevice = device != 0;
    if (!hasDevice) Log::Warning("There is no sound device, the game stays silent.");
}

void Audio::Close() {
    CloseDevice();
    hasDevice = false;
}

// Needs regular calls. After a failed attempt `device` is 0, which SDL also reports as stopped, so
// the attempts go on every 3 seconds. If Open found no device, none is tried.
void Audio::ReopenLostDevice() {
    constexpr double secondsBetweenAttempts = 3;
    if (!hasDevice || SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return;
    if (Time::RealSeconds() < nextOpeningAt) return;
    nextOpeningAt = Time::RealSeconds() + secondsBetweenAttempts;
    CloseDevice();
    OpenDevice();
}

std::shared_ptr<AudioClip> Audio::Load(std::string_view key) {
    if (auto loaded = FindLoaded(key)) return loaded;
    std::string error;
    const std::string name(key);
    std::vector<int16_t> samples = Render(name, error);
    return StoreClip(name, std::move(samples), error);
}

void Audio::LoadAsync(std::string key, std::function<void(std::shared_ptr<AudioClip>)> done) {
    struct Work {
        std::string key, error;
        std::vector<int16_t> samples;
        std::shared_ptr<AudioClip> loaded;
    };
    auto work = std::make_shared<Work>();
    // Looked up before the key is moved away. The pointer keeps a loaded clip alive until `done`
    // gets it.
    work->loaded = FindLoaded(key);
    work->key = std::move(key);
    BackgroundTasks::Run(
        [work] {
            if (!work->loaded) work->samples = Render(work->key, work->error);
        },
        [work, done = std::move(done)] {
            done(work->loaded ? work->loaded : StoreClip(work->key, std::move(work->samples), work->error));
        });
}

// Plays the clip faster or slower, which also changes its length: 12 semitones give speed 2 and
// half the frames, -12 give speed 0.5. Values between two frames are interpolated linearly.
std::shared_ptr<AudioClip> Audio::Transposed(const AudioClip& clip, float semitones) {
    const double speed = std::exp2(semitones / 12);
    auto transposed = std::make_shared<AudioClip>();
    // The limit keeps the following frame in range. Of 4 frames, speed 2 reads 0 and 2.
    for (double frame = 0; frame + 1 < double(clip.FrameCount()); frame += speed)
        for (size_t channel : {0, 1}) {
            const size_t index = size_t(frame) * 2 + channel;
            const double sample =
                std::lerp(clip.samples[index], clip.samples[index + 2], frame - std::floor(frame));
            transposed->samples.push_back(int16_t(sample));
        }
    return transposed;
}

bool Audio::Has(std::string_view key) {
    return Files::IsSafeName(key) && Files::Exists(PathOf(key));
}

bool Audio::HasDevice() {
    return hasDevice;
}

void Audio::SetVolume(std::string_view group, float decibels) {
    // -20 decibels give a factor of 0.1. Minus infinity mutes the group.
    mixer.SetVolume(GroupIndex(group), std::isfinite(decibels) ? std::pow(10.f, decibels / 20) : 0);
}

AudioSource::AudioSource() : voice_(std::make_unique<Voice>()) {}

// The mixer has a reference to the voice, so it must be stopped before `voice_` is freed.
AudioSource::~AudioSource() {
    mixer.Stop(*voice_);
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
    // Comes first because the mixer was given only a plain pointer to the old clip.
    Stop();
    clip_ = std::move(clip);
}

void AudioSource::Play() {
    PlayFrom(0);
}

// A start after the end wraps around: second 5 of a clip of 2 seconds is second 1. Group, volume
// and loop are passed on as they are at this moment.
void AudioSource::PlayFrom(float seconds) {
    if (!clip_ || clip_->FrameCount() == 0) return;
    const size_t frameIndex = size_t(std::max(seconds, 0.f) * SoundRate) % clip_->FrameCount();
    UpdatedMixer().Play(*voice_, {.clip = clip_.get(),
                                  .frameIndex = frameIndex,
                                  .groupIndex = GroupIndex(group),
                                  .volume = volume,
                                  .loop = loop});
}

float AudioSource::PlaybackSeconds() const {
    return float(UpdatedMixer().FrameIndex(*voice_)) / SoundRate;
}

void AudioSource::SetPaused(bool paused) {
    // Brings the mixer up to date first, so that the time until now counts with the old state.
    UpdatedMixer().SetPaused(*voice_, paused);
}

void AudioSource::Stop(float fadeSeconds) {
    // Even without a fade time the voice fades out over ShortFadeFrames, because an abrupt end
    // would click.
    UpdatedMixer().Stop(*voice_, std::max(VoiceMixer::ShortFadeFrames, size_t(fadeSeconds * SoundRate)));
}

bool AudioSource::IsPlaying() const {
    return UpdatedMixer().IsPlaying(*voice_);
}

void AudioSource::Hidden() {
    Stop();
}
