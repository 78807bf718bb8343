#pragma once

#include <string>
#include <string_view>

// Where the game server and the content bucket are reached, and the files of the bucket.
namespace UrlApi {

// Settings: the game server's address ends in "/api/", the bucket's in "/marmot-live/". The development pair
// serves clients that are newer than the live server knows.
inline std::string liveApi, developmentApi, liveBucket, developmentBucket;
inline std::string apiAddress, bucketAddress;  // those in use

inline std::string GetUrl(std::string_view path) {
    return apiAddress + std::string(path);
}
inline std::string GetAssetUrl(std::string_view name) {
    return bucketAddress + std::string(name);
}

// Files of the bucket; {0} is an image's name.
constexpr const char* TextsFile = "Localization.xml";
constexpr const char* BannedWordsFile = "BanWord.xml";
constexpr const char* ImageListFile = "ImgList.txt";
constexpr const char* EventImageFile = "event/{0}";

}  // namespace UrlApi
