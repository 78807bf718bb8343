#pragma once

#include <string>
#include <vector>

struct dMission;
enum class eGachaType;

// A widget that a step of the guide needs next.
struct GuideSign {
    static constexpr int AnyRow = -1;                // the first one that can be pressed and paid
    static constexpr const char* WholeRow = "/row";  // the row is a button itself

    std::string path;   // below its screen, or below the main layer
    std::string inRow;  // then the path is that of a list, and this the button in one of its rows
    int row = AnyRow;

    // The button is about what is chosen on this shelf, and only meant while that is one of these rows.
    std::string shelf = {};
    std::vector<int> chosen = {};
};

// What to press for a mission while that view is on top (0: the main layer), the most useful first.
std::vector<GuideSign> GuideSignsFor(const dMission& mission, int view);

// What waits to be claimed, else the largest summon that tickets pay, else one for gems.
std::vector<GuideSign> SummonSigns(eGachaType type);
std::vector<GuideSign> WeaponSigns();  // the best weapon comes into the hand, and only that one is enhanced
// Active skills or pets: better ones come first, and then levels of those in the set.
std::vector<GuideSign> TeamSigns(int type);
std::vector<GuideSign> BoostSigns();  // the films of those that don't run
