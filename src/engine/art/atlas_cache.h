#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct AtlasData;

// Takes in everything that pages are made from, one text after the other (FNV-1a).
class InputHash {
public:
    void Add(std::string_view text) {
        for (unsigned char c : text) value = (value ^ c) * 0x100000001b3;
        value = (value ^ text.size()) * 0x100000001b3;
    }
    uint64_t value = 0xcbf29ce484222325;
};

// Ready pages on the disk, so that only the first start has to draw them. One file a name: new pages replace
// old ones. An unreadable or outdated file counts as absent. Pages stay in their file, which is mapped: they
// cost no memory that the system couldn't take back.
class AtlasCache {
public:
    explicit AtlasCache(std::string folder) : folder_(std::move(folder)) {}

    // `key` is the InputHash of the pages.
    bool Read(const std::string& name, uint64_t key, AtlasData& out) const;
    void Keep(const std::string& name, uint64_t key, AtlasData& data) const;  // from now on in the file

private:
    std::string folder_;  // empty: nothing is kept
};
