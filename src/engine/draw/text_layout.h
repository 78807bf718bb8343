#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/painter.h"

enum class AlignX : int { Left, Center, Right };
enum class AlignY : int { Top, Middle, Bottom };

struct TextStyle {
    float size = 28;     // in layout points
    float smallest = 0;  // not zero: shrinks down to this size until it fits
    bool wrap = true;    // Korean between words, Japanese and Chinese between characters, by their rules
    bool markup = true;  // <color=#RRGGBB>, <color=#RRGGBBAA>, <color=yellow>, <i>, <b>, <size=N>
    float outline = 0;   // width of the dark edge, in points
    Color outlineColor{0.12f, 0.09f, 0.16f, 1};
    float lineSpacing = 1;
    AlignX alignX = AlignX::Center;
    AlignY alignY = AlignY::Middle;
    bool operator==(const TextStyle&) const = default;
};

// A text, shaped once and drawn often.
class TextLayout {
public:
    // Does nothing where text, style and area are as before.
    void Set(std::string_view text, const TextStyle& style, Vec2 area);
    Vec2 Size() const;       // what it takes, in points
    float FontSize() const;  // after shrinking
    int Lines() const;
    std::string Line(int number) const;  // as it is broken, without the spaces around it
    bool Cut() const;                    // it doesn't fit even at its smallest size
    // For a single line without markup: the distance from its start to the gap before a character, in points,
    // and the gap that is nearest to a distance.
    float GapBefore(size_t character) const;
    size_t NearestGap(float distance) const;
    void Draw(Painter& painter, const Matrix& place, Rect area, const Color& tint) const;

    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

namespace Fonts {
// Decides which shapes the ideographs take that languages write in different ways: "en", "ko", "ja", "tw".
void SetLanguage(std::string_view code);
}  // namespace Fonts
