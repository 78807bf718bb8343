#pragma once

#include <vector>

#include "engine/base/ordered_map.h"

// How loaders take the rows of a table.

template <class Row>
void ReplaceRows(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    for (auto& row : rows) {
        const int id = row.id;
        table.Set(id, std::move(row));
    }
}

// Rows that are there stay: they carry what the player holds.
template <class Row>
void AddNewRows(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    for (auto& row : rows)
        if (!table.Contains(row.id)) {
            const int id = row.id;
            table.Set(id, std::move(row));
        }
}

// Rows whose key is their place, from 1.
template <class Row>
void ReplaceRowsByPlace(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    int place = 0;
    for (auto& row : rows) table.Set(++place, std::move(row));
}

// An empty list leaves the table that is there.
template <class T>
void KeepFilled(std::vector<T>& table, std::vector<T>& rows) {
    if (!rows.empty()) table = std::move(rows);
}
