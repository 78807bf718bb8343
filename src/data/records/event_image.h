#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/fields.h"

// One picture of the content bucket's list.
struct dImageInfo {
    int Type = 0;
    std::string Name;
    std::string HashVersion;  // changes with the picture
    int64_t Size = 0;
    FIELDS(Type, Name, HashVersion, Size)
};
struct dImageList {
    int AssetVersion = 1;
    std::vector<dImageInfo> items;
    FIELDS(AssetVersion, items)
};
