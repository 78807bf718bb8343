/*
 * Keeps the regular passes, one per condition, and up to two event passes: the running one and the
 * next. LoadPassTable has to come first, because SetPassStates only fills passes that exist. New
 * progress is turned into availLevel, and a reward can be claimed where availLevel is ahead of the
 * level claimed on a page. ResetPass replaces the running event pass when its time is over.
 */
#include "store/families/passes.h"

#include <algorithm>
#include <unordered_map>

#include "core/time_utils.h"
#include "data/rules/pass_rules.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

dPass* FindPass(int type, eCondition condition) {
    if (type == PassType::Once) return passes.regular.Find(condition);
    // There is one running event pass at most, so the condition is ignored for this type.
    return type == PassType::Event && passes.event ? &*passes.event : nullptr;
}

dPass* FindPassById(int id) {
    for (dPass* pass : GetAllPasses())
        if (pass->id == id) return pass;
    return nullptr;
}

void UpdateReachedLevel(dPass& pass) {
    pass.availLevel = PassRules::CountReachedLevels(pass, pass.progress, pass.availLevel);
}

void UpdateProgress(dPass& pass) {
    // If the player's records have no value for the condition, the pass keeps the progress that it
    // has.
    pass.progress =
        PassRules::FindPlayerProgress(pass.condType, *PlayData, *arcade.state).value_or(pass.progress);
    // CountReachedLevels receives the old level too, so it is set to 0 here. Otherwise a level
    // that belonged to the earlier progress would be passed on.
    pass.availLevel = 0;
    UpdateReachedLevel(pass);
}

void ChangeProgress(eCondition condition, auto change) {
    // One action can advance a regular pass and the event pass together. The event pass is not
    // looked up by condition, so its condition is checked in the loop. The next event pass is left
    // out, because it has not begun.
    for (dPass* pass : {passes.regular.Find(condition), passes.event ? &*passes.event : nullptr}) {
        if (!pass || pass->condType != condition) continue;
        pass->progress = change(pass->progress);
        UpdateReachedLevel(*pass);
        MarkCountersChanged();
    }
}

int PageCount(const dPass& pass) {
    return int(pass.haveLvPaids.size());
}

// Returns whether a page has a reward that can be claimed. Both rewards of a level are claimed together, so
// this reads only one of the two lists of claimed levels.
bool HasUnclaimedLevel(const dPass& pass, int page) {
    const int* claimedLevel = RowAt(pass.haveLvPaids, page);
    // Claimed levels count from the start of the pass, not of the page. With 10 levels per page,
    // page 1 covers levels 11 to 20. If level 14 is reached, a claimed level of 12 gives true and
    // one of 14 gives false.
    return claimedLevel && page * pass.passUnit < pass.availLevel &&
           *claimedLevel < std::min((page + 1) * pass.passUnit, pass.availLevel);
}

}  // namespace

void LoadPassTable(std::vector<dPass> rows) {
    passes.isLoaded = true;
    const DateTime now = TimeUtils::Now();
    for (auto& pass : rows) {
        const bool isOver = pass.passType == PassType::Event && pass.endAt <= now;
        // A pass without levels has nothing to claim, and the page ranges in HasUnclaimedLevel
        // need a positive passUnit.
        if (isOver || pass.levels.empty() || pass.passUnit <= 0) continue;
        const auto pages = size_t(PassRules::PageCount(pass));
        pass.haveLvFrees.assign(pages, 0);
        pass.haveLvPaids.assign(pages, 0);
        pass.refreshAt = pass.endAt;
        // The start time decides whether an event pass is the running or the next one. For a
        // regular pass, the condition is copied first, because it serves as the key while the pass
        // itself is moved.
        if (pass.passType == PassType::Event)
            (pass.startAt <= now ? passes.event : passes.nextEvent) = std::move(pass);
        else if (const eCondition condition = pass.condType; pass.passType == PassType::Once)
            passes.regular.Set(condition, std::move(pass));
    }
}

void SetPassStates(const std::vector<sPassPlay>& states) {
    std::unordered_map<int, dPass*> passesById;
    for (dPass* pass : GetAllPasses()) passesById.emplace(pass->id, pass);
    for (auto& state : states) {
        const auto found = passesById.find(state.sid);
        if (found == passesById.end()) continue;
        dPass* pass = found->second;
        // The server can bring the time forward but not move it past the end of the pass.
        if (state.refreshAt < pass->endAt) pass->refreshAt = state.refreshAt;
        pass->progress = state.progress;
        // The table decides the number of pages. Pages that the state lacks keep their claimed
        // level, and surplus ones are ignored.
        for (size_t page = 0; page < pass->haveLvFrees.size(); page++) {
            if (page < state.haveLvFrees.size()) pass->haveLvFrees[page] = state.haveLvFrees[page];
            if (page < state.haveLvPaids.size()) pass->haveLvPaids[page] = state.haveLvPaids[page];
        }
    }
    // This runs for passes without a state too, and the player's own records take precedence over
    // the progress set above.
    for (dPass* pass : GetAllPasses()) UpdateProgress(*pass);
}

// The pointers lead into `passes`, so they must not be kept across ResetPass or a new load. The
// next event pass is included, so that its state can be set before it begins.
std::vector<dPass*> GetAllPasses() {
    std::vector<dPass*> all;
    for (auto* event : {&passes.event, &passes.nextEvent})
        if (*event) all.push_back(&**event);
    for (auto& [condition, pass] : passes.regular) all.push_back(&pass);
    return all;
}

const dPass* GetPass(int type, eCondition condition) {
    return FindPass(type, condition);
}

const dPass* GetPassById(int id) {
    return FindPassById(id);
}

void AddPassProgress(eCondition condition, int added) {
    // The sum is formed in 64 bits and then limited to the range of int, so it does not wrap
    // around.
    ChangeProgress(condition, [added](int64_t progress) { return ClampToInt(progress + added); });
}

void SetPassProgress(eCondition condition, int64_t value) {
    ChangeProgress(condition, [value](int64_t) { return value; });
}

bool CanClaimPassReward(int type, eCondition condition) {
    const dPass* pass = FindPass(type, condition);
    for (int page = 0; pass && page < PageCount(*pass); page++)
        if (HasUnclaimedLevel(*pass, page)) return true;
    return false;
}

bool CanClaimPassReward(int type, eCondition condition, int page) {
    const dPass* pass = FindPass(type, condition);
    return pass && HasUnclaimedLevel(*pass, page);
}

void SetPassRewardsClaimed(int type, eCondition condition, int page, int level) {
    dPass* pass = FindPass(type, condition);
    // Both lists got the same length in LoadPassTable, so checking the page against one of them is
    // enough.
    if (!pass || page < 0 || page >= PageCount(*pass)) return;
    pass->haveLvFrees[page] = level;
    pass->haveLvPaids[page] = level;
}

std::vector<sPassPlay> GetPassProgress() {
    std::vector<sPassPlay> all;
    for (const dPass* pass : GetAllPasses())
        all.push_back({.sid = pass->id, .progress = pass->progress, .refreshAt = pass->endAt});
    return all;
}

bool ResetPass() {
    const DateTime now = TimeUtils::Now();
    // While the event pass is running, nothing changes. The result is true in the other cases,
    // even if there was no event pass at all.
    if (passes.event && passes.event->endAt > now) return false;
    passes.event.Reset();
    if (passes.nextEvent && passes.nextEvent->startAt <= now)
        passes.event = std::exchange(passes.nextEvent, {});
    if (passes.event && passes.event->endAt <= now)
        passes.event.Reset();  // It has begun and ended since the last call.
    // ChangeProgress does not reach a waiting pass, so its progress is read anew when it becomes
    // the running one.
    if (passes.event) UpdateProgress(*passes.event);
    return true;
}

}  // namespace DataHandler
