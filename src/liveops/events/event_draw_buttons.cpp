/*
 * Runs a pair of buttons that call one callback with a number of draws. Show computes the larger
 * number and stores it, and a tap sends that stored number, so the text, the price and the request
 * agree.
 */
#include "liveops/events/event_draw_buttons.h"

#include <algorithm>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/rules/event_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "ui/plan/cost_button.h"

using LocalizationText::GetText;

void EventDrawButtons::Bind(Binder& bind, const std::string& path, std::function<void(int count)> draw) {
    bind.Part(path + "/one", one_);
    bind.Part(path + "/many", many_);
    // Binds the same two objects again as Button, which has the click callback.
    Button *one = nullptr, *many = nullptr;
    bind.Part(path + "/one", one);
    bind.Part(path + "/many", many);
    one->onClick = [draw] { draw(1); };
    // Reads the count at the tap through `this`, so this object must not move after Bind.
    many->onClick = [this, draw] { draw(manyCount_); };
}

void EventDrawButtons::Show(const dEventInfo& event, int coinType, const char* verbKey, int payable,
                            int remaining) {
    // With 4 payable draws the minimum is at most 4, and the count becomes 10.
    manyCount_ = std::max(std::min({payable, remaining, EventRules::MaxDraws}), MinManyCount);
    const bool isOver = event.closeAt <= TimeUtils::Now();
    for (const auto& [button, count] : {std::pair{one_, 1}, std::pair{many_, manyCount_}}) {
        button->SetVerbText(Text::Format(GetText(verbKey), count));
        // Multiplies as BigInt, so a high price can't overflow an int.
        button->SetPrice(nGoods(coinType, 1, BigInt(event.price) * count));
        // With 6 draws remaining, the second button still stands for 10 and is locked.
        if (count > remaining) button->SetLockReason(GetText("event_give_no_reward"));
        if (isOver) button->SetLockReason(GetText("error_nobuyshop"));
    }
}
