/*
 * Answers what is running now among banners, events, gift boards and Happy Hour, from tables and
 * player states kept in the shared events state. Time checks read the clock on each call, except
 * that the list of shown banners stays as it is until RefreshBanners runs again. Coin events are
 * reached by event kind or by coin type, and both ways lead to the same three slots. Changes to
 * their coins also mark the player's holdings as changed.
 */
#include "store/families/events.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/records/goods.h"
#include "data/rules/attendance_rules.h"
#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void LoadBannerTable(std::vector<dBanner> rows) {
    events.banners = std::move(rows);
    RefreshBanners();
}

void RefreshBanners() {
    // One reading of the clock serves the whole list. A banner shows from startAt up to, but not
    // including, endAt, so one that ends at 10:00 and one that begins then aren't shown together.
    const DateTime now = TimeUtils::Now();
    events.shownBannerIndexes.clear();
    for (size_t i = 0; i < events.banners.size(); i++)
        if (events.banners[i].startAt <= now && now < events.banners[i].endAt)
            events.shownBannerIndexes.push_back(int(i));
}

int GetBannerCount() {
    return int(events.shownBannerIndexes.size());
}

const dBanner* GetShownBanner(int index) {
    // The index counts shown banners, not rows. If rows 1 and 4 are shown, index 1 gives row 4,
    // and index 2 falls back to row 1.
    const int* bannerIndex = RowAt(events.shownBannerIndexes, index < GetBannerCount() ? index : 0);
    return bannerIndex ? RowAt(events.banners, *bannerIndex) : nullptr;
}

void LoadEventTable(std::vector<dEvent> rows) {
    ReplaceRows(events.rows, rows);
}

const OrderedMap<int, dEvent>& GetEvents() {
    return events.rows;
}

const dEvent* GetEvent(int id) {
    return events.rows.Find(id);
}

const dEvent* GetEventByKind(eMoveType kind) {
    for (auto& [id, event] : events.rows)
        if (event.moveType == kind) return &event;
    return nullptr;
}

bool HasEventBegun(const dEvent& event) {
    return event.startAt <= TimeUtils::Now();
}

DateTime GetEventEnd(const dEvent& event) {
    const CoinEvent* coins = GetCoinEvent(event.moveType);
    // A coin event ends by the closeAt of its own row, not by the endAt of the event table.
    return coins ? coins->row->closeAt : event.endAt;
}

const CoinEvent* GetCoinEvent(eMoveType kind) {
    switch (kind) {
        case eMoveType::Exchange: return &events.trade;
        case eMoveType::Raise: return &events.raise;
        case eMoveType::Roulette: return &events.roulette;
        default: return nullptr;
    }
}

std::optional<dEventInfo> NumberRewards(std::optional<dEventInfo> event) {
    // Ids are overwritten with places from 1, so ids 40, 7 and 9 become 1, 2 and 3. The rewards
    // must still be in their table's order here.
    if (event)
        for (int number = 0; nRewardLimit & reward : event->rewards) reward.id = ++number;
    return event;
}

bool CanClaimOpeningGift() {
    const DateTime now = TimeUtils::Now();
    const dRewardEvent& gift = *events.openingGift;
    // An sid equal to the gift's id means that it has been claimed. A later gift with another id
    // is open again.
    return events.openingGiftState->sid != gift.id && gift.startAt <= now && now < gift.endAt;
}

namespace {

CoinEvent* FindCoinEvent(int coinType) {
    switch (coinType) {
        case GoodsType::TradeCoin: return &events.trade;
        case GoodsType::RaiseCoin: return &events.raise;
        case GoodsType::RouletteCoin: return &events.roulette;
        default: return nullptr;
    }
}

}  // namespace

bool CanWinEventCoins(int coinType) {
    const CoinEvent* event = FindCoinEvent(coinType);
    const DateTime now = TimeUtils::Now();
    // A row with id 0 counts as no event. Winning stops at endAt, while GetEventEnd goes by
    // closeAt.
    return event && event->row->id != 0 && event->row->startAt <= now && now < event->row->endAt;
}

void AddEventCoins(int coinType, int count) {
    // AddDeviceGoods passes losses as negative counts, so this also takes coins away.
    if (CoinEvent* event = FindCoinEvent(coinType)) AddClamped(event->state->item, count);
    MarkHoldingsChanged();
}

void SetEventState(int coinType, cEventItem answer) {
    if (CoinEvent* event = FindCoinEvent(coinType)) {
        // A ledger has changed the number of coins already. Without one, the answer has the new number. Uses
        // the rule of playEventTrade for all three events, because their rules are the same.
        if (inventory.ledger)
            answer = Owners::KeepDeviceValues(&nPlayData::playEventTrade, std::move(answer), *event->state);
        event->state = std::move(answer);
    }
    MarkHoldingsChanged();
}

void LoadGiftBoardTable(std::vector<dAttend> boards) {
    events.giftBoards = std::move(boards);
}

void SetAttendStates(std::vector<cAttend> states) {
    events.giftBoardStates = std::move(states);
}

// A gift of a board that starts over and over also counts as a day of attendance.
void ApplyClaimedGift(const cAttend& answer) {
    const auto state = std::ranges::find(events.giftBoardStates, answer.attendType, &cAttend::attendType);
    if (state != events.giftBoardStates.end())
        *state = answer;
    else  // The server may list a board only from its first claimed gift on.
        events.giftBoardStates.push_back(answer);
    for (const dAttend& board : events.giftBoards)
        if (board.attendType == answer.attendType && board.isRepeat) AddRecord(eCondition::PlayAttend, 1);
}

const dAttend* GetGiftBoard(int type) {
    const auto board = std::ranges::find(events.giftBoards, type, &dAttend::attendType);
    return board == events.giftBoards.end() ? nullptr : &*board;
}

cAttend GetGiftBoardState(int type) {
    const dAttend* board = GetGiftBoard(type);
    const auto found = std::ranges::find(events.giftBoardStates, type, &cAttend::attendType);
    // A board without a stored state starts from a blank one. The result is a copy brought up to
    // the present, and the stored state stays as it was.
    const cAttend state = found == events.giftBoardStates.end() ? cAttend{.attendType = type} : *found;
    return board ? AttendanceRules::CurrentState(*board, state, TimeUtils::Now()) : state;
}

bool CanClaimGift(int type) {
    const dAttend* board = GetGiftBoard(type);
    return board && !board->isBuiltIn &&
           AttendanceRules::CanClaim(*board, GetGiftBoardState(type), TimeUtils::Now());
}

void SetHappyHour(bool isRunning) {
    // Setting the same value again skips the strength refresh.
    if (events.isHappyHour == isRunning) return;
    events.isHappyHour = isRunning;
    RefreshStrength();
}

std::optional<DateTime> GetHappyHourEnd() {
    const dEvent* event = GetEventByKind(eMoveType::Hottime);
    if (!event || !HasEventBegun(*event)) return {};
    // Both ends of the window are counted from today's date, so it has to fit in one day. The
    // event's own end is converted to the same clock before the two are compared. With hours of
    // 19:00 to 22:00 and an event that ends at 21:00 today, the answer at 20:00 is 21:00, and at
    // 21:00 it is nothing.
    const DateTime now = TimeUtils::ScheduleNow(), begin = now.Date() + event->startTime;
    const DateTime end = std::min(now.Date() + event->endTime, TimeUtils::ToScheduleTime(event->endAt));
    return begin <= now && now < end ? std::optional(end) : std::nullopt;
}

}  // namespace DataHandler
