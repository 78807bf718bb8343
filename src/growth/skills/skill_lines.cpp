/*
 * Writes the description of a skill into a list of lines, for active and passive skills alike. The
 * effect text gets its percentages colored, and the awakening effects are shown in full or faint
 * colors, depending on whether the skill has reached them. Lines are appended, so clearing the
 * list is up to the caller.
 */
#include "growth/skills/skill_lines.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "engine/ui/graphics.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "ui/kit/part_of.h"
#include "ui/plan/info_lines.h"

using namespace FormatString;

namespace {

// Wraps each percentage in a color tag. In "Deals 12.5% more" the sign is at 10 and the search
// backwards stops at the space at 5, so the number starts at 6 and "12.5%" is colored.
std::string HighlightPercentages(const std::string& text) {
    std::string result;
    size_t start = 0;
    for (size_t sign; (sign = text.find('%', start)) != std::string::npos; start = sign + 1) {
        // If the text begins with the number, the search finds nothing, and npos + 1 wraps to 0,
        // the right start. A sign at 0 is handled apart, since sign - 1 would wrap and search the
        // whole text. The search stops at an earlier sign, so number can't fall below start.
        const size_t number = sign == 0 ? 0 : text.find_last_not_of("0123456789.,", sign - 1) + 1;
        result += text.substr(start, number - start) + "<color=" + TextColorCode(TextColors::Value) + ">" +
                  text.substr(number, sign + 1 - number) + "</color>";
    }
    return result + text.substr(start);
}

}  // namespace

void SkillLines::Write(int type, int id, int awakening, InfoLines& lines) {
    const bool active = type == GoodsType::ActiveSkill;
    lines.AddHeading("skill_efcuse");
    lines.AddText(HighlightPercentages(active ? TextActiveEffect(id) : TextPassiveEffect(id)));
    if (active)
        lines.AddValue(
            Text::Format(LocalizationText::GetText("skill_cool"), DataHandler::GetSkillCooldown(id)), {});

    lines.AddHeading("skill_awakening_effects");
    // Step 1 belongs to FirstAwaken and step 2 to SecondAwaken, so their order matters.
    for (int step = 1;
         const int needed : {DataHandler::Const->FirstAwaken, DataHandler::Const->SecondAwaken}) {
        // Reaching the needed awakening exactly is enough.
        const bool reached = awakening >= needed;
        Object& line = lines.AddLine("AwakeningLine");
        Label &text = *line.Get<Label>(), &number = PartOf<Label>(line, "step");
        text.SetText(active ? TextActiveSkillAwaken(id, step) : TextPassiveSkillAwaken(id, step));
        text.color = reached ? TextColors::Plain : TextColors::Faint;
        number.SetText(TextPlus(needed));
        number.color = reached ? TextColors::Value : TextColors::Faint;
        ++step;
    }
}
