/*
 * Finds the font and shape for a character, then turns that shape into a white picture whose alpha
 * is its coverage. FindGlyph caches what SearchFonts finds, and DrawGlyph later reaches the same
 * font through the face number in the glyph. Both open fonts on demand with OpenFace and share one
 * FreeType library, one stroker and one set of faces. DrawGlyph changes the size of a shared face
 * and the radius of the stroker, so two calls must not overlap.
 */
#include "engine/draw/font_book.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "engine/art/picture.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

struct FaceFile {
    const char* file;     // A path below one of FontFolders.
    const char* package;  // The system package that contains the file.
    int indexInFile;      // A file can contain several fonts.
    // A stroke around each shape, for its weight and round corners. As a fraction of the text's size.
    float strokeWidth;
};
enum Face : uint8_t { Round, Japanese, Korean, Chinese, MoreLatin, FaceCount };
constexpr const char* NotoFile = "opentype/noto/NotoSansCJK-Regular.ttc";
// The entries follow the order of Face, whose values index this table. A stroke grows the shape
// outward on each side: 0.024 at 50 pixels gives 1.2 pixels.
constexpr FaceFile FaceFiles[FaceCount] = {
    {"truetype/nanum/NanumSquareRoundB.ttf", "fonts-nanum", 0, 0.012f},
    {NotoFile, "fonts-noto-cjk", 0, 0.024f},
    {NotoFile, "fonts-noto-cjk", 1, 0.024f},
    {NotoFile, "fonts-noto-cjk", 3, 0.024f},
    {"truetype/dejavu/DejaVuSans.ttf", "fonts-dejavu-core", 0, 0.02f},
};
constexpr const char* FontFolders[] = {"/usr/share/fonts/", "/usr/local/share/fonts/"};
constexpr float BoldStroke = 0.022f, ItalicSlant = 0.2f;

// Returns whether the Noto fonts draw the character better than the rounded font.
bool PrefersNoto(char32_t c) {
    // Korean syllables, from U+AC00, lie outside these ranges, so the rounded font is asked first
    // for them.
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFE30 && c < 0xFE50) ||
           (c >= 0xFF00 && c < 0xFFF0) || (c >= 0x20000 && c < 0x40000);
}

// Returns whether the character has neither a shape nor a width.
bool IsInvisible(char32_t c) {
    return c < 0x20 || (c >= 0x7F && c < 0xA0) || (c >= 0x200B && c < 0x2010) ||
           (c >= 0x2028 && c < 0x202F) || (c >= 0x2060 && c < 0x2070) || (c >= 0xFE00 && c < 0xFE10) ||
           c == 0xFEFF;
}

}  // namespace

struct FontBook::Faces {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::array<FT_Face, FaceCount> faces{};
    // Also set for fonts that couldn't be opened, so a missing font costs one search and one log
    // entry, not one per character.
    std::array<bool, FaceCount> tried{};

    FT_Face OpenFace(uint8_t faceIndex) {
        if (tried[faceIndex]) return faces[faceIndex];
        tried[faceIndex] = true;
        const FaceFile& font = FaceFiles[faceIndex];
        for (const char* folder : FontFolders) {
            const std::string path = std::string(folder) + font.file;
            if (Files::Exists(path) &&
                FT_New_Face(library, path.c_str(), font.indexInFile, &faces[faceIndex]) == 0)
                return faces[faceIndex];
        }
        Log::Error("The font {} is missing; the package {} brings it.", font.file, font.package);
        return faces[faceIndex] = nullptr;
    }
};

FontBook& FontBook::Get() {
    static FontBook book;
    return book;
}

FontBook::FontBook() : faces_(std::make_unique<Faces>()) {
    FT_Init_FreeType(&faces_->library);
    FT_Stroker_New(faces_->library, &faces_->stroker);
}

FontBook::~FontBook() {
    // The stroker goes before the library that it was created from. FT_Done_FreeType then closes
    // the faces that are still open.
    FT_Stroker_Done(faces_->stroker);
    FT_Done_FreeType(faces_->library);
}

void FontBook::SetLanguage(std::string_view code) {
    std::string language = Text::ToLower(code);
    if (language_ == language) return;
    language_ = std::move(language);
    // The choice of font depends on the language, so the cached glyphs no longer hold. References
    // that FindGlyph returned earlier become invalid here.
    glyphs_.clear();
    ++version_;
}

const FontGlyph& FontBook::FindGlyph(char32_t character) {
    const auto found = glyphs_.find(character);
    if (found != glyphs_.end()) return found->second;
    // A character without any shape is cached too, as index 0. Adding entries to the map doesn't
    // move the others, so returned references last until the language changes.
    return glyphs_[character] = SearchFonts(character);
}

FontGlyph FontBook::SearchFonts(char32_t character) {
    if (IsInvisible(character)) return {};
    // Every other language, including English, takes the Japanese shapes.
    const uint8_t localFace = language_ == "ko" ? Korean : language_ == "tw" ? Chinese : Japanese;
    std::array<uint8_t, 3> faceOrder{Round, localFace, MoreLatin};
    // With "tw", U+4E00 is looked up in Chinese, Round, MoreLatin; the letter A in Round, Chinese,
    // MoreLatin.
    if (PrefersNoto(character)) std::swap(faceOrder[0], faceOrder[1]);
    // If no font has the character, a white square (U+25A1) stands in for it.
    for (char32_t tried : {character, char32_t(0x25A1)}) {
        for (uint8_t faceIndex : faceOrder) {
            FT_Face face = faces_->OpenFace(faceIndex);
            const FT_UInt index = face ? FT_Get_Char_Index(face, tried) : 0;
            // Without scaling, the metrics are in font units, so dividing by units_per_EM below
            // gives the advance for size 1: 500 of 1000 units become 0.5.
            if (index == 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE) != 0) continue;
            // Some fonts list Korean syllables that they don't draw.
            constexpr char32_t firstKorean = 0x1100;
            if (face->glyph->outline.n_points == 0 && tried >= firstKorean && !Text::IsSpace(tried)) continue;
            return {faceIndex, index, float(face->glyph->metrics.horiAdvance) / float(face->units_per_EM)};
        }
    }
    return {};
}

void FontBook::DrawGlyph(const FontGlyph& glyph, const GlyphStyle& style, Picture& out, int& left, int& top) {
    // Emptied first, so that each early return leaves an empty picture. `left` and `top` then keep
    // the caller's values.
    out = {};
    FT_Face face = glyph.index ? faces_->OpenFace(glyph.face) : nullptr;
    if (!face) return;
    // FreeType counts in 1/64 points, and at 72 dpi a point is a pixel: 20.5 pixels become 1312.
    FT_Set_Char_Size(face, 0, FT_F26Dot6(style.fontPixels * 64), 72, 72);
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return;
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return;
    if (style.italic) {
        // A 16.16 fixed-point matrix that adds 0.2 y to x. A point 10 pixels above the baseline
        // moves 2 pixels to the right, and the baseline stays in place.
        const FT_Matrix slant{0x10000, FT_Fixed(ItalicSlant * 0x10000), 0, 0x10000};
        FT_Outline_Transform(&face->glyph->outline, &slant);
    }
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(face->glyph, &shape) != 0) return;
    // For bold text in the rounded font at 50 pixels with an outline of 2, this is 2 + (0.012 +
    // 0.022) * 50 = 3.7 pixels.
    const float stroke =
        style.outlinePixels +
        (FaceFiles[glyph.face].strokeWidth + (style.bold ? BoldStroke : 0)) * style.fontPixels;
    FT_Stroker_Set(faces_->stroker, FT_Fixed(stroke * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Keeps only the outer border, which is the filled shape grown by the stroke. The last
    // argument frees the old glyph when `shape` is replaced, here and in the conversion to a
    // bitmap, so one FT_Done_Glyph at the end is enough.
    FT_Glyph_StrokeBorder(&shape, faces_->stroker, false, true);
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* image = reinterpret_cast<FT_BitmapGlyph>(shape);
        const FT_Bitmap& bitmap = image->bitmap;
        // Adds a transparent border of one pixel, because filtering reads beyond the shape.
        left = image->left - 1;
        top = image->top + 1;
        if (bitmap.width > 0 && bitmap.rows > 0) out = Picture(int(bitmap.width) + 2, int(bitmap.rows) + 2);
        // For an empty picture the condition 2 < 0 fails at once, so nothing is written.
        for (int y = 0; y + 2 < out.height; ++y) {
            for (int x = 0; x + 2 < out.width; ++x) {
                uint8_t* pixel = out.At(x + 1, y + 1);
                pixel[0] = pixel[1] = pixel[2] = 255;
                // Rows are `pitch` bytes apart, which can be more than the width.
                pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
            }
        }
    }
    FT_Done_Glyph(shape);
}
