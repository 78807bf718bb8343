/*
 * Gathers the player's own data from the store into the structure that describes any player, and
 * turns that structure into lines of records. OfPlayer copies the single values first, then adds
 * the equipment and the robot. Records reads nothing but the result and leaves out the night line
 * if its optional grade is empty. The equipment lists keep an entry for an empty slot too, so that
 * an index tells the slot.
 */
#include "growth/player_info/player_facts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/night_grades.h"
#include "store/derived/stat_totals.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/dungeons.h"
#include "store/families/guild.h"
#include "store/families/makeup.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/pvp.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"
#include "store/rows.h"

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

constexpr const char* Nothing = "-";

// A dungeon's level is the next one to be won.
constexpr struct {
    const char* key;
    // The member pointers let one loop fill the levels from the store and another read them back,
    // so a new dungeon needs just a new row here.
    int nPlayerInfo::* level;
    Dungeon DungeonState::* own;
} Dungeons[] = {{"gold_dungeon_title", &nPlayerInfo::dgGoldLv, &DungeonState::gold},
                {"enhance_stone_dungeon_title", &nPlayerInfo::dgReinStoneLv, &DungeonState::reinStone},
                {"pet_dungeon_title", &nPlayerInfo::dgPetLv, &DungeonState::pet},
                {"awaken_stone_dungeon_title", &nPlayerInfo::dgAwakenStoneLv, &DungeonState::awakenStone},
                {"makeup_dungeon_title", &nPlayerInfo::dgRelicLv, &DungeonState::relic}};

// A null row gives an entry with default values, which keeps the place of an empty slot in its
// list.
template <class Row>
nIdLvInfo IdAndLevel(const Row* row) {
    nIdLvInfo info;
    if (row) info.sid = row->id;
    if (row) info.lv = row->level;
    return info;
}

void AddEquipment(PlayerFacts& facts) {
    nPlayerInfo& told = facts.told;
    told.playWeapon = IdAndLevel(GetWeapon(PlayData->weapon));
    // Relies on the armor types being consecutive numbers. The piece of type ArmorCap + n lands at
    // index n.
    for (int part = GoodsType::ArmorCap; part <= GoodsType::ArmorGlove; ++part) {
        const cArmor* piece = GetWornArmor(part);
        told.playArmor.push_back(piece ? *piece : cArmor());
    }
    for (const int id : PresetOf(PlayData->petPresets, PlayData->usePetPreset))
        told.playPet.push_back(IdAndLevel(GetPet(id)));
    // Makes the list exist even if it stays empty, because a missing list means that the passive
    // skills are unknown.
    facts.passives.emplace();
    for (const int id : PresetOf(PlayData->skillPresets, PlayData->usePreset)) {
        // The preset holds the active skills first. Once playSkill has reached its full length it
        // stops growing, so the remaining ids go to the passives.
        const bool active = told.playSkill.size() < dConst::PresetSkillActiveLen;
        const cSkill* skill = GetPlaySkill(active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, id);
        cSkill& worn = (active ? told.playSkill : *facts.passives).emplace_back(skill ? *skill : cSkill());
        // With the levels that potions add, as on the other screens.
        worn.level +=
            StatTotals::Instance.Rate(active ? eEffectType::ActiveLvInc : eEffectType::PassiveLvInc);
    }
}

void AddRobot(PlayerFacts& facts) {
    const cPlayRobot* robot = GetNewestRobot();
    // Without a robot the percentage stays unset, which differs from 0 percent.
    if (!robot || robot->lv <= 0) return;
    facts.told.robotType = robot->type;
    facts.told.robotLv = robot->lv;
    // Level 1 is the row at index 0.
    const dSysRobotLevels* level = RowAt(GetRobotRow(robot->type).levels, robot->lv - 1);
    // Multiplies in 64 bits, since 30,000,000 * 100 is already too large for a 32-bit int. The
    // division rounds down: 50 of 80 gives 62. A missing row or a maximum of 0 gives 0.
    facts.robotPercent = level && level->maxExp > 0 ? ToCount(int64_t{robot->exp} * 100 / level->maxExp) : 0;
}

std::string DifficultyText(int level) {
    return level > 0 ? Text::Format(GetText("dg_diff"), level) : Nothing;
}

std::string RobotText(const PlayerFacts& facts) {
    const nPlayerInfo& told = facts.told;
    if (told.robotType <= 0 || told.robotLv <= 0) return Nothing;
    const std::string robot =
        GetText(CombineAll("robot_name", told.robotType)) + " " + TextVersion(told.robotLv);
    // Tests whether a percentage exists, not its value, so 0% is written as well.
    return facts.robotPercent ? CombineAll(robot, " (", *facts.robotPercent, "%)") : robot;
}

std::string NightText(int grade) {
    const char* text = NightGradeText(grade);
    return text ? text : Nothing;
}

}  // namespace

PlayerFacts PlayerFacts::OfPlayer() {
    PlayerFacts facts;
    nPlayerInfo& told = facts.told;
    // Records dereferences playUser, so it has to be filled here.
    told.playUser = *PlayData;
    if (guild.joined && guild.membership && guild.membership->guildId >= 0)
        told.guildName = guild.joined->name;
    told.awakenLv = GetAwakenLevel();
    told.makeupLv = makeup.play->lv;
    // Tier 0 stands for no rank and is written as a dash.
    told.tier = pvp.ownRank ? pvp.ownRank->tier : 0;
    for (const auto& dungeon : Dungeons) told.*dungeon.level = (dungeons.*dungeon.own).play->lv;
    facts.nightGrade = night.play.bestRank;
    AddEquipment(facts);
    AddRobot(facts);
    return facts;
}

std::vector<StatLine> PlayerFacts::Records() const {
    const int stage = told.playUser->clearStage;
    // The stage number holds two parts: 1205 becomes 12-5. Numbers up to 100 give a dash.
    std::vector<StatLine> records = {
        {"all_stage", stage > 100 ? CombineAll(TextInt(stage / 100), "-", stage % 100) : Nothing},
        {"enhance_awaken", DifficultyText(told.awakenLv)},
        {"makeup_title", told.makeupLv > 0 ? TextLevel(told.makeupLv) : Nothing},
        {"robot_title", RobotText(*this)},
        {"all_tier", told.tier > 0 ? GetText(CombineAll("tier", told.tier)) : Nothing}};
    // The stored level is the next to be won, so 5 is shown as difficulty 4. Both 0 and 1 end up
    // as 0, which is a dash.
    for (const auto& dungeon : Dungeons)
        records.push_back({dungeon.key, DifficultyText(std::max(told.*dungeon.level, 1) - 1)});
    if (nightGrade) records.push_back({"hordeNight_title", NightText(*nightGrade)});
    return records;
}
