#pragma once

#include <cstdint>
#include <string>

struct AtlasData;

// Ready pages on the disk, so that only the first start has to draw them. One file a name: new pages replace
// old ones. An unreadable or outdated file counts as absent.
class AtlasCache {
public:
    explicit AtlasCache(std::string folder) : folder_(std::move(folder)) {}

    // `key` is a hash of everything the pages were made from.
    bool Read(const std::string& name, uint64_t key, AtlasData& out) const;
    void Write(const std::string& name, uint64_t key, const AtlasData& data) const;

private:
    std::string folder_;  // empty: nothing is kept
};
