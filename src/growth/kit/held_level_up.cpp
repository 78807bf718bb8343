/*
 * Raises a level in the store while a button is held, and settles with the server afterwards. The
 * first Repeat of a press goes through Begin, later ones straight to Advance, and Settle waits in
 * Held until the press is over. The burst collects what the steps did, so that it can serve both
 * as the request and as the record from which End undoes them.
 */
#include "growth/kit/held_level_up.h"

#include <algorithm>
#include <utility>

#include "assets/sounds.h"
#include "data/records/goods.h"
#include "engine/ui/canvas.h"
#include "store/families/goods.h"
#include "ui/kit/view_changes.h"

LevelUp LevelUp::Bought(Purchase purchase) {
    // Captures a copy, because the function runs long after this call has returned.
    const auto step = [purchase](nIdEnhance& batch) {
        if (batch.aftLv >= purchase.cap) return Step::Impossible;
        const int price = purchase.price(batch.aftLv);
        // Both checks come before any change, so an impossible step leaves store and burst as they
        // were.
        if (DataHandler::GetGoodsCount(GoodsType::Currency, purchase.currency) < price)
            return Step::Impossible;
        DataHandler::AddCurrency(purchase.currency, -price);
        batch.useGoods += price;
        ++batch.tryCount;
        purchase.setLevel(++batch.aftLv);
        return Step::Raised;
    };
    // Reverses the whole burst at once. After steps from level 3 to 5 for 10 and 12, it pays back
    // 22 and sets level 3.
    const auto undo = [purchase](const nIdEnhance& batch) {
        DataHandler::AddCurrency(purchase.currency, batch.useGoods);
        purchase.setLevel(batch.befLv);
    };
    return {nIdEnhance(purchase.id, purchase.level), step, undo};
}

LevelUp::Step HeldLevelUp::Begin(const Object* button, LevelUp levelUp) {
    levelUp_ = std::move(levelUp);
    button_ = button;
    work_ = screen_.KeepBusy();
    const LevelUp::Step first = Advance();
    if (first == LevelUp::Step::Impossible)
        work_.Release();
    else
        praising_.Stop();  // The fanfare waits for the last of several quick taps.
    return first;
}

LevelUp::Step HeldLevelUp::Advance() {
    const LevelUp::Step step = levelUp_.step(levelUp_.burst);
    if (step == LevelUp::Step::Impossible) {
        // Ends the loop in Held, so the steps made so far are sent even if the finger stays down.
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

// Checks the touch in each frame, so that the press ends however it is lost.
Routine HeldLevelUp::Held() {
    do {
        co_await NextFrame();
    } while (button_ && Touches::Pressed(button_));
    // From here on, a repeat of the same button counts as a new press.
    button_ = nullptr;
    praising_ = Praise();
    work_.Release();
}

Routine HeldLevelUp::Praise() {
    constexpr float maxSecondsBetweenTaps = 0.4f;
    co_await RealSeconds(maxSecondsBetweenTaps);
    // Missed steps don't count, so a press with nothing but misses ends without a fanfare.
    if (steps_ > 0) Sounds::PlayInterface(SoundName::ReinforceSuccess);
    steps_ = 0;
}

void HeldLevelUp::End(bool accepted) {
    if (!accepted) levelUp_.undo(levelUp_.burst);
    screen_.Refresh();
    ViewChanges::Note();
}
