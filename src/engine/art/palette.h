#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Named colors that a shape asks for with var(--name, default).
struct Palette {
    std::vector<std::pair<std::string, std::string>> colors;

    const std::string* Find(std::string_view name) const {
        // The last one wins: whatever is set closer to a shape covers what was set around it.
        for (size_t i = colors.size(); i-- > 0;) {
            if (colors[i].first == name) return &colors[i].second;
        }
        return nullptr;
    }
};
