#pragma once

#include <cstdint>
#include <span>

// How loud something sounds, in decibels.
struct Loudness {
    float good = 0;   // On good speakers.
    float small = 0;  // On a phone's speakers, which play little below 400 Hz.
};

Loudness LoudnessOfTune(std::span<const int16_t> samples);    // The mean of the whole tune.
Loudness LoudnessOfEffect(std::span<const int16_t> samples);  // The loudest moment.
