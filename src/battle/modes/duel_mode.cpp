#include "battle/modes/duel_mode.h"

#include <algorithm>
#include <cmath>

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/hero_status.h"
#include "combat/fighters/hero.h"
#include "data/rules/damage_rules.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "store/families/player.h"
#include "store/families/pvp.h"

namespace {

constexpr Vec2 OpponentPlace{10, 0};
constexpr float Sight = 3'600'000;  // They see each other at any distance.

FighterStatus StatusOf(const dPvpSpec& spec) {
    return {.attack = spec.charAtk,
            .health = spec.charHp,
            .defense = spec.charDef,
            .damageCut = spec.decDmg,
            .pierce = spec.pierce,
            .criticalRate = spec.criticalRate,
            .blowBonus = spec.normalAtkDamage,
            .criticalDamage = spec.criticalPower,
            .moveSpeed = spec.move,
            .attackSpeed = spec.speed,
            .range = float(DataHandler::Const->playerRange),
            .finalDamage = spec.damageFinal.ToInt64(),
            .summonDamage = spec.summonDamage.ToInt64()};
}

// Rounds halves to the even number.
int Percent(const Fighter& fighter) {
    return int(std::nearbyint(fighter.HealthLeft() * 100));
}

}  // namespace

DuelMode::DuelMode(Battle& battle, dPvpSpec opponent, std::string name)
    : SideMode(battle, BattleKinds::Duel),
      opponent_(std::move(opponent)),
      name_(std::move(name)),
      time_(battle.hud.Parts().Get<Label>("duelBars/time")),
      heroBar_(battle.hud.Parts().Get<Slider>("duelBars/heroBar")),
      opponentBar_(battle.hud.Parts().Get<Slider>("duelBars/opponentBar")) {}

BattlePlan DuelMode::Plan() const {
    return {.background = DataHandler::pvp.rules->bgId, .seconds = DataHandler::pvp.rules->timeout};
}

void DuelMode::Begun() {
    SideMode::Begun();
    for (Slider* bar : {heroBar_, opponentBar_}) bar->Set(1, false);
    battle_.hud.Parts().Get<Label>("duelBars/heroName")->SetText(DataHandler::PlayData->playerName);
    battle_.hud.Parts().Get<Label>("duelBars/opponentName")->SetText(name_);
}

// Raises the health of both fighters by the values of the lower of their two tiers. In the course of the game
// attack grows faster than health, so strong fighters get more of it: two equal ones can then take enough
// hits for a fight that can be followed.
void DuelMode::SetToughness() {
    using DamageRules::HitsBorne;
    constexpr double enoughHits = 190;
    const int tierNumber = std::min(DataHandler::pvp.ownRank->tier, opponent_.itier);
    const dPvpTier& tier = DataHandler::GetPvpTier(std::max(tierNumber, 1) - 1);
    const dPvpSpec hero = DataHandler::GetArenaFighter(DataHandler::pvp.play->useTotalPreset);
    const double hits = std::sqrt(HitsBorne(hero, opponent_) * HitsBorne(opponent_, hero)) *
                        (double(tier.productHp) / Damage::Rate);
    toughness_ = tier.productHp;
    if (hits > 0 && hits < enoughHits) toughness_ = BigInt(tier.productHp * (enoughHits / hits));
    addedHealth_ = tier.addHp;
}

FighterStatus DuelMode::ForArena(FighterStatus status) const {
    status.health = Damage::Part(status.health, toughness_) + addedHealth_;
    status.sight = Sight;
    return status;
}

FighterStatus DuelMode::StatusOfHero() const {
    return ForArena(HeroStatus());
}

void DuelMode::SetUpEnemies() {
    SetToughness();
    Hero& opponent = battle_.combat.opponent;
    battle_.combat.skills.LoadOpponent(opponent_);
    opponent.retinue.Show(opponent_);
    opponent.Cure();
    opponent.SetStatus(ForArena(StatusOf(opponent_)), false);
    opponent.Enter(OpponentPlace, false);
}

void DuelMode::ShowTime(int seconds) {
    time_->SetText(std::to_string(seconds));
}

void DuelMode::TimeOut() {
    battle_.flow.Lose();  // The hero can still win by his remaining health.
}

void DuelMode::HealthChanged(const Fighter& fighter) {
    (&fighter == &battle_.hero ? heroBar_ : opponentBar_)->Set(fighter.HealthLeft(), false);
}

void DuelMode::Judge() {
    result_.heroPercent = Percent(battle_.hero);
    result_.opponentPercent = Percent(battle_.combat.opponent);
    const bool won = result_.heroPercent >= result_.opponentPercent;
    battle_.hud.speech.Say(won ? Speech::Victory : Speech::Defeat);
    if (won)
        Sounds::PlayEffect(SoundName::Victory);
    else
        battle_.combat.sounds.Play(FightSound::Defeat);
    Close(won ? BattleResult::Outcome::Won : BattleResult::Outcome::Lost);
}
