#include <algorithm>
#include <iterator>
#include <vector>

#include "engine/base/text.h"
#include "engine/draw/screen.h"
#include "engine/input/clipboard.h"
#include "engine/ui/widgets.h"

namespace {

Ref<TextField> focus;
bool marked = false;  // all of its text, by Control and A

bool IsControl(char c) {
    return static_cast<unsigned char>(c) < ' ';
}

bool BeginsCharacter(char c) {
    return (static_cast<unsigned char>(c) & 0xC0) != 0x80;
}

Canvas* OutermostCanvas(const Object* object) {
    Canvas* outermost = nullptr;
    for (; object; object = object->Parent())
        if (auto* canvas = object->Get<Canvas>()) outermost = canvas;
    return outermost;
}

// How the text of a label that wraps is broken into lines. They lie around the middle of its rectangle.
class WrappedLines {
public:
    explicit WrappedLines(Label& label) : label_(label) {
        static TextLayout layout;
        layout.Set(label.Text(), label.style, label.object->LocalRect().Size());
        const std::string& text = label.Text();
        for (size_t from = 0; std::ssize(starts_) < layout.Lines();) {
            const std::string line = layout.Line(int(starts_.size()));
            from = std::min(text.find(line, from), text.size());
            starts_.push_back(starts_.empty() ? 0 : Text::Characters(text.substr(0, from)).size());
            from += line.size();
        }
        starts_.push_back(Text::Characters(text).size() + 1);
    }

    float Middle(size_t character) const {
        const auto line = std::ranges::upper_bound(starts_, character) - starts_.begin() - 1;
        return Top() - Step() * (float(line) + 0.5f);
    }
    size_t NearestGap(Vec2 place) const {
        if (starts_.size() < 2) return 0;  // an empty text has no line
        const auto last = float(starts_.size() - 2);
        const float step = Step();  // 0 as long as the label has no size
        const size_t line = step > 0 ? size_t(std::clamp((Top() - place.y) / step, 0.f, last)) : 0;
        size_t gap = starts_[line];
        while (gap + 1 < starts_[line + 1] &&
               place.x > (label_.GapBefore(gap) + label_.GapBefore(gap + 1)) / 2)
            ++gap;
        return gap;
    }

private:
    float Step() const { return label_.TextSize().y / float(starts_.size() - 1); }
    float Top() const { return label_.object->LocalRect().Center().y + label_.TextSize().y / 2; }

    Label& label_;
    std::vector<size_t> starts_;  // each line's first character, and where a next line would begin
};

// Keeps the focused field out of the keyboard's way.
class Keyboard {
public:
    void Step() {
        for (int finger = 0; finger < Input::Fingers; ++finger)
            if (Input::Down(finger)) return;  // nothing moves from under it
        Canvas* canvas = focus ? OutermostCanvas(focus->object) : nullptr;
        const bool covers = canvas && Screen::KeyboardHeight() > 0, told = covers && focus->onKeyboard;
        Tell(told ? focus.Get() : nullptr, told ? Screen::KeyboardHeight() / canvas->object->Scale().x : 0);
        Raise(covers && !told ? canvas : nullptr);
    }

private:
    void Tell(TextField* field, float covered) {
        if (listener_.Get() != field) {
            if (listener_) listener_->onKeyboard(0);
            listener_ = field;
            covered_ = 0;
        }
        // Without a field the height is forgotten: the last one may be gone, and then nobody is left to tell.
        const bool changed = covered_ != covered;
        covered_ = covered;
        if (changed && field) field->onKeyboard(covered);
    }

    void Raise(Canvas* canvas) {
        constexpr float gap = 16;
        if (canvas_.Get() != canvas) {
            if (canvas_) canvas_->Raise(0);
            canvas_ = canvas;
            raised_ = 0;
        }
        if (!canvas) return;
        raised_ = std::max(
            0.f, std::round(raised_ + Screen::KeyboardHeight() + gap - focus->object->WorldRect().y));
        canvas->Raise(raised_);
    }

    Ref<TextField> listener_;
    float covered_ = 0;
    Ref<Canvas> canvas_;
    float raised_ = 0;
};
Keyboard keyboard;

}  // namespace

void TextField::SetText(std::string text, bool tell) {
    std::erase_if(text, IsControl);
    if (limit > 0) text = ::Text::Cut(text, limit);
    const size_t end = text.size();
    if (text != text_) Change(std::move(text), end, tell);
}

void TextField::Change(std::string text, size_t caret, bool tell) {
    marked = false;
    text_ = std::move(text);
    caret_ = caret;
    Refresh();
    if (tell && onChange) onChange(std::string(text_));  // the handler may set another text
}

void TextField::Insert(std::string text) {
    std::erase_if(text, IsControl);
    if (limit > 0) text = ::Text::Cut(text, std::max(0, limit - ::Text::Length(text_)));
    if (text.empty()) return;
    const size_t end = caret_ + text.size();
    Change(std::string(text_).insert(caret_, text), end, true);
}

bool TextField::Focused() const {
    return focus == this;
}

void TextField::Focus(bool focused) {
    if (focused == Focused() || (focused && !interactable)) return;
    if (focused && focus) focus->Focus(false);
    focus = focused ? this : nullptr;
    marked = false;
    if (focused) caret_ = text_.size();
    Input::Compose({});
    const std::string unfinished = std::exchange(composed_, {});
    // Keeps the unfinished syllable of a player who taps "OK" in the middle of one.
    if (!unfinished.empty() && Running()) Insert(unfinished);
    Refresh();
}

Rect TextField::TypingPlace() {
    if (!focus) return {};
    Rect place = focus->object->WorldRect();
    if (const Object* caret = focus->object->Child("caret")) {
        const float end = place.Right();
        place.x = std::clamp(caret->WorldRect().x, place.x, end);
        place.width = end - place.x;
    }
    return place;
}

void TextField::TouchClick() {
    Focus(true);
    marked = false;
    Label* label = Focused() ? ShownLabel() : nullptr;
    if (!label || !composed_.empty()) return;
    const Vec2 place = label->object->World().Inverse() * tapped_;
    const size_t gap =
        label->style.wrap ? WrappedLines(*label).NearestGap(place) : label->NearestGap(place.x);
    caret_ = 0;
    for (size_t i = 0; i < gap; ++i) caret_ = Beside(1);
    PlaceCaret();
}

bool TextField::Typing() {
    return bool(focus);
}

void TextField::LeaveAll(const Component* except) {
    if (focus && focus.Get() != except) focus->Focus(false);
}

void TextField::TypeFocused() {
    if (focus && (!focus->Running() || !focus->interactable)) focus->Focus(false);
    keyboard.Step();
    // Return may move the focus to another field, which then gets the other strokes. No stroke came during a
    // composition.
    for (const Input::Stroke& stroke : std::vector(Input::Strokes())) {
        if (!focus) return;
        focus->composed_.clear();
        focus->Take(stroke);
    }
    if (!focus) return;
    focus->composed_ = Input::Composed();
    focus->Refresh();
}

// A marked text gives way to what is typed in its place.
void TextField::Take(const Input::Stroke& stroke) {
    const bool replaces = !stroke.text.empty() || (stroke.command && stroke.key == 'v');
    const bool removes = !stroke.command && (stroke.key == Input::Backspace || stroke.key == Input::Delete);
    if (marked && (replaces || removes)) {
        Change({}, 0, removes);
        if (removes) return;
    }
    if (!stroke.text.empty()) return Insert(stroke.text);
    if (stroke.command) {
        if (stroke.key == 'a') marked = !text_.empty();
        if (stroke.key == 'c' || stroke.key == 'x') Clipboard::Copy(text_);
        if (stroke.key == 'x') SetText({});
        if (stroke.key != 'v') return;
        std::string copied = Clipboard::Text();
        std::ranges::replace_if(copied, IsControl, ' ');  // several lines become one
        return Insert(std::string(::Text::Trim(copied)));
    }
    const auto move = [this](size_t to) {
        caret_ = to;
        marked = false;
    };
    const auto remove = [this](size_t other) {
        const size_t from = std::min(other, caret_), to = std::max(other, caret_);
        if (from != to) Change(std::string(text_).erase(from, to - from), from, true);
    };
    switch (stroke.key) {
        case Input::Backspace: remove(Beside(-1)); break;
        case Input::Delete: remove(Beside(1)); break;
        case Input::ArrowLeft: move(marked ? 0 : Beside(-1)); break;
        case Input::ArrowRight: move(marked ? text_.size() : Beside(1)); break;
        case Input::Home: move(0); break;
        case Input::End: move(text_.size()); break;
        case Input::Return:
            Focus(false);
            if (onSubmit) onSubmit(std::string(text_));
            break;
        default: break;
    }
}

size_t TextField::Beside(int step) const {
    if (caret_ == (step < 0 ? 0 : text_.size())) return caret_;
    size_t place = caret_;
    do place += size_t(step);
    while (place > 0 && place < text_.size() && !BeginsCharacter(text_[place]));
    return place;
}

Label* TextField::ShownLabel() const {
    Object* shown = object ? object->Child("label") : nullptr;
    return shown ? shown->Get<Label>() : nullptr;
}

void TextField::Refresh() {
    if (!object) return;
    const std::string text = std::string(text_).insert(caret_, composed_);
    if (Label* label = ShownLabel()) {
        label->style.markup = false;
        if (!label->style.wrap) label->style.smallest = 0;  // it scrolls instead of shrinking
        label->SetText(text);
    }
    if (Object* placeholder = object->Child("Placeholder")) placeholder->SetActive(text.empty());
    if (Object* caret = object->Child("caret")) caret->SetActive(Focused());
    PlaceCaret();
}

// A line that is too long shows its beginning, or what lies around the caret.
void TextField::PlaceCaret() {
    Label* label = ShownLabel();
    if (!label) return;
    const Rect room = label->object->LocalRect();
    const float before = label->moved.value_or(0);
    label->moved.reset();
    const size_t character =
        ::Text::Characters(text_.substr(0, caret_)).size() + ::Text::Characters(composed_).size();
    const float start = label->GapBefore(0), end = start + label->TextSize().x,
                at = label->GapBefore(character);
    if (!label->style.wrap && end - start > room.width) {
        const float first = room.x - start, last = room.Right() - end;
        label->moved =
            !Focused() ? first : std::clamp(std::clamp(before, last, first), room.x - at, room.Right() - at);
    }
    if (Object* mark = object->Child("mark")) {
        mark->SetActive(marked && Focused());
        mark->SetSize({std::min(end - start, room.width), label->TextSize().y});
        mark->SetPosition(label->object->Position() +
                          Vec2{std::max(start, room.x) + mark->Rectangle().size.x / 2, room.Center().y});
    }
    Object* caret = object->Child("caret");
    if (!caret || !Focused()) return;
    Vec2 place{label->object->Position().x + at + label->moved.value_or(0) + 2, caret->Position().y};
    if (label->style.wrap) place.y = label->object->Position().y + WrappedLines(*label).Middle(character);
    caret->SetPosition(place);
}
