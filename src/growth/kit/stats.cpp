/*
 * Looks up the hero's totals and writes them as pairs of a text key and a value, which AddTo can
 * place in a list. StatLine::Of answers for battle power, attack, health, defense and night damage
 * directly. For the rest it finds a row in Rates, lets ValueOf pick the figure and StatText write
 * it. Nothing is stored between calls, so a line shows the totals as they were when Of ran.
 */
#include "growth/kit/stats.h"

#include <algorithm>

#include "battle/hero_status.h"
#include "core/format_string.h"
#include "engine/ui/graphics.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "ui/kit/part_of.h"
#include "ui/plan/lines.h"

namespace {

using enum eEffectType;

enum class Part { Total, WithoutHotTime, Bonus, Dungeon };  // The bonus is the part above 100 %.
// 100 % in the unit of the effect values, so 10,000 is 1 %.
constexpr int64_t Whole = 1'000'000;
constexpr float Between = 28;  // Includes the margins of the line.

struct Rate {
    Stat stat;
    const char* key;
    eEffectType total;
    Part part = Part::Total;
};

// A stat that has no case of its own in Of must have a row here, since Of doesn't check whether
// its search found one. Rows can be reordered freely. A row that names no part shows the plain
// total.
constexpr Rate Rates[] = {
    {Stat::Pierce, "stat_kind_bottom4", Pierce},
    {Stat::CriticalChance, "stat_kind_bottom5", CrtRate},
    {Stat::CriticalDamage, "stat_kind_bottom6", CrtDam},
    {Stat::AttackSpeed, "stat_kind_bottom7", Spd},
    {Stat::MoveSpeed, "stat_kind_bottom8", Mov},
    {Stat::GoldFound, "stat_kind_bottom9", GoldDropRate, Part::WithoutHotTime},
    {Stat::ExperienceGained, "stat_kind_bottom10", ExpDropRate, Part::WithoutHotTime},
    {Stat::BoxesFound, "stat_kind_bottom11", ChestDropRate, Part::WithoutHotTime},
    {Stat::SkillDamage, "stat_kind_bottom12", SkillDamage, Part::Bonus},
    {Stat::GoldVault, "stat_kind_bottom15", DgGoldBonus, Part::Dungeon},
    {Stat::StoneQuarry, "stat_kind_bottom16", DgReinStoneBonus, Part::Dungeon},
    {Stat::PetMeadow, "stat_kind_bottom17", DgPetBonus, Part::Dungeon},
    {Stat::BoltFactory, "stat_kind_bottom18", DgAwakenStoneBonus, Part::Dungeon},
    {Stat::NormalAttack, "stat_kind_bottom19", NormalAtk},
    {Stat::NormalMonsters, "stat_kind_bottom20", NormalMonDmg},
    {Stat::ActiveLevels, "stat_kind_bottom21", ActiveLvInc},
    {Stat::PassiveLevels, "stat_kind_bottom22", PassiveLvInc},
    {Stat::FinalDamage, "efc17", DmgFinal},
    {Stat::DamageReduction, "efc28", DmgDec},
};

// A Bonus drops the first 100 %: a total of 1,250,000 becomes 250,000, which is 25 %.
int64_t ValueOf(const Rate& rate) {
    const StatTotals& totals = StatTotals::Instance;
    switch (rate.part) {
        case Part::WithoutHotTime: return totals.BeforeFactor(rate.total);
        case Part::Bonus: return totals.Total(rate.total) - Whole;
        case Part::Dungeon: return DungeonBonus(rate.total);
        default: return totals.Total(rate.total);
    }
}

}  // namespace

std::string StatText(eEffectType type, int64_t value) {
    std::string text = FormatString::TextEffectValue(type, value);
    // The limit is 10 * 1,000,000, which is 1,000 %. A value that reaches it is regrouped only if
    // its text is a percentage, so plain numbers such as added levels keep their form.
    return value >= 10 * Whole && text.ends_with('%') ? FormatString::TextPercentGrouped(value) : text;
}

StatLine StatLine::Of(Stat stat, Digits digits) {
    using namespace FormatString;
    const StatTotals& totals = StatTotals::Instance;
    // Only attack, health and defense follow `digits`. Battle power ignores it and is always
    // abbreviated.
    const auto number = [digits](const BigInt& value) {
        return digits == All ? TextInt(value) : TextBigNumber(value);
    };
    switch (stat) {
        case Stat::Power: return {"stat_kind_top2", TextBigNumber(totals.BattlePower())};
        case Stat::Attack: return {"stat_kind_bottom1", number(totals.Attack())};
        case Stat::Health: return {"stat_kind_bottom2", number(totals.Health())};
        case Stat::Defense: return {"stat_kind_bottom3", number(totals.Defense())};
        case Stat::NightDamage: {
            // The bonus grows evenly with the sum of potion levels. Holding that sum in 64 bits
            // makes the multiplication 64 bits wide as well.
            const int64_t levels = DataHandler::GetPotionTotalLevel();
            return {"hordeNight_addDmg",
                    TextEffectValue(DmgFinal, levels * DataHandler::Const->HordeNightDmgInc)};
        }
        default: {
            const Rate& rate = *std::ranges::find(Rates, stat, &Rate::stat);
            return {rate.key, StatText(rate.total, ValueOf(rate))};
        }
    }
}

// The template must contain the labels "nameText" and "valueText".
void StatLine::AddTo(Lines& lines, const char* lineTemplate, Color ink) const {
    Object& line = lines.Add(lineTemplate);
    auto &name = PartOf<Label>(line, "nameText"), &number = PartOf<Label>(line, "valueText");
    name.SetKey(key);
    number.SetText(value);
    number.color = ink;
    // A negative width makes the name narrower than its line. A value 72 wide gives -(72 + 28) =
    // -100, so this has to follow SetText, which determines the measured width.
    name.object->SetSize({-(number.TextSize().x + Between), 0});
}
