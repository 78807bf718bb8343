/*
 * Writes the story of a virtual player as entries stamped with his playing time. Listeners bring
 * in changes of stage, level and dungeons, while RecordField has to be called again and again to
 * find the rest by comparing the game's state with what the diary remembers. Both ways end in
 * Write, which appends, so the entries stand in order of time. Open takes a snapshot first, and
 * later changes are measured against it. The queries at the end read nothing but the entries and
 * the clock.
 */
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

constexpr int LastDayBackground = 100;  // The ids above it are backgrounds by night.

// Returns the next level to win in each dungeon. The robot lab counts on from one robot to the next.
std::map<eBattleType, int> NextDungeonLevels() {
    std::map<eBattleType, int> levels;
    // Walks the enum by number, both ends included. A dungeon without a state gets no entry in the
    // map.
    for (int kind = int(eBattleType::GoldDungeon); kind <= int(eBattleType::RelicDungeon); ++kind)
        if (const cPlayerDungeonInfo* state = DataHandler::GetDungeonState(eBattleType(kind)))
            levels[eBattleType(kind)] = state->lv;
    levels[eBattleType::RobotDungeon] = DataHandler::GetNextRobotDungeonLevel().level;
    return levels;
}

}  // namespace

// Stage 113 gives "1-13" and 205 gives "2-5", without a leading zero. Floors of the tower are
// numbered the same way.
std::string StageName(int stage) {
    return fmt::format("{}-{}", stage / 100, stage % 100);
}

int Diary::TotalDungeonLevels() {
    int sum = 0;
    for (const auto& [dungeon, level] : NextDungeonLevels()) sum += level;
    return sum;
}

void Diary::Open() {
    // Moves the start back by the time already played, so the clock goes on where Close() left it:
    // after 300 played seconds, Now() begins at 300. The time between Close() and Open() doesn't
    // count.
    startTime_ = Time::RealSeconds() - playedSeconds_;
    // The snapshot is taken anew at each opening, so progress that the player already has isn't
    // written as a win. The entries, the tally and the sights stay as they were.
    stage_ = PlayData->curStage;
    dungeonLevels_ = NextDungeonLevels();
    clearedFloor_ = DataHandler::tower.state->clearFloor;
    wonDuels_ = DataHandler::arena.state->totalClear;
    // The callbacks hold `this`, so the diary must stay where it is in memory while they listen.
    stageListener_ =
        Changes::Listen(Change::CurrentStage, [this](int firstWin) { OnStageChanged(firstWin != 0); });
    levelListener_ = Changes::Listen(
        Change::LevelUp, [this](int level) { Write(Mood::Good, fmt::format("reaches level {}", level)); });
    dungeonListener_ = Changes::Listen(Change::Dungeons, [this](int) { OnDungeonsChanged(); });
}

void Diary::Close() {
    playedSeconds_ = Now();
    for (ListenerGuard* listener : {&stageListener_, &levelListener_, &dungeonListener_}) listener->Stop();
}

void Diary::OnStageChanged(bool firstWin) {
    // From here on `stage_` is the new stage and `fought` the one that was just left.
    const int fought = std::exchange(stage_, PlayData->curStage);
    const bool lost = stage_ < fought;  // A defeat leads back to the stage before.
    // A jump past the next stage without a first win is a choice of the player, not the end of a
    // fight, and stays out of the tally. If 106 follows 105, going from 105 to 110 is such a jump,
    // while going to 106 or staying at 105 counts as a win of 105.
    if (!lost && !firstWin && stage_ > DataHandler::GetNextStage(fought))
        return Write(Mood::Plain, "goes to " + StageName(stage_));
    // The last argument tells whether the stage was new to him: a first win, or a fight on a stage
    // that still isn't cleared.
    tally_.AddStage(Now(), fought, !lost, firstWin || !DataHandler::IsStageCleared(fought));
    if (lost) {
        defeat_ = {Now(), StatTotals::Instance.BattlePower()};
        return Write(Mood::Defeat, "loses " + StageName(fought));
    }
    Write(firstWin ? Mood::NewStage : Mood::Good, "wins " + StageName(fought) + (firstWin ? "" : " again"));
}

void Diary::OnDungeonsChanged() {
    // The change doesn't tell which dungeon it concerns, so all are compared.
    for (const auto& [dungeon, level] : NextDungeonLevels()) {
        const int before = std::exchange(dungeonLevels_[dungeon], level);
        if (before >= level) continue;
        // `before` was the next level to win, hence it is the one won now: when 4 becomes 5, level
        // 4 is tallied.
        tally_.AddDungeonLevel(Now(), dungeon, before);
        Write(Mood::Good, "wins a level of a dungeon");
    }
}

// Several wins between two calls give a single entry for the tower and one for the arena.
void Diary::RecordScores() {
    const int floor = DataHandler::tower.state->clearFloor, duels = DataHandler::arena.state->totalClear;
    if (clearedFloor_ < floor) Write(Mood::Good, "clears floor " + StageName(floor));
    if (wonDuels_ < duels) Write(Mood::Good, "wins a duel");
    clearedFloor_ = floor;
    wonDuels_ = duels;
}

void Diary::RecordSight(const std::string& what) {
    // The text itself is the key: things described by the same words are one sight.
    if (seen_.insert(what).second) Write(Mood::Sight, "sees " + what);
}

void Diary::RecordTraining() {
    const auto record = [this](const OrderedMap<int, dCharStat>& stats, bool (*isOpen)(const dCharStat&)) {
        // Only stats with a condition to unlock them can become sights; the others are passed
        // over.
        for (const auto& [id, stat] : stats)
            if (stat.condValue > 0 && isOpen(stat))
                RecordSight("the training of " + FormatString::TextEffectTitle(stat.abilityType));
    };
    record(DataHandler::charStats.goldStats, DataHandler::IsGoldStatUnlocked);
    record(DataHandler::charStats.pointStats, DataHandler::IsPointStatUnlocked);
}

void Diary::RecordCollection() {
    // The kind is part of the text, so pet 3 and skill 3 are two sights.
    const auto record = [this](const char* kind, const auto& rows) {
        for (const auto& [id, row] : rows)
            if (row.have) RecordSight(fmt::format("the {} {}", kind, id));
    };
    record("pet", DataHandler::pets.rows);
    record("skill", DataHandler::skills.actives);
    record("passive skill", DataHandler::skills.passives);
    record("weapon", DataHandler::weapons.rows);
    record("outfit", DataHandler::wardrobe.outfits.rows);
    record("weapon skin", DataHandler::wardrobe.weaponSkins.rows);
    record("treasure", DataHandler::treasures.rows);
    record("robot", DataHandler::robots.states);
    record("icon", DataHandler::profile.icons);
    // Armor is told apart by rarity alone, so a second piece of the same rarity adds nothing.
    for (const auto& [id, piece] : DataHandler::armors.pieces)
        RecordSight(fmt::format("the armor of rarity {}", piece.rarity));
}

void Diary::RecordField() {
    RecordScores();
    RecordTraining();
    RecordCollection();
    tally_.ObserveDuel(Now());
    const Battle& battle = BattleManager::CurrentBattle();
    const int background = battle.background.ShownId();
    RecordSight("the place " + DataHandler::GetBackground(background).path +
                (background > LastDayBackground ? " by night" : ""));
    const SlotSet& shown = battle.combat.field.shown;
    // A negative slot ends the loop. The rank comes from the slot, so a monster seen both as
    // common and as elite gives two sights.
    for (int i = shown.Next(0, Battlefield::MonsterSlots); i >= 0;
         i = shown.Next(i + 1, Battlefield::MonsterSlots)) {
        const Rank rank = Battlefield::MonsterRankAt(i);
        RecordSight((rank == Rank::Common  ? "the monster "
                     : rank == Rank::Elite ? "the elite "
                                           : "the boss ") +
                    battle.monsters.SpawnOrderOf(i).row.path);
    }
}

void Diary::Write(Mood mood, std::string text) {
    entries_.push_back({Now(), mood, std::move(text)});
}

double Diary::Now() const {
    return Time::RealSeconds() - startTime_;
}

Diary::Interval Diary::LongestInterval(Mood first, Mood last, double from, double to) const {
    // Example: from 0 to 100 with matching entries at 30 and 80, the gaps are 30, 50 and 20
    // seconds, and the result starts at 30 and lasts 50. Of equal gaps the first one wins. This
    // needs the entries in order of time.
    Interval longest{from};
    const auto endAt = [&](double second) {
        if (second - from > longest.seconds) longest = {from, second - from};
        from = second;
    };
    for (const Entry& entry : entries_)
        if (entry.mood >= first && entry.mood <= last && entry.second > from && entry.second < to)
            endAt(entry.second);
    // Closes the gap after the last matching entry, which would otherwise be missed.
    endAt(to);
    return longest;
}

int Diary::Count(Mood mood, double from, double to) const {
    return int(std::ranges::count_if(entries_, [&](const Entry& entry) {
        // `from` is included and `to` is not, so adjoining intervals count no entry twice.
        return entry.mood == mood && entry.second >= from && entry.second < to;
    }));
}
