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
    uint32_t index = 0;
    float advance = 0;  // for a text of size 1
};

// How a shape is drawn.
struct GlyphLook {
    float pixels = 0;  // the text's size
    float edge = 0;    // pixels by which it grows on all sides, with round corners
    bool italic = false, bold = false;
};

// The fonts of all languages as one: rounded and bold for Latin, Cyrillic and Korean letters, and for
// Japanese and Chinese a font that is rounded while drawing. Ideographs take the shapes of the player's
// language.
class FontBook {
public:
    static FontBook& Get();

    void SetLanguage(std::string_view code);  // "en", "ko", "ja", "tw", in any case
    int Version() const { return version_; }  // grows with each change of language

    const FontGlyph& Find(char32_t character);
    // Coverage goes into the picture's alpha over white. An empty shape gives an empty picture.
    void Draw(const FontGlyph& glyph, const GlyphLook& look, Picture& out, int& left, int& top);

private:
    FontBook();
    ~FontBook();
    FontGlyph Search(char32_t character);

    struct Faces;
    std::unique_ptr<Faces> faces_;
    std::unordered_map<char32_t, FontGlyph> found_;
    std::string language_ = "en";
    int version_ = 1;
};
