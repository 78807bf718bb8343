/*
 * Defines the verbs that the steps of a skill can use. An entry of the table joins a name to a
 * function that reads the step's attributes, if it has any, and to one that runs the step on a
 * cast. The two share a SkillStep and have to agree on its fields: argument holds an index into
 * areas, pictures or sounds, or else an eActiveType or a ThunderKind. The running functions use
 * such an index without a check, so they depend on the one made while reading.
 */
#include "combat/skills/skill_verbs.h"

#include <algorithm>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "combat/skills/skill_element.h"

namespace {

constexpr int ShakeVibrato = 100;  // Swings a second.

// These functions read the arguments of the verbs.

template <class Part>
void ReadPart(SkillElement& element, const char* kind, const std::vector<Part>& parts, SkillStep& step) {
    std::string name;
    element.ReadRequired(kind, name);
    // For an unknown name the index equals the number of parts, which the next check catches. With
    // the areas "near" and "far", "far" gives 1 and "side" gives 2, which isn't below 2.
    step.argument = size_t(std::ranges::find(parts, name, &Part::name) - parts.begin());
    element.Require(step.argument < parts.size(), "there is no " + std::string(kind) + " " + name);
}

void ReadArea(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    ReadPart(element, "area", skill.areas, step);
}

void ReadPicture(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    ReadPart(element, "picture", skill.pictures, step);
}

void ReadSound(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    ReadPart(element, "sound", skill.sounds, step);
}

template <auto spawned>
void RequireAny(SkillElement& element, const SkillFile& skill, SkillStep&) {
    // The template argument is the member of SkillFile that the verb needs, so one function serves
    // shots, bombs and summons.
    element.Require((skill.*spawned).count > 0, "the skill lacks what this step shoots, throws or summons");
}

void ReadShake(SkillElement& element, const SkillFile&, SkillStep& step) {
    element.ReadRequired("strength", step.amount);
    element.ReadRequired("seconds", step.seconds);
}

void ReadRate(SkillElement& element, const SkillFile&, SkillStep& step) {
    element.ReadRequired("rate", step.amount);
}

void ReadSeries(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    element.Read("plain", step.ignoresHaste);
    element.Read("untilHit", step.untilHit);
    element.Require(skill.interval > 0, "the skill needs an interval");
}

void ReadPulse(SkillElement& element, const SkillFile& skill, SkillStep& step) {
    // A pulse takes the attributes of a series and needs the interval too, since its number of
    // repetitions is derived from it.
    ReadSeries(element, skill, step);
    element.Require(skill.pulseSeconds > 0, "the skill needs seconds for its pulse");
}

void ReadBuff(SkillElement& element, const SkillFile&, SkillStep& step) {
    using enum eActiveType;
    eActiveType kind = None;
    element.ReadChoice("raises", kind,
                       {{"attack", incAtk},
                        {"defence", incDef},
                        {"criticalRate", incCrt},
                        {"criticalDamage", incCrtDam},
                        {"pierce", incPierce},
                        {"moveSpeed", incMove},
                        {"attackSpeed", incSpd},
                        {"skillDamage", incSkillDmg},
                        {"basicAttackDamage", incNAtkDmg},
                        {"shield", setShield},
                        {"extraAttacks", addNormalAttack},
                        {"extraAttackDamage", addNormalAttackDmg}});
    // None isn't among the choices, so it can only be left over from the initial value.
    element.Require(kind != None, "<buff> needs the attribute raises");
    // The verb "buff" casts this back to eActiveType when it runs.
    step.argument = size_t(kind);
    if (kind == setShield)
        element.ReadRequired("seconds", step.seconds);
    else
        element.Read("seconds", step.seconds);  // An awakening may add a shield that needs them.
}

// The underlying type is size_t so that a kind fits into step.argument.
enum ThunderKind : size_t { Plain, Great, Rock };

void ReadThunder(SkillElement& element, const SkillFile&, SkillStep& step) {
    element.ReadChoice<size_t>("kind", step.argument, {{"plain", Plain}, {"great", Great}, {"rock", Rock}});
    // When the step runs, only the great kind is told apart by its argument. A rock differs from
    // plain thunder by the seconds that are passed on, which is why it can't do without them.
    if (step.argument == Rock) element.ReadRequired("seconds", step.seconds);
}

// These functions run the verbs.

float IntervalOf(const Cast& cast, const SkillStep& step) {
    // Full haste makes the interval 0, and Pulse divides by it. The lower limit keeps the number
    // of repetitions finite.
    constexpr float shortest = 1 / 60.f;
    return std::max(step.ignoresHaste ? cast.File().interval : cast.Power().Interval(cast.File().interval),
                    shortest);
}

void Series(Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
    // The number of repetitions is fixed, so haste makes the whole series shorter. A count of 5
    // with 2 extra repetitions gives 7.
    cast.timeline.Repeat(step, repetition.anchor, cast.File().count + cast.Power().extraRepetitions,
                         IntervalOf(cast, step));
}

void Pulse(Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
    constexpr float rounding = 1e-3f;  // 4 seconds contain ten repetitions of 0.4 seconds, not eleven.
    const float interval = IntervalOf(cast, step);
    // Here the duration is fixed, so haste adds repetitions instead: 4 seconds at 0.4 give 10, and
    // with a haste of 250'000 the interval is 0.3 and 13.3 is rounded up to 14. The extra
    // repetitions of an awakening don't count here.
    cast.timeline.Repeat(step, repetition.anchor,
                         int(std::ceil(cast.File().pulseSeconds / interval - rounding)), interval);
}

void Strike(Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
    const SkillArea& area = cast.File().areas[step.argument];
    const Bounds box = cast.BoxOf(area, repetition);
    // No record of earlier hits is passed, unlike in StrikeOnce, so a later repetition can hit the
    // same fighters again.
    cast.ApplyHit({box, area.hollow}, box.center, repetition, {.addsDebuffBonus = area.hollow <= 0});
}

void StrikeOnce(Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
    const Bounds box = cast.BoxOf(cast.File().areas[step.argument], repetition);
    // The record belongs to the cast, so all its "strikeOnce" steps share it until "forget"
    // empties it. A repetition that hits nobody new returns here, and neither ends a series nor
    // makes the caster bounce.
    if (!cast.ApplyHit(box, box.center, repetition, {.alreadyHit = &cast.alreadyHit})) return;
    cast.timeline.EndSeriesOnHit();
    cast.Caster().BounceOffOpponent();
}

void StrikeNearest(Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
    const Bounds box = cast.BoxOf(cast.File().areas[step.argument], repetition);
    // The distance is measured from the caster, but only fighters inside the box count, so a
    // closer one outside it is passed over.
    const Fighter* found =
        cast.GetCombat().targeting.NearestInside(cast.GetSide(), cast.Caster().Position(), box);
    // Returning before AimAt keeps the cast's previous aim when the box is empty.
    if (!found) return;
    cast.AimAt(found);
    cast.ApplyHit(found, box.center, repetition, {});
}

void Heal(Cast& cast, const SkillStep& step, const SkillRepetition&) {
    // The rate comes straight from the step. The cast's power isn't used, so the skill's level and
    // awakenings don't change the healing.
    cast.Caster().HealByRate(int(step.amount));
}

void HealInside(Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
    const Bounds box = cast.BoxOf(cast.File().areas[step.argument], repetition);
    // Selects by the cast's own side, whereas the strikes look for someone to hit.
    cast.GetCombat().targets.OnSide(cast.GetSide(), box).HealByRate(int(step.amount));
}

// The game's skills don't use all of these verbs today.
constexpr SkillVerb Verbs[] = {
    // Repetitions, and the end of the cast.
    {"series", ReadSeries, Series, true},
    {"pulse", ReadPulse, Pulse, true},
    {"stop", nullptr, [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.Stop(); }},

    // Pictures, sounds and the camera.
    {"show", ReadPicture,
     [](Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
         cast.ShowPicture(step.argument, repetition);
     }},
    {"hide", ReadPicture,
     [](Cast& cast, const SkillStep& step, const SkillRepetition&) { cast.HidePicture(step.argument); }},
    {"play", ReadSound,
     [](Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
         cast.PlaySound(step.argument, repetition);
     }},
    {"shake", ReadShake,
     [](Cast& cast, const SkillStep& step, const SkillRepetition&) {
         // The step carries seconds and strength in separate fields, and the call takes the
         // seconds first.
         cast.GetCombat().host.ShakeCamera(step.seconds, step.amount, ShakeVibrato);
     }},
    {"darken", nullptr, [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.SetDarkened(true); }},
    {"lighten", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.SetDarkened(false); }},

    // The target and the direction.
    {"aim", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) {
         // Unlike "strikeNearest", this looks without an area and passes on whatever the search
         // returns.
         cast.AimAt(cast.GetCombat().targeting.Nearest(cast.GetSide(), cast.Caster().Position()));
     }},
    {"face", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.Face(cast.Caster().FacesRight()); }},

    // Hits.
    {"strike", ReadArea, Strike},
    {"strikeOnce", ReadArea, StrikeOnce},
    {"forget", nullptr, [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.alreadyHit = {}; }},
    {"strikeNearest", ReadArea, StrikeNearest},
    {"strikeTarget", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition& repetition) {
         // The target needn't be inside an area. The anchor only supplies the position that goes
         // with the hit.
         cast.ApplyHit(cast.Target(), repetition.anchor->position, repetition, {});
     }},
    {"strikeAll", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition& repetition) {
         // Turns off the cooldown cut for this hit, which the other strikes leave at its default.
         cast.ApplyHit({}, repetition.anchor->position, repetition, {.cutsCooldown = false});
     }},
    {"thunder", ReadThunder,
     [](Cast& cast, const SkillStep& step, const SkillRepetition& repetition) {
         cast.StrikeThunder(repetition.anchor->position, step.argument == Great, step.seconds);
     }},

    // Shots, bombs and summoned fighters.
    {"shoot", RequireAny<&SkillFile::shots>,
     [](Cast& cast, const SkillStep&, const SkillRepetition& repetition) { cast.Shoot(repetition); }},
    {"throw", RequireAny<&SkillFile::bombs>,
     [](Cast& cast, const SkillStep&, const SkillRepetition& repetition) { cast.ThrowBomb(repetition); }},
    {"summon", RequireAny<&SkillFile::summons>,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.SummonFighters(); }},

    // The caster.
    {"heal", ReadRate, Heal},
    {"healInside",
     [](SkillElement& element, const SkillFile& skill, SkillStep& step) {
         // The two readers can fill the same step because the area goes into argument and the rate
         // into amount.
         ReadArea(element, skill, step);
         ReadRate(element, skill, step);
     },
     HealInside},
    {"buff", ReadBuff,
     [](Cast& cast, const SkillStep& step, const SkillRepetition&) {
         // The power goes along because awakenings can bring buffs of their own, beside the one
         // that the step names.
         cast.buffs.Grant(eActiveType(step.argument), step.seconds, cast.Power());
     }},
    {"unbuff", nullptr, [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.buffs.RemoveAll(); }},
    {"rush", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) {
         // This is the same sum as in SkillPool::Range, so the rush covers the distance at which
         // the skill can be used: a range of 3 with 1.5 extra gives 4.5. A change to one of them
         // should be made in both.
         cast.Caster().Rush(cast.File().range + cast.Power().extraRange);
     }},
    {"hold", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.SetCasterFrozen(true); }},
    {"release", nullptr,
     [](Cast& cast, const SkillStep&, const SkillRepetition&) { cast.SetCasterFrozen(false); }},
};

}  // namespace

const SkillVerb* SkillVerb::Find(std::string_view name) {
    const auto found = std::ranges::find(Verbs, name, &SkillVerb::name);
    // The pointer leads into the constant table, so it stays valid and nobody has to free it. An
    // unknown name gives null, which the caller has to check.
    return found == std::end(Verbs) ? nullptr : found;
}
