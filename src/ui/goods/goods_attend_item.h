#pragma once

#include <functional>

#include "ui/goods/goods_item.h"

class Button;

// One day of an attendance board.
class GoodsAttendItem : public GoodsItem {
public:
    void SetDay(int day);
    // After so many claimed days; `today` is still to be claimed. True when it is this one.
    bool SetIconWithDay(bool today, int day);
    bool GetBadge() const;
    void SetComp();  // claimed just now
    void SetGoods(int type, int id, const BigInt& count, bool pvp = false, bool isNew = false) override;
    void SetSecendGoods(int type, int id);
    void BtnPress() override;

    std::function<void(int day)> CheckAttend;  // claims it; the board tells how

    void Bind(Binder& bind) override;

private:
    void Show(bool claimable, bool locked);

    Button* selfBtn = nullptr;
    Label* txtDay = nullptr;
    Object *objLock = nullptr, *badge = nullptr;
    Image* imgIcon_2 = nullptr;
    int thisDay = 0;
};
