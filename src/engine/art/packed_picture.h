#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

struct Picture;

// A picture for the graphics card, its colors premultiplied by their alpha, with runs of equal pixels
// compressed. That reduces the game's drawings to about a fifth of their size. Copies share their pixels.
struct PackedPicture {
    int width = 0, height = 0;
    bool opaque = false;                // All pixels have full alpha.
    std::span<const uint32_t> words;    // The compressed pixels.
    std::shared_ptr<const void> owner;  // Keeps the words alive: a vector or a mapped file.

    static PackedPicture Of(const Picture& picture);

    PackedPicture WithoutTopRows(int rows) const;

    class Strips;
    Picture Unpacked() const;  // With straight alpha, for tools and the window's icon.
};

// Unpacks a picture in strips of whole rows, from the top, to save memory. If its words are damaged, the rest
// of the picture is transparent.
//
//     for (PackedPicture::Strips strips(picture); strips.Next();) Use(strips.Top(), strips.Pixels());
class PackedPicture::Strips {
public:
    explicit Strips(const PackedPicture& picture);
    bool Next();  // Returns false after the last rows.

    int Width() const { return picture_.width; }
    int Top() const { return top_; }
    int Rows() const { return rows_; }
    const uint32_t* Pixels() const { return pixels_.data(); }

private:
    PackedPicture picture_;
    std::span<const uint32_t> remainingWords_;
    std::vector<uint32_t> pixels_;
    int maxRows_, top_ = 0, rows_ = 0;
};
