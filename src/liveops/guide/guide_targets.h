#pragma once

#include <string>
#include <vector>

struct dMission;
enum class eGachaType;

// A widget that the player shall press next.
struct GuideTarget {
    static constexpr int AnyRow = -1;                // The first row that can be pressed and paid.
    static constexpr const char* WholeRow = "/row";  // The row is itself the button.

    std::string path;         // Leads from the screen or the main layer to the button, or to a list.
    std::string buttonInRow;  // The path of the button in a row of the list. Empty if there is no list.
    int rowIndex = AnyRow;

    // If there is a selectionList, the target counts only while one of selectedRows is selected there.
    std::string selectionList = {};
    std::vector<int> selectedRows = {};
};

// Returns what to press for a mission in this view, the most useful first.
std::vector<GuideTarget> GuideTargetsFor(const dMission& mission, int view);

// Returns the button that claims a reward, if there is one to claim. Otherwise returns the largest summon
// that the player's tickets pay for, or the summons for gems.
std::vector<GuideTarget> SummonTargets(eGachaType type);
// Returns what equips the best weapon, or what enhances it if the hero has it already.
std::vector<GuideTarget> WeaponTargets();
// Returns what equips a better active skill or pet, and then what levels up the equipped ones. `type` is
// GoodsType::ActiveSkill or Pet.
std::vector<GuideTarget> TeamTargets(int type);
// Returns the buttons of the advertisements for boosts that aren't running.
std::vector<GuideTarget> BoostTargets();
