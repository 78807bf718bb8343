#pragma once

#include <vector>

#include "engine/draw/sprite.h"
#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class Countdown;
class OfferCard;
class PackContents;
class RecyclingView;
enum class eShopType;

// The shop, with a tab for each of its nine sections. A jump selects the section.
class ShopScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

    eShopType Section() const;
    void UpdateOffers();  // Lists the section's current offers.
    void LeaveEmptyTab();
    void DrawCard(OfferCard& card, int id);
    void Buy(int offer);

    RecyclingView* list_ = nullptr;
    Countdown* limitedCountdown_ = nullptr;
    PackContents* contents_ = nullptr;
    int listedTab_ = -1;
    std::vector<int> offerIds_;
    AtlasRef pictures_;  // The pictures of packs and gems, loaded when the shop first opens.
    ListenerGuard eventsListener_, stageListener_;
};
