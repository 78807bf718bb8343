#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>

// Like Text::LineAt, but fast for many offsets in one text: it counts only the lines since the previous
// offset.
class LineCounter {
public:
    explicit LineCounter(std::string_view text) : text_(text) {}

    int LineAt(ptrdiff_t offset) {
        offset = std::clamp<ptrdiff_t>(offset, 0, std::ssize(text_));
        const auto [begin, end] = std::minmax(offset_, offset);
        const auto lineBreaks = int(std::count(text_.begin() + begin, text_.begin() + end, '\n'));
        line_ += offset > offset_ ? lineBreaks : -lineBreaks;
        offset_ = offset;
        return line_;
    }

private:
    std::string_view text_;
    ptrdiff_t offset_ = 0;
    int line_ = 1;
};
