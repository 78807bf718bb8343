#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

struct Picture;

// A picture as the graphics card wants it, its colors multiplied by their alpha, but in runs of one color:
// flat drawings take a tenth of the room. Copies share their pixels.
struct PackedPicture {
    int width = 0, height = 0;
    bool opaque = false;  // nothing shines through anywhere
    std::span<const uint32_t> words;
    std::shared_ptr<const void> keeper;  // of the words: memory, or a mapped file

    static PackedPicture Of(const Picture& picture);

    PackedPicture Below(int rows) const;  // without its upper `rows`

    class Strips;
    Picture Unpacked() const;  // with straight alpha again, for tools
};

// Unpacks a picture a few rows at a time, from the top, so that the whole is never unpacked at once. What
// damaged words don't tell is clear.
//
//     for (PackedPicture::Strips strips(picture); strips.Next();) Use(strips.Top(), strips.Pixels());
class PackedPicture::Strips {
public:
    explicit Strips(const PackedPicture& picture);
    bool Next();  // false: that was all

    int Width() const { return picture_.width; }
    int Top() const { return top_; }
    int Rows() const { return rows_; }
    const uint32_t* Pixels() const { return pixels_.data(); }

private:
    PackedPicture picture_;
    std::span<const uint32_t> left_;
    std::vector<uint32_t> pixels_;
    int most_, top_ = 0, rows_ = 0;
};
