#pragma once

#include <vector>

#include "data/records/tower.h"

// The numbers of the tower's floors in answers and saves: area x 100 + floor. Both count from 1.
namespace TowerFloors {

constexpr int FloorNumber(int area, int floor) {
    return area * 100 + floor;
}

struct NextFloor {
    int area = 1, floor = 1;
    const dTowerFloor* row = nullptr;  // Null after the last floor of the last area.
    int FloorNumber() const { return TowerFloors::FloorNumber(area, floor); }
};
// Returns the next floor to fight on. `cleared` is the number of the highest cleared floor, or 0.
NextFloor FindNextFloor(const std::vector<dTowerSys>& areas, int cleared);

}  // namespace TowerFloors
