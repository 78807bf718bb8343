/*
 * Packs pictures into runs of equal or differing pixels, and unpacks them in strips, so that a
 * large page needn't be in memory as a whole. PackedPicture::Of multiplies the colors by their
 * alpha and packs row by row. As no run crosses the end of a row, the data can be cut and read at
 * any row. Strips hands out a few rows at a time, and Unpacked uses it to restore an ordinary
 * picture.
 */
#include "engine/art/packed_picture.h"

#include <algorithm>
#include <cstring>
#include <vector>

#include "engine/art/picture.h"

namespace {

// The pixels of a row are stored in runs. A run begins with its length. If the top bit of the length
// is set, all pixels of the run are equal, and only one follows. Otherwise all pixels follow.
constexpr uint32_t EqualPixelsBit = 0x80000000;
// An equal run takes two words, and the plain pixels behind it need a new length. Amid plain
// pixels, three equal ones would thus save nothing, and four save one word.
constexpr size_t MinEqualPixels = 4;  // Fewer equal pixels don't get a run of their own.
// At 4 bytes per pixel this is 512 KiB.
constexpr int StripPixels = 1 << 17;

uint32_t PremultiplyAlpha(const uint8_t* rgba) {
    const unsigned alpha = rgba[3];
    uint8_t bytes[4] = {rgba[0], rgba[1], rgba[2], rgba[3]};
    // Adding 127 rounds to the nearest value: 201 at alpha 128 gives (25728 + 127) / 255 = 101.
    if (alpha != 255)
        for (int i = 0; i < 3; ++i) bytes[i] = uint8_t((bytes[i] * alpha + 127) / 255);
    uint32_t pixel;
    std::memcpy(&pixel, bytes, 4);
    return pixel;
}

void PackRow(std::span<const uint32_t> row, std::vector<uint32_t>& words) {
    // The pixels before this index are already in `words`. Short groups of equal pixels are
    // skipped and wait for the next plain run. A row A A B C C C C C becomes 3, A, A, B, then 5
    // with the top bit, and C.
    size_t written = 0;
    const auto writePlain = [&](size_t end) {
        // An empty run must not be written, because a length of 0 counts as damage when reading.
        if (end == written) return;
        words.push_back(uint32_t(end - written));
        words.insert(words.end(), row.data() + written, row.data() + end);
    };
    for (size_t start = 0, end = 0; start < row.size(); start = end) {
        while (end < row.size() && row[end] == row[start]) ++end;
        if (end - start < MinEqualPixels) continue;
        writePlain(start);
        words.push_back(uint32_t(end - start) | EqualPixelsBit);
        words.push_back(row[start]);
        written = end;
    }
    writePlain(row.size());
}

struct RunLengths {
    size_t pixels, storedPixels;
};

// Returns the lengths of the first run in `words`. If the words are damaged, or the run is longer than
// `maxPixels`, its number of pixels is 0.
RunLengths ReadRunLengths(std::span<const uint32_t> words, size_t maxPixels) {
    const uint32_t head = words.empty() ? 0 : words[0];
    const size_t pixels = head & ~EqualPixelsBit, stored = head & EqualPixelsBit ? 1 : pixels;
    // `stored` must be less than the number of words, because the length takes one word itself.
    return {pixels <= maxPixels && stored < words.size() ? pixels : 0, stored};
}

// Fills `pixels` and returns the remaining words.
std::span<const uint32_t> Unpack(std::span<const uint32_t> words, std::span<uint32_t> pixels) {
    while (!pixels.empty()) {
        const auto [length, stored] = ReadRunLengths(words, pixels.size());
        // Damaged data leaves the rest transparent. The empty result makes the following strips
        // transparent as well.
        if (length == 0) {
            std::ranges::fill(pixels, 0u);
            return {};
        }
        if (words[0] & EqualPixelsBit)
            std::fill_n(pixels.data(), length, words[1]);
        else
            std::copy_n(&words[1], length, pixels.data());
        pixels = pixels.subspan(length);
        words = words.subspan(1 + stored);
    }
    return words;
}

}  // namespace

PackedPicture PackedPicture::Of(const Picture& picture) {
    const auto words = std::make_shared<std::vector<uint32_t>>();
    std::vector<uint32_t> row(size_t(picture.width));
    bool opaque = true;
    for (int y = 0; y < picture.height; ++y) {
        const uint8_t* rgba = picture.At(0, y);
        for (uint32_t& pixel : row) {
            pixel = PremultiplyAlpha(rgba);
            opaque &= rgba[3] == 255;
            rgba += 4;
        }
        PackRow(row, *words);
    }
    // This may move the words, so it has to happen before the picture gets its view of them.
    words->shrink_to_fit();
    return {picture.width, picture.height, opaque, *words, words};
}

// Skips whole runs without unpacking them, and the result shares the words with this picture.
// `opaque` is copied, so it stays false even if only the removed rows had transparent pixels.
PackedPicture PackedPicture::WithoutTopRows(int rows) const {
    PackedPicture lower = *this;
    lower.height = std::max(height - rows, 0);
    for (size_t remainingPixels = size_t(width) * size_t(rows); remainingPixels > 0;) {
        const auto [length, stored] = ReadRunLengths(lower.words, remainingPixels);
        lower.words = length > 0 ? lower.words.subspan(1 + stored) : std::span<const uint32_t>();
        remainingPixels = length > 0 ? remainingPixels - length : 0;
    }
    return lower;
}

PackedPicture::Strips::Strips(const PackedPicture& picture)
    : picture_(picture),
      remainingWords_(picture.words),
      maxRows_(std::clamp(StripPixels / std::max(picture.width, 1), 1, std::max(picture.height, 1))) {}

// Moves past the previous strip and overwrites its pixels. A picture of 1000 x 300 has up to
// 131072 / 1000 = 131 rows per strip, so it comes in strips of 131, 131 and 38 rows.
bool PackedPicture::Strips::Next() {
    top_ += rows_;
    rows_ = picture_.width > 0 ? std::min(maxRows_, picture_.height - top_) : 0;
    if (rows_ <= 0) return false;
    pixels_.resize(size_t(picture_.width) * size_t(rows_));
    remainingWords_ = Unpack(remainingWords_, pixels_);
    return true;
}

Picture PackedPicture::Unpacked() const {
    Picture picture(width, height);
    for (Strips strips(*this); strips.Next();)
        std::memcpy(picture.At(0, strips.Top()), strips.Pixels(), size_t(width) * size_t(strips.Rows()) * 4);
    // Divides the colors by alpha again. Rounding can lose a little: at alpha 128, 201 was stored
    // as 101 and comes back as 201, but 200 was stored as 100 and comes back as 199. The limit of
    // 255 matters if a stored color is greater than its alpha.
    for (size_t i = 0; i < picture.rgba.size(); i += 4) {
        const unsigned alpha = picture.rgba[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        for (size_t channel = i; channel < i + 3; ++channel)
            picture.rgba[channel] =
                uint8_t(std::min(255u, (picture.rgba[channel] * 255u + alpha / 2) / alpha));
    }
    return picture;
}
