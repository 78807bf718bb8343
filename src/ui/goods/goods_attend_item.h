#pragma once

#include <functional>

#include "ui/goods/goods_item.h"

class Button;

// One day of an attendance board.
class GoodsAttendItem : public GoodsItem {
public:
    void SetDay(int day);
    // After so many claimed days; `today` is still to be claimed. True when it is this one.
    bool ShowProgress(bool today, int day);
    bool Claimable() const;
    void SetClaimed();  // claimed just now
    void SetGoods(int type, int id, const BigInt& count, bool pvp = false, bool isNew = false) override;
    void SetSecondGoods(int type, int id);
    void Tapped() override;

    std::function<void(int day)> onClaim;  // claims it; the board tells how

    void Bind(Binder& bind) override;

private:
    void Show(bool claimable, bool locked);

    Button* button_ = nullptr;
    Label* dayLabel_ = nullptr;
    Object *lock_ = nullptr, *badge_ = nullptr;
    Image* secondIcon_ = nullptr;
    int day_ = 0;
};
