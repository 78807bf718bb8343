#include "engine/draw/particle_effect.h"

#include <algorithm>

void ParticleEffect::Add(AuthoredFile& file, pugi::xml_node node) {
    using Field =
        std::variant<float Emitter::*, bool Emitter::*, Span Emitter::*, Vec2 Emitter::*,
                     std::string Emitter::*, std::vector<float> Emitter::*, std::vector<Color> Emitter::*>;
    static const std::vector<std::pair<std::string_view, Field>> fields{
        {"sprite", &Emitter::sprite},   {"count", &Emitter::count},
        {"rate", &Emitter::rate},       {"at", &Emitter::at},
        {"lasts", &Emitter::lasts},     {"life", &Emitter::life},
        {"offset", &Emitter::offset},   {"area", &Emitter::area},
        {"speed", &Emitter::speed},     {"direction", &Emitter::direction},
        {"gravity", &Emitter::gravity}, {"drag", &Emitter::drag},
        {"size", &Emitter::size},       {"angle", &Emitter::angle},
        {"spin", &Emitter::spin},       {"turned", &Emitter::turned},
        {"grow", &Emitter::grow},       {"colors", &Emitter::colors},
        {"add", &Emitter::add},         {"wide", &Emitter::wide},
        {"swing", &Emitter::swing},     {"pathX", &Emitter::pathX},
        {"pathY", &Emitter::pathY},     {"ring", &Emitter::ring},
        {"phase", &Emitter::phase},     {"orbit", &Emitter::orbit},
        {"spread", &Emitter::spread},   {"trail", &Emitter::trail}};

    Emitter& emitter = emitters.emplace_back();
    file.Read(node, fields, emitter);
    if (emitter.sprite.empty()) file.Blame(node, "an emitter needs a sprite");
    if (emitter.life.from <= 0 || emitter.life.to > 60) file.Blame(node, "a life is 0 to 60 seconds");
    if (emitter.count + emitter.rate * emitter.life.to > 2000) file.Blame(node, "too many particles");
    if (file.Error().empty()) emitter.picture = Pictures::Named(emitter.sprite);
    if (!loop) lasts = std::max(lasts, emitter.at + emitter.lasts);
}

std::shared_ptr<const ParticleEffect> ParticleEffect::Load(const std::string& path, std::string& error) {
    using Field = std::variant<float ParticleEffect::*, bool ParticleEffect::*>;
    static const std::vector<std::pair<std::string_view, Field>> fields{{"lasts", &ParticleEffect::lasts},
                                                                        {"ahead", &ParticleEffect::ahead},
                                                                        {"loop", &ParticleEffect::loop}};
    AuthoredFile file(path);
    auto effect = std::make_shared<ParticleEffect>();
    file.Read(file.Root(), fields, *effect);
    for (pugi::xml_node node : file.Root().children("emitter")) effect->Add(file, node);
    if (effect->emitters.empty()) file.Blame(file.Root(), "there is no <emitter>");
    error = file.Error();
    return error.empty() ? effect : nullptr;
}

float ParticleEffect::LongestLife() const {
    float maxLifetime = 0;
    for (const Emitter& emitter : emitters) maxLifetime = std::max(maxLifetime, emitter.life.to);
    return maxLifetime;
}

size_t ParticleEffect::Most() const {
    float count = 0;
    for (const Emitter& emitter : emitters) {
        const float bursts = loop && lasts > 0 ? emitter.life.to / lasts + 1 : 1;
        count += emitter.count * bursts + emitter.rate * emitter.life.to + 1;
    }
    return size_t(count);
}
