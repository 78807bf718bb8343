#pragma once

#include <cstdint>
#include <optional>

struct Call;

// Whom a player meets in the arena.
namespace Opponents {

std::optional<int64_t> Draw(const Call& call);  // nothing while nobody else has sent a hero

}  // namespace Opponents
