#include "data/store/skills.h"

#include <algorithm>

#include "data/records/goods.h"
#include "data/store/buff_mgr.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"
#include "data/store/rows.h"

namespace DataHandler {

namespace {

OrderedMap<int, cSkill>& SkillsOf(int kind) {
    return kind == cGoods::TSkillPassive ? skills.playSkillPassive : skills.playSkillActive;
}

int& LevelsOf(int kind) {
    return kind == cGoods::TSkillPassive ? skills.iSkillPassiveLv : skills.iSkillActiveLv;
}

// Keeps a record of every skill there is, and counts the owned ones.
template <class Row>
void Take(int kind, const OrderedMap<int, Row>& rows, const std::vector<cSkill>& records, int& have) {
    auto& play = SkillsOf(kind);
    for (auto& record : records) play.Set(record.sid, record);
    have = LevelsOf(kind) = 0;
    for (auto& [id, row] : rows) {
        const cSkill* skill = play.Find(id);
        if (!skill) skill = &play.Set(id, cSkill(id, false));
        if (!skill->have) continue;
        have++;
        LevelsOf(kind) += skill->level;
    }
    skills.iSkillHave = skills.iSkillActiveHave + skills.iSkillPassiveHave;
    skills.iSkillLv = skills.iSkillActiveLv + skills.iSkillPassiveLv;
}

int TierOf(int totalLevel) {
    return BandOf(skillLvEffects, totalLevel, &dTotalLvValue::totalLv);
}

const dSkillAwaken& StepOf(int rarity, int awakenLevel) {
    return RowOf(GetSkillAwakens(rarity), awakenLevel - 1, "skill awakening");
}

}  // namespace

void LoadSkills(std::vector<dSkillActive> rows) {
    ReplaceRows(skills.dicSkillActive, rows);
}

void LoadSkillGeneral(const std::vector<dSkillAwaken>& awakens, std::vector<dTotalLvValue> lvEffects) {
    skillAwakens.clear();
    skillLvEffects = std::move(lvEffects);
    const auto next = std::find_if(awakens.begin(), awakens.end(),
                                   [&](auto& step) { return step.rarity != awakens.front().rarity; });
    const auto steps = next - awakens.begin();
    for (auto from = awakens.begin(); steps > 0 && awakens.end() - from >= steps; from += steps)
        skillAwakens.emplace_back(from, from + steps);
}

void loadPassiveEffect(std::vector<PassiveEffect> effects) {
    skills.arrPassiveEffect = std::move(effects);
}

void loadPassiveSkill(std::vector<dSkillPassive> rows) {
    for (auto& row : rows) {
        const int id = row.id;
        dSkillPassive& skill = skills.dicSkillPassive.Set(id, std::move(row));
        for (auto& effect : skills.arrPassiveEffect)
            if (effect.sid == id) skill.setEffect(effect.awakenGrade, effect);
    }
}

void LoadSkillsPlay(const std::vector<cSkill>& records) {
    Take(cGoods::TSkillActive, skills.dicSkillActive, records, skills.iSkillActiveHave);
}

void loadPlayPassiveSkill(const std::vector<cSkill>& records) {
    Take(cGoods::TSkillPassive, skills.dicSkillPassive, records, skills.iSkillPassiveHave);
    CalcSkillLevelEffect(0, true);
}

bool CalcSkillLevelEffect(int change, bool recalc) {
    const int before = TierOf(skills.iSkillLv);
    skills.iSkillLv += change;
    const int tier = TierOf(skills.iSkillLv);
    const dTotalLvValue* reward = RowAt(skillLvEffects, tier);
    if (recalc) BuffMgr::Instance.SetSkillLv(reward ? reward->value : 0);
    return reward && tier != before;
}

std::array<int, 4> GetSkillTotalLevels() {
    const int tier = TierOf(skills.iSkillLv);
    const dTotalLvValue* reward = RowAt(skillLvEffects, tier);
    if (!reward) return {skills.iSkillLv};
    const dTotalLvValue* next = RowAt(skillLvEffects, tier + 1);
    return {skills.iSkillLv, tier + 1, reward->value, (next ? next : reward)->totalLv};
}

bool IsSkillNew(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
    return !skill || !skill->have;
}

int GetSkillAwakenLevel(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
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

int GetSkillMaxAwakenLv(int rarity) {
    return static_cast<int>(GetSkillAwakens(rarity).size());
}

int GetSkillMaxExp(int rarity, int awakenLevel) {
    return StepOf(rarity, awakenLevel).buyingCnt;
}

int GetSkillMaxLevel(int rarity, int awakenLevel) {
    return StepOf(rarity, awakenLevel).maxLv;
}

bool GetCanAwaken(int kind, int id) {
    const cSkill* skill = GetPlaySkill(kind, id);
    if (!skill) return false;
    const auto* step = RowAt(GetSkillAwakens(GetSkillRarity(kind, id)), skill->awakenLevel - 1);
    return step && skill->haveCnt >= step->buyingCnt && skill->level >= step->maxLv;
}

bool GetCanAwakenAll(int kind) {
    for (auto& [id, skill] : SkillsOf(kind))
        if (GetCanAwaken(kind, id)) return true;
    return false;
}

int GetSkillMaxLv(int kind, int id) {
    return GetSkillMaxLevel(GetSkillRarity(kind, id), GetSkillAwakenLevel(kind, id));
}

int GetSkillAwakenPrice(int kind, int id) {
    return GetSkillMaxExp(GetSkillRarity(kind, id), GetSkillAwakenLevel(kind, id));
}

const OrderedMap<int, dSkillActive>& GetSkillActives() {
    return skills.dicSkillActive;
}

const OrderedMap<int, dSkillPassive>& GetSkillPassives() {
    return skills.dicSkillPassive;
}

const dSkillActive* GetSkillActive(int id) {
    return skills.dicSkillActive.Find(id);
}

const dSkillPassive* GetSkillPassive(int id) {
    return skills.dicSkillPassive.Find(id);
}

const dActiveInfo& GetActiveInfo(int id) {
    return RowOf(skills.dicActiveInfo, id, "active skill summary");
}

void SetActiveInfo(int id, int atkValue, float cool, float size, float interval, int count, float time,
                   int debuff, float debuffTime) {
    skills.dicActiveInfo[id].setInfo(atkValue, cool, size, interval, count, time, debuff, debuffTime);
}

int GetSkillRarity(int kind, int id) {
    const dSkillActive* active = kind == cGoods::TSkillActive ? GetSkillActive(id) : nullptr;
    const dSkillPassive* passive = kind == cGoods::TSkillPassive ? GetSkillPassive(id) : nullptr;
    return active ? active->rarity : passive ? passive->rarity : 0;
}

float GetSkillCool(int id) {
    const dSkillActive* skill = GetSkillActive(id);
    if (!skill) return 99;
    const int awaken = GetSkillAwakenLevel(cGoods::TSkillActive, id);
    int cut = 0;
    if (awaken >= Const->FirstAwaken && skill->awakenType1 == eActiveType::DecCooltime)
        cut += skill->awakenValue1;
    if (awaken >= Const->SecondAwaken && skill->awakenType2 == eActiveType::DecCooltime)
        cut += skill->awakenValue2;
    const auto whole = static_cast<float>(skill->coolTime);
    const float left = std::max(whole * 0.5f, whole - static_cast<float>(cut));  // never less than half
    return left <= 0 ? 1 : left;
}

void AddSkillCnt(int itype, int key, int count) {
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
    skill->haveCnt = count - 1;
    skills.iSkillHave++;
    (active ? skills.iSkillActiveHave : skills.iSkillPassiveHave)++;
    LevelsOf(itype)++;
    CalcSkillLevelEffect(1, true);
}

void LvUpSkill(int kind, int id, int level) {
    const int owner = kind == cGoods::TSkillActive ? kind : cGoods::TSkillPassive;
    cSkill* skill = SkillsOf(owner).Find(id);
    if (!skill) return;
    const int change = level - std::exchange(skill->level, level);
    LevelsOf(owner) += change;
    CalcSkillLevelEffect(change, true);
}

void AwakenSkill(int kind, int id, cSkill skill) {
    if (kind != cGoods::TSkillActive && kind != cGoods::TSkillPassive) return;
    if (cSkill* own = SkillsOf(kind).Find(id)) *own = skill;
}

void ChangeSkillPreset(int preset) {
    PlayData->usePreset = preset;
}

void EditSkillPreset(int preset, int slot, int id) {
    SetPresetSlot(PlayData->skillPresets, preset, slot, id);
}

const OrderedMap<int, dSkillPassive>& GetAllsysPassive() {
    return skills.dicSkillPassive;
}

const OrderedMap<int, cSkill>& GetAllPlayPassive() {
    return skills.playSkillPassive;
}

const dSkillPassive& GetsysPassive(int id) {
    return RowOf(skills.dicSkillPassive, id, "passive skill");
}

const cSkill* GetplayPassive(int id) {
    return skills.playSkillPassive.Find(id);
}

}  // namespace DataHandler
