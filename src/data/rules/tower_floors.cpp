/*
 * Finds the floor that follows the highest cleared one, and its table row if there is one.
 */
#include "data/rules/tower_floors.h"

#include <span>

TowerFloors::NextFloor TowerFloors::FindNextFloor(const std::vector<dTowerSys>& areas, int cleared) {
    const auto floorsOf = [&areas](int area) -> std::span<const dTowerFloor> {
        if (area < 1 || area > std::ssize(areas)) return {};
        return areas[area - 1].floors;
    };
    NextFloor next;
    if (cleared > 0) next = {cleared / 100, cleared % 100 + 1};
    // After the last floor comes the next area: with 10 floors in area 1, 110 gives floor 11,
    // which becomes area 2, floor 1.
    if (cleared > 0 && next.floor > std::ssize(floorsOf(next.area))) next = {next.area + 1, 1};
    const auto floors = floorsOf(next.area);
    if (next.floor <= std::ssize(floors)) next.row = &floors[next.floor - 1];
    return next;
}
