#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
struct dPass;

// One level of a pass: what it asks for, and its two rewards. Any reward that waits claims the page.
class PassLevel : public Component {
public:
    std::function<void()> onClaim;

    // Writes what the pass counts; in letter units where its digits have no room.
    static std::string TextOf(const dPass& pass, int64_t count);
    void Show(const dPass& pass, int page, int level);  // counted from the pass's first one, which is 0

    void Bind(Binder& bind) override;

private:
    void ShowReward(GoodsItem& tile, bool reached, bool taken) const;

    Image *way_ = nullptr, *goal_ = nullptr;
    Label* goalText_ = nullptr;
    GoodsItem *free_ = nullptr, *paid_ = nullptr;
};
