#include "combat/skills/skills.h"

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "core/global.h"
#include "data/records/goods.h"
#include "data/records/pvp.h"
#include "data/store/conditions.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/skills.h"
#include "engine/base/save_store.h"

using DataHandler::PlayData;

Skills::Skills(Combat& combat)
    : combat_(combat),
      chosenAutomatic_(Saves().Load(Global::AutoSkillKey, false, Global::ServerFile)),
      automatic_(chosenAutomatic_) {
    DataHandler::conditions.autoSkills = automatic_;
}

SkillSlots& Skills::SlotsOf(Side side) {
    if (side == Side::Enemy) return opponent_;
    return combat_.field.rules.pickedSkills ? night_ : preset_;
}

void Skills::LoadPreset() {
    const auto set = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    for (size_t i = 0; i < PresetSlots; ++i) preset_.Put(i, set[i], DataHandler::GetSkillCooldown(set[i]));
    if (combat_.field.rules.pickedSkills) return;
    combat_.hero.skillQueue.Clear();
    combat_.hero.passives.Equip(PassiveSlots::OfPreset());
    combat_.hero.passives.Wait();
}

void Skills::LoadOpponent(const dPvpSpec& opponent) {
    for (size_t i = 0; i < PresetSlots; ++i) opponent_.Put(i, opponent.skillPreset[i], opponent.skillCool[i]);
    combat_.opponent.skillQueue.Clear();
    combat_.opponent.passives.Equip(PassiveSlots::Of(opponent));
}

void Skills::Pick(int kind, int id) {
    if (kind == cGoods::TSkillActive)
        night_.Add(id, DataHandler::GetSkillCooldown(id));
    else
        combat_.hero.passives.Add(PassiveSkill::OfPlayer(id));
}

void Skills::ReadyAll() {
    SlotsOf(Side::Friendly).ReadyAll();
}

void Skills::HeroEnters(Side side) {
    combat_.HeroOf(side).skillQueue.Clear();
    if (side == Side::Friendly) ReadyAll();
}

void Skills::RulesChanged(const BattleRules& before) {
    const BattleRules& rules = combat_.field.rules;
    DataHandler::conditions.autoSkills = automatic_ = rules.startsAutomatic || chosenAutomatic_;
    Hero& hero = combat_.hero;
    hero.skillQueue.Clear();
    if (rules.pickedSkills) {
        night_.Clear();
        hero.passives.Equip({});
    } else if (before.pickedSkills) {
        LoadPreset();
        hero.passives.NewBattle();
    }
}

bool Skills::Tap(size_t slot) {
    const int id = SlotsOf(Side::Friendly)[slot].id;
    if (id < 0) return false;
    combat_.hero.skillQueue.Push(tapped_ = id);
    return true;
}

void Skills::ToggleAutomatic() {
    const BattleRules& rules = combat_.field.rules;
    if (rules.duel) return;
    DataHandler::conditions.autoSkills = automatic_ = !automatic_;
    if (automatic_)
        Offer(Side::Friendly);
    else
        combat_.hero.skillQueue.Clear();
    if (!rules.ownSkills) return;
    chosenAutomatic_ = automatic_;
    Saves().Save(Global::AutoSkillKey, automatic_, Global::ServerFile);
}

void Skills::Tick() {
    SlotsOf(Side::Friendly).CoolDown();
    if (automatic_) Offer(Side::Friendly);
    if (!combat_.field.rules.duel) return;
    opponent_.CoolDown();
    Offer(Side::Enemy);
}

void Skills::Offer(Side side) {
    SkillQueue& queue = combat_.HeroOf(side).skillQueue;
    for (const SkillSlots::Slot& slot : SlotsOf(side).All())
        if (slot.Ready() && !queue.Has(slot.id)) queue.Push(slot.id);
}

bool Skills::Wanted(Side side, int id) const {
    return side == Side::Enemy || automatic_ || id == tapped_;
}

// No skill has a file yet: none reaches anybody.
float Skills::RangeOf(Side, int) const {
    return -1;
}
bool Skills::Cast(Hero&, int, Fighter&) {
    return false;
}
bool Skills::Summons(int) const {
    return false;
}
int Skills::SummonCount(Side) const {
    return 0;
}
void Skills::StopAll() {}
void Skills::DismissSummons() {}
