#include "battle/modes/night_cards.h"

#include <algorithm>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/modes/night_mode.h"
#include "combat/fighters/hero.h"
#include "data/records/goods.h"
#include "engine/base/random.h"
#include "store/families/night.h"
#include "store/families/player.h"

namespace {

using enum eSelection;

constexpr size_t Dealt = 3;
constexpr float LongSeconds = 60;  // Duration of shields and slowed monsters.

struct Raised {
    eSelection card;
    eEffectType stat;
};
constexpr Raised HeroStats[] = {{CrtInc, eEffectType::CrtRate},
                                {CrtDmgInc, eEffectType::CrtDam},
                                {MovInc, eEffectType::Mov},
                                {SpdInc, eEffectType::Spd},
                                {PierceInc, eEffectType::Pierce},
                                {NormalAtkInc, eEffectType::NormalAtk},
                                {SkillDmgInc, eEffectType::SkillDamage},
                                {NormalAtkTarget, eEffectType::NormalAtkTarget}};
constexpr Raised MonsterStats[] = {{MonAtkInc, eEffectType::AtkBuff},   {MonDefInc, eEffectType::DefBase},
                                   {MonMovInc, eEffectType::Mov},       {MonSpdInc, eEffectType::Spd},
                                   {MonPierceInc, eEffectType::Pierce}, {MonDecDmgInc, eEffectType::DmgDec}};

// Buffs, utilities and cards that cause damage share one pool.
eSelectionKinds HeapOf(eSelectionKinds kind) {
    const bool special = kind == eSelectionKinds::dmgObject || kind == eSelectionKinds::Utility;
    return special ? eSelectionKinds::buff : kind;
}

bool ComesByWeight(eSelectionKinds kind) {
    return kind == eSelectionKinds::buff || kind == eSelectionKinds::debuff;
}

size_t DrawByWeight(const std::vector<int>& pool) {
    int sum = 0;
    for (const int card : pool) sum += DataHandler::GetHordeNightSelectionWeight(card);
    int remaining = Dice().IntInclusive(1, std::max(sum, 1));
    for (size_t i = 0; i < pool.size(); ++i) {
        remaining -= DataHandler::GetHordeNightSelectionWeight(pool[i]);
        if (remaining <= 0) return i;
    }
    return 0;
}

size_t Draw(eSelectionKinds kind, const std::vector<int>& pool) {
    if (kind == eSelectionKinds::Maps) return 0;  // Maps come in the table's order.
    return ComesByWeight(kind) ? DrawByWeight(pool) : size_t(Dice().Int(0, int(pool.size())));
}

}  // namespace

NightCards::NightCards(NightMode& night)
    : night_(night), redraws_(DataHandler::Const->hordeNightSelectCount) {
    for (const auto kind : {eSelectionKinds::ActiveSkill, eSelectionKinds::PassiveSkill,
                            eSelectionKinds::Maps, eSelectionKinds::buff, eSelectionKinds::debuff})
        pools_[kind] = *DataHandler::GetSortedSelectionKinds(kind);
}

void NightCards::Deal(eSelectionKinds kind) {
    kind_ = HeapOf(kind);
    offered_.clear();
    std::vector<int>& pool = Pool();
    while (offered_.size() < Dealt && !pool.empty()) {
        const auto card = pool.begin() + std::ptrdiff_t(Draw(kind_, pool));
        offered_.push_back(*card);
        pool.erase(card);
    }
}

bool NightCards::MayRedraw() const {
    return redraws_ > 0 && kind_ != eSelectionKinds::Maps && !offered_.empty();
}

void NightCards::Redraw() {
    if (!MayRedraw()) return;
    --redraws_;
    Pool().insert(Pool().end(), offered_.begin(), offered_.end());
    Deal(kind_);
}

void NightCards::Take(size_t index) {
    if (index >= offered_.size()) return;
    const HordeNightSelection card = DataHandler::GetHordeNightSelection(offered_[index]);
    if (!ComesByWeight(kind_) || card.isUnique) offered_.erase(offered_.begin() + std::ptrdiff_t(index));
    Pool().insert(Pool().end(), offered_.begin(), offered_.end());
    offered_.clear();
    night_.Resume();  // First, because nobody can be healed or hurt while the field is paused.
    Apply(card);
}

void NightCards::Skip() {
    night_.Resume();
}

int NightCards::Sum(eSelection effect) const {
    const auto sum = sums_.find(effect);
    return sum == sums_.end() ? 0 : sum->second;
}

void NightCards::Apply(const HordeNightSelection& card) {
    Skills& skills = BattleManager::Field().combat.skills;
    switch (card.kind) {
        case eSelectionKinds::ActiveSkill: return skills.Pick(GoodsType::ActiveSkill, card.effectValue);
        case eSelectionKinds::PassiveSkill: return skills.Pick(GoodsType::PassiveSkill, card.effectValue);
        case eSelectionKinds::Maps: map_ = card.effectValue; return;
        default: ApplySpecial(card.effect, card.effectValue, sums_[card.effect] += card.effectValue);
    }
}

void NightCards::ApplySpecial(eSelection effect, int value, int sum) {
    Combat& combat = BattleManager::Field().combat;
    SkillSlots& skills = combat.skills.Night();
    for (const auto& [card, stat] : HeroStats)
        if (card == effect) combat.hero.SetNightBonus(stat, sum);
    for (const auto& [card, stat] : MonsterStats)
        if (card == effect) {
            combat.dispatch.Enemies().Buff(stat, value);
            combat.field.night.monsters.Add(stat, value);
        }
    if (effect >= Slot1CoolDec && effect <= Slot6CoolDec)
        skills.Hasten(size_t(effect) - size_t(Slot1CoolDec), value);
    if (effect >= Slot1DmgInc && effect <= Slot6DmgInc)
        skills.Strengthen(size_t(effect) - size_t(Slot1DmgInc), value);
    switch (effect) {
        case Heal: combat.hero.HealShare(value); break;
        case Shield: combat.hero.Shield(LongSeconds, value); break;
        case TimeStop: night_.StopTime(float(value)); break;
        case ResetCool: skills.ReadyAll(); break;
        case SlowEnemy: night_.SlowMonsters(LongSeconds, float(value) / 1'000'000); break;
        case DmgPer: combat.hero.LoseHealth(value); break;
        case Missile: combat.strikes.DropMissile(value); break;
        case NormalDoubleTab: combat.field.night.blowThunder = sum; break;
        case addSelectChance: redraws_ += value; break;
        default: break;
    }
}
