#pragma once

#include "liveops/events/event_panel.h"

class OfferCard;
class RecyclingView;
struct nRewardLimit;

// Sells goods for event coins, each a limited number of times.
class ExchangePanel : public EventPanel {
public:
    using EventPanel::EventPanel;

    void Bind(Binder& bind) override;
    void Draw() override;
    bool HasBadge() const override;
    std::vector<std::string> HeadAmounts() const override { return {"tradeCoin", "gems"}; }

private:
    void ShowOffer(OfferCard& card, int index);
    void Trade(const nRewardLimit& offer);

    RecyclingView* list_ = nullptr;
};
