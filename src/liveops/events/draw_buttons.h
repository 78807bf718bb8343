#pragma once

#include <functional>
#include <string>

class Binder;
class CostButton;
struct dEventInfo;

// The buttons of an event that is played with coins: one draw, or as many as can be had by one request.
class DrawButtons {
public:
    static constexpr int FewestOfMany = 10;

    void Bind(Binder& bind, const std::string& path, std::function<void(int count)> draw);
    // `coins`: the type of the goods that pay. `left`: how many draws there are at all.
    void Show(const dEventInfo& event, int coins, const char* verb, int payable, int left);

private:
    CostButton *one_ = nullptr, *many_ = nullptr;
    int count_ = FewestOfMany;  // of many
};
