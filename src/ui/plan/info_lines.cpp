/*
 * Builds the text of a pane from line templates and keeps the line objects for reuse. Clear only
 * marks them as unused; the methods that add a line get it from AddLine, which takes an unused one
 * of the same template or makes one. At the end of the frame, LateFrame hides what stayed unused
 * and arranges the rest. Only Clear requests that update, so a rewrite has to start with it.
 */
#include "ui/plan/info_lines.h"

#include <algorithm>

#include "core/format_string.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/value_preview.h"

REGISTER_COMPONENT(InfoLines)

namespace {

constexpr float MinWideWidth = 400;

// Sets the color each time, because a reused line still has that of its last text.
void SetText(Object& line, std::string_view part, std::string text, Color color) {
    auto& label = PartOf<Label>(line, part);
    label.SetText(std::move(text));
    label.color = color;
}

std::string DifferenceText(eEffectType type, int64_t before, int64_t after) {
    if (after == before) return "=";
    // The arrow carries the sign, so the number is written without one: from 120 to 100 gives ▼
    // and the text for 20.
    return (after > before ? "▲" : "▼") + FormatString::TextEffectValue(type, std::abs(after - before));
}

Color DifferenceColor(int64_t before, int64_t after) {
    return after > before ? TextColors::Better : after < before ? TextColors::Worse : TextColors::Faint;
}

}  // namespace

// The parent of all lines. ReduceSpacing compares its height with that of the pane itself.
Object* InfoLines::Content() const {
    return object->Child("content");
}

void InfoLines::Bind(Binder& bind) {
    bind.Value("closesUp", reducesSpacing_);
}

InfoLines& InfoLines::Clear() {
    // The objects stay visible until LateFrame, so those that are used again in this frame don't
    // flicker.
    for (Line& line : lines_) line.used = false;
    usedCount_ = 0;
    needsUpdate_ = true;
    return *this;
}

Object& InfoLines::AddLine(std::string_view lineTemplate) {
    // The template must match, since the callers look for parts by name and these differ between
    // templates.
    auto line = std::ranges::find_if(lines_, [&](const Line& candidate) {
        return !candidate.used && candidate.lineTemplate == lineTemplate;
    });
    // Inserting at the end returns a valid iterator even if the vector moves its elements.
    // References returned earlier stay valid too, as they refer to the objects and not to the
    // entries.
    if (line == lines_.end())
        line = lines_.insert(
            line, {std::string(lineTemplate), ScreenFile::MakeFromTemplate(lineTemplate, Content()), false});
    line->used = true;
    // The vector keeps the order of creation, so the index sets the order on screen. If a heading
    // and then a text were made, and the text is now added first, it gets 0 and the heading 1.
    line->object->SetIndex(usedCount_++);
    // LateFrame may have hidden this line after an earlier rewrite.
    line->object->SetActive(true);
    return *line->object;
}

void InfoLines::LateFrame() {
    if (!needsUpdate_) return;
    // One update serves all lines written since Clear, however many there are.
    needsUpdate_ = false;
    for (const Line& line : lines_) line.object->SetActive(line.used);
    // Comes before the last Arrange, which applies the reduced spacing.
    if (reducesSpacing_) ReduceSpacing();
    Content()->Get<LayoutGroup>()->Arrange();
}

void InfoLines::ReduceSpacing() {
    auto& layout = *Content()->Get<LayoutGroup>();
    // Remembers the spacing from the first run, because the layout's own value is overwritten
    // below.
    if (!defaultSpacing_) defaultSpacing_ = layout.spacing.y;
    // Measures with the full spacing. Otherwise the last reduction would distort the height, and
    // shorter content would never get its normal gaps back.
    layout.spacing.y = *defaultSpacing_;
    layout.Arrange();
    const float overflow = Content()->LocalRect().height - object->LocalRect().height;
    // Spreads the excess over the gaps, one fewer than the lines: 5 lines that are 40 too high
    // lose 10 per gap. A single line has no gap, and would divide by zero.
    if (overflow > 0 && usedCount_ > 1) layout.spacing.y -= overflow / float(usedCount_ - 1);
}

InfoLines& InfoLines::AddHeading(std::string textKey) {
    PartOf<Label>(AddLine("HeadingLine"), "label").SetKey(std::move(textKey));
    return *this;
}

InfoLines& InfoLines::AddHeadingText(std::string text) {
    PartOf<Label>(AddLine("HeadingLine"), "label").SetText(std::move(text));
    return *this;
}

InfoLines& InfoLines::AddText(std::string text, Color color) {
    auto* label = AddLine("TextLine").Get<Label>();
    label->SetText(std::move(text));
    label->color = color;
    return *this;
}

InfoLines& InfoLines::AddValue(std::string name, std::string value, Color color, Color nameColor) {
    Object& line = AddLine("ValueLine");
    SetText(line, "nameText", std::move(name), nameColor);
    SetText(line, "valueText", std::move(value), color);
    return *this;
}

InfoLines& InfoLines::AddPreview(std::string name, std::string current, std::string next) {
    Object& line = AddLine("NextLine");
    SetText(line, "nameText", std::move(name), TextColors::Plain);
    PartOf<ValuePreview>(line, "values").Set(std::move(current), std::move(next));
    return *this;
}

InfoLines& InfoLines::AddEffect(eEffectType type, int64_t value, Color color) {
    // The value is formatted without a plus, so it is added here.
    return AddValue(FormatString::TextEffectTitle(type), "+" + FormatString::TextEffectValue(type, value),
                    color);
}

InfoLines& InfoLines::AddEffect(eEffectType type, int64_t current, int64_t next) {
    using namespace FormatString;
    return AddPreview(TextEffectTitle(type), TextEffectValue(type, current), TextEffectValue(type, next));
}

bool InfoLines::IsWide() const {
    return object->LocalRect().width >= MinWideWidth;
}

InfoLines& InfoLines::AddComparison(eEffectType type, int64_t before, int64_t after) {
    using namespace FormatString;
    // Only the wide template is asked for the part "was", so both checks of the width must agree.
    Object& line = AddLine(IsWide() ? "WideCompareLine" : "CompareLine");
    SetText(line, "nameText", TextEffectTitle(type), TextColors::Plain);
    if (IsWide()) SetText(line, "was", TextEffectValue(type, before), TextColors::Faint);
    SetText(line, "valueText", TextEffectValue(type, after), TextColors::Plain);
    SetText(line, "change", DifferenceText(type, before, after), DifferenceColor(before, after));
    return *this;
}

InfoLines& InfoLines::AddAbilityComparison(std::string name, eEffectType type, int64_t before,
                                           int64_t after) {
    std::string change = DifferenceText(type, before, after);
    const Color color = DifferenceColor(before, after);
    // In a narrow pane, the difference takes the place of the value in an ordinary value line.
    if (!IsWide()) return AddValue(std::move(name), std::move(change), color);
    Object& line = AddLine("AbilityCompareLine");
    SetText(line, "nameText", std::move(name), TextColors::Plain);
    SetText(line, "valueText", FormatString::TextEffectValue(type, after), TextColors::Plain);
    SetText(line, "change", std::move(change), color);
    return *this;
}

InfoLines& InfoLines::AddGoods(const std::vector<nGoods>& goods, const std::vector<std::string>& notes) {
    // Each pass adds one row, and only its tiles advance `i`, so the template must contain at
    // least one tile.
    for (size_t i = 0; i < goods.size();)
        for (GoodsItem* tile : AddLine("TilesLine").GetAll<GoodsItem>()) {
            tile->object->SetActive(i < goods.size());
            // Goes on instead of leaving the loop, so that the remaining tiles of a reused row are
            // hidden: with 4 tiles in a row, 6 goods hide the last 2 of the second.
            if (i == goods.size()) continue;
            tile->SetData(goods[i]);
            // Comes after SetData, so that the note replaces the count and not the other way
            // round.
            if (i < notes.size() && !notes[i].empty()) tile->SetCount(notes[i]);
            ++i;
        }
    return *this;
}

InfoLines& InfoLines::AddSuggestedPower(const BigInt& suggested) {
    // Read once, so a later change of power shows only after the lines are written again.
    const BigInt power = StatTotals::Instance.BattlePower();
    const std::string suggestedText = FormatString::TextBigNumber(suggested),
                      powerText = FormatString::TextBigNumber(power);
    Object& plate = PartOf(AddLine("PowerLine"), "plate");
    SetText(plate, "suggested", suggestedText, TextColors::Plain);
    SetText(plate, "own", powerText,
            power < suggested && powerText != suggestedText ? TextColors::Worse : TextColors::Better);
    return *this;
}

InfoLines& InfoLines::AddSeparator() {
    AddLine("RuleLine");
    return *this;
}
