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
    constexpr int maxInFull = 1'000'000;
    return count < maxInFull ? FormatString::TextConditionValue(pass.condType, int(count))
                             : FormatString::TextBigNumber(count);
}

void PassLevel::Show(const dPass& pass, int page, int levelIndex) {
    const dPassLevel& row = pass.levels.at(size_t(levelIndex));
    const bool reached = levelIndex < pass.availLevel;
    way_->color = reached ? WayDone : WayAhead;
    goal_->SetSprite(reached ? "ui/cellSelected" : "ui/cell");
    goalText_->SetText(TextOf(pass, row.condValue));
    free_->SetGoods(row.freeRewardType, row.freeRewardId, row.freeReward);
    ShowReward(*free_, reached, levelIndex < pass.haveLvFrees.at(size_t(page)));
    paid_->SetGoods(row.paidRewardType, row.paidRewardId, row.paidReward);
    ShowReward(*paid_, reached, levelIndex < pass.haveLvPaids.at(size_t(page)));
}

void PassLevel::ShowReward(GoodsItem& tile, bool reached, bool claimed) const {
    if (claimed)
        tile.SetClaimed();
    else if (reached)
        tile.SetClaimable(onClaim);
}
