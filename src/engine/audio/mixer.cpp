#include "engine/audio/mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/tone.h"

bool VoiceMixer::Has(const Voice& voice) const {
    return std::find(voices_.begin(), voices_.end(), &voice) != voices_.end();
}

void VoiceMixer::Play(Voice& voice, const Voice& from) {
    std::lock_guard lock(mutex_);
    const bool plays = Has(voice);
    if (plays) KeepRest(voice, Short);
    voice = from;
    voice.rise = voice.at > 0 ? Short : 0;
    if (!plays && voice.clip && voice.clip->Frames() > 0) voices_.push_back(&voice);
}

void VoiceMixer::Stop(Voice& voice, size_t fade) {
    std::lock_guard lock(mutex_);
    if (std::erase(voices_, &voice) > 0) KeepRest(voice, fade);
}

void VoiceMixer::Pause(Voice& voice, bool paused) {
    std::lock_guard lock(mutex_);
    if (voice.paused == paused) return;
    if (paused && Has(voice)) KeepRest(voice, Short);
    voice.paused = paused;
    voice.rise = Short;
}

bool VoiceMixer::Playing(const Voice& voice) {
    std::lock_guard lock(mutex_);
    return Has(voice) && !voice.paused;
}

size_t VoiceMixer::Position(const Voice& voice) {
    std::lock_guard lock(mutex_);
    return voice.at;
}

void VoiceMixer::SetVolume(size_t group, float factor) {
    std::lock_guard lock(mutex_);
    if (group >= groups_.size()) {
        groups_.resize(group + 1);
        groups_[group].volume = factor;
    }
    groups_[group].wanted = factor;
}

void VoiceMixer::KeepRest(Voice voice, size_t frames) {
    if (voice.delay > 0) return;
    rest_.resize(std::max(rest_.size(), frames * 2));
    const float volume = voice.volume * GroupOf(voice.group).volume;
    Move(voice, frames, [&](size_t from, size_t to, size_t count) {
        const int16_t* samples = voice.clip->samples.data() + from * 2;
        for (size_t i = 0; i < count * 2; ++i) {
            const float left = 1 - float(to + i / 2) / float(frames);
            rest_[to * 2 + i] += float(samples[i]) * volume * left;
        }
    });
}

void VoiceMixer::DropRest(size_t frames) {
    rest_.erase(rest_.begin(), rest_.begin() + std::ptrdiff_t(std::min(frames * 2, rest_.size())));
}

template <class Use>
bool VoiceMixer::Move(Voice& voice, size_t frames, const Use& use) {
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

void VoiceMixer::Mix(int16_t* out, size_t frames) {
    std::lock_guard lock(mutex_);
    sum_.assign(frames * 2, 0);
    std::copy_n(rest_.begin(), std::min(rest_.size(), sum_.size()), sum_.begin());
    DropRest(frames);
    std::erase_if(voices_, [&](Voice* voice) {
        const Group group = GroupOf(voice->group);
        const float step = (group.wanted - group.volume) / float(frames);
        return !Move(*voice, frames, [&](size_t from, size_t to, size_t count) {
            const int16_t* samples = voice->clip->samples.data() + from * 2;
            for (size_t i = 0; i < count; ++i) {
                float volume = voice->volume * (group.volume + step * float(to + i));
                if (voice->rise > 0) volume *= 1 - float(voice->rise--) / Short;
                sum_[(to + i) * 2] += float(samples[i * 2]) * volume;
                sum_[(to + i) * 2 + 1] += float(samples[i * 2 + 1]) * volume;
            }
        });
    });
    for (Group& group : groups_) group.volume = group.wanted;
    float peak = 1;
    for (float sample : sum_) peak = std::max(peak, std::abs(sample));
    // Turns the volume down at once if the sum is too loud, and up again slowly, so that it never crackles.
    gain_ = std::min({1.f, gain_ + float(frames) / SoundRate, 32700 / peak});
    std::transform(sum_.begin(), sum_.end(), out, [&](float sample) { return int16_t(sample * gain_); });
}

void VoiceMixer::Skip(size_t frames) {
    std::lock_guard lock(mutex_);
    DropRest(frames);
    for (Group& group : groups_) group.volume = group.wanted;
    std::erase_if(voices_,
                  [&](Voice* voice) { return !Move(*voice, frames, [](size_t, size_t, size_t) {}); });
}
