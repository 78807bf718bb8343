/*
 * Lets the player brew one potion, start it over, or equip it when it is finished. The path being
 * brewed and the equipped one both live in the store; the view itself remembers only which potion
 * is open. A request's answer is therefore stored first, and then the screen is refreshed to show
 * it. One button serves two purposes: it brews while the path can grow, and afterwards opens the
 * question. The routines give up if the screen is busy, so that two requests don't overlap.
 */
#include "modes/night/brewing_view.h"

#include "assets/sounds.h"
#include "core/localization_text.h"
#include "data/records/answers/night_survival.h"
#include "data/records/api.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "modes/night/brewed_potion.h"
#include "modes/night/potion_board.h"
#include "modes/night/potion_card.h"
#include "session/net/request.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_button.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Either part may be absent from an answer. What is absent stays as it is in the store.
void StoreAnswer(const HordeNightPotionReturn& answer) {
    if (answer.playHordeNight) SetHordeNightState(*answer.playHordeNight);
    if (answer.playHordeNightPotion) SetPotionState(*answer.playHordeNightPotion);
}

}  // namespace

void BrewingView::Bind(Binder& bind) {
    const std::string brewing = "sheet/operation/brewing", detail = brewing + "/detail/",
                      window = "question/window/";
    bind.Part(brewing, view_);
    bind.Part(brewing + "/board", board_);
    bind.Part(detail + "picture/flask", flask_);
    bind.Part(detail + "nameText", name_);
    bind.Part(detail + "steps", remainingSteps_);
    bind.Part(detail + "about", description_);
    bind.Part(detail + "used", equippedCard_);
    bind.Part(detail + "new", brewedCard_);
    bind.Part(detail + "buttons/startOver", startOver_);
    bind.Part(detail + "buttons/brew", brew_);
    bind.Part("question", question_);
    // The question has its own pair of cards, which show the same two potions as the detail pane.
    bind.Part(window + "used", questionEquippedCard_);
    bind.Part(window + "new", questionBrewedCard_);
    bind.Part(window + "warning", warning_);
    bind.On("Brew", [this](const HandlerValue&) { BrewOrOpenQuestion(); });
    bind.On("StartOver", [this](const HandlerValue&) { ConfirmStartOver(); });
    bind.On("UsePotion", [this](const HandlerValue&) { EquipPotion(); });
    // Keeping the potion sends nothing, so the finished one stays on the board and can still be
    // used later.
    bind.On("KeepPotion", [this](const HandlerValue&) { screen_.Back(); });
}

void BrewingView::Open(int potionIndex) {
    potionIndex_ = potionIndex;
    view_->SetActive(true);
}

// Resetting the index is also the sign by which a waiting Brew notices that the view was closed.
// The question isn't inside the view's object, so it has to be hidden separately.
void BrewingView::Close() {
    potionIndex_ = NoPotion;
    view_->SetActive(false);
    question_->SetActive(false);
}

// Needs an open view, because NoPotion is not the index of a path. The question's cards are filled
// even while it is hidden, so that OpenQuestion only has to show it.
void BrewingView::Draw() {
    const PotionPath& path = BrewedPotion::BrewingPath(potionIndex_);
    board_->Show(potionIndex_, path);
    flask_->SetSprite("night/flask" + std::to_string(potionIndex_ + 1));
    name_->SetText(BrewedPotion::Name(potionIndex_));
    remainingSteps_->SetText(
        Text::Format(GetText("all_labeled"), GetText("HordeNight_Chance"), GetRemainingPotionSteps(path)));
    description_->SetText(GetText("HordeNight_potion_desc" + std::to_string(potionIndex_ + 1)));
    for (PotionCard* card : {equippedCard_, questionEquippedCard_})
        card->Show(potionIndex_, BrewedPotion::EquippedPath(potionIndex_));
    for (PotionCard* card : {brewedCard_, questionBrewedCard_}) card->Show(potionIndex_, path);
    DrawButtons();
}

void BrewingView::DrawButtons() {
    // The first step always leads to the center, so a potion counts as begun after the second.
    constexpr int minSteps = 2;
    const PotionPath& path = BrewedPotion::BrewingPath(potionIndex_);
    startOver_->SetPrice({GoodsType::NightCoin, 0, Const->HordeNightPotionReset});
    if (BrewedPotion::StepsTaken(path) < minSteps) startOver_->SetLockReason(GetText("HordeNight_notbegun"));
    // Decides both the verb and the price: brewing a step costs coins, while using the finished
    // potion has no price.
    const bool canGrow = CanPotionGrow(path);
    brew_->SetVerb(canGrow ? "HordeNight_brew" : "all_use");
    if (canGrow)
        brew_->SetPrice({GoodsType::NightCoin, 0, Const->HordeNightPotionEnhance});
    else
        brew_->SetPrice();
}

void BrewingView::BrewOrOpenQuestion() {
    if (CanPotionGrow(BrewedPotion::BrewingPath(potionIndex_)))
        Brew();
    else
        OpenQuestion();
}

// The client chooses the next cell at random. The server only checks that it is a free neighbor. SaveType
// stands for the potions that are being brewed.
Routine BrewingView::Brew() {
    if (screen_.IsBusy()) co_return;
    // The number of steps taken is also the index of the step to fill: after steps 0 and 1 it is
    // 2.
    const int step = BrewedPotion::StepsTaken(BrewedPotion::BrewingPath(potionIndex_));
    Request request(screen_);
    // The potion's number in the request counts from 1, so index 0 is sent as 1.
    const auto answer = co_await request.Send(
        Api::BrewPotion,
        {.sid = potionIndex_ + 1, .cnt = step, .cell = FindNearCell(Const->SaveType, potionIndex_, step)});
    if (!answer) co_return;
    StoreAnswer(*answer);
    // The player may have closed the view while the request was under way. The step is stored all
    // the same, but there is no board left to play the hop on.
    if (!IsOpen()) co_return;
    Sounds::PlayInterface(SoundName::PotionEnhance);
    screen_.Refresh();
    board_->PlayHop();
    co_await RealSeconds(PotionBoard::HopSeconds);  // Until then `request` keeps the screen busy.
}

void BrewingView::ConfirmStartOver() {
    if (screen_.IsBusy()) return;
    ButtonSound::Play();
    // An unfinished potion has no effect to lose, so it is emptied without a question. A finished
    // one needs the player's consent.
    if (CanPotionGrow(BrewedPotion::BrewingPath(potionIndex_))) {
        StartOver();
        return;
    }
    QuestionPopup::Open(
        {.message = GetText("HordeNight_pour"), .yes = [this] { StartOver(); }, .isDestructive = true});
}

Routine BrewingView::StartOver() {
    // Checked again, because the consent in the popup comes later than the check in
    // ConfirmStartOver.
    if (screen_.IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EmptyPotion, {.sid = potionIndex_ + 1});
    if (!answer) co_return;
    StoreAnswer(*answer);
    screen_.Refresh();
}

bool BrewingView::IsQuestionOpen() const {
    return question_->IsActiveSelf();
}

void BrewingView::CloseQuestion() {
    ButtonSound::Play();
    question_->SetActive(false);
}

void BrewingView::OpenQuestion() {
    if (screen_.IsBusy()) return;
    ButtonSound::Play();
    // Warns only if the equipped potion is finished, because an unfinished one has no effect that
    // the new potion could displace.
    warning_->SetActive(!CanPotionGrow(BrewedPotion::EquippedPath(potionIndex_)));
    question_->SetActive(true);
    ScreenButton::RefreshAll();
}

Routine BrewingView::EquipPotion() {
    if (screen_.IsBusy()) co_return;
    ButtonSound::Play();
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UsePotion, {.sid = potionIndex_ + 1});
    if (!answer) co_return;
    // This answer brings a list of sets, and each of them is stored.
    for (const cHordeNightEnhance& set : answer->playHordeNightPotion) SetPotionState(set);
    // Closed before the refresh, so that the screen is drawn with no potion open. This hides the
    // question as well.
    Close();
    screen_.Refresh();
    Toast::OpenByKey("HordeNight_equip");
}
