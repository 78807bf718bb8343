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

// The content of an offer's card.
struct Offer {
    std::string name;
    std::vector<nGoods> goods;  // The goods of one purchase.
    SpriteRef picture;          // For packs and gems. If null, the card shows the first of the goods.
    std::string description;    // Beside the picture, such as the bonuses of an outfit.
    std::string period;         // "Month"; empty if the purchases aren't limited.
    // How many purchases are left in that period, and how many it allows.
    int remaining = 0, limit = 0;
    nGoods price;            // GoodsType::Ads means that the player watches an advertisement.
    std::string moneyPrice;  // A price in money, which replaces `price`. It can't be paid in this version.
    int mileage = 0;         // The mileage points for one purchase.
    std::string lockReason;  // Empty once it is unlocked.
    bool soldOut = false;

    // The text key for the button that buys it: "Buy", "Watch ad", or "Free" if the player needn't watch any.
    const char* VerbKey() const;
    // Makes the offer for a row of the shop or the guild's shop. The screen sets the picture, because its
    // atlas contains it.
    static Offer Of(const dShop& row);
    std::string SoldOutText() const;  // Says "owned" if the player has all the goods.
};

// A card with an offer, 324 × 298 points, three in a row. The shop, the guild's shop and the exchange use it.
class OfferCard : public Component {
public:
    std::function<void()> onBuy;
    // Called at a tap on the card. By default the tap explains the first goods.
    std::function<void()> onTap;

    void Show(const Offer& offer);

    void Bind(Binder& bind) override;

private:
    void ShowGoods(const Offer& offer);
    void ShowTiles(const std::vector<nGoods>& goods);
    void ShowPrice(const Offer& offer);
    void ShowOverlay(const Offer& offer);

    nGoods firstGoods_;
    Label *name_ = nullptr, *amount_ = nullptr, *period_ = nullptr, *remaining_ = nullptr,
          *mileage_ = nullptr, *overlayText_ = nullptr, *description_ = nullptr;
    Image *picture_ = nullptr, *overlayIcon_ = nullptr;
    GoodsGrid* tiles_ = nullptr;
    Vec2 tilesSize_;
    CostButton *buy_ = nullptr, *watchAd_ = nullptr;
    Object *rays_ = nullptr, *mileageMark_ = nullptr, *overlay_ = nullptr;
};
