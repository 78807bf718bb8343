/*
 * Supplies default quest and mission tables, default progress rows, and conversions of titles and
 * icons to the common condition type. Progress rows match quests only by id, 1 to 6 for daily and
 * 1 to 10 for repeat quests, so their counts must change together with the condition lists.
 */
#include "data/records/quests.h"

#include "data/records/currency.h"
#include "data/records/profile.h"

// Defined here because the header only declares dTitle and dIcon, and reading their fields needs
// the full types.
nAchievement::nAchievement(const dTitle& title)
    : nAchievement(eContentType::Title, title.condType, title.condValue, title.id) {}

nAchievement::nAchievement(const dIcon& icon)
    : nAchievement(eContentType::Icon, icon.condType, icon.condValue, icon.id) {}

namespace {

const std::vector<nReward> HundredGems = {{GoodsType::Currency, Currency::FreeGems, 100}};

std::vector<dQuest> Quests(const std::vector<std::pair<eCondition, int>>& conditions) {
    std::vector<dQuest> rows;
    // The size before the insertion gives the id: {MonsterCnt, 100}, third in the daily list,
    // becomes quest 3.
    for (auto& [kind, goal] : conditions) rows.push_back({int(rows.size()) + 1, kind, goal, 0, HundredGems});
    return rows;
}

}  // namespace

std::vector<dQuest> dQuest::BuiltInDaily() {
    using enum eCondition;
    return Quests({{DailyQuestClear, 5},
                   {PlayAttend, 1},
                   {MonsterCnt, 100},
                   {PlayTimeM, 10},
                   {GachaAll, 10},
                   {EquipComposeAll, 10}});
}

// The last two quests are equal. That does no harm, because the server's table replaces these defaults.
std::vector<dQuest> dQuest::BuiltInRepeat() {
    using enum eCondition;
    // The None entries hold their places. Without them, the later quests would get lower ids.
    return Quests({{MonsterCnt, 200},
                   {GachaWeapon, 10},
                   {None, 0},
                   {None, 0},
                   {EquipComposeWeapon, 10},
                   {None, 0},
                   {None, 0},
                   {EnhanceGoldAtk, 10},
                   {EnhanceGoldHp, 10},
                   {EnhanceGoldHp, 10}});
}

std::vector<cQuestDaily> cQuestDaily::BuiltIn() {
    std::vector<cQuestDaily> rows;
    for (int id = 1; id <= 6; id++) rows.push_back({.sid = id, .limitCnt = 1});
    return rows;
}

std::vector<cQuestRepeat> cQuestRepeat::BuiltIn() {
    std::vector<cQuestRepeat> rows;
    for (int id = 1; id <= 10; id++) rows.push_back({id});
    return rows;
}

std::vector<cQuestEvent> cQuestEvent::BuiltIn() {
    std::vector<cQuestEvent> rows;
    for (int id = 1; id <= 6; id++) rows.push_back({id});
    return rows;
}

cQuestAttend cQuestAttend::BuiltIn() {
    return {0, DateTime(2099, 12, 31, 10)};
}

std::vector<dMission> dMission::BuiltIn() {
    std::vector<dMission> rows;
    // Goals run from 50 for mission 1 to 3350 for mission 34.
    for (int i = 0; i < 34; i++)
        rows.push_back({i + 1, eCondition::StageClear, 100 * i + 50, HundredGems, eMoveType::None, i + 1});
    return rows;
}
