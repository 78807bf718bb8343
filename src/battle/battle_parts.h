#pragma once

#include "battle/battle_background.h"
#include "battle/battle_clock.h"
#include "battle/battle_hud.h"
#include "battle/battle_mode.h"
#include "battle/drop_items.h"
#include "battle/monster_field.h"
#include "battle/skill_bar.h"
#include "battle/stage_flow.h"
#include "battle/stage_rewards.h"
#include "combat/combat.h"
#include "combat/qz_character.h"

// The objects of the game scene that a battle needs.
struct BattleScene {
    QZCharacter *hero = nullptr, *enemyHero = nullptr;
    Object *enemies = nullptr, *loot = nullptr, *spare = nullptr;
    SpriteView* background = nullptr;
    Particles *overlay = nullptr, *levelUp = nullptr;
};

// Everything that a battle is made of. Who needs only a few of them gets those alone.
struct BattleParts {
    BattleParts(const BattleScene& scene, BattleHost& host);

    QZCharacter& qzChar;
    Particles& ptcLvUpChar;
    BattleHud hud;
    SkillBar skills;
    Combat combat;
    MonsterField monsters;
    BattleBackground background;
    DropItems drops;
    StageRewards rewards;
    BattleClock clock;
    StageFlow flow;
    StageMode stage;
    BattleMode* mode = &stage;
    bool bRetry = false;  // a won stage is played again
};
