/*
 * Keeps each row in its own heap block, with a vector of owning pointers for the order and a hash
 * table of plain pointers for lookups by key. Set and operator[] look a key up first and reach Add
 * only if it is missing. Both containers must hold the same rows, so Add, Erase and Clear change
 * them together, while Sort moves only the vector's pointers.
 */
#pragma once

#include <algorithm>
#include <initializer_list>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that keeps the order in which keys were added, until Sort changes it. Rows keep their address until
// they are erased, so pointers to them stay valid while others are added.
template <class K, class V>
class OrderedMap {
public:
    using value_type = std::pair<const K, V>;

    OrderedMap() = default;
    // A repeated key keeps its first place but gets its last value: {1,a}, {2,b}, {1,c} becomes
    // {1,c}, {2,b}.
    OrderedMap(std::initializer_list<std::pair<K, V>> rows) {
        for (auto& row : rows) Set(row.first, row.second);
    }
    OrderedMap(const OrderedMap& other) { *this = other; }
    OrderedMap(OrderedMap&&) noexcept = default;
    OrderedMap& operator=(const OrderedMap& other) {
        // Without this check, Clear would also empty the source.
        if (this == &other) return *this;
        Clear();
        for (auto& row : other) Set(row.first, row.second);
        return *this;
    }
    OrderedMap& operator=(OrderedMap&&) noexcept = default;

    V* Find(const K& key) {
        auto found = rowsByKey_.find(key);
        return found == rowsByKey_.end() ? nullptr : &found->second->second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const K& key) const { return rowsByKey_.count(key) != 0; }

    // Returns the value of the key. Adds a default value if the key is missing.
    V& operator[](const K& key) {
        if (V* found = Find(key)) return *found;
        return Add(key, V());
    }
    V& Set(const K& key, V value) {
        if (V* found = Find(key)) {
            *found = std::move(value);
            return *found;
        }
        return Add(key, std::move(value));
    }
    // Looks through the whole vector, so the time grows with the number of rows. The later rows
    // move down by one index.
    bool Erase(const K& key) {
        auto found = rowsByKey_.find(key);
        if (found == rowsByKey_.end()) return false;
        std::erase_if(rows_, [&](auto& row) { return row.get() == found->second; });
        rowsByKey_.erase(found);
        return true;
    }
    void Clear() {
        rows_.clear();
        rowsByKey_.clear();
    }
    int Size() const { return int(rows_.size()); }
    bool IsEmpty() const { return rows_.empty(); }

    // Returns the row at an index in the map's order.
    value_type& At(int index) { return *rows_[index]; }
    const value_type& At(int index) const { return *rows_[index]; }

    // `less` gets whole rows, so it can compare keys or values. Rows that compare equal keep their
    // order.
    template <class Less>
    void Sort(Less less) {
        std::stable_sort(rows_.begin(), rows_.end(), [&](auto& a, auto& b) { return less(*a, *b); });
    }

    // Wraps an iterator of the vector, so adding or erasing rows during a loop can invalidate it,
    // even though the rows themselves stay in place.
    template <class Row, class It>
    struct Iterator {
        It it;
        Row& operator*() const { return **it; }
        Row* operator->() const { return it->get(); }
        Iterator& operator++() {
            ++it;
            return *this;
        }
        bool operator==(const Iterator&) const = default;
    };
    auto begin() { return Iterator<value_type, decltype(rows_.begin())>{rows_.begin()}; }
    auto end() { return Iterator<value_type, decltype(rows_.begin())>{rows_.end()}; }
    auto begin() const { return Iterator<const value_type, decltype(rows_.begin())>{rows_.begin()}; }
    auto end() const { return Iterator<const value_type, decltype(rows_.begin())>{rows_.end()}; }

private:
    // The key must not be in the map yet. Otherwise the vector would get a second row that the
    // table doesn't refer to.
    V& Add(const K& key, V value) {
        value_type* row = rows_.emplace_back(std::make_unique<value_type>(key, std::move(value))).get();
        rowsByKey_.emplace(key, row);
        return row->second;
    }

    std::vector<std::unique_ptr<value_type>> rows_;
    std::unordered_map<K, value_type*> rowsByKey_;
};
