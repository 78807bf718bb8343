#pragma once

#include "battle/battle_background.h"
#include "battle/battle_clock.h"
#include "battle/battle_hud.h"
#include "battle/drop_items.h"
#include "battle/modes/dungeon_mode.h"
#include "battle/modes/stage_mode.h"
#include "battle/monster_field.h"
#include "battle/skill_bar.h"
#include "battle/stage_flow.h"
#include "battle/stage_rewards.h"
#include "battle/test_overlay.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"

// The objects of the game scene that a battle needs.
struct BattleScene {
    Hero *hero = nullptr, *enemyHero = nullptr;
    Object *enemies = nullptr, *loot = nullptr, *strikes = nullptr, *spare = nullptr;
    SpriteView *background = nullptr, *shade = nullptr;
    Particles *overlay = nullptr, *levelUp = nullptr;
};

// Everything that a battle is made of. Who needs only a few of them gets those alone.
struct BattleParts {
    BattleParts(const BattleScene& scene, BattleHost& host);

    // From here on another kind of battle runs.
    void SetMode(eBattleType kind, BattleMode& next);
    void SetBattleType(eBattleType type);  // alone, for a mode that is made after it
    void Pause(bool paused) { pause = paused ? combat.field.pause.Take() : Hold(); }
    eBattleType type = eBattleType::Stage;

    Hero& qzChar;
    Particles& ptcLvUpChar;
    BattleHud hud;
    Combat combat;
    Hold pause;
    TestOverlay test;
    SkillBar skills;
    MonsterField monsters;
    BattleBackground background;
    DropItems drops;
    StageRewards rewards;
    BattleClock clock;
    StageFlow flow;
    StageMode stage;
    DungeonMode dungeon;
    BattleMode* mode = &stage;
    bool bRetry = false;  // a won stage is played again
};
