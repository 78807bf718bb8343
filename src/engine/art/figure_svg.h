#pragma once

#include <string>

constexpr int MaxBaseFigures = 8;  // A figure with more bases counts as based on itself.

// Writes an SVG text that shows a figure of the folder `skeletons`, such as "mon/5", in its set-up pose. The
// text refers to the drawings of the figure's parts. ArtFolder uses it for the shape "figure/mon/5", so
// that icons always look like the figures.
bool MakeFigureSvg(const std::string& skeletons, const std::string& key, std::string& svg,
                   std::string& error);
