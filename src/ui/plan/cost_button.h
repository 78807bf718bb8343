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

// A button with a verb, such as "Enhance", and a price below it. It is gray while the player can't pay, which
// it checks by itself. A tap on the gray button calls no handler, but shows what is missing.
class CostButton : public Component {
public:
    Button* button = nullptr;

    void Offer();              // Shows no price.
    void Offer(nGoods price);  // The button compares the price with what the player has.
    // For a price that the screen checks itself. If it can't be paid, pass a text as `missing`: it grays the
    // button out and is shown at a tap.
    void Offer(SpriteRef icon, std::string price, std::string missing = {});
    // Grays the button out until the next SetPrice. A tap then shows the reason. An empty reason changes
    // nothing.
    void Refuse(std::string reason);
    void SetVerb(std::string textKey);
    void SetVerbText(std::string text);
    void SetBadge(bool shown);
    bool Possible() const;

    static std::string Missing(int type, int id);  // Returns "Not enough Gold."

    void Bind(Binder& bind) override;
    void LateFrame() override { Follow(); }

private:
    void ShowPrice(SpriteRef icon, std::string text);
    void Follow();

    Label *verb_ = nullptr, *text_ = nullptr;
    Image* icon_ = nullptr;
    Object *priceLine_ = nullptr, *badge_ = nullptr;
    bool centered_ = true;  // Whether icon and price are centered below the verb.
    std::optional<nGoods> price_;
    std::string refusal_;
};
