#pragma once

#include "ui/popups/item_popup.h"

struct cArmor;

// Using something the player holds: so many of it, or one piece of armour.
class ItemUsePopup : public ItemPopup {
public:
    void Open(const nGoods& use, CountSteps steps, PopupText text);
    void OpenSimple(const cArmor& use, PopupText text);
    void SetCount(int count) { ShowCount(count); }
    void SetLT(std::string use);
    void Bind(Binder& bind) override;

private:
    void ShowControl(bool shown);
    Object* groupControl = nullptr;
};
