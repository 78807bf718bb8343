#pragma once

#include "ui/screens/screen_table.h"

// The codes of the views in which the guide points at something. A screen's code is in its row of
// screen_table.h, and its first tab has the same one. The other tabs have the `set.code` of their buttons in
// content/scenes/screens/.
namespace GuideView {

constexpr int CodeOf(std::string_view screen) {
    return FindScreenRow(screen)->code;
}

inline constexpr int MainLayer = 0;

inline constexpr int GoldTraining = CodeOf("Enhance");
inline constexpr int PointTraining = 10200;
inline constexpr int Awakening = CodeOf("Growth");
inline constexpr int Robots = 12300;

inline constexpr int SummonWeapons = CodeOf("Summon");
inline constexpr int SummonSkills = 20200;
inline constexpr int SummonPets = 20300;
inline constexpr int SummonTreasures = 20400;

inline constexpr int Weapons = CodeOf("Bag");
inline constexpr int Armor = 30200;
inline constexpr int ActiveSkills = CodeOf("Skills");
inline constexpr int PassiveSkills = 40200;

inline constexpr int GoldVault = CodeOf("BattleMenu");
inline constexpr int StoneQuarry = 60200;
inline constexpr int BoltFactory = 60300;
inline constexpr int PetMeadow = 60400;
inline constexpr int MaskTemple = 60700;

inline constexpr int Arena = CodeOf("Arena");
inline constexpr int Night = CodeOf("Night");
inline constexpr int Tower = CodeOf("Tower");

inline constexpr int Boosts = CodeOf("AdBuffs");

}  // namespace GuideView
