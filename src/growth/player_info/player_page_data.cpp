/*
 * Builds the data behind the player's own page and writes the records of whichever player the data
 * describes. OfPlayer reads the store once and returns a copy, so later changes in the store show
 * up only after another call. Its helpers fill the slots and the robot, and the optional members
 * they set are what tells his own data from another player's. Records then needs no access to the
 * store's state.
 */
#include "growth/player_info/player_page_data.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/night_grades.h"
#include "store/derived/stat_totals.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/dungeons.h"
#include "store/families/guild.h"
#include "store/families/masks.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"
#include "store/rows.h"

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

constexpr const char* NoValue = "-";

// The level of a dungeon is the next one to win.
constexpr struct {
    const char* key;
    // One pointer leads to the field in the player's info, the other to the dungeon in the store.
    // OfPlayer uses both, Records just the first.
    int nPlayerInfo::* level;
    Dungeon DungeonState::* state;
} Dungeons[] = {{"gold_dungeon_title", &nPlayerInfo::dgGoldLv, &DungeonState::goldVault},
                {"enhance_stone_dungeon_title", &nPlayerInfo::dgReinStoneLv, &DungeonState::stoneQuarry},
                {"pet_dungeon_title", &nPlayerInfo::dgPetLv, &DungeonState::petMeadow},
                {"awaken_stone_dungeon_title", &nPlayerInfo::dgAwakenStoneLv, &DungeonState::boltFactory},
                {"makeup_dungeon_title", &nPlayerInfo::dgRelicLv, &DungeonState::maskTemple}};

// Works for rows that have an id and a level. Null leaves the defaults, so the slot is kept but
// counts as empty.
template <class Row>
nIdLvInfo IdAndLevel(const Row* row) {
    nIdLvInfo info;
    if (row) info.sid = row->id;
    if (row) info.lv = row->level;
    return info;
}

void AddEquipment(PlayerPageData& data) {
    nPlayerInfo& info = data.info;
    info.playWeapon = IdAndLevel(GetWeapon(PlayData->weapon));
    // The page finds a piece by its distance from ArmorCap, so the pieces have to be added in the
    // order of the types, with a blank one for a part that isn't worn.
    for (int part = GoodsType::ArmorCap; part <= GoodsType::ArmorGlove; ++part) {
        const cArmor* piece = GetEquippedArmor(part);
        info.playArmor.push_back(piece ? *piece : cArmor());
    }
    for (const int id : PresetOf(PlayData->petPresets, PlayData->usePetPreset))
        info.playPet.push_back(IdAndLevel(GetPet(id)));
    // The page hides the passive slots if this list is missing. It has to exist here even when the
    // preset has no passive skills.
    data.passives.emplace();
    for (const int id : PresetOf(PlayData->skillPresets, PlayData->usePreset)) {
        // The size of the list serves as the counter. While it is below PresetSkillActiveLen, an
        // id is that of an active skill; from then on the list no longer grows and the ids are
        // those of passive skills.
        const bool active = info.playSkill.size() < dConst::PresetSkillActiveLen;
        const cSkill* skill = GetSkillState(active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, id);
        cSkill& equipped = (active ? info.playSkill : *data.passives).emplace_back(skill ? *skill : cSkill());
        // The level includes the levels that potions add, as on other screens.
        equipped.level +=
            StatTotals::Instance.TotalInt(active ? eEffectType::ActiveLvInc : eEffectType::PassiveLvInc);
    }
}

void AddRobot(PlayerPageData& data) {
    const cPlayRobot* robot = GetNewestRobot();
    // Leaves type and level at their defaults, which RobotText writes as a dash.
    if (!robot || robot->lv <= 0) return;
    data.info.robotType = robot->type;
    data.info.robotLv = robot->lv;
    // The rows start with level 1, so level 3 is at index 2.
    const dSysRobotLevels* level = RowAt(GetRobotRow(robot->type).levels, robot->lv - 1);
    // The cast comes before the multiplication, which could overflow an int. The percentage is
    // rounded down: 199 of 200 gives 99. The check of maxExp prevents a division by zero.
    data.robotExpPercent =
        level && level->maxExp > 0 ? ClampToInt(int64_t{robot->exp} * 100 / level->maxExp) : 0;
}

std::string DifficultyText(int level) {
    return level > 0 ? Text::Format(GetText("dg_diff"), level) : NoValue;
}

std::string RobotText(const PlayerPageData& data) {
    const nPlayerInfo& info = data.info;
    if (info.robotType <= 0 || info.robotLv <= 0) return NoValue;
    const std::string robot =
        GetText(CombineAll("robot_name", info.robotType)) + " " + TextVersion(info.robotLv);
    // An existing percentage of 0 is still shown; the brackets are missing just when it is unset.
    return data.robotExpPercent ? CombineAll(robot, " (", *data.robotExpPercent, "%)") : robot;
}

std::string NightText(int grade) {
    const char* text = NightGradeText(grade);
    return text ? text : NoValue;
}

}  // namespace

PlayerPageData PlayerPageData::OfPlayer() {
    PlayerPageData data;
    nPlayerInfo& info = data.info;
    // Has to be set before Records is called, which dereferences it without a check.
    info.playUser = *PlayData;
    info.guildName = guild.joined->name;  // Empty without a guild.
    info.awakenLv = GetAwakenLevel();
    info.makeupLv = masks.state->lv;
    // Without a rank the tier is 0, which Records turns into a dash.
    info.tier = arena.playerRank ? arena.playerRank->tier : 0;
    for (const auto& dungeon : Dungeons) info.*dungeon.level = (dungeons.*dungeon.state).state->lv;
    data.nightGrade = night.state.bestRank;
    AddEquipment(data);
    AddRobot(data);
    return data;
}

std::vector<StatLine> PlayerPageData::Records() const {
    const int stage = info.playUser->clearStage;
    // Hundreds and remainder of the stage are shown apart: 307 is written as 3-7. A stage of 100
    // or less counts as none.
    std::vector<StatLine> records = {
        {"all_stage", stage > 100 ? CombineAll(TextInt(stage / 100), "-", stage % 100) : NoValue},
        {"enhance_awaken", DifficultyText(info.awakenLv)},
        {"makeup_title", info.makeupLv > 0 ? TextLevel(info.makeupLv) : NoValue},
        {"robot_title", RobotText(*this)},
        {"all_tier", info.tier > 0 ? GetText(CombineAll("tier", info.tier)) : NoValue}};
    // Subtracts 1 because the level is the one still to be won: 8 means that 7 is done. The lower
    // bound of 1 keeps an unset level of 0 from becoming negative.
    for (const auto& dungeon : Dungeons)
        records.push_back({dungeon.key, DifficultyText(std::max(info.*dungeon.level, 1) - 1)});
    if (nightGrade) records.push_back({"hordeNight_title", NightText(*nightGrade)});
    return records;
}
