#include "combat/skills/skill_file.h"

#include <algorithm>

#include "combat/skills/skill_element.h"
#include "combat/skills/verbs.h"
#include "engine/audio/audio.h"
#include "engine/draw/particle_effect.h"
#include "engine/skeleton/skeleton_data.h"

namespace {

constexpr int MostParts = 40;  // The limit for instances, copies, shots, bombs and summoned fighters.

void TakePlace(SkillElement& element, SkillPlace& location) {
    element.Choose("place", location,
                   {{"here", SkillPlace::Here},
                    {"cast", SkillPlace::Cast},
                    {"caster", SkillPlace::Caster},
                    {"target", SkillPlace::Target}});
}

void TakeCount(SkillElement& element, const char* name, int& count) {
    if (element.Take(name, count))
        element.Check(count >= 1 && count <= MostParts,
                      std::string(name) + " is 1 to " + std::to_string(MostParts));
}

// Reads awakened="1 2" as a bit for each stage.
unsigned TakeStages(AuthoredFile& file, pugi::xml_node node) {
    const pugi::xml_attribute attribute = node.attribute("awakened");
    if (!attribute) return 0b111;
    unsigned stages = 0;
    for (const char digit : std::string_view(attribute.value())) {
        if (digit >= '0' && digit <= '2')
            stages |= 1u << (digit - '0');
        else if (digit != ' ')
            file.Blame(node, "awakened lists 0, 1 or 2");
    }
    node.remove_attribute(attribute);
    return stages;
}

class Reader {
public:
    explicit Reader(AuthoredFile& file) : file_(file) {}
    SkillFile Read();

private:
    void ReadRoot(pugi::xml_node node);
    void ReadArea(pugi::xml_node node);
    void ReadPicture(pugi::xml_node node);
    void ReadSound(pugi::xml_node node);
    void ReadShots(pugi::xml_node node);
    void ReadBombs(pugi::xml_node node);
    void ReadSummons(pugi::xml_node node);
    void ReadLists(pugi::xml_node node, SkillParts& parts);
    SkillSteps ReadSteps(pugi::xml_node list);
    SkillStep ReadStep(pugi::xml_node node);

    template <class Part>
    Part& Named(SkillElement& element, std::vector<Part>& parts) {
        Part part;
        element.Need("name", part.name);
        element.Check(std::ranges::find(parts, part.name, &Part::name) == parts.end(), "the name is taken");
        return parts.emplace_back(std::move(part));
    }

    AuthoredFile& file_;
    SkillFile skill_;
};

SkillFile Reader::Read() {
    using Read = void (Reader::*)(pugi::xml_node);
    constexpr std::pair<std::string_view, Read> parts[] = {
        {"area", &Reader::ReadArea},   {"picture", &Reader::ReadPicture}, {"sound", &Reader::ReadSound},
        {"shots", &Reader::ReadShots}, {"bombs", &Reader::ReadBombs},     {"summons", &Reader::ReadSummons}};
    const pugi::xml_node root = file_.Root();
    ReadRoot(root);
    for (const pugi::xml_node node : root.children()) {
        const std::string_view name = node.name();
        const auto part = std::ranges::find(parts, name, &std::pair<std::string_view, Read>::first);
        if (part != std::end(parts))
            (this->*part->second)(node);
        else if (name != "steps" || node != root.child("steps"))
            file_.Blame(node, "a skill has no further <" + std::string(name) + ">");
    }
    // Steps are read last, since they may name every other part.
    ReadLists(root.child("shots"), skill_.shots);
    ReadLists(root.child("bombs"), skill_.bombs);
    ReadLists(root.child("summons"), skill_.summons);
    skill_.steps = ReadSteps(root.child("steps"));
    if (skill_.steps.empty()) file_.Blame(root, "a skill needs <steps>");
    return std::move(skill_);
}

void Reader::ReadRoot(pugi::xml_node node) {
    SkillElement element(file_, node);
    for (const auto& [name, location] : {std::pair{"place", &skill_.place}, {"follows", &skill_.follows}})
        element.Choose(name, *location, {{"caster", SkillPlace::Caster}, {"target", SkillPlace::Target}});
    element.Take("speed", skill_.speed);
    element.Take("channelled", skill_.channeled);
    TakeCount(element, "instances", skill_.instances);
    element.Need("range", skill_.range);
    element.Need("lasts", skill_.lasts);
    TakeCount(element, "count", skill_.count);
    element.Take("interval", skill_.interval);
    element.Take("seconds", skill_.seconds);
    element.Take("shake", skill_.shake);
    element.Take("vibrato", skill_.vibrato);
}

void Reader::ReadArea(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillArea& area = Named(element, skill_.areas);
    TakePlace(element, area.place);
    element.Need("size", area.size);
    element.Take("offset", area.offset);
    element.Take("hollow", area.hollow);
}

void Reader::ReadPicture(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillPicture& picture = Named(element, skill_.pictures);
    TakePlace(element, picture.place);
    element.Take("order", picture.order);
    TakeCount(element, "copies", picture.copies);
    element.Take("lift", picture.lifts);
    element.Take("tint", picture.tints);
    element.Take("flat", picture.flat);
    element.Take("follows", picture.follows);
    element.Take("lingers", picture.lingers);
    element.Take("grounded", picture.grounded);
    element.Take("turns", picture.turns);
    element.Take("spans", picture.spans);
    element.Take("grows", picture.grows);

    std::array<ParticleEffect, SkillStages> effects;
    for (const pugi::xml_node emitter : node.children()) {
        if (std::string_view(emitter.name()) != "emitter") file_.Blame(emitter, "a picture holds <emitter>s");
        const unsigned stages = TakeStages(file_, emitter);
        for (size_t stage = 0; stage < SkillStages; ++stage)
            if (stages >> stage & 1) effects[stage].Add(file_, emitter);
    }
    element.Check(node.first_child(), "a picture needs an <emitter>");
    for (size_t stage = 0; stage < SkillStages; ++stage)
        if (!effects[stage].emitters.empty())
            picture.effects[stage] = std::make_shared<ParticleEffect>(std::move(effects[stage]));
}

void Reader::ReadSound(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillSound& sound = Named(element, skill_.sounds);
    element.Need("file", sound.files);
    element.Take("volume", sound.volume);
    element.Take("pitch", sound.pitches);
    for (std::string& file : sound.files) {
        file = "sfx/" + file;
        element.Check(Audio::Has(file), "there is no sound " + file);
    }
}

void Reader::ReadShots(pugi::xml_node node) {
    using enum ShotPlan::Flight;
    SkillElement element(file_, node);
    ShotPlan& shots = skill_.shots;
    element.Check(shots.count == 0, "a skill has one kind of shots");
    shots.count = 1;
    TakeCount(element, "count", shots.count);
    element.Choose("flight", shots.flight,
                   {{"ahead", Ahead}, {"aimed", Aimed}, {"across", Across}, {"still", Still}});
    element.Need("size", shots.size);
    element.Need("seconds", shots.seconds);
    element.Take("speed", shots.speed);
    element.Take("offset", shots.offset);
    element.Take("angle", shots.angle);
    element.Take("fan", shots.fan);
    element.Take("pierces", shots.pierces);
}

void Reader::ReadBombs(pugi::xml_node node) {
    using enum BombPlan::Flight;
    SkillElement element(file_, node);
    BombPlan& bombs = skill_.bombs;
    element.Check(bombs.count == 0, "a skill has one kind of bombs");
    bombs.count = 1;
    TakeCount(element, "count", bombs.count);
    element.Choose("flight", bombs.flight,
                   {{"straight", Straight},
                    {"arc", Arc},
                    {"scatter", Scatter},
                    {"scatterArc", ScatterArc},
                    {"hops", Hops}});
    element.Need("seconds", bombs.seconds);
    element.Take("seeks", bombs.seeks);
    element.Take("scatter", bombs.scatter);
    element.Take("stays", bombs.stays);
    TakeCount(element, "hops", bombs.hops);
}

void Reader::ReadSummons(pugi::xml_node node) {
    using enum SummonPlan::Attack;
    SkillElement element(file_, node);
    SummonPlan& summons = skill_.summons;
    element.Check(summons.count == 0, "a skill has one kind of summoned fighters");
    summons.count = 1;
    TakeCount(element, "count", summons.count);
    element.Choose("attack", summons.attack,
                   {{"none", None},
                    {"nearest", Nearest},
                    {"farthest", Farthest},
                    {"around", Around},
                    {"several", Several},
                    {"crowd", Crowd},
                    {"shots", Shots},
                    {"heal", Heal}});
    element.Need("figure", summons.figures);
    element.Need("seconds", summons.seconds);
    element.Need("speed", summons.speed);
    element.Need("range", summons.range);
    element.Need("rest", summons.rest);
    element.Take("attackSpeed", summons.attackSpeed);
    element.Take("size", summons.size);
    element.Take("targets", summons.targets);
    element.Take("criticalRate", summons.criticalRate);
    element.Take("criticalDamage", summons.criticalDamage);
    element.Take("criticalShare", summons.criticalShare);
    element.Check(summons.attack != Shots || node.parent().child("shots"), "the skill has no <shots>");
    for (const std::string& figure : summons.figures)
        if (std::string error; !SkeletonData::Load(figure, &error)) element.Blame(error);
}

void Reader::ReadLists(pugi::xml_node node, SkillParts& parts) {
    for (const pugi::xml_node list : node.children()) {
        const std::string_view name = list.name();
        if (name != "steps" && name != "landed") file_.Blame(list, "here stand <steps> and <landed>");
        (name == "steps" ? parts.steps : parts.landed) = ReadSteps(list);
    }
}

SkillSteps Reader::ReadSteps(pugi::xml_node list) {
    SkillSteps steps;
    for (const pugi::xml_node node : list.children()) {
        const bool timed = node.attribute("at");
        SkillStep step = ReadStep(node);
        const float previousStart = steps.empty() ? 0 : steps.back().at;
        if (!timed) step.at = previousStart;
        if (step.at < previousStart) file_.Blame(node, "it comes before the step above it");
        steps.push_back(std::move(step));
    }
    return steps;
}

SkillStep Reader::ReadStep(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillStep step;
    step.verb = Verb::Find(node.name());
    if (!step.verb) {
        element.Blame("there is no verb " + std::string(node.name()));
        return step;
    }
    element.Take("at", step.at);
    step.stages = TakeStages(file_, node);
    if (Span repetitions; element.Take("beat", repetitions)) {
        step.firstBeat = int(repetitions.from);
        step.lastBeat = int(repetitions.to);
    }
    if (step.verb->read) step.verb->read(element, skill_, step);
    step.steps = ReadSteps(node);
    element.Check(step.steps.empty() != step.verb->repeats,
                  step.verb->repeats ? "it needs steps inside" : "it takes no steps inside");
    return step;
}

}  // namespace

bool SkillStep::Counts(size_t stage, int repetitionIndex, int count) const {
    const auto index = [&](int number) { return number < 0 ? count + number : number - 1; };
    return (stages >> stage & 1) && repetitionIndex >= index(firstBeat) && repetitionIndex <= index(lastBeat);
}

std::shared_ptr<const SkillFile> SkillFile::Load(const std::string& path, std::string& error) {
    AuthoredFile file(path);
    auto skill = std::make_shared<SkillFile>(Reader(file).Read());
    error = file.Error();
    return error.empty() ? skill : nullptr;
}
