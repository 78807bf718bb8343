#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class InnerPopups;
class Label;
class TextField;

// The tab of the account: the player's name and code, and coupons. AccountRemoval handles signing out and
// deletion.
class AccountPanel : public TabPanel {
public:
    AccountPanel(PlanScreen& screen, InnerPopups& popups) : TabPanel(screen), popups_(popups) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override { ClearCoupon(); }
    void Draw() override;

private:
    void ClearCoupon();
    void OpenNamePopup();
    Routine Rename();
    Routine RedeemCoupon();
    void CopyCode();
    // Returns whether a request can be sent. Otherwise a message says why, unless the screen is busy.
    // `problemKey` is the text key of what is wrong with the typed text, or null.
    bool CheckBeforeSending(const char* problemKey) const;

    InnerPopups& popups_;
    Label *name_ = nullptr, *code_ = nullptr, *nameHint_ = nullptr;
    CostButton* renameButton_ = nullptr;
    TextField *newNameField_ = nullptr, *couponField_ = nullptr;
};
