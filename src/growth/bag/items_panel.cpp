#include "growth/bag/items_panel.h"

#include <algorithm>
#include <climits>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/boxes.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/player.h"
#include "data/rules/bag_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/count_picker.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

std::vector<int> HeldBoxes() {
    std::vector<int> ids;
    for (const auto& [id, count] : GetBoxCounts())
        if (count > 0 && GetBox(id)) ids.push_back(id);
    std::ranges::sort(ids);
    return ids;
}

}  // namespace

void ItemsPanel::Bind(Binder& bind) {
    bind.Part("sheet/items/shelf", shelf_);
    bind.Part("sheet/items/blank/hint", hint_);
    bind.Part("sheet/items/detail", detail_);
    bind.Part("sheet/items/detail/heading/label", heading_);
    bind.Part("sheet/items/detail/rewards", rewardShelf_);
    bind.Part("sheet/items/detail/count", count_);
    bind.Part("sheet/items/detail/buttons/use", use_);
    OnTap(bind, "Use", [this] { Use(); });
    shelf_->onSelect = [this](int n) {
        Choose(boxes_.at(size_t(n)));
        screen_.Refresh();
    };
    rewardShelf_->onSelect = [this](int n) { TapReward(n); };
    count_->onChange = [this](int count) {
        wanted_ = count;
        screen_.Refresh();
    };
}

void ItemsPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenConsume, 1);
    boxes_ = HeldBoxes();
    chosen_ = None;
    shelf_->Show<GoodsItem>(int(boxes_.size()), [this](GoodsItem& tile, int n) {
        const int box = boxes_.at(size_t(n));
        tile.SetGoods(GoodsType::Box, box, GetBoxCount(box));
        tile.SetMarks({.badge = box != chosen_ && inventory.boxMarks.Has(box)});
    });
    rewardShelf_->Show<GoodsItem>(0,
                                  [this](GoodsItem& tile, int n) { tile.SetData(rewards_.at(size_t(n))); });
}

void ItemsPanel::Leave() {
    inventory.boxMarks.Clear();
}

bool ItemsPanel::Badge() const {
    return inventory.boxMarks.Any();
}

// For a box with a choice, the number to open begins at 1, since the player may want another reward from the
// next one.
void ItemsPanel::Choose(int box) {
    const bool hasChoice = BagRules::HasChoice(*GetBox(box));
    chosen_ = box;
    picked_ = None;
    wanted_ = hasChoice ? 1 : INT_MAX;
    if (hasChoice && !choices_.contains(box)) FetchChoices(box);
}

Routine ItemsPanel::FetchChoices(int box) {
    Request request(screen_);
    auto answer = co_await request.Send(Api::BoxChoices, nIdCnt{box});
    if (answer && !answer->items.empty()) choices_[box] = std::move(answer->items);
    screen_.Refresh();
}

void ItemsPanel::Draw() {
    DrawShelf();
    hint_->object->SetActive(chosen_ == None);
    detail_->object->SetActive(chosen_ != None);
    if (chosen_ != None) DrawChosen(*GetBox(chosen_));
}

// When no box of the selected kind is left, selects the next kind.
void ItemsPanel::DrawShelf() {
    boxes_ = HeldBoxes();
    auto selected = std::ranges::lower_bound(boxes_, chosen_);
    if (selected == boxes_.end()) selected = boxes_.begin();
    if (boxes_.empty())
        chosen_ = None;
    else if (*selected != chosen_)
        Choose(*selected);
    inventory.boxMarks.Remove(chosen_);
    shelf_->SetCount(int(boxes_.size()));
    if (const int index = int(selected - boxes_.begin()); index != shelf_->Selected()) shelf_->Select(index);
}

void ItemsPanel::DrawChosen(const dBox& box) {
    const bool hasChoice = BagRules::HasChoice(box);
    const int owned = GetBoxCount(box.id);
    detail_->picture->SetGoods(GoodsType::Box, box.id, -1);
    detail_->Show(FormatString::GetGoodsName(GoodsType::Box, box.id), "×" + FormatString::TextInt(owned))
        .Text(FormatString::GetGoodsDescription(GoodsType::Box, box.id));
    count_->Show(1, hasChoice ? std::min(owned, BagRules::MostChoices) : owned, wanted_);
    rewards_ = Rewards(box);
    rewardShelf_->SetCount(int(rewards_.size()));
    if (picked_ != rewardShelf_->Selected()) rewardShelf_->Select(picked_);
    if (picked_ == None) {
        heading_->SetKey(hasChoice ? "bag_box_pick" : "bag_box_holds");
    } else {
        const nGoods& reward = rewards_.at(size_t(picked_));
        heading_->SetText(FormatString::GetGoodsName(reward.propertyType, reward.propertyId));
    }
    use_->Offer();
    if (hasChoice && picked_ == None) use_->Refuse(GetText("bag_box_pick_first"));
}

// Returns the contents of the selected number of boxes.
std::vector<nGoods> ItemsPanel::Rewards(const dBox& box) const {
    if (!BagRules::HasChoice(box))
        return BagRules::Contents(box, count_->Count(), GetArea(PlayData->clearStage).gold);
    std::vector<nGoods> goods;
    if (const auto known = choices_.find(box.id); known != choices_.end())
        for (const nBoxRew& reward : known->second)
            goods.emplace_back(reward.rewardType, reward.rewardId, reward.rewardCount * count_->Count());
    return goods;
}

void ItemsPanel::TapReward(int index) {
    const nGoods& reward = rewards_.at(size_t(index));
    if (BagRules::HasChoice(*GetBox(chosen_)))
        picked_ = index;
    else
        GoodsInfoPopup::Open(reward.propertyType, reward.propertyId);
    screen_.Refresh();
}

template <class Body>
Routine ItemsPanel::Open(Endpoint<Body, nGoodsGet> endpoint, Body body) {
    Request request(screen_);
    // Boxes drop on the device, so they must be saved on the server first. Even after a failed save, the
    // server may know of enough boxes.
    if (SaveService::ServerIsBehind()) co_await SaveService::SaveNow(AfterSave::BagConsume);
    const auto answer = co_await request.Send(endpoint, body);
    if (!answer || !answer->playCurrency) co_return;
    GoodsPopup::Open(answer->result);
    screen_.Refresh();
}

void ItemsPanel::Use() {
    if (picked_ == None) {
        Open(Api::OpenBox, nIdCnt{chosen_, count_->Count()});
        return;
    }
    const nBoxRew& reward = choices_.at(chosen_).at(size_t(picked_));
    Open(Api::OpenChoiceBox, nIdBuyCnt{.sid = chosen_, .cnt = count_->Count(), .cond = reward.id});
}
