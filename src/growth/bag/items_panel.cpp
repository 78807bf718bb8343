/*
 * Shows the owned boxes, previews what the chosen number of them holds, and opens them through the
 * server. The panel keeps the selected box, the picked reward and the wanted count, and Draw hands
 * them to the widgets. Lists report positions, which are turned into boxes and rewards through
 * boxIds_ and rewards_, so these must match what is on screen. Contents are calculated on the
 * device, except for boxes with a choice, whose rewards are fetched once and kept until the screen
 * closes.
 */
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
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

std::vector<int> OwnedBoxIds() {
    std::vector<int> ids;
    // Leaves out used-up boxes and ids without a box record, so the rest of the panel can
    // dereference GetBox for each listed id.
    for (const auto& [id, count] : GetBoxCounts())
        if (count > 0 && GetBox(id)) ids.push_back(id);
    std::ranges::sort(ids);
    return ids;
}

}  // namespace

void ItemsPanel::Bind(Binder& bind) {
    bind.Part("sheet/items/shelf", boxList_);
    bind.Part("sheet/items/blank/hint", hint_);
    bind.Part("sheet/items/detail", detail_);
    bind.Part("sheet/items/detail/heading/label", heading_);
    bind.Part("sheet/items/detail/rewards", rewardList_);
    bind.Part("sheet/items/detail/count", countPicker_);
    bind.Part("sheet/items/detail/buttons/use", openButton_);
    BindTap(bind, "Use", [this] { OpenSelected(); });
    boxList_->onSelect = [this](int n) {
        SelectBox(boxIds_.at(size_t(n)));
        screen_.Refresh();
    };
    rewardList_->onSelect = [this](int n) { TapReward(n); };
    // The next drawing passes this count back to the picker, so a choice survives redrawing.
    countPicker_->onChange = [this] {
        openCount_ = countPicker_->Count();
        screen_.Refresh();
    };
}

void ItemsPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenConsume, 1);
    boxIds_ = OwnedBoxIds();
    selectedId_ = None;
    boxList_->Show<GoodsItem>(int(boxIds_.size()), [this](GoodsItem& tile, int n) {
        const int boxId = boxIds_.at(size_t(n));
        tile.SetGoods(GoodsType::Box, boxId, GetBoxCount(boxId));
        tile.SetMarks({.badge = inventory.boxMarks.Has(boxId)});
    });
    // Starts empty, since no box is selected yet. DrawSelected fills rewards_ before it raises the
    // count, so each tile finds its reward.
    rewardList_->Show<GoodsItem>(0, [this](GoodsItem& tile, int n) { tile.SetData(rewards_.at(size_t(n))); });
}

void ItemsPanel::Leave() {
    inventory.boxMarks.Clear();
}

bool ItemsPanel::HasBadge() const {
    return inventory.boxMarks.HasAny();
}

// For a box with a choice, the number to open begins at 1, since the player may want another reward from the
// next one.
void ItemsPanel::SelectBox(int boxId) {
    const bool hasChoice = BagRules::HasChoice(*GetBox(boxId));
    selectedId_ = boxId;
    inventory.boxMarks.Remove(boxId);
    selectedReward_ = None;
    // INT_MAX stands for "all of them": with 7 boxes owned, the picker brings it down to 7.
    openCount_ = hasChoice ? 1 : INT_MAX;
    // Only answers with rewards are stored, so after a failed request the next tap on the box asks
    // again.
    if (hasChoice && !choices_.contains(boxId)) FetchChoices(boxId);
}

// Stores the answer under the box it was asked for, so it ends up in the right place even if the
// player has selected another box meanwhile. Until then, Rewards returns an empty list.
Routine ItemsPanel::FetchChoices(int boxId) {
    Request request(screen_);
    auto answer = co_await request.Send(Api::BoxChoices, nIdCnt{boxId});
    if (answer && !answer->items.empty()) choices_[boxId] = std::move(answer->items);
    screen_.Refresh();
}

void ItemsPanel::Draw() {
    DrawBoxList();
    hint_->object->SetActive(selectedId_ == None);
    detail_->object->SetActive(selectedId_ != None);
    if (selectedId_ != None) DrawSelected(*GetBox(selectedId_));
}

void ItemsPanel::DrawBoxList() {
    boxIds_ = OwnedBoxIds();
    const auto selected = std::ranges::find(boxIds_, selectedId_);
    // Once the last box of a kind is opened, its id is no longer listed and the selection ends.
    // This must happen before Draw chooses between the hint and the details.
    if (selected == boxIds_.end()) selectedId_ = None;
    boxList_->SetCount(int(boxIds_.size()));
    const int index = selectedId_ == None ? SelectableList::None : int(selected - boxIds_.begin());
    if (index != boxList_->Selected()) boxList_->Select(index);
}

void ItemsPanel::DrawSelected(const dBox& box) {
    const bool hasChoice = BagRules::HasChoice(box);
    const int owned = GetBoxCount(box.id);
    detail_->picture->SetGoods(GoodsType::Box, box.id, -1);
    detail_->Show(FormatString::GetGoodsName(GoodsType::Box, box.id), "×" + FormatString::TextInt(owned))
        .AddText(FormatString::GetGoodsDescription(GoodsType::Box, box.id));
    // Must come before Rewards, which asks the picker for the limited count and not openCount_.
    // For a box with a choice, the limit is the smaller of what is owned and MaxChoiceBoxes.
    countPicker_->Show({1, hasChoice ? std::min(owned, BagRules::MaxChoiceBoxes) : owned, openCount_});
    rewards_ = Rewards(box);
    rewardList_->SetCount(int(rewards_.size()));
    if (selectedReward_ != rewardList_->Selected()) rewardList_->Select(selectedReward_);
    if (selectedReward_ == None) {
        heading_->SetKey(hasChoice ? "bag_box_pick" : "bag_box_holds");
    } else {
        const nGoods& reward = rewards_.at(size_t(selectedReward_));
        heading_->SetText(FormatString::GetGoodsName(reward.propertyType, reward.propertyId));
    }
    openButton_->SetPrice();
    if (hasChoice && selectedReward_ == None) openButton_->SetLockReason(GetText("bag_box_pick_first"));
}

// Returns what the selected number of boxes contains. For a box with a choice, these are all rewards from
// which the player can choose.
std::vector<nGoods> ItemsPanel::Rewards(const dBox& box) const {
    if (!BagRules::HasChoice(box))
        return BagRules::Contents(box, countPicker_->Count(), GetArea(PlayData->clearStage).gold);
    std::vector<nGoods> goods;
    // The server lists the rewards of one box, so a reward of 5 shows as 15 for 3 boxes. The order
    // stays the same, which OpenSelected relies on.
    if (const auto known = choices_.find(box.id); known != choices_.end())
        for (const nBoxRew& reward : known->second)
            goods.emplace_back(reward.rewardType, reward.rewardId,
                               reward.rewardCount * countPicker_->Count());
    return goods;
}

void ItemsPanel::TapReward(int index) {
    const nGoods& reward = rewards_.at(size_t(index));
    // Only a box with a choice lets the player pick a reward. For the others, a tap explains the
    // item.
    if (BagRules::HasChoice(*GetBox(selectedId_)))
        selectedReward_ = index;
    else
        GoodsInfoPopup::Open(reward.propertyType, reward.propertyId);
    screen_.Refresh();
}

// The two endpoints take different bodies. Both have the box id in `sid` and the number in `cnt`,
// which is all that is needed here after the answer.
template <class Body>
Routine ItemsPanel::SendOpen(Endpoint<Body, nGoodsGet> endpoint, Body body) {
    Request request(screen_);
    // Boxes drop on the device, so they must be saved on the server first. If the save fails, the request
    // is sent anyway, since the server may already know of enough boxes.
    if (SaveService::IsServerBehind()) co_await SaveService::SaveNow(AfterSave::BagConsume);
    const auto answer = co_await request.Send(endpoint, body);
    // Without a usable answer, the boxes stay in the inventory.
    if (!answer || !answer->playCurrency) co_return;
    // Opened boxes are booked as a negative amount, so 3 of them add -3.
    AddGoodsWithoutLedger({{GoodsType::Box, body.sid, -body.cnt}});
    GoodsPopup::Open(answer->result);
    screen_.Refresh();
}

void ItemsPanel::OpenSelected() {
    // DrawSelected gives the button a lock reason while a choice is still open, so no picked
    // reward means a box without a choice here.
    if (selectedReward_ == None) {
        SendOpen(Api::OpenBox, nIdCnt{selectedId_, countPicker_->Count()});
        return;
    }
    // Reads from choices_ because the server wants the id of the reward entry, which the goods in
    // rewards_ don't carry.
    const nBoxRew& reward = choices_.at(selectedId_).at(size_t(selectedReward_));
    SendOpen(Api::OpenChoiceBox,
             nIdBuyCnt{.sid = selectedId_, .cnt = countPicker_->Count(), .cond = reward.id});
}
