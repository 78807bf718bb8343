#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/fields.h"

// A picture in the list of pictures that the client downloads.
struct dImageInfo {
    int Type = 0;  // Not used, and neither is `Size`.
    std::string Name;
    std::string HashVersion;  // Different for each version of the picture.
    int64_t Size = 0;
    FIELDS(Type, Name, HashVersion, Size)
};
struct dImageList {
    int AssetVersion = 1;  // Not used.
    std::vector<dImageInfo> items;
    FIELDS(AssetVersion, items)
};
