/*
 * Declares the shared state of live events and the functions that fill and read it. The trade,
 * raise and roulette events each pair a row with the player's item, and can be reached by name or
 * by their coin type. Banners are kept as a full table and a list of the entries on show, so the
 * two have to be kept in step. The getters for tables and records hand out references or pointers
 * into the state, not copies.
 */
#pragma once

#include <vector>

#include "data/records/ad_buffs.h"
#include "data/records/attendance.h"
#include "data/records/events.h"
#include "data/store/held.h"

// Live events, banners, attendance boards and the buffs that advertisements give.
namespace DataHandler {

struct EventState {
    std::vector<dBanner> banners;
    std::vector<int> bannerShows;  // entries of `banners` that are shown now
    OrderedMap<int, dEvent> eventRows;
    // The three events are told apart by member, not by key; each dEventInfo here has its
    // cEventItem below.
    Held<dEventInfo> sysEventTrade;
    Held<dEventInfo> sysEventRoulette;
    Held<dEventInfo> sysEventRaise;
    Held<cEventItem> playEventTrade;
    Held<cEventItem> playEventRoulette;
    Held<cEventItem> playEventRaise;
    Held<dRewardEvent> sysRewardEvent;
    Held<cRewardEvent> playEventReward;
    std::vector<dAttend> sysAttend;
    std::vector<cAttend> playAttend;
    std::vector<dAdBuff> sysBuff;  // level n is entry n - 1
    Held<cAdBuffLevel> PlayBuff;
};
extern EventState events;

inline auto& PlayBuff = events.PlayBuff;

void LoadSysBanner(std::vector<dBanner> datas);
void RefreshBannerShows();  // at a load and at a new day
int GetBannerCount();
// ishowindex counts among the shown banners, not in the whole table: with bannerShows {2, 5},
// index 1 means entry 5 of banners.
const dBanner* GetShowBanner(int ishowindex);

void LoadSysEvent(std::vector<dEvent> datas);
const OrderedMap<int, dEvent>& GetEvents();
const dEvent* GetEvent(int key);
const dEvent* GetEventByKind(eMoveType eventkind);

// The optional lets a caller say that there is no data for the event.
void LoadSysEventTrade(std::optional<dEventInfo> data);
void LoadSysEventRaise(std::optional<dEventInfo> data);
void LoadSysEventRoulette(std::optional<dEventInfo> data);
void LoadPlayEventTrade(std::optional<cEventItem> data);
void LoadPlayEventRaise(std::optional<cEventItem> data);
void LoadPlayEventRoulette(std::optional<cEventItem> data);
// Handed out as non-const references, so a caller's change goes straight into the state.
Held<dEventInfo>& GetSysEventTrade();
Held<dEventInfo>& GetSysEventRaise();
Held<dEventInfo>& GetSysEventRoulette();
Held<cEventItem>& GetPlayEventTrade();
Held<cEventItem>& GetPlayEventRaise();
Held<cEventItem>& GetPlayEventRoulette();
void SetPlayEventTrade(std::optional<cEventItem> trade);
// By their coins: cGoods::TEventTrade, TEventRaise or TEventRoulette.
bool EventRuns(int coins);
void AddEventCoins(int coins, int count);

void LoadSysRewardEvent(std::optional<dRewardEvent> datas);
void LoadRewardEventPlay(std::optional<cRewardEvent> rewardEvent);
const Held<dRewardEvent>& GetRewardEvent();
void SetPlayRewardEvent(const cRewardEvent& rewardEvent);
const Held<cRewardEvent>& GetPlayRewardEvent();

void LoadSysAttend(std::vector<dAttend> sysattend);
void LoadPlayAttend(std::vector<cAttend> playattend);
const std::vector<dAttend>& GetSysAttend();
// Not const, unlike the boards above, so the player's records can be changed in place.
std::vector<cAttend>& GetPlayAttend();

void LoadAdBuff(std::vector<dAdBuff> atkadbuff);
void LoadAdBuffData(std::optional<cAdBuffLevel> adbuffdata);
const std::vector<dAdBuff>& GetSysAdBuffs();
const dAdBuff& GetSysAdBuffLevel(int ilv);
int GetSysAdBuffMaxLevel();

}  // namespace DataHandler
