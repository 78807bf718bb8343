#pragma once

#include <map>
#include <vector>

#include "data/records/night_survival.h"

class NightMode;

// The cards of one night: which are left to deal, which were taken, and what each does. Cards are named by
// their places in the table, from 1.
//
//     NightCards cards(*run);
//     cards.Deal(eSelectionKinds::buff);  // the player looks at cards.Offered()
//     cards.Take(1);                      // the second one; time goes on
class NightCards {
public:
    explicit NightCards(NightMode& night);

    // Three different ones of that kind, or as many as are left.
    void Deal(eSelectionKinds kind);
    const std::vector<int>& Offered() const { return offered_; }
    bool MayRedraw() const;  // never the maps
    void Redraw();
    // The others go back; so does a taken one, unless it is a skill, a map or unique.
    void Take(size_t place);
    void Skip();  // where nothing was left to deal, the night just goes on

    int Redraws() const { return redraws_; }  // that are left
    int Map() const { return map_; }          // 0 until one was taken
    int Sum(eSelection effect) const;         // of all that were taken

private:
    std::vector<int>& Pool() { return pools_.at(kind_); }
    void Apply(const HordeNightSelection& card);
    void ApplySpecial(eSelection effect, int value, int sum);

    NightMode& night_;
    std::map<eSelectionKinds, std::vector<int>> pools_;
    eSelectionKinds kind_ = eSelectionKinds::Maps;  // of the offer; buff for all special cards
    std::vector<int> offered_;
    std::map<eSelection, int> sums_;
    int redraws_;
    int map_ = 0;
};
