/*
 * Merges goods by type and id, so a list built only with Add has one entry for each such pair.
 */
#include "data/rules/merged_goods.h"

#include <algorithm>

void MergedGoods::Add(std::vector<nGoods>& list, const nGoods& goods) {
    const auto same = std::ranges::find_if(list, [&goods](const nGoods& listed) {
        return listed.propertyType == goods.propertyType && listed.propertyId == goods.propertyId;
    });
    if (same == list.end())
        list.push_back(goods);
    else
        same->propertyCount += goods.propertyCount;
}
