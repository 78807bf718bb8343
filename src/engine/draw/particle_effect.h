#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored_file.h"
#include "engine/draw/sprite.h"

// A source of particles. Lengths are layout points, angles are degrees and times are seconds. A Span gives
// each particle a random value between its two numbers.
struct Emitter {
    std::string sprite;
    SpriteRef picture;
    float count = 0;  // Particles that appear at once, at the start.
    float rate = 0;
    float at = 0, lasts = 0;  // The duration 0 means until the effect's end.
    Span life{1, 1};
    Vec2 offset, area;  // The center and size of the box in which particles start.
    Span speed, direction{90, 90};
    float gravity = 0, drag = 0;
    Span size{32, 32};  // The height of the picture.
    Span angle, spin;
    bool turned = false;  // Each particle points in the direction in which it flies.
    bool add = false;     // Adds light instead of covering the background.

    // Curves with evenly spaced values, from a particle's birth to its end.
    std::vector<float> grow{1};
    std::vector<Color> colors{{}};
    std::vector<float> wide{1};             // Multiplies the width only.
    std::vector<float> swing{0};            // Added to `angle`.
    std::vector<float> pathX{0}, pathY{0};  // Added to the position.
    // Unless it is zero, particles start on an ellipse with these radii, and those of a burst are evenly
    // spaced. A `direction` of 0 then points outward.
    Vec2 ring;
    float phase = 0, orbit = 0;
    std::vector<float> spread{1};  // A curve that multiplies the ring's radii.
    bool trail = false;            // Particles don't move with their object.
};

// The content of content/effects/NAME.xml: <effect lasts="0.5" loop="true"> with one or more <emitter>.
struct ParticleEffect {
    float lasts = 0;
    float ahead = 0;  // The effect starts as if it had already played this long.
    bool loop = false;
    std::vector<Emitter> emitters;

    float LongestLife() const;
    size_t Most() const;  // At the same time.

    void Add(AuthoredFile& file, pugi::xml_node emitter);  // Reports errors to the file.

    // Returns null if the file is damaged. `error` then names file, line and cause.
    static std::shared_ptr<const ParticleEffect> Load(const std::string& path, std::string& error);
};
