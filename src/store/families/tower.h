#pragma once

#include <vector>

#include "data/records/tower.h"
#include "store/loaded.h"

// The tower. Areas and floors are indexes, from 0. The first one is returned for an index outside the table.
namespace DataHandler {

struct TowerState {
    std::vector<dTowerSys> areas;
    Loaded<cTowerPlay> state;
};
extern TowerState tower;

void LoadTowerTable(std::vector<dTowerSys> rows);
void SetTowerState(std::optional<cTowerPlay> state);
int GetTowerFloorLast(int area);  // Returns the number of floors.
const std::vector<dTowerFloor>& GetTowerFloors(int area);
const dTowerFloor& GetTowerFloor(int area, int floor);

}  // namespace DataHandler
