#pragma once

#include <vector>

#include "data/records/tower.h"
#include "store/loaded.h"

// The tower. An area or floor outside the table is read as the first one.
namespace DataHandler {

struct TowerState {
    std::vector<dTowerSys> areas;
    Loaded<cTowerPlay> play;
};
extern TowerState tower;

void LoadTower(std::vector<dTowerSys> rows);
void LoadTowerPlay(std::optional<cTowerPlay> play);
int GetTowerFloorLast(int area);  // number of floors
const std::vector<dTowerFloor>& GetTowerFloors(int area);
const dTowerFloor& GetTowerFloor(int area, int floor);

}  // namespace DataHandler
