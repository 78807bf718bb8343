#include "liveops/pass/pass_level.h"

#include "core/format_string.h"
#include "data/records/passes.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(PassLevel)

namespace {

constexpr Color WayDone = Color::Hex(0xffc928), WayAhead = Color::Hex(0x14112c);

}  // namespace

void PassLevel::Bind(Binder& bind) {
    bind.Part("way", way_);
    bind.Part("goal", goal_);
    bind.Part("goal/label", goalText_);
    bind.Part("freeReward", free_);
    bind.Part("paidReward", paid_);
}

std::string PassLevel::TextOf(const dPass& pass, int64_t count) {
    constexpr int most = 1'000'000;
    return count < most ? FormatString::TextConditionValue(pass.condType, int(count))
                        : FormatString::TextBigNumber(count);
}

void PassLevel::Show(const dPass& pass, int page, int level) {
    const dPassLevel& row = pass.levels.at(size_t(level));
    const bool reached = level < pass.availLevel;
    way_->color = reached ? WayDone : WayAhead;
    goal_->SetSprite(reached ? "ui/cellSelected" : "ui/cell");
    goalText_->SetText(TextOf(pass, row.condValue));
    free_->SetGoods(row.freeRewardType, row.freeRewardId, row.freeReward);
    ShowReward(*free_, reached, level < pass.haveLvFrees.at(size_t(page)));
    paid_->SetGoods(row.paidRewardType, row.paidRewardId, row.paidReward);
    ShowReward(*paid_, reached, level < pass.haveLvPaids.at(size_t(page)));
}

void PassLevel::ShowReward(GoodsItem& tile, bool reached, bool taken) const {
    if (taken)
        tile.SetClaimed();
    else if (reached)
        tile.SetClaimable(onClaim);
}
