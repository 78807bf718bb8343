/*
 * Runs a duel in which both fighters' health is raised by the same rate and extra amount. The
 * constructor works these out, so they are ready when HeroStats and SetUpEnemies pass the
 * fighters' stats through AdjustForArena. During the fight, callbacks update the clock and the
 * bars. A win, a loss and a time-out all lead to DecideWinner, which goes by the health left and
 * not by how the fight ended.
 */
#include "battle/modes/duel_mode.h"

#include <algorithm>
#include <cmath>

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/hero_stats.h"
#include "combat/fighters/hero.h"
#include "data/rules/damage_rules.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "store/families/arena.h"
#include "store/families/player.h"

namespace {

constexpr Vec2 OpponentPosition{10, 0};
constexpr float SightRange = 3'600'000;  // Has no effect, because only monsters use their sight.

// The values come from the stored spec, except for the range, which is the game's constant
// `playerRange`.
BaseStats StatsOf(const dPvpSpec& spec) {
    return {.attack = spec.charAtk,
            .health = spec.charHp,
            .defense = spec.charDef,
            .damageReduction = spec.decDmg,
            .pierce = spec.pierce,
            .criticalRate = spec.criticalRate,
            .basicAttackBonus = spec.normalAtkDamage,
            .criticalDamage = spec.criticalPower,
            .moveSpeed = spec.move,
            .attackSpeed = spec.speed,
            .range = float(DataHandler::Const->playerRange),
            .finalDamage = spec.damageFinal.ToInt64(),
            .summonDamage = spec.summonDamage.ToInt64()};
}

// Rounds halves to the even number.
int HealthPercent(const Fighter& fighter) {
    // A fraction of 0.625 gives 62, and 0.375 gives 38. Fighters with 62.5 and 62 percent
    // therefore count as equal.
    return int(std::nearbyint(fighter.HealthFraction() * 100));
}

}  // namespace

DuelMode::DuelMode(Battle& battle, dPvpSpec opponent, std::string opponentName)
    : SideMode(battle, BattleKinds::Duel),
      opponent_(std::move(opponent)),
      opponentName_(std::move(opponentName)),
      time_(battle.hud.Parts().Get<Label>("duelBars/time")),
      heroBar_(battle.hud.Parts().Get<Slider>("duelBars/heroBar")),
      opponentBar_(battle.hud.Parts().Get<Slider>("duelBars/opponentBar")) {
    CalculateHealthBonus();
}

BattleSetup DuelMode::Setup() const {
    return {.background = DataHandler::arena.rules->bgId, .seconds = DataHandler::arena.rules->timeout};
}

void DuelMode::OnBegin() {
    SideMode::OnBegin();
    for (Slider* bar : {heroBar_, opponentBar_}) bar->Set(1);
    battle_.hud.Parts().Get<Label>("duelBars/heroName")->SetText(DataHandler::PlayData->playerName);
    battle_.hud.Parts().Get<Label>("duelBars/opponentName")->SetText(opponentName_);
}

// Raises the health of both fighters by the values of the lower of their two tiers. In the course of the game
// attack grows faster than health, so strong fighters get even more health. Otherwise a duel between two
// equal ones would be over too soon to follow it.
void DuelMode::CalculateHealthBonus() {
    using DamageRules::HitsToDefeat;
    constexpr double enoughHits = 190;
    // Tiers count from 1 but the table from 0, so tiers 5 and 3 give row 2. A tier of 0 gets row 0
    // too.
    const int tierNumber = std::min(DataHandler::arena.playerRank->tier, opponent_.itier);
    const dPvpTier& tier = DataHandler::GetPvpTier(std::max(tierNumber, 1) - 1);
    const dPvpSpec hero = DataHandler::GetArenaFighter(DataHandler::arena.state->useTotalPreset);
    // The geometric mean treats both fighters alike. If one falls after 25 hits and the other
    // after 100, it is 50; a tier rate of 2,000,000 doubles the health and so makes it 100.
    const double hits = std::sqrt(HitsToDefeat(hero, opponent_) * HitsToDefeat(opponent_, hero)) *
                        (double(tier.productHp) / FullRate);
    healthRate_ = tier.productHp;
    // In that example the rate grows by 190 / 100 to 3,800,000, which brings the 50 hits to 190.
    // The check for 0 prevents a division by zero; the tier's own rate then stays.
    if (hits > 0 && hits < enoughHits) healthRate_ = BigInt(tier.productHp * (enoughHits / hits));
    extraHealth_ = tier.addHp;
}

BaseStats DuelMode::AdjustForArena(BaseStats stats) const {
    // Health of 1,000 with a rate of 3,800,000 and 500 extra becomes 4,300.
    stats.health = Damage::Scaled(stats.health, healthRate_) + extraHealth_;
    stats.sight = SightRange;
    return stats;
}

BaseStats DuelMode::HeroStats() const {
    return AdjustForArena(CalculateHeroStats());
}

void DuelMode::SetUpEnemies() {
    Hero& opponent = battle_.combat.opponent;
    battle_.combat.skills.LoadOpponent(opponent_);
    opponent.companions.ShowOpponent(opponent_);
    opponent.Cure();
    opponent.SetStatus(AdjustForArena(StatsOf(opponent_)));
    constexpr bool facesRight = false;
    opponent.Enter(OpponentPosition, facesRight);
}

void DuelMode::ShowTime(int seconds) {
    time_->SetText(std::to_string(seconds));
}

void DuelMode::OnTimeOut() {
    battle_.flow.Lose();  // Leads to DecideWinner, which compares the remaining health.
}

void DuelMode::OnHealthChanged(const Fighter& fighter) {
    (&fighter == &battle_.hero ? heroBar_ : opponentBar_)->Set(fighter.HealthFraction());
}

void DuelMode::DecideWinner() {
    result_.heroHealthPercent = HealthPercent(battle_.hero);
    result_.opponentHealthPercent = HealthPercent(battle_.combat.opponent);
    // A time-out reaches this as a loss, yet a hero with 40 percent against 30 still wins here.
    const bool won = result_.heroHealthPercent >= result_.opponentHealthPercent;
    battle_.hud.speech.Say(won ? Speech::Victory : Speech::Defeat);
    if (won)
        Sounds::PlayEffect(SoundName::Victory);
    else
        battle_.combat.sounds.Play(FightSound::Defeat);
    EndBattle(won ? BattleResult::Outcome::Won : BattleResult::Outcome::Lost);
}
