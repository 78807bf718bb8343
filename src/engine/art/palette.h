#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Named colors, which replace each var(--name, default) in an SVG drawing.
struct Palette {
    std::vector<std::pair<std::string, std::string>> colors;

    const std::string* Find(std::string_view name) const {
        // The last one counts, because the colors of inner elements are added after those of outer ones.
        for (size_t i = colors.size(); i-- > 0;) {
            if (colors[i].first == name) return &colors[i].second;
        }
        return nullptr;
    }
};
