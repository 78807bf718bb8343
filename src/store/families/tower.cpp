/*
 * Looks up the tower's areas and floors and keeps the player's tower state, which an empty
 * optional leaves as it was.
 */
#include "store/families/tower.h"

#include "store/rows.h"

namespace DataHandler {

void LoadTowerTable(std::vector<dTowerSys> rows) {
    tower.areas = std::move(rows);
}

void SetTowerState(std::optional<cTowerPlay> state) {
    if (state) tower.state = std::move(state);
}

int GetTowerFloorLast(int area) {
    // An index outside the table counts the floors of area 0. The highest valid floor index is one
    // less than this result.
    return int(GetTowerFloors(area).size());
}

const std::vector<dTowerFloor>& GetTowerFloors(int area) {
    return RowOf(tower.areas, RowAt(tower.areas, area) ? area : 0, "tower area").floors;
}

const dTowerFloor& GetTowerFloor(int area, int floor) {
    const auto& floors = GetTowerFloors(area);
    return RowOf(floors, RowAt(floors, floor) ? floor : 0, "tower floor");
}

}  // namespace DataHandler
