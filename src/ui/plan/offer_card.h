#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class CostButton;
class GoodsGrid;
class Image;
class Label;
struct dShop;

// What a card says of something that is for sale.
struct Offer {
    std::string name;
    std::vector<nGoods> goods;  // of one purchase
    SpriteRef picture;          // a pack's, beside its tiles; without it the first of the goods is shown
    std::string note;           // beside the picture: what clothes add
    std::string period;         // "This month"; empty where there is no limit
    int left = 0, limit = 0;    // purchases in that period
    nGoods price;               // GoodsType::Ads: for a film
    std::string money;          // a price in money, in place of `price`: it can't be paid here
    int mileage = 0;            // that one purchase adds
    std::string locked;         // what opens it; empty once it is open
    bool soldOut = false;
    bool calls = false;  // with a red dot, where the price can be paid

    // A row of the shop or of the guild's. Its picture is left to the screen, whose atlas holds them.
    static Offer Of(const dShop& row);
    std::string SoldOutText() const;  // the player has it all, or has used up the limit
};

// A card of 324 × 298 with an offer, three in a row: in the shop, the guild's shop and the exchange.
class OfferCard : public Component {
public:
    std::function<void()> onBuy;
    std::function<void()> onTell;  // a tap on the card itself; without it, it tells of the first goods

    void Show(const Offer& offer);

    void Bind(Binder& bind) override;

private:
    void ShowGoods(const Offer& offer);
    void ShowPrice(const Offer& offer);
    void ShowCover(const Offer& offer);

    nGoods first_;
    Label *name_ = nullptr, *amount_ = nullptr, *period_ = nullptr, *left_ = nullptr, *mileage_ = nullptr,
          *reason_ = nullptr, *note_ = nullptr;
    Image *picture_ = nullptr, *sign_ = nullptr;
    GoodsGrid* tiles_ = nullptr;
    CostButton *buy_ = nullptr, *watch_ = nullptr;
    Object *rays_ = nullptr, *mileageMark_ = nullptr, *cover_ = nullptr;
};
