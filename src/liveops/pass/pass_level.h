#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

class BigInt;
class GoodsItem;
class Image;
class Label;
struct dPass;

// One level of a pass: its goal and two rewards. A tap on a reward that can be claimed claims every such
// reward of the page.
class PassLevel : public Component {
public:
    std::function<void()> onClaim;

    // Returns a count of the pass's goal as a short text: "12,500", or "1.2B" for 1,200,000. The letter is
    // that of TextBigNumber, where B stands for millions.
    static std::string CountText(const dPass& pass, const BigInt& count);
    // The level's index counts through all pages.
    void Show(const dPass& pass, int page, int levelIndex);

    void Bind(Binder& bind) override;

private:
    void ShowReward(GoodsItem& tile, bool reached, bool claimed) const;

    Image *track_ = nullptr, *goal_ = nullptr;
    Label* goalText_ = nullptr;
    GoodsItem *freeReward_ = nullptr, *paidReward_ = nullptr;
};
