#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

// The bones, slots and clips of one kind of figure. All figures of that kind share it, and it never
// changes. The set-up pose is how a figure stands without a clip. Fighters look up the indices of most names
// when they load, so that a fight rarely searches by text. The index -1 means "none".
// content/skeletons/README.md describes the file format.
class SkeletonData {
public:
    // Reads content/skeletons/KEY.xml, or returns the data that was read before. Returns null if the file is
    // missing or damaged. `error` then names file and cause; if it isn't given, the error is logged.
    static std::shared_ptr<const SkeletonData> Load(std::string_view key, std::string* error = nullptr);
    // Calls `done` later, in the next frame at the latest, with null after a failure.
    static void LoadAsync(std::string key, std::function<void(std::shared_ptr<const SkeletonData>)> done);
    static bool Has(std::string_view key);

    // `folder` contains the files. Drawn parts are saved in `cacheFolder`, unless it is "".
    static void Open(std::string folder, std::string cacheFolder);
    // Draws the parts of all figures in the background, or reads them from the cache. Without this call,
    // parts are drawn when a new figure is first shown, and that frame takes long. Figures that skills summon
    // aren't included. Without a graphics device it only loads the figures.
    static void DrawAllPartsAsync(std::function<void()> done);

    int FindClip(std::string_view name) const;
    int FindEvent(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindBone(std::string_view name) const;
    const std::string& ClipName(int clip) const;
    const std::string& EventName(int event) const;
    // Returns the figure's area in the set-up pose, in world units. Draws all parts if necessary.
    Rect Bounds() const;

    SkeletonData();
    ~SkeletonData();
    struct Data;
    const Data& Get() const { return *data_; }

private:
    std::unique_ptr<Data> data_;
};
using SkeletonRef = std::shared_ptr<const SkeletonData>;
