#pragma once

#include "modes/challenges/result_screen.h"

class Gauge;
class Lines;
class TierBadge;

// What a duel has brought. A new tier bursts out of the old emblem once the points are counted.
class ArenaResult : public ResultScreen {
public:
    void Bind(Binder& bind) override;

    void Show(bool won, int gained, int tierBefore);  // the store knows the new points and tier

private:
    void Counting(float progress) override;
    void ShowTier(int tier);

    TierBadge* badge_ = nullptr;
    Label *tierName_ = nullptr, *tickets_ = nullptr;
    Object* newTier_ = nullptr;
    Gauge* gauge_ = nullptr;
    Lines* lines_ = nullptr;
    int gained_ = 0, shownTier_ = 0;
};
