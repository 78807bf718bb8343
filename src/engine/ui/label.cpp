/*
 * Shows a text, given directly or as a key to translate, and answers questions about its size and
 * caret positions. Queries and Draw bring layout_ up to date first, because text, style and
 * rectangle can change between them.
 */
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"

std::string (*Label::translate)(const std::string& key) = nullptr;

void Label::SetText(std::string text) {
    // Cleared even if the text is the same, or RefreshAll would later replace a directly set text
    // by a translation.
    key_.clear();
    if (text == text_) return;
    text_ = std::move(text);
    FitHeight();
}

void Label::SetKey(std::string key) {
    SetText(translate && !key.empty() ? translate(key) : key);
    // Must follow SetText, which clears key_. RefreshAll passes key_ itself, which works because
    // the parameter is a copy.
    key_ = std::move(key);
}

void Label::UpdateLayout() {
    const Rect area = object->LocalRect();
    // A label that fits its height is laid out without its current height, which FitHeight is
    // about to correct.
    layout_.Set(text_, style, fitsHeight ? Vec2{area.width, 0} : area.Size());
}

Vec2 Label::TextSize() {
    UpdateLayout();
    return layout_.Size();
}

float Label::FontSize() {
    UpdateLayout();
    return layout_.FontSize();
}

bool Label::IsOverflowing() {
    UpdateLayout();
    return layout_.IsOverflowing();
}

void Label::FitHeight() {
    if (!fitsHeight || !object) return;
    // Only the difference is added: a text 64 high in a rectangle of 40 adds 24 to the placement's
    // size. Differences up to half a unit are ignored.
    const float missing = TextSize().y - object->LocalRect().height;
    if (std::abs(missing) > 0.5f)
        object->SetSize({object->GetPlacement().size.x, object->GetPlacement().size.y + missing});
}

float Label::LineStart() {
    const Rect area = object->LocalRect();
    const float freeSpace = area.width - TextSize().x;
    // In a width of 200, a centered text 120 wide is indented by 40.
    const float indent = style.alignX == AlignX::Left     ? 0
                         : style.alignX == AlignX::Center ? freeSpace / 2
                                                          : freeSpace;
    return area.x + indent + scrollOffset.value_or(0);
}

float Label::CaretX(size_t character) {
    return LineStart() + layout_.CaretDistance(character);
}

size_t Label::NearestCaret(float x) {
    return layout_.NearestCaret(x - LineStart());
}

void Label::Draw(Painter& painter) {
    if (text_.empty()) return;
    UpdateLayout();
    Rect area = object->LocalRect();
    // The clip is set before the area moves, so the text scrolls while its window stays in place.
    if (scrollOffset) painter.PushClip(object->WorldMatrix(), area);
    area.x += scrollOffset.value_or(0);
    layout_.Draw(painter, object->WorldMatrix(), area, color * tint);
    if (scrollOffset) painter.PopClip();
}

void Label::RefreshAll() {
    for (Object* root : {World::PersistentRoot(), World::SceneRoot()})
        for (Label* label : root->GetAll<Label>())
            if (!label->key_.empty()) label->SetKey(label->key_);
}
