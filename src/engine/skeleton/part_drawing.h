#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "engine/art/atlas_data.h"
#include "engine/art/palette.h"

// A file of content/skeletons/parts.
struct DrawingFile {
    DrawingFile(const std::string& skeletonsFolder, const std::string& name);
    std::string text, error;
    pugi::xml_document document;
};

// One <symbol> of such a file in certain colors.
struct NotedPart {
    std::string drawing, key;  // "slime/body"; all that tells it from other parts
    std::shared_ptr<const DrawingFile> file;
    Palette palette;
    float detail;  // pixels a point
};

// An entry and a page for each part, drawn or from the cache. Each has a clear rim, so that filtering never
// mixes neighbors. Safe beside the main thread.
AtlasData DrawParts(const std::vector<NotedPart>& parts, const std::string& cacheFolder,
                    const std::string& cacheName);
