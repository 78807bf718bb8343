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
                                    bool taken) {
    const bool met = DataHandler::MeetsAchievement(goal) > 0;
    const Goals::Form* form = DataHandler::FormOf(goal.condition);
    const bool counts = form && form->meets == Goals::Meets::Count && goal.condValue > 0;
    const auto have = float(counts ? DataHandler::GetAchievementValue(goal) : met);
    return {.reward = rewards.empty() ? nGoods() : nGoods(rewards.front()),
            .goal = FormatString::TextCondition(goal.condition, goal.condValue),
            .share = have / float(counts ? goal.condValue : 1),
            .count = FormatString::TextConditionRate(goal),
            .state = taken ? State::Done
                     : met ? State::Claimable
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
        if (const auto press = goes_ ? onGo : onClaim) press();  // a copy: drawing anew may replace it
    });
}

// In a narrow row the goal has two lines beside the button, or one over the bar.
void QuestRow::PlaceGoal(bool besideButton) {
    constexpr float top = 4, end = 14, buttonRoom = 152, barRoom = 36;
    bar_->object->SetActive(!besideButton);
    const Placement& bar = bar_->object->Rectangle();  // both begin behind the tile
    const float left = bar.position.x - bar.size.x / 2, right = besideButton ? buttonRoom : end;
    const float bottom = besideButton ? top : barRoom;
    Placement& place = goal_->object->Rectangle();
    place.position = {(left - right) / 2, (bottom - top) / 2};
    place.size = {-left - right, -top - bottom};
    goal_->object->Placed();
}

void QuestRow::Show(const Quest& quest) {
    const bool done = quest.state == State::Done, claimable = quest.state == State::Claimable;
    back_->color = done ? Ink::Closed : Ink::Plain;
    tile_->SetData(quest.reward);
    constexpr int tooLong = 1'000'000;  // for the tile
    if (quest.reward.propertyCount >= tooLong)
        tile_->SetCount(FormatString::TextBigNumber(quest.reward.propertyCount));
    more_->Show(quest.more);
    for (size_t n = 0; done && n < quest.more.size(); n++) more_->Tile(n).SetClaimed();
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
