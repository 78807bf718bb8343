/*
 * Declares the arcade's shared state and the functions that fill and read it.
 */
#pragma once

#include <vector>

#include "data/records/arcade.h"
#include "data/store/held.h"

// The weekly arcade.
namespace DataHandler {

struct ArcadeState {
    std::vector<BigInt> arcadeHps;  // the boss's health by step
    Held<dArcadeSys> arcadeSys;
    Held<cArcadePlay> arcadePlay;
    Held<dRankB> arcadeRank;  // the player's own row
    int arcadeTotalRank = 1;
    std::vector<dRankB> arcadeRanks;
};
// The single instance, which every file that includes this header shares.
extern ArcadeState arcade;

// These are references to the members of `arcade`, not copies, so a change through either name
// shows in both.
inline auto& arcadeHps = arcade.arcadeHps;
inline auto& arcadeSys = arcade.arcadeSys;
inline auto& arcadePlay = arcade.arcadePlay;
inline auto& arcadeRank = arcade.arcadeRank;
inline auto& arcadeTotalRank = arcade.arcadeTotalRank;

// The loaders that take an optional keep the held value when they get none.
void LoadArcadeStep(std::vector<BigInt> hps);
void LoadArcadePlay(std::optional<cArcadePlay> play);
void LoadArcade(std::optional<dArcadeSys> sys);
void LoadArcadeRank(std::optional<dRankB> myRank, int total, Rows<dRankB> ranks);
const dRankB* GetArcadeRank(int index);

}  // namespace DataHandler
