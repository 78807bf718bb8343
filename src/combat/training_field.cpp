/*
 * Creates a combat on demand from the bound scene parts and advances it each frame, with the field
 * itself as the host that logs what happens. A demonstration empties the field, places monsters
 * and hero, and then taps the one skill it has slotted. Bind has to run before GetCombat, which
 * dereferences the bound parts.
 */
#include "combat/training_field.h"

#include "combat/fighters/hero.h"
#include "combat/skills/skill_pool.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "store/families/skills.h"

REGISTER_COMPONENT(TrainingField)

namespace {

constexpr Vec2 HeroPosition{-3, 0};

// The first monster stands within range of every skill. The others form a spiral around it, clear of the
// hero.
Vec2 MonsterPosition(int index) {
    // Index 0 has no offset and lands at (0.8, 0), 3.8 from the hero. Index 1 would come out about
    // 2.4 from him, so it is pushed outwards along the same direction to 3.9.
    constexpr float radiansPerIndex = 2.4f, spacing = 2.3f, minDistance = 3.9f;
    const Vec2 offset =
        Vec2{std::cos(radiansPerIndex * float(index)), 0.8f * std::sin(radiansPerIndex * float(index))} *
        spacing * std::sqrt(float(index));
    const Vec2 fromHero = Vec2{3.8f, 0} + offset;
    return HeroPosition + fromHero.Normalized() * std::max(fromHero.Length(), index == 0 ? 0 : minDistance);
}

}  // namespace

void TrainingField::Bind(Binder& bind) {
    bind.Part("hero", hero_);
    bind.Part("opponent", opponent_);
    bind.Part("monsters", monsters_);
    bind.Part("strikes", strikes_);
    bind.Part("numbers", numbers_);
    bind.Part("camera/shade", shade_);
}

Combat& TrainingField::GetCombat() {
    if (combat_) return *combat_;
    combat_ = std::make_unique<Combat>(static_cast<BattleHost&>(*this),
                                       CombatScene{*hero_, *opponent_, *strikes_, *shade_});
    combat_->numbers.CreateTexts(numbers_->Child(0), numbers_->Child(1), numbers_->Child(2));
    combat_->numbers.enabled = true;
    return *combat_;
}

void TrainingField::Frame() {
    if (!combat_) return;
    // A pause stops only the clocks here; Step still runs with the full frame time.
    if (!combat_->field.IsPaused()) combat_->AdvanceClocks(Time::Delta());
    combat_->Step(Time::Delta());
}

Monster& TrainingField::SpawnMonster(int slot, const MonsterEntry& entry, int figure) {
    Combat& combat = GetCombat();
    auto* monster = static_cast<Monster*>(combat.field.fighters[size_t(slot)]);
    // A slot's monster is copied and joined once, then reused with a new look and entry. The slot
    // must be a monster slot, because the cast above isn't checked.
    if (!monster) {
        monster = monsters_->Child(0)->Copy(monsters_)->Get<Monster>();
        monster->Join(combat, Battlefield::MonsterRankAt(slot), slot);
    }
    monster->Wear(SkeletonData::Load("mon/" + std::to_string(figure)));
    monster->Enter(entry);
    return *monster;
}

void TrainingField::DemonstrateSkill(int skill, int awakenings, int monsterCount) {
    Combat& combat = GetCombat();
    // Skills from the last demonstration stop before the fighters they may involve are removed.
    combat.skills.StopAll();
    for (Fighter* fighter : combat.field.fighters)
        if (fighter) fighter->Remove();
    for (int i = 0; i < std::min(monsterCount, Battlefield::MonsterSlots); ++i) {
        const int figure = 1 + i % 2;
        SpawnMonster(i, {.baseStats = {.health = BigInt::PowerOfTen(12)}, .position = MonsterPosition(i)},
                     figure);
    }
    combat.hero.SetStatus({.attack = 100, .health = 100, .criticalDamage = 1'500'000, .range = 3});
    combat.hero.Enter(HeroPosition);

    const dConst& rules = *DataHandler::Const;
    // Two or more awakenings give the second level, one gives the first, and anything lower gives
    // level 1.
    const int awakeningLevel = awakenings >= 2 ? rules.SecondAwaken : awakenings == 1 ? rules.FirstAwaken : 1;
    // Clearing first makes the new skill the only entry, so Tap(0) below reaches it.
    combat.skills.SlotsOf(Side::Friendly).Clear();
    combat.skills.SlotsOf(Side::Friendly).Add(skill, DataHandler::GetSkillCooldown(skill));
    combat.skills.PoolOf(Side::Friendly).Prepare(skill, SkillGrade{.awakening = awakeningLevel});
    combat.skills.Tap(0);
}

void TrainingField::OnDamageTaken(const Fighter& fighter, const BigInt& damage) {
    (fighter.GetSide() == Side::Friendly ? events.damageTaken : events.damageDealt) += damage;
}

void TrainingField::ShakeCamera(float, float strength, int) {
    events.strongestShake = std::max(events.strongestShake, strength);
}
