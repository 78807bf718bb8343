#include "battle/hud/result_windows.h"

#include "assets/sounds.h"
#include "battle/hud/hud_parts.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/graphics.h"
#include "ui/goods/goods_item.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

ResultWindows::ResultWindows(const HudParts& parts)
    : reward_(parts.Find("stageSuccessWindow")),
      awakening_(parts.Find("awakenSuccessWindow")),
      offer_(parts.Find("nextLevelOffer")),
      shortcuts_(parts.Find("GroupButtonFailed")),
      icons_(reward_->All<GoodsItem>()),
      confetti_(parts.Get<Particles>("stageSuccessWindow/confetti")),
      awakeningNumber_(parts.Get<Label>("awakenSuccessWindow/plate/awakenNumber")) {}

void ResultWindows::ShowReward(const std::vector<nGoods>& goods) {
    for (size_t i = 0; i < icons_.size(); ++i) {
        const bool shown = i < goods.size() && goods[i].propertyCount.Sign() > 0;
        icons_[i]->object->SetActive(shown);
        if (shown) icons_[i]->SetData(goods[i]);
    }
    HudParts::JumpIn(reward_, 0.6f);
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
}

void ResultWindows::ShowAwakening(int number) {
    awakeningNumber_->SetText(std::to_string(number));
    HudParts::JumpIn(awakening_, 0.6f);
    Sounds::PlayInterface(SoundName::UnlockThing);
}

void ResultWindows::Close() {
    reward_->SetActive(false);
    awakening_->SetActive(false);
}

void ResultWindows::OpenDefeat() {
    Screens::Open("Defeat");
    bool leads = false;
    for (ScreenButton* shortcut : shortcuts_->All<ScreenButton>()) {
        shortcut->Refresh();
        leads |= shortcut->object->ActiveSelf();
    }
    shortcuts_->SetActive(leads);
}

void ResultWindows::CloseDefeat() {
    Screens::Shut("Defeat");
}

void ResultWindows::OfferNext(std::function<void(bool)> answered) {
    answered_ = std::move(answered);
    HudParts::JumpIn(offer_, 0.6f);
}

void ResultWindows::AnswerOffer(bool next) {
    offer_->SetActive(false);
    if (answered_) std::exchange(answered_, {})(next);
}
