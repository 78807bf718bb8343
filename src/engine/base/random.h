#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// A random number generator. The same seed gives the same numbers on every machine.
class Random {
public:
    explicit Random(uint64_t seed = 1) { Seed(seed); }
    void Seed(uint64_t seed);

    uint64_t Next();
    int Int(int low, int high);           // low <= result < high. Returns low if the range is empty.
    int IntInclusive(int low, int high);  // low <= result <= high.
    float Float(float low, float high);   // low <= result <= high.
    bool Chance(int millionths) { return Int(0, 1'000'000) < millionths; }
    void InUnitCircle(float& x, float& y);  // Sets a random point inside the circle with radius 1.
    template <class T>
    const T& Pick(const std::vector<T>& items) {
        return items[Int(0, int(items.size()))];
    }

private:
    uint64_t state_[4];
};

// The game's own generator. GameLoop::Open seeds it with GameSettings::seed, or at random if that is 0.
Random& GameRandom();

// Returns 32 hexadecimal digits that nobody can guess and no seed repeats, for ids and keys.
std::string MakeUniqueId();
