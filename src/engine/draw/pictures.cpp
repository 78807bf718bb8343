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
#include "engine/background.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"

namespace {

// Where nothing can be drawn, only the sizes count.
constexpr float scaleWithoutDevice = 0.125f;

struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// Pixels a point for the present screen: few steps, so that dragging a window's edge doesn't draw all again.
float WantedScale() {
    if (!DeviceTexture::HasDevice()) return scaleWithoutDevice;
    for (float step : {1.f, 1.5f, 2.f, 3.f})
        if (Screen::PixelScale() <= step * 1.12f) return step;
    return 4;
}

// One atlas; several can lie on the same pages. Its sprites live on when it is drawn again.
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

    void Take(const AtlasData& data, const std::vector<std::shared_ptr<Texture>>& pages) {
        for (const AtlasEntry& entry : data.entries) {
            if (entry.atlas != name_) continue;
            auto& sprite = sprites_[entry.name];
            if (!sprite) sprite = std::make_shared<Sprite>();
            sprite->Take(entry, pages[size_t(entry.page)]);
        }
    }

private:
    std::string name_;
    std::unordered_map<std::string, std::shared_ptr<Sprite>, NameHash, std::equal_to<>> sprites_;
};

// What was loaded together, to be drawn again together.
struct PageGroup {
    std::vector<std::string> names;
    std::vector<std::weak_ptr<LoadedAtlas>> atlases;
};

struct Drawn {
    std::vector<std::string> names;
    float scale = 1;
    AtlasData atlas;
    Picture picture;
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
        atlases_.clear();
        pictures_.clear();
        groups_.clear();
        named_.clear();
        white_ = placeholder_ = nullptr;
        scale_ = 0;
    }

    // Safe beside the main thread.
    void Draw(Drawn& drawn, bool picture) {
        std::lock_guard lock(mutex_);
        if (!art_) {
            drawn.error = "the art folder isn't open";
        } else if (picture) {
            drawn.fine = art_->LoadPicture(drawn.names.front(), drawn.scale, drawn.picture, drawn.error);
        } else {
            drawn.fine = art_->LoadAtlases(drawn.names, drawn.scale, drawn.atlas, drawn.error);
        }
    }

    AtlasRef FindAtlas(std::string_view name) const { return Held(atlases_, name); }
    SpriteRef FindPicture(std::string_view key) const { return Held(pictures_, key); }

    // Makes textures and atlases of what was drawn; on failure atlases are none.
    std::vector<AtlasRef> TakeAtlases(const Drawn& drawn) {
        std::vector<AtlasRef> refs;
        if (!drawn.fine) {
            Report(drawn.error);
            refs.resize(drawn.names.size());
            return refs;
        }
        PageGroup group;
        const auto pages = Pages(drawn.atlas);
        for (const std::string& name : drawn.names) {
            // Somebody else may have loaded the same meanwhile: then that one is shared.
            if (refs.emplace_back(FindAtlas(name))) continue;
            auto atlas = std::make_shared<LoadedAtlas>(name);
            atlas->Take(drawn.atlas, pages);
            atlases_[name] = atlas;
            group.names.push_back(name);
            group.atlases.push_back(atlas);
            refs.back() = std::move(atlas);
        }
        groups_.push_back(std::move(group));
        return refs;
    }

    SpriteRef TakePicture(const Drawn& drawn) {
        if (SpriteRef held = FindPicture(drawn.names.front())) return held;
        if (!drawn.fine) {
            Report(drawn.error);
            return nullptr;
        }
        auto sprite = std::make_shared<Sprite>();
        Fill(*sprite, drawn);
        pictures_[drawn.names.front()] = sprite;
        return sprite;
    }

    // Pixels a point of what is loaded.
    float Scale() {
        if (scale_ == 0) scale_ = WantedScale();
        return scale_;
    }

    void FollowScreen() {
        const float scale = WantedScale();
        if (scale == Scale()) return;
        scale_ = scale;
        std::erase_if(groups_, [](const PageGroup& group) {
            return std::all_of(group.atlases.begin(), group.atlases.end(),
                               [](auto& a) { return a.expired(); });
        });
        for (const PageGroup& group : groups_) {
            Drawn drawn{.names = group.names, .scale = scale};
            Draw(drawn, false);
            if (!drawn.fine) continue;
            const auto pages = Pages(drawn.atlas);
            for (const auto& held : group.atlases)
                if (const auto atlas = held.lock()) atlas->Take(drawn.atlas, pages);
        }
        for (const auto& [key, held] : pictures_) {
            const auto sprite = held.lock();
            if (!sprite) continue;
            Drawn drawn{.names = {key}, .scale = scale};
            Draw(drawn, true);
            if (drawn.fine) Fill(*sprite, drawn);
        }
    }

    bool Has(std::string_view key) {
        if (!Files::IsInside(key)) return false;
        std::lock_guard lock(mutex_);
        return art_ && (art_->Has(key) || Files::Exists(folder_ + "/atlases/" + std::string(key) + ".xml"));
    }

    SpriteRef Named(std::string_view name) {
        const size_t slash = name.rfind('/');
        if (slash != std::string_view::npos) {
            const std::string_view atlasName = name.substr(0, slash);
            AtlasRef atlas = FindAtlas(atlasName);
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

    template <class T>
    static std::shared_ptr<T> Held(const Table<T>& table, std::string_view key) {
        const auto found = table.find(key);
        return found == table.end() ? nullptr : found->second.lock();
    }

    static std::vector<std::shared_ptr<Texture>> Pages(const AtlasData& data) {
        std::vector<std::shared_ptr<Texture>> pages;
        for (const Picture& page : data.pages) pages.push_back(Texture::Make(page));
        return pages;
    }

    static void Fill(Sprite& sprite, const Drawn& drawn) {
        sprite.name = drawn.names.front();
        sprite.texture = Texture::Make(drawn.picture);
        sprite.size = Vec2{float(drawn.picture.width), float(drawn.picture.height)} / drawn.picture.scale;
    }

    // What was only asked for while the game closed has no error.
    void Report(const std::string& error) {
        if (!error.empty()) Log::Once(LogLevel::Error, "{}", error);
    }

    SpriteRef Or(SpriteRef sprite) { return sprite ? sprite : Placeholder(); }

    std::mutex mutex_;  // over the art folder, which the background uses too
    std::unique_ptr<ArtFolder> art_;
    std::string folder_;
    Table<LoadedAtlas> atlases_;
    Table<Sprite> pictures_;
    std::vector<PageGroup> groups_;
    std::set<AtlasRef> named_;  // what screens name by text stays: the next screen wants it again
    SpriteRef white_, placeholder_;
    float scale_ = 0;
};

Shelf& TheShelf() {
    static Shelf shelf;
    return shelf;
}

int loading = 0;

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

void Pictures::FollowScreen() {
    TheShelf().FollowScreen();
}

namespace {

// Atlases that are wanted together: those that somebody holds, and the others on common pages.
struct AtlasOrder {
    std::vector<AtlasRef> refs;
    Drawn missing;

    explicit AtlasOrder(const std::vector<std::string>& names) {
        missing.scale = TheShelf().Scale();
        for (const std::string& name : names)
            if (!refs.emplace_back(TheShelf().FindAtlas(name))) missing.names.push_back(name);
    }
    void Draw() {
        if (!missing.names.empty()) TheShelf().Draw(missing, false);
    }
    std::vector<AtlasRef> Take() {
        if (missing.names.empty()) return std::move(refs);
        const std::vector<AtlasRef> made = TheShelf().TakeAtlases(missing);
        size_t next = 0;
        for (AtlasRef& ref : refs)
            if (!ref) ref = made[next++];
        return std::move(refs);
    }
};

}  // namespace

AtlasRef Pictures::LoadAtlas(std::string_view name) {
    return LoadAtlases({std::string(name)}).front();
}

std::vector<AtlasRef> Pictures::LoadAtlases(const std::vector<std::string>& names) {
    AtlasOrder order(names);
    order.Draw();
    return order.Take();
}

SpriteRef Pictures::LoadPicture(std::string_view key) {
    if (SpriteRef held = TheShelf().FindPicture(key)) return held;
    Drawn drawn{.names = {std::string(key)}, .scale = TheShelf().Scale()};
    TheShelf().Draw(drawn, true);
    return TheShelf().TakePicture(drawn);
}

void Pictures::AskAtlas(std::string name, std::function<void(AtlasRef)> done) {
    AskAtlases({std::move(name)},
               [done = std::move(done)](const std::vector<AtlasRef>& refs) { done(refs.front()); });
}

void Pictures::AskAtlases(std::vector<std::string> names,
                          std::function<void(const std::vector<AtlasRef>&)> done) {
    ++loading;
    const auto order = std::make_shared<AtlasOrder>(names);
    Background::Run([order] { order->Draw(); },
                    [order, done = std::move(done)] {
                        --loading;
                        done(order->Take());
                    });
}

void Pictures::AskPicture(std::string key, std::function<void(SpriteRef)> done) {
    ++loading;
    const SpriteRef held = TheShelf().FindPicture(key);
    const auto drawn = std::make_shared<Drawn>(Drawn{.names = {std::move(key)}, .scale = TheShelf().Scale()});
    Background::Run(
        [drawn, held] {
            if (!held) TheShelf().Draw(*drawn, true);
        },
        [drawn, held, done = std::move(done)] {
            --loading;
            done(held ? held : TheShelf().TakePicture(*drawn));
        });
}

int Pictures::Loading() {
    return loading;
}

SpriteRef Pictures::Decode(std::string_view file) {
    constexpr int largest = 4096;
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
    SDL_Surface* loaded = source ? IMG_Load_RW(source, 1) : nullptr;
    SDL_Surface* surface = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SpriteRef sprite;
    if (surface && surface->w <= largest && surface->h <= largest) {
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
