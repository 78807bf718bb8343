#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/sprite.h"

// Bones, slots, skins and clips of one kind of figure; read only and shared by all that wear it. Names become
// indices when a screen or a fighter loads; nothing is looked up by text while fighting. -1 stands for
// "none".
class SkeletonData {
public:
    // From content/skeletons/KEY.xml with its pictures. A damaged file is an error that names file, line and
    // cause.
    static std::shared_ptr<const SkeletonData> Load(std::string_view key, std::string* error = nullptr);
    // Behind the frame loop; always completes, with none on failure.
    static void Ask(std::string key, std::function<void(std::shared_ptr<const SkeletonData>)> done);

    int FindClip(std::string_view name) const;
    int FindEvent(std::string_view name) const;
    int FindSkin(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindBone(std::string_view name) const;
    float ClipLength(int clip) const;
    const std::string& ClipName(int clip) const;
    const std::string& EventName(int event) const;
    Rect Bounds() const;  // of the set-up pose, in units

    SkeletonData();
    ~SkeletonData();
    struct Data;
    const Data& Get() const { return *data_; }

private:
    std::unique_ptr<Data> data_;
};
using SkeletonRef = std::shared_ptr<const SkeletonData>;
