#include "server/features/passes.h"

#include <algorithm>

#include "data/records/answers/passes.h"
#include "data/rules/pass_rules.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

const dPass* Find(const MasterTables& tables, int id) {
    const auto& passes = *tables.Data().sysPass;
    const auto pass = std::ranges::find(passes, id, &dPass::id);
    return pass == passes.end() ? nullptr : &*pass;
}

int Progress(const nPlayData& play, const dPass& pass, const sPassPlay& counted) {
    return PassRules::PlayersOwnProgress(pass.condType, *play.playUser, *play.playArcade)
        .value_or(counted.progress);
}

}  // namespace

void Passes::ForgetOld(nPlayData& play, const MasterTables& tables) {
    std::erase_if(*play.playPass, [&](const sPassPlay& pass) { return !Find(tables, pass.sid); });
}

Rows<sPassPlay> Passes::Believable(const Rows<sPassPlay>& sent, const MasterTables& tables) {
    if (!sent) return {};
    std::vector<sPassPlay> passes;
    for (const sPassPlay& one : *sent)
        if (const dPass* pass = Find(tables, one.sid))
            passes.push_back(
                {.sid = one.sid, .progress = std::max(one.progress, 0), .refreshAt = pass->endAt});
    return passes;
}

Reply<nPassRewardReturn> Passes::Claim(Call& call, const nIdLvInfo& request) {
    const dPass* pass = Find(call.tables, request.sid);
    const int page = request.cnt, level = request.lv;
    if (!pass || page < 0 || page >= PassRules::Pages(*pass)) return eErrorCode::INVALID_DATA;
    if (call.now < pass->startAt || pass->endAt <= call.now) return eErrorCode::UNABLE_REWARD;

    nPlayData& play = call.play();
    sPassPlay& state = RowOf(play.playPass, pass->id);
    state.refreshAt = pass->endAt;
    for (auto* taken : {&state.haveLvFrees, &state.haveLvPaids})
        taken->resize(size_t(PassRules::Pages(*pass)));
    int& free = state.haveLvFrees[page];
    int& paid = state.haveLvPaids[page];

    const int reached = PassRules::LevelsReached(*pass, Progress(play, *pass, state));
    if (level > std::min(reached, PassRules::LastLevel(*pass, page))) return eErrorCode::UNABLE_REWARD;
    std::vector<nGoods> rewards = PassRules::Rewards(*pass, page, level, free, paid);
    if (rewards.empty()) return eErrorCode::UNABLE_REWARD;
    free = paid = level;
    auto answer = Granted<nPassRewardReturn>(call.player(), std::move(rewards));
    answer.playPass = state;
    return answer;
}
