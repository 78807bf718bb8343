// Writes an atlas, or a single picture, as an image to look at: art_sheet NAME OUT.png [scale]
// An atlas becomes a contact sheet with the name below each sprite.

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <string_view>

#include "engine/art/art_folder.h"
#include "engine/art/atlas_data.h"
#include "engine/art/picture.h"
#include "engine/base/text.h"
#include "engine/draw/font_book.h"

namespace {

constexpr int SheetWidth = 1600, Gap = 10, TextHeight = 14;

// Copies row by row, because the rows of a sprite aren't adjacent in the page. A pixel has four
// bytes, and the entry must lie within the page.
Picture Cut(const Picture& page, const AtlasEntry& entry) {
    Picture sprite(entry.width, entry.height);
    for (int y = 0; y < entry.height; ++y) {
        std::copy_n(page.At(entry.x, entry.y + y), size_t(entry.width) * 4, sprite.At(0, y));
    }
    return sprite;
}

void Fill(Picture& picture, uint8_t red, uint8_t green, uint8_t blue) {
    for (size_t i = 0; i < picture.rgba.size(); i += 4) {
        picture.rgba[i] = red;
        picture.rgba[i + 1] = green;
        picture.rgba[i + 2] = blue;
        picture.rgba[i + 3] = 255;
    }
}

// Adds up the advances first, since the picture needs its width before anything is drawn. The two
// extra pixels leave a margin, with the pen starting at 1.
Picture DrawText(const std::string& text) {
    constexpr float size = TextHeight - 4;
    FontBook& fonts = FontBook::Get();
    const std::u32string characters = Text::Characters(text);
    float width = 0;
    for (const char32_t character : characters) width += fonts.FindGlyph(character).advance * size;
    Picture line(int(width) + 2, TextHeight), drawn;
    float pen = 1;
    for (const char32_t character : characters) {
        int left = 0, top = 0;
        fonts.DrawGlyph(fonts.FindGlyph(character), {size}, drawn, left, top);
        // Only the drawn position is rounded, while the pen keeps its fraction, so errors don't
        // add up: advances of 5.5 draw at 1, 7 and 12. The baseline lies 4 pixels above the lower
        // edge.
        DrawOver(line, drawn, int(pen + 0.5f) + left, TextHeight - 4 - top);
        pen += fonts.FindGlyph(character).advance * size;
    }
    return line;
}

// Fills rows from left to right in the atlas's order. Both rounds must move x, y and rowHeight
// alike, or the sprites won't fit the height that the first one found.
Picture ContactSheet(const AtlasData& atlas) {
    std::vector<Picture> pages;
    for (const PackedPicture& page : atlas.pages) pages.push_back(page.Unpacked());
    Picture sheet;
    // The first round only finds the height.
    for (const bool draws : {false, true}) {
        int x = Gap, y = Gap, rowHeight = 0;
        for (const AtlasEntry& entry : atlas.entries) {
            const Picture name = DrawText(entry.name);
            const int width = std::max(entry.width, name.width);
            // A cell wider than the sheet stays at the start of its row instead of leaving an
            // empty row above it. Cells 300 wide go five to a row: the fifth ends at 1550, and a
            // sixth would end at 1860.
            if (x > Gap && x + width + Gap > SheetWidth) {
                x = Gap;
                y += rowHeight + Gap;
                rowHeight = 0;
            }
            if (draws) {
                DrawOver(sheet, Cut(pages[size_t(entry.page)], entry), x, y);
                DrawOver(sheet, name, x, y + entry.height);
            }
            x += width + Gap;
            rowHeight = std::max(rowHeight, entry.height + TextHeight);
        }
        if (!draws) {
            // The last row isn't in y yet, so its height is added here. An atlas without entries
            // gives a sheet 20 pixels high.
            sheet = Picture(SheetWidth, y + rowHeight + Gap);
            Fill(sheet, 104, 112, 128);
        }
    }
    return sheet;
}

}  // namespace

int main(int argc, char** argv) {
    const bool asksForHelp = argc == 2 && std::string_view(argv[1]) == "--help";
    if (argc < 3) {
        std::fprintf(
            asksForHelp ? stdout : stderr,
            "art_sheet NAME OUT.png [scale]\n"
            "NAME is an atlas, such as ui, or a picture, such as title: a file of content/art/atlases or\n"
            "content/art/pictures without its ending. Run it in the project's folder.\n");
        return asksForHelp ? 0 : 2;
    }
    const std::string name = argv[1];
    // Text that isn't a number reads as 0 and so becomes 0.05.
    const float scale = argc > 3 ? std::max(0.05f, std::strtof(argv[3], nullptr)) : 1;
    ArtFolder art("content/art");
    Picture sheet;
    std::string error;
    AtlasData data;
    // A picture wins over an atlas of the same name. It is written as it is, without a label.
    if (art.Has(name)) {
        if (art.LoadPicture(name, scale, data, error)) sheet = data.pages.front().Unpacked();
    } else if (art.LoadAtlas(name, scale, data, error)) {
        sheet = ContactSheet(data);
        for (const PackedPicture& page : data.pages) std::printf("page %d x %d\n", page.width, page.height);
    }
    // The sheet is still empty only if loading failed, so this one check serves both branches.
    if (sheet.rgba.empty()) {
        std::fprintf(stderr, "%s\n", error.c_str());
        return 1;
    }
    if (SavePng(sheet, argv[2])) return 0;
    std::fprintf(stderr, "%s: the picture can't be written\n", argv[2]);
    return 1;
}
