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

// Nine sections of offers, a tab each. A jump chooses the section.
class ShopScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override;
    int InnerView() const override;
    void CloseInnerView() override;

    eShopType Section() const;
    void Collect();  // the offers of the section that can be had now
    void LeaveEmptyTab();
    void LeaveShutTab();
    void DrawCard(OfferCard& card, int offer);
    void Buy(int offer);

    RecyclingView* list_ = nullptr;
    Countdown* clock_ = nullptr;
    PackContents* contents_ = nullptr;
    std::vector<int> offers_;  // by their ids
    AtlasRef pictures_;        // of packs, since the first opening
    bool visited_ = false;
    ListenerGuard month_, stages_;
};
