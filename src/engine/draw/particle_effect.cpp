/*
 * Reads an effect from XML, checks its limits and computes bounds on how long its particles live
 * and how many there can be. Load fills the effect's own fields first and then calls AddEmitter
 * for each emitter, which relies on `loop` and may extend `duration`. Errors collect in the
 * XmlFile, and one is enough to make Load return null.
 */
#include "engine/draw/particle_effect.h"

#include <algorithm>

void ParticleEffect::AddEmitter(XmlFile& file, pugi::xml_node node) {
    using Field =
        std::variant<float Emitter::*, bool Emitter::*, FloatRange Emitter::*, Vec2 Emitter::*,
                     std::string Emitter::*, std::vector<float> Emitter::*, std::vector<Color> Emitter::*>;
    // Connects each name in the XML with the member that it sets. A member of a new type also
    // needs that type in Field.
    static const std::vector<std::pair<std::string_view, Field>> fields{
        {"sprite", &Emitter::spriteName},
        {"count", &Emitter::burstCount},
        {"rate", &Emitter::countPerSecond},
        {"at", &Emitter::startSeconds},
        {"lasts", &Emitter::duration},
        {"life", &Emitter::lifetime},
        {"offset", &Emitter::offset},
        {"area", &Emitter::area},
        {"speed", &Emitter::speed},
        {"direction", &Emitter::direction},
        {"gravity", &Emitter::gravity},
        {"drag", &Emitter::drag},
        {"size", &Emitter::size},
        {"angle", &Emitter::angle},
        {"spin", &Emitter::spin},
        {"turned", &Emitter::pointsForward},
        {"grow", &Emitter::sizeOverLife},
        {"colors", &Emitter::colorOverLife},
        {"add", &Emitter::addsLight},
        {"wide", &Emitter::widthOverLife},
        {"swing", &Emitter::angleOverLife},
        {"pathX", &Emitter::xOverLife},
        {"pathY", &Emitter::yOverLife},
        {"ring", &Emitter::ringRadii},
        {"phase", &Emitter::ringStartDegrees},
        {"orbit", &Emitter::ringDegreesPerSecond},
        {"spread", &Emitter::ringSizeOverLife},
        {"trail", &Emitter::staysBehind}};

    Emitter& emitter = emitters.emplace_back();
    file.Read(node, fields, emitter);
    if (emitter.spriteName.empty()) file.ReportError(node, "an emitter needs a sprite");
    if (emitter.lifetime.from <= 0 || emitter.lifetime.to > 60)
        file.ReportError(node, "a life must be longer than 0 and at most 60 seconds");
    // With a burst of 100, 50 per second and lives of up to 4 seconds, this is 100 + 50 * 4 = 300.
    if (emitter.burstCount + emitter.countPerSecond * emitter.lifetime.to > 2000)
        file.ReportError(node, "an emitter can have at most 2000 particles at a time");
    // Skipped after any earlier error in the file, since Load then discards the effect anyway.
    if (file.Error().empty()) emitter.picture = Pictures::FindSprite(emitter.spriteName);
    // An effect that doesn't loop lasts at least until its last emitter stops: a start at 0.5 with
    // a duration of 2 extends it to 2.5. A loop keeps its given length, because that is the period
    // of its repetition.
    if (!loop) duration = std::max(duration, emitter.startSeconds + emitter.duration);
}

std::shared_ptr<const ParticleEffect> ParticleEffect::Load(const std::string& path, std::string& error) {
    using Field = std::variant<float ParticleEffect::*, bool ParticleEffect::*>;
    static const std::vector<std::pair<std::string_view, Field>> fields{
        {"lasts", &ParticleEffect::duration},
        {"ahead", &ParticleEffect::prewarmSeconds},
        {"loop", &ParticleEffect::loop}};
    XmlFile file(path);
    auto effect = std::make_shared<ParticleEffect>();
    // Must come before the emitters, or AddEmitter would see the default `loop`, and the value
    // read for `duration` would replace what the emitters had extended.
    file.Read(file.Root(), fields, *effect);
    for (pugi::xml_node node : file.Root().children("emitter")) effect->AddEmitter(file, node);
    if (effect->emitters.empty()) file.ReportError(file.Root(), "there is no <emitter>");
    error = file.Error();
    return error.empty() ? effect : nullptr;
}

float ParticleEffect::MaxLifetime() const {
    float maxLifetime = 0;
    for (const Emitter& emitter : emitters) maxLifetime = std::max(maxLifetime, emitter.lifetime.to);
    return maxLifetime;
}

size_t ParticleEffect::MaxParticles() const {
    float count = 0;
    for (const Emitter& emitter : emitters) {
        // In a loop, a burst can return while earlier ones still live: lives of 3 seconds and a
        // round of 2 count as 3 / 2 + 1 = 2.5 bursts. A duration of 0 counts one burst and avoids
        // the division.
        const float bursts = loop && duration > 0 ? emitter.lifetime.to / duration + 1 : 1;
        // The final 1 covers fractions: 5 per second for 0.5 seconds is 2.5, but 3 particles can
        // exist at once.
        count += emitter.burstCount * bursts + emitter.countPerSecond * emitter.lifetime.to + 1;
    }
    return size_t(count);
}
