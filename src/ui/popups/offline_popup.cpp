/*
 * Tells a returning player the rewarded time and the goods earned in it. Open fills the scene's
 * popup, plays a sound and shows it; without such a popup, it does nothing.
 */
#include "ui/popups/offline_popup.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "ui/goods/goods_grid.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(OfflinePopup)

void OfflinePopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("time", time_);
    bind.Part("goods", goods_);
}

void OfflinePopup::Open(int64_t secondsAway, const std::vector<nGoods>& goods) {
    auto* popup = PopupLayer::Find<OfflinePopup>();
    if (!popup) return;
    // The time shown stops at the limit: with a limit of 3600, an absence of 5000 seconds is shown
    // as 3600. The goods are shown as passed.
    const int64_t rewardedSeconds = std::min<int64_t>(secondsAway, DataHandler::Const->offlineTimeMax);
    Sounds::PlayInterface(SoundName::GetGoods);
    popup->time_->SetText(FormatString::TextTime(int(rewardedSeconds)));
    popup->goods_->Show(goods);
    popup->Show();
}
