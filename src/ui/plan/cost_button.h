#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/records/goods.h"
#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class Button;
class Image;
class Label;

// A button with a verb, such as "Enhance", and a price below it. It is gray, with a red price, while the
// player can't pay, which it checks by itself. A tap on the gray button calls no handler, but shows what is
// missing.
class CostButton : public Component {
public:
    Button* button = nullptr;

    void SetPrice();              // Shows no price.
    void SetPrice(nGoods price);  // The button compares the price with what the player has.
    // Shows a price that the screen checks itself. If the player can't pay it, pass the reason as `missing`:
    // it grays the button out, and a tap shows it.
    void SetPrice(SpriteRef icon, std::string price, std::string missing = {});
    // Grays the button out until the next SetPrice. A tap then shows the reason. An empty reason changes
    // nothing.
    void SetLockReason(std::string reason);
    void SetVerb(std::string textKey);
    void SetVerbText(std::string text);
    void SetBadge(bool shown);
    bool IsInteractable() const;

    static std::string MissingGoodsText(int type, int id);  // Returns "Not enough: Gold".

    void Bind(Binder& bind) override;
    void LateFrame() override { UpdateInteractable(); }

private:
    bool CanPay() const;
    void ShowPrice(SpriteRef icon, std::string text);
    void UpdateInteractable();

    Label *verb_ = nullptr, *priceText_ = nullptr;
    Image* priceIcon_ = nullptr;
    Object *priceLine_ = nullptr, *badge_ = nullptr;
    bool centered_ = true;  // Whether icon and price are centered below the verb.
    std::optional<nGoods> price_;
    std::string disabledReason_;
};
