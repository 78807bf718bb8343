#pragma once

#include <vector>

#include "data/store/char_stats.h"
#include "engine/scene/component.h"

class BuyRow;
class HeldLevelUp;
class RecyclingView;
class Tabs;

// The stats that are bought with gold, or with level points, a row each; and how many levels a step buys.
class StatLinesPanel : public Component {
public:
    void Attach(HeldLevelUp& levelUp) { levelUp_ = &levelUp; }
    void Enter();
    void Draw();
    bool AnyAffordable() const;  // a single level, whatever a step buys

    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    bool ForGold() const { return paidWith_ == DataHandler::PaidWith::Gold; }
    const OrderedMap<int, dCharStat>& Lines() const;
    bool IsOpen(const dCharStat& line) const;
    BigInt Held() const;
    bool BuysMost() const;
    int Stride(const dCharStat& line) const;
    BigInt Price(const dCharStat& line, int levels) const;
    std::string Condition(const dCharStat& line) const;
    void DrawRow(BuyRow& row, const dCharStat& line);
    void Raise(BuyRow& row, int id);

    DataHandler::PaidWith paidWith_ = DataHandler::PaidWith::Gold;
    RecyclingView* list_ = nullptr;
    Tabs* multiplier_ = nullptr;
    HeldLevelUp* levelUp_ = nullptr;
    BigInt drawnWith_;        // what was held then
    std::vector<int> order_;  // of the lines' ids; it stays, so that no row moves away under a finger
};
