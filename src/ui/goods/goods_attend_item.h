#pragma once

#include <functional>

#include "ui/goods/goods_item.h"

class Button;

// A day on a board of daily gifts.
class GoodsAttendItem : public GoodsItem {
public:
    void SetDay(int day, bool special = false);  // A special day stands out until it is claimed.
    // The first `claimedDays` days are claimed. If `canClaimNext` is true, the day after them can be claimed.
    // Returns whether this item's day can be claimed.
    bool ShowProgress(bool canClaimNext, int claimedDays);
    bool IsClaimable() const;
    void SetClaimed();  // Not used by the game today.
    void SetGoods(int type, int id, const BigInt& count) override;
    void SetSecondGoods(int type, int id);
    void OnTap() override;

    std::function<void(int day)> onClaim;

    void Bind(Binder& bind) override;

private:
    void DrawState(bool claimable, bool claimed);

    Button* button_ = nullptr;
    Label* dayLabel_ = nullptr;
    Object *claimedMark_ = nullptr, *claimableMark_ = nullptr, *rays_ = nullptr;
    Image* secondIcon_ = nullptr;
    int day_ = 0;
    bool isSpecial_ = false;
};
