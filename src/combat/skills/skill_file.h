#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/geometry.h"

struct ParticleEffect;
struct Verb;

// What a file of content/skills/ says; the README there tells every attribute. Names have become indices.

constexpr size_t SkillStages = 3;  // plain, and after each of the two awakenings

// Where an area or a picture stands. Here: at the shot, bomb or summoned fighter whose step names it, else at
// the cast.
enum class SkillPlace { Here, Cast, Caster, Target };

// One call of a verb.
struct SkillStep {
    bool Counts(size_t stage, int beat, int beats) const;

    const Verb* verb = nullptr;
    float at = 0;                      // seconds from the start of its list
    unsigned stages = 0b111;           // in which it counts, a bit each
    int firstBeat = 1, lastBeat = -1;  // … and for which beats of a series; below 0 from the end
    size_t part = 0;                   // the area, picture, sound or kind that it names
    float amount = 0, seconds = 0;
    bool plain = false, untilHit = false;
    std::vector<SkillStep> steps;  // of each beat
};
using SkillSteps = std::vector<SkillStep>;

struct SkillArea {
    std::string name;
    SkillPlace place = SkillPlace::Here;
    Vec2 size, offset;
    float hollow = 0;
};

struct SkillPicture {
    std::string name;
    std::array<std::shared_ptr<const ParticleEffect>, SkillStages> effects;  // null: nothing at that stage
    SkillPlace place = SkillPlace::Here;
    int order = 10, copies = 1;
    std::vector<float> lifts{0};   // by beat
    std::vector<Color> tints{{}};  // by beat
    float flat = 1;
    bool follows = false, lingers = false, grounded = false, turns = false, spans = false, grows = true;
};

struct SkillSound {
    std::string name;
    std::vector<std::string> files;  // one by chance
    float volume = 0.4f;
    std::vector<float> pitches{0};  // semitones, by beat
};

// What shots, bombs and summoned fighters have in common.
struct SkillParts {
    int count = 0;
    SkillSteps steps;   // from when one sets out
    SkillSteps landed;  // each time a bomb arrives, a shot strikes, a summoned fighter's blow lands
};

struct ShotPlan : SkillParts {
    enum class Flight { Ahead, Aimed, Across, Still } flight = Flight::Aimed;
    Vec2 size, offset;
    float speed = 0, seconds = 0, angle = 0, fan = 0;
    bool pierces = true;
};

struct BombPlan : SkillParts {
    enum class Flight { Straight, Arc, Scatter, ScatterArc, Hops } flight = Flight::Arc;
    float seconds = 0, stays = 0;
    bool seeks = false;
    int hops = 1;
    Vec2 scatter{0, 12};  // the least and the most units from the caster, for those that scatter
};

struct SummonPlan : SkillParts {
    enum class Attack {
        None,
        Nearest,
        Farthest,
        Around,
        Several,
        Crowd,
        Shots,
        Heal
    } attack = Attack::Nearest;
    std::vector<std::string> figures;  // by stage
    float seconds = 0, speed = 0, range = 0, rest = 0, attackSpeed = 1;
    Vec2 size;
    int targets = 1;
    int criticalRate = 0, criticalDamage = 0, criticalShare = 0;
};

struct SkillFile {
    // Null, and an error that names file, line and cause, when the file is damaged.
    static std::shared_ptr<const SkillFile> Load(const std::string& path, std::string& error);

    SkillPlace place = SkillPlace::Caster;
    SkillPlace follows = SkillPlace::Cast;  // the fighter that it moves with; Cast: it stays where it is
    float speed = 0;                        // of following, in units a second; 0: at once
    bool channeled = false;
    int instances = 1;
    float range = 0, lasts = 0;
    int count = 1;                    // of a series
    float interval = 0, seconds = 0;  // between two beats; in which a pulse goes on
    float shake = 0;                  // of the camera, by every hit
    int vibrato = 10;

    std::vector<SkillArea> areas;
    std::vector<SkillPicture> pictures;
    std::vector<SkillSound> sounds;
    ShotPlan shots;
    BombPlan bombs;
    SummonPlan summons;
    SkillSteps steps;
};
