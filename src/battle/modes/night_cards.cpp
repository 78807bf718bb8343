/*
 * Moves the cards of a night between pools and the current offer. Deal takes cards out of a pool
 * into `offered_`; Redraw and TakeCard put back those that may come again. TakeCard then lets the
 * night go on and applies the card to the hero, the enemies, the skills or the night itself.
 * `kind_` remembers the pool of the last Deal, and the later steps rely on it.
 */
#include "battle/modes/night_cards.h"

#include <algorithm>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/modes/night_mode.h"
#include "combat/fighters/hero.h"
#include "data/records/goods.h"
#include "data/rules/rates.h"
#include "engine/base/random.h"
#include "store/families/night.h"
#include "store/families/player.h"

namespace {

using enum eSelection;

constexpr size_t OfferSize = 3;
constexpr float LongEffectSeconds = 60;  // How long a card shields the hero or slows monsters.

struct StatCard {
    eSelection card;
    eEffectType stat;
};
constexpr StatCard HeroStats[] = {{CrtInc, eEffectType::CrtRate},
                                  {CrtDmgInc, eEffectType::CrtDam},
                                  {MovInc, eEffectType::Mov},
                                  {SpdInc, eEffectType::Spd},
                                  {PierceInc, eEffectType::Pierce},
                                  {NormalAtkInc, eEffectType::NormalAtk},
                                  {SkillDmgInc, eEffectType::SkillDamage},
                                  {NormalAtkTarget, eEffectType::NormalAtkTarget}};
constexpr StatCard MonsterStats[] = {
    {MonAtkInc, eEffectType::AtkBuff},   {MonDefInc, eEffectType::DefBase},
    {MonMovInc, eEffectType::Mov},       {MonSpdInc, eEffectType::Spd},
    {MonPierceInc, eEffectType::Pierce}, {MonDecDmgInc, eEffectType::DmgDec}};

// Buffs, utilities and cards that cause damage share one pool.
eSelectionKinds PoolOf(eSelectionKinds kind) {
    // `pools_` has no entries for these two kinds, so Pool() would throw if they weren't mapped to
    // `buff`.
    const bool special = kind == eSelectionKinds::dmgObject || kind == eSelectionKinds::Utility;
    return special ? eSelectionKinds::buff : kind;
}

bool IsWeighted(eSelectionKinds kind) {
    return kind == eSelectionKinds::buff || kind == eSelectionKinds::debuff;
}

// Draws in proportion to the weights. With weights 5, 3 and 2, a draw of 7 leaves 2 after the
// first card and -1 after the second, so it returns index 1. If all weights are 0, no card brings
// the drawn 1 down, and index 0 is returned.
size_t DrawWeightedIndex(const std::vector<int>& pool) {
    int sum = 0;
    for (const int card : pool) sum += DataHandler::GetHordeNightSelectionWeight(card);
    int remaining = GameRandom().IntInclusive(1, std::max(sum, 1));
    for (size_t i = 0; i < pool.size(); ++i) {
        remaining -= DataHandler::GetHordeNightSelectionWeight(pool[i]);
        if (remaining <= 0) return i;
    }
    return 0;
}

size_t DrawIndex(eSelectionKinds kind, const std::vector<int>& pool) {
    if (kind == eSelectionKinds::Maps) return 0;  // Maps come in the table's order.
    return IsWeighted(kind) ? DrawWeightedIndex(pool) : size_t(GameRandom().Int(0, int(pool.size())));
}

}  // namespace

NightCards::NightCards(NightMode& night)
    : night_(night), remainingRedraws_(DataHandler::Const->hordeNightSelectCount) {
    // Copies the lists, so drawing from a pool doesn't change the table's own.
    for (const auto kind : {eSelectionKinds::ActiveSkill, eSelectionKinds::PassiveSkill,
                            eSelectionKinds::Maps, eSelectionKinds::buff, eSelectionKinds::debuff})
        pools_[kind] = *DataHandler::GetSortedSelectionKinds(kind);
}

// Drops the former offer without returning it to its pool, so Redraw and TakeCard return those
// cards themselves.
void NightCards::Deal(eSelectionKinds kind) {
    kind_ = PoolOf(kind);
    offered_.clear();
    std::vector<int>& pool = Pool();
    while (offered_.size() < OfferSize && !pool.empty()) {
        const auto card = pool.begin() + std::ptrdiff_t(DrawIndex(kind_, pool));
        offered_.push_back(*card);
        pool.erase(card);
    }
}

bool NightCards::CanRedraw() const {
    return remainingRedraws_ > 0 && kind_ != eSelectionKinds::Maps && !offered_.empty();
}

void NightCards::Redraw() {
    if (!CanRedraw()) return;
    --remainingRedraws_;
    // Has to come before Deal, which clears the offer. The same cards can therefore be drawn again
    // at once.
    Pool().insert(Pool().end(), offered_.begin(), offered_.end());
    Deal(kind_);
}

void NightCards::TakeCard(size_t index) {
    if (index >= offered_.size()) return;
    const HordeNightSelection card = DataHandler::GetHordeNightSelection(offered_[index]);
    // Buffs and debuffs that aren't unique stay in the offer for now and so return to the pool
    // with the others.
    if (!IsWeighted(kind_) || card.isUnique) offered_.erase(offered_.begin() + std::ptrdiff_t(index));
    // The cards go to the end. Maps are taken from the front, so if 1 is taken from a pool of 1 to
    // 6, the next offer is 4, 5 and 6.
    Pool().insert(Pool().end(), offered_.begin(), offered_.end());
    offered_.clear();
    night_.Resume();  // First, because nobody can be healed or hurt while the field is paused.
    Apply(card);
}

void NightCards::SkipOffer() {
    night_.Resume();
}

int NightCards::TotalEffect(eSelection effect) const {
    const auto sum = totalEffects_.find(effect);
    return sum == totalEffects_.end() ? 0 : sum->second;
}

void NightCards::Apply(const HordeNightSelection& card) {
    Skills& skills = BattleManager::CurrentBattle().combat.skills;
    switch (card.kind) {
        case eSelectionKinds::ActiveSkill:
            return skills.AddNightSkill(GoodsType::ActiveSkill, card.effectValue);
        case eSelectionKinds::PassiveSkill:
            return skills.AddNightSkill(GoodsType::PassiveSkill, card.effectValue);
        case eSelectionKinds::Maps: mapNumber_ = card.effectValue; return;
        // Passes on the new total: values of 100 and then 50 give 150. Skills and maps aren't
        // added up.
        default: ApplySpecial(card.effect, card.effectValue, totalEffects_[card.effect] += card.effectValue);
    }
}

void NightCards::ApplySpecial(eSelection effect, int value, int totalEffect) {
    Combat& combat = BattleManager::CurrentBattle().combat;
    SkillSlots& skills = combat.skills.GetNightSlots();
    // The hero's bonus gets the total, but the enemies' buff gets this card's value: for two cards
    // worth 10, SetNightBonus receives 10 and then 20, AddBuff 10 both times.
    for (const auto& [card, stat] : HeroStats)
        if (card == effect) combat.hero.SetNightBonus(stat, totalEffect);
    for (const auto& [card, stat] : MonsterStats)
        if (card == effect) combat.targets.Enemies().AddBuff(stat, value);
    // The slot's index is its distance from the first one, so the enumerators from Slot1 to Slot6
    // must stay consecutive.
    if (effect >= Slot1CoolDec && effect <= Slot6CoolDec)
        skills.AddHaste(size_t(effect) - size_t(Slot1CoolDec), value);
    if (effect >= Slot1DmgInc && effect <= Slot6DmgInc)
        skills.AddDamageBonus(size_t(effect) - size_t(Slot1DmgInc), value);
    switch (effect) {
        case Heal: combat.hero.HealByRate(value); break;
        case Shield: combat.hero.AddShield(LongEffectSeconds, value); break;
        case TimeStop: night_.StopTime(float(value)); break;
        case ResetCool: skills.ResetCooldowns(); break;
        case SlowEnemy: combat.targets.Enemies().Slow(LongEffectSeconds, float(value) / FullRate); break;
        case DmgPer: combat.hero.LoseHealth(value); break;
        case Missile: combat.strikes.DropMissile(value); break;
        case NormalDoubleTab: combat.field.night.thunderRate = totalEffect; break;
        case addSelectChance: remainingRedraws_ += value; break;
        // Cards from the tables and slot ranges above end here, already applied.
        default: break;
    }
}
