/*
 * Joins the parts of a battle and passes events between them. The current mode_ decides the rules,
 * the hero's stats and what follows when enemies die, while flow tells whether a fight is on.
 * Begin swaps one mode for another and resets what the last one left; Step then moves all parts on
 * by one frame. The On functions take reports about the fighters and hand them to the monsters,
 * the bars and the mode.
 */
#include "battle/battle.h"

#include "assets/sounds.h"
#include "battle/battle_kinds.h"
#include "battle/field/battle_camera.h"
#include "battle/hud/virtual_pad.h"
#include "battle/modes/stage_mode.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "main_layer/hud.h"

Battle::Battle(const BattleScene& scene)
    : hero(*scene.hero),
      combat(*this, {hero, *scene.opponent, *scene.strikes, *scene.shade}),
      hud(*scene.standInParent, combat),
      monsters(combat, *scene.monsters),
      background(*scene.background, *scene.overlay),
      scenery(*scene.scenery),
      loot(*scene.loot, combat.sounds),
      rewards(loot),
      flow(*this),
      levelUpBurst_(*scene.levelUp),
      mode_(std::make_shared<StageMode>(*this)),
      strengthListener_(Changes::Listen(
          Change::Strength, [this](int) { hero.SetStatus(mode_->HeroStats(), Hero::KeepHealth); })),
      levelUpListener_(Changes::Listen(Change::LevelUp, [this](int) { ShowLevelUp(); })) {
    // The first mode gets its rules here, but its OnBegin isn't called; that happens only in
    // Begin.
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
    // Compared before the swap, since Kind() asks mode_. The addresses are compared, so modes of
    // one kind have to return the same BattleKind object.
    const bool otherKind = &mode->Kind() != &Kind();
    mode_->Stop();
    // The old mode lives on until the next Step, so a mode can call Begin from one of its own
    // functions without being destroyed while it runs.
    stoppedModes_.push_back(std::exchange(mode_, std::move(mode)));

    flow.Play(transition);
    rewards.Discard();
    hud.Reset();
    if (otherKind) Hud::PrepareLayout(Kind().hudLayout);
    // From here on Kind() is that of the new mode. Its OnBegin comes last, so what it sets up
    // isn't reset again.
    combat.SetRules(Kind().rules);
    hero.SetAttackBonus(0, 0, 0);
    mode_->OnBegin();
}

void Battle::BeginStage(Transition transition) {
    Begin(std::make_shared<StageMode>(*this), transition);
}

void Battle::Step(float dt) {
    stoppedModes_.clear();
    flow.Step(dt);
    // Set before combat.Step, so that the stick counts in the same frame. Outside a fight a held
    // stick doesn't steer the hero.
    combat.field.heroIsSteered = flow.IsFighting() && VirtualPad::IsHeld();
    combat.Step(dt);
    background.Step(dt);
    loot.Step(dt);
    hud.Step();
}

void Battle::ClearEnemies() {
    monsters.Clear();
    combat.opponent.Remove();
    combat.skills.DismissSummons();
    hud.bars.HideAll();
}

void Battle::SpawnHero() {
    hero.Cure();
    hero.SetStatus(mode_->HeroStats());
    hero.Enter(hero.Position().XY());
}

void Battle::RemoveHero() {
    hud.speech.Hide();
    // A hero who can't fight disappears at once; otherwise he leaves with the sound of the rope.
    if (!hero.CanFight()) return hero.Remove();
    hero.Leave();
    Sounds::PlayEffect(SoundName::RopeDown);
}

void Battle::ShowLevelUp() {
    combat.sounds.Play(FightSound::LevelUp);
    // The sound plays in any case, but the text and the burst need a visible hero.
    if (!hero.object->IsActive()) return;
    hud.ShowLevelUp();
    levelUpBurst_.object->SetWorldPosition(hero.Position());
    levelUpBurst_.Play();
}

void Battle::OnEnemyDied(const Fighter& enemy) {
    // The monsters hear of the death first, so that AliveCount below no longer includes this one.
    if (Battlefield::IsMonsterSlot(enemy.Slot())) monsters.OnMonsterDied(enemy.Slot());
    if (flow.IsFighting()) mode_->OnEnemyDied(enemy);
    // Asked again, because the mode may have ended the fight in OnEnemyDied. The field then no
    // longer counts as emptied.
    if (flow.IsFighting() && monsters.AliveCount() == 0) mode_->OnFieldEmpty();
}

void Battle::OnHeroDefeated() {
    flow.Lose();
}

void Battle::OnDamageTaken(const Fighter& target, const BigInt& damage) {
    mode_->OnDamageTaken(target, damage);
}

void Battle::OnHealthChanged(const Fighter& fighter) {
    const int slot = fighter.Slot();
    // For a monster its spawn order decides. Other fighters get a bar except in a duel.
    const bool showsHealth =
        Battlefield::IsMonsterSlot(slot) ? monsters.SpawnOrderOf(slot).showsHealth : !Kind().rules.duel;
    if (showsHealth) hud.bars.Show(fighter);
    mode_->OnHealthChanged(fighter);
}

void Battle::OnSkillCast() {
    if (GameRandom().Int(0, 5) == 0) hud.speech.Say(Speech::Skill);
}

void Battle::ShakeCamera(float seconds, float strength, int vibrato) {
    BattleCamera::Shake(seconds, strength, vibrato);
}
