#include <png.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <set>
#include <unordered_map>

#include "engine/art/art_folder.h"
#include "engine/art/atlas_data.h"
#include "engine/art/picture.h"
#include "engine/background_tasks.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/banded_texture.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/scene/world.h"

namespace {

// Without a graphics device nothing is drawn, and only the sizes matter.
constexpr float ScaleWithoutDevice = 0.125f;

struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

// Returns the pixels per point for the current screen. There are only a few steps, so that dragging a
// window's edge doesn't redraw everything.
float WantedScale() {
    if (!DeviceTexture::HasDevice()) return ScaleWithoutDevice;
    constexpr float maxEnlargement = 1.12f;  // Beyond it, pictures are drawn in the next scale.
    for (float step : {1.f, 1.5f, 2.f, 3.f})
        if (Screen::PixelScale() <= step * maxEnlargement) return step;
    return 4;
}

// An atlas whose sprites stay valid when it is redrawn.
class LoadedAtlas final : public Atlas {
public:
    explicit LoadedAtlas(std::string name) : name_(std::move(name)) {}

    SpriteRef Get(std::string_view name) const override {
        const auto found = sprites_.find(name);
        if (found != sprites_.end()) return found->second;
        Log::WriteOnce(LogLevel::Warning, "Atlas \"{}\" has no picture \"{}\"", name_, name);
        return nullptr;
    }
    bool Has(std::string_view name) const override { return sprites_.contains(name); }

    float scale = 0;  // Pixels per point.

    void SetData(const AtlasData& data) {
        std::vector<std::shared_ptr<Texture>> pages;
        for (const PackedPicture& page : data.pages) pages.push_back(std::make_shared<DeviceTexture>(page));
        for (const AtlasEntry& entry : data.entries) {
            auto& sprite = sprites_[entry.name];
            if (!sprite) sprite = std::make_shared<Sprite>();
            sprite->SetFromAtlas(entry, pages[size_t(entry.page)]);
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
    void SetData(const AtlasData& data) {
        Sprite::SetFromAtlas(data.entries.front(), BandedTexture::Make(data.pages.front()));
    }
};

// A request to the art folder with its result.
struct LoadJob {
    std::string name;
    float scale = 1;
    AtlasData data;
    std::string error;
    bool succeeded = false;
};

class PictureLibrary {
public:
    void Open(std::string artFolder, std::string cacheFolder) {
        std::lock_guard lock(mutex_);
        folder_ = std::move(artFolder);
        artFolder_ = std::make_unique<ArtFolder>(folder_, std::move(cacheFolder));
    }

    void Close() {
        std::lock_guard lock(mutex_);
        artFolder_.reset();
        tables_ = {};
        keptAtlases_.clear();
        redraws_.clear();
        white_ = placeholder_ = nullptr;
        scale_ = 0;
    }

    // `Kind` is LoadedAtlas or LoadedPicture in all these functions.
    template <class Kind>
    std::shared_ptr<Kind> Load(std::string_view name) {
        if (auto loaded = FindLoaded<Kind>(name)) return loaded;
        LoadJob job{std::string(name), Scale()};
        RunJob<Kind>(job);
        return FinishJob<Kind>(job);
    }

    Picture LoadPixels(std::string_view key) {
        LoadJob job{std::string(key)};
        RunJob<LoadedPicture>(job);
        return job.succeeded ? job.data.pages.front().Unpacked() : Picture();
    }

    template <class Kind, class Done>
    void LoadAsync(std::string name, Done done) {
        ++loadingCount;
        const auto loaded = FindLoaded<Kind>(name);
        const auto job = std::make_shared<LoadJob>(LoadJob{std::move(name), Scale()});
        BackgroundTasks::Run(
            [this, job, isNew = !loaded] {
                if (isNew) RunJob<Kind>(*job);
            },
            [this, job, loaded, done = std::move(done)] {
                Deliver(loaded ? loaded : FinishJob<Kind>(*job), done);
            });
    }

    int loadingCount = 0;

    // Returns the pixels per point for new loads.
    float Scale() {
        if (scale_ == 0) scale_ = WantedScale();
        return scale_;
    }

    bool UpdateResolution() {
        if (const float scale = WantedScale(); scale != Scale()) {
            scale_ = scale;
            outdated_ = true;
        }
        if (redraws_.empty()) {
            if (outdated_) {
                outdated_ = false;
                QueueRedraws<LoadedAtlas>();
                QueueRedraws<LoadedPicture>();
                RedrawNext();
            }
            return false;
        }
        if (redrawnCount_ < redraws_.size()) return false;
        for (const Redraw& redraw : redraws_) redraw.apply();
        redraws_.clear();
        return true;
    }

    bool Has(std::string_view key) {
        // Needs no lock, because it runs on the thread that opens and closes the folder. Locking would wait
        // until the background thread has finished drawing.
        if (!Files::IsSafeName(key)) return false;
        return artFolder_ &&
               (artFolder_->Has(key) || Files::Exists(folder_ + "/atlases/" + std::string(key) + ".xml"));
    }

    SpriteRef FindSprite(std::string_view name) {
        const size_t slash = name.rfind('/');
        if (slash != std::string_view::npos) {
            const std::string_view atlasName = name.substr(0, slash);
            AtlasRef atlas = FindLoaded<LoadedAtlas>(atlasName);
            if (!atlas && Files::Exists(folder_ + "/atlases/" + std::string(atlasName) + ".xml")) {
                atlas = Pictures::LoadAtlas(atlasName);
                if (!atlas) return Placeholder();
            }
            if (atlas) {
                keptAtlases_.insert(atlas);
                return OrPlaceholder(atlas->Get(name.substr(slash + 1)));
            }
        }
        return OrPlaceholder(Pictures::LoadPicture(name));
    }

    SpriteRef WhiteSprite() {
        if (!white_) {
            Picture picture(4, 4);
            std::fill(picture.rgba.begin(), picture.rgba.end(), uint8_t(255));
            white_ = MakeSprite("white", picture, {4, 4});
        }
        return white_;
    }

    SpriteRef Placeholder() {
        if (!placeholder_) placeholder_ = MakeSprite("placeholder", PlaceholderPicture(64, 64), {64, 64});
        return placeholder_;
    }

    static SpriteRef MakeSprite(std::string name, const Picture& picture, Vec2 size) {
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
    std::shared_ptr<Kind> FindLoaded(std::string_view name) {
        const auto entry = TableOf<Kind>().find(name);
        return entry == TableOf<Kind>().end() ? nullptr : entry->second.lock();
    }

    // Can run in the background.
    template <class Kind>
    void RunJob(LoadJob& job) {
        std::lock_guard lock(mutex_);
        if (!artFolder_)
            job.error = "the art folder isn't open";
        else if (std::is_same_v<Kind, LoadedPicture>)
            job.succeeded = artFolder_->LoadPicture(job.name, job.scale, job.data, job.error);
        else
            job.succeeded = artFolder_->LoadAtlas(job.name, job.scale, job.data, job.error);
    }

    // If another job has loaded the same atlas or picture in the meantime, returns that one. Jobs that
    // World::Reset has dropped have failed without an error.
    template <class Kind>
    std::shared_ptr<Kind> FinishJob(const LoadJob& job) {
        if (auto existing = FindLoaded<Kind>(job.name)) return existing;
        if (!job.error.empty()) Log::WriteOnce(LogLevel::Error, "{}", job.error);
        if (!job.succeeded) return nullptr;
        auto loaded = std::make_shared<Kind>(job.name);
        ApplyJob(*loaded, job);
        TableOf<Kind>()[job.name] = loaded;
        return loaded;
    }

    template <class Done>
    void Deliver(const std::shared_ptr<LoadedAtlas>& atlas, const Done& done) {
        --loadingCount;
        done(atlas);
    }

    // Uploading a large picture takes several frames. Until then the caller can show the previous one.
    template <class Done>
    void Deliver(const std::shared_ptr<LoadedPicture>& picture, const Done& done) {
        if (picture && !BandedTexture::ContinueUpload(*picture->texture))
            return World::Post([this, picture, done] { Deliver(picture, done); });
        --loadingCount;
        done(picture);
    }

    template <class Kind>
    void ApplyJob(Kind& loaded, const LoadJob& job) {
        loaded.SetData(job.data);
        loaded.scale = job.scale;
        outdated_ |= job.scale != scale_;  // The window's size may have changed since the job started.
    }

    // A loaded atlas or picture that is redrawn in the background. The old pictures are shown until all new
    // ones are finished.
    struct Redraw {
        std::function<void()> draw, apply;
        std::shared_ptr<LoadJob> job;
    };

    template <class Kind>
    void QueueRedraws() {
        for (const auto& [name, weak] : TableOf<Kind>()) {
            const auto loaded = weak.lock();
            if (!loaded || loaded->scale == scale_) continue;
            const auto job = std::make_shared<LoadJob>(LoadJob{name, scale_});
            const auto apply = [this, weak, job] {
                if (const auto current = weak.lock(); current && job->succeeded) ApplyJob(*current, *job);
            };
            redraws_.push_back({[this, job] { RunJob<Kind>(*job); }, apply, job});
        }
        redrawnCount_ = 0;
    }

    // Redraws one at a time, so that a screen's own loads don't have to wait for all of them.
    void RedrawNext() {
        if (redrawnCount_ == redraws_.size()) return;
        const Redraw& next = redraws_[redrawnCount_];
        BackgroundTasks::Run(next.draw, [this, job = next.job] {
            // Close may have been called in the meantime.
            if (redrawnCount_ >= redraws_.size() || redraws_[redrawnCount_].job != job) return;
            const bool finished = job->succeeded || !job->error.empty();
            if (finished && job->scale == scale_) {
                ++redrawnCount_;
                return RedrawNext();
            }
            redraws_.clear();
            // Starts again: the window's size has changed once more, or World::Reset has dropped the job.
            outdated_ = true;
        });
    }

    SpriteRef OrPlaceholder(SpriteRef sprite) { return sprite ? sprite : Placeholder(); }

    std::mutex mutex_;  // Protects the art folder, which is also used in the background.
    std::unique_ptr<ArtFolder> artFolder_;
    std::string folder_;
    std::tuple<Table<LoadedAtlas>, Table<LoadedPicture>> tables_;
    // Atlases that FindSprite has used. They stay loaded, because the next screen may need them.
    std::set<AtlasRef> keptAtlases_;
    SpriteRef white_, placeholder_;
    float scale_ = 0;
    bool outdated_ = false;  // Some pictures are loaded in another scale.
    std::vector<Redraw> redraws_;
    size_t redrawnCount_ = 0;
};

PictureLibrary& GetLibrary() {
    static PictureLibrary library;
    return library;
}

}  // namespace

void Sprite::SetFromAtlas(const AtlasEntry& entry, std::shared_ptr<Texture> page) {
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
    GetLibrary().Open(std::move(artFolder), std::move(cacheFolder));
}

void Pictures::Close() {
    GetLibrary().Close();
}

bool Pictures::UpdateResolution() {
    return GetLibrary().UpdateResolution();
}

AtlasRef Pictures::LoadAtlas(std::string_view name) {
    return GetLibrary().Load<LoadedAtlas>(name);
}

SpriteRef Pictures::LoadPicture(std::string_view key) {
    return GetLibrary().Load<LoadedPicture>(key);
}

void Pictures::LoadAtlasAsync(std::string name, std::function<void(AtlasRef)> done) {
    GetLibrary().LoadAsync<LoadedAtlas>(std::move(name), std::move(done));
}

void Pictures::LoadPictureAsync(std::string key, std::function<void(SpriteRef)> done) {
    GetLibrary().LoadAsync<LoadedPicture>(std::move(key), std::move(done));
}

Picture Pictures::LoadPixels(std::string_view key) {
    return GetLibrary().LoadPixels(key);
}

int Pictures::LoadingCount() {
    return GetLibrary().loadingCount;
}

SpriteRef Pictures::Decode(std::string_view file) {
    constexpr uint32_t maxSide = 4096;
    png_image header{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_memory(&header, file.data(), file.size())) return nullptr;
    header.format = PNG_FORMAT_RGBA;
    SpriteRef sprite;
    // Checks the size before it takes memory for all pixels, which the file may lack.
    if (header.width <= maxSide && header.height <= maxSide) {
        Picture picture(int(header.width), int(header.height));
        if (png_image_finish_read(&header, nullptr, picture.rgba.data(), 0, nullptr))
            sprite =
                GetLibrary().MakeSprite("downloaded", picture, {float(picture.width), float(picture.height)});
    }
    png_image_free(&header);
    return sprite;
}

bool Pictures::Has(std::string_view key) {
    return GetLibrary().Has(key);
}

SpriteRef Pictures::WhiteSprite() {
    return GetLibrary().WhiteSprite();
}

SpriteRef Pictures::Placeholder() {
    return GetLibrary().Placeholder();
}

SpriteRef Pictures::FindSprite(std::string_view name) {
    return GetLibrary().FindSprite(name);
}
