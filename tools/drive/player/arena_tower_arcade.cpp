#include <fmt/format.h>

#include <string>

#include "tools/drive/player/habits.h"
#include "tools/drive/player/hands.h"

// The habits that lead to the challenges: arena, arcade and tower.

namespace {

constexpr float LongestBattle = 150;  // Seconds.
constexpr int MaxFloors = 5;          // In one visit to the tower.
constexpr const char* Tab = "BattleMenu/rail/tabChallenges";

std::string ButtonOf(const char* challenge) {
    return fmt::format("BattleMenu/sheet/challenges/{}/enter", challenge);
}

bool Visit(Hands& hands, const char* challenge) {
    return hands.Tap(Tab) && hands.Tap(ButtonOf(challenge));
}

// Plays a battle. Returns true once it is over and `end` can be seen.
bool Play(Hands& hands, const std::string& enter, const std::string& end) {
    const auto fights = [] { return Hands::Sees("rightTop/leave"); };
    return Habits::BeginBattle(hands, enter) && hands.WaitUntil(fights, 15) &&
           hands.WaitUntil([&end] { return Hands::Sees(end); }, LongestBattle);
}

}  // namespace

bool Habits::FightDuels(Hands& hands) {
    int duels = 0;
    if (!Visit(hands, "arena")) return false;
    if (hands.Tap("Arena/rail/tabRewards")) {
        hands.Claim("rewards/weekly/claimWeekly");
        hands.Claim("rewards/tiers/claimTier");
    }
    hands.Tap("Arena/rail/tabLobby");
    while (Play(hands, "Arena/sheet/lobby/detail/enter", "ArenaResult/ok")) {
        hands.Wait(2);  // The points count up.
        hands.Tap("ArenaResult/ok");
        hands.WaitUntil([] { return Hands::Sees("Arena/sheet"); }, 10);
        ++duels;
    }
    return duels > 0;
}

bool Habits::PlayArcade(Hands& hands) {
    if (!Visit(hands, "arcade")) return false;
    if (hands.Tap("Arcade/rail/tabLast")) hands.Claim("Arcade/sheet/last/detail/claim");
    hands.Tap("Arcade/rail/tabSeason");
    return Play(hands, "Arcade/sheet/season/detail/enter", "Arcade/result/ok") &&
           hands.Tap("Arcade/result/ok");
}

// Climbs floor after floor, until one is lost or MaxFloors are won.
bool Habits::ClimbTower(Hands& hands) {
    const std::string enter = "Tower/sheet/detail/enter";
    int floors = 0;
    if (!Visit(hands, "tower")) return false;
    for (; floors < MaxFloors; ++floors) {
        if (!Hands::Sees(enter)) hands.Tap("Tower/stage/top/nextButton");  // Shows the next area.
        if (!Play(hands, enter, "Tower/sheet") || Hands::Sees("Tower/defeat")) break;
    }
    return floors > 0;
}
