#pragma once

#include <string>

// Puts what an SVG file borrows from another one in its place, so that a drawing exists once:
//   <use href="../../../skeletons/parts/slime.svg#body" style="--main: #8fd0f4"/>
// `path` is the file of `text`; nothing outside of the folder `root` is read.
bool IncludeDrawings(const std::string& path, const std::string& root, std::string& text, std::string& error);
