#pragma once

#include <optional>
#include <vector>

#include "data/records/player_info.h"
#include "growth/kit/stats.h"

// What a player's page shows: all that the server tells of anybody, and a little more of oneself.
struct PlayerFacts {
    nPlayerInfo told;  // armour, pets and skills by their places; an id below 1 is an empty one
    std::optional<std::vector<cSkill>> passives;
    std::optional<int> robotPercent;
    std::optional<int> nightGrade;

    static PlayerFacts OfPlayer();
    std::vector<StatLine> Records() const;
};
