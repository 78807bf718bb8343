#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>

struct Picture;

// A picture as the graphics card wants it, its colours multiplied by their alpha, but in runs of one colour:
// flat drawings take a tenth of the room. Copies share their pixels.
struct PackedPicture {
    int width = 0, height = 0;
    bool opaque = false;  // nothing shines through anywhere
    std::span<const uint32_t> words;
    std::shared_ptr<const void> keeper;  // of the words: memory, or a mapped file

    static PackedPicture Of(const Picture& picture);

    // Hands over a few rows at a time, from the top, so that the whole is never unpacked at once. What
    // damaged words don't tell is clear.
    using StripTaker = std::function<void(int top, int rows, const uint32_t* pixels)>;
    void ForEachStrip(const StripTaker& take) const;
    Picture Unpacked() const;  // with straight alpha again, for tools
};
