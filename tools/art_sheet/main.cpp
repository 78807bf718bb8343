// Writes an atlas, or a single picture, as an image to look at: art_sheet NAME OUT.png [scale] [art folder]
// An atlas becomes a contact sheet with the name beside each sprite.

#include <SDL.h>
#include <SDL_image.h>
#include <SDL_ttf.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/art/art_folder.h"
#include "engine/art/atlas_data.h"

namespace {

constexpr int sheetWidth = 1600, gap = 10, textHeight = 14;
constexpr const char* fontFile = "/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf";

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

Picture DrawText(TTF_Font* font, const std::string& text) {
    Picture picture;
    SDL_Surface* drawn = font ? TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}) : nullptr;
    if (!drawn) return picture;
    SDL_Surface* surface = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0);
    picture = Picture(surface->w, surface->h);
    for (int y = 0; y < surface->h; ++y) {
        std::copy_n(static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch, size_t(surface->w) * 4,
                    picture.At(0, y));
    }
    SDL_FreeSurface(surface);
    SDL_FreeSurface(drawn);
    return picture;
}

Picture ContactSheet(const AtlasData& atlas, TTF_Font* font) {
    Picture sheet;
    // The first round only finds the height.
    for (const bool draws : {false, true}) {
        int x = gap, y = gap, rowHeight = 0;
        for (const AtlasEntry& entry : atlas.entries) {
            const Picture name = DrawText(font, entry.name);
            const int width = std::max(entry.width, name.width);
            if (x > gap && x + width + gap > sheetWidth) {
                x = gap;
                y += rowHeight + gap;
                rowHeight = 0;
            }
            if (draws) {
                DrawOver(sheet, Cut(atlas.pages[size_t(entry.page)], entry), x, y);
                DrawOver(sheet, name, x, y + entry.height);
            }
            x += width + gap;
            rowHeight = std::max(rowHeight, entry.height + textHeight);
        }
        if (!draws) {
            sheet = Picture(sheetWidth, y + rowHeight + gap);
            Fill(sheet, 104, 112, 128);
        }
    }
    return sheet;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::fprintf(stderr, "art_sheet NAME OUT.png [scale] [art folder]\n");
        return 2;
    }
    const std::string name = argv[1];
    const float scale = argc > 3 ? std::max(0.05f, std::strtof(argv[3], nullptr)) : 1;
    ArtFolder art(argc > 4 ? argv[4] : "content/art");
    Picture sheet;
    std::string error;
    if (art.Has(name)) {
        if (!art.LoadPicture(name, scale, sheet, error)) sheet = {};
    } else {
        AtlasData atlas;
        TTF_Init();
        TTF_Font* font = TTF_OpenFont(fontFile, textHeight - 4);
        if (art.LoadAtlas(name, scale, atlas, error)) {
            sheet = ContactSheet(atlas, font);
            for (const Picture& page : atlas.pages) std::printf("page %d x %d\n", page.width, page.height);
        }
        if (font) TTF_CloseFont(font);
        TTF_Quit();
    }
    if (sheet.rgba.empty()) {
        std::fprintf(stderr, "%s\n", error.c_str());
        return 1;
    }
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(sheet.rgba.data(), sheet.width, sheet.height,
                                                              32, sheet.width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool written = IMG_SavePNG(surface, argv[2]) == 0;
    SDL_FreeSurface(surface);
    if (!written) std::fprintf(stderr, "%s: %s\n", argv[2], SDL_GetError());
    return written ? 0 : 1;
}
