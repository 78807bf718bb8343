#pragma once

// What a fighter is: one of the two heroes, or a monster of some size.
enum class Rank { Hero, Opponent, Normal, Elite, Boss, BigBoss };

// The friendly side is the player's hero alone. The enemy side is its opponent in a duel, else the monsters.
enum class Side { Friendly, Enemy };

constexpr Side Other(Side side) {
    return side == Side::Friendly ? Side::Enemy : Side::Friendly;
}
