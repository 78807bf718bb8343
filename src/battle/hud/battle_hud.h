#pragma once

#include <array>
#include <optional>
#include <string>

#include "battle/hud/black_screen.h"
#include "battle/hud/fighter_bars.h"
#include "battle/hud/hud_parts.h"
#include "battle/hud/result_windows.h"
#include "battle/hud/skill_bar.h"
#include "battle/hud/speech.h"
#include "battle/hud/wave_bar.h"
#include "engine/scene/tween.h"

struct BattleKind;
class Canvas;
struct Combat;
class LevelUpEffect;

// The battle's interface over the field: title, clock, waves, skills, health bars, speech and results.
class BattleHud {
    HudParts parts_;  // First, because the members below are found through it.

public:
    BattleHud(Object& standInParent, Combat& combat);

    void ApplyKind(const BattleKind& kind);  // Shows the parts of the interface that this kind needs.
    void ShowTitle(const std::string& title);
    void ShowTime(int seconds);
    void ShowRepeat();  // Shows whether a stage is repeated after a victory.
    void AnnounceBoss();
    void AnnounceMonster(int monster, bool boss);  // Shows its name, or "boss" or "elite" if it has none.
    void ShowLevelUp();
    // Closes the last battle's banner, questions and defeat window, but not its rewards.
    void Reset();
    void Step();

    const HudParts& Parts() const { return parts_; }

    WaveBar waves;
    FighterBars bars;
    BlackScreen blackScreen;
    Speech speech;
    ResultWindows results;
    SkillBar skills;

private:
    // The parts of the field that are drawn.
    enum class DrawnLayers { Everything, Fighters, Background, None };

    void SetDrawnLayers(DrawnLayers layers);
    void ShowBanner(const std::string& key, bool boss);

    Label *title_, *time_;
    Object *bossBanner_, *joystick_;
    bool hasJoystick_ = true;
    LevelUpEffect* levelUp_;
    Canvas* fieldOverlay_;
    std::array<Canvas*, 2> bannerCanvases_;  // The canvases with banners and windows.
    DrawnLayers drawnLayers_ = DrawnLayers::Everything;
    std::optional<uint32_t> fullMask_;  // The camera's mask while everything is drawn.
    Tween bannerFade_;
};
