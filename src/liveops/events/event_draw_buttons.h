#pragma once

#include <functional>
#include <string>

class Binder;
class CostButton;
struct dEventInfo;

// The two buttons of an event that is played with coins: a single draw, or as many draws as the player can
// pay for, up to EventRules::MaxDraws.
class EventDrawButtons {
public:
    // The second button never offers fewer draws, even if the player can't pay for so many.
    static constexpr int MinManyCount = 10;

    void Bind(Binder& bind, const std::string& path, std::function<void(int count)> draw);
    // The player can pay for `payable` draws, and the event still offers `remaining` draws.
    void Show(const dEventInfo& event, int coinType, const char* verbKey, int payable, int remaining);

private:
    CostButton *one_ = nullptr, *many_ = nullptr;
    int manyCount_ = MinManyCount;
};
