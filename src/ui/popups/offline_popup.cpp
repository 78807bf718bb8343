#include "ui/popups/offline_popup.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_row.h"

REGISTER_COMPONENT(OfflinePopup)

namespace {
constexpr int LongestShown = 24 * 60 * 60;
}

void OfflinePopup::Bind(Binder& bind) {
    bind.Part("txtTime", txtTime);
    bind.Parts("wrapper", goods_);
    BindClose(bind);
}

void OfflinePopup::OpenPopupOffline(int seconds, const std::vector<nGoods>& goods) {
    Sounds::PlayInterface(SoundName::GetGoods);
    txtTime->SetText(FormatString::TextTime(std::min(seconds, LongestShown)));
    ShowGoods(goods_, goods);
    Open();
}
