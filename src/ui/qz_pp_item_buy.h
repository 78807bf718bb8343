#pragma once

#include "engine/ui/widgets.h"
#include "ui/qz_pp_item.h"

class BigInt;

// Buying something: the yes button shows the price.
class QZPpItemBuy : public QZPpItem {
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
