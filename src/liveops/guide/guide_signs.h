#pragma once

#include <string>
#include <vector>

struct dMission;
enum class eGachaType;

// A widget that the player shall press next.
struct GuideSign {
    static constexpr int AnyRow = -1;                // The first row that can be pressed and paid.
    static constexpr const char* WholeRow = "/row";  // The row is itself the button.

    std::string path;   // From the screen or from the main layer: the button, or a list.
    std::string inRow;  // The path of the button in a row of the list. Empty if there is no list.
    int row = AnyRow;

    // If there is a selectionList, the target counts only while one of selectedRows is selected there.
    std::string shelf = {};
    std::vector<int> chosen = {};
};

// Returns what to press for a mission in this view, the most useful first.
std::vector<GuideSign> GuideSignsFor(const dMission& mission, int view);

// Returns a reward to claim, or the largest summon that the player's tickets pay, or summons for gems.
std::vector<GuideSign> SummonSigns(eGachaType type);
std::vector<GuideSign> WeaponSigns();  // Equips the best weapon, then enhances it.
// Equips better active skills or pets, then levels up the equipped ones. `type` is GoodsType::ActiveSkill or
// Pet.
std::vector<GuideSign> TeamSigns(int type);
std::vector<GuideSign> BoostSigns();  // Advertisements for boosts that don't run.
