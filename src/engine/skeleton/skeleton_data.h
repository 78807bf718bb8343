#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

// Bones, slots, skins and clips of one kind of figure; read only and shared by all that wear it. Names become
// indices when a screen or a fighter loads; nothing is looked up by text while fighting. -1 stands for
// "none". content/skeletons/README.md tells how the files are written.
class SkeletonData {
public:
    // Reads content/skeletons/KEY.xml once. For a damaged file it returns null, and an error that names file,
    // line and cause. Without `error` it logs that.
    static std::shared_ptr<const SkeletonData> Load(std::string_view key, std::string* error = nullptr);
    // Calls `done` in the next frame, always, with null after a failure.
    static void Ask(std::string key, std::function<void(std::shared_ptr<const SkeletonData>)> done);
    static bool Has(std::string_view key);

    // Where the files lie, and where ready pages are kept between starts ("": nowhere).
    static void Open(std::string folder, std::string cacheFolder);
    // Draws the parts of all figures, or takes them from the cache. Without this call the first figure that
    // is drawn does it, and that frame takes long.
    static void Prepare();
    static void AskPrepared(std::function<void()> done);  // the same beside the frame loop

    int FindClip(std::string_view name) const;
    int FindEvent(std::string_view name) const;
    int FindSkin(std::string_view name) const;  // "default" is always there
    int FindSlot(std::string_view name) const;
    int FindBone(std::string_view name) const;
    int ClipCount() const;
    float ClipLength(int clip) const;
    const std::string& ClipName(int clip) const;
    const std::string& EventName(int event) const;
    Rect Bounds() const;  // of the set-up pose, in units; what isn't drawn yet is drawn for it
    bool IsDrawn() const;

    SkeletonData();
    ~SkeletonData();
    struct Data;
    const Data& Get() const { return *data_; }

private:
    std::unique_ptr<Data> data_;
};
using SkeletonRef = std::shared_ptr<const SkeletonData>;
