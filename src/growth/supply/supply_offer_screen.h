#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/goods.h"
#include "ui/plan/plan_screen.h"

class CompareCard;
class CostButton;
class Places;
class SetPicker;

// Opens supply crates: three pieces of armour beside what the hero wears, of which the player takes one. Then
// the next crate opens, as long as there is one and room for its piece. Closed without a choice, it shows the
// same three the next time. Its button is the crate on the main screen.
class SupplyOfferScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening&) const override;
    bool Badge() const override { return LockedText({}).empty(); }
    std::string Caption() const override;

private:
    static constexpr int None = -1;

    void TabEntered() override;
    void Closed() override;
    void Draw() override;

    void CompareWith(int set);
    void OpenCrate();
    Routine Reveal();
    Routine Fetch();
    void TurnCard(size_t n);
    void Choose(int card);
    int BestCard() const;
    Routine Take();

    std::vector<cArmor> offer_;
    int chosen_ = None;          // also while the cards turn
    int set_ = 0;                // the set of armour that the pieces are compared with
    std::vector<nGoods> taken_;  // since the screen was opened
    std::vector<CompareCard*> cards_;
    CostButton* take_ = nullptr;
    Places* places_ = nullptr;
    SetPicker* picker_ = nullptr;
    Routine revealing_;
};
