#include "ui/popups/goods_popup.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(GoodsPopup)

namespace {

constexpr int MaxColumns = 9;
constexpr float MaxLines = 2.6f;  // A line that is cut off shows that the player can scroll.
constexpr float MinWidth = 560, HorizontalPadding = 70, BottomPadding = 56;

Action CombineActions(const Action& first, const Action& second) {
    if (!first || !second) return first ? first : second;
    return [first, second] {
        first();
        second();
    };
}

}  // namespace

void GoodsPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("goods", scrollView_);
    bind.Part("goods/content", grid_);
    bind.Part("confetti", confetti_);
    bind.Part("shine", shine_);
}

void GoodsPopup::Open(const std::vector<nGoods>& goods, PopupText text, GoodsPopupOptions options) {
    auto* popup = PopupLayer::Find<GoodsPopup>();
    if (!popup) return;
    if (popup->IsOpen()) {
        if (popup->text_.yes) options.closeAfterSeconds = 0;  // A popup that closes by itself runs no action.
        text.yes = CombineActions(popup->text_.yes, text.yes);
    } else {
        popup->goods_.clear();
    }
    for (const nGoods& one : goods) popup->Add(one, options.showsAwakening);
    popup->FitToGoods();
    popup->Show(std::move(text), {"all_rewardget", "all_ok"});
    popup->CloseAfter(options.closeAfterSeconds);
    popup->PlayEffects();
}

void GoodsPopup::Add(const nGoods& goods, bool showsAwakening) {
    grid_->Tile(goods_.size()).SetShowsAwakening(showsAwakening);
    goods_.push_back(goods);
}

// Shows the goods and fits the popup's size to them.
void GoodsPopup::FitToGoods() {
    grid_->Show(goods_);
    auto& layout = *grid_->object->Get<LayoutGroup>();
    const int count = std::max(1, int(goods_.size()));
    const int lines = (count + MaxColumns - 1) / MaxColumns;
    layout.columns = (count + lines - 1) / lines;
    const Vec2 step = layout.cellSize + layout.spacing;
    object->SetSize({std::max(MinWidth, float(layout.columns) * step.x + HorizontalPadding),
                     std::min(float(lines), MaxLines) * step.y + layout.top + BottomPadding});
    shine_->object->SetScale(1 + 0.4f * float(std::min(lines, 3) - 1));
    scrollView_->SetOffset({});
}

void GoodsPopup::PlayEffects() {
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
    Delay(0.1, [this] {
        if (IsOpen()) shine_->Play();
    });
}
