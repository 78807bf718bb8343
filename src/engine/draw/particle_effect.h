#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored_file.h"
#include "engine/draw/sprite.h"

// A source of particles. Lengths are layout points, angles degrees, times seconds; what has two numbers takes
// one in between for each particle.
struct Emitter {
    std::string sprite;
    SpriteRef picture;
    float count = 0;          // at once, at the time `at`
    float rate = 0;           // a second, from `at` on
    float at = 0, lasts = 0;  // 0: until the effect's end
    Span life{1, 1};
    Vec2 offset, area;  // it starts anywhere in this box
    Span speed, direction{90, 90};
    float gravity = 0, drag = 0;
    Span size{32, 32};  // its picture's height
    Span angle, spin;
    bool turned = false;            // it points where it flies
    std::vector<float> grow{1};     // over its life
    std::vector<Color> colors{{}};  // over its life
    bool add = false;               // shines instead of covering

    // Courses over its life, for particles that are posed more than thrown.
    std::vector<float> wide{1};             // its width, on top of `grow`
    std::vector<float> swing{0};            // its turn, on top of `angle`
    std::vector<float> pathX{0}, pathY{0};  // its place, on top of its flight
    // The half axes of an ellipse that they stand on, those of a count evenly apart. Their `direction` then
    // counts from outward.
    Vec2 ring;
    float phase = 0, orbit = 0;    // where the first stands, and how far all go round in a second
    std::vector<float> spread{1};  // the ring's size over their life
    bool trail = false;            // it stays behind where its object moves on
};

// What content/effects/NAME.xml tells: <effect lasts="0.5" loop="true"> with one <emitter> or several.
struct ParticleEffect {
    float lasts = 0;
    float ahead = 0;  // it begins as if it had played so long already
    bool loop = false;
    std::vector<Emitter> emitters;

    float LongestLife() const;
    size_t Most() const;  // particles at a time

    void Add(AuthoredFile& file, pugi::xml_node emitter);  // what is wrong with it is told to the file

    // None, and an error that names file, line and cause, when the file is damaged.
    static std::shared_ptr<const ParticleEffect> Load(const std::string& path, std::string& error);
};
