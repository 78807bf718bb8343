#include "tools/drive/player/diary.h"

#include <fmt/format.h>

#include <utility>

#include "data/store/dungeons.h"
#include "data/store/player.h"
#include "data/store/pvp.h"
#include "data/store/tower.h"
#include "engine/scene/world.h"

using DataHandler::PlayData;

namespace {

int DungeonLevels() {
    int levels = 0;
    for (int kind = int(eBattleType::GoldDungeon); kind <= int(eBattleType::RelicDungeon); ++kind)
        if (const cPlayerDungeonInfo* play = DataHandler::GetDungeonPlay(kind)) levels += play->lv;
    return levels;
}

}  // namespace

std::string StageName(int stage) {
    return fmt::format("{}-{}", stage / 100, stage % 100);
}

Diary::Diary()
    : begun_(Time::Real()),
      stage_(PlayData->curStage),
      dungeonLevels_(DungeonLevels()),
      floor_(DataHandler::tower.play->clearFloor),
      duels_(DataHandler::pvp.play->totalClear) {
    battles_ = Changes::Listen(Change::Battle, [this](int) { BattleChanged(); });
    stages_ = Changes::Listen(Change::StageMove, [this](int first) { StageMoved(first != 0); });
    levels_ = Changes::Listen(
        Change::LevelUp, [this](int level) { Write(Mood::Good, fmt::format("reaches level {}", level)); });
    dungeons_ = Changes::Listen(Change::Dungeons, [this](int) {
        if (std::exchange(dungeonLevels_, DungeonLevels()) < DungeonLevels())
            Write(Mood::Good, "wins a level of a dungeon");
    });
}

void Diary::StageMoved(bool firstWin) {
    const int fought = std::exchange(stage_, PlayData->curStage);
    if (stage_ < fought) return Write(Mood::Plain, "loses " + StageName(fought));
    Write(Mood::Good, "wins " + StageName(fought) + (firstWin ? "" : " again"));
}

// What the last one has brought is known by then.
void Diary::BattleChanged() {
    const int floor = DataHandler::tower.play->clearFloor, duels = DataHandler::pvp.play->totalClear;
    if (std::exchange(floor_, floor) < floor) Write(Mood::Good, "clears floor " + StageName(floor));
    if (std::exchange(duels_, duels) < duels) Write(Mood::Good, "wins a duel");
}

void Diary::Write(Mood mood, std::string text) {
    entries_.push_back({Now(), mood, std::move(text)});
}

double Diary::Now() const {
    return Time::Real() - begun_;
}

Diary::Stretch Diary::LongestWithoutGood() const {
    Stretch longest;
    double last = 0;
    const auto endAt = [&](double second) {
        if (second - last > longest.seconds) longest = {last, second - last};
        last = second;
    };
    for (const Entry& entry : entries_)
        if (entry.mood == Mood::Good) endAt(entry.second);
    endAt(Now());
    return longest;
}
