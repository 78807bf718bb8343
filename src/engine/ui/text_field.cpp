/*
 * Keeps the UTF-8 text and caret of an entry field, applies keystrokes to them and shows the
 * result in child objects. HandleTyping drives the focused field: it passes the strokes to
 * HandleStroke, then takes over the syllable being composed. Every change of the text ends in
 * ReplaceText, which updates the children through Refresh and PlaceCaret before it calls onChange.
 * All fields share the focus and the selection flag, so focus must move through SetFocused, which
 * also inserts an unfinished composition. The caret is a byte index, while labels count
 * characters, so code between the two has to convert.
 */
#include <algorithm>
#include <iterator>
#include <vector>

#include "engine/base/text.h"
#include "engine/draw/screen.h"
#include "engine/input/clipboard.h"
#include "engine/ui/widgets.h"

namespace {

Ref<TextField> focusedField;
// Belongs to the focused field. There are no partial selections: either the whole text is selected
// or nothing is.
bool allSelected = false;  // The player has pressed Control and A.

// Without the cast, the bytes of non-ASCII characters would be negative where char is signed, and
// would be removed as control characters.
bool IsControlCharacter(char c) {
    return static_cast<unsigned char>(c) < ' ';
}

// In UTF-8, the second and later bytes of a character have the top bits 10. In "é", C3 A9, only C3
// passes.
bool BeginsCharacter(char c) {
    return (static_cast<unsigned char>(c) & 0xC0) != 0x80;
}

Canvas* OutermostCanvas(const Object* object) {
    Canvas* outermost = nullptr;
    for (; object; object = object->Parent())
        if (auto* canvas = object->Get<Canvas>()) outermost = canvas;
    return outermost;
}

// The lines of a label that wraps its text. They are centered vertically in its rectangle.
class WrappedLines {
public:
    explicit WrappedLines(Label& label) : label_(label) {
        static TextLayout layout;
        layout.Set(label.Text(), label.style, label.object->LocalRect().Size());
        const std::string& text = label.Text();
        // Looks up each laid out line in the text, from the end of the line before, because
        // characters at a break may belong to neither line. Byte positions are then turned into
        // character indices.
        for (size_t from = 0; std::ssize(lineStarts_) < layout.LineCount();) {
            const std::string line = layout.LineText(int(lineStarts_.size()));
            from = std::min(text.find(line, from), text.size());
            lineStarts_.push_back(lineStarts_.empty() ? 0 : Text::Characters(text.substr(0, from)).size());
            from += line.size();
        }
        // The extra 1 gives the caret after the last character a place on the last line. "ab cd",
        // broken after "ab", gives 0, 3, 6, so caret 5 still belongs to the second line.
        lineStarts_.push_back(Text::Characters(text).size() + 1);
    }

    float LineCenterY(size_t character) const {
        const auto line = std::ranges::upper_bound(lineStarts_, character) - lineStarts_.begin() - 1;
        return Top() - LineHeight() * (float(line) + 0.5f);
    }
    size_t NearestCaret(Vec2 point) const {
        if (lineStarts_.size() < 2) return 0;
        const auto last = float(lineStarts_.size() - 2);
        const float step = LineHeight();  // 0 if the text is empty.
        const size_t line = step > 0 ? size_t(std::clamp((Top() - point.y) / step, 0.f, last)) : 0;
        size_t character = lineStarts_[line];
        // Moves on while the point is past the middle between two caret positions. With carets at
        // 0, 10 and 20, a point at 14 gives caret 1. The limit keeps the result on the tapped
        // line.
        while (character + 1 < lineStarts_[line + 1] &&
               point.x > (label_.CaretX(character) + label_.CaretX(character + 1)) / 2)
            ++character;
        return character;
    }

private:
    float LineHeight() const { return label_.TextSize().y / float(lineStarts_.size() - 1); }
    float Top() const { return label_.object->LocalRect().Center().y + label_.TextSize().y / 2; }

    Label& label_;
    // The index of each line's first character, and where a next line would begin.
    std::vector<size_t> lineStarts_;
};

// Moves the canvas of the focused field up until a phone's keyboard doesn't cover the field.
class KeyboardAvoider {
public:
    void Step() {
        for (int finger = 0; finger < Input::MaxFingers; ++finger)
            if (Input::IsFingerDown(finger)) return;  // Nothing moves while a finger is down.
        const bool isTyping = focusedField && Screen::KeyboardHeight() > 0;
        Canvas* canvas = isTyping ? OutermostCanvas(focusedField->object) : nullptr;
        constexpr float gap = 16;  // Points between the keyboard and the field.
        if (canvas_.Get() != canvas) {
            // The former canvas goes back down, also when typing has ended and there is no new
            // one. The new canvas starts from 0.
            if (canvas_) canvas_->SetRaised(0);
            canvas_ = canvas;
            raised_ = 0;
        }
        if (!canvas) return;
        // WorldRect has to include the present raise, which is why raised_ is added back. With a
        // keyboard of 300 and a field at 100, the result is 216; in the next frame the field is at
        // 316 and the result stays 216.
        raised_ = std::max(
            0.f, std::round(raised_ + Screen::KeyboardHeight() + gap - focusedField->object->WorldRect().y));
        canvas->SetRaised(raised_);
    }

private:
    Ref<Canvas> canvas_;
    float raised_ = 0;
};
KeyboardAvoider keyboardAvoider;

}  // namespace

// An unchanged text returns early, without onChange and without moving the caret, so a handler may
// set the same text again without an endless loop.
void TextField::SetText(std::string text, bool notify) {
    std::erase_if(text, IsControlCharacter);
    if (maxLength > 0) text = ::Text::Cut(text, maxLength);
    const size_t end = text.size();
    if (text != text_) ReplaceText(std::move(text), end, notify);
}

// The caret must be at the start of a character or at the end of the new text; Refresh inserts at
// it, and a larger index would throw.
void TextField::ReplaceText(std::string text, size_t caret, bool notify) {
    allSelected = false;
    text_ = std::move(text);
    caret_ = caret;
    Refresh();
    if (notify && onChange) onChange(std::string(text_));  // A copy, as the handler may set another text.
}

void TextField::Insert(std::string text) {
    std::erase_if(text, IsControlCharacter);
    // Only the room that is left counts: with 8 of 10 used, it is 2. The lower bound of 0 covers a
    // text that is already too long.
    if (maxLength > 0) text = ::Text::Cut(text, std::max(0, maxLength - ::Text::Length(text_)));
    if (text.empty()) return;
    const size_t end = caret_ + text.size();
    ReplaceText(std::string(text_).insert(caret_, text), end, true);
}

bool TextField::IsFocused() const {
    return focusedField == this;
}

void TextField::SetFocused(bool focused) {
    if (focused == IsFocused() || (focused && !interactable)) return;
    // The former field goes first, while it still has the focus, so that it can insert its own
    // unfinished syllable.
    if (focused && focusedField) focusedField->SetFocused(false);
    focusedField = focused ? this : nullptr;
    allSelected = false;
    if (focused) caret_ = text_.size();
    Input::SetComposition({});
    // Emptied before the Insert, as Refresh would otherwise show the syllable twice, once from
    // each string.
    const std::string unfinished = std::exchange(composed_, {});
    // Keeps a syllable that is still being composed when the player taps "OK".
    if (!unfinished.empty() && IsRunning()) Insert(unfinished);
    Refresh();
}

Rect TextField::TypingArea() {
    if (!focusedField) return {};
    Rect area = focusedField->object->WorldRect();
    if (const Object* caret = focusedField->object->Child("caret")) {
        const float end = area.Right();
        area.x = std::clamp(caret->WorldRect().x, area.x, end);
        area.width = end - area.x;
    }
    return area;
}

void TextField::TouchClick() {
    SetFocused(true);
    // SetFocused returns early if the field already has the focus, so a tap has to clear the
    // selection here.
    allSelected = false;
    Label* label = IsFocused() ? ShownLabel() : nullptr;
    if (!label || !composed_.empty()) return;
    const Vec2 point = label->object->WorldMatrix().Inverse() * tapPosition_;
    const size_t character =
        label->style.wrap ? WrappedLines(*label).NearestCaret(point) : label->NearestCaret(point.x);
    // Steps from the start to turn the character index into a byte index: in "héllo", character 2
    // is at byte 3.
    caret_ = 0;
    for (size_t i = 0; i < character; ++i) caret_ = NextCaret(1);
    PlaceCaret();
}

bool TextField::IsAnyFocused() {
    return bool(focusedField);
}

void TextField::UnfocusExcept(const Component* except) {
    if (focusedField && focusedField.Get() != except) focusedField->SetFocused(false);
}

void TextField::HandleTyping() {
    if (focusedField && (!focusedField->IsRunning() || !focusedField->interactable))
        focusedField->SetFocused(false);
    keyboardAvoider.Step();
    // The Return key may move the focus to another field, which then gets the remaining strokes. There are no
    // strokes during a composition.
    for (const Input::Keystroke& stroke : std::vector(Input::Keystrokes())) {
        if (!focusedField) return;
        // Drops the syllable of the last frame. If it stayed, a Return stroke would have
        // SetFocused insert it.
        focusedField->composed_.clear();
        focusedField->HandleStroke(stroke);
    }
    if (!focusedField) return;
    focusedField->composed_ = Input::Composition();
    focusedField->Refresh();
}

// A selected text is replaced by what is typed or pasted.
void TextField::HandleStroke(const Input::Keystroke& stroke) {
    const bool replaces = !stroke.text.empty() || (stroke.command && stroke.key == 'v');
    const bool removes = !stroke.command && (stroke.key == Input::Backspace || stroke.key == Input::Delete);
    if (allSelected && (replaces || removes)) {
        // A deletion reports itself. Typing over a selection leaves that to the Insert below, so
        // replacing "abc" by "x" doesn't report an empty text first.
        ReplaceText({}, 0, removes);
        if (removes) return;
    }
    if (!stroke.text.empty()) return Insert(stroke.text);
    if (stroke.command) {
        if (stroke.key == 'a') allSelected = !text_.empty();
        if (stroke.key == 'c' || stroke.key == 'x') Clipboard::Copy(text_);
        if (stroke.key == 'x') SetText({});
        if (stroke.key != 'v') return;
        std::string copied = Clipboard::Text();
        std::ranges::replace_if(copied, IsControlCharacter, ' ');  // Joins several lines.
        return Insert(std::string(::Text::Trim(copied)));
    }
    const auto move = [this](size_t to) {
        caret_ = to;
        allSelected = false;
    };
    // Takes the other end on either side of the caret. At an end of the text both are equal, and
    // nothing is changed or reported.
    const auto remove = [this](size_t otherEnd) {
        const size_t from = std::min(otherEnd, caret_), to = std::max(otherEnd, caret_);
        if (from != to) ReplaceText(std::string(text_).erase(from, to - from), from, true);
    };
    switch (stroke.key) {
        case Input::Backspace: remove(NextCaret(-1)); break;
        case Input::Delete: remove(NextCaret(1)); break;
        case Input::ArrowLeft: move(allSelected ? 0 : NextCaret(-1)); break;
        case Input::ArrowRight: move(allSelected ? text_.size() : NextCaret(1)); break;
        case Input::Home: move(0); break;
        case Input::End: move(text_.size()); break;
        case Input::Return:
            // Comes before onSubmit, so that a handler can give this field the focus again and
            // keep it.
            SetFocused(false);
            if (onSubmit) onSubmit(std::string(text_));
            break;
        default: break;
    }
}

// The step must be 1 or -1; as size_t, -1 wraps around and so subtracts 1. Going back from the end
// of "aé", byte 3, it passes byte 2, which is inside "é", and stops at 1.
size_t TextField::NextCaret(int step) const {
    if (caret_ == (step < 0 ? 0 : text_.size())) return caret_;
    size_t caret = caret_;
    do caret += size_t(step);
    while (caret > 0 && caret < text_.size() && !BeginsCharacter(text_[caret]));
    return caret;
}

Label* TextField::ShownLabel() const {
    Object* shown = object ? object->Child("label") : nullptr;
    return shown ? shown->Get<Label>() : nullptr;
}

void TextField::Refresh() {
    if (!object) return;
    // The composition is only shown at the caret. It isn't part of text_ until it is inserted.
    const std::string text = std::string(text_).insert(caret_, composed_);
    if (Label* label = ShownLabel()) {
        label->style.markup = false;
        if (!label->style.wrap) label->style.minSize = 0;  // A long line scrolls instead of shrinking.
        label->SetText(text);
    }
    if (Object* placeholder = object->Child("Placeholder")) placeholder->SetActive(text.empty());
    if (Object* caret = object->Child("caret")) caret->SetActive(IsFocused());
    PlaceCaret();
}

// A line that is too long shows its beginning or, while the player types, the text around the caret.
void TextField::PlaceCaret() {
    Label* label = ShownLabel();
    if (!label) return;
    const Rect area = label->object->LocalRect();
    const float previousOffset = label->scrollOffset.value_or(0);
    // Cleared before measuring, so that the positions below are those of the unscrolled line. It
    // stays empty for a line that fits.
    label->scrollOffset.reset();
    // Counts the composed characters too, as the caret stands after them.
    const size_t character =
        ::Text::Characters(text_.substr(0, caret_)).size() + ::Text::Characters(composed_).size();
    const float start = label->CaretX(0), end = start + label->TextSize().x,
                caretX = label->CaretX(character);
    if (!label->style.wrap && end - start > area.width) {
        const float offsetAtStart = area.x - start, offsetAtEnd = area.Right() - end;
        // The inner clamp leaves no gap at either end of the line, and the outer one keeps the
        // caret in view; otherwise the previous offset stays, so the line doesn't jump. With an
        // area from 0 to 100, a line from -30 to 130 and the caret at 130, an offset of 0 becomes
        // -30, which puts the line's end at the right edge.
        label->scrollOffset = !IsFocused()
                                  ? offsetAtStart
                                  : std::clamp(std::clamp(previousOffset, offsetAtEnd, offsetAtStart),
                                               area.x - caretX, area.Right() - caretX);
    }
    if (Object* mark = object->Child("mark")) {
        mark->SetActive(allSelected && IsFocused());
        // The size has to be set first, because the position uses half of the new width.
        mark->SetSize({std::min(end - start, area.width), label->TextSize().y});
        mark->SetPosition(label->object->Position() +
                          Vec2{std::max(start, area.x) + mark->GetPlacement().size.x / 2, area.Center().y});
    }
    Object* caret = object->Child("caret");
    if (!caret || !IsFocused()) return;
    constexpr float caretGap = 2;  // Points between a character and the caret after it.
    // Label and caret are children of the same object, so the label's position plus the offset
    // within it gives the caret's. A single line keeps the caret's height.
    Vec2 caretPosition{label->object->Position().x + caretX + label->scrollOffset.value_or(0) + caretGap,
                       caret->Position().y};
    if (label->style.wrap)
        caretPosition.y = label->object->Position().y + WrappedLines(*label).LineCenterY(character);
    caret->SetPosition(caretPosition);
}
