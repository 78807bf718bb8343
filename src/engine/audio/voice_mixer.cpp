/*
 * Adds up the playing voices, block by block, and limits the sum to 16 bits. Play registers the
 * address of a voice, and Stop or the end of its clip removes it, so the voice has to stay in
 * place until then. Mix and Skip both move time on through AdvanceVoice, with and without output.
 * Play, Stop and SetPaused put the sound they interrupt into `fadeOuts_`, from which Mix takes it.
 * The helpers expect the caller to hold the mutex.
 */
#include "engine/audio/voice_mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/tone.h"

bool VoiceMixer::HasVoice(const Voice& voice) const {
    // Compares addresses, not contents, so two voices with the same clip are separate.
    return std::find(voices_.begin(), voices_.end(), &voice) != voices_.end();
}

void VoiceMixer::Play(Voice& voice, const Voice& settings) {
    std::lock_guard lock(mutex_);
    const bool wasPlaying = HasVoice(voice);
    // Uses the old clip and position, which the next line overwrites.
    if (wasPlaying) AddFadeOut(voice, ShortFadeFrames);
    voice = settings;
    // A loop fades in even from its first frame, while another clip does so only from a later one,
    // which keeps its attack sharp.
    voice.remainingFadeInFrames = voice.frameIndex > 0 || voice.loop ? ShortFadeFrames : 0;
    if (!wasPlaying && voice.clip && voice.clip->FrameCount() > 0) voices_.push_back(&voice);
}

void VoiceMixer::Stop(Voice& voice, size_t fadeFrames) {
    std::lock_guard lock(mutex_);
    // A voice that has ended or was already stopped isn't in the list and adds no second fade.
    if (std::erase(voices_, &voice) > 0) AddFadeOut(voice, fadeFrames);
}

void VoiceMixer::SetPaused(Voice& voice, bool paused) {
    std::lock_guard lock(mutex_);
    if (voice.paused == paused) return;
    // A paused voice doesn't advance, so the fade has to be computed while it still counts as
    // playing.
    if (paused && HasVoice(voice)) AddFadeOut(voice, ShortFadeFrames);
    voice.paused = paused;
    voice.remainingFadeInFrames = ShortFadeFrames;
}

bool VoiceMixer::IsPlaying(const Voice& voice) {
    std::lock_guard lock(mutex_);
    return HasVoice(voice) && !voice.paused;
}

size_t VoiceMixer::FrameIndex(const Voice& voice) {
    std::lock_guard lock(mutex_);
    return voice.frameIndex;
}

void VoiceMixer::SetVolume(size_t groupIndex, float volume) {
    std::lock_guard lock(mutex_);
    if (groupIndex >= groups_.size()) {
        groups_.resize(groupIndex + 1);
        groups_[groupIndex].volume = volume;
    }
    groups_[groupIndex].targetVolume = volume;
}

// Takes the voice by value: the copy runs ahead by `frames`, while the original stays where it
// was. Overlapping fades are summed, and the buffer only grows if this one is longer than what is
// left.
void VoiceMixer::AddFadeOut(Voice voice, size_t frames) {
    fadeOuts_.resize(std::max(fadeOuts_.size(), frames * 2));
    const float volume = voice.volume * GroupOf(voice.groupIndex).volume;
    AdvanceVoice(voice, frames, [&](size_t clipFrame, size_t outputFrame, size_t count) {
        const int16_t* samples = voice.clip->samples.data() + clipFrame * 2;
        for (size_t i = 0; i < count * 2; ++i) {
            const float fade = 1 - float(outputFrame + i / 2) / float(frames);
            fadeOuts_[outputFrame * 2 + i] += float(samples[i]) * volume * fade;
        }
    });
}

void VoiceMixer::AdvanceFadeOuts(size_t frames) {
    fadeOuts_.erase(fadeOuts_.begin(),
                    fadeOuts_.begin() + std::ptrdiff_t(std::min(frames * 2, fadeOuts_.size())));
}

template <class Use>
bool VoiceMixer::AdvanceVoice(Voice& voice, size_t frames, const Use& use) {
    if (voice.paused) return true;
    size_t outputFrame = 0;
    while (outputFrame < frames) {
        // Takes what fits into the block or what is left of the clip. At frame 900 of a looping
        // clip of 1000, a block of 256 takes 100 frames and then 156 from the start.
        const size_t count = std::min(frames - outputFrame, voice.clip->FrameCount() - voice.frameIndex);
        use(voice.frameIndex, outputFrame, count);
        outputFrame += count;
        voice.frameIndex += count;
        if (voice.frameIndex < voice.clip->FrameCount()) break;
        // Tells the caller to remove the voice.
        if (!voice.loop) return false;
        voice.frameIndex = 0;
    }
    return true;
}

void VoiceMixer::Mix(int16_t* out, size_t frames) {
    std::lock_guard lock(mutex_);
    sum_.assign(frames * 2, 0);
    std::copy_n(fadeOuts_.begin(), std::min(fadeOuts_.size(), sum_.size()), sum_.begin());
    AdvanceFadeOuts(frames);
    std::erase_if(voices_, [&](Voice* voice) {
        const Group group = GroupOf(voice->groupIndex);
        // From 1 to 0.5 in a block of 500 frames, the volume falls by 0.001 per frame.
        const float volumeStep = (group.targetVolume - group.volume) / float(frames);
        return !AdvanceVoice(*voice, frames, [&](size_t clipFrame, size_t outputFrame, size_t count) {
            const int16_t* samples = voice->clip->samples.data() + clipFrame * 2;
            for (size_t i = 0; i < count; ++i) {
                float volume = voice->volume * (group.volume + volumeStep * float(outputFrame + i));
                if (voice->remainingFadeInFrames > 0)
                    volume *= 1 - float(voice->remainingFadeInFrames--) / ShortFadeFrames;
                sum_[(outputFrame + i) * 2] += float(samples[i * 2]) * volume;
                sum_[(outputFrame + i) * 2 + 1] += float(samples[i * 2 + 1]) * volume;
            }
        });
    });
    // Voices of the same group share the slide, so it ends only after all of them are mixed.
    for (Group& group : groups_) group.volume = group.targetVolume;
    float peak = 1;
    for (float sample : sum_) peak = std::max(peak, std::abs(sample));
    // Reduces the volume at once if the sum is too loud, and raises it slowly, to avoid distortion.
    gain_ = std::min({1.f, gain_ + float(frames) / SoundRate, 32700 / peak});
    // The gain keeps the loudest sample near 32700 at most, so the conversion can't overflow.
    std::transform(sum_.begin(), sum_.end(), out, [&](float sample) { return int16_t(sample * gain_); });
}

void VoiceMixer::Skip(size_t frames) {
    std::lock_guard lock(mutex_);
    AdvanceFadeOuts(frames);
    // Without output there is nothing to slide, so the volumes change at once.
    for (Group& group : groups_) group.volume = group.targetVolume;
    std::erase_if(voices_,
                  [&](Voice* voice) { return !AdvanceVoice(*voice, frames, [](size_t, size_t, size_t) {}); });
}
