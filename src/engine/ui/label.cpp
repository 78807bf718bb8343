#include "engine/scene/world.h"
#include "engine/ui/graphics.h"

std::string (*Label::translate)(const std::string& key) = nullptr;

void Label::SetText(std::string text) {
    key_.clear();
    if (text == text_) return;
    text_ = std::move(text);
    Grow();
}

void Label::SetKey(std::string key) {
    SetText(translate && !key.empty() ? translate(key) : key);
    key_ = std::move(key);
}

Vec2 Label::TextSize() {
    const Rect area = object->LocalRect();
    layout_.Set(text_, style, growsTall ? Vec2{area.width, 0} : area.Size());
    return layout_.Size();
}

float Label::FontSize() {
    TextSize();
    return layout_.FontSize();
}

bool Label::Cut() {
    TextSize();
    return layout_.Cut();
}

void Label::Grow() {
    if (!growsTall || !object) return;
    const float missing = TextSize().y - object->LocalRect().height;
    if (std::abs(missing) > 0.5f)
        object->SetSize({object->Rectangle().size.x, object->Rectangle().size.y + missing});
}

float Label::LineStart() {
    const Rect area = object->LocalRect();
    const float room = area.width - TextSize().x;
    const float before = style.alignX == AlignX::Left ? 0 : style.alignX == AlignX::Center ? room / 2 : room;
    return area.x + before + moved.value_or(0);
}

float Label::GapBefore(size_t character) {
    return LineStart() + layout_.GapBefore(character);
}

size_t Label::NearestGap(float x) {
    return layout_.NearestGap(x - LineStart());
}

void Label::Draw(Painter& painter) {
    if (text_.empty()) return;
    TextSize();
    Rect area = object->LocalRect();
    if (moved) painter.PushClip(object->World(), area);
    area.x += moved.value_or(0);
    layout_.Draw(painter, object->World(), area, color * tint);
    if (moved) painter.PopClip();
}

void Label::RefreshAll() {
    for (Object* root : {World::Persistent(), World::Root()})
        for (Label* label : root->All<Label>())
            if (!label->key_.empty()) label->SetKey(label->key_);
}
