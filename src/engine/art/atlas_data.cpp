/*
 * Looks up entries by "name" or "atlas/name"; IndexNames must run after `entries` changes, and the
 * first of several equal names wins.
 */
#include "engine/art/atlas_data.h"

int AtlasData::Find(std::string_view name) const {
    const auto found = index_.find(name);
    return found == index_.end() ? -1 : found->second;
}

void AtlasData::IndexNames() {
    index_.clear();
    index_.reserve(entries.size() * 2);
    for (size_t i = 0; i < entries.size(); ++i) {
        index_.emplace(entries[i].name, int(i));
        index_.emplace(entries[i].atlas + "/" + entries[i].name, int(i));
    }
}
