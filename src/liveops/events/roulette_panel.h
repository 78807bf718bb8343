#pragma once

#include <array>

#include "liveops/events/event_draw_buttons.h"
#include "liveops/events/event_panel.h"

class Image;
class Label;
class Particles;
class QuestRow;
class RecyclingView;
struct nRewardLimit;

// A wheel of fortune that is spun for event coins, with more rewards after many spins.
class RoulettePanel : public EventPanel {
public:
    using EventPanel::EventPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;
    std::vector<std::string> HeadAmounts() const override { return {"rouletteCoin", "gems"}; }

private:
    Routine Spin(int count);
    void AnimateWheel(float endDegrees, float seconds, bool speedsUp);
    void SetAngle(float degrees);
    void DrawPrizes();
    void ShowReward(QuestRow& row, const nRewardLimit& reward);
    void ClaimReward(const nRewardLimit& reward);

    static constexpr size_t PrizeCount = 8;
    Image* disc_ = nullptr;
    Image* face_ = nullptr;  // A cartoon face in the middle of the wheel.
    std::array<Object*, PrizeCount> prizes_{};
    Particles* sparks_ = nullptr;
    Label* spinCount_ = nullptr;
    RecyclingView* list_ = nullptr;
    EventDrawButtons buttons_;
    float angleDegrees_ = 0;
    double lastTickTime_ = 0;  // When the pointer last ticked, in real seconds.
};
