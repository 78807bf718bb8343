#include "combat/sound_pool.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/audio/audio.h"
#include "engine/scene/world.h"

namespace {

// No variant is played twice in a row, and no melody can be recognized.
constexpr size_t VariantOrder[] = {0, 1, 2, 0, 2, 1, 2, 0, 1, 0, 2};

}  // namespace

SoundPool::SoundPool(Object& owner, size_t voices) {
    while (voices_.size() < voices) voices_.push_back({owner.Add<AudioSource>()});
}

SoundPool::Cue SoundPool::Load(std::string_view key, float intervalSeconds, float spread, float semitones,
                               bool isSpeech) {
    const std::shared_ptr<AudioClip> clip = Audio::Load(key);
    const auto variant = [&](float shift) {
        return clip && shift != 0 ? Audio::Transposed(*clip, shift) : clip;
    };
    Sound& sound = sounds_.emplace_back(Sound{{variant(semitones)}, intervalSeconds, isSpeech});
    if (spread > 0)
        sound.variants.insert(sound.variants.end(),
                              {variant(semitones + spread), variant(semitones - spread)});
    return sounds_.size() - 1;
}

void SoundPool::Play(Cue cue, float volume) {
    Sound& sound = sounds_[cue];
    const double now = Time::RealSeconds();
    if (!(sound.isSpeech ? Sounds::voicesOn : Sounds::effectsOn) || now < sound.nextPlayTime) return;
    sound.nextPlayTime = now + sound.intervalSeconds;

    auto voice = std::ranges::find_if(voices_, [](const Voice& each) { return !each.source->IsPlaying(); });
    if (voice == voices_.end()) voice = std::ranges::min_element(voices_, {}, &Voice::startTime);
    voice->startTime = now;
    voice->source->SetClip(
        sound.variants[VariantOrder[sound.playCount++ % std::size(VariantOrder)] % sound.variants.size()]);
    voice->source->group = sound.isSpeech ? "Voice" : "Efc";
    voice->source->volume = volume;
    voice->source->Play();
}

void SoundPool::StopAll() {
    for (const Voice& voice : voices_) voice.source->Stop();
}
