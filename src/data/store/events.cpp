/*
 * Keeps live events, banners, attendance boards and advertisement buffs in one shared state.
 * Banners are filtered by time into a list of positions that the getters read, so the list has to
 * be rebuilt when the table or the time changes. The three coin events are picked by coin type and
 * share one path for adding coins and taking answers. Running a buff or switching hot time ends in
 * a strength refresh.
 */
#include "data/store/events.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/records/goods.h"
#include "data/rules/owners.h"
#include "data/store/conditions.h"
#include "data/store/load_rows.h"
#include "data/store/rows.h"
#include "data/store/saving.h"
#include "data/store/strength.h"

namespace DataHandler {

void TakeAdBuffs(cAdBuffLevel answer) {
    events.adBuffs = Owners::KeepOwn(&nPlayData::playBuff, std::move(answer), *events.adBuffs);
}

void LoadBanners(std::vector<dBanner> rows) {
    events.banners = std::move(rows);
    // shownBanners still holds positions in the old table, so they must be worked out again.
    RefreshBanners();
}

void RefreshBanners() {
    // One reading of the clock serves the whole pass. The start belongs to the span and the end
    // doesn't, so of two banners that meet at noon just the second is shown at noon.
    const DateTime now = TimeUtils::Now();
    events.shownBanners.clear();
    for (size_t i = 0; i < events.banners.size(); i++)
        if (events.banners[i].startAt <= now && now < events.banners[i].endAt)
            events.shownBanners.push_back(static_cast<int>(i));
}

int GetBannerCount() {
    return static_cast<int>(events.shownBanners.size());
}

const dBanner* GetShownBanner(int index) {
    // A position past the end falls back to the first: with 3 shown, index 3 gives the banner of
    // index 0.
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
    // Where several events share a kind, the first in the map's order is taken.
    for (auto& [id, event] : events.rows)
        if (event.moveType == kind) return &event;
    return nullptr;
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
    return event && event->row->id != 0;
}

void AddEventCoins(int coins, int count) {
    // Types without a coin event are passed over; AddOwnGoods sends such types here too.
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

void LoadAdBuffLevels(std::vector<dAdBuff> levels) {
    events.adBuffLevels = std::move(levels);
}

const dAdBuff& GetAdBuffLevel(int level) {
    // Levels start at 1, entries at 0: with 3 levels, level 0 gives entry 0 and level 5 gives
    // entry 2. The lower bound is applied last, so an empty table asks for entry 0, not -1.
    return RowOf(events.adBuffLevels, std::max(std::min(level, GetAdBuffMaxLevel()), 1) - 1,
                 "level of the advertisement buffs");
}

int GetAdBuffMaxLevel() {
    return static_cast<int>(events.adBuffLevels.size());
}

void RunAdBuff(eEffectType type, int value) {
    events.runningAdBuffs.Set(type, value);
    RefreshStrength();
}

void SetHotTime(bool on) {
    events.hotTime = on;
    RefreshStrength();
}

}  // namespace DataHandler
