#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/drawable.h"

struct ParticleEffect;

// A particle system in the world or in the interface. It is simulated only when it is drawn, so that
// invisible ones cost nothing. Its random numbers aren't the game's, so that drawing never changes the
// course of a fight.
class Particles : public Drawable {
public:
    Particles();
    ~Particles() override;

    void SetEffect(std::string_view name);  // Loads content/effects/NAME.xml.
    void SetEffect(std::shared_ptr<const ParticleEffect> effect);
    // Halves the particles of each emitter, unless all it makes is a small burst or an evenly spaced ring.
    // For effects that appear many times at once.
    bool sparse = false;
    bool usesRealTime = false;
    bool playOnShow = false;

    // Play and Stop also apply to the particle systems of all objects below.
    void Play();                    // Restarts a playing effect.
    void Stop(bool clear = false);  // Lets the present particles finish, unless `clear` removes them.
    bool IsPlaying() const;         // Returns true as long as it can still show particles.
    float Duration() const;         // The longest time it can last, or 0 if the effect loops.
    size_t Count() const { return particles_.size(); }  // The number of particles when it was last drawn.

    void Shown() override;
    void Hidden() override;
    void Draw(Painter& painter) override;

    static void SetFolder(std::string effectsFolder);

private:
    struct Particle {
        Vec2 position, velocity;
        float angle, spin, age, lifetime, size;
        size_t emitterIndex;
        float ringDegrees;    // The angle on the emitter's ring at which the particle started.
        Vec2 objectPosition;  // Where the object was when the particle appeared.
    };
    void PlaySelf();
    void StopSelf(bool clear);
    double CurrentTime() const;
    double ElapsedSeconds() const { return CurrentTime() - startTime_; }
    void Simulate(float seconds);
    void Emit(size_t emitterIndex, int burstIndex);
    Matrix ParticleMatrix(const Particle& particle) const;

    std::shared_ptr<const ParticleEffect> effect_;
    std::vector<Particle> particles_;
    std::vector<float> pendingCounts_;  // How many particles each emitter still has to make, with fractions.
    double startTime_ = 0;              // The time of Play minus prewarmSeconds.
    double stopSeconds_ = 0, simulatedSeconds_ = 0;  // Since startTime_.
};
