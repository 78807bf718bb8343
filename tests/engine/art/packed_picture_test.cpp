/*
 * Packs a random picture and unpacks it strip by strip, comparing the bytes with premultiplied
 * colours worked out separately. It then does the same with top rows left out and with damaged
 * data.
 */
#include "engine/art/packed_picture.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstring>

#include "engine/art/picture.h"
#include "engine/base/random.h"

namespace {

// Joins all strips into one block of bytes, checking that each begins at the row where the last
// one ended. `stripCount` is added to, not reset.
std::vector<uint8_t> Unpack(const PackedPicture& packed, int& stripCount) {
    std::vector<uint8_t> bytes;
    for (PackedPicture::Strips strips(packed); strips.Next(); ++stripCount) {
        EXPECT_EQ(bytes.size(), size_t(strips.Top() * packed.width * 4));
        const auto* first = reinterpret_cast<const uint8_t*>(strips.Pixels());
        bytes.insert(bytes.end(), first, first + strips.Rows() * packed.width * 4);
    }
    return bytes;
}

TEST(PackedPicture, UnpacksPremultipliedStripsOrTransparentOnesIfItIsDamaged) {
    Random random(3);
    Picture picture(701, 400);
    std::vector<uint8_t> expected;
    uint8_t color[4] = {};
    for (size_t i = 0; i < picture.rgba.size(); i += 4) {
        // The colour changes only now and then, so the picture has runs of equal pixels of various
        // lengths.
        if (random.Int(0, 5) == 0)
            for (uint8_t& channel : color) channel = uint8_t(random.Int(0, 256));
        std::memcpy(&picture.rgba[i], color, 4);
        // For example, a channel of 200 with alpha 128 becomes 100.
        for (int c = 0; c < 3; ++c) expected.push_back(uint8_t(std::lround(color[c] * color[3] / 255.)));
        expected.push_back(color[3]);
    }
    PackedPicture packed = PackedPicture::Of(picture);
    int stripCount = 0;
    EXPECT_TRUE(Unpack(packed, stripCount) == expected);
    EXPECT_GT(stripCount, 1);
    EXPECT_FALSE(packed.opaque);
    // Covers leaving out nothing, nearly everything and everything. With 400 no rows remain and
    // the result is empty.
    for (const int rows : {0, 1, 250, 399, 400}) {
        const std::vector<uint8_t> below(expected.begin() + rows * picture.width * 4, expected.end());
        EXPECT_TRUE(Unpack(packed.WithoutTopRows(rows), stripCount) == below) << rows;
    }

    std::vector<uint32_t> damaged(packed.words.begin(), packed.words.end());
    damaged[0] = 0x7fffffff;  // The length of the first run, now longer than the picture.
    packed.words = damaged;
    // Damaged data still yields the full number of bytes, all zero, here for the single remaining
    // row.
    EXPECT_TRUE(Unpack(packed.WithoutTopRows(399), stripCount) ==
                std::vector<uint8_t>(size_t(picture.width) * 4));
    EXPECT_TRUE(Unpack(packed, stripCount) == std::vector<uint8_t>(expected.size()));
}

}  // namespace
