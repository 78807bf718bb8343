#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/xml_file.h"

// A source of particles. Lengths are layout points, angles are degrees and times are seconds. A FloatRange
// gives each particle a random value between its two numbers.
struct Emitter {
    std::string spriteName;
    SpriteRef picture;
    float burstCount = 0;  // Particles that appear together, at startSeconds.
    float countPerSecond = 0;
    float startSeconds = 0, duration = 0;  // The duration 0 means until the effect's end.
    FloatRange lifetime{1, 1};
    Vec2 offset, area;  // The center and size of the box in which particles start.
    FloatRange speed, direction{90, 90};
    float gravity = 0;        // Accelerates the particles downward.
    float drag = 0;           // The percentage of its velocity that a particle loses in 0.01 s.
    FloatRange size{32, 32};  // The height of the picture.
    FloatRange angle, spin;
    bool pointsForward = false;  // Each particle points where it flies, or outward on a ring.
    bool addsLight = false;      // Adds light instead of covering the background.

    // Curves with evenly spaced values, from a particle's birth to its end.
    std::vector<float> sizeOverLife{1};
    std::vector<Color> colorOverLife{{}};
    std::vector<float> widthOverLife{1};            // Multiplies the width only.
    std::vector<float> angleOverLife{0};            // Added to `angle`.
    std::vector<float> xOverLife{0}, yOverLife{0};  // Added to the position.
    // Unless it is zero, particles start on an ellipse with these radii, and those of a burst are evenly
    // spaced. A `direction` of 0 then points outward.
    Vec2 ringRadii;
    float ringStartDegrees = 0, ringDegreesPerSecond = 0;
    std::vector<float> ringSizeOverLife{1};  // A curve that multiplies the ring's radii.
    bool staysBehind = false;                // Particles don't move with their object.
};

// The content of content/effects/NAME.xml: <effect lasts="0.5" loop="true"> with one or more <emitter>.
struct ParticleEffect {
    float duration = 0;
    float prewarmSeconds = 0;  // The effect starts as if it had already played this long.
    bool loop = false;
    std::vector<Emitter> emitters;

    float MaxLifetime() const;
    size_t MaxParticles() const;  // The most particles that exist at the same time.

    void AddEmitter(XmlFile& file, pugi::xml_node node);  // Reports errors to the file.

    // Returns null if the file is damaged. `error` then names file, line and cause.
    static std::shared_ptr<const ParticleEffect> Load(const std::string& path, std::string& error);
};
