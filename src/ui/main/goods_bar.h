#pragma once

#include <array>
#include <vector>

#include "data/store/changes.h"
#include "engine/base/big_int.h"
#include "engine/scene/component.h"
#include "ui/main/counter.h"

class Canvas;
class Image;
class ItemButton;
class Label;

// The player's amounts: gold and gems on the main layer, and the two panels that screens raise above
// themselves, of which one shows at a time. They follow the store.
class GoodsBar : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;

    void SetGoods();                                 // all that the store knows
    void Set(Counter counter, const BigInt& value);  // one, told by whoever changed it
    void SetGachaTokenType(int icode);

    void OpenUpPanel(Counters shown, bool isUp, float addy);
    void OpenLeftPanel(Counters shown);
    void ClosePanel();

private:
    struct Row;
    static const std::vector<Row> rows;
    struct Shown {
        Object *up = nullptr, *left = nullptr;  // its entries in the panels
        Label *main = nullptr, *txtUp = nullptr, *txtLeft = nullptr;
        BigInt value;
    };
    void Refresh(int currency);
    void Roll(Shown& shown, const Row& row, const BigInt& to);
    void OpenPanel(Object* opened, Object* other);

    std::array<Shown, static_cast<size_t>(Counter::Count)> shown_;
    Object *groupUpGood = nullptr, *groupLeftGood = nullptr;
    Canvas* canvasUpUI = nullptr;
    Image* imgUpGachaTicket = nullptr;
    ItemButton* btnGachaGoods = nullptr;  // tells what the summon tokens are
    Listening currency_, supply_;
};
