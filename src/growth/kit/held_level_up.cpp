#include "growth/kit/held_level_up.h"

#include <algorithm>
#include <utility>

#include "assets/sounds.h"
#include "data/records/goods.h"
#include "engine/ui/canvas.h"
#include "store/families/goods.h"
#include "ui/kit/view_changes.h"

LevelUp LevelUp::Bought(Purchase purchase) {
    const auto step = [purchase](nIdEnhance& burst) {
        if (burst.aftLv >= purchase.cap) return Step::Impossible;
        const int price = purchase.price(burst.aftLv);
        if (DataHandler::GetGoodsCount(GoodsType::Currency, purchase.currency) < price)
            return Step::Impossible;
        DataHandler::AddCurrency(purchase.currency, -price);
        burst.useGoods += price;
        ++burst.tryCount;
        purchase.setLevel(++burst.aftLv);
        return Step::Raised;
    };
    const auto undo = [purchase](const nIdEnhance& burst) {
        DataHandler::AddCurrency(purchase.currency, burst.useGoods);
        purchase.setLevel(burst.befLv);
    };
    return {nIdEnhance(purchase.id, purchase.level), step, undo};
}

LevelUp::Step HeldLevelUp::Begin(const Object* button, LevelUp levelUp) {
    levelUp_ = std::move(levelUp);
    button_ = button;
    work_.emplace(screen_);
    const LevelUp::Step first = Advance();
    if (first == LevelUp::Step::Impossible)
        work_.reset();
    else
        praising_.Stop();  // until the last tap
    return first;
}

LevelUp::Step HeldLevelUp::Advance() {
    const LevelUp::Step step = levelUp_.step(levelUp_.burst);
    if (step == LevelUp::Step::Impossible) {
        button_ = nullptr;
        return step;
    }
    if (step == LevelUp::Step::Raised) {
        Sounds::PlayStep(steps_++);
        screen_.Cheer();
    } else {
        Sounds::PlayInterface(SoundName::ReinforceFailed);
    }
    screen_.Refresh();
    return step;
}

// Asking the finger, and not waiting to be told, ends the press in whatever way it was lost.
Routine HeldLevelUp::Held() {
    do {
        co_await NextFrame();
    } while (button_ && Touches::Pressed(button_));
    button_ = nullptr;
    praising_ = Praise();
    work_.reset();
}

Routine HeldLevelUp::Praise() {
    constexpr float betweenTaps = 0.4f;  // seconds
    co_await RealSeconds(betweenTaps);
    if (std::exchange(steps_, 0) > 0) Sounds::PlayInterface(SoundName::ReinforceSuccess);
}

void HeldLevelUp::End(bool accepted) {
    if (!accepted) levelUp_.undo(levelUp_.burst);
    screen_.Refresh();
    ViewChanges::Note();
}
