#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>

// Keeps the texts that many clients download. Each is compressed once, and all requests that are receiving it
// share one copy.
class DownloadCache {
public:
    // Returns the text, compressed by gzip if `gzipped` is set. A changed text replaces the old one of its
    // name.
    std::shared_ptr<const std::string> Get(const std::string& name, std::string text, bool gzipped);

private:
    struct Entry {
        std::shared_ptr<const std::string> text, gzipped;
    };
    std::mutex mutex_;
    std::map<std::string, Entry> entries_;
};
