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

// A button with its price under its verb. It is gray while the player can't pay; it checks the store
// itself. A tap on the gray button calls no handler and shows what is missing.
class CostButton : public Component {
public:
    Button* button = nullptr;

    void Offer();              // without a price
    void Offer(nGoods price);  // a price in goods, which the store counts
    // A price that the screen checks itself. If it can't be paid, `missing` is the message for a tap.
    void Offer(SpriteRef icon, std::string price, std::string missing = {});
    // Grays the button out until the next Offer; `why` is the message for a tap. An empty text changes
    // nothing.
    void Refuse(std::string why);
    void SetVerb(std::string key);
    void SetVerbText(std::string text);
    void SetBadge(bool shown);
    bool Possible() const;

    static std::string Missing(int type, int id);  // "Not enough Gold."

    void Bind(Binder& bind) override;
    void LateFrame() override { Follow(); }

private:
    void ShowPrice(SpriteRef icon, std::string text);
    void Follow();

    Label *verb_ = nullptr, *text_ = nullptr;
    Image* icon_ = nullptr;
    Object *priceLine_ = nullptr, *badge_ = nullptr;
    bool centered_ = true;  // centers icon and price under the verb
    std::optional<nGoods> price_;
    std::string refusal_;
};
