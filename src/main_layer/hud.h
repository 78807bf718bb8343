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
    // Until SetLayout is called, shows only what both the current and the next layout have.
    static void ExpectLayout(const HudLayout& next);

    // The checkbox with which a dungeon goes on to its next level.
    static void SetAutoNext(bool on);
    static bool AutoNext();

    // The button for leaving is disabled until the fight begins.
    static void AllowLeaving(bool allowed);
    // Asks whether to leave the battle or, in the stages, the game.
    static void Leave();

    static void ShowHotTime(const std::string& timeLeft);  // Hides it if the text is empty.

    void Bind(Binder& bind) override;
    void Created() override;
    void LateFrame() override;

private:
    void Refresh();
    void DrawSkillSets();

    HudLayout layout_ = HudLayouts::Lobby, next_ = layout_;
    std::array<Canvas*, 2> halves_{};
    std::array<Object*, size_t(HudRight::Count)> right_{};
    std::array<Object*, size_t(HudLeft::Count)> left_{};
    std::vector<std::pair<HudItem, Object*>> items_;
    std::array<Object*, 6> skillSets_{}, skillLocks_{};
    Object* skillSetsLabel_ = nullptr;
    ScreenButton* gift_ = nullptr;
    Button* leave_ = nullptr;
    Toggle* autoNext_ = nullptr;
    Object* hotTime_ = nullptr;
    Label* hotTimeLeft_ = nullptr;
    double refreshed_ = -1;  // Real time of the last Refresh.
    unsigned views_ = 0;     // ViewChanges::Count() at the last Refresh.
};
