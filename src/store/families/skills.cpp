/*
 * Keeps the tables of active and passive skills and the player's states of them, in separate maps
 * chosen by kind. The tables have to be loaded before the states, and the passive effects before
 * the passive rows, because the later step uses what the earlier one stored. Changes of ownership,
 * level or preset end in OnSkillsChanged, which recounts the totals, refreshes the strength and
 * reports the change. More copies of a skill that is already owned skip it.
 */
#include "store/families/skills.h"

#include <algorithm>

#include "data/records/goods.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

OrderedMap<int, cSkill>& SkillsOf(int kind) {
    // A kind other than PassiveSkill leads to the active skills. SetSkillState therefore checks
    // the kind before it writes.
    return kind == GoodsType::PassiveSkill ? skills.passives : skills.actives;
}

void CountOwned(int kind, int& owned, int& levels) {
    owned = levels = 0;
    for (auto& [id, skill] : SkillsOf(kind)) {
        owned += skill.have;
        // A skill that isn't owned has a level too, which must not count.
        levels += skill.have ? skill.level : 0;
    }
}

void OnSkillsChanged() {
    // The totals come first, so that GetSkillTier already uses the new skillLevels when the
    // strength is refreshed and the change is reported.
    CountOwned(GoodsType::ActiveSkill, skills.activesOwned, skills.activeLevels);
    CountOwned(GoodsType::PassiveSkill, skills.passivesOwned, skills.passiveLevels);
    skills.skillsOwned = skills.activesOwned + skills.passivesOwned;
    skills.skillLevels = skills.activeLevels + skills.passiveLevels;
    RefreshStrength();
    Changes::Report(Change::Skills);
}

// Stores the player's states. A skill without any state gets one in which it isn't owned.
template <class Row>
void SetSkillStates(int kind, const OrderedMap<int, Row>& rows, const std::vector<cSkill>& states) {
    auto& skillsOfKind = SkillsOf(kind);
    for (auto& [id, row] : rows)
        if (!skillsOfKind.Contains(id)) skillsOfKind.Set(id, cSkill(id, false));
    // A state without a table row is dropped. A stored state that isn't in the list stays as it
    // was.
    for (auto& state : states)
        if (rows.Contains(state.sid)) skillsOfKind.Set(state.sid, state);
    OnSkillsChanged();
}

}  // namespace

void LoadActiveSkillTable(std::vector<dSkillActive> rows) {
    ReplaceRows(skills.activeRows, rows);
}

void LoadSkillTables(const std::vector<dSkillAwaken>& awakens, std::vector<dTotalLvValue> tiers) {
    skills.awakenSteps.clear();
    skills.tiers = std::move(tiers);
    // The table has the same number of steps for each rarity.
    const auto next = std::find_if(awakens.begin(), awakens.end(),
                                   [&](auto& step) { return step.rarity != awakens.front().rarity; });
    // This is the length of the first run of equal rarity. For 15 rows with the rarities 1, 2 and
    // 3 in blocks of 5, it is 5, which gives three lists.
    const auto steps = next - awakens.begin();
    // For an empty table `steps` is 0, and the first test keeps the loop from running forever. The
    // second test drops a last block that is too short. GetSkillMastery looks up a list by rarity
    // - 1, so the blocks must be in order of rarity, from 1.
    for (auto first = awakens.begin(); steps > 0 && awakens.end() - first >= steps; first += steps)
        skills.awakenSteps.emplace_back(first, first + steps);
}

void LoadPassiveEffectTable(std::vector<PassiveEffect> effects) {
    skills.passiveEffects = std::move(effects);
}

void LoadPassiveSkillTable(std::vector<dSkillPassive> rows) {
    ReplaceRows(skills.passiveRows, rows);
    // The effects stay stored, so loading this table again can attach them to the new rows.
    for (auto& effect : skills.passiveEffects)
        if (dSkillPassive* skill = skills.passiveRows.Find(effect.sid))
            skill->setEffect(effect.awakenGrade, effect);
}

void SetActiveSkillStates(const std::vector<cSkill>& activeSkills) {
    SetSkillStates(GoodsType::ActiveSkill, skills.activeRows, activeSkills);
}

void SetPassiveSkillStates(const std::vector<cSkill>& states) {
    SetSkillStates(GoodsType::PassiveSkill, skills.passiveRows, states);
}

LevelTier GetSkillTier() {
    return LevelTier::Of(skills.tiers, skills.skillLevels);
}

bool LacksSkill(int kind, int id) {
    const cSkill* skill = GetSkillState(kind, id);
    return !skill || !skill->have;
}

int GetSkillAwakenLevel(int kind, int id) {
    const cSkill* skill = GetSkillState(kind, id);
    // Without a state, a skill is treated as being at awakening level 1.
    return skill ? skill->awakenLevel : 1;
}

int GetSkillLevel(int kind, int id) {
    const cSkill* skill = GetSkillState(kind, id);
    return skill ? skill->level : 1;
}

const cSkill* GetSkillState(int kind, int id) {
    return SkillsOf(kind).Find(id);
}

Mastery GetSkillMastery(int kind, int id) {
    const cSkill* skill = GetSkillState(kind, id);
    if (!skill) return {};
    const int rarity = GetSkillRarity(kind, id);
    return Mastery::Of(*skill, rarity, RowOf(skills.awakenSteps, rarity - 1, "list of skill awakenings"));
}

bool CanAwakenSkill(int kind, int id) {
    return GetSkillMastery(kind, id).CanAwaken();
}

bool CanAwakenAnySkill(int kind) {
    for (auto& [id, skill] : SkillsOf(kind))
        if (CanAwakenSkill(kind, id)) return true;
    return false;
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

const ActiveSkillInfo& GetActiveInfo(int id) {
    return RowOf(skills.activeInfos, id, "info of active skill");
}

void SetActiveInfo(int id, const ActiveSkillInfo& info) {
    skills.activeInfos[id] = info;
}

int GetSkillRarity(int kind, int id) {
    const dSkillActive* active = kind == GoodsType::ActiveSkill ? GetSkillActive(id) : nullptr;
    const dSkillPassive* passive = kind == GoodsType::PassiveSkill ? GetSkillPassive(id) : nullptr;
    // The result is 0 if the id or the kind is unknown.
    return active ? active->rarity : passive ? passive->rarity : 0;
}

float GetSkillCooldown(int id) {
    constexpr float unknownSkillSeconds = 99;
    const dSkillActive* skill = GetSkillActive(id);
    if (!skill) return unknownSkillSeconds;
    const int awaken = GetSkillAwakenLevel(GoodsType::ActiveSkill, id);
    // Both awakenings can shorten the cooldown, and their values add up.
    int reduction = 0;
    if (awaken >= Const->FirstAwaken && skill->awakenType1 == eActiveType::DecCooltime)
        reduction += skill->awakenValue1;
    if (awaken >= Const->SecondAwaken && skill->awakenType2 == eActiveType::DecCooltime)
        reduction += skill->awakenValue2;
    // For 20 seconds and a reduction of 13, the difference of 7 is less than half, so 10 is used.
    // A reduction of 5 gives 15.
    const auto fullSeconds = float(skill->coolTime);
    // Awakenings reduce the cooldown by half at most.
    const float seconds = std::max(fullSeconds * 0.5f, fullSeconds - float(reduction));
    // A coolTime of 0 ends up here as 0 and is replaced by 1 second.
    return seconds <= 0 ? 1 : seconds;
}

void AddSkillCount(int kind, int id, int copies) {
    cSkill* skill = SkillsOf(kind).Find(id);
    if (!skill) {
        LogMissingRow("skill", id);
        return;
    }
    // Spare copies don't enter the totals, so this path leaves without OnSkillsChanged.
    if (skill->have) {
        AddClamped(skill->haveCnt, copies);
        return;
    }
    skill->have = true;
    // Three copies of a new skill make it owned and leave two spare ones.
    skill->haveCnt = copies - 1;  // The first copy is the skill itself.
    OnSkillsChanged();
}

void SetSkillLevel(int kind, int id, int level) {
    // The level is stored even if the skill isn't owned, but it enters the totals only while the
    // skill is owned.
    if (cSkill* skill = SkillsOf(kind).Find(id)) skill->level = level;
    OnSkillsChanged();
}

void SetSkillState(int kind, const cSkill& state) {
    if (kind != GoodsType::ActiveSkill && kind != GoodsType::PassiveSkill) return;
    if (cSkill* skill = SkillsOf(kind).Find(state.sid)) *skill = state;
    OnSkillsChanged();
}

void EquipSkillPreset(int preset) {
    PlayData->usePreset = preset;
    MarkHoldingsChanged();
    // The choice of a preset doesn't alter the totals. This call is needed for the strength and
    // the report.
    OnSkillsChanged();
}

void FillSkillSlot(int preset, int slot, int id) {
    SetPresetSlot(PlayData->skillPresets, preset, slot, id);
    MarkHoldingsChanged();
    OnSkillsChanged();
}

const dSkillPassive& GetPassiveSkillRow(int id) {
    return RowOf(skills.passiveRows, id, "passive skill");
}

}  // namespace DataHandler
