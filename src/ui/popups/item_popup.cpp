/*
 * Shared parts for popups that ask about goods: the item's icon, a count label and the four
 * buttons beside it. A press runs an action from steps_, and ShowCount only writes the number it
 * is given.
 */
#include "ui/popups/item_popup.h"

#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "ui/goods/goods_item.h"

void ItemPopup::BindItem(Binder& bind, std::string_view icon, std::string_view message) {
    BindQuestion(bind, message);
    bind.Part(icon, item_);
}

void ItemPopup::BindCount(Binder& bind, std::string_view row) {
    bind.Part(row, txtCount);
    constexpr std::pair<const char*, Action CountSteps::*> buttons[] = {{"BtnSubPressed", &CountSteps::sub},
                                                                        {"BtnAddPressed", &CountSteps::add},
                                                                        {"BtnMinPressed", &CountSteps::min},
                                                                        {"BtnMaxPressed", &CountSteps::max}};
    // The lambda keeps which member to use, not the action itself. So steps_ can be replaced for
    // each question without binding the buttons again.
    for (const auto& [name, step] : buttons)
        bind.On(name, [this, step = step](const HandlerValue&) { Press(steps_.*step); });
}

void ItemPopup::OpenItem(const nGoods& goods, PopupText text) {
    // The item is filled before the popup opens, so it never appears with the goods of the last
    // question.
    item_->SetData(goods);
    Open(std::move(text), {"all_use", "all_use", "all_cancel"});
}

void ItemPopup::ShowCount(int count) {
    txtCount->SetText(std::to_string(count));
}
