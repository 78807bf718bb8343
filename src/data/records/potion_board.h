#pragma once

#include <array>
#include <optional>

#include "data/records/effects.h"

// The board on which potions grow from the center along linked cells: rings of 6, 12 and 18 cells, then six
// end cells. Four cells belong to each of six effects: one on each ring and one end cell.
struct LinkedNumber {
    static constexpr int Cells = 43;
    using Links = std::array<std::array<int, 6>, Cells>;

    static const Links& LoadHordeNightDatas();  // the cells linked to each cell, -1 fills up
    static std::optional<std::array<int, 4>> GetHordeNightCellNumber(eEffectType effect);
};
