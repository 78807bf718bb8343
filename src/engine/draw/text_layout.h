#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/painter.h"

enum class AlignX : int { Left, Center, Right };
enum class AlignY : int { Top, Middle, Bottom };

struct TextStyle {
    float size = 28;     // Layout points.
    float minSize = 0;   // Unless it is 0, a text that doesn't fit shrinks down to this size.
    bool wrap = true;    // Breaks lines between words, in Japanese and Chinese between characters.
    bool markup = true;  // Applies <color=#RRGGBB>, <color=#RRGGBBAA>, <color=yellow>, <i>, <b> and <size=N>.
    float outline = 0;   // The width of the outline, in points.
    Color outlineColor{0.12f, 0.09f, 0.16f, 1};
    float lineSpacing = 1;  // A multiple of the usual distance between lines.
    AlignX alignX = AlignX::Center;
    AlignY alignY = AlignY::Middle;
    bool operator==(const TextStyle&) const = default;
};

// A text that is arranged once and drawn often.
class TextLayout {
public:
    // Does nothing if text, style, area and the fonts' language haven't changed. An area with a height
    // of 0 has room for any number of lines.
    void Set(std::string_view text, const TextStyle& style, Vec2 area);
    Vec2 Size() const;       // The size of the arranged text, in points.
    float FontSize() const;  // The size after shrinking.
    int LineCount() const;
    std::string LineText(int index) const;  // Leaves out the spaces at the line's start and end.
    bool IsOverflowing() const;             // Returns true if the text doesn't fit even at its smallest size.
    // Returns the distance from the start of a character's line to the caret before the character, in points.
    // The index counts from the text's start. The text must have no markup and no line breaks of its own.
    float CaretDistance(size_t characterIndex) const;
    // Returns the index of the character whose caret is nearest to a distance, for a single line without
    // markup.
    size_t NearestCaret(float distance) const;
    void Draw(Painter& painter, const Matrix& transform, Rect area, const Color& tint) const;

    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

private:
    struct Data;
    std::unique_ptr<Data> data_;
};
