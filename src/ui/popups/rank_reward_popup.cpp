/*
 * Shows the player's rank, the rewards for it and confetti. Open fills the label and the grid of
 * the scene's popup, shows it with the given title and then starts the particles. Without such a
 * popup, nothing happens.
 */
#include "ui/popups/rank_reward_popup.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_grid.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(RankRewardPopup)

void RankRewardPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("confetti", confetti_);
    bind.Part("result/rank", rank_);
    bind.Part("goods", goods_);
}

void RankRewardPopup::Open(std::string title, int rank, const std::vector<nGoods>& goods) {
    auto* popup = PopupLayer::Find<RankRewardPopup>();
    if (!popup) return;
    // The rank is inserted into the localized text, so each language can place the number where it
    // needs it.
    popup->rank_->SetText(Text::Format(LocalizationText::GetText("all_ranksimple"), rank));
    popup->goods_->Show(goods);
    popup->Show({.title = std::move(title)}, {.yes = "all_ok"});
    popup->confetti_->Play();
}
