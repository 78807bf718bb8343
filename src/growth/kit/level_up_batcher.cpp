/*
 * Applies steps to the store as long as a button is held, and sends them as one batch when the
 * press ends. OnRepeat either starts a press with Begin or continues it with Advance, while
 * SendOnRelease waits in WaitForRelease and passes the outcome to Finish. `heldButton_` links the
 * two sides: it is set only during a press, and clearing it ends the wait.
 */
#include "growth/kit/level_up_batcher.h"

#include <utility>

#include "assets/sounds.h"
#include "data/records/goods.h"
#include "engine/ui/touches.h"
#include "store/families/goods.h"
#include "ui/kit/view_changes.h"

LevelUp LevelUp::ForCurrency(Purchase purchase) {
    const auto step = [purchase](nIdEnhance& batch) {
        if (batch.aftLv >= purchase.maxLevel) return Result::Impossible;
        // The price is that of the level reached so far in this batch, not of the level at which
        // the press began.
        const int price = purchase.price(batch.aftLv);
        if (DataHandler::GetGoodsCount(GoodsType::Currency, purchase.currencyId) < price)
            return Result::Impossible;
        DataHandler::AddCurrency(purchase.currencyId, -price);
        batch.useGoods += price;
        ++batch.tryCount;
        // The level is raised first, so the store gets the new one: at level 7, this passes 8.
        purchase.setLevel(++batch.aftLv);
        return Result::Succeeded;
    };
    const auto undo = [purchase](const nIdEnhance& batch) {
        DataHandler::AddCurrency(purchase.currencyId, batch.useGoods);
        purchase.setLevel(batch.befLv);
    };
    return {nIdEnhance(purchase.id, purchase.level), step, undo};
}

LevelUp::Result LevelUpBatcher::Begin(const Object* button, LevelUp levelUp) {
    levelUp_ = std::move(levelUp);
    heldButton_ = button;
    // Must precede the first step, which already redraws the screen. It is given back at once if
    // that step is impossible, since no request follows then.
    busyHold_ = screen_.KeepBusy();
    const LevelUp::Result result = Advance();
    if (result == LevelUp::Result::Impossible)
        busyHold_.Release();
    else
        fanfare_.Stop();  // The fanfare waits for the last of several quick taps.
    return result;
}

LevelUp::Result LevelUpBatcher::Advance() {
    const LevelUp::Result result = levelUp_.step(levelUp_.batch);
    if (result == LevelUp::Result::Impossible) {
        heldButton_ = nullptr;
        return result;
    }
    if (result == LevelUp::Result::Succeeded) {
        // Passes 0 for the first step and then counts up. The count outlasts the press, so a quick
        // second tap continues the climb.
        Sounds::PlayStep(stepsSinceFanfare_++);
        screen_.PlayHop();
    } else {
        Sounds::PlayInterface(SoundName::ReinforceFailed);
    }
    screen_.Refresh();
    return result;
}

// Waits until the button is no longer pressed, or no further step is possible. The press also ends if the
// button is disabled or hidden.
Routine LevelUpBatcher::WaitForRelease() {
    do {
        co_await NextFrame();
    } while (heldButton_ && Touches::IsPressed(heldButton_));
    heldButton_ = nullptr;
    fanfare_ = PlayFanfare();
    busyHold_.Release();
}

Routine LevelUpBatcher::PlayFanfare() {
    constexpr float maxSecondsBetweenTaps = 0.4f;
    co_await RealSeconds(maxSecondsBetweenTaps);
    if (stepsSinceFanfare_ > 0) Sounds::PlayInterface(SoundName::ReinforceSuccess);
    // Reached only if no new press has stopped this routine within 0.4 seconds. The next step then
    // starts at the lowest sound again.
    stepsSinceFanfare_ = 0;
}

void LevelUpBatcher::Finish(bool accepted) {
    // Also runs if an answer arrived but wasn't accepted.
    if (!accepted) levelUp_.undo(levelUp_.batch);
    screen_.Refresh();
    ViewChanges::Add();
}
