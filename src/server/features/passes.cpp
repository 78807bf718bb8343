/*
 * Works out which rewards of a pass a player may still take, grants them during the pass, and
 * gathers the rest once it has ended. A pass is looked up in the tables, its stored state is given
 * one entry for each page, and the player's progress becomes a number of reached levels.
 * PassRules::Rewards then lists the rewards from the marks for claimed levels and the level asked
 * for. The marks move after that list is made, because it depends on their old values.
 */
#include "server/features/passes.h"

#include <algorithm>

#include "data/records/answers/passes.h"
#include "data/rules/merged_goods.h"
#include "data/rules/pass_rules.h"
#include "server/answers.h"
#include "server/features/mail.h"
#include "server/tables/master_tables.h"

namespace {

// Returns the state of a pass, with an entry for each page.
sPassPlay& StateOf(nPlayData& play, const dPass& pass) {
    sPassPlay& state = FindOrAddRow(play.playPass, pass.id);
    state.refreshAt = pass.endAt;
    // Claims on existing pages are kept, and new pages begin at level 0, with nothing claimed.
    for (auto* claimed : {&state.haveLvFrees, &state.haveLvPaids})
        claimed->resize(size_t(PassRules::PageCount(pass)));
    return state;
}

const dPass* Find(const MasterTables& tables, int id) {
    const auto& passes = *tables.Data().sysPass;
    const auto pass = std::ranges::find(passes, id, &dPass::id);
    return pass == passes.end() ? nullptr : &*pass;
}

// Some conditions are counted from the player's own data, and that count wins. For the others, the
// progress in the pass's state is used.
int64_t Progress(const nPlayData& play, const dPass& pass, const sPassPlay& state) {
    return PassRules::FindPlayerProgress(pass.condType, *play.playUser, *play.playArcade)
        .value_or(state.progress);
}

}  // namespace

void Passes::DeleteOld(nPlayData& play, const MasterTables& tables) {
    std::erase_if(*play.playPass, [&](const sPassPlay& pass) { return !Find(tables, pass.sid); });
}

// A pass has ended from endAt itself on, which is also the first moment at which Claim refuses it.
// So a reward is never open to both at once.
std::vector<nGoods> Passes::CollectUnclaimed(nPlayData& play, const MasterTables& tables, DateTime now) {
    std::vector<nGoods> unclaimed;
    for (const dPass& pass : *tables.Data().sysPass) {
        if (now < pass.endAt) continue;
        sPassPlay& state = StateOf(play, pass);
        const int reached = PassRules::CountReachedLevels(pass, Progress(play, pass, state));
        for (int page = 0; page < PassRules::PageCount(pass); page++) {
            int &claimedFree = state.haveLvFrees[page], &claimedPaid = state.haveLvPaids[page];
            for (const nGoods& reward : PassRules::Rewards(pass, page, reached, claimedFree, claimedPaid))
                MergedGoods::Add(unclaimed, reward);
            // The mark stops at the page's last level. If pages ended at levels 30 and 60 and 35
            // were reached, the first page would be marked 30 and the second 35.
            claimedFree = claimedPaid = std::min(reached, PassRules::LastLevelOnPage(pass, page));
        }
    }
    return unclaimed;
}

// Builds new rows instead of correcting the sent ones, so claimed levels in a save are dropped.
// Negative progress becomes 0, and passes that aren't in the tables are left out.
Rows<sPassPlay> Passes::Sanitize(const Rows<sPassPlay>& sent, const MasterTables& tables) {
    if (!sent) return {};
    std::vector<sPassPlay> passes;
    for (const sPassPlay& state : *sent)
        if (const dPass* pass = Find(tables, state.sid))
            passes.push_back({.sid = state.sid,
                              .progress = std::max(state.progress, int64_t(0)),
                              .refreshAt = pass->endAt});
    return passes;
}

Reply<nPassRewardReturn> Passes::Claim(Call& call, const nIdLvInfo& request) {
    const dPass* pass = Find(call.tables, request.sid);
    // Pages are counted from 0 here, and `level` is the highest level to claim.
    const int page = request.cnt, level = request.lv;
    if (!pass) return Mail::ClaimError(call, "pass_title", eErrorCode::INVALID_DATA);
    if (page < 0 || page >= PassRules::PageCount(*pass)) return eErrorCode::INVALID_DATA;
    if (call.now < pass->startAt || pass->endAt <= call.now) return eErrorCode::UNABLE_REWARD;

    nPlayData& play = call.play();
    sPassPlay& state = StateOf(play, *pass);
    int& claimedFree = state.haveLvFrees[page];
    int& claimedPaid = state.haveLvPaids[page];

    const int reached = PassRules::CountReachedLevels(*pass, Progress(play, *pass, state));
    if (level > std::min(reached, PassRules::LastLevelOnPage(*pass, page))) return eErrorCode::UNABLE_REWARD;
    std::vector<nGoods> rewards = PassRules::Rewards(*pass, page, level, claimedFree, claimedPaid);
    // A request that brings no reward ends here, before the marks change.
    if (rewards.empty()) return eErrorCode::UNABLE_REWARD;
    claimedFree = claimedPaid = level;  // Everybody gets both rewards: the "paid" ones cost nothing.
    auto answer = GrantAndAnswer<nPassRewardReturn>(call.player(), std::move(rewards));
    answer.playPass = state;
    return answer;
}
