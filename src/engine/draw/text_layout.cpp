#include "engine/draw/text_layout.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "engine/base/text.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/font_book.h"
#include "engine/draw/glyph_atlas.h"
#include "engine/draw/markup.h"
#include "engine/draw/screen.h"

namespace {

// For a text of size 1: from line to line, and how high above the baseline a line's middle lies.
constexpr float LineHeight = 1.2f, Middle = 0.355f;
// Flat letters may touch the edge of their area.
constexpr float Slack = 0.22f;
constexpr float ShrinkStep = 0.95f;

bool Among(std::u32string_view set, char32_t c) {
    return set.find(c) != std::u32string_view::npos;
}

// A space of no width only tells where a long word is best broken.
bool IsSpace(char32_t c) {
    return c == ' ' || c == 0x3000 || c == '\t' || c == 0x200B;
}

// Japanese and Chinese writing, which breaks between any two characters.
bool BreaksAnywhere(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0) ||
           (c >= 0x20000 && c < 0x40000);
}

bool CanBreak(char32_t before, char32_t after) {
    if (IsSpace(after)) return false;
    if (IsSpace(before)) return true;
    if (!BreaksAnywhere(before) && !BreaksAnywhere(after)) return false;
    constexpr std::u32string_view neverFirst =
        U"、。，．・：；？！‥…ー〜～゛゜）］｝」』】〉》〕’”々％‰℃"
        U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.!?:;)]}%";
    constexpr std::u32string_view neverLast = U"（［｛「『【〈《〔‘“￥＄([{$";
    return !Among(neverFirst, after) && !Among(neverLast, before);
}

// "9 s", "0.25 秒": a number and its unit stay on one line.
bool IsUnit(char32_t number, char32_t unit, char32_t after) {
    const auto letter = [](char32_t c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    return number >= '0' && number <= '9' && (BreaksAnywhere(unit) || (letter(unit) && !letter(after)));
}

// Returns whether the break would tear a katakana word, or a number from its counter.
bool TearsWord(char32_t before, char32_t after) {
    const auto katakana = [](char32_t c) { return c >= 0x30A1 && c <= 0x30FC && c != U'・'; };
    return (katakana(before) && katakana(after)) || (before >= '0' && before <= '9');
}

// Returns whether a Japanese word probably goes on: 受け|取る, お|試し, もう|一度.
bool WritesOn(char32_t before, char32_t after) {
    const bool kanji = after >= 0x3400 && after < 0xFF00;
    return kanji &&
           (Among(U"いえきけぎげしじせちねびべみめりれおご", before) || (before == U'う' && after == U'一'));
}

// How long a reader pauses between two characters: after a sentence; in Japanese and Chinese after a comma
// and around brackets, and in Japanese before the word that follows an ending; then at a space. All else may
// tear a Japanese or Chinese word, most of all before hiragana, with which hardly any word begins. `written`
// is the last character before the spaces.
enum class Pause { None, Character, Part, Word, Phrase, Sentence };
Pause PauseBetween(char32_t written, bool spaced, char32_t after) {
    const auto hiragana = [](char32_t c) { return c >= 0x3041 && c < 0x30A0; };
    if (Among(U".!?…。！？", written)) return Pause::Sentence;
    if (!BreaksAnywhere(written) && !BreaksAnywhere(after)) return Pause::Word;
    if (Among(U"、，．", written)) return Pause::Phrase;
    if (spaced) return Pause::Word;
    if (WritesOn(written, after)) return Pause::Part;
    if (hiragana(after)) return Pause::None;
    if (hiragana(written) || Among(U"」』）", written) || after == U'（') return Pause::Phrase;
    return Among(U"「『", after) ? Pause::Word : Pause::Character;
}

struct Placed {
    char32_t character = 0;
    FontGlyph glyph;
    float size = 1;            // in sizes of the text
    float x = 0, advance = 0;  // in sizes of the text, from the line's start
    int line = 0;
    Color color;
    bool colored = false, italic = false, bold = false, space = false;
    const GlyphImage* fill = nullptr;
    const GlyphImage* edge = nullptr;
};

}  // namespace

struct TextLayout::Data {
    std::string text;
    TextStyle style;
    Vec2 area;
    int fonts = 0;  // version of the fonts it was made with

    std::vector<MarkedCharacter> characters;
    std::vector<Placed> glyphs;
    std::vector<float> widths;  // of the lines, in sizes
    float size = 0;             // in points, after shrinking
    int torn = 0;               // words that go on in the next line
    bool cut = false;

    float seen = 0;    // pixels a point in the last frame
    float raster = 0;  // pixels a point that the images were drawn for
    int images = 0;    // their generation

    float Width() const {
        return widths.empty() ? 0 : *std::max_element(widths.begin(), widths.end()) * size;
    }
    float Step() const { return LineHeight * style.lineSpacing; }
    float Height() const { return (float(widths.size()) - 1) * Step() * size + LineHeight * size; }

    void Arrange();
    bool Break(float limit, Pause least = Pause::None);
    void Improve(float limit);
    float RasterFor(float scale);
    GlyphLook LookOf(const Placed& placed, float scale, float outline) const;
    bool FindImages(float scale);
    void Draw(Painter& painter, const Matrix& place, Rect room, const Color& tint, bool edges) const;
};

void TextLayout::Data::Arrange() {
    fonts = FontBook::Get().Version();
    images = 0;
    ReadMarkup(text, style.markup, characters);
    size = style.size;
    while (true) {
        const bool whole = Break(style.wrap && area.x > 0 ? area.x / size : 1e9f);
        const bool fits = (area.x <= 0 || Width() <= area.x + 0.5f) &&
                          (area.y <= 0 || Height() - Slack * size <= area.y + 0.5f);
        cut = !fits;
        if ((fits && whole) || style.smallest <= 0 || size <= style.smallest) {
            if (whole && widths.size() > 1) Improve(area.x / size);
            return;
        }
        size = std::max(style.smallest, size * ShrinkStep);
    }
}

// With as many lines as there are: breaks where a reader pauses longest, and centered lines that are about
// equally long, without a single word or character on the last one. One more line is better than a torn word.
void TextLayout::Data::Improve(float limit) {
    const int fewest = torn;
    size_t most = widths.size();
    const auto works = [&](float tried, Pause least) {
        return Break(tried, least) && widths.size() <= most && torn <= fewest;
    };
    const auto longest = [&] {
        Pause pause = Pause::Sentence;
        while (pause != Pause::None && !works(limit, pause)) pause = Pause(int(pause) - 1);
        return pause;
    };
    Pause least = longest();
    const float higher = (float(most) * Step() + LineHeight) * size;
    if (least < Pause::Word && (area.y <= 0 || higher - Slack * size <= area.y + 0.5f)) {
        ++most;
        if (const Pause better = longest(); better > least)
            least = better;
        else
            --most;
    }
    float low = limit / 2, high = limit;
    for (int i = 0; i < 5 && style.alignX == AlignX::Center; ++i) {
        const float tried = (low + high) / 2;
        (works(tried, least) ? high : low) = tried;
    }
    Break(high, least);
}

// Puts the characters on lines of at most this width, broken where a reader pauses at least so long. Returns
// false when a word had to be broken.
bool TextLayout::Data::Break(float limit, Pause least) {
    glyphs.clear();
    widths.assign(1, 0);
    bool whole = true;
    torn = 0;
    float x = 0, inked = 0;        // inked: without the spaces at the end
    size_t start = 0, chance = 0;  // the line's first glyph, and where it could be broken
    size_t lastResort = 0;         // where it could be broken if need be
    char32_t before = 0, written = 0;
    for (const MarkedCharacter& marked : characters) {
        if (marked.character == '\n') {
            widths.back() = inked;
            widths.push_back(0);
            x = inked = 0;
            start = chance = lastResort = glyphs.size();
            before = 0;
            continue;
        }
        Placed placed;
        placed.character = marked.character;
        placed.glyph = FontBook::Get().Find(marked.character);
        placed.size = marked.size > 0 ? marked.size / style.size : 1;
        placed.advance = placed.glyph.advance * placed.size;
        placed.color = marked.color;
        placed.colored = marked.colored;
        placed.italic = marked.italic;
        placed.bold = marked.bold;
        const char32_t next = &marked == &characters.back() ? 0 : (&marked)[1].character;
        if (before && CanBreak(before, marked.character) &&
            !(IsSpace(before) && IsUnit(written, marked.character, next)) &&
            PauseBetween(written, IsSpace(before), marked.character) >= least)
            (TearsWord(before, marked.character) ? lastResort : chance) = glyphs.size();
        before = marked.character;
        placed.space = IsSpace(marked.character);
        if (!placed.space) written = marked.character;
        if (!placed.space && x + placed.advance > limit + 0.001f && glyphs.size() > start) {
            if (chance <= start && lastResort > start) {
                chance = lastResort;
                ++torn;
            }
            if (chance <= start) {
                // A torn word leaves no single letter behind.
                const bool last = !next || next == '\n' || IsSpace(next);
                chance = glyphs.size() - (last && glyphs.size() >= start + 5 ? 2 : 0);
                whole = false;
            }
            // Everything after the last possible break moves to the next line.
            float end = 0;
            for (size_t i = start; i < chance; ++i)
                if (!glyphs[i].space) end = glyphs[i].x + glyphs[i].advance;
            widths.back() = end;
            widths.push_back(0);
            const float moved = chance < glyphs.size() ? glyphs[chance].x : x;
            for (size_t i = chance; i < glyphs.size(); ++i) {
                glyphs[i].x -= moved;
                glyphs[i].line = int(widths.size()) - 1;
            }
            x -= moved;
            start = chance;
        }
        placed.x = x;
        placed.line = int(widths.size()) - 1;
        x += placed.advance;
        if (!placed.space) inked = x;
        glyphs.push_back(placed);
    }
    widths.back() = inked;
    return whole;
}

// A text at rest is drawn for exactly its place. One that grows or shrinks just now keeps its images.
float TextLayout::Data::RasterFor(float scale) {
    const bool rests = std::abs(scale - seen) < 0.002f * scale;
    seen = scale;
    if (rests || scale > raster * 1.5f) return std::max(scale, Screen::PixelScale() / 2);
    return raster;
}

GlyphLook TextLayout::Data::LookOf(const Placed& placed, float scale, float outline) const {
    return {std::round(size * placed.size * scale * 4) / 4, outline * scale, placed.italic, placed.bold};
}

// Returns false while the text can't be drawn yet. It comes as a whole, or stays with the images that it has.
bool TextLayout::Data::FindImages(float scale) {
    GlyphAtlas& atlas = GlyphAtlas::Get();
    if (raster == scale && images == atlas.Generation()) return true;
    const auto hasTime = [&](const Placed& placed) {
        return atlas.HasTimeFor(placed.glyph, LookOf(placed, scale, 0)) &&
               (style.outline <= 0 || atlas.HasTimeFor(placed.glyph, LookOf(placed, scale, style.outline)));
    };
    if (!std::ranges::all_of(glyphs, hasTime)) return images == atlas.Generation();
    raster = scale;
    images = atlas.Generation();
    for (Placed& placed : glyphs) {
        placed.fill = atlas.Find(placed.glyph, LookOf(placed, scale, 0));
        placed.edge =
            style.outline > 0 ? atlas.Find(placed.glyph, LookOf(placed, scale, style.outline)) : nullptr;
    }
    return true;
}

// All edges come before all fills, so that no character's edge lies on its neighbor.
void TextLayout::Data::Draw(Painter& painter, const Matrix& place, Rect room, const Color& tint,
                            bool edges) const {
    static std::vector<Vertex> vertices;
    static std::vector<uint16_t> indices;
    vertices.clear();
    indices.clear();
    const DeviceTexture* page = nullptr;
    const auto flush = [&] {
        if (page) painter.Triangles(*page, vertices, indices);
        vertices.clear();
        indices.clear();
    };

    const Matrix& space = painter.ToPixels();
    const Matrix map = space * place;
    // Characters that are shown as large as they were drawn lie on whole pixels, else they would blur.
    const bool exact = std::abs(map.a - raster) < 0.01f * raster &&
                       std::abs(map.d + raster) < 0.01f * raster &&
                       std::abs(map.b) + std::abs(map.c) < 0.001f && space.b == 0 && space.c == 0;
    const float blockTop = style.alignY == AlignY::Top      ? room.Top()
                           : style.alignY == AlignY::Bottom ? room.y + Height()
                                                            : room.Center().y + Height() / 2;
    const float share = style.alignX == AlignX::Left ? 0 : style.alignX == AlignX::Right ? 1 : 0.5f;
    for (const Placed& placed : glyphs) {
        const GlyphImage* image = edges ? placed.edge : placed.fill;
        if (!image || !image->page) continue;
        if (image->page != page || vertices.size() > 60000) flush();
        page = image->page;
        const auto line = size_t(placed.line);
        const Vec2 pen{room.x + (room.width - widths[line] * size) * share + placed.x * size,
                       blockTop - (LineHeight / 2 + Middle + float(line) * Step()) * size};
        Vec2 shift;
        if (exact) {
            const Vec2 pixel = map * pen;
            shift = {(std::round(pixel.x) - pixel.x) / space.a, (std::round(pixel.y) - pixel.y) / space.d};
        }
        Color color = edges ? style.outlineColor : placed.colored ? placed.color : tint;
        if (edges || placed.colored) color.a *= tint.a;
        Vertex vertex = Vertex::At({}, 0, 0, color);
        const float left = pen.x + image->left / raster, right = left + image->width / raster;
        const float top = pen.y + image->top / raster, bottom = top - image->height / raster;
        const auto corner = [&](float x, float y, float u, float v) {
            const Vec2 point = place * Vec2{x, y} + shift;
            vertex.x = point.x;
            vertex.y = point.y;
            vertex.u = u;
            vertex.v = v;
            vertices.push_back(vertex);
        };
        const auto first = uint16_t(vertices.size());
        corner(left, top, image->u0, image->v0);
        corner(right, top, image->u1, image->v0);
        corner(right, bottom, image->u1, image->v1);
        corner(left, bottom, image->u0, image->v1);
        for (int i : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(first + i));
    }
    flush();
}

TextLayout::TextLayout() : data_(std::make_unique<Data>()) {}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 area) {
    Data& data = *data_;
    if (data.text == text && data.style == style && data.area == area &&
        data.fonts == FontBook::Get().Version())
        return;
    data.text = text;
    data.style = style;
    data.area = area;
    data.Arrange();
}

Vec2 TextLayout::Size() const {
    return data_->text.empty() ? Vec2{} : Vec2{data_->Width(), data_->Height()};
}

float TextLayout::FontSize() const {
    return data_->size;
}

int TextLayout::Lines() const {
    return int(data_->widths.size());
}

std::string TextLayout::Line(int number) const {
    std::string line;
    for (const Placed& placed : data_->glyphs)
        if (placed.line == number) Text::Append(line, placed.character);
    return std::string(Text::Trim(line));
}

bool TextLayout::Cut() const {
    return data_->cut;
}

float TextLayout::GapBefore(size_t character) const {
    if (character < data_->glyphs.size()) return data_->glyphs[character].x * data_->size;
    return data_->glyphs.empty() ? 0 : (data_->glyphs.back().x + data_->glyphs.back().advance) * data_->size;
}

size_t TextLayout::NearestGap(float distance) const {
    const auto reaches = [&](const Placed& glyph) {
        return (glyph.x + glyph.advance / 2) * data_->size > distance;
    };
    return size_t(std::ranges::find_if(data_->glyphs, reaches) - data_->glyphs.begin());
}

void TextLayout::Draw(Painter& painter, const Matrix& place, Rect area, const Color& tint) const {
    Data& data = *data_;
    if (data.text.empty() || tint.a <= 0) return;
    if (data.fonts != FontBook::Get().Version()) data.Arrange();
    const Matrix map = painter.ToPixels() * place;
    const float scale = std::sqrt(std::abs(map.a * map.d - map.b * map.c));
    if (scale <= 0) return;
    if (!data.FindImages(data.RasterFor(scale))) return;
    if (data.style.outline > 0) data.Draw(painter, place, area, tint, true);
    data.Draw(painter, place, area, tint, false);
}

void Fonts::SetLanguage(std::string_view code) {
    FontBook::Get().SetLanguage(code);
}
