#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Reads and writes whole files. Paths are UTF-8.
namespace Files {

bool Read(const std::string& path, std::string& out);
// Writes a temporary file and renames it, so that readers see either the old or the new content.
bool Write(const std::string& path, std::string_view content);
bool Exists(const std::string& path);
bool MakeFolder(const std::string& path);
// Returns the sorted names of the files and folders in `folder` that end in `ending`.
std::vector<std::string> List(const std::string& folder, std::string_view ending = {});

// Returns true for a relative name such as "bg/forest", and false for one that could lead out of its folder.
bool IsSafeName(std::string_view name);

}  // namespace Files
