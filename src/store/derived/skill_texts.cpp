// The descriptions of skills: texts in the player's language, filled with values of the skill's row.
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
using Figures = std::array<Value (*)(const Source&), 6>;

template <class Source>
std::string Describe(const std::string& key, const Figures<Source>& functions, const Source& source) {
    std::vector<Value> values;
    for (auto function : functions)
        if (function) values.push_back(function(source));
    return Text::Fill(GetText(key), values);
}

// How a value of a row is written. Percent and Times expect millionths.
enum class As { Whole, Percent, Reduction, Times, WholeTimes };
Value Show(double amount, As format) {
    switch (format) {
        case As::Whole: return int64_t(amount);
        case As::Percent: return Text::Arg(float(amount / 10000));
        case As::Reduction: return Text::Arg(float(-amount / 10000));
        case As::Times: return Text::Arg(float(amount / 1'000'000));
        case As::WholeTimes: return int64_t(amount / 1'000'000);
    }
    return int64_t(0);
}
template <auto field, As format = As::Percent, int added = 0, class Row = void>
Value Of(const Row& row) {
    return Show(double(row.*field) + added, format);
}
using enum As;

using Info = ActiveSkillInfo;
constexpr auto Damage = Of<&Info::damage, Percent, 0, Info>;
constexpr auto Power = Of<&Info::damage, Times, 0, Info>;
constexpr auto Count = Of<&Info::count, Whole, 0, Info>;
constexpr auto Slow = Of<&Info::debuff, Percent, 0, Info>;
template <float Info::* seconds>
Value Seconds(const Info& info) {
    return Text::Arg(info.*seconds);
}
constexpr auto Lasting = Seconds<&Info::seconds>;
constexpr auto Interval = Seconds<&Info::interval>;
constexpr auto SlowFor = Seconds<&Info::debuffSeconds>;
template <int n>
Value Fixed(const Info&) {
    return int64_t(n);
}

// The row of a skill is its id - 1, here and in the tables below.
constexpr Figures<Info> ActiveEffects[] = {
    {Damage},                           // 1
    {Damage},                           // 2
    {Count, Damage},                    // 3
    {Lasting, Interval, Damage},        // 4
    {Damage, SlowFor, Slow},            // 5
    {Fixed<10>, Damage},                // 6
    {Count, Damage},                    // 7
    {Count, Damage, SlowFor, Slow},     // 8
    {Lasting, Interval, Damage},        // 9
    {Fixed<9>, Power},                  // 10
    {Fixed<7>, Damage},                 // 11
    {Fixed<3>, Damage},                 // 12
    {Damage},                           // 13
    {Interval, Damage, SlowFor, Slow},  // 14
    {Count, Interval, Damage},          // 15
    {Fixed<8>, Damage},                 // 16
    {Damage},                           // 17
    {Interval, Damage},                 // 18
    {Count, Damage},                    // 19
    {Lasting, Interval, Damage},        // 20
    {Lasting, Interval, Damage},        // 21
    {Count, Damage},                    // 22
    {Lasting, Interval, Damage},        // 23
    {Fixed<11>, Damage},                // 24
};

// The placeholders in the texts of all other skills.
constexpr Figures<Info> AnyActiveEffect{Damage, Count, Lasting, Interval, Slow, SlowFor};

using Active = dSkillActive;
// V1 and V2 are the values of the first and the second awakening.
template <As format = Percent, int added = 0>
constexpr auto V1 = Of<&Active::awakenValue1, format, added, Active>;
template <As format = Percent>
constexpr auto V2 = Of<&Active::awakenValue2, format, 0, Active>;
Value DebuffTime(const Active& skill) {
    return Text::Arg(skill.debuffTime);
}

// The first and the second awakening.
constexpr Figures<Active> ActiveAwakens[][2] = {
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
    {{V1<Whole, 2>}, {V2<>}},           // 16
    {{V1<>}, {}},                       // 17
    {{V1<>}, {V2<>}},                   // 18
    {{DebuffTime, V1<>}, {V2<Whole>}},  // 19
    {{V1<>}, {V2<>}},                   // 20
    {{V1<>}, {V2<>}},                   // 21
    {{V1<Times>}, {DebuffTime, V2<>}},  // 22
    {{V1<Times>}, {V2<Times>}},         // 23
    {{V1<>}, {V2<Whole>}},              // 24
};

constexpr Figures<Active> AnyActiveAwakens[2] = {{V1<>, V1<Whole>, V1<Times>, DebuffTime},
                                                 {V2<>, V2<Whole>, V2<Times>, DebuffTime}};

using Passive = dSkillPassive;
using Effect = PassiveEffect;
constexpr auto Value1 = &Effect::effectValue;
constexpr auto Trigger = &Effect::typeValue;
constexpr auto Duration = &Effect::duration;
constexpr auto Cooldown = &Effect::cooltime;

template <auto list, int index>
Effect Entry(const Passive& skill) {
    const Effect* effect = RowAt(skill.*list, index);
    return effect ? *effect : Effect();
}
template <int index, auto field, As format = Percent, int added = 0>
Value Normal(const Passive& skill) {
    return Of<field, format, added>(Entry<&Passive::NormalEffect, index>(skill));
}
template <auto field, As format = Percent, int added = 0>
Value First(const Passive& skill) {
    return Of<field, format, added>(Entry<&Passive::FirstAwaken, 0>(skill));
}
template <auto field, As format = Percent, int added = 0>
Value Second(const Passive& skill) {
    return Of<field, format, added>(Entry<&Passive::SecondAwaken, 0>(skill));
}
Value Both(const Passive& skill) {
    return Show(Entry<&Passive::FirstAwaken, 0>(skill).effectValue +
                    Entry<&Passive::SecondAwaken, 0>(skill).effectValue,
                Percent);
}
// Returns an effect's value at the player's level of the skill.
template <int index>
Value Grown(const Passive& skill) {
    const Effect effect = Entry<&Passive::NormalEffect, index>(skill);
    const int level = DataHandler::GetSkillLevel(GoodsType::PassiveSkill, skill.id) +
                      StatTotals::Instance.Rate(eEffectType::PassiveLvInc) - 1;
    return Show(effect.effectValue + double(effect.effectValueInc) * std::max(level, 0), Percent);
}

constexpr Figures<Passive> PassiveEffects[] = {
    {Normal<0, Trigger, Whole>, Grown<0>},                                                      // 1
    {Normal<0, Trigger, Whole>, Grown<0>},                                                      // 2
    {Normal<0, Cooldown, Whole>, Grown<0>, Normal<0, Duration, Whole>},                         // 3
    {Grown<0>, Grown<1>, Grown<2>},                                                             // 4
    {Normal<0, Trigger>, Normal<0, Duration, Whole>, Grown<0>},                                 // 5
    {Grown<0>},                                                                                 // 6
    {Normal<0, Value1, Whole, 1>},                                                              // 7
    {Grown<0>},                                                                                 // 8
    {Grown<1>, Normal<0, Value1, Whole>},                                                       // 9
    {Normal<0, Trigger>, Grown<0>, Normal<1, Value1, Whole>},                                   // 10
    {Normal<0, Trigger>, Normal<0, Value1>, Normal<0, Duration, Whole>},                        // 11
    {Grown<0>, Normal<1, Value1, Reduction>},                                                   // 12
    {Normal<0, Value1>, Grown<2>, Normal<1, Value1, Reduction>},                                // 13
    {Normal<0, Trigger, Whole>, Grown<0>},                                                      // 14
    {Grown<0>},                                                                                 // 15
    {Normal<0, Trigger, Whole>, Grown<0>},                                                      // 16
    {Grown<0>},                                                                                 // 17
    {Normal<0, Value1, Reduction>, Normal<1, Value1, Reduction>, Normal<2, Value1>, Grown<3>},  // 18
};

constexpr Figures<Passive> PassiveAwakens[][2] = {
    {{First<Trigger, Whole>}, {Second<Trigger, Whole>}},                          // 1
    {{First<Trigger, Whole>}, {Second<Value1>}},                                  // 2
    {{First<Value1, Whole>}, {Second<Value1, Whole>}},                            // 3
    {{First<Value1>}, {Second<Value1>}},                                          // 4
    {{First<Value1>}, {Second<Duration, Whole>}},                                 // 5
    {{First<Value1>}, {Second<Value1>}},                                          // 6
    {{First<Value1>}, {Second<Value1>}},                                          // 7
    {{}, {}},                                                                     // 8
    {{First<Value1>}, {Second<Trigger, Whole, 1>}},                               // 9
    {{First<Trigger>, First<Value1, Whole>}, {Second<Trigger>, Second<Value1>}},  // 10
    {{First<Duration, Whole>}, {Second<Duration, Whole>}},                        // 11
    {{}, {Second<Value1>}},                                                       // 12
    {{First<Value1>}, {}},                                                        // 13
    {{First<Trigger, Whole>, First<Value1>}, {Second<Trigger, Whole>}},           // 14
    {{First<Trigger, Whole>, First<Value1>}, {}},                                 // 15
    {{First<Value1>}, {Second<Trigger, Whole>, Grown<0>}},                        // 16
    {{First<Value1>}, {Both}},                                                    // 17
    {{First<Value1, Whole>}, {Second<Trigger, Whole>}},                           // 18
};

constexpr const char* NoDescription = "Empty Description";

template <class Row, size_t Size>
const Row* RowOfSkill(const Row (&rows)[Size], int id) {
    return id >= 1 && id <= int(Size) ? &rows[id - 1] : nullptr;
}

std::string AwakenKey(const char* kind, int id, int step) {
    return kind + std::to_string(id) + "_awaken" + std::to_string(step) + "_desc";
}

}  // namespace

std::string TextActiveEffect(int id) {
    const auto* values = RowOfSkill(ActiveEffects, id);
    if (!values && DataHandler::GetSkillActive(id)) values = &AnyActiveEffect;
    if (!values) return NoDescription;
    return Describe("activedesc" + std::to_string(id), *values, DataHandler::GetActiveInfo(id));
}

std::string TextPassiveEffect(int id) {
    const auto* values = RowOfSkill(PassiveEffects, id);
    if (!values) return NoDescription;
    return Describe("passivedesc" + std::to_string(id), *values, DataHandler::GetPassiveRow(id));
}

std::string TextActiveSkillAwaken(int id, int step) {
    const Active* skill = DataHandler::GetSkillActive(id);
    const auto* steps = RowOfSkill(ActiveAwakens, id);
    if (!steps && skill) steps = &AnyActiveAwakens;
    if (!steps) return GetText("awken_empty");
    return Describe(AwakenKey("active", id, step), (*steps)[step == 1 ? 0 : 1], skill ? *skill : Active());
}

std::string TextPassiveSkillAwaken(int id, int step) {
    const auto* steps = RowOfSkill(PassiveAwakens, id);
    if (!steps) return GetText("awken_empty");
    return Describe(AwakenKey("passive", id, step), (*steps)[step <= 1 ? 0 : 1],
                    DataHandler::GetPassiveRow(id));
}

}  // namespace FormatString
