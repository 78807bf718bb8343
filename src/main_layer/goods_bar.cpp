#include "main_layer/goods_bar.h"

#include "core/format_string.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/goods.h"

REGISTER_COMPONENT(GoodsBar)

void GoodsBar::Bind(Binder& bind) {
    bind.Part("gold/goodsText", gold_.label);
    bind.Part("gold/icon", gold_.icon);
    bind.Part("gems/goodsText", gems_.label);
    bind.Part("gems/icon", gems_.icon);
    gold_.format = FormatString::TextBigNumber;
    gems_.format = [](const BigInt& value) { return FormatString::TextInt(value); };
}

void GoodsBar::Created() {
    Refresh(false);
    currencyListener_ = Changes::Listen(Change::Currency, [this](int) { Refresh(true); });
}

void GoodsBar::Refresh(bool animated) {
    gold_.Set(DataHandler::Goods->gold, animated);
    gems_.Set(DataHandler::GetGems(), animated);
}

// After a gain, the number counts up and the icon pops.
void GoodsBar::Amount::Set(const BigInt& amount, bool animated) {
    if (animated && amount == value) return;
    const BigInt from = std::exchange(value, amount);
    Tween::KillAll(label->object);
    if (!animated || amount < from) return label->SetText(format(amount));
    const auto step = [this, from, gain = amount - from](float progress) {
        label->SetText(format(from + gain * int(progress * 1000) / 1000));
    };
    Tween::Run(label->object, 0.45f, step).UseRealTime();
    Tween::KillAll(icon);
    Tween::Scale(icon, {1, 1}, 0.3f).StartFrom(1.3f).UseRealTime();
}
