// Writes frames of figures as one image to look at:
//   skeleton_sheet OUT.png KEY... [--clip NAME] [--frames N] [--size PIXELS] [--skin NAME] [--folder FOLDER]
// Each clip of a figure becomes a row of frames; --clip leaves out all others. --frames 1 lays the figures
// side by side. PIXELS is the number of pixels per world unit.

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <string_view>
#include <vector>

#include "engine/art/picture.h"
#include "engine/skeleton/part_sheet.h"
#include "engine/skeleton/skeleton_pose.h"

namespace {

// The width in pixels. Cells fill a row up to it and then wrap, while the height follows from the
// rows.
constexpr int ImageWidth = 1800;

// An empty `clip` lets every clip through.
struct Options {
    std::string out, clip, skin = "default", folder = "content/skeletons";
    std::vector<std::string> keys;
    int frames = 10;
    float size = 60;
};

// Returns the mean color of the texels around a point: red, green and blue multiplied by alpha, and alpha
// from 0 to 1. `spread` is the number of texels per pixel.
std::array<float, 4> Sample(const Picture& part, float x, float y, float spread) {
    std::array<float, 4> sum{};
    // Sample points lie at most half a texel apart: a spread of 3 takes 6 by 6 points. With a
    // spread below 1 there are 2 by 2 points, a quarter of a texel to each side of the center.
    const int steps = std::max(2, int(std::ceil(spread * 2)));
    for (int i = 0; i < steps * steps; ++i) {
        const float dx = (float(i % steps) + 0.5f) / float(steps) - 0.5f;
        const float dy = (float(i / steps) + 0.5f) / float(steps) - 0.5f;
        const float column = x + dx * std::max(spread, 1.f), row = y + dy * std::max(spread, 1.f);
        // Points off the part add nothing but still count in the division below, which makes the
        // part's edges fade out. The test comes before the conversion to int, which would turn
        // -0.5 into column 0.
        if (column < 0 || row < 0 || column >= float(part.width) || row >= float(part.height)) continue;
        const uint8_t* texel = part.At(int(column), int(row));
        const float alpha = float(texel[3]) / 255;
        for (size_t c = 0; c < 3; ++c) sum[c] += float(texel[c]) * alpha;
        sum[3] += alpha;
    }
    for (float& value : sum) value /= float(steps * steps);
    return sum;
}

// Goes through the pixels that the part may cover and looks up each one's place in the part, so
// that a turned or enlarged part gets no holes. `toImage` leads from the part's own area to
// pixels.
void DrawPart(Picture& image, int part, const Matrix& toImage, const Color& tint) {
    const Picture texels = PartSheet::Pixels(part);
    const Rect partArea = PartSheet::Area(part);
    const float determinant = toImage.a * toImage.d - toImage.b * toImage.c;
    // A part squeezed to a line or a point has no inverse and would make `spread` divide by zero.
    if (std::abs(determinant) < 1e-6f) return;
    const Matrix fromImage = toImage.Inverse();
    const Rect covered = toImage.MapRect(partArea);
    // Texels per unit of the part, divided by pixels per unit. With 128 texels on a width of 2 and
    // a scale of 60, that is 64 / 60, about 1.07. The determinant is negative when the view
    // mirrors the part, hence std::abs.
    const float spread = float(texels.width) / partArea.width / std::sqrt(std::abs(determinant));
    // The limits are exclusive and int() cuts off fractions, so + 2 includes the partly covered
    // pixel at the edge and one more.
    for (int y = std::max(0, int(covered.y)); y < std::min(image.height, int(covered.Top()) + 2); ++y) {
        for (int x = std::max(0, int(covered.x)); x < std::min(image.width, int(covered.Right()) + 2); ++x) {
            const Vec2 local = fromImage * Vec2{float(x) + 0.5f, float(y) + 0.5f};
            const Vec2 fraction = {(local.x - partArea.x) / partArea.width,
                                   (local.y - partArea.y) / partArea.height};
            // A pixel just outside the part can still be partly covered.
            if (fraction.x < -0.05f || fraction.x > 1.05f || fraction.y < -0.05f || fraction.y > 1.05f)
                continue;
            // Rows of texels run down from the top but the part's y runs up, so fraction 0 is the
            // bottom row.
            const auto color = Sample(texels, float(texels.width) * fraction.x,
                                      float(texels.height) * (1 - fraction.y), spread);
            const float tints[] = {tint.r, tint.g, tint.b};
            uint8_t* pixel = image.At(x, y);
            for (size_t c = 0; c < 3; ++c) {
                // The color is already multiplied by its own alpha, so just the tint's alpha is
                // applied to it. A texel of 200 with alpha 0.5 arrives as 100; untinted over 146
                // it gives 100 + 146 * 0.5 = 173. The pixel's alpha stays as it is, which suits
                // the opaque background.
                const float value = color[c] * tints[c] * tint.a + float(pixel[c]) * (1 - color[3] * tint.a);
                pixel[c] = uint8_t(std::clamp(value, 0.f, 255.f));
            }
        }
    }
}

// One figure at one moment of a clip. `endsRow` sends the next cell to a new row.
struct Cell {
    SkeletonRef figure;
    int clip;
    float time;
    bool endsRow;
};

void DrawCell(Picture& image, const Cell& cell, Vec2 feet, const Options& options) {
    const SkeletonData::Data& data = cell.figure->Get();
    const int skin = cell.figure->FindSkin(options.skin);
    SkeletonPose pose;
    pose.Compute(data, cell.clip, cell.time);
    // World y runs up and image rows run down, so y is negated, and the world's origin lands on
    // `feet`. With a size of 60 and feet at (100, 200), the point (1, 2) goes to (160, 80).
    const Matrix view{options.size, 0, 0, -options.size, feet.x, feet.y};
    // The order of the slots is the order of drawing: later ones cover earlier ones.
    for (size_t i = 0; i < data.slots.size(); ++i) {
        int part = pose.parts[i];
        // The skin's part wins over the pose's, even where the pose shows none. Slots that the
        // skin leaves out keep the pose's part.
        if (skin >= 0 && data.skins[size_t(skin)].parts[i] >= 0) part = data.skins[size_t(skin)].parts[i];
        if (part < 0) continue;
        const auto& shown = data.parts[size_t(part)];
        // The matrices apply from right to left: part to bone, bone to world, world to image.
        DrawPart(image, shown.sheetIndex, view * pose.bones[size_t(data.slots[i].bone)] * shown.toBone,
                 pose.tints[i]);
    }
}

// Lays out the cells twice with the same arithmetic, first to measure and then to draw. A change
// to the layout must affect both rounds alike, or the rows won't fit the height.
Picture DrawImage(const std::vector<Cell>& cells, const Options& options) {
    Picture image;
    // The first round only finds the height.
    for (const bool draws : {false, true}) {
        float x = 0, y = 0, rowHeight = 0;
        for (const Cell& cell : cells) {
            const Rect bounds = cell.figure->Bounds();
            // Leaves room for clips that reach beyond the set-up pose.
            const float halfWidth =
                std::max({-bounds.x, bounds.Right(), bounds.height * 0.4f}) * 1.15f * options.size;
            // Of the extra 0.25 units, 0.2 end up below the feet. A top of 2 and a size of 60 give
            // (2.6 + 0.25) * 60 = 171 pixels.
            const float height = (bounds.Top() * 1.3f + 0.25f) * options.size;
            if (x + 2 * halfWidth > ImageWidth) {
                x = 0;
                y += rowHeight;
                rowHeight = 0;
            }
            rowHeight = std::max(rowHeight, height);
            if (draws) {
                const Vec2 feet{x + halfWidth, y + rowHeight - 0.2f * options.size};
                // Draws a dark line under the feet.
                for (int i = int(x); i < int(x + 2 * halfWidth) && i < image.width; ++i)
                    for (int c = 0; c < 3; ++c) image.At(i, int(feet.y))[c] = 90;
                DrawCell(image, cell, feet, options);
            }
            x += 2 * halfWidth;
            // The next cell can't fit any more and wraps by the test above. After the last cell
            // nothing wraps, so no empty row is added.
            if (cell.endsRow) x = ImageWidth;
        }
        if (!draws) {
            // Adding 1 makes up for the cut fraction and leaves one row even when no clip matched.
            image = Picture(ImageWidth, int(y + rowHeight) + 1);
            for (size_t i = 0; i < image.rgba.size(); i += 4) {
                constexpr uint8_t meadow[] = {146, 196, 120, 255};
                std::copy_n(meadow, 4, &image.rgba[i]);
            }
        }
    }
    return image;
}

// Returns false for an unknown option, an option without a value, or a command without keys.
// Numbers that can't be read become 0 and are then raised to 1.
bool ReadOptions(int argc, char** argv, Options& options) {
    for (int i = 1; i < argc; ++i) {
        const std::string word = argv[i];
        // The first plain word names the image and later ones are figures. The conditional adds a
        // key just when `out` is already set.
        if (!word.starts_with("--")) {
            (options.out.empty() ? options.out : options.keys.emplace_back()) = word;
            continue;
        }
        // The next word is the value whatever it looks like, even if it begins with dashes.
        ++i;
        if (i == argc) return false;
        const std::string value = argv[i];
        if (word == "--clip")
            options.clip = value;
        else if (word == "--skin")
            options.skin = value;
        else if (word == "--folder")
            options.folder = value;
        else if (word == "--frames")
            options.frames = std::max(1, std::atoi(value.c_str()));
        else if (word == "--size")
            options.size = std::max(1.f, std::strtof(value.c_str(), nullptr));
        else
            return false;
    }
    return !options.keys.empty();
}

}  // namespace

int main(int argc, char** argv) {
    const bool asksForHelp = argc == 2 && std::string_view(argv[1]) == "--help";
    Options options;
    if (asksForHelp || !ReadOptions(argc, argv, options)) {
        std::fprintf(
            asksForHelp ? stdout : stderr,
            "skeleton_sheet OUT.png KEY... [--clip NAME] [--frames N] [--size PIXELS] [--skin NAME] "
            "[--folder FOLDER]\n"
            "KEY is a figure, such as hero or mon/7: a file of content/skeletons without its ending.\n");
        return asksForHelp ? 0 : 2;
    }
    // Load gets just a key, so the folder has to be known before.
    SkeletonData::Open(options.folder, "");
    std::vector<Cell> cells;
    for (const std::string& key : options.keys) {
        std::string error;
        // One figure that can't be loaded ends the program before anything is drawn.
        const SkeletonRef figure = SkeletonData::Load(key, &error);
        if (!figure) {
            std::fprintf(stderr, "%s\n", error.c_str());
            return 1;
        }
        for (int clip = 0; clip < figure->ClipCount(); ++clip) {
            if (!options.clip.empty() && figure->ClipName(clip) != options.clip) continue;
            for (int i = 0; i < options.frames; ++i) {
                // The frames include both ends of the clip: 4 frames of 1.5 seconds are at 0, 0.5,
                // 1 and 1.5. A single frame is at 0, and std::max keeps it from dividing by zero.
                const float time =
                    figure->ClipDuration(clip) * float(i) / float(std::max(1, options.frames - 1));
                cells.push_back({figure, clip, time, options.frames > 1 && i + 1 == options.frames});
            }
        }
    }
    const Picture image = DrawImage(cells, options);
    if (SavePng(image, options.out)) return 0;
    std::fprintf(stderr, "%s: the picture can't be written\n", options.out.c_str());
    return 1;
}
