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
    const int* entry = RowAt(events.shownBanners, index < GetBannerCount() ? index : 0);
    return entry ? RowAt(events.banners, *entry) : nullptr;
}

void LoadEvents(std::vector<dEvent> rows) {
    ReplaceRows(events.rows, rows);
}

const OrderedMap<int, dEvent>& GetEvents() {
    return events.rows;
}

const dEvent* GetEvent(int key) {
    return events.rows.Find(key);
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

CoinEvent* EventOf(int coins) {
    switch (coins) {
        case GoodsType::TradeCoin: return &events.trade;
        case GoodsType::RaiseCoin: return &events.raise;
        case GoodsType::RouletteCoin: return &events.roulette;
        default: return nullptr;
    }
}

}  // namespace

bool EventRuns(int coins) {
    const CoinEvent* event = EventOf(coins);
    const DateTime now = TimeUtils::Now();
    return event && event->row->id != 0 && event->row->startAt <= now && now < event->row->endAt;
}

void AddEventCoins(int coins, int count) {
    if (CoinEvent* event = EventOf(coins)) AddCount(event->play->item, count);
    NoteChange();
}

void TakeEventPlay(int coins, cEventItem answer) {
    // The three events follow one rule.
    if (CoinEvent* event = EventOf(coins))
        event->play = Owners::KeepOwn(&nPlayData::playEventTrade, std::move(answer), *event->play);
    NoteChange();
}

void LoadAttendBoards(std::vector<dAttend> boards) {
    events.attendBoards = std::move(boards);
}

void LoadPlayAttend(std::vector<cAttend> plays) {
    events.attendPlays = std::move(plays);
}

// The board that never ends counts the days on which the player came.
void TakeAttendance(const cAttend& answer) {
    for (cAttend& play : events.attendPlays)
        if (play.attendType == answer.attendType) play = answer;
    for (const dAttend& board : events.attendBoards)
        if (board.attendType == answer.attendType && board.isRepeat) AddRecord(eCondition::PlayAttend, 1);
}

const dAttend* GetGiftBoard(int type) {
    const auto board = std::ranges::find(events.attendBoards, type, &dAttend::attendType);
    return board == events.attendBoards.end() ? nullptr : &*board;
}

cAttend GetAttend(int type) {
    const dAttend* board = GetGiftBoard(type);
    const auto play = std::ranges::find(events.attendPlays, type, &cAttend::attendType);
    const cAttend known = play == events.attendPlays.end() ? cAttend{.attendType = type} : *play;
    return board ? AttendRules::Now(*board, known, TimeUtils::Now()) : known;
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

void SetHotTime(bool on) {
    if (events.hotTime == on) return;
    events.hotTime = on;
    RefreshStrength();
}

// A Happy Hour that passes midnight may have begun yesterday.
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
