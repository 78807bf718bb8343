/*
 * Turns descriptions of sprites and SVG shapes into pages of pixels. A load reads the palettes,
 * the description and the text of the shapes, hashes them, and asks the cache; only after a miss
 * are the shapes drawn. The sprites of an atlas are drawn in parallel and then packed, while a
 * picture becomes one page by itself. Shape files stay in memory as long as the folder object, so
 * later loads reuse them. An invalid name or description makes a load fail, but a shape that can't
 * be drawn only leaves a placeholder and an error line.
 */
#include "engine/art/art_folder.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <map>
#include <mutex>

#include "engine/art/atlas_cache.h"
#include "engine/art/atlas_data.h"
#include "engine/art/atlas_description.h"
#include "engine/art/drawing_include.h"
#include "engine/art/page_packer.h"
#include "engine/art/palette.h"
#include "engine/art/picture.h"
#include "engine/art/svg_shape.h"
#include "engine/background_tasks.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/skeleton/skeleton_reader.h"
#include "engine/xml_file.h"

namespace {

// Pages are small, because only those that are drawn take graphics memory. A page that all sprites of
// an atlas share is large, to save draw calls.
constexpr int MaxPageSide = 512, MaxSharedPageSide = 2048;
// Limits the sides of a sprite and of a layer with a rect: 3000 points at scale 6 would be 18000
// pixels and become 16384.
constexpr int MaxPictureSide = 16384;
constexpr float PlaceholderSize = 64;  // Points; the size of a shape that can't be drawn.
// The border around each sprite, filled with its edge so that filtering never mixes neighbors.
constexpr int Padding = 2;

// Swaps whole pixels of 4 bytes from both ends toward the middle. With a width of 5, columns 0 and
// 4 and then 1 and 3 change places, and column 2 stays.
void Mirror(Picture& picture) {
    for (int y = 0; y < picture.height; ++y) {
        for (int left = 0, right = picture.width - 1; left < right; ++left, --right) {
            std::swap_ranges(picture.At(left, y), picture.At(left, y) + 4, picture.At(right, y));
        }
    }
}

// Copies a sprite onto its page and repeats its edge pixels in the padding.
void PutOnPage(const Picture& sprite, Picture& page, int x, int y) {
    // Rows outside the sprite take the nearest row inside: with a height of 10, rows -2 and -1
    // repeat row 0, and rows 10 and 11 repeat row 9. The sprite must have at least one pixel, and
    // the page needs Padding free pixels on each side of it.
    for (int row = -Padding; row < sprite.height + Padding; ++row) {
        const int sourceRow = std::clamp(row, 0, sprite.height - 1);
        for (int column = -Padding; column < 0; ++column) {
            std::copy_n(sprite.At(0, sourceRow), 4, page.At(x + column, y + row));
            // Column -1 lands on the first pixel right of the sprite, column -2 on the second, so
            // one loop fills both sides.
            std::copy_n(sprite.At(sprite.width - 1, sourceRow), 4,
                        page.At(x + sprite.width - 1 - column, y + row));
        }
        std::copy_n(sprite.At(0, sourceRow), size_t(sprite.width) * 4, page.At(x, y + row));
    }
}

// Arranges the pictures of the entries on pages. Compresses each page before it fills the next one, to save
// memory.
void FillPages(const std::vector<Picture>& pictures, int maxSide, AtlasData& data) {
    // Pictures, rects and entries share their indexes. PackPages writes the page and the position
    // into each rect, so the order must not change afterwards.
    std::vector<PackedRect> rects;
    for (const Picture& picture : pictures)
        rects.push_back({picture.width + 2 * Padding, picture.height + 2 * Padding});
    for (const PageSize& size : PackPages(rects, maxSide)) {
        Picture page(size.width, size.height);
        for (size_t i = 0; i < rects.size(); ++i) {
            // Pages are appended in order, so the number of finished pages is the index of the one
            // being filled. This requires that data.pages is empty at the start.
            if (size_t(rects[i].page) != data.pages.size()) continue;
            AtlasEntry& entry = data.entries[i];
            entry.page = rects[i].page;
            // The entry names the sprite without its border: a rect at 0, 0 gives an entry at 2,
            // 2.
            entry.x = rects[i].x + Padding;
            entry.y = rects[i].y + Padding;
            PutOnPage(pictures[i], page, entry.x, entry.y);
        }
        data.pages.push_back(PackedPicture::Of(page));
    }
}

std::string CacheName(std::string_view name, float scale) {
    std::string file = fmt::format("{}@{}", name, scale);
    std::ranges::replace(file, '/', '.');
    return file;
}

}  // namespace

// Holds the state behind ArtFolder. Run one load at a time, because errorFree_ and the map of
// shapes belong to the load in progress; only the drawing inside LoadAtlas is parallel.
class ArtFolder::Loader {
public:
    Loader(std::string folder, std::string cacheFolder)
        : folder_(std::move(folder)), cache_(std::move(cacheFolder)) {}

    std::string Path(std::string_view kind, std::string_view name, std::string_view ending) const {
        return fmt::format("{}/{}/{}.{}", folder_, kind, name, ending);
    }

    // Returns false for a bad name, palette file or description. Errors in shapes still return
    // true, with placeholders in the pages.
    bool LoadAtlas(std::string_view name, float scale, AtlasData& out, std::string& error) {
        if (!Files::IsSafeName(name))
            return SetError(error, fmt::format("\"{}\" isn't a valid name for an atlas", name));
        if (!ReadPalettes(error)) return false;
        XmlFile file(Path("atlases", name, "xml"));
        AtlasDescription atlas = ReadAtlas(file);
        if (!file.Error().empty()) return SetError(error, file.Error());
        std::vector<Sprite> sprites;
        // Each sprite carries the path of its file, so that ReportError can name the file and
        // line.
        for (SpriteDescription& description : atlas.sprites)
            sprites.push_back({file.Path(), std::move(description)});
        // This also loads the text of each shape into shapes_, even if the cache then has the
        // atlas.
        const uint64_t inputHash = HashInputs(file.Content(), sprites, scale);
        if (cache_.Read(CacheName(name, scale), inputHash, out)) return true;

        // Set before the shapes are looked up, since a failure there must already keep this atlas
        // out of the cache.
        errorFree_ = true;
        // FillPages counts from the pages already in the output, so old ones must go first.
        out = {};
        for (const Sprite& sprite : sprites)  // Parses all shapes first, because the threads only read them.
            for (const LayerDescription& layer : sprite.description.layers) FindShape(sprite, layer.shape);
        std::vector<Picture> pictures(sprites.size());
        // Both vectors get their full size before the threads start. Each task then writes only
        // its own element, and no lock is needed.
        out.entries.resize(sprites.size());
        BackgroundTasks::ParallelFor(
            sprites.size(), [&](size_t i) { pictures[i] = DrawEntry(sprites[i], scale, out.entries[i]); });
        FillPages(pictures, atlas.sharesPage ? MaxSharedPageSide : MaxPageSide, out);
        if (errorFree_) cache_.Write(CacheName(name, scale), inputHash, out);
        return true;
    }

    // Prefers KEY.svg and reads KEY.xml only if there is no readable SVG.
    bool LoadPicture(std::string_view key, float scale, AtlasData& out, std::string& error) {
        if (!Files::IsSafeName(key))
            return SetError(error, fmt::format("\"{}\" isn't a valid name for a picture", key));
        if (!ReadPalettes(error)) return false;
        Sprite sprite{Path("pictures", key, "svg"), {}};
        std::string text;
        if (Files::Read(sprite.path, text)) {
            // The SVG becomes a sprite with a single layer. The prefix makes LoadShapeFile look in
            // the folder of pictures instead of shapes.
            sprite.description.layers.push_back({.shape = fmt::format("../pictures/{}", key)});
        } else {
            XmlFile file(Path("pictures", key, "xml"));
            AtlasDescription description = ReadAtlas(file);
            // Must come before the check of Error(), which then stops the load, so that front()
            // below is reached only with exactly one sprite.
            if (description.sprites.size() != 1)
                file.ReportError(file.Root(), "a picture file must contain exactly one <sprite>");
            if (!file.Error().empty()) return SetError(error, file.Error());
            sprite = {file.Path(), std::move(description.sprites.front())};
            text = file.Content();
        }
        // At scale 3, a shown scale of 0.8 gives 2.4, and a limit of 1.5 pixels per point lowers
        // that to 1.5. The cache name and the hash need this final scale, so it is settled first.
        scale *= sprite.description.shownScale;
        if (sprite.description.maxPixelsPerPoint > 0)
            scale = std::min(scale, sprite.description.maxPixelsPerPoint);
        const std::string cacheName = CacheName(fmt::format("picture/{}", key), scale);
        const uint64_t inputHash = HashInputs(text, {sprite}, scale);
        // A picture has exactly one entry. A cached file with another number is ignored and drawn
        // again.
        if (cache_.Read(cacheName, inputHash, out) && out.entries.size() == 1) return true;

        errorFree_ = true;
        out = {};
        // The key replaces any name from the description, so that the entry is called the same for
        // SVG and XML.
        sprite.description.name = key;
        // The picture is a page of its own and skips FillPages, so it has no padding. DrawEntry
        // fills the new entry through the reference while it returns the pixels.
        out.pages.push_back(PackedPicture::Of(DrawEntry(sprite, scale, out.entries.emplace_back())));
        if (errorFree_) cache_.Write(cacheName, inputHash, out);
        return true;
    }

    const std::vector<std::string>& Errors() const { return errors_; }

private:
    struct Sprite {
        std::string path;  // The file that describes the sprite.
        SpriteDescription description;
    };

    // A shape file with its parsed shape or its error.
    struct ShapeFile {
        std::string text, error;
        SvgShape shape;
        // Also true after a failed attempt, so that the shape isn't parsed and reported again.
        bool parsed = false;
    };

    // Returns false, so that a caller can set the cause and leave in one statement.
    static bool SetError(std::string& error, std::string cause) {
        error = std::move(cause);
        return false;
    }

    bool ReadPalettes(std::string& error) {
        // Palettes that were found are kept for all later loads. While there are none, each load
        // looks for the file again.
        if (!palettes_.empty()) return true;
        const std::string path = folder_ + "/palettes.xml";
        if (!Files::Exists(path)) return true;  // The file is optional.
        XmlFile file(path);
        if (!file.Error().empty()) return SetError(error, file.Error());
        // The whole text goes into each hash, so a change to one color makes the cached files of
        // all atlases and pictures stale.
        paletteText_ = file.Content();
        for (pugi::xml_node node : file.Root().children("palette")) {
            // Two palettes with the same name join into one, with the colors of the second after
            // those of the first.
            Palette& palette = palettes_[node.attribute("name").value()];
            for (pugi::xml_attribute color : node.attributes()) {
                if (std::string_view(color.name()) == "name") continue;
                palette.colors.emplace_back(color.name(), color.value());
            }
        }
        return true;
    }

    // Returns the text of a shape with its included drawings, or the error. The reference stays
    // valid while other shapes are added, because a std::map doesn't move its elements.
    ShapeFile& LoadShapeFile(const std::string& name) {
        if (const auto known = shapes_.find(name); known != shapes_.end()) return known->second;
        // Added before the file is read, so that a failure is remembered too and the disk isn't
        // asked again.
        ShapeFile& file = shapes_[name];
        constexpr std::string_view pictures = "../pictures/", figures = "figure/";
        if (name.starts_with(figures)) {
            const std::string skeletons = folder_ + "/../skeletons";
            // The text refers to its drawings as if it were the file skeletons/figure.
            if (MakeFigureSvg(skeletons, name.substr(figures.size()), file.text, file.error))
                IncludeDrawings(skeletons + "/figure", skeletons, file.text, file.error);
            return file;
        }
        const bool isPicture = name.starts_with(pictures);
        // "../pictures/bg/forest" becomes "bg/forest", and this shortened key is what gets checked
        // and looked up.
        const std::string_view key = std::string_view(name).substr(isPicture ? pictures.size() : 0);
        const std::string path = Path(isPicture ? "pictures" : "shapes", key, "svg");
        if (!Files::IsSafeName(key)) {
            file.error = "its name isn't valid";
        } else if (!Files::Read(path, file.text)) {
            file.error = "no such file";
        } else {
            IncludeDrawings(path, folder_ + "/..", file.text, file.error);
        }
        return file;
    }

    // Covers the inputs that are read from files, and the scale. Must run after ReadPalettes,
    // which supplies paletteText_.
    uint64_t HashInputs(std::string_view description, const std::vector<Sprite>& sprites, float scale) {
        InputHash hash;
        hash.Add(description);
        hash.Add(paletteText_);
        // With the page limits in the hash, a change to either constant makes old cache files
        // stale.
        hash.Add(fmt::format("{} {} {}", scale, MaxPageSide, MaxSharedPageSide));
        for (const Sprite& sprite : sprites) {
            for (const LayerDescription& layer : sprite.description.layers)
                hash.Add(LoadShapeFile(layer.shape).text);
        }
        return hash.value;
    }

    // Returns null if the shape can't be drawn, and logs that once.
    const SvgShape* FindShape(const Sprite& sprite, const std::string& name) {
        // After the first pass in LoadAtlas this finds a known and parsed shape, so the calls from
        // the threads don't change the map or the shape.
        ShapeFile& file = LoadShapeFile(name);
        if (!file.parsed) {
            file.parsed = true;
            if (file.error.empty()) file.shape.Parse(file.text, file.error);
            if (!file.error.empty()) ReportError(sprite, fmt::format("shape \"{}\": {}", name, file.error));
        }
        if (file.error.empty()) return &file.shape;
        // Set at each call and not just with the report: a second atlas with the same broken shape
        // logs nothing new, but it contains a placeholder and must not be cached either.
        errorFree_ = false;
        return nullptr;
    }

    void ReportError(const Sprite& sprite, const std::string& error) {
        // DrawLayer can report from several threads at once. The lock also covers the log line,
        // which reads the element just added.
        const std::lock_guard lock(reportMutex_);
        errorFree_ = false;
        errors_.push_back(fmt::format("{}, line {}: {}", sprite.path, sprite.description.line, error));
        Log::Warning("{}", errors_.back());
    }

    // Copies the described values and draws the sprite. The width and height are pixels of the
    // finished picture, while pointsWide and pointsHigh don't depend on the scale.
    Picture DrawEntry(const Sprite& sprite, float scale, AtlasEntry& entry) {
        entry.name = sprite.description.name;
        entry.pivotX = sprite.description.pivotX;
        entry.pivotY = sprite.description.pivotY;
        entry.border = sprite.description.border;
        Picture picture = DrawSprite(sprite, scale, entry.pointsWide, entry.pointsHigh);
        entry.width = picture.width;
        entry.height = picture.height;
        return picture;
    }

    Picture DrawSprite(const Sprite& sprite, float scale, float& pointsWide, float& pointsHigh) {
        const SpriteDescription& description = sprite.description;
        pointsWide = description.width;
        pointsHigh = description.height;
        // A size counts only if both sides are positive; otherwise the first shape sets both. The
        // sprite needs at least one layer for that.
        if (pointsWide <= 0 || pointsHigh <= 0) {
            const SvgShape* first = FindShape(sprite, description.layers.front().shape);
            pointsWide = first ? first->Width() : PlaceholderSize;
            pointsHigh = first ? first->Height() : PlaceholderSize;
        }
        const auto pixels = [&](float points) {
            // Rounds to the nearest pixel but keeps at least one: 33 points at 1.5 give 49.5 and
            // so 50 pixels, and 0.2 points still give 1.
            return std::clamp(int(std::lround(points * scale)), 1, MaxPictureSide);
        };
        Picture picture(pixels(pointsWide), pixels(pointsHigh));
        // Belongs to this sprite alone, so the threads don't share it.
        std::map<std::string, Picture> drawnShapes;
        for (const LayerDescription& layer : description.layers) {
            // A positive scale marks a layer that stands on its foot; the others are placed by
            // their rect.
            if (layer.scale > 0) {
                DrawStandingLayer(sprite, layer, scale, drawnShapes, picture);
                continue;
            }
            const auto [x, y, width, height] = layer.rect;
            // A rect without a width or height means the whole sprite.
            const bool coversSprite = width <= 0 || height <= 0;
            Picture drawn = DrawLayer(sprite, layer, coversSprite ? picture.width : pixels(width),
                                      coversSprite ? picture.height : pixels(height));
            if (layer.mirrored) Mirror(drawn);
            if (coversSprite && description.layers.size() == 1) return drawn;
            DrawOver(picture, drawn, int(std::lround(x * scale)), int(std::lround(y * scale)), layer.opacity);
        }
        return picture;
    }

    // Draws a shape that stands on the layer's `foot`. If it crosses the left or right edge, it continues at
    // the opposite one, because the background of a battle repeats.
    void DrawStandingLayer(const Sprite& sprite, const LayerDescription& layer, float scale,
                           std::map<std::string, Picture>& drawnShapes, Picture& picture) {
        const SvgShape* shape = FindShape(sprite, layer.shape);
        // Pixels per point of the shape: scale 2 and a layer scale of 1.2 give 2.4.
        const float size = scale * layer.scale;
        const int width = std::max(1, int(std::lround((shape ? shape->Width() : PlaceholderSize) * size)));
        const int height = std::max(1, int(std::lround((shape ? shape->Height() : PlaceholderSize) * size)));
        // Layers that agree in shape, palette, rounded width and mirroring share one drawing, so
        // that many scattered copies are cheap. The opacity isn't in the key, because DrawOver
        // applies it to each copy.
        const auto [drawn, isNew] = drawnShapes.try_emplace(
            fmt::format("{} {} {} {}", layer.shape, layer.palette, width, layer.mirrored));
        if (isNew) {
            drawn->second = DrawLayer(sprite, layer, width, height);
            if (layer.mirrored) Mirror(drawn->second);
        }
        // The foot is the middle of the lower edge. A foot of 300, 440 at scale 2 is pixel 600,
        // 880, so a drawing of 100 by 160 starts at 550, 720.
        const int x = int(std::lround(layer.foot[0] * scale)) - width / 2;
        const int y = int(std::lround(layer.foot[1] * scale)) - height;
        // In a picture 2048 wide, a drawing 100 wide at x 2000 shows 48 columns at the right edge.
        // The copy at -48 shows the other 52 at the left, and the copy at 4048 falls outside.
        for (const int shift : {0, picture.width, -picture.width})
            DrawOver(picture, drawn->second, x + shift, y, layer.opacity);
    }

    // Returns a picture of the requested size even after an error, so that a broken shape doesn't
    // move the rest of the sprite.
    Picture DrawLayer(const Sprite& sprite, const LayerDescription& layer, int width, int height) {
        const SvgShape* shape = FindShape(sprite, layer.shape);
        if (!shape) return PlaceholderPicture(width, height);
        static const Palette defaults;
        const auto palette = palettes_.find(layer.palette);
        // An empty name chooses the shape's own colors silently. An unknown one draws with them
        // too, but is reported and keeps the result out of the cache.
        if (palette == palettes_.end() && !layer.palette.empty()) {
            ReportError(sprite, fmt::format("no palette \"{}\"", layer.palette));
        }
        Picture picture;
        std::string error;
        // Threads may draw the same shape at the same moment, so Draw must leave it unchanged.
        if (shape->Draw(palette == palettes_.end() ? defaults : palette->second, width, height, picture,
                        error)) {
            return picture;
        }
        // Unlike a parse error, this is reported for each failed drawing, since it may depend on
        // the size or palette.
        ReportError(sprite, fmt::format("shape \"{}\": {}", layer.shape, error));
        return PlaceholderPicture(width, height);
    }

    std::string folder_, paletteText_;
    AtlasCache cache_;
    std::map<std::string, Palette, std::less<>> palettes_;
    std::map<std::string, ShapeFile, std::less<>> shapes_;
    // Grows over all loads. Errors() hands it out without a lock, so read it between loads and not
    // during one.
    std::vector<std::string> errors_;
    std::mutex reportMutex_;
    // Becomes false after an error. Pages with errors aren't saved in the cache.
    std::atomic<bool> errorFree_ = true;
};

ArtFolder::ArtFolder(std::string folder, std::string cacheFolder)
    : loader_(std::make_unique<Loader>(std::move(folder), std::move(cacheFolder))) {}
// Defined here, because unique_ptr can delete Loader only where the class is complete.
ArtFolder::~ArtFolder() = default;

bool ArtFolder::LoadAtlas(std::string_view name, float scale, AtlasData& out, std::string& error) {
    return loader_->LoadAtlas(name, scale, out, error);
}

bool ArtFolder::LoadPicture(std::string_view key, float scale, AtlasData& out, std::string& error) {
    return loader_->LoadPicture(key, scale, out, error);
}

// Checks only that a file exists; LoadPicture can still fail on its content.
bool ArtFolder::Has(std::string_view key) const {
    return Files::IsSafeName(key) && (Files::Exists(loader_->Path("pictures", key, "svg")) ||
                                      Files::Exists(loader_->Path("pictures", key, "xml")));
}

const std::vector<std::string>& ArtFolder::Errors() const {
    return loader_->Errors();
}
