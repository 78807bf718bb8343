#include "combat/passives/passive_rules.h"

#include <algorithm>

#include "store/families/player.h"

namespace PassiveRules {

namespace {

using Does = ePassiveEffect;
using Stat = eEffectType;
using When = ePassiveType;

struct StatRow {
    Does effect;
    Stat stat;
};
constexpr StatRow StatRows[] = {
    {Does::Atk, Stat::AtkBase},
    {Does::Hp, Stat::HpBase},
    {Does::Def, Stat::DefBase},
    {Does::Pierce, Stat::Pierce},
    {Does::AtkSpd, Stat::Spd},
    {Does::MovSpd, Stat::Mov},
    {Does::CrtRate, Stat::CrtRate},
    {Does::CrtDmg, Stat::CrtDam},
    {Does::SkillDmg, Stat::SkillDamage},
    {Does::NormalAtk, Stat::NormalAtk},
    {Does::NormalCrtDmg, Stat::NormalCrtDmg},
    {Does::AtkRange, Stat::AtkRange},
    {Does::DecDmg, Stat::DmgDec},
    {Does::SkillCrt, Stat::SkillCrt},
    {Does::GoldRate, Stat::GoldDropRate},
    {Does::ExpRate, Stat::ExpDropRate},
    {Does::NormalAtkAdd, Stat::NormalAtkAdd},
    {Does::NormalAtkAddDmg, Stat::NormalAtkAddDmg},
    {Does::NormalAtkTarget, Stat::NormalAtkTarget},
    {Does::SummonAtk, Stat::SummonAtk},
    {Does::SummonCrtRate, Stat::SummonCrtRate},
    {Does::SummonCrtDam, Stat::SummonCrtDam},
    {Does::SummonMov, Stat::SummonMov},
    {Does::SummonCooltime, Stat::SummonCoolDec},
    {Does::SummonRange, Stat::summonRange},
    {Does::SummonDmg, Stat::SummonDmg},
    {Does::SummonPierce, Stat::SummonPierce},
    {Does::SummonTime, Stat::SummonTime},
    {Does::SummonAtkAdd, Stat::SummonAddSkill},
    {Does::SummonAtkDouble, Stat::summonAddSkillRate},
    {Does::MoreSummon, Stat::summonAdd},
    {Does::AtkSpdLimit, Stat::AtkLimit},
    {Does::Immortal, Stat::Immortal},
};
constexpr Stat DungeonBonuses[] = {Stat::DgBonus, Stat::DgGoldBonus, Stat::DgReinStoneBonus, Stat::DgPetBonus,
                                   Stat::DgAwakenStoneBonus};

constexpr StrikeKind Strikes[] = {
    {Does::ThunderForward, false, StrikeKind::Ahead, false},
    {Does::ThunderAround, false, StrikeKind::Around, false},
    {Does::ThunderTarget, false, StrikeKind::Target, false},
    {Does::ThunderForwardS, false, StrikeKind::Ahead, true},
    {Does::ThunderAroundS, false, StrikeKind::Around, true},
    {Does::ThunderTargetS, false, StrikeKind::Target, true},
    {Does::LaserForward, true, StrikeKind::Ahead, false},
    {Does::LaserTarget, true, StrikeKind::Target, false},
    {Does::LaserForwardS, true, StrikeKind::Ahead, true},
    {Does::LaserTargetS, true, StrikeKind::Target, true},
};

// Some conditions compare their threshold differently if the row has a duration.
struct Condition {
    When trigger;
    bool (*holds)(const PassiveFacts& facts, int threshold, bool timed);
};
constexpr Condition Conditions[] = {
    {When::None, [](auto&, int, bool) { return true; }},
    {When::HpLess,
     [](auto& facts, int rate, bool timed) {
         return (timed || facts.playersHero) && facts.healthLeft <= float(rate) / 1e6f;
     }},
    {When::UseSkillCntMore,
     [](auto& facts, int casts, bool timed) {
         return timed ? facts.skillsCast >= casts : facts.skillsCast > casts;
     }},
    {When::UseSkillCntLess,
     [](auto& facts, int casts, bool timed) {
         return timed ? facts.skillsCast <= casts : facts.skillsCast < casts;
     }},
    {When::enableShield,
     [](auto& facts, int shields, bool timed) { return facts.shields > (timed ? shields : 0); }},
    {When::TimeMore, [](auto& facts, int seconds, bool) { return facts.seconds >= seconds; }},
    {When::enableSummon, [](auto& facts, int summons, bool) { return facts.summons >= summons; }},
};

template <class Row, size_t Size, class Key>
const Row* Find(const Row (&rows)[Size], Key Row::* field, Key key) {
    const auto found = std::ranges::find(rows, key, field);
    return found == std::end(rows) ? nullptr : found;
}

bool AddsUp(const PassiveEffect& row) {
    const bool addsToBlows = row.passiveEffect >= Does::NormalAtkAdd && row.passiveEffect < Does::DmgSec;
    return addsToBlows || (row.passiveType == When::None && row.duration < 0);
}

}  // namespace

Form FormOf(const PassiveEffect& row) {
    const When trigger = row.passiveType;
    if (StrikeOf(row.passiveEffect))
        return trigger == When::NormalAtkCount || trigger == When::UseSkillCount ? Form::Strike : Form::Idle;
    constexpr Does otherEffects[] = {Does::EffectMulti, Does::Heal, Does::Shield, Does::AtkAdd};
    if (StatsOf(row.passiveEffect).empty() && std::ranges::count(otherEffects, row.passiveEffect) == 0)
        return Form::Idle;
    if (!Counts(trigger) && !Find(Conditions, &Condition::trigger, trigger)) return Form::Idle;
    if (row.duration > 0) return Form::Timed;
    if (trigger == When::None) return Form::Permanent;
    return Counts(trigger) ? Form::Counted : Form::Conditional;
}

bool Counts(When trigger) {
    return trigger == When::HitCount || trigger == When::UseSkillCount || trigger == When::NormalAtkCount;
}

bool Holds(const PassiveEffect& row, const PassiveFacts& facts) {
    const Condition* condition = Find(Conditions, &Condition::trigger, row.passiveType);
    return condition && condition->holds(facts, row.typeValue, row.duration > 0);
}

std::vector<PassiveEffect> RowsInForce(const dSkillPassive& passive, int awakening) {
    std::vector<PassiveEffect> rows;
    const auto add = [&rows](const std::vector<PassiveEffect>& group) {
        for (const PassiveEffect& row : group) {
            if (!AddsUp(row))
                std::erase_if(rows, [&row](const PassiveEffect& earlier) {
                    return !AddsUp(earlier) && earlier.passiveType == row.passiveType &&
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

std::span<const Stat> StatsOf(Does effect) {
    if (effect == Does::DGSkip) return DungeonBonuses;
    const StatRow* row = Find(StatRows, &StatRow::effect, effect);
    return row ? std::span(&row->stat, 1) : std::span<const Stat>();
}

bool Multipliable(const PassiveEffect& row) {
    return row.awakenGrade <= 1 && row.effectValueInc > 0 && row.passiveEffect != Does::EffectMulti;
}

const StrikeKind* StrikeOf(Does effect) {
    return Find(Strikes, &StrikeKind::effect, effect);
}

}  // namespace PassiveRules
