#include "server/features/opponents.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>
#include <vector>

#include "data/rules/damage_rules.h"
#include "engine/base/json.h"
#include "server/features/arena.h"
#include "server/player_store.h"
#include "server/tables/master_tables.h"

namespace {

// Returns whether a row of FindFighters is a real player, not a stand-in.
bool IsRealPlayer(const Database::Row& fighter) {
    return fighter.Number(1) == 0;
}

// Returns up to a hundred fighters whose highest cleared stage is in this range. They are read from a random
// point of the list on, so that each fighter gets a turn.
std::vector<Database::Row> FindFighters(const Call& call, int firstStage, int lastStage) {
    constexpr int maxFighters = 100;
    // Calculates the column `place`, by which the list is sorted.
    const auto placeOf = [](int64_t stage, int64_t player) { return stage << 32 | player; };
    const auto read = [&call](int64_t begin, int64_t end, int64_t limit) {
        return call.database.Run(
            R"(SELECT player, stand_in FROM arena_fighters JOIN player_cards USING (player)
               WHERE arena_fighters.server = ? AND place >= ? AND place < ? AND player <> ?
               ORDER BY place LIMIT ?)",
            {call.server, begin, end, call.card.player, limit});
    };
    const Database::Row ends = call.database.Run(
        R"(SELECT (SELECT MIN(place) FROM arena_fighters WHERE server = ?1 AND place >= ?2 AND place < ?3) >> 32,
                  (SELECT MAX(place) FROM arena_fighters WHERE server = ?1 AND place >= ?2 AND place < ?3) >> 32,
                  (SELECT MAX(player) FROM player_cards))",
        {call.server, placeOf(firstStage, 0), placeOf(lastStage + 1, 0)})[0];
    const int64_t start = placeOf(call.random.IntInclusive(int(ends.Number(0)), int(ends.Number(1))),
                                  call.random.IntInclusive(1, int(ends.Number(2))));
    std::vector<Database::Row> fighters = read(start, placeOf(lastStage + 1, 0), maxFighters);
    std::ranges::move(read(placeOf(firstStage, 0), start, maxFighters - std::ssize(fighters)),
                      std::back_inserter(fighters));
    return fighters;
}

// Keeps all stand-ins, and at most twenty real players at random. A full server has enough real players, and
// comparing each with the caller takes a while.
void KeepSomePlayers(const Call& call, std::vector<Database::Row>& fighters) {
    constexpr int maxPlayers = 20;
    for (size_t i = 0; i < fighters.size(); i++)
        std::swap(fighters[i], fighters[size_t(call.random.Int(int(i), int(fighters.size())))]);
    int players = 0;
    std::erase_if(fighters, [&players](const Database::Row& row) {
        return IsRealPlayer(row) && ++players > maxPlayers;
    });
}

// Returns how much too strong or too weak an opponent is for the caller's hero, as a natural logarithm: 0 is
// an even fight, 0.7 is twice or half the strength. An even opponent has an advantage over the stored hero,
// because the caller fights with boosts that the stored hero lacks. Each victory of the caller raises this
// advantage, and a defeat lowers it.
double StrengthDifference(const Call& call, const dPvpSpec& hero, const dPvpSpec& opponent) {
    using DamageRules::HitsToDefeat;
    constexpr double advantage = 0.4, advantagePerVictory = 0.15, minHits = 1e-9;
    const double opponentsAdvantage = std::log(std::max(HitsToDefeat(opponent, hero), minHits) /
                                               std::max(HitsToDefeat(hero, opponent), minHits));
    return std::abs(opponentsAdvantage - advantage - advantagePerVictory * call.player().duelForm);
}

}  // namespace

// Picks one of the most even opponents from fighters who have come about as far as the caller. Arena points
// would match them badly, because a tenth more strength decides a duel. Real players are preferred if they
// are fairly even. The opponent of the caller's previous duel is picked only if there is nobody else.
std::optional<int64_t> Opponents::PickOpponent(const Call& call) {
    constexpr int stagesBelow = 100, stagesAbove = 60, minFighters = 3, maxChoices = 5;
    constexpr double maxPlayerDifference = 1, maxSpread = 0.5;
    const int stages = int(call.tables.Data().sysArea->size());
    const int best = call.tables.StageNumber(call.play().playUser->clearStage);
    std::vector<Database::Row> fighters;
    for (int factor = 1; std::ssize(fighters) < minFighters && factor <= stages; factor *= 2)
        fighters = FindFighters(call, best - factor * stagesBelow, best + factor * stagesAbove);
    KeepSomePlayers(call, fighters);
    const auto hero = Arena::FighterOf(call, call.card.player);
    using Rival = std::pair<double, int64_t>;  // The difference in strength, and the player.
    std::vector<Rival> players, others;
    for (const Database::Row& row : fighters) {
        if (row.Number(0) == call.player().lastOpponent) continue;
        const auto fighter = Arena::FighterOf(call, row.Number(0));
        const double difference = hero && fighter ? StrengthDifference(call, *hero, *fighter) : 0;
        (IsRealPlayer(row) && difference < maxPlayerDifference ? players : others)
            .emplace_back(difference, row.Number(0));
    }
    auto& rivals = players.empty() ? others : players;
    std::ranges::stable_sort(rivals, {}, &Rival::first);
    if (rivals.empty()) return fighters.empty() ? std::nullopt : std::optional(fighters.front().Number(0));
    const auto evenRivals = std::ranges::count_if(
        rivals, [&](const Rival& rival) { return rival.first < rivals.front().first + maxSpread; });
    return rivals[call.random.Int(0, std::min(int(evenRivals), maxChoices))].second;
}
