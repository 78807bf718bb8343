#pragma once

#include <string>
#include <string_view>

// Where the game server and the content bucket are reached, and the files of the bucket.
namespace Addresses {

struct Pair {
    std::string api;     // ends in "/api/"
    std::string bucket;  // ends in "/marmot-live/"
};
inline Pair inUse;
inline Pair development;  // serves clients that are newer than the live server knows

inline std::string OfApi(std::string_view path) {
    return inUse.api + std::string(path);
}
inline std::string OfFile(std::string_view name) {
    return inUse.bucket + std::string(name);
}

// Files of the bucket; {0} is an image's name.
constexpr const char* TextsFile = "Localization.xml";
constexpr const char* BannedWordsFile = "BanWord.xml";
constexpr const char* ImageListFile = "ImgList.txt";
constexpr const char* EventImageFile = "event/{0}";

}  // namespace Addresses
