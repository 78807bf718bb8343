#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <set>
#include <unordered_map>

#include "engine/art/art_folder.h"
#include "engine/art/atlas_data.h"
#include "engine/art/picture.h"
#include "engine/background.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/banded_texture.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/scene/world.h"

namespace {

// Without a device nothing is drawn, and only the sizes matter.
constexpr float ScaleWithoutDevice = 0.125f;

struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// Returns the pixels per point for the current screen. There are only a few steps, so that dragging a
// window's edge doesn't redraw everything.
float WantedScale() {
    if (!DeviceTexture::HasDevice()) return ScaleWithoutDevice;
    for (float step : {1.f, 1.5f, 2.f, 3.f})
        if (Screen::PixelScale() <= step * 1.12f) return step;
    return 4;
}

// An atlas whose sprites stay valid when it is redrawn.
class LoadedAtlas final : public Atlas {
public:
    explicit LoadedAtlas(std::string name) : name_(std::move(name)) {}

    SpriteRef Get(std::string_view name) const override {
        const auto found = sprites_.find(name);
        if (found != sprites_.end()) return found->second;
        Log::Once(LogLevel::Warning, "Atlas \"{}\" has no picture \"{}\"", name_, name);
        return nullptr;
    }
    bool Has(std::string_view name) const override { return sprites_.contains(name); }

    float scale = 0;  // Pixels per point.

    void Take(const AtlasData& data) {
        std::vector<std::shared_ptr<Texture>> pages;
        for (const PackedPicture& page : data.pages) pages.push_back(std::make_shared<DeviceTexture>(page));
        for (const AtlasEntry& entry : data.entries) {
            auto& sprite = sprites_[entry.name];
            if (!sprite) sprite = std::make_shared<Sprite>();
            sprite->Take(entry, pages[size_t(entry.page)]);
        }
    }

private:
    std::string name_;
    std::unordered_map<std::string, std::shared_ptr<Sprite>, NameHash, std::equal_to<>> sprites_;
};

// A single picture that isn't part of an atlas.
struct LoadedPicture : Sprite {
    explicit LoadedPicture(std::string key) { name = std::move(key); }
    float scale = 0;  // Pixels per point.
    void Take(const AtlasData& data) {
        Sprite::Take(data.entries.front(), BandedTexture::Make(data.pages.front()));
    }
};

// A request to the art folder with its result.
struct Order {
    std::string name;
    float scale = 1;
    AtlasData data;
    std::string error;
    bool fine = false;
};

class Shelf {
public:
    void Open(std::string artFolder, std::string cacheFolder) {
        std::lock_guard lock(mutex_);
        folder_ = std::move(artFolder);
        art_ = std::make_unique<ArtFolder>(folder_, std::move(cacheFolder));
    }

    void Close() {
        std::lock_guard lock(mutex_);
        art_.reset();
        tables_ = {};
        named_.clear();
        renewals_.clear();
        white_ = placeholder_ = nullptr;
        scale_ = 0;
    }

    // `Kind` is LoadedAtlas or LoadedPicture in all these functions.
    template <class Kind>
    std::shared_ptr<Kind> Load(std::string_view name) {
        if (auto loaded = Held<Kind>(name)) return loaded;
        Order job{std::string(name), Scale()};
        Draw<Kind>(job);
        return Take<Kind>(job);
    }

    Picture Pixels(std::string_view key) {
        Order job{std::string(key)};
        Draw<LoadedPicture>(job);
        return job.fine ? job.data.pages.front().Unpacked() : Picture();
    }

    template <class Kind, class Done>
    void Ask(std::string name, Done done) {
        ++loading;
        const auto loaded = Held<Kind>(name);
        const auto job = std::make_shared<Order>(Order{std::move(name), Scale()});
        Background::Run(
            [this, job, isNew = !loaded] {
                if (isNew) Draw<Kind>(*job);
            },
            [this, job, loaded, done = std::move(done)] {
                Deliver(loaded ? loaded : Take<Kind>(*job), done);
            });
    }

    int loading = 0;

    // Returns the pixels per point for new loads.
    float Scale() {
        if (scale_ == 0) scale_ = WantedScale();
        return scale_;
    }

    bool FollowScreen() {
        if (const float scale = WantedScale(); scale != Scale()) {
            scale_ = scale;
            outdated_ = true;
        }
        if (renewals_.empty()) {
            if (outdated_) {
                outdated_ = false;
                Renew<LoadedAtlas>();
                Renew<LoadedPicture>();
                DrawNext();
            }
            return false;
        }
        if (renewed_ < renewals_.size()) return false;
        for (const Renewal& renewal : renewals_) renewal.show();
        renewals_.clear();
        return true;
    }

    bool Has(std::string_view key) {
        // Needs no lock, because only this thread opens and closes the folder. Locking would wait until the
        // background thread has finished drawing.
        if (!Files::IsInside(key)) return false;
        return art_ && (art_->Has(key) || Files::Exists(folder_ + "/atlases/" + std::string(key) + ".xml"));
    }

    SpriteRef Named(std::string_view name) {
        const size_t slash = name.rfind('/');
        if (slash != std::string_view::npos) {
            const std::string_view atlasName = name.substr(0, slash);
            AtlasRef atlas = Held<LoadedAtlas>(atlasName);
            if (!atlas && Files::Exists(folder_ + "/atlases/" + std::string(atlasName) + ".xml")) {
                atlas = Pictures::LoadAtlas(atlasName);
                if (!atlas) return Placeholder();
            }
            if (atlas) {
                named_.insert(atlas);
                return Or(atlas->Get(name.substr(slash + 1)));
            }
        }
        return Or(Pictures::LoadPicture(name));
    }

    SpriteRef White() {
        if (!white_) {
            Picture picture(4, 4);
            std::fill(picture.rgba.begin(), picture.rgba.end(), uint8_t(255));
            white_ = Whole("white", picture, {4, 4});
        }
        return white_;
    }

    SpriteRef Placeholder() {
        if (!placeholder_) placeholder_ = Whole("placeholder", PlaceholderPicture(64, 64), {64, 64});
        return placeholder_;
    }

    static SpriteRef Whole(std::string name, const Picture& picture, Vec2 size) {
        auto sprite = std::make_shared<Sprite>();
        sprite->name = std::move(name);
        sprite->texture = Texture::Make(picture);
        sprite->size = size;
        return sprite;
    }

private:
    template <class T>
    using Table = std::map<std::string, std::weak_ptr<T>, std::less<>>;

    template <class Kind>
    Table<Kind>& TableOf() {
        return std::get<Table<Kind>>(tables_);
    }

    template <class Kind>
    std::shared_ptr<Kind> Held(std::string_view name) {
        const auto entry = TableOf<Kind>().find(name);
        return entry == TableOf<Kind>().end() ? nullptr : entry->second.lock();
    }

    // Can run in the background.
    template <class Kind>
    void Draw(Order& job) {
        std::lock_guard lock(mutex_);
        if (!art_)
            job.error = "the art folder isn't open";
        else if (std::is_same_v<Kind, LoadedPicture>)
            job.fine = art_->LoadPicture(job.name, job.scale, job.data, job.error);
        else
            job.fine = art_->LoadAtlas(job.name, job.scale, job.data, job.error);
    }

    // Shares the picture if it was loaded elsewhere in the meantime. Jobs that were dropped when the game
    // closed have failed without an error.
    template <class Kind>
    std::shared_ptr<Kind> Take(const Order& job) {
        if (auto existing = Held<Kind>(job.name)) return existing;
        if (!job.error.empty()) Log::Once(LogLevel::Error, "{}", job.error);
        if (!job.fine) return nullptr;
        auto loaded = std::make_shared<Kind>(job.name);
        Fill(*loaded, job);
        TableOf<Kind>()[job.name] = loaded;
        return loaded;
    }

    template <class Done>
    void Deliver(const std::shared_ptr<LoadedAtlas>& atlas, const Done& done) {
        --loading;
        done(atlas);
    }

    // Uploading a large picture takes several frames. Until then the caller can show the previous one.
    template <class Done>
    void Deliver(const std::shared_ptr<LoadedPicture>& picture, const Done& done) {
        if (picture && !BandedTexture::Bring(*picture->texture))
            return World::Post([this, picture, done] { Deliver(picture, done); });
        --loading;
        done(picture);
    }

    template <class Kind>
    void Fill(Kind& loaded, const Order& job) {
        loaded.Take(job.data);
        loaded.scale = job.scale;
        outdated_ |= job.scale != scale_;  // The window's size may have changed since the job started.
    }

    // A loaded atlas or picture that is redrawn in the background. The old pictures are shown until all new
    // ones are finished.
    struct Renewal {
        std::function<void()> draw, show;
        std::shared_ptr<Order> order;
    };

    template <class Kind>
    void Renew() {
        for (const auto& [name, weak] : TableOf<Kind>()) {
            const auto loaded = weak.lock();
            if (!loaded || loaded->scale == scale_) continue;
            const auto job = std::make_shared<Order>(Order{name, scale_});
            const auto show = [this, weak, job] {
                if (const auto current = weak.lock(); current && job->fine) Fill(*current, *job);
            };
            renewals_.push_back({[this, job] { Draw<Kind>(*job); }, show, job});
        }
        renewed_ = 0;
    }

    // Redraws one at a time, so that a screen's own loads don't have to wait for all of them.
    void DrawNext() {
        if (renewed_ == renewals_.size()) return;
        const Renewal& next = renewals_[renewed_];
        Background::Run(next.draw, [this, job = next.order] {
            if (renewed_ >= renewals_.size() || renewals_[renewed_].order != job)
                return;  // Close was called in the meantime.
            const bool finished = job->fine || !job->error.empty();
            if (finished && job->scale == scale_) {
                ++renewed_;
                return DrawNext();
            }
            renewals_.clear();
            // Starts again: the window's size has changed once more, or the game's reset has dropped the job.
            outdated_ = true;
        });
    }

    SpriteRef Or(SpriteRef sprite) { return sprite ? sprite : Placeholder(); }

    std::mutex mutex_;  // Protects the art folder, which is also used in the background.
    std::unique_ptr<ArtFolder> art_;
    std::string folder_;
    std::tuple<Table<LoadedAtlas>, Table<LoadedPicture>> tables_;
    // Atlases whose sprites were found by name. They stay loaded, because the next screen needs them again.
    std::set<AtlasRef> named_;
    SpriteRef white_, placeholder_;
    float scale_ = 0;
    bool outdated_ = false;  // Some pictures are loaded in another scale.
    std::vector<Renewal> renewals_;
    size_t renewed_ = 0;
};

Shelf& TheShelf() {
    static Shelf shelf;
    return shelf;
}

}  // namespace

void Sprite::Take(const AtlasEntry& entry, std::shared_ptr<Texture> page) {
    name = entry.name;
    texture = std::move(page);
    u0 = float(entry.x) / float(texture->width);
    v0 = float(entry.y) / float(texture->height);
    u1 = float(entry.x + entry.width) / float(texture->width);
    v1 = float(entry.y + entry.height) / float(texture->height);
    size = {entry.pointsWide, entry.pointsHigh};
    pivot = {entry.pivotX, 1 - entry.pivotY};
    border = entry.border;
}

void Pictures::Open(std::string artFolder, std::string cacheFolder) {
    TheShelf().Open(std::move(artFolder), std::move(cacheFolder));
}

void Pictures::Close() {
    TheShelf().Close();
}

bool Pictures::FollowScreen() {
    return TheShelf().FollowScreen();
}

AtlasRef Pictures::LoadAtlas(std::string_view name) {
    return TheShelf().Load<LoadedAtlas>(name);
}

SpriteRef Pictures::LoadPicture(std::string_view key) {
    return TheShelf().Load<LoadedPicture>(key);
}

void Pictures::AskAtlas(std::string name, std::function<void(AtlasRef)> done) {
    TheShelf().Ask<LoadedAtlas>(std::move(name), std::move(done));
}

void Pictures::AskPicture(std::string key, std::function<void(SpriteRef)> done) {
    TheShelf().Ask<LoadedPicture>(std::move(key), std::move(done));
}

Picture Pictures::Pixels(std::string_view key) {
    return TheShelf().Pixels(key);
}

int Pictures::Loading() {
    return TheShelf().loading;
}

SpriteRef Pictures::Decode(std::string_view file) {
    constexpr int maxSide = 4096;
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
    SDL_Surface* loaded = source ? IMG_Load_RW(source, 1) : nullptr;
    SDL_Surface* surface = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SpriteRef sprite;
    if (surface && surface->w <= maxSide && surface->h <= maxSide) {
        Picture picture(surface->w, surface->h);
        for (int y = 0; y < surface->h; ++y)
            std::copy_n(static_cast<const uint8_t*>(surface->pixels) + size_t(y) * size_t(surface->pitch),
                        size_t(surface->w) * 4, picture.At(0, y));
        sprite = TheShelf().Whole("downloaded", picture, {float(surface->w), float(surface->h)});
    }
    SDL_FreeSurface(surface);
    SDL_FreeSurface(loaded);
    return sprite;
}

bool Pictures::Has(std::string_view key) {
    return TheShelf().Has(key);
}

SpriteRef Pictures::White() {
    return TheShelf().White();
}

SpriteRef Pictures::Placeholder() {
    return TheShelf().Placeholder();
}

SpriteRef Pictures::Named(std::string_view name) {
    return TheShelf().Named(name);
}
