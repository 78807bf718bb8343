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

// For a text of size 1: the height of a line, and the height of its middle above the baseline.
constexpr float LineHeight = 1.2f, MiddleHeight = 0.355f;
// A text of size 1 may be this much higher than its area, because most letters don't fill their line.
constexpr float OverhangHeight = 0.22f;
constexpr float ShrinkStep = 0.95f;

bool Contains(std::u32string_view set, char32_t c) {
    return set.find(c) != std::u32string_view::npos;
}

// Returns whether the character is a space. U+200B has no width and marks where a long word can be broken.
bool IsSpace(char32_t c) {
    return c == ' ' || c == 0x3000 || c == '\t' || c == 0x200B;
}

// Returns whether the character is Japanese or Chinese, which breaks between almost any two characters.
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
    return !Contains(neverFirst, after) && !Contains(neverLast, before);
}

// Returns whether a number and its unit meet here, as in "9 s" or "0.25 秒". They stay on one line.
bool IsUnit(char32_t number, char32_t unit, char32_t after) {
    const auto letter = [](char32_t c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    return number >= '0' && number <= '9' && (BreaksAnywhere(unit) || (letter(unit) && !letter(after)));
}

// Returns whether a break here would split a katakana word, or separate a number from a unit that follows it
// without a space: 3|個.
bool IsPoorBreak(char32_t before, char32_t after) {
    const auto katakana = [](char32_t c) { return c >= 0x30A1 && c <= 0x30FC && c != U'・'; };
    return (katakana(before) && katakana(after)) || (before >= '0' && before <= '9');
}

// Returns whether both characters probably belong to one Japanese word: 受け|取る, お|試し, もう|一度.
bool ContinuesWord(char32_t before, char32_t after) {
    const bool kanji = after >= 0x3400 && after < 0xFF00;
    return kanji && (Contains(U"いえきけぎげしじせちねびべみめりれおご", before) ||
                     (before == U'う' && after == U'一'));
}

// How long a reader pauses between two characters. The longest pause is after a sentence. In Japanese and
// Chinese the next longest is after a comma or a quotation, around round brackets, and in Japanese between an
// ending and the next word. Then come spaces and the start of a quotation. Any other break may split a
// Japanese or Chinese word, most likely before hiragana, with which hardly any word begins. `written` is the
// last character before the spaces.
enum class Pause { None, Character, WordPart, Word, Phrase, Sentence };
Pause PauseBetween(char32_t written, bool spaced, char32_t after) {
    const auto hiragana = [](char32_t c) { return c >= 0x3041 && c < 0x30A0; };
    if (Contains(U".!?…。！？", written)) return Pause::Sentence;
    if (!BreaksAnywhere(written) && !BreaksAnywhere(after)) return Pause::Word;
    if (Contains(U"、，．", written)) return Pause::Phrase;
    if (spaced) return Pause::Word;
    if (ContinuesWord(written, after)) return Pause::WordPart;
    if (hiragana(after)) return Pause::None;
    if (hiragana(written) || Contains(U"」』）", written) || after == U'（') return Pause::Phrase;
    return Contains(U"「『", after) ? Pause::Word : Pause::Character;
}

// A character with its place in the text.
struct PlacedGlyph : StyledCharacter {
    FontGlyph glyph;
    bool isSpace = false;
    float relativeSize = 1;    // A multiple of the text's size.
    float x = 0, advance = 0;  // Multiples of the text's size; x is counted from the line's start.
    int line = 0;
    const GlyphImage* fill = nullptr;
    const GlyphImage* outline = nullptr;
};

}  // namespace

struct TextLayout::Data {
    std::string text;
    TextStyle style;
    Vec2 area;
    int fontsVersion = 0;  // The FontBook::Version that the text was arranged with.

    std::vector<StyledCharacter> characters;
    std::vector<PlacedGlyph> glyphs;
    std::vector<float> widths;  // The width of each line, as a multiple of the font size.
    float fontSize = 0;         // Points, after shrinking.
    int poorBreaks = 0;         // The number of breaks at which IsPoorBreak returns true.
    bool overflowing = false;

    float lastScale = 0;      // Pixels per point in the last frame.
    float imageScale = 0;     // Pixels per point of the glyphs' images.
    int imageGeneration = 0;  // The GlyphAtlas::Generation of the images.

    float Width() const {
        return widths.empty() ? 0 : *std::max_element(widths.begin(), widths.end()) * fontSize;
    }
    float LineDistance() const { return LineHeight * style.lineSpacing; }
    float Height() const {
        return (float(widths.size()) - 1) * LineDistance() * fontSize + LineHeight * fontSize;
    }

    void Arrange();
    bool BreakLines(float maxWidth, Pause minPause = Pause::None);
    float MoveToNextLine(size_t first, size_t lineStart, float x);
    void ImproveBreaks(float maxWidth);
    float ChooseImageScale(float scale);
    GlyphStyle StyleOf(const PlacedGlyph& placed, float scale, float outline) const;
    bool UpdateImages(float scale);
    void DrawGlyphs(Painter& painter, const Matrix& transform, Rect drawnArea, const Color& tint,
                    bool outlines) const;
};

void TextLayout::Data::Arrange() {
    fontsVersion = FontBook::Get().Version();
    imageGeneration = 0;
    ReadMarkup(text, style.markup, characters);
    fontSize = style.size;
    const bool wraps = style.wrap && area.x > 0;
    while (true) {
        const bool wordsFit = BreakLines(wraps ? area.x / fontSize : 1e9f);
        const bool fits = (area.x <= 0 || Width() <= area.x + 0.5f) &&
                          (area.y <= 0 || Height() - OverhangHeight * fontSize <= area.y + 0.5f);
        overflowing = !fits;
        if ((fits && wordsFit) || style.minSize <= 0 || fontSize <= style.minSize) {
            if (wraps && wordsFit && widths.size() > 1) ImproveBreaks(area.x / fontSize);
            return;
        }
        fontSize = std::max(style.minSize, fontSize * ShrinkStep);
    }
}

// Moves the breaks to where a reader pauses longest. Adds a line only to avoid splitting words. Centered
// lines become about equally long, so that the last one isn't a single word or character.
void TextLayout::Data::ImproveBreaks(float maxWidth) {
    const int maxPoorBreaks = poorBreaks;
    size_t maxLines = widths.size();
    const auto fits = [&](float width, Pause minPause) {
        return BreakLines(width, minPause) && widths.size() <= maxLines && poorBreaks <= maxPoorBreaks;
    };
    const auto findLongestPause = [&] {
        Pause pause = Pause::Sentence;
        while (pause != Pause::None && !fits(maxWidth, pause)) pause = Pause(int(pause) - 1);
        return pause;
    };
    Pause minPause = findLongestPause();
    const float heightWithNextLine = (float(maxLines) * LineDistance() + LineHeight) * fontSize;
    if (minPause < Pause::Word &&
        (area.y <= 0 || heightWithNextLine - OverhangHeight * fontSize <= area.y + 0.5f)) {
        ++maxLines;
        if (const Pause better = findLongestPause(); better > minPause)
            minPause = better;
        else
            --maxLines;
    }
    float tooNarrow = maxWidth / 2, wideEnough = maxWidth;
    for (int i = 0; i < 5 && style.alignX == AlignX::Center; ++i) {
        const float width = (tooNarrow + wideEnough) / 2;
        (fits(width, minPause) ? wideEnough : tooNarrow) = width;
    }
    BreakLines(wideEnough, minPause);
}

// Puts the characters on lines of at most `maxWidth`. Breaks the lines where a reader pauses for `minPause`
// or longer. Returns false if a line had to be broken elsewhere, such as within a word.
bool TextLayout::Data::BreakLines(float maxWidth, Pause minPause) {
    glyphs.clear();
    widths.assign(1, 0);
    bool wordsFit = true;
    poorBreaks = 0;
    float x = 0, widthWithoutSpaces = 0;  // The current line's width with and without the spaces at its end.
    // Indices of glyphs: the first one of the line, and those before which it can be broken well or poorly.
    size_t lineStart = 0, breakIndex = 0, poorBreakIndex = 0;
    char32_t before = 0, written = 0;
    for (const StyledCharacter& styled : characters) {
        if (styled.character == '\n') {
            widths.back() = widthWithoutSpaces;
            widths.push_back(0);
            x = widthWithoutSpaces = 0;
            lineStart = breakIndex = poorBreakIndex = glyphs.size();
            before = 0;
            continue;
        }
        PlacedGlyph placed{styled, FontBook::Get().FindGlyph(styled.character), IsSpace(styled.character)};
        if (styled.size > 0) placed.relativeSize = styled.size / style.size;
        placed.advance = placed.glyph.advance * placed.relativeSize;
        const char32_t next = &styled == &characters.back() ? 0 : (&styled)[1].character;
        if (before && CanBreak(before, styled.character) &&
            !(IsSpace(before) && IsUnit(written, styled.character, next)) &&
            PauseBetween(written, IsSpace(before), styled.character) >= minPause)
            (IsPoorBreak(before, styled.character) ? poorBreakIndex : breakIndex) = glyphs.size();
        before = styled.character;
        if (!placed.isSpace) written = styled.character;
        if (!placed.isSpace && x + placed.advance > maxWidth + 0.001f && glyphs.size() > lineStart) {
            if (breakIndex <= lineStart && poorBreakIndex > lineStart) {
                breakIndex = poorBreakIndex;
                ++poorBreaks;
            }
            if (breakIndex <= lineStart) {
                // Moves the last three letters of the split word to the next line instead of only the last
                // one, if at least three stay.
                const bool wordEnds = !next || next == '\n' || IsSpace(next);
                breakIndex = glyphs.size() - (wordEnds && glyphs.size() >= lineStart + 5 ? 2 : 0);
                wordsFit = false;
            }
            x = MoveToNextLine(breakIndex, lineStart, x);
            lineStart = breakIndex;
        }
        placed.x = x;
        placed.line = int(widths.size()) - 1;
        x += placed.advance;
        if (!placed.isSpace) widthWithoutSpaces = x;
        glyphs.push_back(placed);
    }
    widths.back() = widthWithoutSpaces;
    return wordsFit;
}

// Moves all glyphs from the index `first` on to a new line. `x` is the end of the current one, which begins
// at the index `lineStart`. Returns the end of the new line.
float TextLayout::Data::MoveToNextLine(size_t first, size_t lineStart, float x) {
    for (size_t i = lineStart; i < first; ++i)
        if (!glyphs[i].isSpace) widths.back() = glyphs[i].x + glyphs[i].advance;
    widths.push_back(0);
    const float shift = first < glyphs.size() ? glyphs[first].x : x;
    for (size_t i = first; i < glyphs.size(); ++i) {
        glyphs[i].x -= shift;
        glyphs[i].line = int(widths.size()) - 1;
    }
    return x - shift;
}

// Returns the scale for the glyphs' images. A text that is growing or shrinking keeps its images until they
// are enlarged by more than half. Any other text gets images for its own scale, but at least for half the
// screen's.
float TextLayout::Data::ChooseImageScale(float scale) {
    const bool unchanged = std::abs(scale - lastScale) < 0.002f * scale;
    lastScale = scale;
    if (unchanged || scale > imageScale * 1.5f) return std::max(scale, Screen::PixelScale() / 2);
    return imageScale;
}

// Rounds the size to quarter pixels, so that texts of almost the same size share their images.
GlyphStyle TextLayout::Data::StyleOf(const PlacedGlyph& placed, float scale, float outline) const {
    return {std::round(fontSize * placed.relativeSize * scale * 4) / 4, outline * scale, placed.italic,
            placed.bold};
}

// Returns false if the text can't be drawn yet. If this frame has no time for all new images, the text keeps
// the old ones.
bool TextLayout::Data::UpdateImages(float scale) {
    GlyphAtlas& atlas = GlyphAtlas::Get();
    if (imageScale == scale && imageGeneration == atlas.Generation()) return true;
    const auto hasTime = [&](const PlacedGlyph& placed) {
        return atlas.HasTimeFor(placed.glyph, StyleOf(placed, scale, 0)) &&
               (style.outline <= 0 || atlas.HasTimeFor(placed.glyph, StyleOf(placed, scale, style.outline)));
    };
    if (!std::ranges::all_of(glyphs, hasTime)) return imageGeneration == atlas.Generation();
    imageScale = scale;
    imageGeneration = atlas.Generation();
    for (PlacedGlyph& placed : glyphs) {
        placed.fill = atlas.FindOrDraw(placed.glyph, StyleOf(placed, scale, 0));
        placed.outline = style.outline > 0
                             ? atlas.FindOrDraw(placed.glyph, StyleOf(placed, scale, style.outline))
                             : nullptr;
    }
    return true;
}

// All outlines are drawn before all fills, so that no outline covers a neighboring character.
void TextLayout::Data::DrawGlyphs(Painter& painter, const Matrix& transform, Rect drawnArea,
                                  const Color& tint, bool outlines) const {
    static std::vector<Vertex> vertices;
    static std::vector<uint16_t> indices;
    vertices.clear();
    indices.clear();
    const DeviceTexture* page = nullptr;
    const auto flush = [&] {
        if (page) painter.DrawTriangles(*page, vertices, indices);
        vertices.clear();
        indices.clear();
    };

    const Matrix& space = painter.ToPixels();
    const Matrix toPixels = space * transform;
    // Characters that are shown in the size of their images are moved to whole pixels. Otherwise they would
    // blur.
    const bool exact = std::abs(toPixels.a - imageScale) < 0.01f * imageScale &&
                       std::abs(toPixels.d + imageScale) < 0.01f * imageScale &&
                       std::abs(toPixels.b) + std::abs(toPixels.c) < 0.001f && space.b == 0 && space.c == 0;
    const float blockTop = style.alignY == AlignY::Top      ? drawnArea.Top()
                           : style.alignY == AlignY::Bottom ? drawnArea.y + Height()
                                                            : drawnArea.Center().y + Height() / 2;
    const float alignment = style.alignX == AlignX::Left ? 0 : style.alignX == AlignX::Right ? 1 : 0.5f;
    for (const PlacedGlyph& placed : glyphs) {
        const GlyphImage* image = outlines ? placed.outline : placed.fill;
        if (!image || !image->page) continue;
        // Also flushes before there are too many vertices for indices of 16 bits.
        if (image->page != page || vertices.size() > 60000) flush();
        page = image->page;
        const auto line = size_t(placed.line);
        const Vec2 pen{
            drawnArea.x + (drawnArea.width - widths[line] * fontSize) * alignment + placed.x * fontSize,
            blockTop - (LineHeight / 2 + MiddleHeight + float(line) * LineDistance()) * fontSize};
        Vec2 shift;
        if (exact) {
            const Vec2 pixel = toPixels * pen;
            shift = {(std::round(pixel.x) - pixel.x) / space.a, (std::round(pixel.y) - pixel.y) / space.d};
        }
        Color color = outlines ? style.outlineColor : placed.hasColor ? placed.color : tint;
        if (outlines || placed.hasColor) color.a *= tint.a;
        Vertex vertex = Vertex::Make({}, 0, 0, color);
        const float left = pen.x + image->left / imageScale, right = left + image->width / imageScale;
        const float top = pen.y + image->top / imageScale, bottom = top - image->height / imageScale;
        const auto corner = [&](float x, float y, float u, float v) {
            const Vec2 point = transform * Vec2{x, y} + shift;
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
        data.fontsVersion == FontBook::Get().Version())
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
    return data_->fontSize;
}

int TextLayout::LineCount() const {
    return int(data_->widths.size());
}

std::string TextLayout::LineText(int index) const {
    std::string line;
    for (const PlacedGlyph& placed : data_->glyphs)
        if (placed.line == index) Text::Append(line, placed.character);
    return std::string(Text::Trim(line));
}

bool TextLayout::IsOverflowing() const {
    return data_->overflowing;
}

float TextLayout::CaretDistance(size_t characterIndex) const {
    if (characterIndex < data_->glyphs.size()) return data_->glyphs[characterIndex].x * data_->fontSize;
    return data_->glyphs.empty() ? 0
                                 : (data_->glyphs.back().x + data_->glyphs.back().advance) * data_->fontSize;
}

size_t TextLayout::NearestCaret(float distance) const {
    const auto reaches = [&](const PlacedGlyph& glyph) {
        return (glyph.x + glyph.advance / 2) * data_->fontSize > distance;
    };
    return size_t(std::ranges::find_if(data_->glyphs, reaches) - data_->glyphs.begin());
}

void TextLayout::Draw(Painter& painter, const Matrix& transform, Rect area, const Color& tint) const {
    Data& data = *data_;
    if (data.text.empty() || tint.a <= 0) return;
    if (data.fontsVersion != FontBook::Get().Version()) data.Arrange();
    const Matrix toPixels = painter.ToPixels() * transform;
    const float scale = std::sqrt(std::abs(toPixels.a * toPixels.d - toPixels.b * toPixels.c));
    if (scale <= 0) return;
    if (!data.UpdateImages(data.ChooseImageScale(scale))) return;
    if (data.style.outline > 0) data.DrawGlyphs(painter, transform, area, tint, true);
    data.DrawGlyphs(painter, transform, area, tint, false);
}
