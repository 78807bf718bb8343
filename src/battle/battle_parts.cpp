/*
 * Builds the parts of a battle from the scene's objects and switches between kinds of battle. The
 * constructor sets the rules of the stages, then connects the HUD to the fighters and loads the
 * saved display settings. Later, SetMode applies another kind's rules before it points mode at the
 * new mode, which it borrows and doesn't own.
 */
#include "battle/battle_parts.h"

#include "battle/battle_tables.h"
#include "core/global.h"
#include "data/store/player.h"
#include "engine/base/save_store.h"

// Members are built in the order of the header, so hud and combat exist before the parts that use
// them. flow, stage and dungeon receive this object half built: their constructors can't rely on
// mode or bRetry yet.
BattleParts::BattleParts(const BattleScene& scene, BattleHost& host)
    : qzChar(*scene.hero),
      ptcLvUpChar(*scene.levelUp),
      hud(*scene.spare),
      combat(host, {*scene.hero, *scene.enemyHero, *scene.strikes, *scene.shade}),
      pause(combat.field.pause.Take()),
      test(*hud.Parts().Find("canvasUI"), combat.meter),
      skills(hud.Parts(), combat),
      monsters(combat, *scene.enemies),
      background(*scene.background, *scene.overlay, combat.field.area),
      drops(*scene.loot),
      rewards(drops, hud),
      flow(*this),
      stage(*this),
      dungeon(*this),
      bRetry(DataHandler::PlayData->stageRepeat) {
    SetBattleType(eBattleType::Stage);
    for (const Fighter* fighter : combat.field.fighters) hud.bars.Follow(*fighter);
    hud.FollowHero(qzChar.object);
    combat.numbers.Fill(hud.Parts().Find("Damages"), hud.Parts().Find("CharDamages"),
                        hud.Parts().Find("AddDamages"));
    combat.numbers.on = Saves().Load(Global::DamageTextKey, true);
    combat.showsSkillEffects = Saves().Load(Global::SkillEffectKey, true);
}

void BattleParts::SetBattleType(eBattleType type) {
    // Without a map, KindOf passes over the HordeNight rows for maps 1 and 2 and takes the one
    // with map 0. All three have the same pushes and stuns.
    const Battle::Kind& kind = Battle::KindOf(type);
    using enum eBattleType;
    this->type = type;
    combat.SetRules({.duel = type == Pvp,
                     .pushes = kind.pushes,
                     .stuns = kind.stuns,
                     .movable = type != RobotDungeon,
                     .slowsInPause = type == HordeNight,
                     .endlessReach = type == RobotDungeon,
                     .flashes = type != RobotDungeon,
                     .winces = type == Arcade,
                     .heroDies = type != HordeNight,
                     .ownSkills = type == Stage,
                     .startsAutomatic = type == Pvp || type == HordeNight,
                     .pickedSkills = type == HordeNight});
}

void BattleParts::SetMode(eBattleType type, BattleMode& next) {
    SetBattleType(type);
    mode = &next;
}
