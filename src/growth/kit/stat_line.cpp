/*
 * Turns a Stat into a text key and a formatted value, and adds the pair to a list as a line.
 * StatLine::Of builds the big numbers and the night damage itself. The other stats go through
 * StatRows, which tells it the effect to read and, through ValueOf, which figure of that effect to
 * show. StatText then formats the figure, unless the effect has reached its limit, in which case
 * the limit is shown instead.
 */
#include "growth/kit/stat_line.h"

#include <algorithm>

#include "battle/hero_stats.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/rates.h"
#include "engine/ui/graphics.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "ui/kit/part_of.h"
#include "ui/plan/info_lines.h"

namespace {

using enum eEffectType;

enum class ValueKind { Total, WithoutHappyHour, Bonus, Dungeon };  // The bonus is the part above 100 %.
constexpr float NameValueGap = 12;

struct StatRow {
    Stat stat;
    const char* key;
    eEffectType effect;
    ValueKind valueKind = ValueKind::Total;
};

// Of searches this table by stat and uses the result unchecked, so each stat without a case of its
// own there needs a row here. The order of the rows doesn't matter, but of two rows for one stat
// only the first would be found.
constexpr StatRow StatRows[] = {
    {Stat::Pierce, "stat_kind_bottom4", Pierce},
    {Stat::CriticalChance, "stat_kind_bottom5", CrtRate},
    {Stat::CriticalDamage, "stat_kind_bottom6", CrtDam},
    {Stat::AttackSpeed, "stat_kind_bottom7", Spd},
    {Stat::MoveSpeed, "stat_kind_bottom8", Mov},
    {Stat::GoldFound, "stat_kind_bottom9", GoldDropRate, ValueKind::WithoutHappyHour},
    {Stat::ExperienceGained, "stat_kind_bottom10", ExpDropRate, ValueKind::WithoutHappyHour},
    {Stat::BoxesFound, "stat_kind_bottom11", ChestDropRate, ValueKind::WithoutHappyHour},
    {Stat::SkillDamage, "stat_kind_bottom12", SkillDamage, ValueKind::Bonus},
    {Stat::Cooldowns, "stat_kind_bottom13", SkillCoolDec},
    {Stat::Healing, "stat_kind_bottom14", HealPerSec},
    {Stat::GoldVault, "stat_kind_bottom15", DgGoldBonus, ValueKind::Dungeon},
    {Stat::StoneQuarry, "stat_kind_bottom16", DgReinStoneBonus, ValueKind::Dungeon},
    {Stat::PetMeadow, "stat_kind_bottom17", DgPetBonus, ValueKind::Dungeon},
    {Stat::BoltFactory, "stat_kind_bottom18", DgAwakenStoneBonus, ValueKind::Dungeon},
    {Stat::NormalAttack, "stat_kind_bottom19", NormalAtk},
    {Stat::NormalMonsters, "stat_kind_bottom20", NormalMonDmg},
    {Stat::ActiveLevels, "stat_kind_bottom21", ActiveLvInc},
    {Stat::PassiveLevels, "stat_kind_bottom22", PassiveLvInc},
    {Stat::FinalDamage, "efc17", DmgFinal},
    {Stat::DamageReduction, "efc28", DmgDec},
};

// For a Bonus, a total of 150 % gives 50 %. A total below 100 % would give a negative value, as
// nothing clamps it.
int64_t ValueOf(const StatRow& row) {
    const StatTotals& totals = StatTotals::Instance;
    switch (row.valueKind) {
        case ValueKind::WithoutHappyHour: return totals.TotalBeforeFactor(row.effect);
        case ValueKind::Bonus: return totals.Total(row.effect) - FullRate;
        case ValueKind::Dungeon: return DungeonBonus(row.effect);
        default: return totals.Total(row.effect);
    }
}

}  // namespace

std::string StatText(eEffectType type, int64_t value) {
    std::string text = FormatString::TextEffectValue(type, value);
    // The test for '%' leaves effects alone whose text isn't a percentage, however large their
    // value. The factor is 64 bits wide so that the product is too. At 999 % the text stays as it
    // was, at 1,000 % it is replaced.
    return value >= int64_t{10} * FullRate && text.ends_with('%') ? FormatString::TextPercentGrouped(value)
                                                                  : text;
}

std::string LimitNote(eEffectType type) {
    return ReachedLimit(type) > 0 ? LocalizationText::GetText("stat_at_max") : std::string();
}

StatLine StatLine::Of(Stat stat, NumberFormat format) {
    using namespace FormatString;
    const StatTotals& totals = StatTotals::Instance;
    // The format matters only to the three stats that use this function. Battle power is always
    // written short.
    const auto number = [format](const BigInt& value) {
        return format == Full ? TextInt(value) : TextBigNumber(value);
    };
    switch (stat) {
        case Stat::Power: return {"stat_kind_top2", TextBigNumber(totals.BattlePower())};
        case Stat::Attack: return {"stat_kind_bottom1", number(totals.Attack())};
        case Stat::Health: return {"stat_kind_bottom2", number(totals.Health())};
        case Stat::Defense: return {"stat_kind_bottom3", number(totals.Defense())};
        case Stat::NightDamage: {
            // Each potion level adds the same amount: 3 levels at 20,000 give 60,000. The levels
            // are held in 64 bits, so the product is computed in 64 bits. This text bypasses
            // StatText, so its digits aren't regrouped from 1,000 % on.
            const int64_t levels = DataHandler::GetPotionTotalLevel();
            return {"hordeNight_addDmg",
                    TextEffectValue(DmgFinal, levels * DataHandler::Const->HordeNightDmgInc)};
        }
        default: {
            const StatRow& row = *std::ranges::find(StatRows, stat, &StatRow::stat);
            // A limit other than 0 replaces the value, which then isn't even read. The limit is
            // written as a percentage whatever the effect is, so only effects measured in percent
            // should report one here.
            if (const int64_t limit = ReachedLimit(row.effect))
                return {row.key, Text::Format(LocalizationText::GetText("enhance_max_level"),
                                              TextPercentGrouped(limit))};
            return {row.key, StatText(row.effect, ValueOf(row))};
        }
    }
}

void StatLine::AddTo(InfoLines& lines, const char* lineTemplate, Color color) const {
    Object& line = lines.AddLine(lineTemplate);
    auto &name = PartOf<Label>(line, "nameText"), &number = PartOf<Label>(line, "valueText");
    name.SetKey(key);
    // The text must be set before TextSize measures it below. A value 80 wide gives the name a
    // size of -(80 + 12) = -92.
    number.SetText(value);
    number.color = color;
    // The name is stretched over the line. A negative size makes it narrower than the line.
    name.object->SetSize({-(number.TextSize().x + NameValueGap), 0});
}
