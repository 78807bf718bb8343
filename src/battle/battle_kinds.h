#pragma once

#include <optional>

#include "battle/transitions.h"
#include "combat/battle_rules.h"
#include "data/records/battle_type.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"
#include "main_layer/hud_layout.h"

constexpr Vec2 DefaultHeroPosition{0, -2};

// One unit of a background picture is this many units of the field.
constexpr float FieldScale = 2.5f;

// Returns the area where fighters can walk, from its size and center on the background.
constexpr Rect Ground(Vec2 size, Vec2 center = {0, -1}) {
    return {(center.x - size.x / 2) * FieldScale, (center.y - size.y / 2) * FieldScale, size.x * FieldScale,
            size.y * FieldScale};
}

// The values of one kind of battle. What needs code is in its BattleMode.
struct BattleKind {
    // The delays of SideMode::EndBattle, both in seconds from its call.
    struct Ending {
        float resultDelay = 1.5f;  // Then the screen gets the result.
        float fadeDelay = 1.5f;    // Then the field fades out.
    };
    // The question when the player wants to leave.
    struct LeaveQuestion {
        static constexpr int PopupGroup = 600;  // QuestionPopup::DeclineGroup finds the popup by this number.
        const char* textKey = "msg_dungeonout";
        bool stopsTime = true;
        bool isDestructive = false;  // The player loses something by leaving.
    };

    eBattleType type;
    HudLayout hudLayout = HudLayouts::Waves;
    BattleRules rules{};
    BGM music = BGM::stage;
    Rect ground = Ground({19, 13});
    // The hero appears at a random distance of up to heroScatter from heroPosition.
    Vec2 heroPosition = DefaultHeroPosition, heroScatter{};
    // The camera's first position. If empty, it begins at the hero.
    std::optional<Vec2> cameraPosition;
    bool cameraFollowsHero = true;
    // See BattleCamera::SetReach. With less, the buttons would cover a hero at the field's edges.
    float cameraReach = 36;
    bool steerable = true;          // The joystick moves the hero.
    const char* scenery = nullptr;  // A template in content/templates/scenery.xml.
    const Transition* entryTransition = &Transitions::IntoDungeon;
    const Transition* exitTransition = &Transitions::NextArea;
    Ending ending{};
    LeaveQuestion leaveQuestion{};
};

// Dungeons have their rows in spawn/dungeons.cpp.
namespace BattleKinds {

inline constexpr BattleKind Stage{.type = eBattleType::Stage,
                                  .hudLayout = HudLayouts::Stage,
                                  .rules = {.canChangeSkillSettings = true},
                                  .entryTransition = &Transitions::FirstStage};

inline constexpr BattleKind Duel{
    .type = eBattleType::Pvp,
    .hudLayout = HudLayouts::Duel,
    .rules = {.duel = true, .startsWithAutoSkills = true},
    .music = BGM::pvp,
    .ground = Ground({10, 5}),
    .heroPosition = {-10, 0},
    .cameraPosition = Vec2{},
    .cameraFollowsHero = false,
    .steerable = false,
    .entryTransition = &Transitions::IntoDuel,
    .exitTransition = &Transitions::FirstStage,
    .ending = {.resultDelay = 1, .fadeDelay = 1},
    .leaveQuestion = {.textKey = "msg_exitnoreward", .stopsTime = false, .isDestructive = true}};

inline constexpr BattleKind Raid{.type = eBattleType::Sos,
                                 .hudLayout = HudLayouts::Steps,
                                 .rules = {.enemiesCanBePushed = false, .enemiesCanBeStunned = false},
                                 .music = BGM::pvp,
                                 .ground = Ground({8.5f, 4.5f}, {-2, -2.5f}),
                                 .heroPosition = {-12, -6},
                                 .cameraPosition = Vec2{0, -1.5f},
                                 .entryTransition = &Transitions::IntoRaid,
                                 .exitTransition = &Transitions::FirstStage,
                                 .leaveQuestion = {.textKey = "msg_exitnotdecjoin", .stopsTime = false}};

inline constexpr BattleKind Arcade{
    .type = eBattleType::Arcade,
    .hudLayout = HudLayouts::Steps,
    .rules = {.enemiesCanBePushed = false, .undyingPlayHitReaction = true},
    .music = BGM::arcade,
    .ground = Ground({10, 1.05f}, {0, 0.25f}),
    .heroPosition = {-10, -0.5f},
    .cameraPosition = Vec2{0, 2.5f},
    .cameraFollowsHero = false,
    .entryTransition = &Transitions::IntoArcade,
    .exitTransition = &Transitions::FirstStage,
    .leaveQuestion = {.textKey = "msg_exitnoscore", .stopsTime = false, .isDestructive = true}};

inline constexpr BattleKind Night{.type = eBattleType::HordeNight,
                                  .hudLayout = HudLayouts::Night,
                                  .rules = {.slowsApplyInPause = true,
                                            .heroCanDie = false,
                                            .startsWithAutoSkills = true,
                                            .skillsFromCards = true},
                                  .music = BGM::relic,
                                  .heroPosition = {},
                                  .steerable = false,
                                  .entryTransition = &Transitions::BeforeNight,
                                  .exitTransition = &Transitions::FirstStage,
                                  .leaveQuestion = {.textKey = "HordeNight_exit", .stopsTime = false}};

inline constexpr BattleKind Tower{.type = eBattleType::Tower,
                                  .music = BGM::robot,
                                  .ground = Ground({19, 13.5f}, {0, -2}),
                                  .entryTransition = &Transitions::IntoTower,
                                  .exitTransition = &Transitions::FirstStage,
                                  .ending = {.resultDelay = 0},
                                  .leaveQuestion = {.textKey = "msg_exitnow", .stopsTime = false}};

}  // namespace BattleKinds
