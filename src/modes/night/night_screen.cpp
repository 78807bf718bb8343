/*
 * Runs the screen of Horde Night and, in Fight, the whole course of a night. Fight is one routine
 * that waits for each stage in turn: flight, first cards, map, battle and report. The flight, the
 * card table and the report are separate screens that it finds and directs. The rest handles the
 * music and the views for brewing that open inside this screen.
 */
#include "modes/night/night_screen.h"

#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/modes/night_mode.h"
#include "data/records/stages.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "modes/night/card_table_screen.h"
#include "modes/night/night_flight_screen.h"
#include "modes/night/night_report_screen.h"
#include "store/families/conditions.h"
#include "store/families/night.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(NightScreen)

using DataHandler::night;

namespace {

constexpr int PotionViewOffset = 3, QuestionViewOffset = 4;  // Added to the screen's code.

}  // namespace

void NightScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&operationPanel_, &gradesPanel_});
    // The loadout's skills aren't equipped, because the night has skills of its own.
    bind.On("Enter",
            [this](const HandlerValue&) { ChooseSetsAndFight(night.state.useTotalPreset, Skills::Kept); });
}

void NightScreen::Opened(const ScreenArguments& arguments) {
    ChallengeScreen::Opened(arguments);
    // Keeps a second opening from adding another listener for the same change.
    listeners_.clear();
    listeners_.push_back(Changes::Listen(Change::Currency, [this](int) { Refresh(); }));
    DataHandler::AddRecord(eCondition::OpenHordeNight, 1);
    music_.Begin(BGM::awakenStoneDg);  // Horde Night has no track of its own.
}

// If a night begins, the music continues until the helicopter is over the field.
void NightScreen::Closed() {
    listeners_.clear();
    music_.End();  // Doesn't stop the track.
    if (BattleManager::Type() == eBattleType::Stage) Sounds::PlayMusic(BGM::stage);
    ChallengeScreen::Closed();
}

// The question is checked first because the brewing view can be open at the same time. With a row
// code of 20, the question gives 24 and the potion 23; 0 means no inner view.
int NightScreen::InnerViewCode() const {
    const BrewingView& brewing = operationPanel_.Brewing();
    return brewing.IsQuestionOpen() ? Row().code + QuestionViewOffset
           : brewing.IsOpen()       ? Row().code + PotionViewOffset
                                    : 0;
}

// Closes one layer for each call: first the question, then the potion.
void NightScreen::CloseInnerView() {
    if (operationPanel_.Brewing().IsQuestionOpen()) return operationPanel_.Brewing().CloseQuestion();
    ButtonSound::Play();
    operationPanel_.OpenPotion(BrewingView::NoPotion);
}

Routine NightScreen::Fight(int loadout) {
    auto* flight = Screens::Find<NightFlightScreen>();
    auto* table = Screens::Find<CardTableScreen>();
    auto* report = Screens::Find<NightReportScreen>();
    night.state.useTotalPreset = loadout;
    co_await flight->FadeToBlack();
    const auto run =
        BattleManager::Begin<NightMode>([table](eSelectionKinds kind) { table->OfferCards(kind); });
    // Keeps the fight from starting while the player still chooses cards and flies in. It is
    // released further down even if the run didn't become ready.
    Hold startHold = run->HoldStart();
    CloseScreensOverField();
    co_await flight->FlyIntoSky();
    co_await table->ChooseFirstCards(*run);
    run->EnterMap(table->MapNumber());
    co_await flight->FlyOutOfSky();
    const bool isReady = co_await run->Ready();
    if (isReady) co_await flight->LowerHero();
    startHold.Release();
    const BattleResult result = co_await run->Result();
    // Read before EndNight, because the report needs the number after the table has finished with
    // the night.
    const int mapNumber = table->MapNumber();
    table->EndNight();
    // An abandoned night gets neither the pick-up nor a report.
    if (result.IsAbandoned()) co_return flight->ForceClose();
    co_await flight->PickUpHero();
    report->Show(result.kills, mapNumber);
    co_await report->Dismissed();
}
