#pragma once

#include <functional>

#include "ui/goods/goods_item.h"

class Button;

// One day of an attendance board.
class GoodsAttendItem : public GoodsItem {
public:
    void SetDay(int day, bool special = false);  // a special one stands out before it comes
    // `day` days are claimed; with `today`, the next one can be claimed. Returns true if that is this item's
    // day.
    bool ShowProgress(bool today, int day);
    bool Claimable() const;
    void SetClaimed();  // claimed just now
    void SetGoods(int type, int id, const BigInt& count, bool isNew = false) override;
    void SetSecondGoods(int type, int id);
    void Tapped() override;

    std::function<void(int day)> onClaim;  // claims it; the board tells how

    void Bind(Binder& bind) override;

private:
    void Show(bool claimable, bool claimed);

    Button* button_ = nullptr;
    Label* dayLabel_ = nullptr;
    Object *claimed_ = nullptr, *waiting_ = nullptr, *rays_ = nullptr;
    Image* secondIcon_ = nullptr;
    int day_ = 0;
    bool special_ = false;
};
