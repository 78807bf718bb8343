/*
 * Builds 20 mine levels, from 5 bolts per minute to 100.
 */
#include "data/records/robots.h"

std::vector<dSysMine> dSysMine::Localdatas() {
    std::vector<dSysMine> rows;
    for (int i = 0; i < 20; i++) rows.push_back({i + 1, 5 * i + 5});
    return rows;
}
