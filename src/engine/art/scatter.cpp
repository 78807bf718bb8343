#include "engine/art/scatter.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <random>

#include "engine/art/atlas_description.h"

namespace {

constexpr int TriesAPlace = 12;
constexpr int Sizes = 4;               // few, so that most copies are drawn already
constexpr float Foreshortened = 0.6f;  // the ground is seen from the side

struct Dice {
    std::minstd_rand source;

    float Share() { return float(source() % 65536) / 65536; }
    float Between(float least, float most) { return least + (most - least) * Share(); }
    size_t Below(size_t count) { return std::min(size_t(Share() * float(count)), count - 1); }
};

using Place = std::array<float, 2>;

}  // namespace

void Scatter::AddTo(std::vector<LayerDescription>& layers, const LayerDescription& look,
                    float spriteWidth) const {
    Dice dice{std::minstd_rand(seed)};
    const auto distance = [&](const Place& a, const Place& b) {
        const float across = std::abs(a[0] - b[0]);
        return std::hypot(std::min(across, std::abs(spriteWidth - across)), (a[1] - b[1]) / Foreshortened);
    };
    // The best of a few throws is the one furthest from its neighbors: no heaps and no holes.
    std::vector<Place> places;
    for (int i = 0; i < count; ++i) {
        Place best{};
        float room = -1;
        for (int attempt = 0; attempt < TriesAPlace; ++attempt) {
            const Place place{dice.Between(area[0], area[0] + area[2]),
                              dice.Between(area[1], area[1] + area[3])};
            float nearest = spriteWidth;
            for (const Place& other : places) nearest = std::min(nearest, distance(place, other));
            if (nearest <= room) continue;
            room = nearest;
            best = place;
        }
        places.push_back(best);
    }

    const auto first = static_cast<std::ptrdiff_t>(layers.size());
    for (const Place& place : places) {
        constexpr float golden = 2.39996f;  // each copy turned so far around the middle lies in a gap
        float turn = dice.Between(0, 6.28f);
        for (int i = 0; i < group; ++i, turn += golden) {
            LayerDescription& copy = layers.emplace_back(look);
            copy.shape = shapes[dice.Below(shapes.size())];
            const float away =
                group == 1 ? 0 : spread * std::sqrt((float(i) + dice.Between(0.2f, 0.8f)) / float(group));
            copy.foot = {place[0] + away * std::cos(turn), place[1] + away * Foreshortened * std::sin(turn)};
            const float size = float(dice.Below(Sizes)) / (Sizes - 1);
            copy.scale = scale[0] + (scale[1] - scale[0]) * size;
            copy.mirrored = dice.Below(2) == 0;
        }
    }
    std::stable_sort(layers.begin() + first, layers.end(),
                     [](const auto& a, const auto& b) { return a.foot[1] < b.foot[1]; });
}
