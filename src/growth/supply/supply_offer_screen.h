#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/goods.h"
#include "ui/plan/plan_screen.h"

class CompareCard;
class CostButton;
class Places;
class SetPicker;

// Opens supply crates. Each contains three pieces of armor, which are compared with what the hero wears, and
// the player claims one of them. Then the next crate opens, if there is one and room for another piece. If
// the player closes the screen without a choice, it shows the same three pieces the next time. Its button is
// the crate on the main screen.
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
    void TurnCard(size_t index);
    void Choose(int card);
    int BestCard() const;
    Routine Take();

    std::vector<cArmor> offer_;
    int chosen_ = None;          // None while the cards turn over.
    int set_ = 0;                // The pieces are compared with this set of armor.
    std::vector<nGoods> taken_;  // Since the screen was opened.
    std::vector<CompareCard*> cards_;
    CostButton* take_ = nullptr;
    Places* places_ = nullptr;
    SetPicker* picker_ = nullptr;
    Routine revealing_;
};
