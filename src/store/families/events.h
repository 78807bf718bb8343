#pragma once

#include <optional>
#include <vector>

#include "data/records/ad_buffs.h"
#include "data/records/attendance.h"
#include "data/records/effects.h"
#include "data/records/events.h"
#include "store/loaded.h"

// Events, banners, the boards of daily gifts, and the state of the boosts.
namespace DataHandler {

// An event for which coins are won in stages, with the player's state in it.
struct CoinEvent {
    Loaded<dEventInfo> row;
    Loaded<cEventItem> play;
};

struct EventState {
    std::vector<dBanner> banners;
    std::vector<int> shownBanners;  // The banners whose time is now.
    OrderedMap<int, dEvent> rows;
    CoinEvent trade, raise, roulette;
    Loaded<dRewardEvent> gift;
    Loaded<cRewardEvent> giftPlay;
    std::vector<dAttend> attendBoards;
    std::vector<cAttend> attendPlays;
    std::vector<dAdBuff> adBuffLevels;  // The index is level - 1.
    Loaded<cAdBuffLevel> adBuffs;
    bool hotTime = false;
};
extern EventState events;

void LoadBanners(std::vector<dBanner> rows);
void RefreshBanners();  // Updates the banners that are shown now.
int GetBannerCount();
const dBanner* GetShownBanner(int index);

void LoadEvents(std::vector<dEvent> rows);
const OrderedMap<int, dEvent>& GetEvents();
const dEvent* GetEvent(int id);
const dEvent* GetEventByKind(eMoveType kind);
bool HasBegun(const dEvent& event);
// Returns when an event closes. Its coins can't be won any more some days before that.
DateTime GetEventEnd(const dEvent& event);
const CoinEvent* GetCoinEvent(eMoveType kind);  // Returns null if the event has no coins.

bool OpeningGiftWaits();

// `coinType` names an event by its coins: GoodsType::TradeCoin, RaiseCoin or RouletteCoin.
bool EventRuns(int coinType);
void AddEventCoins(int coinType, int count);
// Keeps the number of coins, which the device owns.
void TakeEventPlay(int coinType, cEventItem answer);

// `type` is one of GiftBoards.
void LoadAttendBoards(std::vector<dAttend> boards);
void LoadPlayAttend(std::vector<cAttend> states);
void TakeAttendance(const cAttend& answer);  // Called after the player has claimed a gift.
const dAttend* GetGiftBoard(int type);
cAttend GetAttend(int type);
bool GiftWaits(int type);

void LoadAdBuffLevels(std::vector<dAdBuff> levels);
void TakeAdBuffs(cAdBuffLevel answer);
const dAdBuff& GetAdBuffLevel(int level);
int GetAdBuffMaxLevel();

void SetHotTime(bool isRunning);
// Returns the end of the running Happy Hour in local time, or nothing if none is running.
std::optional<DateTime> GetHotTimeEnd();

}  // namespace DataHandler
