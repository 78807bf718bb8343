/*
 * Runs the active skills of both sides of a fight. Slots are filled from the player's preset, an
 * opponent's spec or the skills added during a night, and a used skill goes to its side's pool,
 * which plays the cast. Tick advances the cooldowns and queues what is ready, Use restarts a
 * cooldown and starts the cast, and Step advances the casts and sets the opacity of their
 * pictures. Both pools share one library and one sound pool. OnRulesChanged expects the new rules
 * in combat_.field.rules already and compares them with the previous ones.
 */
#include "combat/skills/skills.h"

#include <algorithm>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/skills/skill_pool.h"
#include "core/global.h"
#include "data/records/goods.h"
#include "data/records/pvp.h"
#include "engine/base/save_store.h"
#include "engine/game_loop.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "store/rows.h"

using DataHandler::PlayData;

namespace {

constexpr size_t SoundSourceCount = 10;
// The pictures of this many casts would hide the hero, so he is drawn in front of them.
constexpr int ManyCasts = 3;
constexpr float FadeSeconds = 0.5f;

// The more casts play, the more transparent are their pictures, so that the monsters stay visible.
float OpacityForCasts(int casts) {
    // Up to 6 casts stay opaque, 12 casts give 6 / 12 = 0.5, and from 20 casts on the result stays
    // at 0.3. The inner max also keeps the divisor above 0 when nothing plays.
    constexpr float maxOpaqueCasts = 6, minOpacity = 0.3f;  // Six night skills at once keep their colors.
    return std::max(maxOpaqueCasts / std::max(float(casts), maxOpaqueCasts), minOpacity);
}

}  // namespace

// The order of the members in the class matters: library_ and soundPool_ exist before the pools
// that receive them, and the listeners, whose callbacks use other members, are created last and
// destroyed first.
Skills::Skills(Combat& combat, Object& parent)
    : combat_(combat),
      library_(GameLoop::ContentFolder() + "/skills"),
      soundPool_(parent, SoundSourceCount),
      pool_(std::make_unique<SkillPool>(combat, Side::Friendly, library_, parent, soundPool_)),
      opponentPool_(std::make_unique<SkillPool>(combat, Side::Enemy, library_, parent, soundPool_)),
      savedAutomatic_(Saves().Load(Global::AutoSkillKey, false, Global::ServerFile)),
      automatic_(savedAutomatic_),
      skillChanges_(Changes::Listen(Change::Skills, [this](int) { UpdateFromStore(); })),
      strengthChanges_(Changes::Listen(Change::Strength, [this](int) { library_.UpdateSkillInfo(); })) {
    DataHandler::conditions.autoSkills = automatic_;
    library_.UpdateSkillInfo();
}

// Defined here because the header only declares SkillPool, and unique_ptr needs the complete type
// to delete it.
Skills::~Skills() = default;

// Loads the preset again if its skills have changed or another one was chosen. Otherwise only updates the
// lengths of the cooldowns, which an awakening can shorten. During a duel both wait until it ends.
void Skills::UpdateFromStore() {
    library_.UpdateSkillInfo();
    if (combat_.field.rules.duel) return;
    const auto set = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    // Skills are compared slot by slot, so two skills that have swapped places also count as a
    // change.
    bool same = loadedPreset_ == PlayData->usePreset;
    // SkillSlots::Equip stores -1 for any id below 0.
    for (size_t i = 0; i < ActiveSlotsPerSet; ++i) same &= presetSlots_[i].id == std::max(set[i], -1);
    if (!same) return LoadPreset();
    for (const SkillSlots::Slot& slot : presetSlots_.Slots())
        if (slot.id >= 0) presetSlots_.SetCooldown(slot.id, DataHandler::GetSkillCooldown(slot.id));
}

SkillSlots& Skills::SlotsOf(Side side) {
    if (side == Side::Enemy) return opponentSlots_;
    return combat_.field.rules.skillsFromCards ? nightSlots_ : presetSlots_;
}

void Skills::LoadPreset() {
    const auto set = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    loadedPreset_ = PlayData->usePreset;
    for (size_t i = 0; i < ActiveSlotsPerSet; ++i) {
        presetSlots_.Equip(i, set[i], DataHandler::GetSkillCooldown(set[i]));
        pool_->Prepare(set[i]);
    }
    // In a card battle the queue holds skills from nightSlots_, and clearing it here would drop
    // them. OnRulesChanged loads the preset again when such a battle is over.
    if (combat_.field.rules.skillsFromCards) return;
    combat_.hero.skillQueue.Clear();
    combat_.hero.passives.Equip(PassiveSlots::OfPreset());
    combat_.hero.passives.StartSwitchCooldown();
}

void Skills::LoadOpponent(const dPvpSpec& opponent) {
    for (size_t i = 0; i < ActiveSlotsPerSet; ++i) {
        opponentSlots_.Equip(i, opponent.skillPreset[i], opponent.skillCool[i]);
        // The grade comes from the opponent's spec, while the player's skills are prepared by
        // their id alone. A skillLv of 10 with an activeLvInc of 5 gives 15.
        opponentPool_->Prepare(opponent.skillPreset[i],
                               SkillGrade{opponent.skillLv[i] + opponent.activeLvInc, opponent.skillAwaken[i],
                                          int64_t(opponent.skillDamage)});
    }
    combat_.opponent.skillQueue.Clear();
    combat_.opponent.passives.Equip(PassiveSlots::Of(opponent));
}

void Skills::AddNightSkill(int goodsType, int id) {
    // Any type other than ActiveSkill is treated as a passive skill. An active one is prepared
    // only if a slot accepted it.
    if (goodsType != GoodsType::ActiveSkill)
        combat_.hero.passives.Add(PassiveSkill::OfPlayer(id));
    else if (nightSlots_.Add(id, DataHandler::GetSkillCooldown(id)))
        pool_->Prepare(id);
}

void Skills::OnHeroEnter(Side side) {
    PoolOf(side).Stop();
    combat_.HeroOf(side).skillQueue.Clear();
    SlotsOf(side).ResetCooldowns();
}

void Skills::OnRulesChanged(const BattleRules& previous) {
    const BattleRules& rules = combat_.field.rules;
    // At a dungeon's next level neither condition is true, so the player's choice in the previous level still
    // applies.
    if (rules.startsWithAutoSkills)
        automatic_ = true;
    else if (rules.canChangeSkillSettings || previous.startsWithAutoSkills)
        automatic_ = savedAutomatic_;
    DataHandler::conditions.autoSkills = automatic_;
    Hero& hero = combat_.hero;
    // The queued ids belong to the slots of the previous rules, and Use needs an id that is in the
    // current slots.
    hero.skillQueue.Clear();
    if (rules.skillsFromCards) {
        nightSlots_.Clear();
        hero.passives.Equip({});
    } else if (previous.skillsFromCards) {
        // The new rules don't take skills from cards in this branch, so LoadPreset runs to its end
        // and equips the passive skills before they are restarted.
        LoadPreset();
        hero.passives.RestartForBattle();
    } else if (previous.duel) {
        // Catches up on store changes that were put off during the duel. If a card battle follows
        // the duel, the LoadPreset after that battle does this instead.
        UpdateFromStore();
    }
}

bool Skills::Tap(size_t slot) {
    const int id = SlotsOf(Side::Friendly)[slot].id;
    if (id < 0) return false;
    // The skill is queued even if it is still on cooldown. A later tap replaces the remembered id,
    // and with automatic skills off ShouldUse then refuses the earlier one.
    combat_.hero.skillQueue.Push(tappedSkillId_ = id);
    return true;
}

void Skills::ToggleAutomatic() {
    const BattleRules& rules = combat_.field.rules;
    if (rules.duel) return;
    DataHandler::conditions.autoSkills = automatic_ = !automatic_;
    // Switching on queues the ready skills at once instead of at the next Tick. Switching off also
    // drops a tapped skill that is still waiting.
    if (automatic_)
        QueueReadySkills(Side::Friendly);
    else
        combat_.hero.skillQueue.Clear();
    // Where the setting can't be changed, the toggle only affects automatic_, and savedAutomatic_
    // keeps the choice that OnRulesChanged can restore.
    if (!rules.canChangeSkillSettings) return;
    savedAutomatic_ = automatic_;
    Saves().Save(Global::AutoSkillKey, automatic_, Global::ServerFile);
}

void Skills::Tick() {
    // Cooldowns advance before the queueing, so a skill whose cooldown ends in this tick is queued
    // in the same tick.
    SlotsOf(Side::Friendly).StepCooldowns();
    if (automatic_) QueueReadySkills(Side::Friendly);
    if (!combat_.field.rules.duel) return;
    opponentSlots_.StepCooldowns();
    QueueReadySkills(Side::Enemy);
}

void Skills::QueueReadySkills(Side side) {
    SkillQueue& queue = combat_.HeroOf(side).skillQueue;
    for (const SkillSlots::Slot& slot : SlotsOf(side).Slots())
        if (!queue.Has(slot.id) && IsReady(side, slot.id)) queue.Push(slot.id);
}

bool Skills::ShouldUse(Side side, int id) const {
    return side == Side::Enemy || automatic_ || id == tappedSkillId_;
}

bool Skills::IsReady(Side side, int id) {
    const SkillSlots& slots = SlotsOf(side);
    const int slot = slots.FindSlot(id);
    // The test for a missing skill must come first, because a negative slot would turn into a huge
    // index.
    return slot >= 0 && slots[size_t(slot)].IsReady() && PoolOf(side).CanCast(id);
}

float Skills::RangeOf(Side side, int id) const {
    return PoolOf(side).Range(id);
}

// Starts the cooldown before the cast, whose first steps may shorten it.
void Skills::Use(Side side, int id, Fighter& target) {
    SkillSlots& slots = SlotsOf(side);
    const int slot = slots.FindSlot(id);
    slots.Use(size_t(slot));
    if (side == Side::Friendly) {
        // In a card battle the slot number refers to nightSlots_ and not to the preset, so only
        // the use is counted there.
        if (!combat_.field.rules.skillsFromCards) combat_.meter.AddSkill(id, slot);
        combat_.meter.CountUse(id);
        combat_.host.OnSkillCast();
    }
    PoolOf(side).Start(id, slots[size_t(slot)].damageBonusRate, target);
}

bool Skills::SummonsFighters(int id) const {
    const SkillFile* file = library_.Find(id);
    return file && file->summons.count > 0;
}

int Skills::SummonCount(Side side) const {
    return PoolOf(side).SummonCount();
}

size_t Skills::ParticleCount() const {
    return pool_->ParticleCount() + opponentPool_->ParticleCount();
}

void Skills::Step(float dt) {
    pool_->Step(dt);
    opponentPool_->Step(dt);
    const int casts = pool_->ActiveCastCount() + opponentPool_->ActiveCastCount();
    combat_.hero.effects.DrawInFront(casts >= ManyCasts);
    const Activity activity = combat_.hero.GetActivity();
    const bool heroIsGone = activity == Activity::WarpOut || activity == Activity::Die;
    // With a dt of 0.1 the opacity falls by 0.1 / 0.5 = 0.2, so the pictures are gone after five
    // steps. It returns to 1 at once when the hero does anything else. The factor for many casts
    // is multiplied in afterwards: 12 casts at half fade are drawn at 0.25.
    opacity_ = heroIsGone ? std::max(opacity_ - dt / FadeSeconds, 0.f) : 1;
    pool_->SetOpacity(OpacityForCasts(casts) * opacity_);
    opponentPool_->SetOpacity(OpacityForCasts(casts) * opacity_);
}

void Skills::StopAll() {
    pool_->Stop();
    opponentPool_->Stop();
    soundPool_.StopAll();
}

void Skills::DismissSummons() {
    pool_->DismissSummons();
    opponentPool_->DismissSummons();
}
