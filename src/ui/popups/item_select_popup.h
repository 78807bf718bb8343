#pragma once

#include <optional>
#include <vector>

#include "data/records/goods.h"
#include "ui/popups/count_row.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;
class ScrollView;

// The rewards of a box, of which the player takes one.
struct RewardChoice {
    std::vector<nGoods> rewards;
    std::optional<CountRange> count;                    // of boxes; without it the player opens one
    std::function<void(int reward, int count)> chosen;  // by its index
};

// Choosing one reward out of a box, and how many boxes to open. Yes waits for the choice.
class ItemSelectPopup : public GamePopup {
public:
    static void Open(RewardChoice choice, PopupText text = {});

    void Bind(Binder& bind) override;

private:
    void Arrange(int rewards, bool counted);
    void Select(int reward);

    ScrollView* view_ = nullptr;
    GoodsGrid* rewards_ = nullptr;
    CountRow* count_ = nullptr;
    int selected_ = -1;
};
