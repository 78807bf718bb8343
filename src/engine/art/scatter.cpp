#include "engine/art/scatter.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <random>

#include "engine/art/atlas_description.h"

namespace {

constexpr int TriesAPlace = 12;
constexpr int Sizes = 4;               // Few sizes, so that most copies can share a drawing.
constexpr float Foreshortened = 0.6f;  // The ground is seen at an angle.

struct Dice {
    std::minstd_rand source;

    float Share() { return float(source() % 65536) / 65536; }
    float Between(float min, float max) { return min + (max - min) * Share(); }
    size_t Below(size_t count) { return std::min(size_t(Share() * float(count)), count - 1); }
};

using Place = std::array<float, 2>;

}  // namespace

void Scatter::AddTo(std::vector<LayerDescription>& layers, const LayerDescription& style,
                    float spriteWidth) const {
    Dice dice{std::minstd_rand(seed)};
    const auto distance = [&](const Place& a, const Place& b) {
        const float distanceX = std::abs(a[0] - b[0]);
        return std::hypot(std::min(distanceX, std::abs(spriteWidth - distanceX)),
                          (a[1] - b[1]) / Foreshortened);
    };
    // Of a few random positions, the one furthest from all others is used. That avoids clusters and gaps.
    std::vector<Place> positions;
    for (int i = 0; i < count; ++i) {
        Place best{};
        float bestDistance = -1;
        for (int attempt = 0; attempt < TriesAPlace; ++attempt) {
            const Place position{dice.Between(area[0], area[0] + area[2]),
                                 dice.Between(area[1], area[1] + area[3])};
            float nearest = spriteWidth;
            for (const Place& other : positions) nearest = std::min(nearest, distance(position, other));
            if (nearest <= bestDistance) continue;
            bestDistance = nearest;
            best = position;
        }
        positions.push_back(best);
    }

    const auto first = static_cast<std::ptrdiff_t>(layers.size());
    for (const Place& position : positions) {
        constexpr float goldenAngle = 2.39996f;  // Radians. Each copy is turned by it, and so fills a gap.
        float angle = dice.Between(0, 6.28f);
        for (int i = 0; i < group; ++i, angle += goldenAngle) {
            LayerDescription& copy = layers.emplace_back(style);
            copy.shape = shapes[dice.Below(shapes.size())];
            const float distanceToCenter =
                group == 1 ? 0 : spread * std::sqrt((float(i) + dice.Between(0.2f, 0.8f)) / float(group));
            copy.foot = {position[0] + distanceToCenter * std::cos(angle),
                         position[1] + distanceToCenter * Foreshortened * std::sin(angle)};
            const float sizeFraction = float(dice.Below(Sizes)) / (Sizes - 1);
            copy.scale = scale[0] + (scale[1] - scale[0]) * sizeFraction;
            copy.mirrored = dice.Below(2) == 0;
        }
    }
    std::stable_sort(layers.begin() + first, layers.end(),
                     [](const auto& a, const auto& b) { return a.foot[1] < b.foot[1]; });
}
