/*
 * Fits the endless boss battle with the season's data: `arcade.rules` supplies the backgrounds,
 * time limit, boss and attack bonuses, and `arcade.bossHealths` the steps of health. Two callbacks
 * share `canTaunt_`: ShowTime decides it anew, and OnDamageTaken uses it up at the next hit on the
 * boss.
 */
#include "battle/modes/arcade_mode.h"

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "store/families/arcade.h"

using DataHandler::arcade;

namespace {

constexpr Vec2 BossPosition{0, 2.1f};
// Seconds until the second background appears, together with the hero.
constexpr float SecondBackgroundDelay = 2.1f;

// Adds up the values of those of the three effect slots that have this type. With the slots
// (ZSkillAtk, 10), (ZNormalAtk, 20) and (ZSkillAtk, 5), it returns 15 for ZSkillAtk, and 0 for a
// type in no slot.
int SeasonBonus(eEffectType type) {
    return (arcade.rules->efcType1 == type ? arcade.rules->efcValue1 : 0) +
           (arcade.rules->efcType2 == type ? arcade.rules->efcValue2 : 0) +
           (arcade.rules->efcType3 == type ? arcade.rules->efcValue3 : 0);
}

}  // namespace

ArcadeMode::ArcadeMode(Battle& battle)
    : EndlessBossMode(battle, BattleKinds::Arcade, arcade.bossHealths, "arcade_step") {}

BattleSetup ArcadeMode::Setup() const {
    return {.background = arcade.rules->bgId1, .seconds = arcade.rules->timeOut};
}

void ArcadeMode::OnBegin() {
    EndlessBossMode::OnBegin();
    battle_.hero.SetAttackBonus(SeasonBonus(eEffectType::ZSkillAtk), SeasonBonus(eEffectType::ZNormalAtk),
                                SeasonBonus(eEffectType::ZSummonAtk));
    Delay(SecondBackgroundDelay, [this] {
        battle_.background.Show(arcade.rules->bgId2);
        Sounds::PlayEffect(SoundName::Switch);
    });
}

void ArcadeMode::SetUpEnemies() {
    SummonBoss(arcade.rules->monId, arcade.rules->def, BossPosition);
}

// Decides each second whether the boss may taunt, with a chance of three in four. It never does in the first
// second.
void ArcadeMode::ShowTime(int seconds) {
    EndlessBossMode::ShowTime(seconds);
    // Int leaves out its upper bound, so it draws 0 to 3. The flag is overwritten, so unused
    // permissions don't add up.
    canTaunt_ = battle_.flow.IsFighting() && GameRandom().Int(0, 4) != 0;
}

void ArcadeMode::OnDamageTaken(const Fighter& target, const BigInt& damage) {
    EndlessBossMode::OnDamageTaken(target, damage);
    if (&target != &Boss() || !canTaunt_) return;
    canTaunt_ = false;
    battle_.hud.speech.Taunt();
}

void ArcadeMode::ShowNumbers() {
    bar_.ShowNumbers(LocalizationText::GetText("efc1") + " " +  // "Damage".
                     FormatString::TextBigNumber(result_.damageDealt));
}
