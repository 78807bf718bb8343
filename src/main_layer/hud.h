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

// The main layer over the battle: which of its groups and buttons show. It isn't drawn below a full screen.
class Hud : public Component, public SceneSingleton<Hud> {
public:
    static void SetLayout(const HudLayout& layout);
    static void ExpectLayout(const HudLayout& next);  // until it is set, only what both have shows

    // The box by which a dungeon goes on to its next level.
    static void SetAutoNext(bool on);
    static bool AutoNext();

    static void AllowLeaving(bool allowed);  // the way out is shut until the fight begins
    static void Leave();                     // asks whether to leave this battle; in the stages, the game

    static void ShowHotTime(const std::string& timeLeft);  // empty: there is none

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
    double refreshed_ = -1;  // real time
    unsigned views_ = 0;     // changes counted at that time
};
