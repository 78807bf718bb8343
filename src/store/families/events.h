#pragma once

#include <optional>
#include <vector>

#include "data/records/ad_buffs.h"
#include "data/records/attendance.h"
#include "data/records/effects.h"
#include "data/records/events.h"
#include "store/loaded.h"

// Live events, banners, attendance boards and the buffs that advertisements give.
namespace DataHandler {

// An event whose coins are won in stages, with the player's state in it.
struct CoinEvent {
    Loaded<dEventInfo> row;
    Loaded<cEventItem> play;
};

struct EventState {
    std::vector<dBanner> banners;
    std::vector<int> shownBanners;  // entries of `banners` that are shown now
    OrderedMap<int, dEvent> rows;
    CoinEvent trade, raise, roulette;
    Loaded<dRewardEvent> gift;
    Loaded<cRewardEvent> giftPlay;
    std::vector<dAttend> attendBoards;
    std::vector<cAttend> attendPlays;
    std::vector<dAdBuff> adBuffLevels;  // level n is entry n - 1
    Loaded<cAdBuffLevel> adBuffs;
    bool hotTime = false;
};
extern EventState events;

void LoadBanners(std::vector<dBanner> rows);
void RefreshBanners();  // at a load and at a new day
int GetBannerCount();
const dBanner* GetShownBanner(int index);

void LoadEvents(std::vector<dEvent> rows);
const OrderedMap<int, dEvent>& GetEvents();
const dEvent* GetEvent(int key);
const dEvent* GetEventByKind(eMoveType kind);
bool HasBegun(const dEvent& event);
DateTime GetEventEnd(const dEvent& event);      // coins can be spent for some days after the last were won
const CoinEvent* GetCoinEvent(eMoveType kind);  // null for events without coins of their own

bool OpeningGiftWaits();

// By their coins: GoodsType::TradeCoin, RaiseCoin or RouletteCoin.
bool EventRuns(int coins);  // whether they can be won
void AddEventCoins(int coins, int count);
void TakeEventPlay(int coins, cEventItem answer);  // keeps the coins that the player has

void LoadAttendBoards(std::vector<dAttend> boards);
void LoadPlayAttend(std::vector<cAttend> plays);
void TakeAttendance(const cAttend& answer);  // a gift of that board was claimed
const dAttend* GetGiftBoard(int type);       // one of GiftBoards
cAttend GetAttend(int type);                 // the player's state on it today
bool GiftWaits(int type);                    // today's can be taken

void LoadAdBuffLevels(std::vector<dAdBuff> levels);
void TakeAdBuffs(cAdBuffLevel answer);
const dAdBuff& GetAdBuffLevel(int level);
int GetAdBuffMaxLevel();

void SetHotTime(bool on);
// Returns the end of today's Happy Hour, on the clock for schedules. Returns nothing if none is running.
std::optional<DateTime> GetHotTimeEnd();

}  // namespace DataHandler
