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

constexpr float Step = 1 / 30.f;  // the longest that a particle moves at once

std::string folder = "content/effects";
Random chance(20);  // not the game's dice

float Pick(const Span& span) {
    return chance.Float(span.from, span.to);
}

template <class T>
T OverLife(const std::vector<T>& values, float part) {
    const float place = part * float(values.size() - 1);
    const auto first = std::min(size_t(place), values.size() - 1);
    return Lerp(values[first], values[std::min(first + 1, values.size() - 1)], place - float(first));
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
        Particle& one = particles_[i];
        const Emitter& emitter = effect_->emitters[one.emitter];
        one.age += seconds;
        if (one.age >= one.life) {
            one = particles_.back();
            particles_.pop_back();
            continue;
        }
        one.speed.y -= emitter.gravity * seconds;
        one.speed = one.speed * std::max(0.f, 1 - emitter.drag * seconds);
        one.position += one.speed * seconds;
        one.angle += one.spin * seconds;
        ++i;
    }
    // What begins in this stretch; an effect that loops begins again and again.
    if (simulated_ <= stopped_) {
        const double length = effect_->loop && effect_->lasts > 0 ? effect_->lasts : 1e9;
        const double from = std::fmod(simulated_, length), to = from + seconds;
        for (size_t n = 0; n < effect_->emitters.size(); ++n) {
            const Emitter& emitter = effect_->emitters[n];
            const bool crowd = emitter.rate > 0 || (emitter.count >= 4 && emitter.ring == Vec2{});
            const float share = sparse && crowd ? 0.5f : 1;
            for (const double at : {double(emitter.at), emitter.at + length})
                if (from <= at && at < to) owed_[n] += emitter.count * share;
            const double end = emitter.lasts > 0 ? emitter.at + emitter.lasts : 1e9;
            if (from >= emitter.at && from < end) owed_[n] += emitter.rate * seconds * share;
            for (int nth = 0; owed_[n] >= 1; --owed_[n]) Emit(n, nth++);
        }
    }
    simulated_ += seconds;
}

void Particles::Emit(size_t number, int nth) {
    const Emitter& emitter = effect_->emitters[number];
    if (particles_.size() == particles_.capacity()) return;
    const Vec2 place{chance.Float(-0.5f, 0.5f), chance.Float(-0.5f, 0.5f)};
    float around = 0;
    if (emitter.ring != Vec2{})
        around = emitter.count > 0 ? emitter.phase + 360 * float(nth) / emitter.count : chance.Float(0, 360);
    const Matrix& world = object->World();
    particles_.push_back({emitter.offset + place * emitter.area,
                          Direction(around + Pick(emitter.direction)) * Pick(emitter.speed),
                          Pick(emitter.angle), Pick(emitter.spin), 0, Pick(emitter.life), Pick(emitter.size),
                          number, around, Vec2{world.tx, world.ty}});
}

Matrix Particles::Pose(const Particle& one) const {
    const Emitter& emitter = effect_->emitters[one.emitter];
    const float part = one.age / one.life;
    Vec2 position = one.position + Vec2{OverLife(emitter.pathX, part), OverLife(emitter.pathY, part)};
    float angle = one.angle + OverLife(emitter.swing, part);
    if (emitter.ring != Vec2{}) {
        const float around = one.around + emitter.orbit * one.age;
        position += Direction(around) * emitter.ring * OverLife(emitter.spread, part);
        if (emitter.turned) angle += around;
    } else if (emitter.turned) {
        angle += std::atan2(one.speed.y, one.speed.x) * 180 / std::numbers::pi_v<float>;
    }
    const float scale = one.size * OverLife(emitter.grow, part) / std::max(emitter.picture->size.y, 1.f);
    return Matrix::Place(position, angle, {scale * OverLife(emitter.wide, part), scale});
}

void Particles::Draw(Painter& painter) {
    if (resting) return;
    // After a long time out of sight only the last stretch matters.
    const double now = Now();
    simulated_ = std::max(simulated_, now - effect_->LongestLife() - Step);
    while (now - simulated_ > 1e-5) Simulate(std::min(float(now - simulated_), Step));
    if (particles_.empty()) {
        resting = !Playing();
        return;
    }

    const float point = painter.PointSize();
    const Matrix place = object->World() * Matrix{point, 0, 0, point, 0, 0};
    for (size_t n = 0; n < effect_->emitters.size(); ++n) {
        const Emitter& emitter = effect_->emitters[n];
        for (const Particle& one : particles_) {
            if (one.emitter != n) continue;
            Matrix from = place;
            if (emitter.trail) std::tie(from.tx, from.ty) = std::pair(one.origin.x, one.origin.y);
            painter.Quad(*emitter.picture, from * Pose(one),
                         color * OverLife(emitter.colors, one.age / one.life),
                         emitter.add ? Blend::Add : Blend::Normal);
        }
    }
}
