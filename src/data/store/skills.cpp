/*
 * Keeps the skill tables, the player's skills and the totals drawn from them. The rows and general
 * tables come first, then the actives' records and last the passives', because that final load
 * hands the bonus for the summed levels to StatTotals. From then on AddSkillCount and LevelUpSkill
 * change the record, the sums by kind and, through CalcSkillLevelEffect, the overall sum and its
 * bonus. Those sums are kept and not recounted, so a new way to change a level has to update them
 * too.
 */
#include "data/store/skills.h"

#include <algorithm>

#include "data/records/goods.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

// Each kind other than passive counts as active here, and in LevelsOf too, so the two stay in
// step.
OrderedMap<int, cSkill>& SkillsOf(int kind) {
    return kind == cGoods::TSkillPassive ? skills.playSkillPassive : skills.playSkillActive;
}

int& LevelsOf(int kind) {
    return kind == cGoods::TSkillPassive ? skills.passiveLevels : skills.activeLevels;
}

// Keeps a record of every skill there is, and counts the owned ones.
template <class Row>
void Take(int kind, const OrderedMap<int, Row>& rows, const std::vector<cSkill>& records, int& have) {
    auto& play = SkillsOf(kind);
    for (auto& record : records) play.Set(record.sid, record);
    // Counted from zero, so a second load doesn't add to the first. `have` is a reference to the
    // kind's owned counter.
    have = LevelsOf(kind) = 0;
    for (auto& [id, row] : rows) {
        const cSkill* skill = play.Find(id);
        // A skill without a record gets one that isn't owned, so AddSkillCount can later find and
        // unlock it.
        if (!skill) skill = &play.Set(id, cSkill(id, false));
        if (!skill->have) continue;
        have++;
        LevelsOf(kind) += skill->level;
    }
    // Both overall sums are made from both kinds, whichever was loaded just now.
    skills.skillsOwned = skills.activesOwned + skills.passivesOwned;
    skills.skillLevels = skills.activeLevels + skills.passiveLevels;
}

// The place in skillLvEffects of the reward that this sum of levels has reached.
int TierOf(int totalLevel) {
    return BandOf(skillLvEffects, totalLevel, &dTotalLvValue::totalLv);
}

const dSkillAwaken& StepOf(int rarity, int awakenLevel) {
    // Awakening level 1 is entry 0.
    return RowOf(GetSkillAwakens(rarity), awakenLevel - 1, "skill awakening");
}

}  // namespace

void LoadSkills(std::vector<dSkillActive> rows) {
    ReplaceRows(skills.activeRows, rows);
}

void LoadSkillGeneral(const std::vector<dSkillAwaken>& awakens, std::vector<dTotalLvValue> lvEffects) {
    skillAwakens.clear();
    skillLvEffects = std::move(lvEffects);
    // The length of the first run of equal rarities is taken as the number of steps for all of
    // them. With no rows the condition isn't called, so front() isn't reached, and `steps` is 0.
    const auto next = std::find_if(awakens.begin(), awakens.end(),
                                   [&](auto& step) { return step.rarity != awakens.front().rarity; });
    const auto steps = next - awakens.begin();
    // Cuts the table into equal pieces: 10 rows, of which the first 5 share a rarity, make two
    // lists of 5. The table must therefore be ordered by rarity from 1, with equally many steps
    // each; a shorter rest at the end is left out.
    for (auto from = awakens.begin(); steps > 0 && awakens.end() - from >= steps; from += steps)
        skillAwakens.emplace_back(from, from + steps);
}

void loadPassiveEffect(std::vector<PassiveEffect> effects) {
    skills.passiveEffects = std::move(effects);
}

void loadPassiveSkill(std::vector<dSkillPassive> rows) {
    for (auto& row : rows) {
        const int id = row.id;
        dSkillPassive& skill = skills.passiveRows.Set(id, std::move(row));
        // The effects are attached while the rows are stored, so loadPassiveEffect has to run
        // before this.
        for (auto& effect : skills.passiveEffects)
            if (effect.sid == id) skill.setEffect(effect.awakenGrade, effect);
    }
}

void LoadSkillsPlay(const std::vector<cSkill>& records) {
    Take(cGoods::TSkillActive, skills.activeRows, records, skills.activesOwned);
}

void loadPlayPassiveSkill(const std::vector<cSkill>& records) {
    Take(cGoods::TSkillPassive, skills.passiveRows, records, skills.passivesOwned);
    // A change of 0 keeps the sum that Take has just made and only passes its bonus on.
    CalcSkillLevelEffect(0, true);
}

// Moves the sum of levels by `change` and tells whether this led to a different reward. Without
// `recalc` the sum still changes, but StatTotals keeps the old bonus.
bool CalcSkillLevelEffect(int change, bool recalc) {
    const int before = TierOf(skills.skillLevels);
    skills.skillLevels += change;
    const int tier = TierOf(skills.skillLevels);
    const dTotalLvValue* reward = RowAt(skillLvEffects, tier);
    if (recalc) StatTotals::Instance.SetSkillLevel(reward ? reward->value : 0);
    return reward && tier != before;
}

std::array<int, 4> GetSkillTotalLevels() {
    const int tier = TierOf(skills.skillLevels);
    const dTotalLvValue* reward = RowAt(skillLvEffects, tier);
    // Before the first reward the other three numbers are 0.
    if (!reward) return {skills.skillLevels};
    const dTotalLvValue* next = RowAt(skillLvEffects, tier + 1);
    // At the last tier there is no next goal, so its own totalLv is repeated. At tier 0 of several
    // the result is the sum, 1, the value of row 0 and the totalLv of row 1.
    return {skills.skillLevels, tier + 1, reward->value, (next ? next : reward)->totalLv};
}

bool IsSkillNew(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
    return !skill || !skill->have;
}

int GetSkillAwakenLevel(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
    // A skill without a record counts as awakening 1, the first step, so prices and caps can be
    // shown for it.
    return skill ? skill->awakenLevel : 1;
}

int GetSkillLevel(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
    return skill ? skill->level : 1;
}

const cSkill* GetPlaySkill(int kind, int id) {
    return SkillsOf(kind).Find(id);
}

const std::vector<dSkillAwaken>& GetSkillAwakens(int rarity) {
    return RowOf(skillAwakens, rarity - 1, "skill awakening of rarity");
}

int GetSkillMaxAwakenLevel(int rarity) {
    return static_cast<int>(GetSkillAwakens(rarity).size());
}

int GetSkillMaxExp(int rarity, int awakenLevel) {
    return StepOf(rarity, awakenLevel).buyingCnt;
}

int GetSkillMaxLevel(int rarity, int awakenLevel) {
    return StepOf(rarity, awakenLevel).maxLv;
}

bool CanAwaken(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
    if (!skill) return false;
    // RowAt gives null where the rarity has no such step, which ends in false below.
    const auto* step = RowAt(GetSkillAwakens(GetSkillRarity(kind, id)), skill->awakenLevel - 1);
    // Takes both enough copies and the step's full level: with a buyingCnt of 10 and a maxLv of
    // 20, 12 copies at level 19 aren't enough.
    return step && skill->haveCnt >= step->buyingCnt && skill->level >= step->maxLv;
}

bool CanAwakenAny(int kind) {
    for (auto& [id, skill] : SkillsOf(kind))
        if (CanAwaken(kind, id)) return true;
    return false;
}

int GetSkillLevelCap(int kind, int id) {
    return GetSkillMaxLevel(GetSkillRarity(kind, id), GetSkillAwakenLevel(kind, id));
}

int GetSkillAwakenPrice(int kind, int id) {
    return GetSkillMaxExp(GetSkillRarity(kind, id), GetSkillAwakenLevel(kind, id));
}

const OrderedMap<int, dSkillActive>& GetSkillActives() {
    return skills.activeRows;
}

const OrderedMap<int, dSkillPassive>& GetSkillPassives() {
    return skills.passiveRows;
}

const dSkillActive* GetSkillActive(int id) {
    return skills.activeRows.Find(id);
}

const dSkillPassive* GetSkillPassive(int id) {
    return skills.passiveRows.Find(id);
}

const dActiveInfo& GetActiveInfo(int id) {
    return RowOf(skills.activeInfos, id, "active skill summary");
}

void SetActiveInfo(int id, int atkValue, float cool, float size, float interval, int count, float time,
                   int debuff, float debuffTime) {
    skills.activeInfos[id].setInfo(atkValue, cool, size, interval, count, time, debuff, debuffTime);
}

int GetSkillRarity(int kind, int id) {
    const dSkillActive* active = kind == cGoods::TSkillActive ? GetSkillActive(id) : nullptr;
    const dSkillPassive* passive = kind == cGoods::TSkillPassive ? GetSkillPassive(id) : nullptr;
    // An unknown id or another kind gives 0, which is no rarity, as those start at 1.
    return active ? active->rarity : passive ? passive->rarity : 0;
}

float GetSkillCool(int id) {
    const dSkillActive* skill = GetSkillActive(id);
    if (!skill) return 99;
    const int awaken = GetSkillAwakenLevel(cGoods::TSkillActive, id);
    int cut = 0;
    // The two awakenings are tested apart, so at the second level both cuts add up if both shorten
    // the cooldown.
    if (awaken >= Const->FirstAwaken && skill->awakenType1 == eActiveType::DecCooltime)
        cut += skill->awakenValue1;
    if (awaken >= Const->SecondAwaken && skill->awakenType2 == eActiveType::DecCooltime)
        cut += skill->awakenValue2;
    const auto whole = static_cast<float>(skill->coolTime);
    // A coolTime of 20 with a cut of 8 leaves 12; with a cut of 15 it leaves 10, not 5.
    const float left = std::max(whole * 0.5f, whole - static_cast<float>(cut));  // never less than half
    return left <= 0 ? 1 : left;
}

void AddSkillCount(int itype, int key, int count) {
    const bool active = itype == cGoods::TSkillActive;
    cSkill* skill = SkillsOf(itype).Find(key);
    if (!skill) {
        Gaps::Tell("skill", key);
        return;
    }
    if (skill->have) {
        AddCount(skill->haveCnt, count);
        return;
    }
    skill->have = true;
    // The first copy unlocks the skill and the others are kept: 3 copies leave a haveCnt of 2.
    skill->haveCnt = count - 1;
    skills.skillsOwned++;
    (active ? skills.activesOwned : skills.passivesOwned)++;
    // A new skill adds one level to its kind, and the call below adds the same to the overall sum.
    LevelsOf(itype)++;
    CalcSkillLevelEffect(1, true);
}

void LevelUpSkill(int kind, int id, int level) {
    const int owner = kind == cGoods::TSkillActive ? kind : cGoods::TSkillPassive;
    cSkill* skill = SkillsOf(owner).Find(id);
    if (!skill) return;
    // `level` is the new level, not a step. std::exchange stores it and returns the old one, so
    // going from 5 to 8 gives a change of 3.
    const int change = level - std::exchange(skill->level, level);
    LevelsOf(owner) += change;
    CalcSkillLevelEffect(change, true);
}

void AwakenSkill(int kind, int id, cSkill skill) {
    if (kind != cGoods::TSkillActive && kind != cGoods::TSkillPassive) return;
    // Replaces the whole record and leaves the sums of levels alone, so they still fit only if the
    // new record has the same level.
    if (cSkill* own = SkillsOf(kind).Find(id)) *own = skill;
}

void ChangeSkillPreset(int preset) {
    PlayData->usePreset = preset;
}

void EditSkillPreset(int preset, int slot, int id) {
    SetPresetSlot(PlayData->skillPresets, preset, slot, id);
}

const OrderedMap<int, dSkillPassive>& GetPassiveRows() {
    return skills.passiveRows;
}

const OrderedMap<int, cSkill>& GetAllPlayPassive() {
    return skills.playSkillPassive;
}

const dSkillPassive& GetPassiveRow(int id) {
    return RowOf(skills.passiveRows, id, "passive skill");
}

const cSkill* GetPlayPassive(int id) {
    return skills.playSkillPassive.Find(id);
}

}  // namespace DataHandler
