#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>

// Some of the field's places, walked in their order.
class SlotSet {
public:
    static constexpr int Size = 256;

    bool Has(int slot) const { return words_[Word(slot)] >> (slot & 63) & 1; }
    void Set(int slot, bool in) {
        const uint64_t bit = uint64_t{1} << (slot & 63);
        uint64_t& word = words_[Word(slot)];
        word = in ? word | bit : word & ~bit;
    }
    // The first one from `slot` on that lies before `end`, or -1.
    int Next(int slot, int end = Size) const {
        for (size_t word = Word(slot); slot < end; slot = int(++word) * 64)
            if (const uint64_t rest = words_[word] >> (slot & 63)) {
                slot += std::countr_zero(rest);
                return slot < end ? slot : -1;
            }
        return -1;
    }

private:
    static constexpr size_t Word(int slot) { return size_t(slot) >> 6; }
    std::array<uint64_t, Size / 64> words_{};
};
