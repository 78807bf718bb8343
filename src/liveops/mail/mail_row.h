#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"

class GoodsItem;
class Image;
class Label;
struct dMail;

// A letter in the mailbox: its title, where it comes from, its goods, and the remaining time or when it was
// claimed.
class MailRow : public Component {
public:
    std::function<void()> onClaim;

    void Show(const dMail& letter, bool claimed);

    void Bind(Binder& bind) override;

private:
    void ShowGoods(const dMail& letter);

    Image* envelope_ = nullptr;
    Label *title_ = nullptr, *sender_ = nullptr, *timeLeft_ = nullptr, *hiddenGoodsCount_ = nullptr,
          *claimedAt_ = nullptr;
    std::vector<GoodsItem*> tiles_;
    Object *clock_ = nullptr, *claim_ = nullptr;
};
