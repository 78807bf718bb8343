/*
 * Gives each kind of battle a fixed number. No kind has 8, so the values aren't a gapless index.
 */
#pragma once

// The kinds of battles.
enum class eBattleType {
    None = -1,
    Stage = 0,
    GoldDungeon = 1,
    EnhanceStoneDungeon = 2,
    PetDungeon = 3,
    AwakenStoneDungeon = 4,
    AwakenDungeon = 5,
    RobotDungeon = 6,
    RelicDungeon = 7,
    Pvp = 9,
    Sos = 10,
    Arcade = 11,
    HordeNight = 12,
    Tower = 13
};
