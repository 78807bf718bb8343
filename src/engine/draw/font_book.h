#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

struct Picture;

// A character's shape in one of the fonts.
struct FontGlyph {
    uint8_t face = 0;
    uint32_t index = 0;  // The shape's index in that font, or 0 if there is none.
    float advance = 0;   // The distance to the next character, for a text of size 1.
};

// How a shape is drawn.
struct GlyphStyle {
    float fontPixels = 0;
    float outlinePixels = 0;  // The shape grows by this much on all sides, with round corners.
    bool italic = false, bold = false;
};

// Joins the fonts of all languages: a rounded, bold font for Latin, Cyrillic and Korean letters, fonts for
// Japanese and Chinese that are rounded while drawing, and one for what these lack, such as Polish and
// Turkish letters. Ideographs have the shapes of the player's language.
class FontBook {
public:
    static FontBook& Get();

    void SetLanguage(std::string_view code);  // "en", "ko", "ja" or "tw", in upper or lower case.
    int Version() const { return version_; }  // Grows with each change of the language.

    const FontGlyph& FindGlyph(char32_t character);
    // Draws the glyph in white. Sets `left` and `top` to the picture's upper left corner, in pixels to the
    // right of the pen position and above it. An empty shape gives an empty picture.
    void DrawGlyph(const FontGlyph& glyph, const GlyphStyle& style, Picture& out, int& left, int& top);

private:
    FontBook();
    ~FontBook();
    FontGlyph SearchFonts(char32_t character);

    struct Faces;
    std::unique_ptr<Faces> faces_;
    std::unordered_map<char32_t, FontGlyph> glyphs_;
    std::string language_ = "en";
    int version_ = 1;
};
