#pragma once

#include <cstdint>
#include <initializer_list>

// A set of values of an enumeration, used instead of several bool parameters: {HudItem::Menu, …}.
template <class E>
class EnumSet {
public:
    constexpr EnumSet() = default;
    constexpr EnumSet(std::initializer_list<E> values) {
        for (E value : values) bits_ |= Bit(value);
    }
    constexpr bool Has(E value) const { return bits_ & Bit(value); }
    constexpr EnumSet With(E value) const {
        EnumSet changed = *this;
        changed.bits_ |= Bit(value);
        return changed;
    }
    constexpr bool operator==(const EnumSet&) const = default;

private:
    static constexpr uint64_t Bit(E value) { return uint64_t{1} << unsigned(value); }
    uint64_t bits_ = 0;
};
