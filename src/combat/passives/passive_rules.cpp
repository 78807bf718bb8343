/*
 * Interprets the table rows of passive skills and keeps no state of its own. ActiveRows picks the
 * rows that count at an awakening, and FormOf decides how each of them is run. Stats, strikes and
 * conditions are looked up in constant tables, so a new effect or trigger needs its entry there,
 * or FormOf answers Unsupported for it.
 */
#include "combat/passives/passive_rules.h"

#include <algorithm>

#include "store/families/player.h"

namespace PassiveRules {

namespace {

using Effect = ePassiveEffect;
using Stat = eEffectType;
using Trigger = ePassiveType;

struct StatRow {
    Effect effect;
    Stat stat;
};
// StatsOf returns a span that points into this table, so the table has to outlive every caller's
// row.
constexpr StatRow StatRows[] = {
    {Effect::Atk, Stat::AtkBase},
    {Effect::Hp, Stat::HpBase},
    {Effect::Def, Stat::DefBase},
    {Effect::Pierce, Stat::Pierce},
    {Effect::AtkSpd, Stat::Spd},
    {Effect::MovSpd, Stat::Mov},
    {Effect::CrtRate, Stat::CrtRate},
    {Effect::CrtDmg, Stat::CrtDam},
    {Effect::SkillDmg, Stat::SkillDamage},
    {Effect::NormalAtk, Stat::NormalAtk},
    {Effect::NormalCrtDmg, Stat::NormalCrtDmg},
    {Effect::AtkRange, Stat::AtkRange},
    {Effect::DecDmg, Stat::DmgDec},
    {Effect::SkillCrt, Stat::SkillCrt},
    {Effect::GoldRate, Stat::GoldDropRate},
    {Effect::ExpRate, Stat::ExpDropRate},
    {Effect::NormalAtkAdd, Stat::NormalAtkAdd},
    {Effect::NormalAtkAddDmg, Stat::NormalAtkAddDmg},
    {Effect::NormalAtkTarget, Stat::NormalAtkTarget},
    {Effect::SummonAtk, Stat::SummonAtk},
    {Effect::SummonCrtRate, Stat::SummonCrtRate},
    {Effect::SummonCrtDam, Stat::SummonCrtDam},
    {Effect::SummonMov, Stat::SummonMov},
    {Effect::SummonCooltime, Stat::SummonCoolDec},
    {Effect::SummonRange, Stat::summonRange},
    {Effect::SummonDmg, Stat::SummonDmg},
    {Effect::SummonPierce, Stat::SummonPierce},
    {Effect::SummonTime, Stat::SummonTime},
    {Effect::SummonAtkAdd, Stat::SummonAddSkill},
    {Effect::SummonAtkDouble, Stat::summonAddSkillRate},
    {Effect::MoreSummon, Stat::summonAdd},
    {Effect::AtkSpdLimit, Stat::AtkLimit},
    {Effect::Immortal, Stat::Immortal},
};
constexpr Stat DungeonBonuses[] = {Stat::DgBonus, Stat::DgGoldBonus, Stat::DgReinStoneBonus, Stat::DgPetBonus,
                                   Stat::DgAwakenStoneBonus};

// Each row: effect, isLaser, aim, usesSkillDamage.
constexpr StrikeKind Strikes[] = {
    {Effect::ThunderForward, false, StrikeKind::Ahead, false},
    {Effect::ThunderAround, false, StrikeKind::Around, false},
    {Effect::ThunderTarget, false, StrikeKind::Target, false},
    {Effect::ThunderForwardS, false, StrikeKind::Ahead, true},
    {Effect::ThunderAroundS, false, StrikeKind::Around, true},
    {Effect::ThunderTargetS, false, StrikeKind::Target, true},
    {Effect::LaserForward, true, StrikeKind::Ahead, false},
    {Effect::LaserTarget, true, StrikeKind::Target, false},
    {Effect::LaserForwardS, true, StrikeKind::Ahead, true},
    {Effect::LaserTargetS, true, StrikeKind::Target, true},
};

// Some conditions compare their threshold differently if the row has a duration.
struct Condition {
    Trigger trigger;
    // The last argument is true for a row whose duration is above 0.
    bool (*isMet)(const PassiveFacts& facts, int threshold, bool timed);
};
// The counted triggers are absent, since their rows count events instead. The entry for None lets
// rows without a trigger through FormOf and makes a timed one due at Start. An untimed
// enableShield row ignores its threshold: one shield is enough.
constexpr Condition Conditions[] = {
    {Trigger::None, [](auto&, int, bool) { return true; }},
    {Trigger::HpLess,
     [](auto& facts, int rate, bool timed) {
         // For an opponent this condition only starts effects with a duration.
         return (timed || facts.isPlayersHero) && facts.healthFraction <= float(rate) / 1e6f;
     }},
    {Trigger::UseSkillCntMore,
     [](auto& facts, int casts, bool timed) {
         // With a threshold of 3, a timed row starts at the third cast, but an untimed one applies
         // only from the fourth.
         return timed ? facts.skillsCast >= casts : facts.skillsCast > casts;
     }},
    {Trigger::UseSkillCntLess,
     [](auto& facts, int casts, bool timed) {
         // With a threshold of 3, a timed row still accepts the third cast, while an untimed one
         // ends with it.
         return timed ? facts.skillsCast <= casts : facts.skillsCast < casts;
     }},
    {Trigger::enableShield,
     [](auto& facts, int shields, bool timed) { return facts.shields > (timed ? shields : 0); }},
    {Trigger::TimeMore, [](auto& facts, int seconds, bool) { return facts.seconds >= seconds; }},
    {Trigger::enableSummon, [](auto& facts, int summons, bool) { return facts.summons >= summons; }},
};

// Returns the first match, or null. The array is taken by reference, so the pointer leads into the
// table itself and not into a copy.
template <class Row, size_t Size, class Key>
const Row* Find(const Row (&rows)[Size], Key Row::* field, Key key) {
    const auto found = std::ranges::find(rows, key, field);
    return found == std::end(rows) ? nullptr : found;
}

// Returns false for a row that replaces earlier ones with the same trigger and effect.
bool IsAdditive(const PassiveEffect& row) {
    // Depends on the order of ePassiveEffect: the range starts with NormalAtkAdd and stops just
    // before DmgSec. An effect inserted between them becomes additive as well.
    const bool addsToAttacks =
        row.passiveEffect >= Effect::NormalAtkAdd && row.passiveEffect < Effect::DmgSec;
    return addsToAttacks || (row.passiveType == Trigger::None && row.duration < 0);
}

}  // namespace

// The order of the checks matters. Strikes have no stats and would fail the next test, so they
// come first. Duration is tested before the trigger, so that a row without a trigger but with a
// duration is Timed and not Permanent.
Form FormOf(const PassiveEffect& row) {
    const Trigger trigger = row.passiveType;
    if (FindStrike(row.passiveEffect))
        return trigger == Trigger::NormalAtkCount || trigger == Trigger::UseSkillCount ? Form::Strike
                                                                                       : Form::Unsupported;
    constexpr Effect otherEffects[] = {Effect::EffectMulti, Effect::Heal, Effect::Shield, Effect::AtkAdd};
    if (StatsOf(row.passiveEffect).empty() && std::ranges::count(otherEffects, row.passiveEffect) == 0)
        return Form::Unsupported;
    if (!IsCounted(trigger) && !Find(Conditions, &Condition::trigger, trigger)) return Form::Unsupported;
    if (row.duration > 0) return Form::Timed;
    if (trigger == Trigger::None) return Form::Permanent;
    return IsCounted(trigger) ? Form::Counted : Form::Conditional;
}

bool IsCounted(Trigger trigger) {
    return trigger == Trigger::HitCount || trigger == Trigger::UseSkillCount ||
           trigger == Trigger::NormalAtkCount;
}

// A trigger without an entry, such as a counted one, is never met here.
bool IsConditionMet(const PassiveEffect& row, const PassiveFacts& facts) {
    const Condition* condition = Find(Conditions, &Condition::trigger, row.passiveType);
    return condition && condition->isMet(facts, row.typeValue, row.duration > 0);
}

// Later groups override earlier ones. If the normal rows and the first awakening both raise Atk on
// HpLess, only the awakening's row remains; if both raise it permanently, with no trigger and a
// negative duration, both stay and add up. The second awakening comes on top of the first and
// doesn't skip it.
std::vector<PassiveEffect> ActiveRows(const dSkillPassive& passive, int awakening) {
    std::vector<PassiveEffect> rows;
    const auto add = [&rows](const std::vector<PassiveEffect>& group) {
        for (const PassiveEffect& row : group) {
            // Earlier rows are erased before the new one is added, as it would otherwise match and
            // remove itself.
            if (!IsAdditive(row))
                std::erase_if(rows, [&row](const PassiveEffect& earlier) {
                    return !IsAdditive(earlier) && earlier.passiveType == row.passiveType &&
                           earlier.passiveEffect == row.passiveEffect;
                });
            rows.push_back(row);
        }
    };
    add(passive.NormalEffect);
    if (awakening >= DataHandler::Const->FirstAwaken) add(passive.FirstAwaken);
    if (awakening >= DataHandler::Const->SecondAwaken) add(passive.SecondAwaken);
    return rows;
}

std::span<const Stat> StatsOf(Effect effect) {
    // Despite its name, DGSkip raises the rewards of dungeons.
    if (effect == Effect::DGSkip) return DungeonBonuses;
    const StatRow* row = Find(StatRows, &StatRow::effect, effect);
    // An empty span means that the effect changes no stat, which FormOf uses to sort out
    // unsupported rows.
    return row ? std::span(&row->stat, 1) : std::span<const Stat>();
}

// The multiplier applies to effects that grow with the skill's level, except those of awakenings.
bool IsMultipliable(const PassiveEffect& row) {
    // Leaving out EffectMulti keeps a multiplier from multiplying itself or another one.
    return row.awakenGrade <= 1 && row.effectValueInc > 0 && row.passiveEffect != Effect::EffectMulti;
}

// Null means that the effect is not a strike; FormOf relies on that.
const StrikeKind* FindStrike(Effect effect) {
    return Find(Strikes, &StrikeKind::effect, effect);
}

}  // namespace PassiveRules
