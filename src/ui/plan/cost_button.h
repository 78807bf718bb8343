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

// A button with its price under its verb. It has its colour while it can be done and paid, and follows the
// store in that; grey, its handlers aren't called and a tap says what is missing.
class CostButton : public Component {
public:
    Button* button = nullptr;

    void Offer();              // for nothing
    void Offer(nGoods price);  // in goods that the store counts
    // A price that its screen counts. `missing` is what a tap says where it can't be paid, else empty.
    void Offer(SpriteRef icon, std::string price, std::string missing = {});
    // After an Offer: grey whatever is held, until the next Offer. An empty reason changes nothing.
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
    bool centred_ = true;  // icon and price stand together under the verb
    std::optional<nGoods> price_;
    std::string refusal_;
};
