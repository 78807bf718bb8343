#pragma once

#include <array>
#include <optional>

#include "data/records/effects.h"

// The board on which potions are brewed. A potion is a path from the center over linked cells. Around the
// center are rings of 6, 12 and 18 cells, and six end cells. Each of six effects has four cells: one on each
// ring and one end cell.
struct LinkedNumber {
    static constexpr int Cells = 43;
    using Links = std::array<std::array<int, 6>, Cells>;

    static const Links& LoadHordeNightDatas();  // The cells to which each cell leads. Unused entries are -1.
    // Returns the effect's cells, from the inner ring to the end cell.
    static std::optional<std::array<int, 4>> GetHordeNightCellNumber(eEffectType effect);
};
