#pragma once

#include <cstdint>
#include <optional>

struct Call;

// Chooses opponents for the arena.
namespace Opponents {

// Returns the opponent's PlayerCard::player, or nothing if nobody else has a hero in the arena.
std::optional<int64_t> PickOpponent(const Call& call);

}  // namespace Opponents
