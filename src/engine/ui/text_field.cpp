#include "engine/base/text.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"

namespace {

Ref<TextField> focus;
Ref<Canvas> raisedCanvas;  // out of the keyboard's way
float raised = 0;

void KeepAboveKeyboard() {
    constexpr float gap = 16;
    for (int finger = 0; finger < Input::Fingers; ++finger)
        if (Input::Down(finger)) return;  // nothing moves from under it
    Canvas* outermost = nullptr;
    if (focus && Screen::KeyboardHeight() > 0)
        for (const Object* above = focus->object; above; above = above->Parent())
            if (auto* canvas = above->Get<Canvas>()) outermost = canvas;
    if (raisedCanvas.Get() != outermost) {
        if (raisedCanvas) raisedCanvas->Raise(0);
        raisedCanvas = outermost;
        raised = 0;
    }
    if (!outermost) return;
    raised =
        std::max(0.f, std::round(raised + Screen::KeyboardHeight() + gap - focus->object->WorldRect().y));
    outermost->Raise(raised);
}

}  // namespace

void TextField::SetText(std::string text, bool tell) {
    std::erase_if(text, [](char c) { return static_cast<unsigned char>(c) < ' '; });
    if (limit > 0) text = ::Text::Cut(text, limit);
    if (text == text_) return;
    text_ = std::move(text);
    Refresh();
    if (tell && onChange) onChange(std::string(text_));  // the handler may set another text
}

bool TextField::Focused() const {
    return focus == this;
}

void TextField::Focus(bool focused) {
    if (focused == Focused() || (focused && !interactable)) return;
    if (focused && focus) focus->Focus(false);
    focus = focused ? this : nullptr;
    Input::Compose({});
    const std::string unfinished = std::exchange(composed_, {});
    Refresh();
    // Who taps "OK" in the middle of a syllable means it too.
    if (!unfinished.empty() && Running()) SetText(text_ + unfinished);
}

Rect TextField::TypingPlace() {
    return focus ? focus->object->WorldRect() : Rect{};
}

void TextField::TouchClick() {
    Focus(true);
}

bool TextField::Typing() {
    return static_cast<bool>(focus);
}

void TextField::LeaveAll(const Component* except) {
    if (focus && focus.Get() != except) focus->Focus(false);
}

void TextField::TypeFocused() {
    KeepAboveKeyboard();
    if (!focus) return;
    TextField& field = *focus;
    if (!field.interactable) return field.Focus(false);
    const Ref<TextField> still = &field;
    const bool composing = !field.composed_.empty();  // then Backspace is the input method's
    if (field.composed_ != Input::Composed()) {
        field.composed_ = Input::Composed();
        field.Refresh();
    }
    if (!Input::Typed().empty()) field.SetText(field.text_ + Input::Typed());
    if (still && !composing && Input::KeyPressed(Input::Backspace) && !field.text_.empty()) {
        auto characters = ::Text::Characters(field.text_);
        characters.pop_back();
        std::string rest;
        for (char32_t character : characters) ::Text::Append(rest, character);
        field.SetText(std::move(rest));
    }
    if (still && Input::KeyPressed(Input::Return)) {
        field.Focus(false);
        if (field.onSubmit) field.onSubmit(std::string(field.text_));
    }
}

void TextField::Refresh() {
    if (!object) return;
    const std::string text = text_ + composed_;
    Object* shown = object->Child("label");
    auto* label = shown ? shown->Get<Label>() : nullptr;
    if (label) {
        label->style.markup = false;
        label->SetText(text);
    }
    if (Object* placeholder = object->Child("Placeholder")) placeholder->SetActive(text.empty());
    if (Object* caret = object->Child("caret")) {
        caret->SetActive(Focused());
        if (!label || !Focused()) return;
        const Rect area = shown->LocalRect();
        const float width = text.empty() ? 0 : label->TextSize().x;
        const float room = std::max(0.f, area.width - width);
        const float before = label->style.alignX == AlignX::Left     ? 0
                             : label->style.alignX == AlignX::Center ? room / 2
                                                                     : room;
        const Vec2 end = shown->Position().XY() + Vec2{area.x + before + std::min(width, area.width) + 2, 0};
        caret->SetPosition(Vec2{end.x, caret->Position().y});
    }
}
