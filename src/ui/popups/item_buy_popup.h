#pragma once

#include "engine/ui/widgets.h"
#include "ui/popups/item_popup.h"

class BigInt;

// Buying something: the yes button shows the price.
class ItemBuyPopup : public ItemPopup {
public:
    // `price` is what it costs of which goods; `face` replaces the yes button's picture.
    void Open(const nGoods& goods, const nGoods& price, PopupText text, SpriteRef face = {});
    void Bind(Binder& bind) override;

protected:
    void ShowPrice(const BigInt& price);

private:
    Button* btnYes = nullptr;
    Button::Face usualFace_;
    Image* imgBuyIcon = nullptr;
    Label* txtName = nullptr;
};
