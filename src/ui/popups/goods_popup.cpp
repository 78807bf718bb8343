/*
 * Shows a list of goods in a grid, with confetti, a sound and a shine. Open fills the grid, fits
 * the popup to the number of goods, shows it and then starts the optional automatic close and the
 * effects.
 */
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

constexpr int MaxColumns = 8;
constexpr float MaxLines = 2.6f;  // A line that is cut off shows that the player can scroll.
constexpr float MinWidth = 560, HorizontalPadding = 70, BottomPadding = 56;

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
    // Written to each tile in use, also when it is false, so that no tile keeps the setting of an
    // earlier call.
    for (size_t i = 0; i < goods.size(); ++i) popup->grid_->Tile(i).SetShowsAwakening(options.showsAwakening);
    popup->grid_->Show(goods);
    popup->FitTo(int(goods.size()));
    popup->Show(std::move(text), {"all_rewardget", "all_ok"});
    popup->CloseAfter(options.closeAfterSeconds);
    popup->PlayEffects();
}

void GoodsPopup::FitTo(int count) {
    auto& layout = *grid_->object->Get<LayoutGroup>();
    // An empty list counts as one, as `lines` would otherwise be 0 and the next division would
    // fail.
    count = std::max(1, count);
    const int lines = (count + MaxColumns - 1) / MaxColumns;
    // Spreads the goods evenly instead of filling the first line: 9 goods need 2 lines and get 5
    // columns, so the lines hold 5 and 4, not 8 and 1.
    layout.columns = (count + lines - 1) / lines;
    const Vec2 step = layout.cellSize + layout.spacing;
    object->SetSize({std::max(MinWidth, float(layout.columns) * step.x + HorizontalPadding),
                     std::min(float(lines), MaxLines) * step.y + layout.top + BottomPadding});
    // The shine grows with the popup: 1 for one line, 1.4 for two and 1.8 for three or more.
    shine_->object->SetScale(1 + 0.4f * float(std::min(lines, 3) - 1));
    scrollView_->SetOffset({});
}

void GoodsPopup::PlayEffects() {
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
    Delay(0.1, [this] {
        // The player may have closed the popup during the delay.
        if (IsOpen()) shine_->Play();
    });
}
