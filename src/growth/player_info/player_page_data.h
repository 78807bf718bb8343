#pragma once

#include <optional>
#include <vector>

#include "data/records/player_info.h"
#include "growth/kit/stat_line.h"

// The data of a player's page. The server sends `info` about other players; OfPlayer takes the player's own
// data from the store. The optional members exist only on his own page.
struct PlayerPageData {
    nPlayerInfo info;  // Armor, pets and skills are sorted by slot; an id below 1 is an empty slot.
    std::optional<std::vector<cSkill>> passives;
    std::optional<int> robotExpPercent;  // The robot's experience, in percent of its level's maximum.
    std::optional<int> nightGrade;       // The best grade in Horde Night, from 1.

    static PlayerPageData OfPlayer();
    std::vector<StatLine> Records() const;  // How far the player has got, such as the highest stage.
};
