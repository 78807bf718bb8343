/*
 * Measures loudness by sending stereo samples through filters that take away the low tones a
 * speaker can't play, then adding up the power of each moment. A tune is summed up by the mean of
 * its moments and an effect by the highest, so a short effect isn't judged by the silence around
 * it. Both go through the same measurement, once for each kind of speaker, and turn into decibels
 * at the end.
 */
#include "tools/sound_sheet/loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <vector>

#include "engine/audio/tone.h"

namespace {

constexpr float MomentSeconds = 0.3f;  // The time over which an ear adds up sound.
constexpr float GoodSpeakerCutoff = 60, SmallSpeakerCutoff = 400;  // Hertz.

// Weakens frequencies below `cutoff`, by 12 dB per octave.
class HighPass {
public:
    // A second-order Butterworth filter, which weakens the cutoff itself by 3 dB.
    explicit HighPass(float cutoff) {
        const float angularFrequency = 2 * std::numbers::pi_v<float> * cutoff / SoundRate;
        const float width = std::sin(angularFrequency) / std::numbers::sqrt2_v<float>;
        inputFactor_ = (1 + std::cos(angularFrequency)) / 2 / (1 + width);
        out1Factor_ = 2 * std::cos(angularFrequency) / (1 + width);
        out2Factor_ = (width - 1) / (1 + width);
    }
    // A constant input cancels out in in - 2 * in1_ + in2_. The object remembers two inputs and
    // outputs, so samples must come in order.
    float Next(float in) {
        const float out = inputFactor_ * (in - 2 * in1_ + in2_) + out1Factor_ * out1_ + out2Factor_ * out2_;
        in2_ = in1_, in1_ = in, out2_ = out1_, out1_ = out;
        return out;
    }

private:
    float inputFactor_, out1Factor_, out2Factor_;
    float in1_ = 0, in2_ = 0, out1_ = 0, out2_ = 0;
};

// Returns the mean power of each moment after the filters, which imitate a speaker.
std::vector<double> Power(std::span<const int16_t> samples, const std::vector<HighPass>& speaker) {
    constexpr auto moment = size_t(MomentSeconds * SoundRate);
    // The extra moment holds the incomplete rest and keeps the list from being empty, which both
    // summaries need.
    std::vector<double> power(samples.size() / 2 / moment + 1);
    for (size_t side : {0, 1}) {
        // Left and right samples alternate. Each side starts with fresh copies, as filters carry
        // their past.
        std::vector<HighPass> filters = speaker;
        for (size_t i = side; i < samples.size(); i += 2) {
            float level = float(samples[i]) / 32768;
            for (HighPass& filter : filters) level = filter.Next(level);
            power[i / 2 / moment] += double(level) * level / double(moment * 2);
        }
    }
    return power;
}

template <class Summarize>
Loudness Measure(std::span<const int16_t> samples, const Summarize& summarize) {
    const auto decibels = [&](const std::vector<HighPass>& speaker) {
        return float(10 * std::log10(summarize(Power(samples, speaker)) + 1e-12));  // Silence is -120 dB.
    };
    // Two filters in a row double the slope to 24 dB per octave.
    return {decibels({HighPass(GoodSpeakerCutoff)}),
            decibels({HighPass(SmallSpeakerCutoff), HighPass(SmallSpeakerCutoff)})};
}

}  // namespace

Loudness LoudnessOfTune(std::span<const int16_t> samples) {
    return Measure(samples, [](const std::vector<double>& power) {
        return std::accumulate(power.begin(), power.end(), 0.0) / double(power.size());
    });
}

Loudness LoudnessOfEffect(std::span<const int16_t> samples) {
    return Measure(samples, [](const std::vector<double>& power) { return std::ranges::max(power); });
}
