/*
 * Loads figures by key and keeps them in one library until Open replaces it. Load looks there
 * first, and otherwise has ReadSkeleton fill a new Data object, which also registers the figure's
 * parts with PartSheet. The Find and Name methods translate between names and indices into that
 * data. Bounds and DrawAllPartsAsync first load the figures in all listed folders, because
 * PartSheet draws whatever is registered at that moment in one go.
 */
#include "engine/skeleton/skeleton_data.h"

#include <algorithm>
#include <map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/draw/device_texture.h"
#include "engine/scene/world.h"
#include "engine/skeleton/part_sheet.h"
#include "engine/skeleton/skeleton_pose.h"
#include "engine/skeleton/skeleton_reader.h"

namespace {

// Figures stay loaded, because they are small, and monsters appear again in later stages.
struct SkeletonLibrary {
    std::string folder = "content/skeletons";
    // With std::less<>, a string_view can be looked up without making a std::string.
    std::map<std::string, SkeletonRef, std::less<>> figures;
    bool allLoaded = false;
};

SkeletonLibrary& GetLibrary() {
    static SkeletonLibrary library;
    return library;
}

// The folders whose figures LoadAll loads. Figures in summon/ are loaded with the skills instead.
constexpr const char* Subfolders[] = {"", "mon/", "pet/", "guardian/", "outfit/"};
// The name getters return references, so the empty result has to outlive the call.
const std::string NoName;

// The flag is set before the first file is read, and later calls return at once. A damaged figure
// is logged by Load and doesn't stop the others. "slime.xml" in "mon/" gets the key "mon/slime".
void LoadAll() {
    if (std::exchange(GetLibrary().allLoaded, true)) return;
    for (const std::string folder : Subfolders)
        for (const std::string& name : Files::List(GetLibrary().folder + "/" + folder, ".xml"))
            SkeletonData::Load(folder + name.substr(0, name.size() - 4));
}

}  // namespace

int SkeletonData::Data::FindPart(int slot, std::string_view name) const {
    for (size_t i = 0; i < parts.size(); ++i)
        if (parts[i].slot == slot && parts[i].name == name) return int(i);
    return -1;
}

// Data is incomplete in the header, so the unique_ptr can only be created and destroyed here,
// where its definition is known.
SkeletonData::SkeletonData() : data_(std::make_unique<Data>()) {}
SkeletonData::~SkeletonData() = default;

void SkeletonData::Open(std::string folder, std::string cacheFolder) {
    // Figures that are still held elsewhere stay alive, but their sheet indices belong to the
    // previous sheet. Load them again after Open.
    GetLibrary() = {};
    GetLibrary().folder = folder;
    PartSheet::Open(std::move(folder), std::move(cacheFolder));
}

SkeletonRef SkeletonData::Load(std::string_view key, std::string* error) {
    SkeletonLibrary& library = GetLibrary();
    if (const auto found = library.figures.find(key); found != library.figures.end()) return found->second;
    auto read = std::make_shared<SkeletonData>();
    std::string cause;
    // A failed figure isn't stored, so the next call reads the file again. That is why the error
    // below is logged with WriteOnce.
    if (!ReadSkeleton(library.folder, key, *read->data_, cause)) {
        if (error) {
            *error = cause;
        } else {
            Log::WriteOnce(LogLevel::Error, "{}", cause);
        }
        return nullptr;
    }
    return library.figures.emplace(key, std::move(read)).first->second;
}

void SkeletonData::LoadAsync(std::string key, std::function<void(SkeletonRef)> done) {
    World::Post([key = std::move(key), done = std::move(done)] { done(Load(key)); });
}

bool SkeletonData::Has(std::string_view key) {
    return GetLibrary().figures.contains(key) ||
           (Files::IsSafeName(key) && Files::Exists(GetLibrary().folder + "/" + std::string(key) + ".xml"));
}

void SkeletonData::DrawAllPartsAsync(std::function<void()> done) {
    LoadAll();
    if (DeviceTexture::HasDevice())
        PartSheet::DrawRegisteredAsync(std::move(done));
    else
        World::Post(std::move(done));
}

int SkeletonData::FindClip(std::string_view name) const {
    return IndexOf(data_->clips, name);
}
int SkeletonData::FindSlot(std::string_view name) const {
    return IndexOf(data_->slots, name);
}
int SkeletonData::FindBone(std::string_view name) const {
    return IndexOf(data_->bones, name);
}
int SkeletonData::FindEvent(std::string_view name) const {
    const auto found = std::find(data_->events.begin(), data_->events.end(), name);
    return found == data_->events.end() ? -1 : int(found - data_->events.begin());
}

// An index of -1 becomes a huge size_t, fails the range check and gives the empty name.
const std::string& SkeletonData::ClipName(int clip) const {
    return size_t(clip) < data_->clips.size() ? data_->clips[size_t(clip)].name : NoName;
}
const std::string& SkeletonData::EventName(int event) const {
    return size_t(event) < data_->events.size() ? data_->events[size_t(event)] : NoName;
}

Rect SkeletonData::Bounds() const {
    LoadAll();  // Registers the parts of all figures, so that they are drawn and cached together.
    SkeletonPose pose;
    pose.Compute(*data_, -1, 0);
    // The limits start inverted, so that the first area replaces them. If no slot shows a part,
    // they stay inverted and the result is an empty Rect.
    Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
    for (size_t i = 0; i < data_->slots.size(); ++i) {
        if (pose.parts[i] < 0) continue;
        const Data::Part& part = data_->parts[size_t(pose.parts[i])];
        const Matrix toFigure = pose.bones[size_t(data_->slots[i].bone)] * part.toBone;
        const Rect area = toFigure.MapRect(PartSheet::Area(part.sheetIndex));
        min = {std::min(min.x, area.x), std::min(min.y, area.y)};
        max = {std::max(max.x, area.Right()), std::max(max.y, area.Top())};
    }
    if (min.x > max.x) return {};
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}
