#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>

// Keeps the texts that many clients download. Each is compressed once, and all requests that are receiving it
// share one copy.
class Downloads {
public:
    // Returns the text, compressed by gzip if `gzipped` is set. A changed text replaces the old one of its
    // name.
    std::shared_ptr<const std::string> Share(const std::string& name, std::string text, bool gzipped);

private:
    struct Shared {
        std::shared_ptr<const std::string> text, packed;
    };
    std::mutex mutex_;
    std::map<std::string, Shared> shared_;
};
