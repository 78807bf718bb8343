#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/stages.h"

// The stages with their scenery and monsters, and how far the player has come. A stage id is area x 100 +
// number.
namespace DataHandler {

struct StageState {
    std::vector<dArea> Areas;  // fifty rows an area
    OrderedMap<int, dMonster> monsterRows;
    OrderedMap<int, dBg> backgrounds;
    OrderedMap<int, dBgm> tracks;
};
extern StageState stages;

inline auto& Areas = stages.Areas;

void LoadAreas(std::vector<dArea> datas);
void LoadMonsters(std::vector<dMonster> rows);
void LoadBgs(std::vector<dBg> rows);
void LoadBgms(std::vector<dBgm> rows);

const dArea& GetArea(int iareastage);  // the last row beyond the table
int GetReachedArea();
std::string GetMonsterPath(int idx);
int GetMonsterSpeed(int idx);
int GetMonsterGroup(int idx);
std::optional<MonsterOption> GetMonsterStat(int idx);
const dBg& GetBg(int idx);
bool HasBgm(int idx);
std::string GetBgmPath(int idx);

bool ClearStage(bool bgonext);  // true when it moved on into the next area
void FailStage();
void GoToStage(int iarea, int istage);
int GetMaxStage();
bool IsStageOpen(int iareastage);
bool IsClearStage(int iareastage);  // opens features throughout the game

}  // namespace DataHandler
