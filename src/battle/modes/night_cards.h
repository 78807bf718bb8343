#pragma once

#include <map>
#include <vector>

#include "data/records/night_survival.h"

class NightMode;

// The cards of one Horde Night: which can still be offered, which were taken, and what each does. A card's
// number is its row in the table, counted from 1.
//
//     NightCards cards(night);
//     cards.Deal(eSelectionKinds::buff);  // the player sees cards.Offered()
//     cards.TakeCard(1);                  // applies the second one, and time goes on
class NightCards {
public:
    explicit NightCards(NightMode& night);

    // Offers three different cards of that kind, or fewer if there are no more.
    void Deal(eSelectionKinds kind);
    const std::vector<int>& Offered() const { return offered_; }
    bool CanRedraw() const;  // Maps can't be redrawn.
    void Redraw();
    // Applies an offered card. The others can be offered again; so can this one, unless it is a skill, a map
    // or unique.
    void TakeCard(size_t index);
    void SkipOffer();  // Resumes the night when there was no card left to offer.

    int RemainingRedraws() const { return remainingRedraws_; }
    int MapNumber() const { return mapNumber_; }  // Returns 0 until a map was taken.
    int TotalEffect(eSelection effect) const;     // Adds up its values on all cards that were taken.

private:
    std::vector<int>& Pool() { return pools_.at(kind_); }
    void Apply(const HordeNightSelection& card);
    void ApplySpecial(eSelection effect, int value, int totalEffect);

    NightMode& night_;
    std::map<eSelectionKinds, std::vector<int>> pools_;
    // The kind of the offered cards. `buff` also stands for utilities and cards that cause damage.
    eSelectionKinds kind_ = eSelectionKinds::Maps;
    std::vector<int> offered_;
    std::map<eSelection, int> totalEffects_;
    int remainingRedraws_;
    int mapNumber_ = 0;
};
