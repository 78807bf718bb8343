#include "battle/hud/result_windows.h"

#include "assets/sounds.h"
#include "battle/hud/hud_parts.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "ui/goods/goods_item.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

namespace {

// Points above the screen's middle. A window leaves room for the hero and a word over his head.
constexpr float AboveHero = 182, BelowHero = -150;
constexpr float HighestFeet = -20;  // with a window above; the camera stops before the field's upper edge
constexpr Vec2 OfferUnderHero{0, -170}, OfferUnderWindow{88, -292};  // the latter between entries and skills

}  // namespace

ResultWindows::ResultWindows(const HudParts& parts, const Object& hero)
    : hero_(hero),
      reward_(parts.Find("rewardWindow")),
      awakening_(parts.Find("awakeningWindow")),
      offer_(parts.Find("nextLevelOffer")),
      shortcuts_(parts.Find("Defeat/window/bg/defeatShortcuts")),
      icons_(reward_->All<GoodsItem>()),
      confetti_(parts.Get<Particles>("rewardWindow/confetti")),
      awakeningNumber_(parts.Get<Label>("awakeningWindow/plate/number")) {}

void ResultWindows::ShowReward(const std::vector<nGoods>& goods) {
    for (size_t i = 0; i < icons_.size(); ++i) {
        const bool shown = i < goods.size() && goods[i].propertyCount.Sign() > 0;
        icons_[i]->object->SetActive(shown);
        if (shown) icons_[i]->SetData(goods[i]);
    }
    awakening_->SetActive(false);
    Open(reward_);
}

void ResultWindows::ShowAwakening(int number) {
    awakeningNumber_->SetText(std::to_string(number));
    Open(awakening_);
}

void ResultWindows::Open(Object* window) {
    due_ = heldBack_.Running() ? window : nullptr;
    if (due_) return;
    const float feet = Canvas::FromWorld(hero_.WorldPosition(), window->Parent()).y;
    const bool below = feet > HighestFeet;
    window->SetAnchored({0, below ? BelowHero : AboveHero});
    offer_->SetAnchored(below ? OfferUnderWindow : OfferUnderHero);
    HudParts::JumpIn(window, 0.6f);
    if (window == reward_) confetti_->Play();
    Sounds::PlayInterface(window == reward_ ? SoundName::GetGoods : SoundName::UnlockThing);
}

void ResultWindows::Step(float dt) {
    if (heldBack_.Step(dt) && due_) Open(due_);
}

void ResultWindows::Close() {
    due_ = nullptr;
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
