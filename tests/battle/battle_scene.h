#pragma once

#include <cstdint>
#include <string>

// Brings up a new player's battle with the game's own tables, in virtual time and without a window; no stage
// has begun yet. The scene "game" has the whole interface, "field" only the field. Without `pictures` small
// placeholders are loaded: Renderer::BuildFrame works, but screenshots don't.
void OpenBattle(const std::string& contentFolder, const std::string& scene = "field", uint64_t seed = 7,
                bool pictures = false);
void CloseBattle();
