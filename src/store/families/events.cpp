#include "store/families/events.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/records/goods.h"
#include "data/rules/attend_rules.h"
#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

void TakeAdBuffs(cAdBuffLevel answer) {
    events.adBuffs = Owners::KeepOwn(&nPlayData::playBuff, std::move(answer), *events.adBuffs);
    NoteCount();
    RefreshStrength();
}

void LoadBanners(std::vector<dBanner> rows) {
    events.banners = std::move(rows);
    RefreshBanners();
}

void RefreshBanners() {
    const DateTime now = TimeUtils::Now();
    events.shownBanners.clear();
    for (size_t i = 0; i < events.banners.size(); i++)
        if (events.banners[i].startAt <= now && now < events.banners[i].endAt)
            events.shownBanners.push_back(int(i));
}

int GetBannerCount() {
    return int(events.shownBanners.size());
}

const dBanner* GetShownBanner(int index) {
    const int* bannerIndex = RowAt(events.shownBanners, index < GetBannerCount() ? index : 0);
    return bannerIndex ? RowAt(events.banners, *bannerIndex) : nullptr;
}

void LoadEvents(std::vector<dEvent> rows) {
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

bool HasBegun(const dEvent& event) {
    return event.startAt <= TimeUtils::Now();
}

DateTime GetEventEnd(const dEvent& event) {
    const CoinEvent* coins = GetCoinEvent(event.moveType);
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

bool OpeningGiftWaits() {
    const DateTime now = TimeUtils::Now();
    const dRewardEvent& gift = *events.gift;
    return events.giftPlay->sid != gift.id && gift.startAt <= now && now < gift.endAt;
}

namespace {

CoinEvent* EventOf(int coinType) {
    switch (coinType) {
        case GoodsType::TradeCoin: return &events.trade;
        case GoodsType::RaiseCoin: return &events.raise;
        case GoodsType::RouletteCoin: return &events.roulette;
        default: return nullptr;
    }
}

}  // namespace

bool EventRuns(int coinType) {
    const CoinEvent* event = EventOf(coinType);
    const DateTime now = TimeUtils::Now();
    return event && event->row->id != 0 && event->row->startAt <= now && now < event->row->endAt;
}

void AddEventCoins(int coinType, int count) {
    if (CoinEvent* event = EventOf(coinType)) AddCount(event->play->item, count);
    NoteChange();
}

void TakeEventPlay(int coinType, cEventItem answer) {
    // The rule for playEventTrade is the same for all three events.
    if (CoinEvent* event = EventOf(coinType))
        event->play = Owners::KeepOwn(&nPlayData::playEventTrade, std::move(answer), *event->play);
    NoteChange();
}

void LoadAttendBoards(std::vector<dAttend> boards) {
    events.attendBoards = std::move(boards);
}

void LoadPlayAttend(std::vector<cAttend> states) {
    events.attendPlays = std::move(states);
}

// A gift of a board that starts over and over also counts as a day of attendance.
void TakeAttendance(const cAttend& answer) {
    for (cAttend& state : events.attendPlays)
        if (state.attendType == answer.attendType) state = answer;
    for (const dAttend& board : events.attendBoards)
        if (board.attendType == answer.attendType && board.isRepeat) AddRecord(eCondition::PlayAttend, 1);
}

const dAttend* GetGiftBoard(int type) {
    const auto board = std::ranges::find(events.attendBoards, type, &dAttend::attendType);
    return board == events.attendBoards.end() ? nullptr : &*board;
}

cAttend GetAttend(int type) {
    const dAttend* board = GetGiftBoard(type);
    const auto found = std::ranges::find(events.attendPlays, type, &cAttend::attendType);
    const cAttend state = found == events.attendPlays.end() ? cAttend{.attendType = type} : *found;
    return board ? AttendRules::Now(*board, state, TimeUtils::Now()) : state;
}

bool GiftWaits(int type) {
    const dAttend* board = GetGiftBoard(type);
    return board && AttendRules::IsOpen(*board, GetAttend(type), TimeUtils::Now());
}

void LoadAdBuffLevels(std::vector<dAdBuff> levels) {
    events.adBuffLevels = std::move(levels);
}

const dAdBuff& GetAdBuffLevel(int level) {
    return RowOf(events.adBuffLevels, std::max(std::min(level, GetAdBuffMaxLevel()), 1) - 1,
                 "level of the advertisement buffs");
}

int GetAdBuffMaxLevel() {
    return int(events.adBuffLevels.size());
}

void SetHotTime(bool isRunning) {
    if (events.hotTime == isRunning) return;
    events.hotTime = isRunning;
    RefreshStrength();
}

// Also checks yesterday's Happy Hour, which may end after midnight.
std::optional<DateTime> GetHotTimeEnd() {
    const dEvent* event = GetEventByKind(eMoveType::Hottime);
    if (!event || !HasBegun(*event) || event->endAt <= TimeUtils::Now()) return {};
    const DateTime now = TimeUtils::NowLocal(), last = TimeUtils::ToLocalTime(event->endAt);
    for (const DateTime date : {now.Date(), now.Date().AddDays(-1)}) {
        const DateTime begin = date + event->startTime;
        const DateTime end = date.AddDays(event->endTime < event->startTime ? 1 : 0) + event->endTime;
        if (begin <= now && now < end) return std::min(end, last);
    }
    return {};
}

}  // namespace DataHandler
