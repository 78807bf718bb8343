#include "battle/hud/result_windows.h"

#include "assets/assets.h"
#include "assets/sounds.h"
#include "battle/hud/hud_parts.h"
#include "battle/modes/battle_result.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "engine/base/text.h"
#include "engine/draw/particles.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "store/families/goods.h"
#include "store/families/quests.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/primary_button.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

namespace {

// The height at which a window opens, in points above the screen's middle. There it covers neither the hero
// nor his speech bubble.
constexpr float AboveHero = 182, BelowHero = -150;
// The space for the mission's note between a window below the hero and the offer.
constexpr float NoteHeight = 44;
// The highest position of the hero's feet at which a window fits above him. Near the field's upper edge he is
// higher, because the camera stops there, and the window opens below him.
constexpr float MaxFeetY = -20;
constexpr float MinFeetY = -122;  // The hero's lowest position with the offer below him.
constexpr Vec2 OfferUnderHero{0, -170}, OfferOverHero{0, 54};
constexpr Vec2 OfferUnderWindow{88, -292};  // Between the buttons at the lower left and the skills.
// Relative to the offer's upper edge.
constexpr Vec2 NoteOverOffer{0, 4}, NoteUnderOffer{0, -140}, NoteUnderHero{0, -362};
// Seconds during which the offer ignores taps, because the finger that steers the hero may be where it opens.
constexpr float OfferInputDelay = 0.4f;

}  // namespace

ResultWindows::ResultWindows(const HudParts& parts, const Object& hero)
    : hero_(hero),
      reward_(parts.Find("rewardWindow")),
      awakening_(parts.Find("awakeningWindow")),
      offer_(parts.Find("nextLevelOffer")),
      offerGroup_(parts.Get<Group>("nextLevelOffer")),
      shortcuts_(parts.Find("Defeat/window/bg/defeatShortcuts")),
      missionDoneNote_(parts.Find("nextLevelOffer/stepDone")),
      leaveButton_(parts.Get<Button>("nextLevelOffer/leave")),
      nextButton_(parts.Get<CostButton>("nextLevelOffer/next")),
      icons_(reward_->GetAll<GoodsItem>()),
      confetti_(parts.Get<Particles>("rewardWindow/confetti")),
      awakeningLevel_(parts.Get<Label>("awakeningWindow/plate/number")),
      advice_(parts.Get<Label>("Defeat/window/bg/advice")) {}

void ResultWindows::ShowReward(const std::vector<nGoods>& goods) {
    for (size_t i = 0; i < icons_.size(); ++i) {
        const bool shown = i < goods.size() && goods[i].propertyCount.Sign() > 0;
        icons_[i]->object->SetActive(shown);
        if (shown) icons_[i]->SetData(goods[i]);
    }
    awakening_->SetActive(false);
    Open(reward_);
}

void ResultWindows::ShowAwakening(int level) {
    awakeningLevel_->SetText(std::to_string(level));
    Open(awakening_);
}

void ResultWindows::Open(Object* window) {
    if (delay_.IsRunning()) return delayedWindows_.push_back(window);
    HudParts::PopIn(window, 0.6f);
    Arrange();
    if (window == offer_) {
        offerGroup_->touchable = false;
        return offerInputDelay_.Start(OfferInputDelay);
    }
    if (window == reward_) confetti_->Play();
    Sounds::PlayInterface(window == reward_ ? SoundName::GetGoods : SoundName::UnlockThing);
}

void ResultWindows::Arrange() {
    const float feet = Canvas::FromWorld(hero_.WorldPosition(), reward_->Parent()).y;
    const bool windowLow = feet > MaxFeetY, heroLow = feet < MinFeetY;
    const float height = !windowLow ? AboveHero : BelowHero + (missionDoneNote_->IsActive() ? NoteHeight : 0);
    for (Object* window : {reward_, awakening_}) window->SetAnchoredPosition({0, height});
    offer_->SetAnchoredPosition(windowLow ? OfferUnderWindow : heroLow ? OfferOverHero : OfferUnderHero);
    missionDoneNote_->SetAnchoredPosition(windowLow ? NoteOverOffer
                                          : heroLow ? NoteUnderHero
                                                    : NoteUnderOffer);
}

void ResultWindows::Step(float dt) {
    if (offerInputDelay_.Step(dt)) offerGroup_->touchable = true;
    if (!delay_.Step(dt)) return;
    for (Object* window : std::exchange(delayedWindows_, {})) Open(window);
}

void ResultWindows::Close() {
    delayedWindows_.clear();
    reward_->SetActive(false);
    awakening_->SetActive(false);
}

void ResultWindows::OpenDefeat(bool timeUp) {
    advice_->SetKey(DefeatAdviceKey(timeUp));
    Screens::Open("Defeat");
    defeatOpen_ = Screens::IsOpen("Defeat");
    bool hasShortcuts = false;
    for (ScreenButton* shortcut : shortcuts_->GetAll<ScreenButton>()) {
        shortcut->Refresh();
        hasShortcuts |= shortcut->object->IsActiveSelf();
    }
    shortcuts_->SetActive(hasShortcuts);
}

void ResultWindows::CloseDefeat() {
    defeatOpen_ = false;
    Screens::ForceClose("Defeat");
}

bool ResultWindows::ConsumeDismissal() {
    const bool dismissed = defeatOpen_ && !Screens::IsOpen("Defeat");
    if (dismissed) defeatOpen_ = false;
    return dismissed;
}

void ResultWindows::OfferNext(const nGoods& ticket, bool tooHard, std::function<void(bool)> onAnswer) {
    onAnswer_ = std::move(onAnswer);
    const BigInt remainingTickets = DataHandler::GetGoodsCount(ticket.propertyType, ticket.propertyId);
    nextButton_->SetPrice(
        Assets::GetIcon(ticket.propertyType, ticket.propertyId),
        Text::Format(LocalizationText::GetText("all_noted"), ticket.propertyCount.ToString(),
                     Text::Format(LocalizationText::GetText("all_tries_left"), remainingTickets.ToString())));
    const bool missionDone = DataHandler::CheckMission();
    missionDoneNote_->SetActive(missionDone);
    const bool shouldLeave = tooHard || missionDone;
    SetPrimary(*nextButton_->button, !shouldLeave);
    SetPrimary(*leaveButton_, shouldLeave);
    Open(offer_);
}

void ResultWindows::AnswerOffer(bool next) {
    std::erase(delayedWindows_, offer_);
    offer_->SetActive(false);
    const auto onAnswer = std::exchange(onAnswer_, {});
    if (onAnswer) onAnswer(next);
}
