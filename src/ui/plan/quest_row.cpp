/*
 * Turns an achievement into display data and draws it as a row with rewards, goal, progress and a
 * claim button. Quest::Of does the calculation, and Show only reads its result, so a caller can
 * also fill a Quest by hand. The state in that Quest decides colours, bar sprite and button
 * together. In a narrow row, Show also moves the goal's text, because bar and button take turns.
 */
#include "ui/plan/quest_row.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "store/families/condition_rules.h"
#include "store/families/conditions.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(QuestRow)

QuestRow::Quest QuestRow::Quest::Of(const nAchievement& goal, const std::vector<nReward>& rewards,
                                    bool claimed) {
    const bool met = DataHandler::GetTimesMet(goal) > 0;
    const Goals::CountingRule* rule = DataHandler::FindCountingRule(goal.condition);
    // The bar can fill gradually only if a counting rule exists and the target is positive, which
    // also rules out a division by zero. A value of 120 with a target of 300 gives 0.4. Other
    // goals give 0 / 1 or 1 / 1, depending on whether they are met.
    const bool counts = rule && rule->meets == Goals::Meets::Count && goal.condValue > 0;
    const auto reached = float(counts ? DataHandler::GetAchievementValue(goal) : met);
    // An empty reward list gives a default nGoods. A claimed quest is Done even if its goal no
    // longer counts as met.
    return {.reward = rewards.empty() ? nGoods() : nGoods(rewards.front()),
            .goal = FormatString::TextCondition(goal.condition, goal.condValue),
            .reachedFraction = reached / float(counts ? goal.condValue : 1),
            .progressText = FormatString::TextConditionRate(goal),
            .state = claimed ? State::Done
                     : met   ? State::Claimable
                             : State::InProgress};
}

void QuestRow::Bind(Binder& bind) {
    bind.Part("", background_);
    bind.Part("tile", tile_);
    bind.Part("more", moreRewards_);
    bind.Part("goal", goal_);
    bind.Part("countText", progressText_);
    bind.Part("bar", bar_);
    bind.Part("bar/area/fill", fill_);
    bind.Part("claim", claimButton_);
    bind.Part("done", doneMark_);
    bind.Value("narrow", isNarrow_);
    bind.On("Claim", [this](const HandlerValue&) {
        ButtonSound::Play();
        if (const auto callback = onClaim) callback();  // A copy, because the claim may redraw the row.
    });
}

// In a narrow row the goal's text has two lines beside the button, or one line above the bar.
void QuestRow::PositionGoal(bool besideButton) {
    constexpr float topMargin = 4, rightMargin = 14, buttonWidth = 152, barHeight = 36;
    bar_->object->SetActive(!besideButton);
    const Placement bar = bar_->object->GetPlacement();  // Text and bar begin at the right of the tile.
    // Undoes the formula used for the text below. With insets of 100 at the left and 14 at the
    // right, the bar has position 43 and size -114, and 43 + 57 gives back the left inset of 100.
    const float left = bar.position.x - bar.size.x / 2, right = besideButton ? buttonWidth : rightMargin;
    const float bottom = besideButton ? topMargin : barHeight;
    Placement placement = goal_->object->GetPlacement();
    // Turns insets into a position and a negative size. Above the bar, the insets of 4 at the top
    // and 36 at the bottom give y 16 and height -40.
    placement.position = {(left - right) / 2, (bottom - topMargin) / 2};
    placement.size = {-left - right, -topMargin - bottom};
    goal_->object->SetPlacement(placement);
}

void QuestRow::Show(const Quest& quest) {
    const bool done = quest.state == State::Done, claimable = quest.state == State::Claimable;
    background_->color = done ? TextColors::LockedPicture : TextColors::Plain;
    tile_->SetData(quest.reward);
    constexpr int minShortenedCount = 1'000'000;  // A full number would be too long for the tile.
    // Replaces the count after SetData. Exactly 1,000,000 is already shortened.
    if (quest.reward.propertyCount >= minShortenedCount)
        tile_->SetCount(FormatString::TextBigNumber(quest.reward.propertyCount));
    moreRewards_->Show(quest.moreRewards);
    for (size_t i = 0; done && i < quest.moreRewards.size(); i++) moreRewards_->Tile(i).SetClaimed();
    if (done) tile_->SetClaimed();
    goal_->SetText(quest.goal);
    goal_->color = done ? TextColors::Faint : TextColors::Plain;
    progressText_->SetText(isNarrow_ ? "" : quest.progressText);
    progressText_->color = done ? TextColors::Faint : claimable ? TextColors::Better : TextColors::Plain;
    bar_->Set(quest.reachedFraction, false);
    fill_->SetSprite(claimable ? "ui/barGreen" : done ? "ui/barBlue" : "ui/barYellow");
    fill_->color = background_->color;
    // A finished quest also uses the place beside the button, where the bar is hidden.
    if (isNarrow_) PositionGoal(quest.state != State::InProgress);
    claimButton_->SetPrice();
    claimButton_->SetVerb(claimable ? "all_get" : "all_not_achieved");
    claimButton_->SetBadge(claimable);
    if (!claimable) claimButton_->SetLockReason(quest.goal);
    // A claimable quest always has the button, an unfinished one only in a wide row, and a done
    // one never.
    claimButton_->object->SetActive(claimable || (!done && !isNarrow_));
    doneMark_->SetActive(done);
}
