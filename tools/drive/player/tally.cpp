#include "tools/drive/player/tally.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/spawn/dungeon_waves.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/arcade.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/pvp.h"
#include "store/families/stages.h"
#include "tools/drive/player/diary.h"

using DataHandler::PlayData;

namespace {

double OfHisOwn(const BigInt& power) {
    return power.ToDouble() / StatTotals::Instance.BattlePower().ToDouble();
}

std::map<int, int> DungeonLevels() {
    std::map<int, int> levels;
    for (int kind = int(eBattleType::GoldDungeon); kind <= int(eBattleType::RelicDungeon); ++kind)
        if (const cPlayerDungeonInfo* play = DataHandler::GetDungeonPlay(kind)) levels[kind] = play->lv;
    levels[int(eBattleType::RobotDungeon)] = DataHandler::GetNextRobotTrial().level;  // over all robots
    return levels;
}

// Returns how many times as many points the nearest one has, above and below him.
std::string TellNeighbours() {
    const auto& arcade = DataHandler::arcade;
    const BigInt own = arcade.play->seasonPoint;
    if (own.Sign() <= 0 || arcade.ranks.empty()) return "nobody to compare";
    double above = 0, below = 0;
    for (const dRankB& row : arcade.ranks) {
        if (row.userCode == PlayData->userCode) continue;
        const double share = row.playPoint.ToDouble() / own.ToDouble();
        if (share >= 1)
            above = above == 0 ? share : std::min(above, share);
        else
            below = std::max(below, share);
    }
    return fmt::format("rank {}, next above {:.2f}, next below {:.2f} times as many points",
                       arcade.ownRank->rank, above, below);
}

}  // namespace

void Tally::Range::Add(double value) {
    least = most == 0 ? value : std::min(least, value);
    most = std::max(most, value);
}

std::string Tally::Range::Tell() const {
    return fmt::format("{:.2f} to {:.2f}", least, most);
}

void Tally::Open() {
    stage_ = PlayData->curStage;
    levels_ = DungeonLevels();
    duelsFought_ = DataHandler::pvp.play->totalTry;
    duelsWon_ = DataHandler::pvp.play->totalClear;
    moves_ = Changes::Listen(Change::StageMove, [this](int first) { StageMoved(first != 0); });
    dungeonMoves_ = Changes::Listen(Change::Dungeons, [this](int) { DungeonsMoved(); });
}

void Tally::Close() {
    moves_.Stop();
    dungeonMoves_.Stop();
}

void Tally::StageMoved(bool firstWin) {
    const int fought = std::exchange(stage_, PlayData->curStage);
    const bool lost = stage_ < fought;
    if (!lost && !firstWin && stage_ > DataHandler::GetStageAfter(fought)) return;  // chosen in the list
    const BigInt suggested = DataHandler::PowerForStage(DataHandler::GetArea(fought));
    stages_.push_back({diary_.Now(), !lost, firstWin || (lost && !DataHandler::IsStageCleared(fought)),
                       OfHisOwn(suggested)});
}

void Tally::DungeonsMoved() {
    for (const auto& [kind, level] : DungeonLevels())
        if (const int before = std::exchange(levels_[kind], level); before < level)
            if (const BigInt power = SuggestedPower(eBattleType(kind), before); power.Sign() > 0)
                dungeons_.push_back({diary_.Now(), kind, before, OfHisOwn(power)});
}

void Tally::Look() {
    const bool fighting = BattleManager::Type() == eBattleType::Pvp && BattleManager::Field().flow.Fighting();
    if (fighting && duelBegan_ < 0) duelBegan_ = diary_.Now();
    if (!fighting && duelBegan_ >= 0)
        duels_.push_back({diary_.Now(), diary_.Now() - std::exchange(duelBegan_, -1), false});
    // The outcome is known once the server has judged it.
    if (const int fought = DataHandler::pvp.play->totalTry; std::exchange(duelsFought_, fought) < fought) {
        const int won = DataHandler::pvp.play->totalClear;
        if (!duels_.empty()) duels_.back().won = duelsWon_ < won;
        duelsWon_ = won;
    }
}

double Tally::LosingStreak(double from, double to) const {
    double longest = 0, began = -1;
    for (const Attempt& fight : stages_) {
        if (fight.second < from || fight.second >= to) continue;
        if (fight.won)
            began = -1;
        else if (began < 0)
            began = fight.second;
        else
            longest = std::max(longest, fight.second - began);
    }
    return longest;
}

std::string Tally::TellFront(double from, double to) const {
    int won = 0, lost = 0;
    Range stages;
    for (const Attempt& fight : stages_)
        if (fight.isNew && fight.second >= from && fight.second < to) {
            ++(fight.won ? won : lost);
            if (fight.won) stages.Add(fight.suggested);
        }
    return fmt::format(
        "{} new stages, {} of {} fights there lost ({:.0f} %), longest losing streak {:.1f} min; "
        "suggested power {} times his own",
        won, lost, won + lost, 100. * lost / std::max(won + lost, 1), LosingStreak(from, to) / 60,
        stages.Tell());
}

std::string Tally::TellDungeons(double from, double to) const {
    constexpr const char* names[] = {"", "gold", "stones", "pets", "bolts", "trials", "robots", "masks"};
    std::string text = "suggested power of the levels won";
    for (size_t dungeon = 1; dungeon < std::size(names); ++dungeon) {
        Range levels, suggested;
        for (const Level& won : dungeons_)
            if (won.dungeon == int(dungeon) && won.second >= from && won.second < to) {
                levels.Add(won.level);
                suggested.Add(won.suggested);
            }
        if (levels.most > 0)
            text += fmt::format(", {} {:.0f} to {:.0f}: {}", names[dungeon], levels.least, levels.most,
                                suggested.Tell());
    }
    return text;
}

std::string Tally::TellRivals(double from, double to) const {
    int won = 0, fought = 0;
    Range seconds;
    for (const Duel& duel : duels_)
        if (duel.second >= from && duel.second < to) {
            ++fought;
            won += duel.won;
            seconds.Add(duel.seconds);
        }
    return fmt::format("{} of {} duels won in {} seconds; arcade: {}", won, fought, seconds.Tell(),
                       TellNeighbours());
}
