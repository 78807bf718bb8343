#include "growth/skills/skill_lines.h"

#include <algorithm>
#include <set>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/graphics.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "ui/kit/part_of.h"
#include "ui/plan/info_lines.h"

using namespace FormatString;
using LocalizationText::GetText;

namespace {

// Names a passive effect that grows with the skill's level. Returns the name of the stat that it changes,
// "Damage" if it hits monsters, and "Effect" for any other.
std::string EffectName(ePassiveEffect effect) {
    using Stat = eEffectType;
    using enum ePassiveEffect;
    constexpr std::pair<ePassiveEffect, Stat> stats[] = {
        {Atk, Stat::AtkBuff},          {AtkSpd, Stat::Spd},
        {MovSpd, Stat::Mov},           {CrtDmg, Stat::CrtDam},
        {SkillDmg, Stat::SkillDamage}, {NormalAtk, Stat::NormalAtk},
        {DecDmg, Stat::DmgDec},        {GoldRate, Stat::GoldDropRate},
        {ExpRate, Stat::ExpDropRate},  {SummonDmg, Stat::SummonDmg}};
    for (const auto& [named, stat] : stats)
        if (named == effect) return TextEffectTitle(stat);
    return effect >= AtkAdd && effect < DmgSec ? TextEffectTitle(Stat::Damage) : GetText("skill_efcuse");
}

std::string PercentText(int64_t rate) {
    return Text::Format("{0:#,0.##}%", float(rate) / 10'000);
}

std::string HighlightPercentages(const std::string& text) {
    std::string result;
    size_t start = 0;
    for (size_t sign; (sign = text.find('%', start)) != std::string::npos; start = sign + 1) {
        const size_t number = sign == 0 ? 0 : text.find_last_not_of("0123456789.,", sign - 1) + 1;
        result += text.substr(start, number - start) + "<color=" + TextColorCode(TextColors::Value) + ">" +
                  text.substr(number, sign + 1 - number) + "</color>";
    }
    return result + text.substr(start);
}

// `rate` is the value at the current level, or at level 1 if the skill isn't owned. It includes the bonus
// levels.
void WriteGrowth(InfoLines& lines, std::string name, int64_t rate, int64_t increase, const Mastery& mastery) {
    const bool canGrow = mastery.owned && !mastery.IsComplete();
    lines.AddPreview(std::move(name), PercentText(rate), canGrow ? PercentText(rate + increase) : "");
}

void WriteAwakenings(InfoLines& lines, int id, const Mastery& mastery,
                     std::string (*describe)(int id, int step)) {
    lines.AddHeading("skill_awakening_effects");
    for (int step = 1;
         const int needed : {DataHandler::Const->FirstAwaken, DataHandler::Const->SecondAwaken}) {
        const bool reached = mastery.awakening >= needed;
        Object& line = lines.AddLine("AwakeningLine");
        Label &text = *line.Get<Label>(), &number = PartOf<Label>(line, "step");
        text.SetText(describe(id, step++));
        text.color = reached ? TextColors::Plain : TextColors::Faint;
        number.SetText(TextPlus(needed));
        number.color = reached ? TextColors::Value : TextColors::Faint;
    }
}

}  // namespace

void SkillLines::WriteActive(const dSkillActive& skill, const Mastery& mastery, InfoLines& lines) {
    const ActiveSkillInfo& info = DataHandler::GetActiveInfo(skill.id);
    lines.AddText(HighlightPercentages(TextActiveEffect(skill.id)));
    WriteGrowth(lines, TextEffectTitle(eEffectType::Damage), info.damage, skill.atkValueInc, mastery);
    WriteGrowth(lines, GetText("skill_per_second"), info.damagePerSecond,
                info.damagePerSecond * skill.atkValueInc / std::max(info.damage, int64_t{1}), mastery);
    lines.AddValue(Text::Format(GetText("skill_cool"), DataHandler::GetSkillCooldown(skill.id)), {});
    WriteAwakenings(lines, skill.id, mastery, TextActiveSkillAwaken);
}

void SkillLines::WritePassive(const dSkillPassive& skill, const Mastery& mastery, int bonusLevels,
                              InfoLines& lines) {
    lines.AddText(HighlightPercentages(TextPassiveEffect(skill.id)));
    const int64_t levelsAboveFirst = std::max(mastery.level, 1) + bonusLevels - 1;
    std::set<ePassiveEffect> written;
    for (const PassiveEffect& effect : skill.NormalEffect)
        if (effect.effectValueInc != 0 && written.insert(effect.passiveEffect).second)
            WriteGrowth(lines, EffectName(effect.passiveEffect),
                        effect.effectValue + effect.effectValueInc * levelsAboveFirst, effect.effectValueInc,
                        mastery);
    WriteAwakenings(lines, skill.id, mastery, TextPassiveSkillAwaken);
}
