#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>

// Texts that many clients download alike. Each is packed once and shared by all requests that are still
// receiving it.
class Downloads {
public:
    // The text as it is now, packed by gzip where `packed` says so.
    std::shared_ptr<const std::string> Share(const std::string& name, std::string text, bool packed);

private:
    struct Shared {
        std::shared_ptr<const std::string> text, packed;
    };
    std::mutex mutex_;
    std::map<std::string, Shared> shared_;  // by name
};
