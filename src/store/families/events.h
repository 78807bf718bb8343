#pragma once

#include <optional>
#include <vector>

#include "data/records/attendance.h"
#include "data/records/effects.h"
#include "data/records/events.h"
#include "store/loaded.h"

// Events, banners, and the boards of daily gifts.
namespace DataHandler {

// An event for which coins are won in stages, with the player's state in it.
struct CoinEvent {
    Loaded<dEventInfo> row;
    Loaded<cEventItem> state;
};

struct EventState {
    std::vector<dBanner> banners;
    std::vector<int> shownBannerIndexes;  // The banners whose time is now.
    OrderedMap<int, dEvent> rows;
    CoinEvent trade, raise, roulette;
    Loaded<dRewardEvent> openingGift;  // The welcome gift, which each player can claim once.
    Loaded<cRewardEvent> openingGiftState;
    std::vector<dAttend> giftBoards;
    std::vector<cAttend> giftBoardStates;
    bool isHappyHour = false;
};
extern EventState events;

void LoadBannerTable(std::vector<dBanner> rows);
void RefreshBanners();  // Updates the banners that are shown now.
int GetBannerCount();
const dBanner* GetShownBanner(int index);  // Returns the first shown one if the index is too high.

void LoadEventTable(std::vector<dEvent> rows);
const OrderedMap<int, dEvent>& GetEvents();
const dEvent* GetEvent(int id);
const dEvent* GetEventByKind(eMoveType kind);
bool HasEventBegun(const dEvent& event);
// Returns when an event closes. If it has coins, they can be spent until then, but not won in its last days.
DateTime GetEventEnd(const dEvent& event);
const CoinEvent* GetCoinEvent(eMoveType kind);  // Returns null if the event has no coins.
// Numbers an event's rewards by their places. That is how requests and the player's state name the offers of
// the exchange and the roulette's rewards for a number of spins.
std::optional<dEventInfo> NumberRewards(std::optional<dEventInfo> event);

bool CanClaimOpeningGift();

// `coinType` names an event by its coins: GoodsType::TradeCoin, RaiseCoin or RouletteCoin.
bool CanWinEventCoins(int coinType);
void AddEventCoins(int coinType, int count);
// Stores what an answer says about the player's state in an event. The number of coins stays as it is,
// because the device owns it, unless a new event has begun.
void SetEventState(int coinType, cEventItem answer);

void LoadGiftBoardTable(std::vector<dAttend> boards);
void SetAttendStates(std::vector<cAttend> states);
void ApplyClaimedGift(const cAttend& answer);  // Called after the player has claimed a gift.
// `type` is one of GiftBoards.
const dAttend* GetGiftBoard(int type);
cAttend GetGiftBoardState(int type);
bool CanClaimGift(int type);

void SetHappyHour(bool isRunning);
// Returns the end of the running Happy Hour on the UTC+9 clock, or nothing if none is running.
std::optional<DateTime> GetHappyHourEnd();

}  // namespace DataHandler
