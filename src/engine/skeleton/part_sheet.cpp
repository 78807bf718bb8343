#include "engine/skeleton/part_sheet.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <utility>

#include "engine/art/page_packer.h"
#include "engine/art/picture.h"
#include "engine/background.h"
#include "engine/draw/device_texture.h"
#include "engine/skeleton/part_drawing.h"

namespace {

constexpr PageSize PageSizes[] = {{2048, 1024}, {2048, 2048}, {4096, 2048}, {4096, 4096}};
constexpr int Soon = 600;         // If a page is full earlier, the next one is larger.
constexpr int MovesInFrame = 20;  // Moving all parts to a new page at once would take too long.

struct ReadyPart {
    AtlasEntry entry;
    PackedPicture pixels;
};

struct Page {
    std::shared_ptr<DeviceTexture> texture;
    Skyline room;
    int used = 0;
    bool seen = true;  // In this frame.
};

struct Sheet {
    std::string folder = "content/skeletons", cacheFolder;
    std::map<std::string, std::shared_ptr<const DrawingFile>> files;
    std::map<std::string, int> byKey;
    std::vector<NotedPart> waiting;  // Their indices follow those of the drawn parts.
    std::vector<ReadyPart> drawn;
    std::vector<Sprite> sprites;  // One for each drawn part. Those that are on no page have no texture.
    std::vector<Page> pages;      // New parts are put on the last one.
    size_t sizeStep = 0;
    int framesOfPage = Soon;  // Counts up to EarlyFullFrames.
    int movesLeft = 0;        // In this frame.

    std::string CacheName() const { return fmt::format("figures{}", drawn.size()); }

    void Take(const AtlasData& data) {
        for (const AtlasEntry& entry : data.entries) drawn.push_back({entry, data.pages[size_t(entry.page)]});
        sprites.resize(drawn.size());
        waiting.erase(waiting.begin(), waiting.begin() + std::ssize(data.entries));
    }

    const ReadyPart& Drawn(int part) {
        if (size_t(part) >= drawn.size()) PartSheet::DrawNoted();
        return drawn[size_t(part)];
    }

    void BeginPage(PageSize minSize = {}) {
        const PageSize pageSize = PageSizes[sizeStep];
        const PageSize size{std::max(pageSize.width, minSize.width),
                            std::max(pageSize.height, minSize.height)};
        pages.push_back({std::make_shared<DeviceTexture>(size.width, size.height), Skyline(size)});
    }

    Page& PageFor(PackedRect& rect) {
        const bool full = !pages.empty() && !pages.back().room.Place(rect);
        if (full) {
            sizeStep = framesOfPage < Soon ? std::min(sizeStep + 1, std::size(PageSizes) - 1) : 0;
            framesOfPage = 0;
        }
        if (full || pages.empty()) {
            BeginPage({rect.width, rect.height});
            pages.back().room.Place(rect);
        }
        pages.back().used += rect.width * rect.height;
        return pages.back();
    }

    // Keeps a visible part's page. Returns true if the part has to be put on the last page now.
    bool NeedsPlace(const Sprite& sprite) {
        if (!sprite.texture) return true;
        if (sprite.texture == pages.back().texture) return false;
        if (movesLeft == 0) {
            std::ranges::find(pages, sprite.texture, &Page::texture)->seen = true;
            return false;
        }
        --movesLeft;
        return true;
    }

    // Removes the old pages of which no part was visible in the last frame.
    void DropUnseen() {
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
        auto [entry, pixels] = Drawn(part);
        PackedRect rect{pixels.width, pixels.height};
        const Page& page = PageFor(rect);
        page.texture->Put(pixels, rect.x, rect.y);
        entry.x += rect.x;
        entry.y += rect.y;
        sprites[size_t(part)].Take(entry, page.texture);
    }
};

std::shared_ptr<Sheet> sheet = std::make_shared<Sheet>();

}  // namespace

void PartSheet::Open(std::string folder, std::string cacheFolder) {
    sheet = std::make_shared<Sheet>(Sheet{std::move(folder), std::move(cacheFolder)});
}

int PartSheet::Note(const std::string& drawing, const Palette& palette, float pixelsPerPoint) {
    const std::string name = drawing.substr(0, drawing.rfind('/'));
    auto& file = sheet->files[name];
    if (!file) file = std::make_shared<DrawingFile>(sheet->folder, name);
    // The key contains only the colors that the part's file uses, so that most figures share eyes and hats.
    std::string key = fmt::format("{}|{}", drawing, pixelsPerPoint);
    for (const auto& [colorName, color] : palette.colors) {
        if (palette.Find(colorName) == &color &&
            file->text.find(fmt::format("(--{},", colorName)) != std::string::npos)
            key += fmt::format("|{}={}", colorName, color);
    }
    const auto [found, isNew] = sheet->byKey.try_emplace(key, int(sheet->byKey.size()));
    if (isNew) sheet->waiting.push_back({drawing, key, file, palette, pixelsPerPoint});
    return found->second;
}

void PartSheet::DrawNoted() {
    if (!sheet->waiting.empty())
        sheet->Take(DrawParts(sheet->waiting, sheet->cacheFolder, sheet->CacheName()));
}

void PartSheet::AskNoted(std::function<void()> done) {
    const auto data = std::make_shared<AtlasData>();
    Background::Run(
        [data, parts = sheet->waiting, folder = sheet->cacheFolder, name = sheet->CacheName()] {
            if (!parts.empty()) *data = DrawParts(parts, folder, name);
        },
        [data, weakSheet = std::weak_ptr(sheet), firstPart = sheet->drawn.size(), done = std::move(done)] {
            // The parts may have been drawn in the meantime, when one of them was used.
            if (const auto current = weakSheet.lock(); current && current->drawn.size() == firstPart)
                current->Take(*data);
            done();
        });
}

bool PartSheet::IsDrawn(int part) {
    return size_t(part) < sheet->drawn.size();
}

Rect PartSheet::Area(int part) {
    const AtlasEntry& entry = sheet->Drawn(part).entry;
    return {-entry.pivotX * entry.pointsWide, (entry.pivotY - 1) * entry.pointsHigh, entry.pointsWide,
            entry.pointsHigh};
}

Picture PartSheet::Pixels(int part) {
    const auto& [entry, pixels] = sheet->Drawn(part);
    Picture picture(entry.width, entry.height);
    DrawOver(picture, pixels.Unpacked(), -entry.x, -entry.y);
    return picture;
}

const Sprite& PartSheet::Get(int part) {
    if (size_t(part) >= sheet->sprites.size() || sheet->NeedsPlace(sheet->sprites[size_t(part)]))
        sheet->PutOnPage(part);
    return sheet->sprites[size_t(part)];
}

void PartSheet::BeginFrame() {
    sheet->framesOfPage = std::min(sheet->framesOfPage + 1, Soon);
    sheet->movesLeft = MovesInFrame;
    sheet->DropUnseen();
}

void PartSheet::MakeRoom() {
    if (sheet->pages.empty()) return;
    const Page& page = sheet->pages.back();
    if (page.used > page.texture->width * page.texture->height / 2) sheet->BeginPage();
}
