#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <vector>

#include "engine/base/ordered_map.h"

// Lookups in master tables. A missing row never stops the game: RowOf logs it once and returns an empty row.
// `rowKind` names what a row stands for, such as "robot".
void LogMissingRow(const char* rowKind, long long key, const char* keyName = "id");

// Limits a count to the range of 32 bits.
constexpr int ClampToInt(int64_t value) {
    return int(std::clamp<int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
constexpr void AddClamped(int& count, int64_t added) {
    count = ClampToInt(count + added);
}

// Returns the row of an id that the table should have.
template <class K, class V>
const V& RowOf(const OrderedMap<K, V>& table, K id, const char* rowKind) {
    if (const V* row = table.Find(id)) return *row;
    LogMissingRow(rowKind, static_cast<long long>(id));
    static const V none{};
    return none;
}
template <class T>
const T& RowOf(const std::vector<T>& table, int index, const char* rowKind) {
    if (index >= 0 && index < int(table.size())) return table[index];
    LogMissingRow(rowKind, index, "index");
    static const T none{};
    return none;
}

// Returns the row of an id, or that of the id 1 if the table lacks it.
template <class V>
const V& RowOrFirst(const OrderedMap<int, V>& table, int id, const char* rowKind) {
    const V* row = table.Find(id);
    return row ? *row : RowOf(table, 1, rowKind);
}

// Returns the row at an index, or null outside the list.
template <class T>
const T* RowAt(const std::vector<T>& list, int index) {
    return index >= 0 && index < int(list.size()) ? &list[index] : nullptr;
}

template <class Table, class Match>
int CountIf(const Table& table, Match match) {
    int count = 0;
    for (auto& row : table) count += match(row) ? 1 : 0;
    return count;
}

// Returns the index of the last row that starts at or below `value`, or -1. The rows are sorted by their
// start.
template <class T>
int FindBand(const std::vector<T>& table, int value, int T::* start) {
    auto next = std::upper_bound(table.begin(), table.end(), value,
                                 [&](int v, const T& row) { return v < row.*start; });
    return int(next - table.begin()) - 1;
}

// Sets a slot of a preset. Presets and slots that don't exist are ignored.
template <class T, size_t Slots, size_t Count>
void SetPresetSlot(std::array<std::array<T, Slots>, Count>& presets, int preset, int slot, T value) {
    if (size_t(preset) < Count && size_t(slot) < Slots) presets[preset][slot] = value;
}
// Returns a preset by its index, or one of empty slots if it doesn't exist.
template <size_t Slots, size_t Count>
std::array<int, Slots> PresetOf(const std::array<std::array<int, Slots>, Count>& presets, int preset) {
    if (size_t(preset) < Count) return presets[preset];
    std::array<int, Slots> empty;
    empty.fill(-1);
    return empty;
}
