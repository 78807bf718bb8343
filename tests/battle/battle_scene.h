#pragma once

#include <cstdint>
#include <string>

// Brings up a new player's battle with the game's own tables, in virtual time and without a window; no stage
// has begun yet. With the scene "game" the whole interface is there, with "field" only the field. Without
// pictures they are small, and nothing can be drawn.
void OpenBattle(const std::string& contentFolder, const std::string& scene = "field", uint64_t seed = 7,
                bool pictures = false);
void CloseBattle();
