/*
 * Lets the player pick one reward from a grid and, if a range is given, a count. Open clears the
 * old choice, sets up the count and the sizes, and shows the popup. A tap goes to Select, and
 * "yes" passes the index and the count to the caller.
 */
#include "ui/popups/item_select_popup.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"
#include "ui/goods/goods_grid.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(ItemSelectPopup)

namespace {

constexpr int MostColumns = 10;
constexpr float Frame = 190, CountHeight = 170, Highest = 680;

}  // namespace

void ItemSelectPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("rewards", view_);
    bind.Part("rewards/content", rewards_);
    bind.Part("count", count_);
}

void ItemSelectPopup::Open(RewardChoice choice, PopupText text) {
    auto* popup = PopupLayer::Find<ItemSelectPopup>();
    if (!popup) return;
    popup->rewards_->onTap = [popup](int reward) { Press([=] { popup->Select(reward); }); };
    popup->rewards_->Show(choice.rewards);
    // No reward has the index -1, so this removes the mark of the last use and disables "yes"
    // until a tap.
    popup->Select(-1);
    // Without a range the row is hidden but still set to 1, so `chosen` gets a count of 1.
    popup->count_->Offer(choice.count.value_or(CountRange{}));
    popup->Arrange(static_cast<int>(choice.rewards.size()), choice.count.has_value());
    if (choice.chosen)
        text.yes = [popup, chosen = choice.chosen] { chosen(popup->selected_, popup->count_->Count()); };
    popup->Show(std::move(text), UseDefaults);
}

// As many lines as the screen has room for are seen at once.
void ItemSelectPopup::Arrange(int rewards, bool counted) {
    auto& layout = *rewards_->object->Get<LayoutGroup>();
    layout.columns = std::clamp(rewards, 1, MostColumns);
    // Rounds up: 25 rewards in 10 columns need 3 lines.
    const auto lines = static_cast<float>((rewards + MostColumns - 1) / MostColumns);
    const float needed =
        lines * (layout.cell.y + layout.spacing.y) - layout.spacing.y + layout.top + layout.bottom;
    const float around = ::Frame + (counted ? CountHeight : 0);
    // With a count, 190 + 170 = 360 is taken and the grid gets at most 320; without one, 490.
    // Rewards beyond that are reached by scrolling.
    const float height = std::min(needed, Highest - around);
    count_->object->SetActive(counted);
    view_->object->SetSize({view_->object->Rectangle().size.x, height});
    view_->SetOffset({});
    SetHeight(around + height);
}

void ItemSelectPopup::Select(int reward) {
    selected_ = reward;
    rewards_->Select(reward);
    EnableYes(reward >= 0);
}
