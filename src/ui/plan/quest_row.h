#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "engine/scene/component.h"

class CostButton;
class GoodsGrid;
class GoodsItem;
class Image;
class Label;
class Slider;
struct nAchievement;

// A row for a task: the reward, the goal, the player's progress, and the button that claims the reward. The
// template "TotalQuestRow" is purple, for the quest that counts the others. "NarrowQuestRow" shows the bar
// until the goal is reached, then the button, and after the claim a text that the quest is done.
class QuestRow : public Component {
public:
    enum class State { InProgress, Claimable, Done };
    struct Quest {
        nGoods reward;
        std::vector<nGoods> moreRewards;  // For the template "GuildQuestRow", which has room for them.
        std::string goal;                 // "Defeat 300 monsters"
        float reachedFraction = 0;        // From 1 on, the bar is full.
        std::string progressText;         // "120 / 300"
        State state = State::InProgress;

        // Compares the goal with the player's state. Shows only the first reward.
        static Quest Of(const nAchievement& goal, const std::vector<nReward>& rewards, bool claimed);
    };

    std::function<void()> onClaim;

    void Show(const Quest& quest);

    void Bind(Binder& bind) override;

private:
    void PositionGoal(bool besideButton);

    Image* background_ = nullptr;
    GoodsItem* tile_ = nullptr;
    GoodsGrid* moreRewards_ = nullptr;
    Label *goal_ = nullptr, *progressText_ = nullptr;
    Slider* bar_ = nullptr;
    Image* fill_ = nullptr;
    CostButton* claimButton_ = nullptr;
    Object* doneMark_ = nullptr;
    bool isNarrow_ = false;
};
