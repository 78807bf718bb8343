#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "engine/art/atlas_data.h"
#include "engine/art/palette.h"

// An SVG file in content/skeletons/parts.
struct DrawingFile {
    DrawingFile(const std::string& skeletonsFolder, const std::string& name);
    std::string text, error;
    pugi::xml_document document;
};

// One <symbol> of a DrawingFile, with its colors and resolution.
struct RegisteredPart {
    std::string drawing;  // File and symbol, such as "slime/body".
    std::string key;      // Two parts with the same key look the same.
    std::shared_ptr<const DrawingFile> file;
    Palette palette;
    float pixelsPerPoint;
};

// Returns an entry and a page for each part, from the cache if possible. Each page has a transparent border,
// so that parts don't blur into each other when PartSheet puts them side by side in a texture. Can run in the
// background.
AtlasData DrawParts(const std::vector<RegisteredPart>& parts, const std::string& cacheFolder,
                    const std::string& cacheName);
