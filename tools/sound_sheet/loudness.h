#pragma once

#include <cstdint>
#include <span>

// How loud something sounds, in decibels.
struct Loudness {
    float good = 0;   // on good speakers
    float small = 0;  // on those of a phone, which give little below 400 Hz
};

Loudness LoudnessOfTune(std::span<const int16_t> samples);    // its mean
Loudness LoudnessOfEffect(std::span<const int16_t> samples);  // its loudest moment
