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

// A box with a choice begins at one: the player may want something else from the next.
void ItemsPanel::Choose(int box) {
    const bool choice = BagRules::HasChoice(*GetBox(box));
    chosen_ = box;
    picked_ = None;
    wanted_ = choice ? 1 : INT_MAX;
    if (choice && !choices_.contains(box)) FetchChoices(box);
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

// When the chosen kind has run out, the one that takes its place is chosen.
void ItemsPanel::DrawShelf() {
    boxes_ = HeldBoxes();
    auto chosen = std::ranges::lower_bound(boxes_, chosen_);
    if (chosen == boxes_.end()) chosen = boxes_.begin();
    if (boxes_.empty())
        chosen_ = None;
    else if (*chosen != chosen_)
        Choose(*chosen);
    inventory.boxMarks.Remove(chosen_);
    shelf_->SetCount(int(boxes_.size()));
    if (const int cell = int(chosen - boxes_.begin()); cell != shelf_->Selected()) shelf_->Select(cell);
}

void ItemsPanel::DrawChosen(const dBox& box) {
    const bool choice = BagRules::HasChoice(box);
    const int held = GetBoxCount(box.id);
    detail_->picture->SetGoods(GoodsType::Box, box.id, -1);
    detail_->Show(FormatString::GetGoodsName(GoodsType::Box, box.id), "×" + FormatString::TextInt(held))
        .Text(FormatString::GetGoodsDescription(GoodsType::Box, box.id));
    count_->Show(1, choice ? std::min(held, BagRules::MostChoices) : held, wanted_);
    rewards_ = Rewards(box);
    rewardShelf_->SetCount(int(rewards_.size()));
    if (picked_ != rewardShelf_->Selected()) rewardShelf_->Select(picked_);
    if (picked_ == None) {
        heading_->SetKey(choice ? "bag_box_pick" : "bag_box_holds");
    } else {
        const nGoods& reward = rewards_.at(size_t(picked_));
        heading_->SetText(FormatString::GetGoodsName(reward.propertyType, reward.propertyId));
    }
    use_->Offer();
    if (choice && picked_ == None) use_->Refuse(GetText("bag_box_pick_first"));
}

// Returns what the chosen number of boxes holds.
std::vector<nGoods> ItemsPanel::Rewards(const dBox& box) const {
    if (!BagRules::HasChoice(box))
        return BagRules::Contents(box, count_->Count(), GetArea(PlayData->clearStage).gold);
    std::vector<nGoods> goods;
    if (const auto known = choices_.find(box.id); known != choices_.end())
        for (const nBoxRew& reward : known->second)
            goods.emplace_back(reward.rewardType, reward.rewardId, reward.rewardCount * count_->Count());
    return goods;
}

void ItemsPanel::TapReward(int n) {
    const nGoods& reward = rewards_.at(size_t(n));
    if (BagRules::HasChoice(*GetBox(chosen_)))
        picked_ = n;
    else
        GoodsInfoPopup::Open(reward.propertyType, reward.propertyId);
    screen_.Refresh();
}

template <class Body>
Routine ItemsPanel::Open(Endpoint<Body, nGoodsGet> endpoint, Body order) {
    Request request(screen_);
    // Boxes are found on the device, so the server has to hear of them first. After a failed save it may
    // still know enough of them.
    if (SaveService::ServerIsBehind()) co_await SaveService::Saved(AfterSave::BagConsume);
    const auto answer = co_await request.Send(endpoint, order);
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
