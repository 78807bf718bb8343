#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/goods.h"
#include "ui/plan/plan_screen.h"

class CompareCard;
class CostButton;
class EquipmentSlots;
class SetPicker;

// Opens supply crates. Each contains three pieces of armor, which are compared with the equipped ones, and
// the player claims one of them. Then the next crate opens, if there is one and room for another piece. If
// the player closes the screen without a choice, it shows the same three pieces the next time. Its button is
// the crate on the main screen.
class SupplyOfferScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments&) const override;
    bool HasBadge() const override { return LockReason({}).empty(); }
    std::string Caption() const override;

private:
    static constexpr int None = -1;

    void TabEntered() override;
    void Closed() override;
    void Draw() override;

    void CompareWithSet(int set);
    void OpenCrate();
    Routine RevealCards();
    Routine FetchOffer();
    void TurnCard(size_t index);
    void SelectCard(int card);
    int BestCard() const;
    Routine ClaimSelected();

    std::vector<cArmor> offer_;
    int selectedCard_ = None;            // None while the cards turn over.
    int comparedSet_ = 0;                // The pieces are compared with this set of armor.
    std::vector<nGoods> claimedPieces_;  // All pieces claimed since the screen was opened.
    std::vector<CompareCard*> cards_;
    CostButton* claimButton_ = nullptr;
    EquipmentSlots* slots_ = nullptr;
    SetPicker* setPicker_ = nullptr;
    Routine reveal_;
};
