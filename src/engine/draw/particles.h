#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/drawable.h"

struct ParticleEffect;  // authored in content/effects/NAME.xml; shared and read only

// A particle system in the world or in the interface. It moves only while it is drawn, so that an unseen one
// costs nothing, and has random numbers of its own, so that drawing never changes how a fight goes.
class Particles : public Drawable {
public:
    Particles();
    ~Particles() override;

    void SetEffect(std::string_view name);
    void SetEffect(std::shared_ptr<const ParticleEffect> effect);
    bool sparse = false;  // makes only half of the particles, for effects that appear in crowds
    bool unscaled = false;
    bool playOnShow = false;

    void Play();                    // starts anew, with those of the objects below
    void Stop(bool clear = false);  // makes no new particles; stops those of the objects below, too
    bool Playing() const;           // until the last one is gone
    float Duration() const;         // 0 for an effect that goes on until it is stopped
    size_t Count() const { return particles_.size(); }  // when it was last drawn
    void Advance(float seconds);                        // by hand, for effects that move while time stands

    void Shown() override;
    void Hidden() override;
    void Draw(Painter& painter) override;

    static void SetFolder(std::string effectsFolder);

private:
    struct Particle {
        Vec2 position, speed;
        float angle, spin, age, life, size;
        size_t emitter;
        float around;  // its place on its ring, in degrees
        Vec2 origin;   // of its object when it was made
    };
    void Start();
    void End(bool clear);
    double Clock() const;
    double Now() const { return Clock() - started_; }  // seconds since Play
    void Simulate(float seconds);
    void Emit(size_t emitter, int nth);
    Matrix Pose(const Particle& particle) const;

    std::shared_ptr<const ParticleEffect> effect_;
    std::vector<Particle> particles_;
    std::vector<float> owed_;  // parts of a particle that each emitter has still to make
    double started_ = 0, stopped_ = 0, simulated_ = 0;
};
