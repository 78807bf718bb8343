#pragma once

#include "engine/base/geometry.h"
#include "engine/scene/component.h"

class Gauge;
class GoodsItem;
class Image;
class Label;
struct dMission;

// The current mission on the main layer: its goal, progress and reward. A tap leads to where the player
// can reach the goal. Once the goal is reached, a tap claims the reward. The bar checks the store regularly
// by itself.
class MissionBar : public Component {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    void Refresh();
    void DrawMission(const dMission& mission);
    void Tap();
    void Fold(bool folded);
    Routine Claim();

    Image* bar_ = nullptr;
    GoodsItem* reward_ = nullptr;
    Label* goal_ = nullptr;
    Gauge* progress_ = nullptr;
    Object *missionInfo_ = nullptr, *go_ = nullptr, *done_ = nullptr;
    Object *allDone_ = nullptr, *allDoneFolded_ = nullptr, *arrow_ = nullptr;
    Vec2 size_;
    bool folded_ = false;
    int shownMission_ = 0;
    bool claimableShown_ = false;
    double lastRefreshTime_ = -1;  // Real time.
    unsigned viewChangeCount_ = 0;
};
