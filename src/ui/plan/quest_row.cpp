#include "ui/plan/quest_row.h"

#include <algorithm>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "store/families/condition_rules.h"
#include "store/families/conditions.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(QuestRow)

QuestRow::Quest QuestRow::Quest::Of(const nAchievement& goal, const std::vector<nReward>& rewards,
                                    bool claimed) {
    const bool met = DataHandler::MeetsAchievement(goal) > 0;
    const Goals::Form* form = DataHandler::FormOf(goal.condition);
    const bool counts = form && form->meets == Goals::Meets::Count && goal.condValue > 0;
    const auto reached = float(counts ? DataHandler::GetAchievementValue(goal) : met);
    return {.reward = rewards.empty() ? nGoods() : nGoods(rewards.front()),
            .goal = FormatString::TextCondition(goal.condition, goal.condValue),
            .share = reached / float(counts ? goal.condValue : 1),
            .count = FormatString::TextConditionRate(goal),
            .state = claimed ? State::Done
                     : met   ? State::Claimable
                             : State::NotYet};
}

void QuestRow::Bind(Binder& bind) {
    bind.Part("", back_);
    bind.Part("tile", tile_);
    bind.Part("more", more_);
    bind.Part("goal", goal_);
    bind.Part("countText", count_);
    bind.Part("bar", bar_);
    bind.Part("bar/area/fill", fill_);
    bind.Part("claim", claim_);
    bind.Part("done", done_);
    bind.Value("narrow", narrow_);
    bind.On("Claim", [this](const HandlerValue&) {
        ButtonSound::Play();
        // Copied, because redrawing the row may replace the callback while it runs.
        if (const auto callback = goes_ ? onGo : onClaim) callback();
    });
}

// In a narrow row the goal's text has two lines beside the button, or one line above the bar.
void QuestRow::PlaceGoal(bool besideButton) {
    constexpr float topMargin = 4, rightMargin = 14, buttonWidth = 152, barHeight = 36;
    bar_->object->SetActive(!besideButton);
    const Placement& bar = bar_->object->Rectangle();  // Text and bar begin at the right of the tile.
    const float left = bar.position.x - bar.size.x / 2, right = besideButton ? buttonWidth : rightMargin;
    const float bottom = besideButton ? topMargin : barHeight;
    Placement& placement = goal_->object->Rectangle();
    placement.position = {(left - right) / 2, (bottom - topMargin) / 2};
    placement.size = {-left - right, -topMargin - bottom};
    goal_->object->Placed();
}

void QuestRow::Show(const Quest& quest) {
    const bool done = quest.state == State::Done, claimable = quest.state == State::Claimable;
    back_->color = done ? Ink::Closed : Ink::Plain;
    tile_->SetData(quest.reward);
    constexpr int minShortenedCount = 1'000'000;  // A full number would be too long for the tile.
    if (quest.reward.propertyCount >= minShortenedCount)
        tile_->SetCount(FormatString::TextBigNumber(quest.reward.propertyCount));
    more_->Show(quest.more);
    for (size_t i = 0; done && i < quest.more.size(); i++) more_->Tile(i).SetClaimed();
    if (done) tile_->SetClaimed();
    goal_->SetText(quest.goal);
    goal_->color = done ? Ink::Faint : Ink::Plain;
    count_->SetText(narrow_ ? "" : quest.count);
    count_->color = done ? Ink::Faint : claimable ? Ink::Better : Ink::Plain;
    bar_->Set(quest.share, false);
    fill_->SetSprite(claimable ? "ui/barGreen" : done ? "ui/barBlue" : "ui/barYellow");
    fill_->color = back_->color;
    if (narrow_) PlaceGoal(quest.state != State::NotYet);
    goes_ = quest.state == State::NotYet && onGo;
    claim_->Offer();
    claim_->SetVerb(claimable ? "all_get" : goes_ ? "mission_go" : "all_not_achieved");
    claim_->SetBadge(claimable);
    ShowAsMain(*claim_->button, !goes_);
    if (!claimable && !goes_) claim_->Refuse(quest.goal);
    claim_->object->SetActive(claimable || (!done && !narrow_));
    done_->SetActive(done);
}
