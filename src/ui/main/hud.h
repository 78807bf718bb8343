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
    void Frame() override;

    void Show(bool shown);
    void SetRight(EnumSet<HudRight> shown);
    void SetLeft(EnumSet<HudLeft> shown);
    void SetItems(EnumSet<HudItem> shown, bool autoOn);
    void CloseRewardEvent();
    void RefreshButtons();  // their dots and locks

    void HotTime(bool on);
    void HotTimer(std::string timer);

    void ToggleMenu();
    bool CloseMenu();  // whether it was open
    bool MenuOpen() const;

private:
    void ShowRewardEvent(bool shown);
    void ShowSkills();

    Object *canvasRight = nullptr, *canvasLeft = nullptr;
    std::array<Object*, static_cast<size_t>(HudRight::Count)> right_{};
    std::array<Object*, static_cast<size_t>(HudLeft::Count)> left_{};
    std::array<std::vector<Object*>, static_cast<size_t>(HudItem::Count)> items_;
    std::array<Object*, 6> skillPreset{};  // over the presets that a battle locks
    ScreenButton* btnRewardEvent = nullptr;
    Object *mainMenuBadge = nullptr, *hotTimeActive = nullptr;
    Label* txtTimer = nullptr;
    Toggle* toggleDungeonAuto = nullptr;
    Canvas* canvasMenu = nullptr;
    Object* menu_ = nullptr;
    std::vector<ScreenButton*> buttons_;
    double refreshed_ = -1;  // real time
    size_t screens_ = 0;     // registered at that time
    bool skillsWanted_ = false;
};
