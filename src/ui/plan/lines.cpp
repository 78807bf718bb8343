/*
 * Writes the lines of a pane into pooled objects. Each rewrite begins with Clear, which frees all
 * lines without hiding them and requests an update. Add then hands out a free line of the wanted
 * template, or makes it, and the other methods fill in its parts. LateFrame finishes the rewrite
 * once per frame: it hides the lines still free, closes gaps if asked to, and arranges the
 * content.
 */
#include "ui/plan/lines.h"

#include <algorithm>

#include "core/format_string.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/now_next.h"

REGISTER_COMPONENT(Lines)

namespace {

constexpr float WidePane = 400;

// Text and color go together, as a line from the pool may have any color left from before.
void Write(Object& line, std::string_view part, std::string text, Color color) {
    auto& label = PartOf<Label>(line, part);
    label.SetText(std::move(text));
    label.color = color;
}

std::string TextChange(eEffectType type, int64_t before, int64_t after) {
    // No change gives an empty text; CompareAbility puts "=" there itself when the pane is narrow.
    if (after == before) return {};
    return (after > before ? "▲" : "▼") + FormatString::TextEffectValue(type, std::abs(after - before));
}

}  // namespace

// Holds the line objects. It can be higher than the pane, which is what CloseUp measures.
Object* Lines::Holder() const {
    return object->Child("content");
}

void Lines::Bind(Binder& bind) {
    bind.Value("closesUp", closesUp_);
}

Lines& Lines::Clear() {
    // Only the marks change here. Hiding the objects waits for LateFrame, when it is known which
    // of them are needed again.
    for (Line& line : lines_) line.used = false;
    used_ = 0;
    cleared_ = true;
    return *this;
}

Object& Lines::Add(std::string_view lineTemplate) {
    // Takes the first free line of this kind. A line of another kind wouldn't have the parts that
    // the caller fills in.
    auto line = std::ranges::find_if(
        lines_, [&](const Line& candidate) { return !candidate.used && candidate.kind == lineTemplate; });
    // Nothing was free, so `line` is the end and the new entry is appended. The pool grows to the
    // largest number of lines of each kind used at once, and doesn't shrink here.
    if (line == lines_.end())
        line =
            lines_.insert(line, {std::string(lineTemplate), ScreenFile::Make(lineTemplate, Holder()), false});
    line->used = true;
    // Puts the line behind those already written, as its place in the pool says nothing about its
    // place on screen: the third call after Clear gets position 2.
    line->object->MoveTo(used_++);
    line->object->SetActive(true);
    return *line->object;
}

void Lines::LateFrame() {
    // Lines added without a Clear before them don't cause an update here.
    if (!cleared_) return;
    cleared_ = false;
    for (const Line& line : lines_) line.object->SetActive(line.used);
    // CloseUp leaves its new spacing unapplied; the Arrange below applies it.
    if (closesUp_) CloseUp();
    Holder()->Get<LayoutGroup>()->Arrange();
}

void Lines::CloseUp() {
    auto& layout = *Holder()->Get<LayoutGroup>();
    // Stored only once. On later runs, the layout may already hold a reduced value.
    if (!spacing_) spacing_ = layout.spacing.y;
    layout.spacing.y = *spacing_;
    // Arranges with the original spacing, so that the height below doesn't depend on the last
    // reduction.
    layout.Arrange();
    const float tooHigh = Holder()->LocalRect().height - object->LocalRect().height;
    // 6 lines have 5 gaps, so 50 too much takes 10 from each. The test for more than one line also
    // prevents a division by zero.
    if (tooHigh > 0 && used_ > 1) layout.spacing.y -= tooHigh / float(used_ - 1);
}

Lines& Lines::Heading(std::string textKey) {
    PartOf<Label>(Add("HeadingLine"), "label").SetKey(std::move(textKey));
    return *this;
}

Lines& Lines::HeadingText(std::string text) {
    PartOf<Label>(Add("HeadingLine"), "label").SetText(std::move(text));
    return *this;
}

Lines& Lines::Text(std::string text, Color color) {
    auto* label = Add("TextLine").Get<Label>();
    label->SetText(std::move(text));
    label->color = color;
    return *this;
}

Lines& Lines::Value(std::string name, std::string value, Color color, Color nameColor) {
    Object& line = Add("ValueLine");
    Write(line, "nameText", std::move(name), nameColor);
    Write(line, "valueText", std::move(value), color);
    return *this;
}

Lines& Lines::Next(std::string name, std::string current, std::string next) {
    Object& line = Add("NextLine");
    Write(line, "nameText", std::move(name), Ink::Plain);
    PartOf<NowNext>(line, "values").Set(std::move(current), std::move(next));
    return *this;
}

Lines& Lines::Effect(eEffectType type, int64_t value, Color color) {
    return Value(FormatString::TextEffectTitle(type), "+" + FormatString::TextEffectValue(type, value),
                 color);
}

Lines& Lines::Effect(eEffectType type, int64_t current, int64_t next) {
    using namespace FormatString;
    // Both values pass through the same formatter, so they share one format.
    return Next(TextEffectTitle(type), TextEffectValue(type, current), TextEffectValue(type, next));
}

bool Lines::Wide() const {
    // Reads the current width, so a pane that is resized picks other templates at its next
    // rewrite.
    return object->LocalRect().width >= WidePane;
}

Lines& Lines::Compare(eEffectType type, int64_t before, int64_t after) {
    using namespace FormatString;
    Object& line = Add(Wide() ? "WideCompareLine" : "CompareLine");
    Write(line, "nameText", TextEffectTitle(type), Ink::Plain);
    if (Wide()) Write(line, "was", TextEffectValue(type, before), Ink::Faint);
    Write(line, "valueText", TextEffectValue(type, after), Ink::Plain);
    // Equal values get the color for worse too, but their text is empty, so it doesn't show.
    Write(line, "change", TextChange(type, before, after), after > before ? Ink::Better : Ink::Worse);
    return *this;
}

Lines& Lines::CompareAbility(eEffectType type, int64_t before, int64_t after) {
    const std::string name = FormatString::TextEffectTitle(type), change = TextChange(type, before, after);
    const Color color = after > before ? Ink::Better : after < before ? Ink::Worse : Ink::Faint;
    // A value line has room for one text besides the name, so the difference goes there, or "=" to
    // avoid an empty line.
    if (!Wide()) return Value(name, after == before ? "=" : change, color);
    Object& line = Add("AbilityCompareLine");
    Write(line, "nameText", name, Ink::Plain);
    Write(line, "valueText", FormatString::TextEffectValue(type, after), Ink::Plain);
    Write(line, "change", change, color);
    return *this;
}

Lines& Lines::Goods(const std::vector<nGoods>& goods, const std::vector<std::string>& notes) {
    // The tiles advance `i`, and a new row is added while goods are left. Empty goods add no row,
    // and a template without tiles would loop forever.
    for (size_t i = 0; i < goods.size();)
        for (GoodsItem* tile : Add("TilesLine").All<GoodsItem>()) {
            tile->object->SetActive(i < goods.size());
            // Later tiles in the row still have to be hidden, as they may show goods from an
            // earlier use.
            if (i == goods.size()) continue;
            tile->SetData(goods[i]);
            // `notes` may be shorter than `goods`; goods without a note keep the count from
            // SetData.
            if (i < notes.size() && !notes[i].empty()) tile->SetCount(notes[i]);
            ++i;
        }
    return *this;
}

Lines& Lines::Power(const BigInt& suggested) {
    const BigInt power = StatTotals::Instance.BattlePower();
    const std::string needed = FormatString::TextBigNumber(suggested),
                      available = FormatString::TextBigNumber(power);
    Object& plate = PartOf(Add("PowerLine"), "plate");
    Write(plate, "suggested", needed, Ink::Plain);
    // Compares the texts as well as the numbers: a slightly lower power that rounds to the same
    // text would otherwise be red beside an equal number.
    Write(plate, "own", available, power < suggested && available != needed ? Ink::Worse : Ink::Better);
    return *this;
}

Lines& Lines::Rule() {
    Add("RuleLine");
    return *this;
}
