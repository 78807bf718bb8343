#pragma once

#include <vector>

#include "engine/base/ordered_map.h"

// These functions move rows into a master table of the store.

// Rows whose ids aren't in the list stay.
template <class Row>
void ReplaceRows(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    for (auto& row : rows) {
        const int id = row.id;
        table.Set(id, std::move(row));
    }
}

// Keeps the rows that the table already has, because in some tables they also hold what the player owns.
template <class Row>
void AddNewRows(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    for (auto& row : rows)
        if (!table.Contains(row.id)) {
            const int id = row.id;
            table.Set(id, std::move(row));
        }
}

// The key of each row is its number in the list, from 1. Rows with higher numbers stay.
template <class Row>
void ReplaceRowsByNumber(OrderedMap<int, Row>& table, std::vector<Row>& rows) {
    int number = 0;
    for (auto& row : rows) table.Set(++number, std::move(row));
}

// Keeps the table if the new list is empty.
template <class T>
void ReplaceUnlessEmpty(std::vector<T>& table, std::vector<T>& rows) {
    if (!rows.empty()) table = std::move(rows);
}
