#pragma once

#include <functional>
#include <vector>

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "growth/summon/summoned_item.h"

class RevealedGoodsItem;

// Shows the result of a summon. The cards appear one after the other, each in a frame of its own.
class SummonResultPanel : public Component {
public:
    struct Result {
        std::vector<SummonedItem> items;
        int drawCount = 0;  // Several draws can share one card.
        bool fast = false;  // A whole row appears in each frame.
    };
    void StartReveal(Result result);
    bool IsRevealing() const { return revealing_.IsHeld(); }

    std::function<void()> onRevealed;

    void Bind(Binder& bind) override;

private:
    Routine Reveal(Result result);

    Object* table_ = nullptr;
    std::vector<RevealedGoodsItem*> cards_;  // Created when they are first needed.
    Holds revealing_;
    Routine reveal_;
};
