#include "battle/battle_parts.h"

#include "battle/battle_tables.h"
#include "core/global.h"
#include "data/store/player.h"
#include "engine/base/save_store.h"

BattleParts::BattleParts(const BattleScene& scene, BattleHost& host)
    : qzChar(*scene.hero),
      ptcLvUpChar(*scene.levelUp),
      hud(*scene.spare),
      test(*hud.Parts().Find("canvasUI")),
      skills(hud.Parts()),
      combat(host, skills),
      effects(combat, *scene.strikes),
      timed(combat),
      shade(*scene.shade),
      monsters(combat, *scene.enemies),
      background(*scene.background, *scene.overlay),
      drops(*scene.loot),
      rewards(drops, hud),
      flow(*this),
      stage(*this),
      dungeon(*this),
      bRetry(DataHandler::PlayData->stageRepeat) {
    combat.effects = &effects;
    qzChar.Join(combat, eCreatureClass::character, Battlefield::Hero, true);
    scene.enemyHero->Join(combat, eCreatureClass::charEnemy, Battlefield::EnemyHero, false);
    for (const Fighter* fighter : combat.field.fighters) hud.bars.Follow(*fighter);
    hud.FollowHero(qzChar.object);
    combat.numbers.Fill(hud.Parts().Find("Damages"), hud.Parts().Find("CharDamages"),
                        hud.Parts().Find("AddDamages"));
    combat.numbers.bOnDamageText = Saves().Load(Global::DamageTextKey, true);
    combat.bOnSkillEffect = Saves().Load(Global::SkillEffectKey, true);
}

void BattleParts::SetBattleType(eBattleType type) {
    const Battle::Kind& kind = Battle::KindOf(type);
    combat.field.battleType = type;
    combat.field.letsPush = kind.pushes;
    combat.field.letsStun = kind.stuns;
}

void BattleParts::SetMode(eBattleType type, BattleMode& next) {
    SetBattleType(type);
    mode = &next;
    // Nothing of a night's run reaches another battle.
    combat.field.night = {};
    qzChar.ClearHordeNightStats();
}
