#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Named colours that a shape asks for with var(--name, default).
struct Palette {
    std::vector<std::pair<std::string, std::string>> colours;

    const std::string* Find(std::string_view name) const {
        // The last one wins: whatever is set closer to a shape covers what was set around it.
        for (size_t i = colours.size(); i-- > 0;) {
            if (colours[i].first == name) return &colours[i].second;
        }
        return nullptr;
    }
};
