#pragma once

#include <optional>

#include "battle/transitions.h"
#include "combat/battle_rules.h"
#include "data/records/battle_type.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"
#include "main_layer/hud_layout.h"

constexpr Vec2 HeroHome{0, -2};

// Backgrounds are drawn at a smaller scale than the field.
constexpr float FieldScale = 2.5f;

// Returns the area where fighters can walk, from its size and center on the background.
constexpr Rect Ground(Vec2 size, Vec2 center = {0, -1}) {
    return {(center.x - size.x / 2) * FieldScale, (center.y - size.y / 2) * FieldScale, size.x * FieldScale,
            size.y * FieldScale};
}

// The values of one kind of battle. What needs code is in its BattleMode.
struct BattleKind {
    // Seconds between the end of a battle that a screen has begun and what follows.
    struct Ending {
        float result = 1.5f;  // The screen gets the result.
        float cover = 1.5f;   // The field fades out.
    };
    // The question when the player wants to leave.
    struct Question {
        static constexpr int Group = 600;  // QuestionPopup::Withdraw closes the popup by this number.
        const char* text = "msg_dungeonout";
        bool stopsTime = true;
        bool destroys = false;  // The player loses something by leaving.
    };

    eBattleType type;
    HudLayout hud = HudLayouts::Waves;
    BattleRules rules{};
    BGM music = BGM::stage;
    Rect ground = Ground({19, 13});
    // The hero appears at a random distance of up to heroScatter from heroPosition.
    Vec2 hero = HeroHome, heroScatter{};
    // The camera's first position. If empty, it begins at the hero.
    std::optional<Vec2> camera;
    bool cameraFollows = true;
    float cameraReach = 25;         // Units to the left and right that the camera can show.
    bool steerable = true;          // The joystick moves the hero.
    const char* scenery = nullptr;  // A template in content/templates/scenery.xml.
    const Transition* wayIn = &Transitions::IntoDungeon;
    const Transition* wayBack = &Transitions::NextArea;
    Ending ending{};
    Question leaving{};
};

// Dungeons have their rows in spawn/dungeons.cpp.
namespace BattleKinds {

inline constexpr BattleKind Stage{.type = eBattleType::Stage,
                                  .hud = HudLayouts::Lobby,
                                  .rules = {.ownSkills = true},
                                  .wayIn = &Transitions::FirstStage};

inline constexpr BattleKind Duel{.type = eBattleType::Pvp,
                                 .hud = HudLayouts::Pvp,
                                 .rules = {.duel = true, .startsAutomatic = true},
                                 .music = BGM::pvp,
                                 .ground = Ground({10, 5}),
                                 .hero = {-10, 0},
                                 .camera = Vec2{},
                                 .cameraFollows = false,
                                 .steerable = false,
                                 .wayIn = &Transitions::IntoDuel,
                                 .wayBack = &Transitions::FirstStage,
                                 .ending = {.result = 1, .cover = 1},
                                 .leaving = {"msg_exitnoreward", false, true}};

inline constexpr BattleKind Raid{.type = eBattleType::Sos,
                                 .hud = HudLayouts::Steps,
                                 .rules = {.pushes = false, .stuns = false},
                                 .music = BGM::pvp,
                                 .ground = Ground({8.5f, 4.5f}, {-2, -2.5f}),
                                 .hero = {-12, -6},
                                 .camera = Vec2{0, -1.5f},
                                 .wayIn = &Transitions::IntoRaid,
                                 .wayBack = &Transitions::FirstStage,
                                 .leaving = {"msg_exitnotdecjoin", false}};

inline constexpr BattleKind Arcade{.type = eBattleType::Arcade,
                                   .hud = HudLayouts::Steps,
                                   .rules = {.pushes = false, .winces = true},
                                   .music = BGM::arcade,
                                   .ground = Ground({10, 1.05f}, {0, 0.25f}),
                                   .hero = {-10, -0.5f},
                                   .camera = Vec2{0, 2.5f},
                                   .cameraFollows = false,
                                   .wayIn = &Transitions::IntoArcade,
                                   .wayBack = &Transitions::FirstStage,
                                   .leaving = {"msg_exitnoscore", false, true}};

inline constexpr BattleKind Night{
    .type = eBattleType::HordeNight,
    .hud = HudLayouts::Night,
    .rules = {.slowsInPause = true, .heroDies = false, .startsAutomatic = true, .pickedSkills = true},
    .music = BGM::relic,
    .hero = {},
    .cameraReach = 45,  // The light that the hero carries must stay in view.
    .steerable = false,
    .wayIn = &Transitions::BeforeNight,
    .wayBack = &Transitions::FirstStage,
    .leaving = {"HordeNight_exit", false}};

inline constexpr BattleKind Tower{.type = eBattleType::Tower,
                                  .music = BGM::robot,
                                  .ground = Ground({19, 13.5f}, {0, -2}),
                                  .wayIn = &Transitions::IntoTower,
                                  .wayBack = &Transitions::FirstStage,
                                  .ending = {.result = 0},
                                  .leaving = {"msg_exitnow", false}};

}  // namespace BattleKinds
