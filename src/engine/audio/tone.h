#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/authored_file.h"

// Everything is rendered and mixed at this rate, left and right in turn.
constexpr int SoundRate = 44100;

// One voice of a sound effect or of an instrument. Times are seconds.
struct Tone {
    std::string wave = "sine";  // sine, triangle, square, pulse, saw, noise
    float at = 0, length = 0.1f;
    Span pitch{1, 1};  // slides over `length`: Hertz in an effect, parts of the note's pitch in an instrument
    float attack = 0.004f, release = 0.05f;
    float fade = 0;  // seconds in which the volume halves; 0: it stays
    float volume = 0.5f;
    float pan = 0;   // -1 is left, 1 right
    Span cut{0, 0};  // cuts what is higher, in Hertz, from the start to the end of `length`; 0: nothing
    Vec2 vibrato;    // times a second, parts of the pitch
    std::vector<std::string> notes;  // of an effect: one after the other, `step` apart, instead of `pitch`
    float step = 0.08f;

    void Read(AuthoredFile& file, pugi::xml_node node);
};

// A sound being made: numbers around 0, in pairs of left and right.
class SoundBuffer {
public:
    // Reserves room for what rings on after `seconds`.
    explicit SoundBuffer(float seconds = 0) {
        samples.reserve(size_t((seconds + 4) * SoundRate) * 2);
        samples.resize(size_t(seconds * SoundRate) * 2);
    }
    std::vector<float> samples;

    // Adds a tone at `start`, held for `length`; the buffer grows where it must.
    void Add(const Tone& tone, float start, float length, float pitch, float volume);
    void Echo(float delay, float strength);
    float Peak() const;

    // Into a finished piece from this frame on. What goes beyond its end comes back at the beginning: it is a
    // loop.
    void AddTo(std::vector<int16_t>& loop, size_t frame, float scale) const;
};

// "C5", "F#4", "Bb3" in Hertz; 0 for anything else.
float NotePitch(std::string_view note);
