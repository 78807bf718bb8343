/*
 * Draws one level of a pass: the track and goal, and a free and a paid reward. Show compares the
 * level's index with the number of reached levels and with the page's claimed levels, and
 * ShowReward turns the result into a mark on each tile.
 */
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

constexpr Color ReachedTrackColor = Color::Hex(0xffc928), UnreachedTrackColor = Color::Hex(0x14112c);

}  // namespace

void PassLevel::Bind(Binder& bind) {
    bind.Part("way", track_);
    bind.Part("goal", goal_);
    bind.Part("goal/label", goalText_);
    bind.Part("freeReward", freeReward_);
    bind.Part("paidReward", paidReward_);
}

// The limit also keeps ToInt within range: 999,999 is still converted to an int, while 1,000,000
// goes to TextBigNumber.
std::string PassLevel::CountText(const dPass& pass, const BigInt& count) {
    constexpr int minShortened = 1'000'000;
    return count < minShortened ? FormatString::TextConditionValue(pass.condType, count.ToInt())
                                : FormatString::TextBigNumber(count);
}

void PassLevel::Show(const dPass& pass, int page, int levelIndex) {
    const dPassLevel& row = pass.levels.at(size_t(levelIndex));
    // With an availLevel of 3, the indexes 0 to 2 are reached.
    const bool reached = levelIndex < pass.availLevel;
    track_->color = reached ? ReachedTrackColor : UnreachedTrackColor;
    goal_->SetSprite(reached ? "ui/cellSelected" : "ui/cell");
    goalText_->SetText(CountText(pass, row.condValue));
    freeReward_->SetGoods(row.freeRewardType, row.freeRewardId, row.freeReward);
    // The claimed count is stored per page but counts through all pages, like levelIndex. With 12
    // stored, index 11 is claimed and 12 is not.
    ShowReward(*freeReward_, reached, levelIndex < pass.haveLvFrees.at(size_t(page)));
    paidReward_->SetGoods(row.paidRewardType, row.paidRewardId, row.paidReward);
    ShowReward(*paidReward_, reached, levelIndex < pass.haveLvPaids.at(size_t(page)));
}

// Claimed takes precedence over reached. A level that is neither gets no mark. Set onClaim before
// Show, because it is handed to the tile here.
void PassLevel::ShowReward(GoodsItem& tile, bool reached, bool claimed) const {
    if (claimed)
        tile.SetClaimed();
    else if (reached)
        tile.SetClaimable(onClaim);
}
