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

constexpr float Step = 1 / 30.f;

std::string folder = "content/effects";
Random chance(20);  // Separate from the game's random numbers.

float Pick(const Span& span) {
    return chance.Float(span.from, span.to);
}

template <class T>
T OverLife(const std::vector<T>& values, float fraction) {
    const float position = fraction * float(values.size() - 1);
    const auto index = std::min(size_t(position), values.size() - 1);
    return Lerp(values[index], values[std::min(index + 1, values.size() - 1)], position - float(index));
}

Vec2 Direction(float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle)};
}

std::shared_ptr<const ParticleEffect> Find(std::string_view name) {
    static std::map<std::string, std::weak_ptr<const ParticleEffect>, std::less<>> loaded;
    auto found = loaded.find(name);
    if (found == loaded.end()) found = loaded.emplace(name, std::weak_ptr<const ParticleEffect>()).first;
    auto effect = found->second.lock();
    if (effect) return effect;
    std::string error;
    effect = ParticleEffect::Load(folder + "/" + std::string(name) + ".xml", error);
    if (!effect) Log::Once(LogLevel::Error, "{}", error);
    found->second = effect;
    return effect;
}

template <class Call>
void ForAllBelow(const Object& object, const Call& call) {
    for (const auto& component : object.Components())
        if (component->traits & Component::IsDrawable)
            if (auto* particles = dynamic_cast<Particles*>(component.get())) call(*particles);
    for (int i = 0; i < object.ChildCount(); ++i) ForAllBelow(*object.Child(i), call);
}

}  // namespace

Particles::Particles() {
    resting = true;
}

Particles::~Particles() = default;

void Particles::SetFolder(std::string effectsFolder) {
    folder = std::move(effectsFolder);
}

void Particles::SetEffect(std::string_view name) {
    SetEffect(Find(name));
}

void Particles::SetEffect(std::shared_ptr<const ParticleEffect> effect) {
    effect_ = std::move(effect);
    particles_.clear();
    resting = true;
    if (!effect_) return;
    particles_.reserve(effect_->Most());
    owed_.assign(effect_->emitters.size(), 0);
}

void Particles::Play() {
    ForAllBelow(*object, [](Particles& particles) { particles.Start(); });
}

void Particles::Stop(bool clear) {
    ForAllBelow(*object, [&](Particles& particles) { particles.End(clear); });
}

void Particles::Start() {
    particles_.clear();
    std::fill(owed_.begin(), owed_.end(), 0.f);
    started_ = Clock() - (effect_ ? effect_->ahead : 0);
    simulated_ = 0;
    stopped_ = effect_ && !effect_->loop ? effect_->lasts : 1e9;
    resting = !effect_;
}

void Particles::End(bool clear) {
    stopped_ = std::min(stopped_, Now());
    if (!clear) return;
    particles_.clear();
    resting = true;
}

bool Particles::Playing() const {
    return !resting && Now() <= stopped_ + effect_->LongestLife();
}

float Particles::Duration() const {
    return effect_ && !effect_->loop ? effect_->lasts + effect_->LongestLife() : 0;
}

void Particles::Advance(float seconds) {
    started_ -= seconds;
}

double Particles::Clock() const {
    return unscaled ? Time::Real() : Time::Game();
}

void Particles::Shown() {
    if (playOnShow) Start();
}

void Particles::Hidden() {
    End(true);
}

void Particles::Simulate(float seconds) {
    for (size_t i = 0; i < particles_.size();) {
        Particle& particle = particles_[i];
        const Emitter& emitter = effect_->emitters[particle.emitter];
        particle.age += seconds;
        if (particle.age >= particle.life) {
            particle = particles_.back();
            particles_.pop_back();
            continue;
        }
        particle.speed.y -= emitter.gravity * seconds;
        particle.speed = particle.speed * std::max(0.f, 1 - emitter.drag * seconds);
        particle.position += particle.speed * seconds;
        particle.angle += particle.spin * seconds;
        ++i;
    }
    // Emits the particles that start within these seconds. A looping effect starts again after each round.
    if (simulated_ <= stopped_) {
        const double loopSeconds = effect_->loop && effect_->lasts > 0 ? effect_->lasts : 1e9;
        const double from = std::fmod(simulated_, loopSeconds), to = from + seconds;
        for (size_t emitterIndex = 0; emitterIndex < effect_->emitters.size(); ++emitterIndex) {
            const Emitter& emitter = effect_->emitters[emitterIndex];
            const bool hasMany = emitter.rate > 0 || (emitter.count >= 4 && emitter.ring == Vec2{});
            const float countFactor = sparse && hasMany ? 0.5f : 1;
            for (const double start : {double(emitter.at), emitter.at + loopSeconds})
                if (from <= start && start < to) owed_[emitterIndex] += emitter.count * countFactor;
            const double end = emitter.lasts > 0 ? emitter.at + emitter.lasts : 1e9;
            if (from >= emitter.at && from < end) owed_[emitterIndex] += emitter.rate * seconds * countFactor;
            for (int burstIndex = 0; owed_[emitterIndex] >= 1; --owed_[emitterIndex])
                Emit(emitterIndex, burstIndex++);
        }
    }
    simulated_ += seconds;
}

void Particles::Emit(size_t emitterIndex, int burstIndex) {
    const Emitter& emitter = effect_->emitters[emitterIndex];
    if (particles_.size() == particles_.capacity()) return;
    const Vec2 fraction{chance.Float(-0.5f, 0.5f), chance.Float(-0.5f, 0.5f)};
    float ringDegrees = 0;
    if (emitter.ring != Vec2{})
        ringDegrees = emitter.count > 0 ? emitter.phase + 360 * float(burstIndex) / emitter.count
                                        : chance.Float(0, 360);
    const Matrix& world = object->World();
    particles_.push_back({emitter.offset + fraction * emitter.area,
                          Direction(ringDegrees + Pick(emitter.direction)) * Pick(emitter.speed),
                          Pick(emitter.angle), Pick(emitter.spin), 0, Pick(emitter.life), Pick(emitter.size),
                          emitterIndex, ringDegrees, Vec2{world.tx, world.ty}});
}

Matrix Particles::Pose(const Particle& particle) const {
    const Emitter& emitter = effect_->emitters[particle.emitter];
    const float fraction = particle.age / particle.life;
    Vec2 position =
        particle.position + Vec2{OverLife(emitter.pathX, fraction), OverLife(emitter.pathY, fraction)};
    float angle = particle.angle + OverLife(emitter.swing, fraction);
    if (emitter.ring != Vec2{}) {
        const float ringDegrees = particle.around + emitter.orbit * particle.age;
        position += Direction(ringDegrees) * emitter.ring * OverLife(emitter.spread, fraction);
        if (emitter.turned) angle += ringDegrees;
    } else if (emitter.turned) {
        angle += std::atan2(particle.speed.y, particle.speed.x) * 180 / std::numbers::pi_v<float>;
    }
    const float scale =
        particle.size * OverLife(emitter.grow, fraction) / std::max(emitter.picture->size.y, 1.f);
    return Matrix::Place(position, angle, {scale * OverLife(emitter.wide, fraction), scale});
}

void Particles::Draw(Painter& painter) {
    if (resting) return;
    // After a long time without drawing, only the seconds that present particles have lived are simulated.
    const double now = Now();
    simulated_ = std::max(simulated_, now - effect_->LongestLife() - Step);
    while (now - simulated_ > 1e-5) Simulate(std::min(float(now - simulated_), Step));
    if (particles_.empty()) {
        resting = !Playing();
        return;
    }

    const float point = painter.PointSize();
    const Matrix transform = object->World() * Matrix{point, 0, 0, point, 0, 0};
    for (size_t emitterIndex = 0; emitterIndex < effect_->emitters.size(); ++emitterIndex) {
        const Emitter& emitter = effect_->emitters[emitterIndex];
        for (const Particle& particle : particles_) {
            if (particle.emitter != emitterIndex) continue;
            Matrix origin = transform;
            if (emitter.trail)
                std::tie(origin.tx, origin.ty) = std::pair(particle.origin.x, particle.origin.y);
            painter.Quad(*emitter.picture, origin * Pose(particle),
                         color * OverLife(emitter.colors, particle.age / particle.life),
                         emitter.add ? Blend::Add : Blend::Normal);
        }
    }
}
