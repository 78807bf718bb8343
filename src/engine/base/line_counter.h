#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>

// Text::LineAt for a reader that asks at every step of its way through a file: counts on from the last place.
class LineCounter {
public:
    explicit LineCounter(std::string_view text) : text_(text) {}

    int At(ptrdiff_t place) {
        place = std::clamp<ptrdiff_t>(place, 0, std::ssize(text_));
        const auto [from, to] = std::minmax(place_, place);
        const auto between = int(std::count(text_.begin() + from, text_.begin() + to, '\n'));
        line_ += place > place_ ? between : -between;
        place_ = place;
        return line_;
    }

private:
    std::string_view text_;
    ptrdiff_t place_ = 0;
    int line_ = 1;
};
