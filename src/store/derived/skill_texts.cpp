// The descriptions of skills: texts in the player's language, filled with the skill's values.
#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/skills.h"
#include "store/rows.h"

using LocalizationText::GetText;

namespace FormatString {

namespace {

using Text::Value;

// Functions that return the values for the placeholders {0}, {1} … of a text. Unused ones are null.
template <class Source>
using TextValues = std::array<Value (*)(const Source&), 6>;

// Source is the type of the row that the values come from, and the functions in the table must
// take the same type. The caller looks up the row, so this function needs no id.
template <class Source>
std::string Describe(const std::string& key, const TextValues<Source>& functions, const Source& source) {
    std::vector<Value> values;
    // Null functions are skipped and leave no gap. The first function therefore fills {0} and the
    // next {1}, as long as the unused entries stand at the end. A null between two functions would
    // move the later values to lower placeholders.
    for (auto function : functions)
        if (function) values.push_back(function(source));
    return Text::Fill(GetText(key), values);
}

// How a value of a row is written. All formats except Whole expect millionths.
enum class NumberFormat { Whole, Percent, Reduction, Times, WholeTimes };
// An amount of 2,500,000 gives 250 as Percent, 2.5 as Times and 2 as WholeTimes, which drops the
// fraction. Reduction turns the sign around, so that -200,000 reads as 20 in a text that already
// speaks of a decrease.
Value FormatNumber(double amount, NumberFormat format) {
    switch (format) {
        case NumberFormat::Whole: return int64_t(amount);
        case NumberFormat::Percent: return Text::Arg(float(amount / 10000));
        case NumberFormat::Reduction: return Text::Arg(float(-amount / 10000));
        case NumberFormat::Times: return Text::Arg(float(amount / 1'000'000));
        case NumberFormat::WholeTimes: return int64_t(amount / 1'000'000);
    }
    // Reached only by a value that is none of the formats above.
    return int64_t(0);
}
// Returns a field's value, after adding `added` to it.
template <auto field, NumberFormat format = NumberFormat::Percent, int added = 0, class Row>
Value FieldValue(const Row& row) {
    // The addition happens before the conversion, so it is in the units of the field. With Whole,
    // a field of 3 and an addition of 2 give 5, but with Percent the same 2 would be two
    // millionths.
    return FormatNumber(double(row.*field) + added, format);
}
using enum NumberFormat;

using Info = ActiveSkillInfo;
// Info is named as the last argument because there is no call here from which the compiler could
// deduce Row. With it, the name stands for a single function that the tables can point to.
constexpr auto Damage = FieldValue<&Info::damage, Percent, 0, Info>;
// Reads the same field as Damage but writes it as a multiple: 1,500,000 becomes 1.5 here and 150
// there.
constexpr auto DamageTimes = FieldValue<&Info::damage, Times, 0, Info>;
constexpr auto Count = FieldValue<&Info::count, Whole, 0, Info>;
constexpr auto Slow = FieldValue<&Info::debuff, Percent, 0, Info>;
template <float Info::* duration>
Value Seconds(const Info& info) {
    // Durations are already in seconds, so they pass without the division that rates need.
    return Text::Arg(info.*duration);
}
constexpr auto AreaSeconds = Seconds<&Info::areaSeconds>;
constexpr auto Interval = Seconds<&Info::interval>;
constexpr auto SlowSeconds = Seconds<&Info::debuffSeconds>;
constexpr auto SummonSeconds = Seconds<&Info::summonSeconds>;

// The comment after each row is the id of its skill, here and in the tables below.
constexpr TextValues<Info> ActiveEffects[] = {
    {Damage},                               // 1
    {Damage},                               // 2
    {Count, Damage},                        // 3
    {AreaSeconds, Interval, Damage},        // 4
    {Damage, SlowSeconds, Slow},            // 5
    {Count, Damage},                        // 6
    {Count, Damage},                        // 7
    {Count, Damage, SlowSeconds, Slow},     // 8
    {AreaSeconds, Interval, Damage},        // 9
    {SummonSeconds, DamageTimes},           // 10
    {Count, Damage},                        // 11
    {Count, Damage},                        // 12
    {Damage},                               // 13
    {Interval, Damage, SlowSeconds, Slow},  // 14
    {Count, Interval, Damage},              // 15
    {Count, Damage},                        // 16
    {Damage},                               // 17
    {Interval, Damage},                     // 18
    {Count, Damage},                        // 19
    {AreaSeconds, Interval, Damage},        // 20
    {AreaSeconds, Interval, Damage},        // 21
    {Count, Damage},                        // 22
    {AreaSeconds, Interval, Damage},        // 23
    {Count, Damage},                        // 24
};

// The placeholders in the texts of all other active skills.
constexpr TextValues<Info> DefaultActiveEffect{Damage, Count, AreaSeconds, Interval, Slow, SlowSeconds};

using Active = dSkillActive;
// V1 and V2 are the values of the first and the second awakening.
template <NumberFormat format = Percent, int added = 0>
constexpr auto V1 = FieldValue<&Active::awakenValue1, format, added, Active>;
// Takes no addition, unlike V1.
template <NumberFormat format = Percent>
constexpr auto V2 = FieldValue<&Active::awakenValue2, format, 0, Active>;
// A skill has a single debuff time, so the texts of both awakenings read this same field.
Value DebuffTime(const Active& skill) {
    return Text::Arg(skill.debuffTime);
}

// The values for the texts of each skill's first and second awakening.
constexpr TextValues<Active> ActiveAwakenings[][2] = {
    {{DebuffTime, V1<>}, {V2<Whole>}},  // 1
    {{V1<Whole>}, {V2<Whole>}},         // 2
    {{V1<>}, {V2<Whole>}},              // 3
    {{V1<>}, {V2<>}},                   // 4
    {{V1<>}, {V2<WholeTimes>}},         // 5
    {{V1<Whole>}, {V2<Whole>}},         // 6
    {{V1<>}, {}},                       // 7
    {{V1<>}, {V2<>}},                   // 8
    {{V1<>}, {V2<>}},                   // 9
    {{}, {}},                           // 10
    {{}, {V2<>}},                       // 11
    {{V1<>}, {V2<Whole>}},              // 12
    {{V1<>}, {DebuffTime, V2<>}},       // 13
    {{V1<>}, {V2<>}},                   // 14
    {{V1<>}, {}},                       // 15
    {{V1<Whole, 2>}, {V2<>}},           // 16: each spark's two strikes, and those that the awakening adds
    {{V1<>}, {}},                       // 17
    {{V1<>}, {V2<>}},                   // 18
    {{DebuffTime, V1<>}, {V2<Whole>}},  // 19
    {{V1<>}, {V2<>}},                   // 20
    {{V1<>}, {V2<>}},                   // 21
    {{V1<Times>}, {DebuffTime, V2<>}},  // 22
    {{V1<Times>}, {V2<Times>}},         // 23
    {{V1<>}, {V2<Whole>}},              // 24
};

// These skills have no row that tells the format, so each value is offered in several and the text
// picks one by its number. An awakenValue1 of 2,000,000 gives 200 for {0}, 2000000 for {1} and 2
// for {2}. Reordering the entries would change what existing texts show.
constexpr TextValues<Active> DefaultActiveAwakenings[2] = {{V1<>, V1<Whole>, V1<Times>, DebuffTime},
                                                           {V2<>, V2<Whole>, V2<Times>, DebuffTime}};

using Passive = dSkillPassive;
using Effect = PassiveEffect;
// These are pointers to fields, not functions, so they can't stand in a table by themselves. The
// templates below take them as arguments and turn each into a function.
constexpr auto Amount = &Effect::effectValue;
constexpr auto Trigger = &Effect::typeValue;
constexpr auto Duration = &Effect::duration;
constexpr auto Cooldown = &Effect::cooltime;

template <auto list, int index>
Effect GetEffect(const Passive& skill) {
    // If the list has no such row, a default effect takes its place, and the text is still filled.
    // The effect is returned as a copy because that default lives only inside this function.
    const Effect* effect = RowAt(skill.*list, index);
    return effect ? *effect : Effect();
}
// Gives the value as the row has it, the same at every level. Values that grow with the skill use
// ValueAtLevel.
template <int index, auto field, NumberFormat format = Percent, int added = 0>
Value EffectValue(const Passive& skill) {
    return FieldValue<field, format, added>(GetEffect<&Passive::NormalEffect, index>(skill));
}
// Reads only the first effect of the awakening's list, so a value in a later row can't be shown
// with it.
template <auto field, NumberFormat format = Percent, int added = 0>
Value FirstAwakening(const Passive& skill) {
    return FieldValue<field, format, added>(GetEffect<&Passive::FirstAwaken, 0>(skill));
}
template <auto field, NumberFormat format = Percent, int added = 0>
Value SecondAwakening(const Passive& skill) {
    return FieldValue<field, format, added>(GetEffect<&Passive::SecondAwaken, 0>(skill));
}
// Adds the amounts before formatting, for a text that gives the sum of both steps: 100,000 and
// 50,000 are shown as 15.
Value BothAwakenings(const Passive& skill) {
    return FormatNumber(GetEffect<&Passive::FirstAwaken, 0>(skill).effectValue +
                            GetEffect<&Passive::SecondAwaken, 0>(skill).effectValue,
                        Percent);
}
// Returns an effect's value at the player's level of the skill.
template <int index>
Value ValueAtLevel(const Passive& skill) {
    const Effect effect = GetEffect<&Passive::NormalEffect, index>(skill);
    // The row's value already holds for level 1, so one level is taken off before the growth is
    // added. Bonus levels count like learned ones.
    const int level = DataHandler::GetSkillLevel(GoodsType::PassiveSkill, skill.id) +
                      StatTotals::Instance.TotalInt(eEffectType::PassiveLvInc) - 1;
    // An amount of 100,000 that grows by 5,000 gives 155,000, shown as 15.5, at level 10 with 2
    // bonus levels. A level of 0 without a bonus would give -1 above, so it is raised to 0 and the
    // text shows the value of level 1.
    return FormatNumber(effect.effectValue + double(effect.effectValueInc) * std::max(level, 0), Percent);
}

// In the tables below, 1 is added to two values that the texts don't show at present.
constexpr TextValues<Passive> PassiveEffects[] = {
    {EffectValue<0, Trigger, Whole>, ValueAtLevel<0>},                                    // 1
    {EffectValue<0, Trigger, Whole>, ValueAtLevel<0>},                                    // 2
    {EffectValue<0, Cooldown, Whole>, ValueAtLevel<0>, EffectValue<0, Duration, Whole>},  // 3
    {ValueAtLevel<0>, ValueAtLevel<1>, ValueAtLevel<2>},                                  // 4
    {EffectValue<0, Trigger>, EffectValue<0, Duration, Whole>, ValueAtLevel<0>},          // 5
    {ValueAtLevel<0>},                                                                    // 6
    {EffectValue<0, Amount, Whole, 1>},                                                   // 7
    {ValueAtLevel<0>},                                                                    // 8
    {ValueAtLevel<1>, EffectValue<0, Amount, Whole>},                                     // 9
    {EffectValue<0, Trigger>, ValueAtLevel<0>, EffectValue<1, Amount, Whole>},            // 10
    {EffectValue<0, Trigger>, EffectValue<0, Amount>, EffectValue<0, Duration, Whole>},   // 11
    {ValueAtLevel<0>, EffectValue<1, Amount, Reduction>},                                 // 12
    {EffectValue<0, Amount>, ValueAtLevel<2>, EffectValue<1, Amount, Reduction>},         // 13
    {EffectValue<0, Trigger, Whole>, ValueAtLevel<0>},                                    // 14
    {ValueAtLevel<0>},                                                                    // 15
    {EffectValue<0, Trigger, Whole>, ValueAtLevel<0>},                                    // 16
    {ValueAtLevel<0>},                                                                    // 17
    {EffectValue<0, Amount, Reduction>, EffectValue<1, Amount, Reduction>, EffectValue<2, Amount>,
     ValueAtLevel<3>},  // 18
};

// A row's position decides which skill it belongs to, so new rows go to the end in the order of
// the ids. The first column is for the first awakening and the second for the next. Empty braces
// belong to a text that gets no values.
constexpr TextValues<Passive> PassiveAwakenings[][2] = {
    {{FirstAwakening<Trigger, Whole>}, {SecondAwakening<Trigger, Whole>}},  // 1
    {{FirstAwakening<Trigger, Whole>}, {SecondAwakening<Amount>}},          // 2
    {{FirstAwakening<Amount, Whole>}, {SecondAwakening<Amount, Whole>}},    // 3
    {{FirstAwakening<Amount>}, {SecondAwakening<Amount>}},                  // 4
    {{FirstAwakening<Amount>}, {SecondAwakening<Duration, Whole>}},         // 5
    {{FirstAwakening<Amount>}, {SecondAwakening<Amount>}},                  // 6
    {{FirstAwakening<Amount>}, {SecondAwakening<Amount>}},                  // 7
    {{}, {}},                                                               // 8
    {{FirstAwakening<Amount>}, {SecondAwakening<Trigger, Whole, 1>}},       // 9
    {{FirstAwakening<Trigger>, FirstAwakening<Amount, Whole>},
     {SecondAwakening<Trigger>, SecondAwakening<Amount>}},                                          // 10
    {{FirstAwakening<Duration, Whole>}, {SecondAwakening<Duration, Whole>}},                        // 11
    {{}, {SecondAwakening<Amount>}},                                                                // 12
    {{FirstAwakening<Amount>}, {}},                                                                 // 13
    {{FirstAwakening<Trigger, Whole>, FirstAwakening<Amount>}, {SecondAwakening<Trigger, Whole>}},  // 14
    {{FirstAwakening<Trigger, Whole>, FirstAwakening<Amount>}, {}},                                 // 15
    {{FirstAwakening<Amount>}, {SecondAwakening<Trigger, Whole>, ValueAtLevel<0>}},                 // 16
    {{FirstAwakening<Amount>}, {BothAwakenings}},                                                   // 17
    {{FirstAwakening<Amount, Whole>}, {SecondAwakening<Trigger, Whole>}},                           // 18
};

constexpr const char* NoDescription = "Empty Description";

template <class Row, size_t Size>
const Row* RowOfSkill(const Row (&rows)[Size], int id) {
    // Ids start at 1. In a table of 18 rows, id 18 finds the last one, while 0 and 19 give null
    // and leave the choice of a fallback to the caller.
    return id >= 1 && id <= int(Size) ? &rows[id - 1] : nullptr;
}

// The active skill 5 and step 2 give "active5_awaken2_desc". The keys of the localized texts must
// match this pattern.
std::string AwakeningTextKey(const char* kind, int id, int step) {
    return kind + std::to_string(id) + "_awaken" + std::to_string(step) + "_desc";
}

}  // namespace

std::string TextActiveEffect(int id) {
    const auto* values = RowOfSkill(ActiveEffects, id);
    // A skill that has a row in the store but none in the table gets the general placeholders. A
    // new active skill can thus be described without a change here, if its text follows their
    // order.
    if (!values && DataHandler::GetSkillActive(id)) values = &DefaultActiveEffect;
    if (!values) return NoDescription;
    return Describe("activedesc" + std::to_string(id), *values, DataHandler::GetActiveInfo(id));
}

std::string TextPassiveEffect(int id) {
    const auto* values = RowOfSkill(PassiveEffects, id);
    // Passive skills have no general placeholders, so a new one shows the fixed text until it gets
    // a row in PassiveEffects.
    if (!values) return NoDescription;
    return Describe("passivedesc" + std::to_string(id), *values, DataHandler::GetPassiveSkillRow(id));
}

std::string TextActiveSkillAwaken(int id, int step) {
    const Active* skill = DataHandler::GetSkillActive(id);
    const auto* steps = RowOfSkill(ActiveAwakenings, id);
    // Needs the skill's row as well, because an id unknown to both the table and the store has
    // nothing to describe.
    if (!steps && skill) steps = &DefaultActiveAwakenings;
    if (!steps) return GetText("awken_empty");
    // If the table knows the id but the store has no row, a default row fills the text. It exists
    // until Describe has returned.
    return Describe(AwakeningTextKey("active", id, step), (*steps)[step == 1 ? 0 : 1],
                    skill ? *skill : Active());
}

std::string TextPassiveSkillAwaken(int id, int step) {
    const auto* steps = RowOfSkill(PassiveAwakenings, id);
    // Only the table decides here whether a skill has awakening texts. The store's row is fetched
    // afterwards.
    if (!steps) return GetText("awken_empty");
    return Describe(AwakeningTextKey("passive", id, step), (*steps)[step <= 1 ? 0 : 1],
                    DataHandler::GetPassiveSkillRow(id));
}

}  // namespace FormatString
