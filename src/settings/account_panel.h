#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class InnerPopups;
class Label;
class TextField;

// The account's tab: the player's name and code, coupons, and the ways out.
class AccountPanel : public TabPanel {
public:
    AccountPanel(PlanScreen& screen, InnerPopups& popups) : TabPanel(screen), popups_(popups) {}
    ~AccountPanel() override { StopAllRoutines(); }

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override { Clear(); }
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

private:
    void Clear();  // what was typed
    void AskName();
    Routine Rename();
    Routine TypeAgain();  // another name, once the player has read what is wrong with this one
    Routine Redeem();
    void CopyCode();
    bool MaySend(const char* obstacle) const;

    InnerPopups& popups_;
    Label *name_ = nullptr, *code_ = nullptr, *question_ = nullptr, *nameHint_ = nullptr;
    CostButton* rename_ = nullptr;
    TextField *newName_ = nullptr, *coupon_ = nullptr;
};
