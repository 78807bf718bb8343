#pragma once

#include <array>
#include <vector>

#include "engine/scene/component.h"
#include "ui/main/hud_layout.h"

class Canvas;
class Label;
class ScreenButton;
class Toggle;

// The main layer over the battle: which of its groups and buttons show. Buttons of other screens come and go
// with them.
class Hud : public Component {
public:
    void Bind(Binder& bind) override;
    void Created() override;
    void LateFrame() override;

    void SetRight(EnumSet<HudRight> shown);
    void SetLeft(EnumSet<HudLeft> shown);
    void SetItems(EnumSet<HudItem> shown, bool autoOn);
    void CloseRewardEvent();
    void RefreshButtons();  // their dots and locks

    void HotTime(bool on);
    void HotTimer(std::string timer);

private:
    void ShowRewardEvent(bool shown);
    void ShowSkills();

    Canvas *canvasRight = nullptr, *canvasLeft = nullptr;
    std::array<Object*, static_cast<size_t>(HudRight::Count)> right_{};
    std::array<Object*, static_cast<size_t>(HudLeft::Count)> left_{};
    std::array<std::vector<Object*>, static_cast<size_t>(HudItem::Count)> items_;
    std::array<Object*, 6> skillPreset{};  // over the presets that a battle locks
    ScreenButton* btnRewardEvent = nullptr;
    Object* hotTimeActive = nullptr;
    Label* txtTimer = nullptr;
    Toggle* toggleDungeonAuto = nullptr;
    double refreshed_ = -1;  // real time
    unsigned views_ = 0;     // changes counted at that time
    bool skillsWanted_ = false;
};
