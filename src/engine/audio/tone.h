#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/xml_file.h"

// All sounds are rendered and mixed with this number of frames per second.
constexpr int SoundRate = 44100;

// One of the tones that make up a sound effect or the sound of an instrument. Times are seconds.
struct Tone {
    std::string wave = "sine";  // sine, triangle, square, pulse, saw, noise
    float startSeconds = 0, duration = 0.1f;
    // Slides from the first to the second value. In effects and drums they are Hertz. In other instruments,
    // and in effects with `notes`, they multiply the note's pitch.
    FloatRange pitch{1, 1};
    float attack = 0.004f, release = 0.05f;
    float halfLifeSeconds = 0;  // The volume halves within this time. 0 means that it doesn't fade.
    float volume = 0.5f;
    float pan = 0;  // -1 is left, 1 is right.
    // A low-pass filter that slides from the first to the second frequency. 0 means no filter.
    FloatRange cutoffHertz{0, 0};
    Vec2 vibrato;                    // Swings per second, and their depth as a fraction of the pitch.
    std::vector<std::string> notes;  // An effect can play a sequence of notes.
    float noteInterval = 0.08f;

    void Read(XmlFile& file, pugi::xml_node node);
};

// A sound that is being rendered. Each frame is a left and a right sample around 0.
class SoundBuffer {
public:
    // Also reserves memory for notes and echoes that last longer than `seconds`.
    explicit SoundBuffer(float seconds = 0) {
        samples.reserve(size_t((seconds + 4) * SoundRate) * 2);
        samples.resize(size_t(seconds * SoundRate) * 2);
    }
    std::vector<float> samples;

    // Adds a tone that begins at `start` + `tone.startSeconds` and is held for `duration` seconds. `pitch`
    // and `volume` multiply the tone's own. The buffer grows if needed.
    void AddTone(const Tone& tone, float start, float duration, float pitch, float volume);
    void AddEcho(float delay, float strength);
    float Peak() const;  // The largest absolute value of a sample. Never 0, so that one can divide by it.

    // Adds this sound to those that are already in `loop`, starting at `frameIndex`. After the end of the
    // loop it continues at the beginning, because music repeats.
    void AddToLoop(std::vector<int16_t>& loop, size_t frameIndex, float scale) const;
};

// Returns the frequency of a note such as "C5", "F#4" or "Bb3" in Hertz, or 0 if it isn't a note.
float NotePitch(std::string_view note);
