/*
 * Fills and opens the two windows from parts that are looked up once in the constructor.
 * ShowReward hides the awakening, while ShowAwakening leaves the reward as it is, so the awakening
 * can follow the reward without closing it.
 */
#include "battle/hud/result_windows.h"

#include "assets/sounds.h"
#include "battle/hud/hud_parts.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/graphics.h"
#include "ui/goods/goods_item.h"

ResultWindows::ResultWindows(const HudParts& parts)
    : reward_(parts.Find("rewardWindow")),
      awakening_(parts.Find("awakeningWindow")),
      icons_(reward_->GetAll<GoodsItem>()),
      confetti_(parts.Get<Particles>("rewardWindow/confetti")),
      awakeningLevel_(parts.Get<Label>("awakeningWindow/plate/number")) {}

void ResultWindows::ShowReward(const std::vector<nGoods>& goods) {
    for (size_t i = 0; i < icons_.size(); ++i) {
        // Goods and icons are matched by index. Counts of 5, 0 and 2 show the first and third
        // icons and hide the second, along with all icons past the end of the list.
        const bool shown = i < goods.size() && goods[i].propertyCount.Sign() > 0;
        icons_[i]->object->SetActive(shown);
        if (shown) icons_[i]->SetData(goods[i]);
    }
    awakening_->SetActive(false);
    HudParts::PopIn(reward_);
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
}

void ResultWindows::ShowAwakening(int level) {
    awakeningLevel_->SetText(std::to_string(level));
    HudParts::PopIn(awakening_);
    Sounds::PlayInterface(SoundName::UnlockThing);
}

void ResultWindows::Close() {
    reward_->SetActive(false);
    awakening_->SetActive(false);
}
