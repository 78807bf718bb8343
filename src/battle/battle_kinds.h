#pragma once

#include <optional>

#include "battle/transitions.h"
#include "combat/battle_rules.h"
#include "data/records/battle_type.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"
#include "main_layer/hud_layout.h"

constexpr Vec2 HeroHome{0, -2};

// The pictures of the places are drawn smaller than the field is.
constexpr float FieldScale = 2.5f;

// Where fighters may walk, from its size and middle on the picture.
constexpr Rect Ground(Vec2 size, Vec2 middle = {0, -1}) {
    return {(middle.x - size.x / 2) * FieldScale, (middle.y - size.y / 2) * FieldScale, size.x * FieldScale,
            size.y * FieldScale};
}

// One kind of battle, as far as values tell it; the rest is its BattleMode.
struct BattleKind {
    // How a battle that a screen began closes, in seconds after its outcome.
    struct Ending {
        float result = 1.5f;  // the screen hears it
        float cover = 1.5f;   // the field fades out
    };
    // The question to a player who wants to leave.
    struct Question {
        static constexpr int Group = 600;  // of the popup, by which it is withdrawn
        const char* text = "msg_dungeonout";
        bool stopsTime = true;  // while he thinks
        bool destroys = false;  // he loses something by a yes
    };

    eBattleType type;
    HudLayout hud = HudLayouts::Waves;
    BattleRules rules{};
    BGM music = BGM::stage;
    Rect ground = Ground({19, 13});
    Vec2 hero = HeroHome, heroScatter{};  // the hero comes in up to so far from there
    std::optional<Vec2> camera;           // where it stands at first, if not on the hero
    bool cameraFollows = true;
    float cameraReach = 25;         // how far to the left and right it may see
    bool steerable = true;          // by the joystick
    const char* scenery = nullptr;  // a template that stands on the field
    const Transition* wayIn = &Transitions::IntoDungeon;
    const Transition* wayBack = &Transitions::NextArea;
    Ending ending{};
    Question leaving{};
};

// The dungeons have their rows in spawn/dungeons.cpp.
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
    .cameraReach = 45,  // it goes with him to both sides, as he carries the light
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
