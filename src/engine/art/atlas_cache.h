#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct AtlasData;

// Computes the hash (FNV-1a) of all files and settings that atlas pages are drawn from.
class InputHash {
public:
    void Add(std::string_view text) {
        for (unsigned char c : text) value = (value ^ c) * 0x100000001b3;
        value = (value ^ text.size()) * 0x100000001b3;
    }
    uint64_t value = 0xcbf29ce484222325;
};

// Saves finished atlas pages on the disk, so that only the first start has to draw them. There is one file
// per name, and new pages replace old ones. An unreadable or outdated file counts as missing. Pages are read
// from the mapped file, so that the system can free their memory at any time.
class AtlasCache {
public:
    explicit AtlasCache(std::string folder) : folder_(std::move(folder)) {}

    // `key` is the InputHash of the pages.
    bool Read(const std::string& name, uint64_t key, AtlasData& out) const;
    // Afterwards `data` uses the pages in the mapped file instead of its own copy.
    void Write(const std::string& name, uint64_t key, AtlasData& data) const;

private:
    std::string folder_;  // With "" nothing is saved.
};
