/*
 * Mixes the playing voices into blocks of 16-bit stereo samples. `voices_` points to voices that
 * belong to the callers, so a voice must be stopped or have ended before it is destroyed. Mix, or
 * Skip when there is no output, moves the voices on and removes those that have ended. What is cut
 * leaves a fading rest in `rest_`, which the next blocks add. The public methods lock the mutex,
 * and the private helpers rely on that, because it can't be locked twice.
 */
#include "engine/audio/mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/tone.h"

bool VoiceMixer::Has(const Voice& voice) const {
    return std::find(voices_.begin(), voices_.end(), &voice) != voices_.end();
}

void VoiceMixer::Play(Voice& voice, const Voice& settings) {
    std::lock_guard lock(mutex_);
    const bool wasPlaying = Has(voice);
    // The rest has to be taken before the assignment replaces the old clip and position. The
    // address stays in the list, so it isn't added again below.
    if (wasPlaying) KeepRest(voice, Short);
    voice = settings;
    voice.rise = voice.at > 0 ? Short : 0;
    if (!wasPlaying && voice.clip && voice.clip->Frames() > 0) voices_.push_back(&voice);
}

void VoiceMixer::Stop(Voice& voice, size_t fadeFrames) {
    std::lock_guard lock(mutex_);
    if (std::erase(voices_, &voice) > 0) KeepRest(voice, fadeFrames);
}

void VoiceMixer::Pause(Voice& voice, bool paused) {
    std::lock_guard lock(mutex_);
    if (voice.paused == paused) return;
    // Comes before `paused` is set, because Move does nothing for a paused voice.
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

void VoiceMixer::SetVolume(size_t groupIndex, float volume) {
    std::lock_guard lock(mutex_);
    if (groupIndex >= groups_.size()) {
        // A new group starts at its volume without a slide. Groups with a lower index that are
        // created along with it get 1.
        groups_.resize(groupIndex + 1);
        groups_[groupIndex].volume = volume;
    }
    groups_[groupIndex].wanted = volume;
}

// Works on a copy, so the voice keeps its place and can go on from there after a pause. `rest_`
// begins at the next frame to be mixed, and several rests add up in it. With 220 frames, the
// factor falls from 1 to 0.5 at frame 110.
void VoiceMixer::KeepRest(Voice voice, size_t frames) {
    if (voice.delay > 0) return;
    rest_.resize(std::max(rest_.size(), frames * 2));
    const float volume = voice.volume * GroupOf(voice.group).volume;
    Move(voice, frames, [&](size_t clipFrame, size_t outputFrame, size_t count) {
        const int16_t* samples = voice.clip->samples.data() + clipFrame * 2;
        for (size_t i = 0; i < count * 2; ++i) {
            const float fade = 1 - float(outputFrame + i / 2) / float(frames);
            rest_[outputFrame * 2 + i] += float(samples[i]) * volume * fade;
        }
    });
}

void VoiceMixer::DropRest(size_t frames) {
    rest_.erase(rest_.begin(), rest_.begin() + std::ptrdiff_t(std::min(frames * 2, rest_.size())));
}

template <class Use>
bool VoiceMixer::Move(Voice& voice, size_t frames, const Use& use) {
    if (voice.paused) return true;
    // With a delay of 300 and a block of 512 frames, the clip starts at output frame 300 and fills
    // the other 212.
    size_t outputFrame = std::min(voice.delay, frames);
    voice.delay -= outputFrame;
    while (outputFrame < frames) {
        const size_t count = std::min(frames - outputFrame, voice.clip->Frames() - voice.at);
        use(voice.at, outputFrame, count);
        outputFrame += count;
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
        const float volumeStep = (group.wanted - group.volume) / float(frames);
        return !Move(*voice, frames, [&](size_t clipFrame, size_t outputFrame, size_t count) {
            const int16_t* samples = voice->clip->samples.data() + clipFrame * 2;
            for (size_t i = 0; i < count; ++i) {
                float volume = voice->volume * (group.volume + volumeStep * float(outputFrame + i));
                if (voice->rise > 0) volume *= 1 - float(voice->rise--) / Short;
                sum_[(outputFrame + i) * 2] += float(samples[i * 2]) * volume;
                sum_[(outputFrame + i) * 2 + 1] += float(samples[i * 2 + 1]) * volume;
            }
        });
    });
    // Has to wait until here, since each voice above slides from the old volume.
    for (Group& group : groups_) group.volume = group.wanted;
    // Starting at 1 avoids a division by 0 in silence. A peak of 65400 leads to a gain of 0.5.
    float peak = 1;
    for (float sample : sum_) peak = std::max(peak, std::abs(sample));
    // Reduces the volume at once if the sum is too loud, and raises it slowly, to avoid distortion.
    gain_ = std::min({1.f, gain_ + float(frames) / SoundRate, 32700 / peak});
    std::transform(sum_.begin(), sum_.end(), out, [&](float sample) { return int16_t(sample * gain_); });
}

void VoiceMixer::Skip(size_t frames) {
    std::lock_guard lock(mutex_);
    // Time passes as in Mix, but fade-ins aren't counted down.
    DropRest(frames);
    for (Group& group : groups_) group.volume = group.wanted;
    std::erase_if(voices_,
                  [&](Voice* voice) { return !Move(*voice, frames, [](size_t, size_t, size_t) {}); });
}
