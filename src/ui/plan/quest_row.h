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

// A task: its reward, what to do, how far the player is, and the button that claims it. "TotalQuestRow" is
// the purple one that counts the others; "NarrowQuestRow" has its button in the place of the bar.
class QuestRow : public Component {
public:
    enum class State { NotYet, Claimable, Done };
    struct Quest {
        nGoods reward;
        std::vector<nGoods> more;  // rewards, where the row has room for them
        std::string goal;          // "Defeat 300 monsters"
        float share = 0;           // of the goal that is reached
        std::string count;         // "120 / 300"
        State state = State::NotYet;

        // How the store judges the goal, with the first reward. `taken`: it was claimed.
        static Quest Of(const nAchievement& goal, const std::vector<nReward>& rewards, bool taken);
    };

    std::function<void()> onClaim;
    std::function<void()> onGo;  // leads to where the task is done; empty where no place is known

    void Show(const Quest& quest);

    void Bind(Binder& bind) override;

private:
    void PlaceGoal(bool besideButton);

    Image* back_ = nullptr;
    GoodsItem* tile_ = nullptr;
    GoodsGrid* more_ = nullptr;
    Label *goal_ = nullptr, *count_ = nullptr;
    Slider* bar_ = nullptr;
    Image* fill_ = nullptr;
    CostButton* claim_ = nullptr;
    Object* done_ = nullptr;
    bool goes_ = false;  // the button leads to the task's place
    bool narrow_ = false;
};
