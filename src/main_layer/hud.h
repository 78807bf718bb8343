#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "main_layer/hud_layout.h"
#include "ui/kit/scene_singleton.h"

class Button;
class Canvas;
class Label;
class ScreenButton;
class Toggle;

// The main layer over the battle. It shows the groups and buttons that fit the kind of battle, and is hidden
// below a full screen.
class Hud : public Component, public SceneSingleton<Hud> {
public:
    static void SetLayout(const HudLayout& layout);
    // Until SetLayout is called, shows only what both the current and the next layout have. The skill sets
    // are locked if one of the two locks them.
    static void PrepareLayout(const HudLayout& next);

    // The checkbox that starts the next level of a dungeon, or the next duel, automatically.
    static void SetAutoNext(bool on);
    static bool AutoNext();

    // The button for leaving is enabled only during the fight.
    static void AllowLeaving(bool allowed);
    // Asks whether to leave the battle or, in the stages, the game.
    static void ConfirmLeave();

    static void ShowHappyHour(const std::string& timeLeft);  // Hides it if the text is empty.

    void Bind(Binder& bind) override;
    void Created() override;
    void LateFrame() override;

private:
    void Refresh();

    HudLayout layout_ = HudLayouts::Stage, nextLayout_ = layout_;
    std::array<Canvas*, 2> canvases_{};
    std::array<Object*, size_t(HudRight::Count)> rightGroups_{};
    std::array<Object*, size_t(HudLeft::Count)> leftGroups_{};
    std::vector<std::pair<HudItem, Object*>> items_;
    std::array<Object*, 6> skillLocks_{};
    ScreenButton* openingGift_ = nullptr;
    Button* leaveButton_ = nullptr;
    Toggle* autoNext_ = nullptr;
    Object* happyHour_ = nullptr;
    Label* happyHourTime_ = nullptr;
    double refreshTime_ = -1;   // Real time of the last Refresh.
    unsigned viewChanges_ = 0;  // ViewChanges::Count() at the last Refresh.
};
