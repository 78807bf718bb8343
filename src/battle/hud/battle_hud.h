#pragma once

#include <array>
#include <optional>
#include <string>

#include "battle/hud/battle_cover.h"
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

// What the battle shows over the field: title, clock and waves, skills, bars, speech, and how it ended.
class BattleHud {
    HudParts parts_;  // first, because the members below are found through it

public:
    BattleHud(Object& spare, Combat& combat);

    void ShowKind(const BattleKind& kind);  // the groups and buttons that it has
    void ShowTitle(const std::string& title);
    void ShowTime(int seconds);
    void ShowRepeat();  // whether a won stage is played again
    void AnnounceBoss();
    void Announce(int monster, bool boss);  // an elite or a boss, by its name where it has one
    void FadeBanner(float wait = 0);
    void ShowLevelUp();
    void Withdraw();      // what belongs to the last battle and would stand over the next one
    void Step(float dt);  // announcements are out of sight while a screen or the defeat is open

    const HudParts& Parts() const { return parts_; }

    WaveBar waves;
    FighterBars bars;
    BattleCover cover;
    Speech speech;
    ResultWindows results;
    SkillBar skills;

private:
    enum class Sight { Everything, Fighters, Place, Nothing };  // of the field

    void Show(Sight sight);
    void ShowBanner(const std::string& key, bool boss);

    Label *title_, *time_;
    Object *bossBanner_, *joystick_;
    bool steerable_ = true;
    LevelUpEffect* levelUp_;
    Canvas* overField_;
    std::array<Canvas*, 3> sheets_;  // of banners and windows
    Sight sight_ = Sight::Everything;
    std::optional<uint32_t> wholeMask_;  // the camera's, while it sees everything
    Tween bannerFade_;
};
