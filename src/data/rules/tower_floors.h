#pragma once

#include <vector>

#include "data/records/tower.h"

// The tower's floors as they travel and are stored: area x 100 + floor, both from 1.
namespace TowerFloors {

constexpr int Number(int area, int floor) {
    return area * 100 + floor;
}

struct Next {
    int area = 1, floor = 1;
    const dTowerFloor* row = nullptr;  // none once the last floor of the last area is cleared
    int Number() const { return TowerFloors::Number(area, floor); }
};
// The floor that can be fought now. `cleared` is the highest one that was cleared, or 0.
Next After(const std::vector<dTowerSys>& areas, int cleared);

}  // namespace TowerFloors
