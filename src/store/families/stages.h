#pragma once

#include <string>
#include <vector>

#include "data/records/stages.h"

// The stages with their backgrounds, music and monsters, and the player's progress through them. A stage's id
// is area x 100 + number: 310 is stage 3-10.
namespace DataHandler {

struct StageState {
    std::vector<dArea> areas;  // The rows of the first stages, fifty for each area.
    OrderedMap<int, dMonster> monsterRows;
    OrderedMap<int, dBg> backgrounds;
    OrderedMap<int, dBgm> tracks;
};
extern StageState stages;

void LoadAreaTable(std::vector<dArea> rows);
void LoadMonsterTable(std::vector<dMonster> rows);
void LoadBackgroundTable(std::vector<dBg> rows);
void LoadTrackTable(std::vector<dBgm> rows);

const dArea& GetArea(int stage);  // Returns the last row for a higher stage.
// Returns the number of the last area, which is the table's number of rows. So there are fifty times as many
// stages as rows, and those after the table's end use its last row.
int GetAreaCount();
int GetReachedArea();                // Returns the first incomplete area, or 0 before the first win.
const dMonster& GetMonster(int id);  // Returns an empty row if the id is unknown.
const dBg& GetBackground(int number);
bool HasTrack(int number);
std::string GetTrackPath(int number);

// Stores that the current stage was won. Returns true if the player has moved on to another area.
bool ClearStage(bool goToNext);
void FailStage();  // Moves the player back by one stage, if there is one, where he stays after a win.
void GoToStage(int area, int number);
int GetNextStage(int stage);  // Returns the same stage if it is the last one.
int GetMaxStage();            // Returns the highest unlocked stage.
bool IsStageUnlocked(int stage);
bool IsStageCleared(int stage);

}  // namespace DataHandler
