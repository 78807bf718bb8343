#pragma once

#include "engine/base/geometry.h"
#include "engine/scene/component.h"

class Gauge;
class GoodsItem;
class Image;
class Label;
struct dMission;

// The guide's current step on the main layer: what to do, how far the player is, and what it brings. A tap
// leads there and, once it is done, claims it. It looks at the store by itself, so nobody has to tell it.
class MissionBar : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void LateFrame() override;

private:
    void Refresh();
    void DrawStep(const dMission& mission);
    void Tap();
    void Fold(bool folded);
    Routine Claim();

    Image* bar_ = nullptr;
    GoodsItem* reward_ = nullptr;
    Label* goal_ = nullptr;
    Gauge* progress_ = nullptr;
    Object *step_ = nullptr, *go_ = nullptr, *done_ = nullptr;
    Object *allDone_ = nullptr, *allDoneFolded_ = nullptr, *arrow_ = nullptr;
    Vec2 size_;
    bool folded_ = false;
    int drawn_ = 0;          // the mission whose reward is shown
    bool shines_ = false;    // it waits to be claimed
    double refreshed_ = -1;  // real time
    unsigned views_ = 0;     // changes counted at that time
};
