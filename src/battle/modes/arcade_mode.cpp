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

constexpr Vec2 BossPlace{0, 2.1f};
constexpr float LightsOnAfter = 2.1f;  // Seconds until the second background, when the hero appears.

int SeasonBonus(eEffectType type) {
    return (arcade.rules->efcType1 == type ? arcade.rules->efcValue1 : 0) +
           (arcade.rules->efcType2 == type ? arcade.rules->efcValue2 : 0) +
           (arcade.rules->efcType3 == type ? arcade.rules->efcValue3 : 0);
}

}  // namespace

ArcadeMode::ArcadeMode(Battle& battle)
    : EndlessBossMode(battle, BattleKinds::Arcade, arcade.bossHealths, "arcade_step") {}

BattlePlan ArcadeMode::Plan() const {
    return {.background = arcade.rules->bgId1, .seconds = arcade.rules->timeOut};
}

void ArcadeMode::Begun() {
    EndlessBossMode::Begun();
    battle_.hero.SetAttackBonus(SeasonBonus(eEffectType::ZSkillAtk), SeasonBonus(eEffectType::ZNormalAtk),
                                SeasonBonus(eEffectType::ZSummonAtk));
    Delay(LightsOnAfter, [this] {
        battle_.background.Show(arcade.rules->bgId2);
        Sounds::PlayEffect(SoundName::Switch);
    });
}

void ArcadeMode::SetUpEnemies() {
    SummonBoss(arcade.rules->monId, arcade.rules->def, BossPlace);
}

// The boss is silent in the first second and in one of four.
void ArcadeMode::ShowTime(int seconds) {
    EndlessBossMode::ShowTime(seconds);
    mayTaunt_ = battle_.flow.Fighting() && Dice().Int(0, 4) != 0;
}

void ArcadeMode::DamageTaken(const Fighter& target, const BigInt& damage) {
    EndlessBossMode::DamageTaken(target, damage);
    if (&target != &Boss() || !mayTaunt_) return;
    mayTaunt_ = false;
    battle_.hud.speech.Taunt(Boss());
}

void ArcadeMode::ShowFigures() {
    bar_.ShowFigures(LocalizationText::GetText("efc1") + " " + FormatString::TextBigNumber(result_.dealt));
}
