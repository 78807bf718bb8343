#pragma once

#include <string>
#include <string_view>

// The addresses of the game server and of the content bucket, and the names of the files in the bucket.
namespace Addresses {

struct Pair {
    std::string api;     // Ends in "/api/".
    std::string bucket;  // Ends in "/marmot-live/".
};
inline Pair inUse;
inline Pair development;  // For clients that are too new for the live server.

inline std::string OfApi(std::string_view path) {
    return inUse.api + std::string(path);
}
inline std::string OfFile(std::string_view name) {
    return inUse.bucket + std::string(name);
}

// The files in the bucket. {0} is replaced by the name of an image.
constexpr const char* TextsFile = "Localization.xml";
constexpr const char* BannedWordsFile = "BanWord.xml";
constexpr const char* ImageListFile = "ImgList.txt";
constexpr const char* EventImageFile = "event/{0}";

}  // namespace Addresses
