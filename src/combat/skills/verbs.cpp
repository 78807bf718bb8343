/*
 * Holds one table of everything a skill step can do, where each row pairs a name with a function
 * that reads the step's arguments and one that carries the step out. Reading checks the arguments
 * against the skill and stores them in the step. Running gets that step as const, so whatever
 * changes during a cast lives in the cast, its timeline or the fight. The step's `part` has no
 * fixed meaning: depending on the verb it is an index into the skill's areas, pictures or sounds,
 * a kind of buff or a kind of thunder. Reader and runner of a row must therefore agree on it.
 */
#include "combat/skills/verbs.h"

#include <algorithm>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "combat/skills/skill_element.h"

namespace {

constexpr int ShakeVibrato = 100;

// Read the arguments.

template <class Part>
void TakePart(SkillElement& element, const char* kind, const std::vector<Part>& parts, SkillStep& step) {
    std::string name;
    element.Need(kind, name);
    // An unknown name leaves the search at the end, so `part` becomes the size of the list: 3 for
    // a list of three. The check below must catch this, since the runners use `part` as an index
    // without looking at the size.
    step.part = size_t(std::ranges::find(parts, name, &Part::name) - parts.begin());
    element.Check(step.part < parts.size(), "there is no " + std::string(kind) + " " + name);
}

void AnArea(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    TakePart(element, "area", skill.areas, step);
}

void APicture(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    TakePart(element, "picture", skill.pictures, step);
}

void ASound(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    TakePart(element, "sound", skill.sounds, step);
}

// `parts` is a pointer to a member of SkillFile, so one function serves shots, bombs and summons.
// It stores nothing in the step and only requires that the skill defines at least one of them.
template <auto parts>
void Having(SkillElement& element, const SkillFile& skill, SkillStep&) {
    element.Check((skill.*parts).count > 0, "the skill has none of them");
}

void AShake(SkillElement& element, const SkillFile&, SkillStep& step) {
    element.Need("strength", step.amount);
    element.Need("seconds", step.seconds);
}

void ARate(SkillElement& element, const SkillFile&, SkillStep& step) {
    element.Need("rate", step.amount);
}

void ARhythm(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    element.Take("plain", step.plain);
    element.Take("untilHit", step.untilHit);
    element.Check(skill.interval > 0, "the skill needs an interval");
}

void APulse(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    ARhythm(element, skill, step);
    // A duration of zero would give Pulse a count of zero, and its steps would never run.
    element.Check(skill.seconds > 0, "the skill needs seconds");
}

void ABuff(SkillElement& element, const SkillFile&, SkillStep& step) {
    using enum eActiveType;
    // None stands for no choice, so that the check after Choose can tell a missing `raises` from a
    // valid one.
    eActiveType kind = None;
    element.Choose("raises", kind,
                   {{"attack", incAtk},
                    {"defence", incDef},
                    {"criticalRate", incCrt},
                    {"criticalDamage", incCrtDam},
                    {"pierce", incPierce},
                    {"moveSpeed", incMove},
                    {"attackSpeed", incSpd},
                    {"skillDamage", incSkillDmg},
                    {"blowDamage", incNAtkDmg},
                    {"shield", setShield},
                    {"blows", addNormalAttack},
                    {"extraBlowDamage", addNormalAttackDmg}});
    element.Check(kind != None, "<buff> needs raises");
    // The row for "buff" casts this number back to eActiveType, so `part` isn't an index here.
    step.part = size_t(kind);
    if (kind == setShield)
        element.Need("seconds", step.seconds);
    else
        element.Take("seconds", step.seconds);  // An awakening may add a shield that needs them.
}

enum ThunderKind : size_t { Plain, Great, Rock };

void AThunder(SkillElement& element, const SkillFile&, SkillStep& step) {
    element.Choose<size_t>("kind", step.part, {{"plain", Plain}, {"great", Great}, {"rock", Rock}});
    // The runner only asks whether the kind is Great. Rock and Plain look the same to it, and the
    // seconds passed along are what sets them apart.
    if (step.part == Rock) element.Need("seconds", step.seconds);
}

// Run the verbs.

float IntervalOf(const Cast& cast, const SkillStep& step) {
    // A positive lower limit keeps Pulse from dividing by zero. It also spreads the repetitions
    // over time: with an interval of 0 they would all be due in the same step of the timeline.
    constexpr float shortest = 1 / 60.f;
    // A `plain` step keeps the interval of the skill file, while others let the power of the cast
    // change it.
    return std::max(step.plain ? cast.File().interval : cast.Power().Interval(cast.File().interval),
                    shortest);
}

// The number of repetitions is fixed by the skill and the power, so a shorter interval makes the
// whole series end sooner. `plain` affects the interval alone: the extra repetitions are added
// either way.
void Series(Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
    cast.timeline.Repeat(step, repetition.here, cast.File().count + cast.Power().moreBeats,
                         IntervalOf(cast, step));
}

// Here the duration is fixed and the count follows from it, so a shorter interval gives more
// repetitions.
void Pulse(Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
    constexpr float rounding = 1e-3f;  // 4 seconds contain ten repetitions of 0.4 seconds, not eleven.
    const float interval = IntervalOf(cast, step);
    // Rounding up counts each repetition that begins before the time is over. For 4 seconds at an
    // interval of 0.3, the quotient 13.33 becomes 14 repetitions, which begin at 0, 0.3 and so on
    // up to 3.9 seconds.
    cast.timeline.Repeat(step, repetition.here, int(std::ceil(cast.File().seconds / interval - rounding)),
                         interval);
}

// Unlike StrikeOnce, this passes no set of fighters already struck, so inside a series it can hit
// the same fighter in each repetition.
void Strike(Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
    const SkillArea& area = cast.File().areas[step.part];
    const Bounds box = cast.BoxOf(area, repetition);
    cast.Strike({box, area.hollow}, box.center, repetition, {.inArea = area.hollow <= 0});
}

// The set `struck` belongs to the cast, not to the step. All `strikeOnce` steps of a cast share
// it, and "forget" empties it so that the same fighters can be struck again.
void StrikeOnce(Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
    const Bounds box = cast.BoxOf(cast.File().areas[step.part], repetition);
    // As long as nobody is hit, the series and the rush go on. The first hit ends both.
    if (!cast.Strike(box, box.center, repetition, {.once = &cast.struck})) return;
    cast.timeline.EndThoseUntilHit();
    cast.Caster().EndRush();
}

// Nearest is measured from the caster, not from the center of the box. The box is computed before
// the cast aims at the fighter found, so the new aim doesn't move it. If nobody is inside, the aim
// stays as it was.
void StrikeNearest(Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
    const Bounds box = cast.BoxOf(cast.File().areas[step.part], repetition);
    const Fighter* found = cast.Fight().targets.NearestInside(cast.GetSide(), cast.Caster().Position(), box);
    if (!found) return;
    cast.AimAt(found);
    cast.Strike(found, box.center, repetition, {});
}

void Heal(Cast& cast, const SkillStep& step, const SkillBeat&) {
    // `amount` also holds the strength of a shake, so the rate is converted to a whole number
    // here.
    cast.Caster().HealShare(int(step.amount));
}

void HealInside(Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
    const Bounds box = cast.BoxOf(cast.File().areas[step.part], repetition);
    // Takes the side of the caster, so a monster with this verb heals monsters.
    cast.Fight().dispatch.Of(cast.GetSide(), box).HealShare(int(step.amount));
}

// The order of the rows has no effect as long as the names are unique, because Find returns the
// first match. A row without arguments has null as its reader. The final `true` belongs to the
// verbs that hand their inner steps to the timeline.
constexpr Verb Verbs[] = {
    // Time.
    {"series", ARhythm, Series, true},
    {"pulse", APulse, Pulse, true},
    {"stop", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.Stop(); }},

    // Pictures, sounds and the camera.
    {"show", APicture,
     [](Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
         cast.Show(step.part, repetition);
     }},
    {"hide", APicture, [](Cast& cast, const SkillStep& step, const SkillBeat&) { cast.Hide(step.part); }},
    {"play", ASound,
     [](Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
         cast.Play(step.part, repetition);
     }},
    {"shake", AShake,
     [](Cast& cast, const SkillStep& step, const SkillBeat&) {
         cast.Fight().host.Shake(step.seconds, step.amount, ShakeVibrato);
     }},
    {"darken", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.Darken(true); }},
    {"lighten", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.Darken(false); }},

    // Direction.
    {"aim", nullptr,
     [](Cast& cast, const SkillStep&, const SkillBeat&) {
         cast.AimAt(cast.Fight().targets.Nearest(cast.GetSide(), cast.Caster().Position()));
     }},
    {"face", nullptr,
     [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.Face(cast.Caster().FacesRight()); }},

    // Hits.
    {"strike", AnArea, Strike},
    {"strikeOnce", AnArea, StrikeOnce},
    {"forget", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.struck = {}; }},
    {"strikeNearest", AnArea, StrikeNearest},
    {"strikeTarget", nullptr,
     [](Cast& cast, const SkillStep&, const SkillBeat& repetition) {
         cast.Strike(cast.Target(), repetition.here->ground, repetition, {});
     }},
    {"strikeAll", nullptr,
     [](Cast& cast, const SkillStep&, const SkillBeat& repetition) {
         // The empty filter stands for everybody, wherever they are. The position only tells where
         // the strike comes from.
         cast.Strike({}, repetition.here->ground, repetition, {.cuts = false});
     }},
    {"thunder", AThunder,
     [](Cast& cast, const SkillStep& step, const SkillBeat& repetition) {
         cast.Thunder(repetition.here->ground, step.part == Great, step.seconds);
     }},

    // Shots, bombs and summoned fighters.
    {"shoot", Having<&SkillFile::shots>,
     [](Cast& cast, const SkillStep&, const SkillBeat& repetition) { cast.Shoot(repetition); }},
    {"throw", Having<&SkillFile::bombs>,
     [](Cast& cast, const SkillStep&, const SkillBeat& repetition) { cast.Throw(repetition); }},
    {"summon", Having<&SkillFile::summons>,
     [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.CallSummons(); }},

    // The caster.
    {"heal", ARate, Heal},
    {"healInside",
     [](SkillElement& element, const SkillFile& skill, SkillStep& step) {
         AnArea(element, skill, step);
         ARate(element, skill, step);
     },
     HealInside},
    {"buff", ABuff,
     [](Cast& cast, const SkillStep& step, const SkillBeat&) {
         cast.buffs.Grant(eActiveType(step.part), step.seconds, cast.Power());
     }},
    {"unbuff", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.buffs.TakeBack(); }},
    {"rush", nullptr,
     [](Cast& cast, const SkillStep&, const SkillBeat&) {
         // The rush covers the range of the skill plus what the power adds. A hit by `strikeOnce`
         // ends it early.
         cast.Caster().Rush(cast.File().range + cast.Power().moreRange);
     }},
    {"hold", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.HoldCaster(true); }},
    {"release", nullptr, [](Cast& cast, const SkillStep&, const SkillBeat&) { cast.HoldCaster(false); }},
};

}  // namespace

// Compares the names one after another. The result points into the constant table, so it stays
// valid as long as the program runs and may be kept.
const Verb* Verb::Find(std::string_view name) {
    const auto found = std::ranges::find(Verbs, name, &Verb::name);
    return found == std::end(Verbs) ? nullptr : found;
}
