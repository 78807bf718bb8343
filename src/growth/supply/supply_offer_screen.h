#pragma once

#include <vector>

#include "data/records/armor.h"
#include "ui/plan/plan_screen.h"

class CompareCard;
class CostButton;
class EquipmentSlots;

// Opens a supply crate. It contains three pieces of armor, which are compared with the equipped ones, and the
// player claims one of them. If he closes the screen without a choice, it shows the same three pieces the
// next time. Its button is the crate on the main screen.
class SupplyOfferScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments&) const override;
    std::string Caption() const override;

private:
    static constexpr int None = -1;

    void TabEntered() override;
    void Draw() override;

    Routine RevealCards();
    Routine FetchOffer();
    void TurnCard(size_t index);
    void SelectCard(int card);
    bool IsRecommended(const cArmor& piece) const;
    Routine ClaimSelected();

    std::vector<cArmor> offer_;
    int selectedCard_ = None;
    std::vector<CompareCard*> cards_;
    CostButton* claimButton_ = nullptr;
    EquipmentSlots* slots_ = nullptr;
    Routine reveal_;
};
