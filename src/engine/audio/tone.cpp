/*
 * Computes the sound of single tones. Tone::Read fills a tone from XML and checks it, and
 * SoundBuffer::AddTone adds it to the samples, using wave tables that are built once, on first
 * use, or noise. Pitch, filter and strength are worked out per block, and the strength slides
 * between blocks. When the tones are in place, AddEcho extends the buffer, Peak measures it, and
 * AddToLoop converts it to 16 bits.
 */
#include "engine/audio/tone.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
// The top 11 bits of the 32-bit phase select one of 2048 entries.
constexpr int TableBits = 11;
constexpr size_t TableSize = 1 << TableBits;

// One period of a wave. It has only overtones that the sample rate can represent, and few enough to sound
// soft.
using WaveTable = std::array<float, TableSize + 1>;
// The first table serves notes up to 55 Hertz, each further one the next octave, and the last one
// everything from 7040 Hertz.
constexpr int OctaveCount = 9;
constexpr float LowestOctaveEnd = 55;  // Hertz. Lower notes use the first table.

struct Wave {
    std::string_view name;
    float (*overtoneStrength)(int n);           // n counts from 1, the fundamental.
    std::array<WaveTable, OctaveCount> tables;  // From low to high notes.
};

std::array<Wave, 5>& Waves() {
    static std::array<Wave, 5> waves = [] {
        std::array<Wave, 5> made{{
            {"sine", [](int n) { return n == 1 ? 1.f : 0.f; }, {}},
            {"triangle",
             [](int n) { return n % 4 == 1   ? 1.f / float(n * n)
                                : n % 4 == 3 ? -1.f / float(n * n)
                                             : 0; },
             {}},
            {"square", [](int n) { return n % 2 == 1 ? 0.8f / float(n) : 0.f; }, {}},
            {"pulse", [](int n) { return 0.9f * std::sin(Pi * float(n) / 4) / float(n); }, {}},
            {"saw", [](int n) { return 0.6f / float(n); }, {}},
        }};
        std::array<float, TableSize> sine;
        // The n-th overtone is read from this one period by taking every n-th entry and wrapping
        // around.
        for (size_t i = 0; i < TableSize; ++i) sine[i] = std::sin(2 * Pi * float(i) / TableSize);
        for (Wave& wave : made) {
            for (int octave = 0; octave < OctaveCount; ++octave) {
                WaveTable& table = wave.tables[size_t(octave)];
                constexpr float maxHertz = 16000;
                // Counts from the highest note of the octave. The table for 440 to 880 Hertz gets
                // 18 overtones, the highest at 15840 Hertz. The lowest tables stop at 40, and the
                // last one has only the fundamental.
                const int maxOvertone =
                    std::clamp(int(maxHertz / (LowestOctaveEnd * std::exp2(float(octave)))), 1, 40);
                for (int n = 1; n <= maxOvertone; ++n) {
                    const float strength = wave.overtoneStrength(n);
                    if (strength == 0) continue;
                    for (size_t i = 0; i < TableSize; ++i)
                        table[i] += strength * sine[i * size_t(n) % TableSize];
                }
                // Repeats the first entry, so that interpolation after the last one needs no
                // wrapping.
                table[TableSize] = table[0];
            }
        }
        return made;
    }();
    return waves;
}

// Returns null for "noise" too, which has no table.
const Wave* FindWave(std::string_view name) {
    for (const Wave& wave : Waves())
        if (wave.name == name) return &wave;
    return nullptr;
}

// Gives the same noise each time.
struct Noise {
    // Must not be 0, because the shifts below would then give 0 forever.
    uint32_t state = 0x9E3779B9;
    float Next() {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return float(int32_t(state)) / 2147483648.f;
    }
};

// Slides from one end of the range to the other by equal factors, because that is how pitch is heard.
float ValueAt(const FloatRange& range, float fraction) {
    // The logarithm needs positive values. If one end is 0 or less, the first value holds
    // throughout.
    if (range.from <= 0 || range.to <= 0 || range.from == range.to) return range.from;
    // Halfway from 200 to 800 is 400. After the fraction has passed 1, as in the release, the end
    // value stays.
    return range.from * std::exp2(std::log2(range.to / range.from) * std::min(fraction, 1.f));
}

}  // namespace

float NotePitch(std::string_view note) {
    constexpr std::string_view letters = "C D EF G A B";  // The index is the distance from C in semitones.
    const size_t letter = note.empty() ? std::string_view::npos : letters.find(note[0]);
    // The gaps in `letters` stand for the black keys, so a space would be found there.
    if (letter == std::string_view::npos || note[0] == ' ') return 0;
    int semitonesFromC = int(letter);
    note.remove_prefix(1);
    if (note.starts_with('#')) ++semitonesFromC;
    if (note.starts_with('b')) --semitonesFromC;
    if (note.starts_with('#') || note.starts_with('b')) note.remove_prefix(1);
    // Exactly one digit must be left, so "C" and "C10" aren't notes.
    if (note.size() != 1 || note[0] < '0' || note[0] > '8') return 0;
    constexpr float pitchOfA4 = 440;
    constexpr int semitonesFromCToA = 9;
    // For "F#4", 6 - 9 gives 3 semitones below A4, which is about 370 Hertz.
    return pitchOfA4 * std::exp2(float(semitonesFromC - semitonesFromCToA + (note[0] - '4') * 12) / 12);
}

void Tone::Read(XmlFile& file, pugi::xml_node node) {
    using Field = std::variant<std::string Tone::*, float Tone::*, FloatRange Tone::*, Vec2 Tone::*,
                               std::vector<std::string> Tone::*>;
    // Maps each attribute to the member that takes its value. The type of the member selects the
    // alternative of the variant.
    static const std::vector<std::pair<std::string_view, Field>> fields{{"wave", &Tone::wave},
                                                                        {"at", &Tone::startSeconds},
                                                                        {"length", &Tone::duration},
                                                                        {"pitch", &Tone::pitch},
                                                                        {"attack", &Tone::attack},
                                                                        {"release", &Tone::release},
                                                                        {"fade", &Tone::halfLifeSeconds},
                                                                        {"volume", &Tone::volume},
                                                                        {"pan", &Tone::pan},
                                                                        {"cut", &Tone::cutoffHertz},
                                                                        {"vibrato", &Tone::vibrato},
                                                                        {"notes", &Tone::notes},
                                                                        {"step", &Tone::noteInterval}};
    file.Read(node, fields, *this);
    if (wave != "noise" && !FindWave(wave)) file.ReportError(node, "there is no wave \"" + wave + "\"");
    // Also bounds the number of frames that AddTone has to allocate for the tone's own times.
    if (startSeconds < 0 || duration < 0 || release < 0 || startSeconds + duration + release > 30)
        file.ReportError(node, "a tone takes 0 to 30 seconds");
    for (const std::string& note : notes)
        if (NotePitch(note) == 0) file.ReportError(node, "\"" + note + "\" is no note");
}

void SoundBuffer::AddTone(const Tone& tone, float start, float duration, float pitch, float volume) {
    const Wave* wave = FindWave(tone.wave);
    const auto first = size_t(std::max(start + tone.startSeconds, 0.f) * SoundRate);
    const auto count = size_t((duration + tone.release) * SoundRate);
    if (samples.size() < (first + count) * 2) samples.resize((first + count) * 2);
    // Taken after the resizing, which can move the samples.
    float* out = samples.data() + first * 2;

    Noise noise;
    // Overflow wraps it around to the start of the next period.
    uint32_t phase = 0;  // 2^32 is a whole period.
    float filtered = 0, previousStrength = 0;
    // A pan of 0.5 gives 0.5 on the left and 1 on the right. The nearer side isn't raised above 1.
    const float left = std::min(1.f, 1 - tone.pan), right = std::min(1.f, 1 + tone.pan);
    // Pitch and filter change from block to block, the strength in every frame. The first blocks are shorter,
    // to follow a quick attack.
    for (size_t frame = 0, blockSize = 0; frame < count; frame += blockSize) {
        // Must not exceed 128, the size of `values`. The last block takes what is left.
        blockSize = std::min<size_t>(frame < 512 ? 32 : 128, count - frame);
        const float time = float(frame + blockSize) / SoundRate;
        const float fraction = duration > 0 ? time / duration : 1;
        // Calculated for the end of the block. The minimum of 1 ms avoids a division by 0 and a
        // sudden start.
        float strength = volume * tone.volume * std::min(1.f, time / std::max(tone.attack, 0.001f));
        if (tone.halfLifeSeconds > 0) strength *= std::exp2(-time / tone.halfLifeSeconds);
        if (time > duration)
            strength *= std::max(0.f, 1 - (time - duration) / std::max(tone.release, 0.001f));
        // Ends when the rest of the tone is too quiet to be heard.
        if (strength < 0.0003f && previousStrength < 0.0003f && time > tone.attack) return;
        // Spreads the change over the block, as a jump in strength would be heard as a click.
        const float strengthStep = (strength - previousStrength) / float(blockSize);

        float hertz = pitch * ValueAt(tone.pitch, fraction);
        if (tone.vibrato.x > 0) hertz *= 1 + tone.vibrato.y * std::sin(2 * Pi * tone.vibrato.x * time);
        // Stays below half the sample rate, above which a pitch can't be represented, and above 0
        // for the logarithm below.
        hertz = std::clamp(hertz, 1.f, 0.45f * SoundRate);
        // At 440 Hertz the phase advances by about 42.9 million, so a period takes about 100
        // frames.
        const auto phaseStep = uint32_t(hertz / SoundRate * 4294967296.f);
        // For 440 Hertz the ratio is 8, its exponent 3 and the table 4. Notes below 55 Hertz end
        // up at 0.
        const int octave = std::clamp(std::ilogb(hertz / LowestOctaveEnd) + 1, 0, OctaveCount - 1);
        const float* table = wave ? wave->tables[size_t(octave)].data() : nullptr;
        // The share of the way that the filter goes toward each new value. A cutoff of 1000 Hertz
        // gives about 0.13, and 1 leaves the values as they are.
        const float filterFactor =
            tone.cutoffHertz.from > 0
                ? 1 - std::exp(-2 * Pi * ValueAt(tone.cutoffHertz, fraction) / SoundRate)
                : 1;
        float values[128];
        if (table) {
            for (size_t i = 0; i < blockSize; ++i) {
                const uint32_t tableIndex = phase >> (32 - TableBits);
                // Shifts out the index bits and keeps 24 bits of the rest, which a float holds
                // exactly, as a fraction from 0 to just below 1.
                const float tableFraction = float(int32_t(phase << TableBits >> 8)) / float(1 << 24);
                values[i] = table[tableIndex] + (table[tableIndex + 1] - table[tableIndex]) * tableFraction;
                phase += phaseStep;
            }
        } else {
            for (size_t i = 0; i < blockSize; ++i) values[i] = noise.Next();
        }
        // `filtered` carries over from block to block, so the filter has no seams.
        if (filterFactor < 1)
            for (size_t i = 0; i < blockSize; ++i)
                values[i] = filtered += (values[i] - filtered) * filterFactor;
        for (size_t i = 0; i < blockSize; ++i) {
            // With i + 1 the last frame reaches `strength` exactly, where the next block goes on.
            const float value = values[i] * (previousStrength + strengthStep * float(i + 1));
            out[i * 2] += value * left;
            out[i * 2 + 1] += value * right;
        }
        previousStrength = strength;
        out += blockSize * 2;
    }
}

void SoundBuffer::AddEcho(float delay, float strength) {
    if (strength <= 0 || delay <= 0) return;
    // Rounded to whole frames before doubling, so the distance is even and left and right stay in
    // place.
    const size_t sampleDistance = size_t(delay * SoundRate) * 2;
    // Leaves time for three echoes after the end of the sound.
    samples.resize(samples.size() + sampleDistance * 3);
    // Echoes of the left side come from the right and vice versa, which makes the room seem wide.
    for (size_t i = sampleDistance; i + 1 < samples.size(); i += 2) {
        // Reads samples that already contain echoes, so they repeat: a strength of 0.3 is followed
        // by 0.09 and 0.027. This needs the loop to run forward.
        samples[i] += samples[i - sampleDistance + 1] * strength;
        samples[i + 1] += samples[i - sampleDistance] * strength;
    }
}

float SoundBuffer::Peak() const {
    float peak = 0.0001f;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

void SoundBuffer::AddToLoop(std::vector<int16_t>& loop, size_t frameIndex, float scale) const {
    // The modulo below can't divide by 0.
    if (loop.empty()) return;
    size_t loopIndex = frameIndex * 2 % loop.size();
    for (size_t i = 0; i < samples.size();) {
        // Copies up to the end of the loop, then goes on at its start. In a loop of 1000 samples,
        // 300 samples from frame 450 fill 900 to 999 and then 0 to 199.
        const size_t count = std::min(samples.size() - i, loop.size() - loopIndex);
        for (size_t k = 0; k < count; ++k) {
            // Adds as int, because the sum of overlapping sounds can exceed 16 bits before it is
            // limited.
            const int sum = loop[loopIndex + k] + int(samples[i + k] * scale);
            loop[loopIndex + k] = int16_t(std::clamp(sum, -32767, 32767));
        }
        i += count;
        loopIndex = 0;
    }
}
