#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/drawable.h"

struct ParticleEffect;  // authored in content/effects/NAME.xml; shared and read only

// A particle system in the world or in the interface. Idle ones cost nothing.
class Particles : public Drawable {
public:
    void SetEffect(std::string_view name);
    bool unscaled = false;
    bool playOnShow = false;

    void Play();                    // from the beginning; with those of the objects below
    void Stop(bool clear = false);  // no new ones; with those of the objects below
    bool Playing() const;
    float Duration() const;
    void Advance(float seconds);  // by hand, for effects that move while time stands

    void Frame() override;
    void Shown() override;
    void Hidden() override;
    void Draw(Painter& painter) override;

private:
    struct Particle {
        Vec2 position, speed;
        float angle, spin, age, life, size;
        Color color;
    };
    std::shared_ptr<const ParticleEffect> effect_;
    std::vector<Particle> particles_;
    float time_ = 0, owed_ = 0;
    bool emitting_ = false;
};
