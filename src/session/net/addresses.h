#pragma once

#include <string>
#include <string_view>

// The addresses of the game server and of the content bucket, and the names of the files in the bucket.
namespace Addresses {

struct BaseUrls {
    std::string api;     // Ends in "/api/".
    std::string bucket;  // Ends in "/marmot-live/".
};
inline BaseUrls current;
inline BaseUrls development;  // Used by clients that are too new for the live server.

inline std::string ApiUrl(std::string_view path) {
    return current.api + std::string(path);
}
inline std::string FileUrl(std::string_view name) {
    return current.bucket + std::string(name);
}

// The files in the bucket. {0} is replaced by the name of an image.
constexpr const char* TextsFile = "Localization.xml";
constexpr const char* BannedWordsFile = "BanWord.xml";
constexpr const char* ImageListFile = "ImgList.txt";
constexpr const char* EventImageFile = "event/{0}";

}  // namespace Addresses
