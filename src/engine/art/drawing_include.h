#pragma once

#include <string>

// Replaces references to other SVG files with the drawings that they refer to, so that each drawing exists
// only once:
//   <use href="../../../skeletons/parts/slime.svg#body" style="--main: #8fd0f4"/>
// `path` is the path of the file that contains `text`. Files outside the folder `root` aren't read. Returns
// false and sets `error` if a drawing can't be included.
bool IncludeDrawings(const std::string& path, const std::string& root, std::string& text, std::string& error);
