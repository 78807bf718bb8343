#pragma once

#include <string>

// Replaces each reference to another SVG file with the drawing that it refers to. So several pictures can use
// a drawing that is kept in only one file:
//   <use href="../../../skeletons/parts/slime.svg#body" style="--main: #8fd0f4"/>
// `path` is the path of the file that contains `text`. Files outside the folder `root` aren't read. Returns
// false and sets `error` if a drawing can't be included.
bool IncludeDrawings(const std::string& path, const std::string& root, std::string& text, std::string& error);
