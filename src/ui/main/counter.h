#pragma once

#include "ui/kit/enum_set.h"

// The amounts that the goods panels can show, and the mail button beside them.
enum class Counter {
    Gold,
    Gems,
    LevelPoints,
    EnhanceStones,
    SkillStones,
    AwakenStones,
    AwakenSkillStones,
    Blueprints,
    ChangeStones,
    Pudding,
    Bolts,
    Wrenches,
    MaskMaterial,
    GoldTickets,
    EnhanceTickets,
    PetTickets,
    AwakenTickets,
    RelicTickets,
    GuildCoins,
    ArcadeCoins,
    Mileage,
    NightCoins,
    SummonTokens,
    PvpTickets,
    Mail,
    Count
};
using Counters = EnumSet<Counter>;
