#include "server/new_player.h"

#include <algorithm>

#include "data/rules/game_calendar.h"
#include "data/rules/gold_stat_levels.h"
#include "server/features/dungeons.h"
#include "server/features/mail.h"
#include "server/features/quests.h"
#include "server/goods.h"
#include "server/head_start.h"
#include "server/tables/master_tables.h"

namespace {

template <class T>
void SetIfMissing(std::optional<T>& field, T value = {}) {
    if (!field) field = std::move(value);
}

// Adds a state for each row of the table that has none. States without a row stay, because the row may
// return.
template <class State, class Row, class Make>
void FillFromTable(Rows<State>& states, int State::* id, const std::vector<Row>& table, Make make) {
    if (!states) states.emplace();
    for (const Row& row : table) {
        State fresh = make(row);
        if (!std::ranges::count(*states, fresh.*id, id)) states->push_back(std::move(fresh));
    }
}

// Replaces each missing list of a record by an empty one, so that handlers can add to it.
struct EmptyLists {
    template <class T>
    void Add(const char*, const T*, auto...) {}
    template <class T>
    void Add(const char*, const Rows<T>* list, auto...) {
        if (!*list) const_cast<Rows<T>*>(list)->emplace();
    }
};

// Begins a new event, for which the player has no coins yet. The last event's state stays until the player's
// next day begins, because its unclaimed rewards are mailed then. If an earlier event returns, because a
// wrong clock was corrected, its state is restored.
void BeginEvent(std::optional<cEventItem>& state, int kind, const std::optional<dEventInfo>& event,
                bool dayBegun, std::vector<cEventItem>& pastEvents) {
    constexpr size_t maxPastEvents = 12;  // Counts all three kinds.
    if (state && (state->sid == event->id || !dayBegun)) return;
    if (state) pastEvents.push_back(std::move(*state));
    const auto earlier = std::ranges::find_if(
        pastEvents, [&](const cEventItem& item) { return item.id == kind && item.sid == event->id; });
    if (earlier != pastEvents.end()) {
        state = std::move(*earlier);
        pastEvents.erase(earlier);
    } else {
        state = cEventItem{.id = kind, .sid = event->id};
        for (auto& reward : event->rewards) state->rewards.push_back({.sid = reward.id});
    }
    if (pastEvents.size() > maxPastEvents) pastEvents.erase(pastEvents.begin());
}

}  // namespace

void CompletePlayer(Player& player, const MasterTables& masterTables, DateTime now) {
    const nSystemData& tables = masterTables.Data();
    const dConst& rules = *tables.constData;
    nPlayData& play = player.play;
    SetIfMissing(play.playUser);
    // Everybody owns the icon and the title that he begins with.
    SetIfMissing(play.playProfileIcon, {cPlayData().playerIcon});
    SetIfMissing(play.playProfileTitle, {cPlayData().playerTitle});
    SetIfMissing(play.playPreset);
    // There are six loadouts and six sets of everything, but only three of awakening abilities.
    for (int i = int(play.playPreset->size()); i < PresetCount; i++)
        play.playPreset->push_back({"", i, i, i, i % 3});
    SetIfMissing(play.playCurrency, {.lastTime = now});
    SetIfMissing(play.playCurrencyUsed);
    SetIfMissing(play.playCostumeInfo);
    if (!play.playAwaken) play.playAwaken.emplace().awaken = 0;
    SetIfMissing(play.playSupply, {.supplyLv = 1, .upgradeLv = 1, .lastSupplyTime = now, .upgradeTime = now});
    // Earlier versions stored these dates with fractions of a second.
    for (DateTime* date : {&play.playSupply->lastSupplyTime, &play.playSupply->upgradeTime})
        *date = GameCalendar::WholeSecond(*date);
    if (play.playPetSearch)
        for (cPetSearch& expedition : *play.playPetSearch)
            expedition.endAt = GameCalendar::WholeSecond(expedition.endAt);
    SetIfMissing(play.playBox);
    SetIfMissing(play.playLedger);
    SetIfMissing(play.playMakeup);

    const auto firstLevel = [](const dCharStat& stat) { return nIdLv{stat.id, 1}; };
    auto& goldLevels = play.playCharEnhanceGold;
    // Some of these levels are stored under other ids than the table has.
    if (goldLevels) goldLevels = GoldStatLevels::FromStored(*goldLevels);
    FillFromTable(goldLevels, &nIdLv::sid, *tables.sysCharEnhanceGold, firstLevel);
    goldLevels = GoldStatLevels::ToStored(std::move(*goldLevels));
    FillFromTable(play.playCharEnhancePoint, &nIdLv::sid, *tables.sysCharEnhancePoint, firstLevel);
    for (const Dungeons::Kind& dungeon : Dungeons::Kinds()) SetIfMissing(play.*dungeon.play, {.lv = 1});
    FillFromTable(play.playDgRobot, &cPlayerDungeonInfo::type, *tables.sysRobot,
                  [](const dSysRobot& robot) { return cPlayerDungeonInfo{.lv = 1, .type = robot.type}; });
    SetIfMissing(play.playRobot, {cPlayRobot{.type = 1}});
    SetIfMissing(play.playMine, {cPlayMine{.lv = 1, .type = 1, .getAt = now}});

    SetIfMissing(play.playShop);
    SetIfMissing(play.playPass);
    SetIfMissing(play.playBuff, cAdBuffLevel::BuiltIn());
    FillFromTable(play.playAttend, &cAttend::attendType, *tables.sysAttend,
                  [](const dAttend& board) { return cAttend{.attendType = board.attendType}; });
    SetIfMissing(play.playPvp);
    SetIfMissing(play.rankPvp,
                 {.userCode = play.playUser->userCode, .playerName = play.playUser->playerName, .tier = 1});
    SetIfMissing(play.playArcade);
    SetIfMissing(play.playTower);
    SetIfMissing(play.playHordeNight);
    if (!play.playHordeNightPotion) {
        play.playHordeNightPotion.emplace();
        for (const int type : {rules.SaveType, rules.EquipType}) {
            auto& potions = play.playHordeNightPotion->emplace_back(type);
            // Brewing a potion takes `hordeNightEnhanceChance` steps. A step that isn't taken yet is -1.
            for (auto& path : potions.potion) path.assign(size_t(rules.hordeNightEnhanceChance), -1);
        }
    }
    SetIfMissing(play.playGuild, {.guildId = -1,
                                  .prevGuildId = -1,
                                  .auth = eAuthentication::None,
                                  .rejoinAt = DateTime::Min(),
                                  .reattendAt = now,
                                  .reqGuildLv = -1});
    SetIfMissing(play.playGuildFacility, cGuildFacilityPlay::BuiltIn(now));
    FillFromTable(
        play.playGuildMission, &cGuildQuestPlay::sid, *tables.sysGuildMission,
        [now](const dGuildQuest& mission) { return cGuildQuestPlay{.sid = mission.id, .refreshAt = now}; });

    SetIfMissing(play.playRecordTotal);
    Quests::RestoreGuideProgress(player, tables);
    SetIfMissing(play.playRecordDaily);
    FillFromTable(play.playQuestDaily, &cQuestDaily::sid, *tables.sysQuestDaily,
                  [](const dQuest& quest) { return cQuestDaily{.sid = quest.id, .limitCnt = 1}; });
    FillFromTable(play.playQuestRepeat, &cQuestRepeat::sid, *tables.sysQuestRepeat,
                  [](const dQuest& quest) { return cQuestRepeat{quest.id}; });
    FillFromTable(play.playQuestEvent, &cQuestEvent::sid, *tables.sysQuestEvent,
                  [](const dQuest& quest) { return cQuestEvent{quest.id}; });
    SetIfMissing(play.playQuestEventAttend);
    const bool dayBegun = player.day >= masterTables.Day();
    constexpr int trade = 4, roulette = 6, raise = 7;  // The ids of the kinds of events.
    BeginEvent(play.playEventTrade, trade, tables.sysEventTrade, dayBegun, player.pastEvents);
    BeginEvent(play.playEventRoulette, roulette, tables.sysEventRoulette, dayBegun, player.pastEvents);
    BeginEvent(play.playEventRaise, raise, tables.sysEventRaise, dayBegun, player.pastEvents);
    SetIfMissing(play.playEventReward);

    EmptyLists lists;
    play.DescribeFields(lists);
}

Player NewPlayer(Call& call, int server) {
    Player player;
    player.play.playUser = cPlayData{.server = server,
                                     .userCode = call.cards.GenerateCode(server),
                                     .playerName = call.cards.GenerateName(server, call.random),
                                     .curStage = 101,
                                     .weapon = 1,
                                     .gachaPetLv = 1,
                                     .gachaSkillLv = 1,
                                     .lastTime = call.now};
    CompletePlayer(player, call.tables, call.now);
    Grant(player, call.tables.ServerData().newPlayer);
    Mail::Send(player, "mail_from_team", "mail_welcome", call.tables.ServerData().welcome, call.now);
    call.headStart.ApplyTo(player, call.tables);
    Quests::StoreGuideProgress(player, call.tables.Data());
    return player;
}
