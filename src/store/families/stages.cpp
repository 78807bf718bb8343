/*
 * Answers lookups in the stage tables and moves the player's two marks in PlayData: clearStage,
 * the highest stage won, and curStage, the one being played. GetNextStage holds the rule for what
 * follows a stage, and both ClearStage and GetMaxStage build on it. It depends on the number of
 * areas, so the area table has to be loaded before progress is read or changed. The functions that
 * move curStage finish by reporting the change and marking the holdings as changed.
 */
#include "store/families/stages.h"

#include <algorithm>

#include "core/global.h"
#include "store/changes.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

constexpr int StagesInArea = 50;

int AreaOf(int stage) {
    return stage / 100;
}
int NumberOf(int stage) {
    return stage % 100;
}
// Drops the number, then adds one area and one stage: 310 gives 300 + 101 = 401.
int FirstOfNextArea(int stage) {
    return AreaOf(stage) * 100 + 101;
}

}  // namespace

void LoadAreaTable(std::vector<dArea> rows) {
    stages.areas = std::move(rows);
}

void LoadMonsterTable(std::vector<dMonster> rows) {
    ReplaceRows(stages.monsterRows, rows);
}

void LoadBackgroundTable(std::vector<dBg> rows) {
    ReplaceRows(stages.backgrounds, rows);
}

void LoadTrackTable(std::vector<dBgm> rows) {
    ReplaceRows(stages.tracks, rows);
}

const dArea& GetArea(int stage) {
    const int last = int(stages.areas.size()) - 1;
    // The table has no gaps between areas, unlike the ids: 203 becomes (2 - 1) * 50 + 3 - 1 = 52.
    // Ids up to 100 use row 0.
    const int index = stage <= 100 ? 0 : (AreaOf(stage) - 1) * StagesInArea + NumberOf(stage) - 1;
    return RowOf(stages.areas, index >= 0 && index <= last ? index : last, "area");
}

int GetAreaCount() {
    return int(stages.areas.size());
}

int GetReachedArea() {
    // With a stageMax of 10, 309 gives 3 and 310 gives 4. Once the last stage of all is won, the
    // result is one more than GetAreaCount().
    return AreaOf(PlayData->clearStage) + (NumberOf(PlayData->clearStage) >= Const->stageMax ? 1 : 0);
}

const dMonster& GetMonster(int id) {
    // Static, because the caller gets a reference that must outlive the call.
    static const dMonster none{.path = "null"};
    const dMonster* row = stages.monsterRows.Find(id);
    return row ? *row : none;
}

const dBg& GetBackground(int number) {
    return RowOrFirst(stages.backgrounds, number, "background");
}

bool HasTrack(int number) {
    return stages.tracks.Contains(number);
}

std::string GetTrackPath(int number) {
    const dBgm* row = stages.tracks.Find(number);
    return row ? row->path : "intro";
}

bool ClearStage(bool goToNext) {
    // Must be read before clearStage and curStage change below. Winning an earlier stage again
    // leaves clearStage alone.
    const bool isFirstWin = PlayData->clearStage < PlayData->curStage;
    if (isFirstWin) {
        PlayData->clearStage = PlayData->curStage;
        SetPassProgress(eCondition::StageClear, PlayData->clearStage);
    }
    const int area = AreaOf(PlayData->curStage);
    if (goToNext) PlayData->curStage = GetNextStage(PlayData->curStage);
    Changes::Report(Change::CurrentStage, isFirstWin);
    MarkHoldingsChanged();
    return AreaOf(PlayData->curStage) != area;
}

void FailStage() {
    PlayData->stageRepeat = true;
    int& stage = PlayData->curStage;
    // With a stageMax of 10, 305 goes back to 304 and 301 to 210. Stage 101 stays, as no area
    // comes before it.
    if (NumberOf(stage) > 1)
        stage--;
    else if (stage >= 200)
        stage = (AreaOf(stage) - 1) * 100 + Const->stageMax;
    Changes::Report(Change::CurrentStage);
    MarkHoldingsChanged();
}

void GoToStage(int area, int number) {
    // Area and number are capped separately, so that a number that is too high can't spill into
    // the next area's ids. Outside test mode, the highest unlocked stage is a further limit.
    const int destination = std::min(area, GetAreaCount()) * 100 + std::min(number, Const->stageMax);
    PlayData->curStage = Global::TestMode ? destination : std::min(destination, GetMaxStage());
    Changes::Report(Change::CurrentStage);
    MarkHoldingsChanged();
}

int GetNextStage(int stage) {
    if (NumberOf(stage) < Const->stageMax) return stage + 1;
    return AreaOf(stage) < GetAreaCount() ? FirstOfNextArea(stage) : stage;
}

int GetMaxStage() {
    return GetNextStage(std::max(PlayData->clearStage, 100));  // Before the first win this is stage 1-1.
}

bool IsStageUnlocked(int stage) {
    return GetMaxStage() >= stage;
}

bool IsStageCleared(int stage) {
    return PlayData->clearStage >= stage;
}

}  // namespace DataHandler
