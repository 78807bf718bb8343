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

// Returns fighters of some stages, a hundred at most. They begin at a random place of the list, so that
// everybody is met.
std::vector<Database::Row> FightersOf(const Call& call, int firstStage, int lastStage) {
    constexpr int enough = 100;
    const auto place = [](int64_t stage, int64_t player) { return stage << 32 | player; };
    const auto read = [&call](int64_t begin, int64_t end, int64_t most) {
        return call.database.Run(
            R"(SELECT player, stand_in FROM arena_fighters JOIN player_cards USING (player)
                                    WHERE arena_fighters.server = ? AND place >= ? AND place < ? AND player <> ?
                                    ORDER BY place LIMIT ?)",
            {call.server, begin, end, call.card.player, most});
    };
    const Database::Row ends = call.database.Run(
        R"(SELECT (SELECT MIN(place) FROM arena_fighters WHERE server = ?1 AND place >= ?2 AND place < ?3) >> 32,
                  (SELECT MAX(place) FROM arena_fighters WHERE server = ?1 AND place >= ?2 AND place < ?3) >> 32,
                  (SELECT MAX(player) FROM player_cards))",
        {call.server, place(firstStage, 0), place(lastStage + 1, 0)})[0];
    const int64_t middle = place(call.dice.IntInclusive(int(ends.Number(0)), int(ends.Number(1))),
                                 call.dice.IntInclusive(1, int(ends.Number(2))));
    std::vector<Database::Row> fighters = read(middle, place(lastStage + 1, 0), enough);
    std::ranges::move(read(place(firstStage, 0), middle, enough - std::ssize(fighters)),
                      std::back_inserter(fighters));
    return fighters;
}

// Leaves some real players at random. A server full of them has enough, and comparing each with the caller
// takes a while.
void KeepSomePlayers(const Call& call, std::vector<Database::Row>& fighters) {
    constexpr int some = 20;
    for (size_t n = 0; n < fighters.size(); n++)
        std::swap(fighters[n], fighters[size_t(call.dice.Int(int(n), int(fighters.size())))]);
    int players = 0;
    std::erase_if(fighters,
                  [&players](const Database::Row& row) { return row.Number(1) == 0 && ++players > some; });
}

// Returns how unequal an opponent is: 0 for one who gives the caller a real fight, whose hero is `own`. Such
// a one is stronger than that hero, as the boosts with which the caller fights aren't sent, and the stronger
// the more the caller has won.
double Unequal(const Call& call, const dPvpSpec& own, const dPvpSpec& other) {
    using DamageRules::HitsBorne;
    constexpr double advantage = 0.4, perPoint = 0.15, least = 1e-9;
    const double stronger =
        std::log(std::max(HitsBorne(other, own), least) / std::max(HitsBorne(own, other), least));
    return std::abs(stronger - advantage - perPoint * call.player().duelForm);
}

}  // namespace

// Draws one of the most equal of some fighters who have come about as far as the caller. Points wouldn't
// match them well, as a tenth more strength decides a duel. Real players come first where they are fairly
// equal, and the last opponent only where there is nobody else.
std::optional<int64_t> Opponents::Draw(const Call& call) {
    constexpr int below = 100, above = 60, enough = 3, choice = 5;
    constexpr double fair = 1, alike = 0.5;
    const int stages = int(call.tables.Data().sysArea->size());
    const int best = call.tables.CountOfStage(call.play().playUser->clearStage);
    std::vector<Database::Row> near;
    for (int wide = 1; std::ssize(near) < enough && wide <= stages; wide *= 2)
        near = FightersOf(call, best - wide * below, best + wide * above);
    KeepSomePlayers(call, near);
    const auto own = Arena::FighterOf(call, call.card.player);
    using Rival = std::pair<double, int64_t>;  // how unequal he is, and the player
    std::vector<Rival> players, others;
    for (const Database::Row& row : near) {
        if (row.Number(0) == call.player().lastOpponent) continue;
        const auto fighter = Arena::FighterOf(call, row.Number(0));
        const double unequal = own && fighter ? Unequal(call, *own, *fighter) : 0;
        (row.Number(1) == 0 && unequal < fair ? players : others).emplace_back(unequal, row.Number(0));
    }
    auto& rivals = players.empty() ? others : players;
    std::ranges::stable_sort(rivals, {}, &Rival::first);
    if (rivals.empty()) return near.empty() ? std::nullopt : std::optional(near.front().Number(0));
    const auto equals = std::ranges::count_if(
        rivals, [&](const Rival& one) { return one.first < rivals.front().first + alike; });
    return rivals[call.dice.Int(0, std::min(int(equals), choice))].second;
}
