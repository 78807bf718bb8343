#pragma once

// A fighter is the player's hero, the opponent in a duel, or a monster of some size.
enum class Rank { Hero, Opponent, Common, Elite, Boss, BigBoss };

// The friendly side is the player's hero alone. The enemies are the opponent in a duel, and monsters in all
// other battles.
enum class Side { Friendly, Enemy };

constexpr Side OtherSide(Side side) {
    return side == Side::Friendly ? Side::Enemy : Side::Friendly;
}
