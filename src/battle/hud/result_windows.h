#pragma once

#include <vector>

class GoodsItem;
class HudParts;
class Label;
class Object;
class Particles;
struct nGoods;

// The windows after a victory.
class ResultWindows {
public:
    explicit ResultWindows(const HudParts& parts);

    void ShowReward(const std::vector<nGoods>& goods);  // Leaves out goods with a count of 0.
    void ShowAwakening(int level);
    void Close();  // Closes the reward and the awakening.

private:
    Object *reward_, *awakening_;
    std::vector<GoodsItem*> icons_;
    Particles* confetti_;
    Label* awakeningLevel_;
};
