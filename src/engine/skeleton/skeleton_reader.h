#pragma once

#include <string>
#include <string_view>

#include "engine/skeleton/skeleton_model.h"

// Reads FOLDER/KEY.xml and the figures on which it is based. On failure `error` names file and cause.
bool ReadSkeleton(const std::string& folder, std::string_view key, SkeletonData::Data& out,
                  std::string& error);

// Writes an SVG text that shows a figure such as "mon/5" in its set-up pose. The text refers to the drawings
// of the figure's parts. ArtFolder uses it for the shape "figure/mon/5", so that icons always look like the
// figures.
bool MakeFigureSvg(const std::string& folder, std::string_view key, std::string& svg, std::string& error);
