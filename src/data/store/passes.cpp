/*
 * Keeps the passes: one for each condition, the running event's and the next event's. LoadPass
 * sets up the rows, and LoadPassPlay then puts the player's progress and taken levels on them.
 * Progress is counted separately from the levels it reaches: CountReached turns the one into the
 * other. Levels are taken page by page, and the level numbers kept for a page count from the start
 * of the pass, not of the page.
 */
#include "data/store/passes.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/records/goods.h"
#include "data/records/save_files.h"
#include "data/store/arcade.h"
#include "data/store/player.h"
#include "data/store/rows.h"

namespace DataHandler {

namespace {

// The running event's pass is found by its type alone; the condition isn't compared.
dPass* Find(int passtype, eCondition condtype) {
    if (passtype == cGoods::PassTypeOne) return passes.passRows.Find(condtype);
    return passtype == cGoods::PassTypeEvent && passes.passEvent ? &*passes.passEvent : nullptr;
}

// Looks at the next event too, so the player's record for it can be loaded before it starts.
dPass* FindById(int id) {
    for (auto* event : {&passes.passEvent, &passes.passEventNext})
        if (*event && (*event)->id == id) return &**event;
    for (auto& [condition, pass] : passes.passRows)
        if (pass.id == id) return &pass;
    return nullptr;
}

// Only climbs, and stops at the first level not reached or at the end of the table. With
// conditions 10, 20, 30 and a progress of 25, availLevel goes from 0 to 2.
void CountReached(dPass& pass) {
    for (auto* next = RowAt(pass.levels, pass.availLevel); next && pass.progress >= next->condValue;
         next = RowAt(pass.levels, pass.availLevel))
        pass.availLevel++;
}

int Pages(const dPass& pass) {
    return static_cast<int>(pass.haveLvPaids.size());
}

// Whether a page has a level that was reached and not taken.
bool Open(const dPass& pass, int page) {
    // With 4 levels a page and 6 reached, page 1 covers levels 5 to 8. It is open while fewer than
    // min(8, 6) = 6 are taken, and page 2 isn't, as 8 is not below 6.
    const int* taken = RowAt(pass.haveLvPaids, page);
    return taken && page * pass.passUnit < pass.availLevel &&
           *taken < std::min((page + 1) * pass.passUnit, pass.availLevel);
}

// Sums goods of the same type and id, so a page's rewards show one entry for each kind.
void Add(std::vector<nGoods>& list, int type, int id, const BigInt& count) {
    for (auto& goods : list)
        if (goods.propertyType == type && goods.propertyId == id) {
            goods.propertyCount += count;
            return;
        }
    list.emplace_back(type, id, count);
}

}  // namespace

void LoadPass(std::vector<dPass> rows) {
    const DateTime now = TimeUtils::Now();
    for (auto& pass : rows) {
        // Rounds up: 9 levels in units of 3 make 3 pages, 10 make 4. The two lists below get their
        // length from this, and Pages relies on it.
        const int pages = (static_cast<int>(pass.levels.size()) - 1) / std::max(pass.passUnit, 1) + 1;
        pass.haveLvFrees.assign(static_cast<size_t>(pages), 0);
        pass.haveLvPaids.assign(static_cast<size_t>(pages), 0);
        pass.refreshAt = pass.endAt;
        if (pass.passType == cGoods::PassTypeEvent)
            (pass.startAt <= now ? passes.passEvent : passes.passEventNext) = std::move(pass);
        else if (pass.passType == cGoods::PassTypeOne)
            passes.passRows.Set(pass.condType, std::move(pass));
    }
}

void LoadPassPlay(const std::vector<sPassPlay>& playdatas) {
    for (auto& play : playdatas) {
        dPass* pass = FindById(play.sid);
        if (!pass) continue;
        // The record can only bring the time forward, never past the pass's end.
        if (play.refreshAt < pass->endAt) pass->refreshAt = play.refreshAt;
        // Level and stage are read from PlayData, which may be ahead of the server, so
        // LoadPlayData has to come first. Other conditions have a count of their own.
        switch (pass->condType) {
            case eCondition::PlayerLv: pass->progress = PlayData->playerLv; break;
            case eCondition::StageClear: pass->progress = PlayData->clearStage; break;
            default:
                pass->progress = play.progress;
                // The server's count is the fallback where the file has none.
                if (localDataWins)
                    pass->progress = Saves().Load(std::to_string(pass->id), play.progress, SaveFiles::pass);
        }
        // The number of pages follows the table. Pages missing in the record keep their value, and
        // surplus ones are ignored.
        for (size_t page = 0; page < pass->haveLvFrees.size(); page++) {
            if (page < play.haveLvFrees.size()) pass->haveLvFrees[page] = play.haveLvFrees[page];
            if (page < play.haveLvPaids.size()) pass->haveLvPaids[page] = play.haveLvPaids[page];
        }
        // Counted again from 0, because CountReached can't go down if the progress is now lower.
        pass->availLevel = 0;
        CountReached(*pass);
    }
    // The arcade pass follows the best score, whatever progress its record had.
    if (dPass* pass = passes.passRows.Find(eCondition::ArcadePoint))
        pass->progress = arcadePlay->bestPoint.ToInt();
}

const OrderedMap<eCondition, dPass>& GetPasses() {
    return passes.passRows;
}

const dPass* GetPass(int passtype, eCondition condtype) {
    return Find(passtype, condtype);
}

const dPass* GetPassById(int id) {
    return FindById(id);
}

const dPassLevel* GetPassLevel(int passtype, eCondition condtype, int ilevel) {
    const dPass* pass = Find(passtype, condtype);
    return pass ? RowAt(pass->levels, ilevel - 1) : nullptr;
}

// Adds to the pass of that condition and to the running event's if it has the same one. The levels
// reached aren't counted until CalcPassProgress.
void AddPassProgress(eCondition condtype, int ivalue) {
    if (dPass* pass = passes.passRows.Find(condtype)) AddCount(pass->progress, ivalue);
    if (passes.passEvent && passes.passEvent->condType == condtype)
        AddCount(passes.passEvent->progress, ivalue);
}

void SetPassProgress(eCondition condtype, int ivalue) {
    if (dPass* pass = passes.passRows.Find(condtype)) pass->progress = ivalue;
    if (passes.passEvent && passes.passEvent->condType == condtype) passes.passEvent->progress = ivalue;
}

void CalcPassProgress(int passtype, eCondition condtype) {
    if (dPass* pass = Find(passtype, condtype)) CountReached(*pass);
}

bool HasPassReward(int passtype, eCondition condtype) {
    const dPass* pass = Find(passtype, condtype);
    for (int page = 0; pass && page < Pages(*pass); page++)
        if (Open(*pass, page)) return true;
    return false;
}

bool HasPassReward(int passtype, eCondition condtype, int pageindex) {
    const dPass* pass = Find(passtype, condtype);
    return pass && Open(*pass, pageindex);
}

std::optional<std::vector<nGoods>> GetPassRewards(int passtype, eCondition condtype, int pageindex) {
    // Progress may have grown since the last count; without this, levels just reached would be
    // missing.
    CalcPassProgress(passtype, condtype);
    const dPass* pass = Find(passtype, condtype);
    const int* free = pass ? RowAt(pass->haveLvFrees, pageindex) : nullptr;
    const int* paid = pass ? RowAt(pass->haveLvPaids, pageindex) : nullptr;
    if (!free || !paid) return {};
    // Starts at the column that is further behind. On page 1 of 4 levels, with 6 free and 4 paid
    // ones taken and 7 reached, it runs from 4 to 7: entries 4 and 5 give only the paid reward,
    // entry 6 gives both.
    const int start = std::max(pageindex * pass->passUnit, std::min(*free, *paid));
    const int end = std::min(pass->availLevel, (pageindex + 1) * pass->passUnit);
    // Nothing to take gives no list at all rather than an empty one.
    if (start >= end) return {};
    std::vector<nGoods> rewards;
    for (int i = start; i < end; i++) {
        const dPassLevel& level = pass->levels[static_cast<size_t>(i)];
        if (i >= *free) Add(rewards, level.freeRewardType, level.freeRewardId, level.freeReward);
        if (i >= *paid) Add(rewards, level.paidRewardType, level.paidRewardId, level.paidReward);
    }
    return rewards;
}

// The level is the last one taken, counted from the start of the pass. Both columns are set to it,
// matching GetPassRewards, which hands out both.
void ReceivePassReward(int passtype, eCondition condtype, int pageindex, int level) {
    dPass* pass = Find(passtype, condtype);
    if (!pass || pageindex < 0 || pageindex >= Pages(*pass)) return;
    pass->haveLvFrees[static_cast<size_t>(pageindex)] = level;
    pass->haveLvPaids[static_cast<size_t>(pageindex)] = level;
}

bool ResetPass() {
    const DateTime now = TimeUtils::Now();
    // While the event runs nothing changes. With no event, it goes on to see whether the next one
    // has begun.
    if (passes.passEvent && passes.passEvent->endAt > now) return false;
    passes.passEvent.Reset();
    // The next event moves up only once it has started, and its slot is emptied in the same step
    // so that it isn't held twice.
    if (passes.passEventNext && passes.passEventNext->startAt <= now)
        passes.passEvent = std::exchange(passes.passEventNext, {});
    return true;
}

DateTime GetPassResetTime() {
    return DateTime::Max();
}

}  // namespace DataHandler
