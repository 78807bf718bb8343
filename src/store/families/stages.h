#pragma once

#include <string>
#include <vector>

#include "data/records/stages.h"

// The stages with their scenery and monsters, and how far the player has come. A stage id is area x 100 +
// number.
namespace DataHandler {

struct StageState {
    std::vector<dArea> areas;  // fifty rows an area
    OrderedMap<int, dMonster> monsterRows;
    OrderedMap<int, dBg> backgrounds;
    OrderedMap<int, dBgm> tracks;
};
extern StageState stages;

void LoadAreas(std::vector<dArea> rows);
void LoadMonsters(std::vector<dMonster> rows);
void LoadBackgrounds(std::vector<dBg> rows);
void LoadTracks(std::vector<dBgm> rows);

const dArea& GetArea(int stage);  // the last row for a stage beyond the table
int GetReachedArea();
const dMonster& GetMonster(int id);  // an empty row for one that the table lacks
const dBg& GetBackground(int number);
bool HasTrack(int number);
std::string GetTrackPath(int number);

bool ClearStage(bool moveOn);  // returns true if it moved on to the next area
void FailStage();
void GoToStage(int area, int number);
int GetStageAfter(int stage);  // after the last stage: the same one
int GetMaxStage();
bool IsStageOpen(int stage);
bool IsStageCleared(int stage);  // opens features throughout the game

}  // namespace DataHandler
