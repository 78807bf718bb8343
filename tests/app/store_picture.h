#pragma once

#include <map>
#include <string>

// Everything that the store holds, as text by "family.place of the member". It walks the families' members
// itself, so that whatever joins the store is in it.
using StorePicture = std::map<std::string, std::string>;

StorePicture PictureOfStore();
std::string Differences(const StorePicture& before, const StorePicture& after);  // empty where there are none
