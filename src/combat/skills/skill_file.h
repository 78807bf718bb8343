#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/geometry.h"

struct ParticleEffect;
struct SkillVerb;

// What a file in content/skills/ contains. The README there explains every attribute.

constexpr size_t MaxAwakenings = 2;

// Where an area, a picture or a cast is. Here: where the step that names the area or picture runs, which is
// at the cast, or at one of its shots, bombs or summoned fighters.
enum class SkillLocation { Here, Cast, Caster, Target };

// A call of a verb, such as "strike".
struct SkillStep {
    bool AppliesTo(size_t awakenings, int repetitionIndex, int repetitionCount) const;

    const SkillVerb* verb = nullptr;
    float startSeconds = 0;                        // Seconds after the start of its list.
    unsigned awakeningsMask = 0b111;               // Bit 1 is set if it runs with one awakening.
    int firstRepetition = 1, lastRepetition = -1;  // Counted from 1; -1 is the last repetition.
    size_t argument = 0;  // The index of an area, picture or sound, or the kind of a buff or thunder.
    float amount = 0;     // The strength of a shake, or the millionths of their health that fighters regain.
    float seconds = 0;    // Duration of a shake, a shield or the stun by a rock.
    bool ignoresHaste = false;     // Awakenings don't shorten the interval of this series.
    bool untilHit = false;         // This series ends when a "strikeOnce" hits.
    std::vector<SkillStep> steps;  // The steps inside it, which run at each repetition.
};
using SkillSteps = std::vector<SkillStep>;

struct SkillArea {
    std::string name;
    SkillLocation location = SkillLocation::Here;
    Vec2 size, offset;
    float hollow = 0;  // Radius around its center in which the verb "strike" hits nobody.
};

struct SkillPicture {
    std::string name;
    // The index is the number of awakenings. Null: nothing is shown.
    std::array<std::shared_ptr<const ParticleEffect>, MaxAwakenings + 1> effects;
    SkillLocation location = SkillLocation::Here;
    int drawOrder = 10;
    int copies = 1;                // How many of it can be seen at once.
    std::vector<float> lifts{0};   // Units above its place. Repetitions use the values in turn.
    std::vector<Color> tints{{}};  // Repetitions use the colors in turn.
    float heightScale = 1;
    bool follows = false, lingers = false, grounded = false, turns = false, spans = false, grows = true;
};

struct SkillSound {
    std::string name;
    std::vector<std::string> files;  // Each play selects one at random.
    float volume = 0.4f;
    std::vector<float> pitches{0};  // Semitones. Repetitions use the values in turn.
};

// What shots, bombs and summoned fighters have in common.
struct SkillSpawnSettings {
    int count = 0;      // How many there can be at once; 0: the skill has none.
    SkillSteps steps;   // Begin when it is created.
    SkillSteps landed;  // Begin each time a bomb arrives, a shot hits or a summoned fighter attacks.
};

struct ShotSettings : SkillSpawnSettings {
    enum class Flight { Ahead, Aimed, Across, Still } flight = Flight::Aimed;
    Vec2 size, offset;
    float speed = 0, seconds = 0;
    // Degrees. `angle` is how high above straight ahead the first repetition shoots; each later one shoots
    // lower by `fan`.
    float angle = 0, fan = 0;
    bool pierces = true;  // If false, it looks for fighters only once and ends.
};

struct BombSettings : SkillSpawnSettings {
    enum class Flight { Straight, Arc, Scatter, ScatterArc, Hops } flight = Flight::Arc;
    float seconds = 0, staySeconds = 0;
    bool seeks = false;
    int hops = 1;         // How many times a hopping bomb hits.
    Vec2 scatter{0, 12};  // Minimum and maximum distance from the caster, in units.
};

struct SummonSettings : SkillSpawnSettings {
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
    std::vector<std::string> figures;  // Skeletons; the index is the number of awakenings.
    float seconds = 0, speed = 0, range = 0, attackDelay = 0, attackSpeed = 1;
    Vec2 size;
    int targets = 1;
    int criticalRate = 0, criticalDamage = 0, criticalDamageFactor = 0;
};

struct SkillFile {
    // Returns null if the file is invalid. The error names file, line and cause.
    static std::shared_ptr<const SkillFile> Load(const std::string& path, std::string& error);

    SkillLocation location = SkillLocation::Caster;
    SkillLocation follows = SkillLocation::Cast;  // The fighter with whom it moves; Cast: none.
    float speed = 0;                              // Units a second for following; 0: it is there at once.
    bool channeled = false;                       // A new cast must wait until all earlier ones have ended.
    int instances = 1;                            // The number of casts that may play at once.
    float range = 0, duration = 0;
    int count = 1;           // Repetitions in a series.
    float interval = 0;      // Seconds between two repetitions.
    float pulseSeconds = 0;  // How long the verb "pulse" repeats its steps.
    float shake = 0;         // The strength with which hits shake the camera.
    int vibrato = 10;        // Swings of the camera a second.

    std::vector<SkillArea> areas;
    std::vector<SkillPicture> pictures;
    std::vector<SkillSound> sounds;
    ShotSettings shots;
    BombSettings bombs;
    SummonSettings summons;
    SkillSteps steps;
};
