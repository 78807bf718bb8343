/*
 * Shows a time and a list of goods in a popup, with a sound. The contents are filled in before the
 * popup opens.
 */
#include "ui/popup_offline.h"

#include <algorithm>

#include "assets/sound_mgr.h"
#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods_item.h"
#include "ui/goods_row.h"

REGISTER_COMPONENT(PopupOffline)

namespace {
// In seconds. 90,000 seconds are shown as 86,400, while the goods are passed on unchanged.
constexpr int LongestShown = 24 * 60 * 60;
}

void PopupOffline::Bind(Binder& bind) {
    bind.Part("txtTime", txtTime);
    bind.Parts("wrapper", goods_);
    BindClose(bind);
}

void PopupOffline::OpenPopupOffline(int seconds, const std::vector<nGoods>& goods) {
    SoundMgr::PlaySfxUi(SoundName::GetGoods);
    txtTime->SetText(FormatString::TextTime(std::min(seconds, LongestShown)));
    ShowGoods(goods_, goods);
    Open();
}
