#include "ui/popups/rank_reward_popup.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_row.h"

REGISTER_COMPONENT(RankRewardPopup)

void RankRewardPopup::Bind(Binder& bind) {
    bind.Part("RewardPopupEffcet", ptcRankRew);
    bind.Part("txtTitle", txtTitle);
    bind.Part("conbg/[1]", txtRankRewRank);
    bind.Parts("wrapper2", goodsRankRews);
    BindClose(bind);
}

void RankRewardPopup::OpenPopupRankRew(std::string title, int rank, const std::vector<nGoods>& goods) {
    txtTitle->SetText(std::move(title));
    txtRankRewRank->SetText(FormatString::StringFormat(LocalizationText::GetText("all_ranksimple"), rank));
    ShowGoods(goodsRankRews, goods);
    Open();
    ptcRankRew->Play();
}
