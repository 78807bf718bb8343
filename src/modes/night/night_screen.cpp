#include "modes/night/night_screen.h"

#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/hero_actor.h"
#include "battle/modes/night_cards.h"
#include "battle/modes/night_mode.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/conditions.h"
#include "data/store/night.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "modes/night/card_table.h"
#include "modes/night/night_report.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(NightScreen)

using DataHandler::night;

namespace {

constexpr float RopeSeconds = 1.5f, RopeTop = 20;

}  // namespace

void NightScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&operation_, &grades_});
    bind.On("Enter", [this](const HandlerValue&) { Enter(night.play.useTotalPreset, Skills::Kept); });
}

std::string NightScreen::Caption() const {
    return FormatString::StringFormat(LocalizationText::GetText("all_trycnt"), night.play.joinCnt);
}

void NightScreen::Opened(const Opening& opening) {
    ChallengeScreen::Opened(opening);
    changes_.clear();
    changes_.push_back(Changes::Listen(Change::Currency, [this](int) { Refresh(); }));
    DataHandler::AddRecord(eCondition::OpenHordeNight, 1);
}

void NightScreen::Closed() {
    changes_.clear();
    ChallengeScreen::Closed();
}

// The cards are chosen over the empty field. Then the hero comes down to it on a rope.
Routine NightScreen::Fight(int fullSet) {
    night.play.useTotalPreset = fullSet;
    auto* table = Screens::Find<CardTable>();
    BattleRun<NightMode> run;
    run = BattleManager::Begin<NightMode>([&run, table](eSelectionKinds kind) {
        if (!table->OfferLevel(kind)) run->Resume();
    });
    NightCards cards(*run.operator->());
    Hold intro = run->HoldStart();
    ShowField();
    co_await table->Begin(cards);
    run->EnterMap(cards.Map());
    const bool ready = co_await run->Ready();
    if (ready) {
        Sounds::PlayLoop(SoundName::HelicopterIdle);
        HeroActor hero;
        hero.Play("rope", true);
        hero.Glide({0, RopeTop}, {0, 0}, RopeSeconds).With(Ease::OutCirc);
        co_await Seconds(RopeSeconds);
        Sounds::StopLoop();
    }
    intro.Release();
    const BattleResult result = co_await run->Result();
    table->End();
    if (result.Left()) co_return;
    auto* report = Screens::Find<NightReport>();
    report->Show(result.kills);
    co_await report->Sent();
}
