#include "battle/battle.h"

#include "assets/sounds.h"
#include "battle/battle_kinds.h"
#include "battle/field/battle_camera.h"
#include "battle/hud/virtual_pad.h"
#include "battle/modes/stage_mode.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "main_layer/hud.h"

Battle::Battle(const BattleScene& scene)
    : hero(*scene.hero),
      combat(*this, {hero, *scene.opponent, *scene.strikes, *scene.shade}),
      hud(*scene.spare, combat),
      monsters(combat, *scene.monsters),
      background(*scene.background, *scene.overlay),
      scenery(*scene.scenery),
      loot(*scene.loot, combat.sounds),
      rewards(loot),
      flow(*this),
      levelUpBurst_(*scene.levelUp),
      mode_(std::make_shared<StageMode>(*this)),
      totals_(Changes::Listen(Change::Strength, [this](int) { FollowTotals(); })),
      levels_(Changes::Listen(Change::LevelUp, [this](int) { ShowLevelUp(); })) {
    combat.SetRules(Kind().rules);
    for (const Fighter* fighter : combat.field.fighters)
        if (fighter != &combat.opponent) hud.bars.Follow(*fighter);
}

Battle::~Battle() {
    mode_->Stop();
}

const BattleKind& Battle::Kind() const {
    return mode_->Kind();
}

void Battle::Begin(std::shared_ptr<BattleMode> mode, Transition transition) {
    const bool otherKind = &mode->Kind() != &Kind();
    mode_->Stop();
    stopped_.push_back(std::exchange(mode_, std::move(mode)));

    flow.Play(transition);
    rewards.Discard();
    hud.Withdraw();
    if (otherKind) Hud::ExpectLayout(Kind().hud);
    combat.SetRules(Kind().rules);
    hero.SetAttackBonus(0, 0, 0);
    mode_->Begun();
}

void Battle::BeginStage(Transition transition) {
    Begin(std::make_shared<StageMode>(*this), transition);
}

void Battle::Step(float dt) {
    stopped_.clear();
    flow.Step(dt);
    combat.field.steered = flow.Fighting() && VirtualPad::IsHeld();
    combat.Step(dt);
    WatchLargeEnemy();
    background.Step(dt);
    loot.Step(dt);
    hud.Step(dt);
}

bool Battle::Sleeps(int slot) const {
    return monsters.OrderOf(slot).asleep && !combat.field.awake.Has(slot);
}

// Keeps a large enemy in view, and damage numbers below its health bar.
void Battle::WatchLargeEnemy() {
    // Points between the bar's position and the numbers below it.
    constexpr float barRoom = 26;
    const float viewTop = BattleCamera::FreeView().Top();
    const int slot = combat.field.shown.Next(CommonSlots.End(), Battlefield::Monsters);
    if (slot < 0 || Sleeps(slot)) {
        combat.numbers.KeepBelow(viewTop);
        return BattleCamera::Watch(nullptr);
    }
    const Fighter& enemy = *combat.field.fighters[size_t(slot)];
    const float top = hud.bars.TopOf(enemy);
    BattleCamera::Watch(enemy.object, top);
    const float bar = Camera::Main()->ToScreen(enemy.Position() + Vec3(0, top, 0)).y;
    combat.numbers.KeepBelow(std::min(bar, viewTop) - barRoom);
}

void Battle::ClearEnemies() {
    monsters.Clear();
    combat.opponent.Remove();
    combat.skills.DismissSummons();
    hud.bars.HideAll();
}

void Battle::HeroEnters() {
    const FighterStatus status = mode_->StatusOfHero();
    mostHealth_ = status.health;
    hero.Cure();
    hero.SetStatus(status, false);
    hero.Enter(hero.Position().XY(), true);
    hud.speech.SayQueued();
}

void Battle::HeroLeaves() {
    hud.speech.Hide();
    if (!hero.CanFight()) return hero.Remove();
    hero.Leave();
    Sounds::PlayEffect(SoundName::RopeDown);
}

// Heals the hero when his maximum health rises. Only a new highest value counts, so that switching between
// two presets doesn't heal.
void Battle::FollowTotals() {
    const FighterStatus status = mode_->StatusOfHero();
    hero.SetStatus(status, true);
    if (status.health <= mostHealth_) return;
    const BigInt gained = status.health - std::exchange(mostHealth_, status.health);
    if (flow.Fighting()) combat.dispatch.Friends().Heal(gained);
}

void Battle::ShowLevelUp() {
    combat.sounds.Play(FightSound::LevelUp);
    if (!hero.object->Active()) return;
    hud.ShowLevelUp();
    levelUpBurst_.object->SetWorldPosition(hero.Position());
    levelUpBurst_.Play();
}

void Battle::BlowLanded(const Fighter& monster) {
    monsters.BlowLanded(monster.Place());
}

void Battle::EnemyFell(const Fighter& enemy) {
    if (Battlefield::IsMonster(enemy.Place())) monsters.Fell(enemy.Place());
    if (flow.Fighting()) mode_->EnemyFell(enemy);
    if (flow.Fighting() && monsters.Alive() == 0) mode_->FieldEmptied();
}

void Battle::HeroFell() {
    flow.Lose();
}

void Battle::DamageTaken(const Fighter& target, const BigInt& damage) {
    mode_->DamageTaken(target, damage);
}

void Battle::HealthChanged(const Fighter& fighter) {
    const int slot = fighter.Place();
    const bool showsHealth =
        Battlefield::IsMonster(slot) ? monsters.OrderOf(slot).showsHealth : !Kind().rules.duel;
    if (showsHealth) hud.bars.Show(fighter);
    mode_->HealthChanged(fighter);
}

void Battle::SkillCast() {
    if (Dice().Int(0, 5) == 0) hud.speech.SayWithSkill();
}

void Battle::Shake(float seconds, float strength, int vibrato) {
    BattleCamera::Shake(seconds, strength, vibrato);
}
