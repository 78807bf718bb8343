#pragma once

#include "engine/scene/component.h"

class CostButton;
class Label;
class SettingsScreen;
class TextField;

// The account's tab: the player's name and code, coupons, and the ways out.
class AccountPanel : public Component {
public:
    void Bind(Binder& bind) override;
    void Draw();
    void Clear();  // what was typed

private:
    void AskName();
    Routine Rename();
    Routine Redeem();
    void CopyCode();
    bool MaySend(const char* obstacle) const;

    SettingsScreen* screen_ = nullptr;
    Label *name_ = nullptr, *code_ = nullptr;
    CostButton* rename_ = nullptr;
    TextField *newName_ = nullptr, *coupon_ = nullptr;
};
