#include "engine/audio/mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/tone.h"

void Mixer::Play(Voice& voice, const Voice& from) {
    std::lock_guard lock(mutex_);
    voice = from;
    const bool plays = std::find(voices_.begin(), voices_.end(), &voice) != voices_.end();
    if (!plays && voice.clip && voice.clip->Frames() > 0) voices_.push_back(&voice);
}

void Mixer::Stop(Voice& voice) {
    std::lock_guard lock(mutex_);
    std::erase(voices_, &voice);
}

void Mixer::Pause(Voice& voice, bool paused) {
    std::lock_guard lock(mutex_);
    voice.paused = paused;
}

bool Mixer::Playing(const Voice& voice) {
    std::lock_guard lock(mutex_);
    return std::find(voices_.begin(), voices_.end(), &voice) != voices_.end() && !voice.paused;
}

void Mixer::SetVolume(size_t group, float factor) {
    std::lock_guard lock(mutex_);
    if (group >= volumes_.size()) volumes_.resize(group + 1, 1);
    volumes_[group] = factor;
}

template <class Use>
bool Mixer::Move(Voice& voice, size_t frames, const Use& use) {
    if (voice.paused) return true;
    size_t done = std::min(voice.delay, frames);
    voice.delay -= done;
    while (done < frames) {
        const size_t count = std::min(frames - done, voice.clip->Frames() - voice.at);
        use(voice.at, done, count);
        done += count;
        voice.at += count;
        if (voice.at < voice.clip->Frames()) break;
        if (!voice.loop) return false;
        voice.at = 0;
    }
    return true;
}

void Mixer::Mix(int16_t* out, size_t frames) {
    std::lock_guard lock(mutex_);
    sum_.assign(frames * 2, 0);
    std::erase_if(voices_, [&](Voice* voice) {
        const float volume = voice->volume * Factor(voice->group);
        return !Move(*voice, frames, [&](size_t from, size_t to, size_t count) {
            const int16_t* samples = voice->clip->samples.data() + from * 2;
            for (size_t i = 0; i < count * 2; ++i) sum_[to * 2 + i] += float(samples[i]) * volume;
        });
    });
    float peak = 1;
    for (float sample : sum_) peak = std::max(peak, std::abs(sample));
    // Too much at once is turned down right away and comes back slowly, instead of crackling.
    gain_ = std::min({1.f, gain_ + float(frames) / SoundRate, 32700 / peak});
    std::transform(sum_.begin(), sum_.end(), out, [&](float sample) { return int16_t(sample * gain_); });
}

void Mixer::Skip(size_t frames) {
    std::lock_guard lock(mutex_);
    std::erase_if(voices_,
                  [&](Voice* voice) { return !Move(*voice, frames, [](size_t, size_t, size_t) {}); });
}
