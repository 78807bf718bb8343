/*
 * Loads sounds together with their transposed variants and plays them on a fixed number of audio
 * sources. Load appends to a list and returns the index that Play needs, so a sound must be loaded
 * before it is played.
 */
#include "combat/sound_pool.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/audio/audio.h"
#include "engine/scene/world.h"

namespace {

// No variant is played twice in a row, and no melody can be recognized.
constexpr size_t VariantOrder[] = {0, 1, 2, 0, 2, 1, 2, 0, 1, 0, 2};

}  // namespace

SoundPool::SoundPool(Object& owner, size_t sourceCount) {
    while (sources_.size() < sourceCount) sources_.push_back({owner.Add<AudioSource>()});
}

SoundPool::Cue SoundPool::Load(std::string_view key, float minIntervalSeconds, float spread, float semitones,
                               bool isSpeech) {
    const std::shared_ptr<AudioClip> clip = Audio::Load(key);
    const auto variant = [&](float shift) {
        // A clip that isn't transposed is shared, not copied, and a missing clip stays null.
        return clip && shift != 0 ? Audio::Transposed(*clip, shift) : clip;
    };
    Sound& sound = sounds_.emplace_back(Sound{{variant(semitones)}, minIntervalSeconds, isSpeech});
    if (spread > 0)
        sound.variants.insert(sound.variants.end(),
                              {variant(semitones + spread), variant(semitones - spread)});
    return sounds_.size() - 1;
}

void SoundPool::Play(Cue cue, float volume) {
    Sound& sound = sounds_[cue];
    const double now = Time::RealSeconds();
    if (!(sound.isSpeech ? Sounds::voicesOn : Sounds::effectsOn) || now < sound.nextPlayTime) return;
    // Set only when the sound really plays, so skipped calls don't prolong the pause.
    sound.nextPlayTime = now + sound.minIntervalSeconds;

    auto source = std::ranges::find_if(sources_, [](const Source& each) { return !each.audio->IsPlaying(); });
    // None is idle, so the source that started earliest is taken over.
    if (source == sources_.end()) source = std::ranges::min_element(sources_, {}, &Source::startTime);
    source->startTime = now;
    // The order is made for three variants. With a single one, the last remainder is always 0.
    source->audio->SetClip(
        sound.variants[VariantOrder[sound.playCount++ % std::size(VariantOrder)] % sound.variants.size()]);
    source->audio->group = sound.isSpeech ? "Voice" : "Efc";
    source->audio->volume = volume;
    source->audio->Play();
}

void SoundPool::StopAll() {
    for (const Source& source : sources_) source.audio->Stop();
}
