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
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/return_key.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_button.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

void Keep(const HordeNightPotionReturn& answer) {
    if (answer.playHordeNight) SetPlayHordeNight(*answer.playHordeNight);
    if (answer.playHordeNightPotion) SetPlayPotion(*answer.playHordeNightPotion);
}

}  // namespace

void BrewingView::Bind(Binder& bind) {
    const std::string brewing = "sheet/operation/brewing", detail = brewing + "/detail/",
                      window = "question/window/";
    bind.Part(brewing, view_);
    bind.Part(brewing + "/board", board_);
    bind.Part(detail + "picture/flask", flask_);
    bind.Part(detail + "nameText", name_);
    bind.Part(detail + "steps", steps_);
    bind.Parts(detail + "counted", counted_);
    bind.Part(detail + "about", about_);
    bind.Part(detail + "used", used_);
    bind.Part(detail + "new", new_);
    bind.Part(detail + "hint", hint_);
    bind.Part(detail + "buttons/startOver", startOver_);
    bind.Part(detail + "buttons/brew", brew_);
    bind.Part("question", question_);
    bind.Part(window + "used", askedUsed_);
    bind.Part(window + "new", askedNew_);
    bind.Part(window + "warning", warning_);
    bind.Part(window + "yes", yes_);
    bind.On("Brew", [this](const HandlerValue&) { Do(); });
    bind.On("StartOver", [this](const HandlerValue&) { AskToStartOver(); });
    bind.On("UsePotion", [this](const HandlerValue&) { Use(); });
    bind.On("KeepPotion", [this](const HandlerValue&) { screen_.Back(); });
}

bool BrewingView::IsBetter(int potionIndex) {
    const auto quality = [potionIndex](const PotionPath& path) {
        const BrewedPotion brewed = BrewedPotion::Of(potionIndex, path);
        return std::pair(brewed.level, brewed.best);
    };
    return quality(BrewedPotion::Growing(potionIndex)) > quality(BrewedPotion::InUse(potionIndex));
}

bool BrewingView::Waits(int potionIndex) {
    const PotionPath &used = BrewedPotion::InUse(potionIndex), &brewed = BrewedPotion::Growing(potionIndex);
    if (!CanPotionGrow(brewed)) return IsBetter(potionIndex);
    return CanPotionGrow(used) && GetGoodsCount(GoodsType::NightCoin, 0) >= Const->HordeNightPotionEnhance;
}

void BrewingView::Open(int potionIndex) {
    potion_ = potionIndex;
    view_->SetActive(true);
}

void BrewingView::Close() {
    potion_ = None;
    view_->SetActive(false);
    question_->SetActive(false);
}

void BrewingView::Draw() {
    const PotionPath& path = BrewedPotion::Growing(potion_);
    const int stepsTaken = BrewedPotion::StepsOf(path), remaining = GetPotionStepsLeft(path);
    board_->Show(potion_, path);
    flask_->SetSprite("night/flask" + std::to_string(potion_ + 1));
    name_->SetText(BrewedPotion::Name(potion_));
    steps_->SetText(Text::Format(GetText("all_labeled"), GetText("HordeNight_Chance"), remaining));
    for (int n = 0; Image * hexagon : counted_) {
        hexagon->object->SetActive(n < int(path.size()));
        hexagon->SetSprite(n++ < stepsTaken ? "night/step" : "night/hex0");
    }
    about_->SetText(GetText("HordeNight_potion_desc" + std::to_string(potion_ + 1)));
    for (PotionCard* card : {used_, askedUsed_}) card->Show(potion_, BrewedPotion::InUse(potion_));
    for (PotionCard* card : {new_, askedNew_}) card->Show(potion_, path);
    hint_->object->SetActive(remaining > 0);
    DrawButtons();
}

void BrewingView::DrawButtons() {
    constexpr int minSteps = 2;  // The first step always leads to the center.
    const PotionPath& path = BrewedPotion::Growing(potion_);
    startOver_->Offer({GoodsType::NightCoin, 0, Const->HordeNightPotionReset});
    if (BrewedPotion::StepsOf(path) < minSteps) startOver_->Refuse(GetText("HordeNight_notbegun"));
    const bool grows = CanPotionGrow(path);
    const bool isBest = BrewedPotion::StepsOf(path) < minSteps &&
                        BrewedPotion::Of(potion_, BrewedPotion::InUse(potion_)).best;
    brew_->SetVerb(isBest ? "all_max" : grows ? "HordeNight_brew" : "all_use");
    if (grows && !isBest)
        brew_->Offer({GoodsType::NightCoin, 0, Const->HordeNightPotionEnhance});
    else
        brew_->Offer();
    if (isBest) brew_->Refuse(GetText("error_maxlv"));
    const bool advised = grows || IsBetter(potion_);
    for (Button* button : {brew_->button, yes_}) ShowAsMain(*button, advised);
    yes_->object->Get<ReturnKey>()->SetEnabled(advised);
}

void BrewingView::Do() {
    if (CanPotionGrow(BrewedPotion::Growing(potion_)))
        Brew();
    else
        Ask();
}

// The client chooses the next cell at random. The server only checks that it is a free neighbor.
Routine BrewingView::Brew() {
    if (screen_.Busy()) co_return;
    const int step = BrewedPotion::StepsOf(BrewedPotion::Growing(potion_));
    Request request(screen_);
    const auto answer = co_await request.Send(
        Api::BrewPotion,
        {.sid = potion_ + 1, .cnt = step, .cell = FindNearCell(Const->SaveType, potion_, step)});
    if (!answer) co_return;
    Keep(*answer);
    if (!IsOpen()) co_return;
    Sounds::PlayInterface(SoundName::PotionEnhance);
    screen_.Refresh();
    board_->Arrive();
    co_await RealSeconds(PotionBoard::HopSeconds);
}

void BrewingView::AskToStartOver() {
    if (screen_.Busy()) return;
    ButtonSound::Play();
    if (CanPotionGrow(BrewedPotion::Growing(potion_))) {
        StartOver();
        return;
    }
    QuestionPopup::Open(
        {.message = GetText("HordeNight_pour"), .yes = [this] { StartOver(); }, .destroys = true});
}

Routine BrewingView::StartOver() {
    if (screen_.Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EmptyPotion, {.sid = potion_ + 1});
    if (!answer) co_return;
    Keep(*answer);
    screen_.Refresh();
}

bool BrewingView::Asks() const {
    return question_->ActiveSelf();
}

void BrewingView::StopAsking() {
    ButtonSound::Play();
    question_->SetActive(false);
}

void BrewingView::Ask() {
    if (screen_.Busy()) return;
    ButtonSound::Play();
    warning_->SetActive(!CanPotionGrow(BrewedPotion::InUse(potion_)));
    question_->SetActive(true);
    ScreenButton::RefreshAll();
}

Routine BrewingView::Use() {
    if (screen_.Busy()) co_return;
    ButtonSound::Play();
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UsePotion, {.sid = potion_ + 1});
    if (!answer) co_return;
    for (const cHordeNightEnhance& set : answer->playHordeNightPotion) SetPlayPotion(set);
    Close();
    screen_.Refresh();
    Toast::Say("HordeNight_equip");
}
