/*
 * Turns single fights into one-line reports on how hard the game is for a player. The Add methods
 * and ObserveDuel append records with a time, and the Describe methods filter these by a period
 * that includes `from` but not `to`, so adjoining periods share no fight. Suggested power is
 * divided by the player's own at the moment of recording, so records must be added right after the
 * fight: later growth doesn't change them. Duels are found by polling the battle and the arena's
 * totals, while the arcade ranking is read afresh for each report.
 */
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
#include "store/families/arena.h"
#include "store/families/player.h"
#include "store/families/stages.h"

using DataHandler::PlayData;

namespace {

double RelativeToPlayer(const BigInt& power) {
    return power.ToDouble() / StatTotals::Instance.BattlePower().ToDouble();
}

// Describes the player's rank, and the points of his neighbors in the ranking as multiples of his own.
std::string DescribeNeighbors() {
    const auto& arcade = DataHandler::arcade;
    const BigInt playerPoints = arcade.state->seasonPoint;
    // Without points of his own there is nothing to divide by.
    if (playerPoints.Sign() <= 0 || arcade.ranks.empty()) return "no points to compare";
    double above = 0, below = 0;
    for (const dRankB& row : arcade.ranks) {
        if (row.userCode == PlayData->userCode) continue;
        const double ratio = row.playPoint.ToDouble() / playerPoints.ToDouble();
        // Keeps the nearest neighbor on each side; equal points count as above. With 200 points
        // against 500, 300 and 150, `above` goes from 2.5 to 1.5, and `below` becomes 0.75. A side
        // without neighbors stays 0.
        if (ratio >= 1)
            above = above == 0 ? ratio : std::min(above, ratio);
        else
            below = std::max(below, ratio);
    }
    return fmt::format("rank {}, next above {:.2f}, next below {:.2f} times as many points",
                       arcade.playerRank->rank, above, below);
}

// The smallest, the largest and the last of some values.
struct Range {
    double min = 0, max = 0, last = 0;

    void Add(double value) {
        // A max of 0 marks an empty range, so values must be above 0. Without this case, min would
        // stay at its initial 0. Adding 1.2, 0.8 and 1.0 gives 0.8 to 1.2, and 1.0 as the last.
        min = max == 0 ? value : std::min(min, value);
        max = std::max(max, value);
        last = value;
    }
    std::string Describe() const { return fmt::format("{:.2f} to {:.2f}", min, max); }
    std::string DescribeLast() const { return fmt::format("{:.2f} at last ({})", last, Describe()); }
};

// Returns the number of duels that the player has fought to their end.
int DuelsFought() {
    return DataHandler::arena.state->totalClear + DataHandler::arena.state->totalFail;
}

}  // namespace

// Starts from the present totals, so that earlier duels aren't taken for new ones.
Tally::Tally() : duelsFought_(DuelsFought()), duelsWon_(DataHandler::arena.state->totalClear) {}

void Tally::AddStage(double time, int stage, bool won, bool isNew) {
    stages_.push_back({time, won, isNew,
                       RelativeToPlayer(DataHandler::GetSuggestedStagePower(DataHandler::GetArea(stage)))});
}

void Tally::AddDungeonLevel(double time, eBattleType dungeon, int level) {
    dungeons_.push_back({time, dungeon, level, RelativeToPlayer(SuggestedPower(dungeon, level))});
}

void Tally::ObserveDuel(double time) {
    const bool isFighting =
        BattleManager::Type() == eBattleType::Pvp && BattleManager::CurrentBattle().flow.IsFighting();
    // A negative duelBegan_ means that no duel is being timed.
    if (isFighting && duelBegan_ < 0) duelBegan_ = time;
    if (!isFighting && duelBegan_ >= 0) {
        // The length is kept in a member, because the totals may rise only in a later call.
        duelSeconds_ = time - duelBegan_;
        duelBegan_ = -1;
    }
    const int fought = DuelsFought(), won = DataHandler::arena.state->totalClear;
    if (duelsFought_ < fought) {
        duels_.push_back({time, duelSeconds_, duelsWon_ < won});
        duelsWon_ = won;
    }
    duelsFought_ = fought;
}

// Looks at all stage fights, not just those on new stages. Defeats at 100, 160 and 220 seconds
// give 120; a single defeat gives 0, and a victory ends the streak.
double Tally::LosingStreak(double from, double to) const {
    double longest = 0, began = -1;
    for (const StageFight& fight : stages_) {
        if (fight.time < from || fight.time >= to) continue;
        if (fight.won)
            began = -1;
        else if (began < 0)
            began = fight.time;
        else
            longest = std::max(longest, fight.time - began);
    }
    return longest;
}

std::string Tally::DescribeStages(double from, double to) const {
    int won = 0, lost = 0;
    Range suggested;
    for (const StageFight& fight : stages_)
        if (fight.isNew && fight.time >= from && fight.time < to) {
            ++(fight.won ? won : lost);
            if (fight.won) suggested.Add(fight.suggested);
        }
    // The divisor is at least 1, so a period without fights shows 0 %. One won and three lost show
    // 75 %.
    return fmt::format(
        "{} new stages, {} of {} fights there lost ({:.0f} %), longest losing streak {:.1f} min; "
        "suggested power {} times his own",
        won, lost, won + lost, 100. * lost / std::max(won + lost, 1), LosingStreak(from, to) / 60,
        suggested.DescribeLast());
}

std::string Tally::DescribeDungeons(double from, double to) const {
    using enum eBattleType;
    constexpr std::pair<eBattleType, const char*> kinds[] = {
        {GoldDungeon, "gold"},         {EnhanceStoneDungeon, "stones"}, {PetDungeon, "pets"},
        {AwakenStoneDungeon, "bolts"}, {AwakenDungeon, "trials"},       {RobotDungeon, "robots"},
        {RelicDungeon, "masks"}};
    std::string text = "suggested power of the levels won (as a multiple of his own)";
    for (const auto& [dungeon, name] : kinds) {
        Range levels, suggested;
        for (const DungeonLevel& won : dungeons_)
            if (won.dungeon == dungeon && won.time >= from && won.time < to) {
                levels.Add(won.level);
                suggested.Add(won.suggested);
            }
        // Levels start above 0 here, so a kind without a victory in this period is left out.
        if (levels.max > 0)
            text += fmt::format(", {} {:.0f} to {:.0f}: {}", name, levels.min, levels.max,
                                suggested.DescribeLast());
    }
    return text;
}

std::string Tally::DescribeRivals(double from, double to) const {
    int won = 0, fought = 0;
    Range seconds;
    for (const Duel& duel : duels_)
        if (duel.time >= from && duel.time < to) {
            ++fought;
            won += duel.won;
            seconds.Add(duel.seconds);
        }
    return fmt::format("{} duels of {} seconds, {} won; arcade: {}", fought, seconds.Describe(), won,
                       DescribeNeighbors());
}
