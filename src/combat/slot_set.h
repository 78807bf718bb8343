#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>

// A set of slots on the field, which are visited in ascending order.
class SlotSet {
public:
    static constexpr int Size = 256;

    bool Has(int slot) const { return words_[WordIndex(slot)] >> (slot & 63) & 1; }
    void Set(int slot, bool contained) {
        const uint64_t bit = uint64_t{1} << (slot & 63);
        uint64_t& word = words_[WordIndex(slot)];
        word = contained ? word | bit : word & ~bit;
    }
    // Returns the first contained slot from `slot` to before `end`, or -1.
    int Next(int slot, int end = Size) const {
        for (size_t word = WordIndex(slot); slot < end; slot = int(++word) * 64)
            if (const uint64_t remaining = words_[word] >> (slot & 63)) {
                slot += std::countr_zero(remaining);
                return slot < end ? slot : -1;
            }
        return -1;
    }

private:
    static constexpr size_t WordIndex(int slot) { return size_t(slot) >> 6; }
    std::array<uint64_t, Size / 64> words_{};
};
