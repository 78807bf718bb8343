#include "modes/night/night_screen.h"

#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/modes/night_mode.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/stages.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "modes/night/card_table.h"
#include "modes/night/night_flight.h"
#include "modes/night/night_report.h"
#include "store/families/conditions.h"
#include "store/families/night.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(NightScreen)

using DataHandler::night;

namespace {

constexpr int OfPotion = 3, OfQuestion = 4;  // Added to the screen's code.

}  // namespace

void NightScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&operation_, &grades_});
    bind.On("Enter", [this](const HandlerValue&) { EnterWith(night.play.useTotalPreset, Skills::Kept); });
}

std::string NightScreen::Caption() const {
    return Text::Format(LocalizationText::GetText("all_tries_left"), night.play.joinCnt);
}

void NightScreen::Opened(const Opening& opening) {
    ChallengeScreen::Opened(opening);
    changes_.clear();
    changes_.push_back(Changes::Listen(Change::Currency, [this](int) { Refresh(); }));
    DataHandler::AddRecord(eCondition::OpenHordeNight, 1);
    music_.Begin(BGM::awakenStoneDg);
}

// If a night begins, the music continues until the hero has landed.
void NightScreen::Closed() {
    changes_.clear();
    music_.End();
    if (BattleManager::Type() == eBattleType::Stage) Sounds::PlayMusic(BGM::stage);
    ChallengeScreen::Closed();
}

int NightScreen::InnerView() const {
    const BrewingView& brewing = operation_.Brewing();
    return brewing.Asks() ? Row().code + OfQuestion : brewing.IsOpen() ? Row().code + OfPotion : 0;
}

void NightScreen::CloseInnerView() {
    if (operation_.Brewing().Asks()) return operation_.Brewing().StopAsking();
    ButtonSound::Play();
    operation_.Open(BrewingView::None);
}

Routine NightScreen::Fight(int loadout) {
    auto* flight = Screens::Find<NightFlight>();
    auto* table = Screens::Find<CardTable>();
    auto* report = Screens::Find<NightReport>();
    night.play.useTotalPreset = loadout;
    co_await flight->Darken();
    const auto run = BattleManager::Begin<NightMode>([table](eSelectionKinds cards) { table->Offer(cards); });
    Hold landing = run->HoldStart();
    ShowField();
    co_await flight->TakeOff();
    co_await table->Begin(*run);
    run->EnterMap(table->Map());
    co_await flight->FlyOut();
    const bool landed = co_await run->Ready();
    if (landed) co_await flight->LetDown();
    landing.Release();
    const BattleResult result = co_await run->Result();
    const int mapNumber = table->Map();
    table->Clear();
    if (result.Left()) co_return flight->Shut();
    co_await flight->PickUp();
    report->Show(result.kills, mapNumber);
    co_await report->Sent();
}
