#include "tools/drive/player/diary.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "engine/scene/world.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/char_stats.h"
#include "store/families/dungeons.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/profile.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"

using DataHandler::PlayData;

namespace {

constexpr int LastByDay = 100;  // of the places' ids

// Those of the robots are counted over all of them.
std::map<eBattleType, int> LevelsOfDungeons() {
    std::map<eBattleType, int> levels;
    for (int kind = int(eBattleType::GoldDungeon); kind <= int(eBattleType::RelicDungeon); ++kind)
        if (const cPlayerDungeonInfo* play = DataHandler::GetDungeonState(kind))
            levels[eBattleType(kind)] = play->lv;
    levels[eBattleType::RobotDungeon] = DataHandler::GetNextRobotTrial().level;
    return levels;
}

}  // namespace

std::string StageName(int stage) {
    return fmt::format("{}-{}", stage / 100, stage % 100);
}

int Diary::DungeonLevels() {
    int all = 0;
    for (const auto& [dungeon, level] : LevelsOfDungeons()) all += level;
    return all;
}

void Diary::Open() {
    begun_ = Time::RealSeconds() - played_;
    stage_ = PlayData->curStage;
    dungeonLevels_ = LevelsOfDungeons();
    floor_ = DataHandler::tower.state->clearFloor;
    duels_ = DataHandler::arena.state->totalClear;
    stages_ = Changes::Listen(Change::CurrentStage, [this](int first) { StageMoved(first != 0); });
    levels_ = Changes::Listen(
        Change::LevelUp, [this](int level) { Write(Mood::Good, fmt::format("reaches level {}", level)); });
    dungeons_ = Changes::Listen(Change::Dungeons, [this](int) { DungeonsMoved(); });
}

void Diary::Close() {
    played_ = Now();
    for (ListenerGuard* ear : {&stages_, &levels_, &dungeons_}) ear->Stop();
}

void Diary::StageMoved(bool firstWin) {
    const int fought = std::exchange(stage_, PlayData->curStage);
    const bool lost = stage_ < fought;
    if (!lost && !firstWin && stage_ > DataHandler::GetNextStage(fought))
        return Write(Mood::Plain, "goes to " + StageName(stage_));
    tally_.AddStage(Now(), fought, !lost, firstWin || !DataHandler::IsStageCleared(fought));
    if (lost) {
        defeat_ = {Now(), StatTotals::Instance.BattlePower()};
        return Write(Mood::Defeat, "loses " + StageName(fought));
    }
    Write(firstWin ? Mood::NewStage : Mood::Good, "wins " + StageName(fought) + (firstWin ? "" : " again"));
}

void Diary::DungeonsMoved() {
    for (const auto& [dungeon, level] : LevelsOfDungeons()) {
        const int before = std::exchange(dungeonLevels_[dungeon], level);
        if (before >= level) continue;
        tally_.AddDungeonLevel(Now(), dungeon, before);
        Write(Mood::Good, "wins a level of a dungeon");
    }
}

void Diary::LookAtScores() {
    const int floor = DataHandler::tower.state->clearFloor, duels = DataHandler::arena.state->totalClear;
    if (floor_ < floor) Write(Mood::Good, "clears floor " + StageName(floor));
    if (duels_ < duels) Write(Mood::Good, "wins a duel");
    floor_ = floor;
    duels_ = duels;
}

void Diary::See(const std::string& what) {
    if (seen_.insert(what).second) Write(Mood::Sight, "sees " + what);
}

void Diary::LookAtTraining() {
    const auto look = [this](const OrderedMap<int, dCharStat>& lines, bool (*isOpen)(const dCharStat&)) {
        for (const auto& [id, line] : lines)
            if (line.condValue > 0 && isOpen(line))
                See("the training of " + FormatString::TextEffectTitle(line.abilityType));
    };
    look(DataHandler::charStats.goldStats, DataHandler::IsGoldStatUnlocked);
    look(DataHandler::charStats.pointStats, DataHandler::IsPointStatUnlocked);
}

void Diary::LookAtCollection() {
    const auto look = [this](const char* kind, const auto& rows) {
        for (const auto& [id, row] : rows)
            if (row.have) See(fmt::format("the {} {}", kind, id));
    };
    look("pet", DataHandler::pets.rows);
    look("skill", DataHandler::skills.actives);
    look("passive skill", DataHandler::skills.passives);
    look("weapon", DataHandler::weapons.rows);
    look("outfit", DataHandler::wardrobe.outfits.rows);
    look("weapon skin", DataHandler::wardrobe.weaponSkins.rows);
    look("treasure", DataHandler::treasures.rows);
    look("robot", DataHandler::robots.states);
    look("icon", DataHandler::profile.icons);
    for (const auto& [id, piece] : DataHandler::armors.pieces)
        See(fmt::format("the armor of rarity {}", piece.rarity));
}

void Diary::LookAtField() {
    LookAtScores();
    LookAtTraining();
    LookAtCollection();
    tally_.LookAtDuel(Now());
    const Battle& battle = BattleManager::CurrentBattle();
    const int place = battle.background.ShownId();
    See("the place " + DataHandler::GetBackground(place).path + (place > LastByDay ? " by night" : ""));
    const SlotSet& shown = battle.combat.field.shown;
    for (int i = shown.Next(0, Battlefield::MonsterSlots); i >= 0;
         i = shown.Next(i + 1, Battlefield::MonsterSlots)) {
        const Rank rank = Battlefield::RankAt(i);
        See((rank == Rank::Normal  ? "the monster "
             : rank == Rank::Elite ? "the elite "
                                   : "the boss ") +
            battle.monsters.OrderOf(i).row.path);
    }
}

void Diary::Write(Mood mood, std::string text) {
    entries_.push_back({Now(), mood, std::move(text)});
}

double Diary::Now() const {
    return Time::RealSeconds() - begun_;
}

Diary::Stretch Diary::Longest(Mood first, Mood last, double from, double to) const {
    Stretch longest{from};
    const auto endAt = [&](double second) {
        if (second - from > longest.seconds) longest = {from, second - from};
        from = second;
    };
    for (const Entry& entry : entries_)
        if (entry.mood >= first && entry.mood <= last && entry.second > from && entry.second < to)
            endAt(entry.second);
    endAt(to);
    return longest;
}

int Diary::Count(Mood mood, double from, double to) const {
    return int(std::ranges::count_if(entries_, [&](const Entry& entry) {
        return entry.mood == mood && entry.second >= from && entry.second < to;
    }));
}
