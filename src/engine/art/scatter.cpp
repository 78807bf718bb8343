/*
 * Places groups of copies at random but well spaced positions, then turns each position into a
 * ring of layers and sorts the new layers by depth. All choices come from one random sequence that
 * starts at the seed, so an added, removed or reordered draw changes everything after it.
 */
#include "engine/art/scatter.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <random>

#include "engine/art/atlas_description.h"

namespace {

constexpr int TriesPerGroup = 12;
constexpr int SizeCount = 4;                // Few sizes, so that most copies can share a drawing.
constexpr float GroundHeightFactor = 0.6f;  // The ground is seen at an angle.

struct RandomNumbers {
    std::minstd_rand source;

    // Computed by hand because the results of the standard distributions may differ between
    // libraries. It is always less than 1.
    float NextFraction() { return float(source() % 65536) / 65536; }
    float NextBetween(float min, float max) { return min + (max - min) * NextFraction(); }
    // `count` must not be 0. The minimum catches a product that is rounded up to `count`.
    size_t NextIndex(size_t count) { return std::min(size_t(NextFraction() * float(count)), count - 1); }
};

using Position = std::array<float, 2>;

}  // namespace

// `style` must not be an element of `layers`, whose storage can move while copies are added.
void Scatter::AddLayers(std::vector<LayerDescription>& layers, const LayerDescription& style,
                        float spriteWidth) const {
    RandomNumbers random{std::minstd_rand(seed)};
    // Measures on the ground and around the sprite's edges. In a sprite 1000 wide, x = 10 and x =
    // 990 are 20 apart, and a vertical difference of 30 counts as 50.
    const auto distance = [&](const Position& a, const Position& b) {
        const float distanceX = std::abs(a[0] - b[0]);
        return std::hypot(std::min(distanceX, std::abs(spriteWidth - distanceX)),
                          (a[1] - b[1]) / GroundHeightFactor);
    };
    // Tries a few random positions for each group and uses the one furthest from the groups placed so
    // far. That avoids clusters and gaps.
    std::vector<Position> positions;
    for (int i = 0; i < groupCount; ++i) {
        Position best{};
        float bestDistance = -1;
        for (int attempt = 0; attempt < TriesPerGroup; ++attempt) {
            const Position position{random.NextBetween(area[0], area[0] + area[2]),
                                    random.NextBetween(area[1], area[1] + area[3])};
            // Also the result for the first group, whose first try therefore wins. Its other tries
            // still use up random numbers.
            float nearest = spriteWidth;
            for (const Position& other : positions) nearest = std::min(nearest, distance(position, other));
            if (nearest <= bestDistance) continue;
            bestDistance = nearest;
            best = position;
        }
        positions.push_back(best);
    }

    // An index, because an iterator would become invalid when `layers` grows.
    const auto first = static_cast<std::ptrdiff_t>(layers.size());
    for (const Position& position : positions) {
        // Radians. If the directions of successive copies differ by it, they fill the circle evenly.
        constexpr float goldenAngle = 2.39996f;
        float angle = random.NextBetween(0, 6.28f);
        for (int i = 0; i < groupSize; ++i, angle += goldenAngle) {
            LayerDescription& copy = layers.emplace_back(style);
            copy.shape = shapes[random.NextIndex(shapes.size())];
            // The square root spreads the copies evenly over the circle's area instead of crowding
            // them at its center. In a group of 4 the first lies at 0.22 to 0.45 of the radius,
            // the last at 0.89 to 0.97.
            const float distanceToCenter =
                groupSize == 1
                    ? 0
                    : groupRadius * std::sqrt((float(i) + random.NextBetween(0.2f, 0.8f)) / float(groupSize));
            copy.foot = {position[0] + distanceToCenter * std::cos(angle),
                         position[1] + distanceToCenter * GroundHeightFactor * std::sin(angle)};
            // Gives 0, 1/3, 2/3 or 1. A scale from 0.8 to 1.4 thus yields 0.8, 1.0, 1.2 and 1.4.
            const float sizeFraction = float(random.NextIndex(SizeCount)) / (SizeCount - 1);
            copy.scale = scale[0] + (scale[1] - scale[0]) * sizeFraction;
            copy.mirrored = random.NextIndex(2) == 0;
        }
    }
    // A larger y is nearer to the viewer and must be drawn later. Layers that were there before
    // keep their places.
    std::stable_sort(layers.begin() + first, layers.end(),
                     [](const auto& a, const auto& b) { return a.foot[1] < b.foot[1]; });
}
