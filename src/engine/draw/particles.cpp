/*
 * Simulates particle effects lazily and paints them as sprites. PlaySelf only sets the clock and
 * clears the state. Each Draw then advances the simulation from simulatedSeconds_ to the present,
 * letting Simulate move the old particles and call Emit for new ones, and turns the survivors into
 * sprites through ParticleMatrix. The `idle` flag ties this together: it is true whenever there is
 * no effect, and Draw sets it once nothing more can appear. SetEffect has to come before playing,
 * because it sizes the buffers that Simulate and Emit rely on.
 */
#include "engine/draw/particles.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <tuple>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/draw/particle_effect.h"
#include "engine/scene/world.h"

namespace {

// Longer gaps are split into steps of this length, so gravity and drag give nearly the same paths
// at low frame rates.
constexpr float MaxStepSeconds = 1 / 30.f;

std::string effectsFolder = "content/effects";
Random particleRandom(20);  // Separate from the game's random numbers.

float PickRandom(const FloatRange& range) {
    return particleRandom.Float(range.from, range.to);
}

// Reads a curve whose values are evenly spread over a particle's life. With three values and
// fraction 0.75, position is 1.5, so the result lies halfway between the second and the third. A
// single value is constant, and fraction 1 gives the last one. The list must not be empty, since
// size() - 1 would wrap around.
template <class T>
T ValueAt(const std::vector<T>& values, float fraction) {
    const float position = fraction * float(values.size() - 1);
    const auto index = std::min(size_t(position), values.size() - 1);
    return Lerp(values[index], values[std::min(index + 1, values.size() - 1)], position - float(index));
}

Vec2 Direction(float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle)};
}

// Shares one effect among all its users. The table holds weak pointers, so an effect is freed with
// its last user and read again when next needed. A failed load leaves an empty entry, and the next
// call tries the file again.
std::shared_ptr<const ParticleEffect> LoadEffect(std::string_view name) {
    static std::map<std::string, std::weak_ptr<const ParticleEffect>, std::less<>> loaded;
    auto found = loaded.find(name);
    if (found == loaded.end()) found = loaded.emplace(name, std::weak_ptr<const ParticleEffect>()).first;
    auto effect = found->second.lock();
    if (effect) return effect;
    std::string error;
    effect = ParticleEffect::Load(effectsFolder + "/" + std::string(name) + ".xml", error);
    if (!effect) Log::WriteOnce(LogLevel::Error, "{}", error);
    found->second = effect;
    return effect;
}

template <class Call>
void ForEachInTree(const Object& object, const Call& call) {
    for (const auto& component : object.Components())
        if (component->traits & Component::DrawableTrait)
            if (auto* particles = dynamic_cast<Particles*>(component.get())) call(*particles);
    for (int i = 0; i < object.ChildCount(); ++i) ForEachInTree(*object.Child(i), call);
}

}  // namespace

Particles::Particles() {
    idle = true;
}

Particles::~Particles() = default;

// The table in LoadEffect is keyed by name alone, so an effect that is still in use keeps coming
// from the previous folder.
void Particles::SetFolder(std::string folder) {
    effectsFolder = std::move(folder);
}

void Particles::SetEffect(std::string_view name) {
    SetEffect(LoadEffect(name));
}

void Particles::SetEffect(std::shared_ptr<const ParticleEffect> effect) {
    effect_ = std::move(effect);
    particles_.clear();
    idle = true;
    if (!effect_) return;
    // Emit takes the capacity as its limit, so without this nothing would appear.
    particles_.reserve(effect_->MaxParticles());
    pendingCounts_.assign(effect_->emitters.size(), 0);
}

void Particles::Play() {
    ForEachInTree(*object, [](Particles& particles) { particles.PlaySelf(); });
}

void Particles::Stop(bool clear) {
    ForEachInTree(*object, [&](Particles& particles) { particles.StopSelf(clear); });
}

void Particles::PlaySelf() {
    particles_.clear();
    std::fill(pendingCounts_.begin(), pendingCounts_.end(), 0.f);
    // Prewarming moves the start into the past. With 2 seconds of it, the elapsed time is already
    // 2 at the first Draw, which catches up before it shows anything.
    startTime_ = CurrentTime() - (effect_ ? effect_->prewarmSeconds : 0);
    simulatedSeconds_ = 0;
    // 1e9 seconds stands for "no end" here and in Simulate.
    stopSeconds_ = effect_ && !effect_->loop ? effect_->duration : 1e9;
    idle = !effect_;
}

void Particles::StopSelf(bool clear) {
    // The minimum keeps a late Stop from prolonging an effect whose emission has already ended.
    stopSeconds_ = std::min(stopSeconds_, ElapsedSeconds());
    if (!clear) return;
    particles_.clear();
    idle = true;
}

bool Particles::IsPlaying() const {
    // `idle` must be tested first, because effect_ may be null while it is true. An effect stopped
    // at 3 seconds whose longest lifetime is 2 counts as playing until second 5.
    return !idle && ElapsedSeconds() <= stopSeconds_ + effect_->MaxLifetime();
}

float Particles::Duration() const {
    return effect_ && !effect_->loop ? effect_->duration + effect_->MaxLifetime() : 0;
}

double Particles::CurrentTime() const {
    return usesRealTime ? Time::RealSeconds() : Time::GameSeconds();
}

void Particles::Shown() {
    if (playOnShow) PlaySelf();
}

void Particles::Hidden() {
    StopSelf(true);
}

// Moves the old particles before it emits new ones, so a new particle is first drawn at age 0 and
// starts moving in the next step.
void Particles::Simulate(float seconds) {
    for (size_t i = 0; i < particles_.size();) {
        Particle& particle = particles_[i];
        const Emitter& emitter = effect_->emitters[particle.emitterIndex];
        particle.age += seconds;
        if (particle.age >= particle.lifetime) {
            // The last particle fills the gap, and `i` stays so that this one is updated too. The
            // order of particles_ therefore changes.
            particle = particles_.back();
            particles_.pop_back();
            continue;
        }
        particle.velocity.y -= emitter.gravity * seconds;
        // The limit of 0 keeps strong drag from reversing the motion: drag 40 over 1/30 second
        // would otherwise give a factor of -0.33.
        particle.velocity = particle.velocity * std::max(0.f, 1 - emitter.drag * seconds);
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
        ++i;
    }
    // Emits the particles that start within these seconds. A looping effect starts again after each round.
    if (simulatedSeconds_ <= stopSeconds_) {
        const double loopSeconds = effect_->loop && effect_->duration > 0 ? effect_->duration : 1e9;
        const double from = std::fmod(simulatedSeconds_, loopSeconds), to = from + seconds;
        for (size_t emitterIndex = 0; emitterIndex < effect_->emitters.size(); ++emitterIndex) {
            const Emitter& emitter = effect_->emitters[emitterIndex];
            // A small burst keeps all its particles if no others follow it, and half of an evenly spaced ring
            // would leave a gap.
            const bool canBeHalved =
                emitter.countPerSecond > 0 || (emitter.burstCount >= 4 && emitter.ringRadii == Vec2{});
            const float countFactor = sparse && canBeHalved ? 0.5f : 1;
            // The second start belongs to the next round, for a step that crosses the loop's end.
            // With a loop of 2 seconds and a step from 1.98 to 2.01, a burst at 0 is found at 2.
            // The next step begins at 0.01 and doesn't repeat it.
            for (const double start : {double(emitter.startSeconds), emitter.startSeconds + loopSeconds})
                if (from <= start && start < to)
                    pendingCounts_[emitterIndex] += emitter.burstCount * countFactor;
            const double end = emitter.duration > 0 ? emitter.startSeconds + emitter.duration : 1e9;
            if (from >= emitter.startSeconds && from < end)
                pendingCounts_[emitterIndex] += emitter.countPerSecond * seconds * countFactor;
            // The fraction stays for the next step. At 45 particles per second, a step of 1/30
            // second adds 1.5: the first emits one and keeps 0.5, the second emits two.
            for (int burstIndex = 0; pendingCounts_[emitterIndex] >= 1; --pendingCounts_[emitterIndex])
                Emit(emitterIndex, burstIndex++);
        }
    }
    simulatedSeconds_ += seconds;
}

void Particles::Emit(size_t emitterIndex, int burstIndex) {
    const Emitter& emitter = effect_->emitters[emitterIndex];
    // A particle beyond the limit is dropped, not postponed, since Simulate lowers the pending
    // count anyway.
    if (particles_.size() == particles_.capacity()) return;  // SetEffect reserved MaxParticles().
    const Vec2 fraction{particleRandom.Float(-0.5f, 0.5f), particleRandom.Float(-0.5f, 0.5f)};
    float ringDegrees = 0;
    // A burst is spread evenly over the ring: with a burstCount of 8, index 2 lies 90 degrees
    // after ringStartDegrees. Emitters without a burst pick a random place.
    if (emitter.ringRadii != Vec2{})
        ringDegrees = emitter.burstCount > 0
                          ? emitter.ringStartDegrees + 360 * float(burstIndex) / emitter.burstCount
                          : particleRandom.Float(0, 360);
    const Matrix& world = object->WorldMatrix();
    particles_.push_back({emitter.offset + fraction * emitter.area,
                          Direction(ringDegrees + PickRandom(emitter.direction)) * PickRandom(emitter.speed),
                          PickRandom(emitter.angle), PickRandom(emitter.spin), 0,
                          PickRandom(emitter.lifetime), PickRandom(emitter.size), emitterIndex, ringDegrees,
                          Vec2{world.tx, world.ty}});
}

// Gives the particle's place relative to its object, in points. The curves over its life are added
// only here and never change the simulated position or velocity.
Matrix Particles::ParticleMatrix(const Particle& particle) const {
    const Emitter& emitter = effect_->emitters[particle.emitterIndex];
    const float fraction = particle.age / particle.lifetime;
    Vec2 position =
        particle.position + Vec2{ValueAt(emitter.xOverLife, fraction), ValueAt(emitter.yOverLife, fraction)};
    float angle = particle.angle + ValueAt(emitter.angleOverLife, fraction);
    if (emitter.ringRadii != Vec2{}) {
        const float ringDegrees = particle.ringDegrees + emitter.ringDegreesPerSecond * particle.age;
        position += Direction(ringDegrees) * emitter.ringRadii * ValueAt(emitter.ringSizeOverLife, fraction);
        if (emitter.pointsForward) angle += ringDegrees;
    } else if (emitter.pointsForward) {
        angle += std::atan2(particle.velocity.y, particle.velocity.x) * 180 / std::numbers::pi_v<float>;
    }
    // `size` is the height in points, whatever the picture's resolution: a picture 64 high with
    // size 32 is scaled by 0.5. The minimum of 1 prevents a division by zero.
    const float scale =
        particle.size * ValueAt(emitter.sizeOverLife, fraction) / std::max(emitter.picture->size.y, 1.f);
    return Matrix::MakeTransform(position, angle, {scale * ValueAt(emitter.widthOverLife, fraction), scale});
}

void Particles::Draw(Painter& painter) {
    if (idle) return;
    // After a long time without drawing, only the last seconds are simulated, since all particles that
    // started before them have ended.
    const double now = ElapsedSeconds();
    // With a longest lifetime of 2 seconds and 60 seconds elapsed, the simulation resumes at about
    // 57.97. The extra step makes sure that particles left from before the gap expire.
    simulatedSeconds_ = std::max(simulatedSeconds_, now - effect_->MaxLifetime() - MaxStepSeconds);
    while (now - simulatedSeconds_ > 1e-5) Simulate(std::min(float(now - simulatedSeconds_), MaxStepSeconds));
    if (particles_.empty()) {
        // Having no particles isn't enough to become idle, because an emitter with a later
        // startSeconds may still be waiting.
        idle = !IsPlaying();
        return;
    }

    const float point = painter.PointSize();
    const Matrix transform = object->WorldMatrix() * Matrix{point, 0, 0, point, 0, 0};
    // Goes emitter by emitter, because particles_ mixes them and later emitters must cover earlier
    // ones.
    for (size_t emitterIndex = 0; emitterIndex < effect_->emitters.size(); ++emitterIndex) {
        const Emitter& emitter = effect_->emitters[emitterIndex];
        for (const Particle& particle : particles_) {
            if (particle.emitterIndex != emitterIndex) continue;
            Matrix origin = transform;
            // Only the translation is replaced, so the particle still follows the object's present
            // rotation and scale.
            if (emitter.staysBehind)
                std::tie(origin.tx, origin.ty) =
                    std::pair(particle.objectPosition.x, particle.objectPosition.y);
            painter.DrawSprite(*emitter.picture, origin * ParticleMatrix(particle),
                               color * ValueAt(emitter.colorOverLife, particle.age / particle.lifetime),
                               emitter.addsLight ? Blend::Add : Blend::Normal);
        }
    }
}
