#include "ui/popups/item_select_popup.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/row_list.h"

REGISTER_COMPONENT(ItemSelectPopup)

void ItemSelectPopup::Bind(Binder& bind) {
    BindQuestion(bind, {});
    bind.Part("Sv", escrList);
    bind.Part("slider", sldCount);
    bind.Part("groupControl", groupControl);
    bind.Part("groupControl/count/txtCount", txtCount);
    bind.On("BtnSubPressed", [this](const HandlerValue&) { Step(counts_.current - 1); });
    bind.On("BtnAddPressed", [this](const HandlerValue&) { Step(counts_.current + 1); });
    bind.On("BtnMinPressed", [this](const HandlerValue&) { Step(counts_.min); });
    bind.On("BtnMaxPressed", [this](const HandlerValue&) { Step(counts_.max); });
    bind.On("SldCountChanged", this, &ItemSelectPopup::SldCountChanged);
}

void ItemSelectPopup::Open(std::vector<nBoxRew> rewards, Counts counts, PopupText text) {
    Arrange(500, true);
    text_ = std::move(text);
    OpenNow(std::move(rewards), counts);
}

void ItemSelectPopup::OpenSimple(std::vector<nBoxRew> rewards, PopupText text) {
    Arrange(370, false);
    text_ = std::move(text);
    OpenNow(std::move(rewards), {});
}

void ItemSelectPopup::Arrange(float height, bool counted) {
    object->SetSize({840, height});
    groupControl->SetActive(counted);
    sldCount->object->SetActive(counted);
}

void ItemSelectPopup::OpenNow(std::vector<nBoxRew> rewards, Counts counts) {
    selectGoods = std::move(rewards);
    iSelectedIndex = -1;
    counts_ = counts;
    sldCount->interactable = counts.min < counts.max;
    sldCount->lowest = sldCount->interactable ? static_cast<float>(counts.min) : 0;
    sldCount->highest = static_cast<float>(counts.max);
    ShowCount();

    const int rows = (static_cast<int>(selectGoods.size()) + Columns - 1) / Columns;
    escrList->SetType(rows > 1 ? AlignUL : AlignMC);
    escrList->scroller->top = rows > 1 ? 10 : 60;
    std::vector<int> ids(static_cast<size_t>(rows));
    std::iota(ids.begin(), ids.end(), 0);
    escrList->LoadDatas(std::move(ids));
    EnableYes(false);
    GamePopup::Open(std::move(text_), {"all_use", "all_use", "all_cancel"});
}

int ItemSelectPopup::GetItemIndex(int row, int column) const {
    const int index = row * Columns + column;
    return index < static_cast<int>(selectGoods.size()) ? index : -1;
}

const nBoxRew* ItemSelectPopup::GetItemByIndex(int index) const {
    return index >= 0 && index < static_cast<int>(selectGoods.size())
               ? &selectGoods[static_cast<size_t>(index)]
               : nullptr;
}

void ItemSelectPopup::SelectItem(int index) {
    iSelectedIndex = index;
    escrList->scroller->RefreshActiveCellViews();
    EnableYes(index >= 0);
}

void ItemSelectPopup::ShowCount() {
    sldCount->Set(static_cast<float>(counts_.current), false);
    sldCount->Refresh();
    txtCount->SetText(std::to_string(counts_.current));
}

void ItemSelectPopup::Step(int count) {
    count = std::max(counts_.min, std::min(count, counts_.max));
    if (count == counts_.current || counts_.min >= counts_.max) return;
    counts_.current = count;
    ShowCount();
    ButtonSound::SFXBtnPress();
}

void ItemSelectPopup::SldCountChanged(float value) {
    counts_.current = static_cast<int>(std::lrint(value));
    txtCount->SetText(std::to_string(counts_.current));
}
