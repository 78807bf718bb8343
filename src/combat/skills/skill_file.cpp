/*
 * Turns a skill's XML file into a SkillFile and checks it on the way. SkillFile::Load hands the
 * file to a Reader, which first reads the root's attributes and the parts, such as areas and
 * pictures, and only then the lists of steps that refer to them. Errors don't stop the reading;
 * they go to the XmlFile, and Load drops the result if there is one. Functions here may therefore
 * leave odd values behind after they report an error. Later, SkillStep::AppliesTo tells whether a
 * step runs in a given repetition.
 */
#include "combat/skills/skill_file.h"

#include <algorithm>

#include "combat/skills/skill_element.h"
#include "combat/skills/skill_verbs.h"
#include "engine/audio/audio.h"
#include "engine/draw/particle_effect.h"
#include "engine/skeleton/skeleton_data.h"

namespace {

constexpr int MaxCount = 40;  // The limit for repetitions, copies, shots and all else that ReadCount reads.

void ReadLocation(SkillElement& element, SkillLocation& location) {
    element.ReadChoice("place", location,
                       {{"here", SkillLocation::Here},
                        {"cast", SkillLocation::Cast},
                        {"caster", SkillLocation::Caster},
                        {"target", SkillLocation::Target}});
}

void ReadCount(SkillElement& element, const char* name, int& count) {
    if (element.Read(name, count))
        element.Require(count >= 1 && count <= MaxCount,
                        std::string(name) + " is 1 to " + std::to_string(MaxCount));
}

// Reads awakened="1 2" as a bit for each number of awakenings.
unsigned ReadAwakenings(XmlFile& file, pugi::xml_node node) {
    const pugi::xml_attribute attribute = node.attribute("awakened");
    if (!attribute) return 0b111;
    // For "1 2" this sets bits 1 and 2, which gives 0b110. An attribute without digits gives 0,
    // which matches no number of awakenings.
    unsigned mask = 0;
    for (const char digit : std::string_view(attribute.value())) {
        if (digit >= '0' && digit <= '2')
            mask |= 1u << (digit - '0');
        else if (digit != ' ')
            file.ReportError(node, "awakened lists 0, 1 or 2");
    }
    // A step's SkillElement would otherwise report `awakened` as unknown when it is destroyed.
    node.remove_attribute(attribute);
    return mask;
}

// Reads one file and is then used up, since Read moves skill_ out. The methods for parts fill
// skill_ in place, so that steps can look up in it what was read before.
class Reader {
public:
    explicit Reader(XmlFile& file) : file_(file) {}
    SkillFile Read();

private:
    void ReadRoot(pugi::xml_node node);
    void ReadArea(pugi::xml_node node);
    void ReadPicture(pugi::xml_node node);
    void ReadSound(pugi::xml_node node);
    void ReadShots(pugi::xml_node node);
    void ReadBombs(pugi::xml_node node);
    void ReadSummons(pugi::xml_node node);
    void ReadStepLists(pugi::xml_node node, SkillSpawnSettings& settings);
    SkillSteps ReadSteps(pugi::xml_node list);
    SkillStep ReadStep(pugi::xml_node node);

    // The name is checked before the part is added, since the search would otherwise find the part
    // itself. The returned reference is valid only until the next part is added to the same list.
    template <class Part>
    Part& AddNamed(SkillElement& element, std::vector<Part>& parts) {
        Part part;
        element.ReadRequired("name", part.name);
        element.Require(std::ranges::find(parts, part.name, &Part::name) == parts.end(), "the name is taken");
        return parts.emplace_back(std::move(part));
    }

    XmlFile& file_;
    SkillFile skill_;
};

SkillFile Reader::Read() {
    using ReadPart = void (Reader::*)(pugi::xml_node);
    constexpr std::pair<std::string_view, ReadPart> parts[] = {
        {"area", &Reader::ReadArea},   {"picture", &Reader::ReadPicture}, {"sound", &Reader::ReadSound},
        {"shots", &Reader::ReadShots}, {"bombs", &Reader::ReadBombs},     {"summons", &Reader::ReadSummons}};
    const pugi::xml_node root = file_.Root();
    ReadRoot(root);
    // Parts may stand in any order. Only the first "steps" element is let through here; a second
    // one is reported as unexpected, since it would never be read.
    for (const pugi::xml_node node : root.children()) {
        const std::string_view name = node.name();
        const auto part = std::ranges::find(parts, name, &std::pair<std::string_view, ReadPart>::first);
        if (part != std::end(parts))
            (this->*part->second)(node);
        else if (name != "steps" || node != root.child("steps"))
            file_.ReportError(node, "unexpected element <" + std::string(name) + ">");
    }
    // Steps are read last, since they may name any of the other parts.
    ReadStepLists(root.child("shots"), skill_.shots);
    // If the skill has no such element, child() gives an empty node without children, and the
    // settings keep their empty lists.
    ReadStepLists(root.child("bombs"), skill_.bombs);
    ReadStepLists(root.child("summons"), skill_.summons);
    skill_.steps = ReadSteps(root.child("steps"));
    if (skill_.steps.empty()) file_.ReportError(root, "a skill needs <steps>");
    // A plain return doesn't move a member; without std::move, the whole skill would be copied.
    return std::move(skill_);
}

void Reader::ReadRoot(pugi::xml_node node) {
    SkillElement element(file_, node);
    for (const auto& [name, location] : {std::pair{"place", &skill_.location}, {"follows", &skill_.follows}})
        element.ReadChoice(name, *location,
                           {{"caster", SkillLocation::Caster}, {"target", SkillLocation::Target}});
    element.Read("speed", skill_.speed);
    element.Read("channelled", skill_.channeled);
    ReadCount(element, "instances", skill_.instances);
    element.ReadRequired("range", skill_.range);
    element.ReadRequired("lasts", skill_.duration);
    ReadCount(element, "count", skill_.count);
    element.Read("interval", skill_.interval);
    element.Read("seconds", skill_.pulseSeconds);
    element.Read("shake", skill_.shake);
    element.Read("vibrato", skill_.vibrato);
}

void Reader::ReadArea(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillArea& area = AddNamed(element, skill_.areas);
    ReadLocation(element, area.location);
    element.ReadRequired("size", area.size);
    element.Read("offset", area.offset);
    element.Read("hollow", area.hollow);
}

void Reader::ReadPicture(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillPicture& picture = AddNamed(element, skill_.pictures);
    ReadLocation(element, picture.location);
    element.Read("order", picture.drawOrder);
    ReadCount(element, "copies", picture.copies);
    element.Read("lift", picture.lifts);
    element.Read("tint", picture.tints);
    element.Read("flat", picture.heightScale);
    element.Read("follows", picture.follows);
    element.Read("lingers", picture.lingers);
    element.Read("grounded", picture.grounded);
    element.Read("turns", picture.turns);
    element.Read("spans", picture.spans);
    element.Read("grows", picture.grows);

    // Emitters are sorted into one effect for each number of awakenings: one without `awakened`
    // goes into all three, one with "0" only into the first.
    std::array<ParticleEffect, MaxAwakenings + 1> effects;
    for (const pugi::xml_node emitter : node.children()) {
        if (std::string_view(emitter.name()) != "emitter")
            file_.ReportError(emitter, "a picture can only contain <emitter>s");
        const unsigned mask = ReadAwakenings(file_, emitter);
        for (size_t awakenings = 0; awakenings <= MaxAwakenings; ++awakenings)
            if (mask >> awakenings & 1) effects[awakenings].AddEmitter(file_, emitter);
    }
    element.Require(node.first_child(), "a picture needs an <emitter>");
    // An effect without emitters stays null, which means that nothing is shown. If all emitters
    // have awakened="1 2", that is the case for a cast without awakenings.
    for (size_t awakenings = 0; awakenings <= MaxAwakenings; ++awakenings)
        if (!effects[awakenings].emitters.empty())
            picture.effects[awakenings] = std::make_shared<ParticleEffect>(std::move(effects[awakenings]));
}

void Reader::ReadSound(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillSound& sound = AddNamed(element, skill_.sounds);
    element.ReadRequired("file", sound.files);
    element.Read("volume", sound.volume);
    element.Read("pitch", sound.pitches);
    for (std::string& file : sound.files) {
        file = "sfx/" + file;
        element.Require(Audio::Has(file), "there is no sound " + file);
    }
}

void Reader::ReadShots(pugi::xml_node node) {
    using enum ShotSettings::Flight;
    SkillElement element(file_, node);
    ShotSettings& shots = skill_.shots;
    // A count of 0 means that no such element was read yet, so a second one is reported. The 1 set
    // below marks it as read and is the default if `count` is missing.
    element.Require(shots.count == 0, "a skill has one kind of shots");
    shots.count = 1;
    ReadCount(element, "count", shots.count);
    element.ReadChoice("flight", shots.flight,
                       {{"ahead", Ahead}, {"aimed", Aimed}, {"across", Across}, {"still", Still}});
    element.ReadRequired("size", shots.size);
    element.ReadRequired("seconds", shots.seconds);
    element.Read("speed", shots.speed);
    element.Read("offset", shots.offset);
    element.Read("angle", shots.angle);
    element.Read("fan", shots.fan);
    element.Read("pierces", shots.pierces);
}

void Reader::ReadBombs(pugi::xml_node node) {
    using enum BombSettings::Flight;
    SkillElement element(file_, node);
    BombSettings& bombs = skill_.bombs;
    element.Require(bombs.count == 0, "a skill has one kind of bombs");
    bombs.count = 1;
    ReadCount(element, "count", bombs.count);
    element.ReadChoice("flight", bombs.flight,
                       {{"straight", Straight},
                        {"arc", Arc},
                        {"scatter", Scatter},
                        {"scatterArc", ScatterArc},
                        {"hops", Hops}});
    element.ReadRequired("seconds", bombs.seconds);
    element.Read("seeks", bombs.seeks);
    element.Read("scatter", bombs.scatter);
    element.Read("stays", bombs.staySeconds);
    ReadCount(element, "hops", bombs.hops);
}

void Reader::ReadSummons(pugi::xml_node node) {
    using enum SummonSettings::Attack;
    SkillElement element(file_, node);
    SummonSettings& summons = skill_.summons;
    element.Require(summons.count == 0, "a skill has one kind of summoned fighters");
    summons.count = 1;
    ReadCount(element, "count", summons.count);
    element.ReadChoice("attack", summons.attack,
                       {{"none", None},
                        {"nearest", Nearest},
                        {"farthest", Farthest},
                        {"around", Around},
                        {"several", Several},
                        {"crowd", Crowd},
                        {"shots", Shots},
                        {"heal", Heal}});
    element.ReadRequired("figure", summons.figures);
    element.ReadRequired("seconds", summons.seconds);
    element.ReadRequired("speed", summons.speed);
    element.ReadRequired("range", summons.range);
    element.ReadRequired("rest", summons.attackDelay);
    element.Read("attackSpeed", summons.attackSpeed);
    element.Read("size", summons.size);
    element.Read("targets", summons.targets);
    element.Read("criticalRate", summons.criticalRate);
    element.Read("criticalDamage", summons.criticalDamage);
    element.Read("criticalShare", summons.criticalDamageFactor);
    // Looks in the XML instead of at skill_.shots.count, which is still 0 if the shots stand below
    // the summons.
    element.Require(summons.attack != Shots || node.parent().child("shots"), "the skill has no <shots>");
    // Loads each skeleton now, so that a failure is reported as an error of the skill's file.
    for (const std::string& figure : summons.figures)
        if (std::string error; !SkeletonData::Load(figure, &error)) element.ReportError(error);
}

void Reader::ReadStepLists(pugi::xml_node node, SkillSpawnSettings& settings) {
    for (const pugi::xml_node list : node.children()) {
        const std::string_view name = list.name();
        if (name != "steps" && name != "landed")
            file_.ReportError(list, "only <steps> and <landed> can stand here");
        (name == "steps" ? settings.steps : settings.landed) = ReadSteps(list);
    }
}

SkillSteps Reader::ReadSteps(pugi::xml_node list) {
    SkillSteps steps;
    for (const pugi::xml_node node : list.children()) {
        // This has to be asked before ReadStep, which removes `at` from the node.
        const bool timed = node.attribute("at");
        SkillStep step = ReadStep(node);
        const float previousStart = steps.empty() ? 0 : steps.back().startSeconds;
        // A step without `at` starts together with the one above it, or at 0 if it is the first.
        // So 0.5, none, 0.8 gives 0.5, 0.5, 0.8, while 0.3 after 0.5 is an error. In a valid list
        // the start times thus never decrease, and none is negative.
        if (!timed) step.startSeconds = previousStart;
        if (step.startSeconds < previousStart)
            file_.ReportError(node, "it starts earlier than the step above it");
        steps.push_back(std::move(step));
    }
    return steps;
}

SkillStep Reader::ReadStep(pugi::xml_node node) {
    SkillElement element(file_, node);
    SkillStep step;
    step.verb = SkillVerb::Find(node.name());
    if (!step.verb) {
        element.ReportError("there is no verb " + std::string(node.name()));
        // The step keeps a null verb, which never reaches a cast because the error makes Load
        // return null.
        return step;
    }
    element.Read("at", step.startSeconds);
    step.awakeningsMask = ReadAwakenings(file_, node);
    // Without `beat`, the step keeps 1 and -1, the first and the last repetition, and so runs in
    // each.
    if (FloatRange repetitions; element.Read("beat", repetitions)) {
        step.firstRepetition = int(repetitions.from);
        step.lastRepetition = int(repetitions.to);
    }
    // The verb reads its own attributes while `element` still exists; what it leaves unread is
    // then reported.
    if (step.verb->read) step.verb->read(element, skill_, step);
    step.steps = ReadSteps(node);
    // Fails if both sides are equal: a verb that repeats has no steps inside, or one that doesn't
    // repeat has some.
    element.Require(step.steps.empty() != step.verb->repeats,
                    step.verb->repeats ? "it needs steps inside" : "it takes no steps inside");
    return step;
}

}  // namespace

bool SkillStep::AppliesTo(size_t awakenings, int repetitionIndex, int repetitionCount) const {
    // Turns a number that counts from 1, or from the end if negative, into an index. With 5
    // repetitions, 1 gives 0, -2 gives 3 and -1 gives 4, so the defaults cover 0 to 4.
    const auto index = [&](int number) { return number < 0 ? repetitionCount + number : number - 1; };
    return (awakeningsMask >> awakenings & 1) && repetitionIndex >= index(firstRepetition) &&
           repetitionIndex <= index(lastRepetition);
}

std::shared_ptr<const SkillFile> SkillFile::Load(const std::string& path, std::string& error) {
    XmlFile file(path);
    auto skill = std::make_shared<SkillFile>(Reader(file).Read());
    // By now the Reader's elements are all destroyed, so errors about unread attributes are
    // included. After a success this clears an older error of the caller.
    error = file.Error();
    return error.empty() ? skill : nullptr;
}
