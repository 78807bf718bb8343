#pragma once

#include <cstdint>
#include <optional>

struct Call;

// Chooses opponents for the arena.
namespace Opponents {

// Returns nothing while no other player has sent a hero.
std::optional<int64_t> PickOpponent(const Call& call);

}  // namespace Opponents
