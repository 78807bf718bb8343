#include "engine/skeleton/part_sheet.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <utility>

#include "engine/art/page_packer.h"
#include "engine/art/picture.h"
#include "engine/background_tasks.h"
#include "engine/draw/device_texture.h"
#include "engine/skeleton/part_drawing.h"

namespace {

constexpr PageSize PageSizes[] = {{2048, 1024}, {2048, 2048}, {4096, 2048}, {4096, 4096}};
constexpr int EarlyFullFrames = 600;  // If two pages become full within this time, the next one is larger.
constexpr int MovesPerFrame = 20;     // Moving all parts to a new page at once would take too long.

struct DrawnPart {
    AtlasEntry entry;
    PackedPicture pixels;
};

struct Page {
    std::shared_ptr<DeviceTexture> texture;
    Skyline skyline;
    int usedPixels = 0;
    bool seen = true;  // For an old page: true if one of its parts was visible in this frame.
};

struct Sheet {
    std::string folder = "content/skeletons", cacheFolder;
    std::map<std::string, std::shared_ptr<const DrawingFile>> files;
    std::map<std::string, int> partsByKey;
    std::vector<RegisteredPart> undrawnParts;  // Their indices follow those of the drawn parts.
    std::vector<DrawnPart> drawnParts;
    std::vector<Sprite> sprites;  // One for each drawn part. Those that are on no page have no texture.
    std::vector<Page> pages;      // New parts are put on the last one.
    size_t pageSizeIndex = 0;
    int framesSinceFullPage = EarlyFullFrames;  // Counts up to EarlyFullFrames.
    int remainingMoves = 0;                     // How many parts may still move to a new page in this frame.

    std::string CacheName() const { return fmt::format("figures{}", drawnParts.size()); }

    void AddDrawn(const AtlasData& data) {
        for (const AtlasEntry& entry : data.entries)
            drawnParts.push_back({entry, data.pages[size_t(entry.page)]});
        sprites.resize(drawnParts.size());
        undrawnParts.erase(undrawnParts.begin(), undrawnParts.begin() + std::ssize(data.entries));
    }

    // Also draws all other registered parts, if this one isn't drawn yet.
    const DrawnPart& GetDrawn(int part) {
        if (size_t(part) >= drawnParts.size()) AddDrawn(DrawParts(undrawnParts, cacheFolder, CacheName()));
        return drawnParts[size_t(part)];
    }

    void AddPage(PageSize minSize = {}) {
        const PageSize pageSize = PageSizes[pageSizeIndex];
        const PageSize size{std::max(pageSize.width, minSize.width),
                            std::max(pageSize.height, minSize.height)};
        pages.push_back({std::make_shared<DeviceTexture>(size.width, size.height), Skyline(size)});
    }

    Page& ReserveOnPage(PackedRect& rect) {
        const bool full = !pages.empty() && !pages.back().skyline.PlaceRect(rect);
        if (full) {
            pageSizeIndex = framesSinceFullPage < EarlyFullFrames
                                ? std::min(pageSizeIndex + 1, std::size(PageSizes) - 1)
                                : 0;
            framesSinceFullPage = 0;
        }
        if (full || pages.empty()) {
            AddPage({rect.width, rect.height});
            pages.back().skyline.PlaceRect(rect);
        }
        pages.back().usedPixels += rect.width * rect.height;
        return pages.back();
    }

    bool IsOnOldPage(const Sprite& sprite) const {
        return sprite.texture && sprite.texture != pages.back().texture;
    }

    // Keeps the page of a visible part for another frame.
    void KeepPage(const Sprite& sprite) {
        std::ranges::find(pages, sprite.texture, &Page::texture)->seen = true;
    }

    // Removes the old pages of which no part was visible in the last frame.
    void RemoveUnseenPages() {
        for (size_t page = 0; page + 1 < pages.size();) {
            if (pages[page].seen) {
                pages[page].seen = false;
                ++page;
                continue;
            }
            for (Sprite& sprite : sprites)
                if (sprite.texture == pages[page].texture) sprite.texture = nullptr;
            pages.erase(pages.begin() + std::ptrdiff_t(page));
        }
    }

    void PutOnPage(int part) {
        auto [entry, pixels] = GetDrawn(part);
        PackedRect rect{pixels.width, pixels.height};
        const Page& page = ReserveOnPage(rect);
        page.texture->Write(pixels, rect.x, rect.y);
        entry.x += rect.x;
        entry.y += rect.y;
        sprites[size_t(part)].SetFromAtlas(entry, page.texture);
    }
};

std::shared_ptr<Sheet> sheet = std::make_shared<Sheet>();

}  // namespace

void PartSheet::Open(std::string skeletonsFolder, std::string cacheFolder) {
    sheet = std::make_shared<Sheet>(Sheet{std::move(skeletonsFolder), std::move(cacheFolder)});
}

int PartSheet::Register(const std::string& drawing, const Palette& palette, float pixelsPerPoint) {
    const std::string name = drawing.substr(0, drawing.rfind('/'));
    auto& file = sheet->files[name];
    if (!file) file = std::make_shared<DrawingFile>(sheet->folder, name);
    // The key contains only the colors that the part's file uses, so that most figures share eyes and hats.
    std::string key = fmt::format("{}|{}", drawing, pixelsPerPoint);
    for (const auto& [colorName, color] : palette.colors) {
        const bool isReplaced = palette.Find(colorName) != &color;  // By a later color of the same name.
        if (!isReplaced && file->text.find(fmt::format("(--{},", colorName)) != std::string::npos)
            key += fmt::format("|{}={}", colorName, color);
    }
    const auto [found, isNew] = sheet->partsByKey.try_emplace(key, int(sheet->partsByKey.size()));
    if (isNew) sheet->undrawnParts.push_back({drawing, key, file, palette, pixelsPerPoint});
    return found->second;
}

void PartSheet::DrawRegisteredAsync(std::function<void()> done) {
    const auto data = std::make_shared<AtlasData>();
    BackgroundTasks::Run(
        [data, parts = sheet->undrawnParts, folder = sheet->cacheFolder, name = sheet->CacheName()] {
            if (!parts.empty()) *data = DrawParts(parts, folder, name);
        },
        [data, weakSheet = std::weak_ptr(sheet), firstPart = sheet->drawnParts.size(),
         done = std::move(done)] {
            // The parts may have been drawn in the meantime, when one of them was used.
            if (const auto current = weakSheet.lock(); current && current->drawnParts.size() == firstPart)
                current->AddDrawn(*data);
            done();
        });
}

Rect PartSheet::Area(int part) {
    const AtlasEntry& entry = sheet->GetDrawn(part).entry;
    return {-entry.pivotX * entry.pointsWide, (entry.pivotY - 1) * entry.pointsHigh, entry.pointsWide,
            entry.pointsHigh};
}

const Sprite& PartSheet::GetSprite(int part) {
    sheet->GetDrawn(part);
    const Sprite& sprite = sheet->sprites[size_t(part)];
    if (!sprite.texture) {
        sheet->PutOnPage(part);
    } else if (sheet->IsOnOldPage(sprite)) {
        if (sheet->remainingMoves > 0) {
            --sheet->remainingMoves;
            sheet->PutOnPage(part);
        } else {
            sheet->KeepPage(sprite);
        }
    }
    return sprite;
}

void PartSheet::BeginFrame() {
    sheet->framesSinceFullPage = std::min(sheet->framesSinceFullPage + 1, EarlyFullFrames);
    sheet->remainingMoves = MovesPerFrame;
    sheet->RemoveUnseenPages();
}

void PartSheet::ReservePages() {
    if (sheet->pages.empty()) return;
    const Page& page = sheet->pages.back();
    if (page.usedPixels > page.texture->width * page.texture->height / 2) sheet->AddPage();
}
