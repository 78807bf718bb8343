/*
 * Produces repeatable random numbers from a seed, and ids that don't depend on it. Int, Float and
 * InUnitCircle all draw from Next, so each call that draws changes what later calls return.
 */
#include "engine/base/random.h"

#include <fmt/format.h>

#include <bit>
#include <random>

// The four words come from four different inputs of a reversible mix, so at most one of them is 0.
// That matters because a state of only zeros would yield 0 forever.
void Random::Seed(uint64_t seed) {
    // Mixes the seed (SplitMix64), so that similar seeds give different numbers.
    for (auto& word : state_) {
        seed += 0x9e3779b97f4a7c15;
        uint64_t mixed = (seed ^ (seed >> 30)) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
        word = mixed ^ (mixed >> 31);
    }
}

uint64_t Random::Next() {  // xoshiro256**
    const uint64_t result = std::rotl(state_[1] * 5, 7) * 9;
    const uint64_t shifted = state_[1] << 17;
    state_[2] ^= state_[0];
    state_[3] ^= state_[1];
    state_[1] ^= state_[2];
    state_[0] ^= state_[3];
    state_[2] ^= shifted;
    state_[3] = std::rotl(state_[3], 45);
    return result;
}

int Random::Int(int low, int high) {
    return high <= low ? low : IntInclusive(low, high - 1);
}

// Scales 32 random bits by `count` and takes the upper half of the product. For 1 to 6, count is 6
// and excess is 4, so products whose lower half is 0 to 3 are drawn again. A range with a single
// value draws nothing.
int Random::IntInclusive(int low, int high) {
    if (high <= low) return low;
    const uint64_t count = uint64_t(int64_t{high} - low) + 1;
    // Without these repetitions some results would be slightly more likely than others.
    const uint64_t excess = (uint64_t{1} << 32) % count;
    uint64_t product;
    do {
        product = (Next() >> 32) * count;
    } while ((product & 0xffffffff) < excess);
    return int(low + int64_t(product >> 32));
}

// Dividing 24 random bits by their largest value makes both ends reachable.
float Random::Float(float low, float high) {
    constexpr double steps = (1 << 24) - 1;
    const double fraction = double(Next() >> 40) / steps;
    return float(low * (1 - fraction) + high * fraction);
}

void Random::InUnitCircle(float& x, float& y) {
    do {
        x = Float(-1, 1);
        y = Float(-1, 1);
    } while (x * x + y * y > 1);
}

Random& GameRandom() {
    static Random random;
    return random;
}

std::string MakeUniqueId() {
    std::random_device device;
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", device(), device(), device(), device());
}
