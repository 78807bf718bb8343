#pragma once

#include <string>

// A figure of the folder `skeletons`, such as "mon/5", as it stands: an SVG text that borrows the drawings of
// its parts. The art folder shows it as the shape "figure/mon/5", so that icons always look like the figures.
bool DrawFigure(const std::string& skeletons, const std::string& key, std::string& svg, std::string& error);
