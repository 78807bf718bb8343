#include "ui/popups/goods_popup.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(GoodsPopup)

namespace {

constexpr int MostColumns = 9;
constexpr float MostLines = 2.6f;  // A line that is cut off shows that the player can scroll.
constexpr float Narrowest = 560, Sides = 70, Ends = 56;

Action Both(const Action& first, const Action& second) {
    if (!first || !second) return first ? first : second;
    return [first, second] {
        first();
        second();
    };
}

}  // namespace

void GoodsPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("goods", view_);
    bind.Part("goods/content", grid_);
    bind.Part("confetti", confetti_);
    bind.Part("shine", shine_);
}

void GoodsPopup::Open(const std::vector<nGoods>& goods, PopupText text, GoodsRules options) {
    auto* popup = PopupLayer::Find<GoodsPopup>();
    if (!popup) return;
    if (popup->IsOpen()) {
        if (popup->text_.yes) options.seconds = 0;  // The earlier action must still run.
        text.yes = Both(popup->text_.yes, text.yes);
    } else {
        popup->goods_.clear();
    }
    for (const nGoods& one : goods) popup->Add(one, options.awakened);
    popup->Arrange();
    popup->Show(std::move(text), {"all_rewardget", "all_ok"});
    popup->CloseAfter(options.seconds);
    popup->Celebrate();
}

void GoodsPopup::Add(const nGoods& goods, bool awakened) {
    grid_->Tile(goods_.size()).SetAwakened(awakened);
    goods_.push_back(goods);
}

// Shows the goods and fits the popup's size to them.
void GoodsPopup::Arrange() {
    grid_->Show(goods_);
    auto& layout = *grid_->object->Get<LayoutGroup>();
    const int count = std::max(1, int(goods_.size()));
    const int lines = (count + MostColumns - 1) / MostColumns;
    layout.columns = (count + lines - 1) / lines;
    const Vec2 step = layout.cell + layout.spacing;
    object->SetSize({std::max(Narrowest, float(layout.columns) * step.x + Sides),
                     std::min(float(lines), MostLines) * step.y + layout.top + Ends});
    shine_->object->SetScale(1 + 0.4f * float(std::min(lines, 3) - 1));
    view_->SetOffset({});
}

void GoodsPopup::Celebrate() {
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
    Delay(0.1, [this] {
        if (IsOpen()) shine_->Play();
    });
}
