#include "store/families/passes.h"

#include <algorithm>

#include "core/time_utils.h"
#include "data/rules/pass_rules.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

dPass* Find(int type, eCondition condition) {
    if (type == PassType::Once) return passes.standing.Find(condition);
    return type == PassType::Event && passes.event ? &*passes.event : nullptr;
}

dPass* FindById(int id) {
    for (dPass* pass : GetAllPasses())
        if (pass->id == id) return pass;
    return nullptr;
}

void CountReached(dPass& pass) {
    pass.availLevel = PassRules::LevelsReached(pass, pass.progress, pass.availLevel);
}

void FollowPlayer(dPass& pass) {
    pass.progress =
        PassRules::PlayersOwnProgress(pass.condType, *PlayData, *arcade.play).value_or(pass.progress);
    pass.availLevel = 0;
    CountReached(pass);
}

void Advance(eCondition condition, auto progressFrom) {
    for (dPass* pass : {passes.standing.Find(condition), passes.event ? &*passes.event : nullptr}) {
        if (!pass || pass->condType != condition) continue;
        pass->progress = progressFrom(pass->progress);
        CountReached(*pass);
        NoteCount();
    }
}

int Pages(const dPass& pass) {
    return int(pass.haveLvPaids.size());
}

// Returns whether a page has a reward that can be claimed.
bool Open(const dPass& pass, int page) {
    const int* claimedLevel = RowAt(pass.haveLvPaids, page);
    return claimedLevel && page * pass.passUnit < pass.availLevel &&
           *claimedLevel < std::min((page + 1) * pass.passUnit, pass.availLevel);
}

}  // namespace

void LoadPass(std::vector<dPass> rows) {
    const DateTime now = TimeUtils::Now();
    for (auto& pass : rows) {
        const auto pages = size_t(PassRules::Pages(pass));
        pass.haveLvFrees.assign(pages, 0);
        pass.haveLvPaids.assign(pages, 0);
        pass.refreshAt = pass.endAt;
        if (pass.passType == PassType::Event)
            (pass.startAt <= now ? passes.event : passes.nextEvent) = std::move(pass);
        else if (const eCondition condition = pass.condType; pass.passType == PassType::Once)
            passes.standing.Set(condition, std::move(pass));
    }
}

void LoadPassPlay(const std::vector<sPassPlay>& states) {
    for (auto& state : states) {
        dPass* pass = FindById(state.sid);
        if (!pass) continue;
        if (state.refreshAt < pass->endAt) pass->refreshAt = state.refreshAt;
        pass->progress = state.progress;
        for (size_t page = 0; page < pass->haveLvFrees.size(); page++) {
            if (page < state.haveLvFrees.size()) pass->haveLvFrees[page] = state.haveLvFrees[page];
            if (page < state.haveLvPaids.size()) pass->haveLvPaids[page] = state.haveLvPaids[page];
        }
    }
    for (dPass* pass : GetAllPasses()) FollowPlayer(*pass);
}

std::vector<dPass*> GetAllPasses() {
    std::vector<dPass*> all;
    for (auto* event : {&passes.event, &passes.nextEvent})
        if (*event) all.push_back(&**event);
    for (auto& [condition, pass] : passes.standing) all.push_back(&pass);
    return all;
}

const dPass* GetPass(int type, eCondition condition) {
    return Find(type, condition);
}

const dPass* GetPassById(int id) {
    return FindById(id);
}

void AddPassProgress(eCondition condition, int added) {
    Advance(condition, [added](int64_t progress) { return ToCount(progress + added); });
}

void SetPassProgress(eCondition condition, int64_t value) {
    Advance(condition, [value](int64_t) { return value; });
}

bool HasPassReward(int type, eCondition condition) {
    const dPass* pass = Find(type, condition);
    for (int page = 0; pass && page < Pages(*pass); page++)
        if (Open(*pass, page)) return true;
    return false;
}

bool HasPassReward(int type, eCondition condition, int page) {
    const dPass* pass = Find(type, condition);
    return pass && Open(*pass, page);
}

void ReceivePassReward(int type, eCondition condition, int page, int level) {
    dPass* pass = Find(type, condition);
    if (!pass || page < 0 || page >= Pages(*pass)) return;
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
    if (passes.event && passes.event->endAt > now) return false;
    passes.event.Reset();
    if (passes.nextEvent && passes.nextEvent->startAt <= now)
        passes.event = std::exchange(passes.nextEvent, {});
    if (passes.event && passes.event->endAt <= now)
        passes.event.Reset();  // It ended while the game wasn't running.
    if (passes.event) FollowPlayer(*passes.event);
    return true;
}

}  // namespace DataHandler
