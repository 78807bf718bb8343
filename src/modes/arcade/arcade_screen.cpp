/*
 * Runs the arcade from loading its season to showing the result of a run. Fetch asks the server
 * for the season, puts the answer into the store and redraws. Two times guard the loaded data:
 * staleAt_ tells FetchIfStale when to load again, and seasonChangesAt_ tells until when a run may
 * start. Fight plays the battle, reports it, stores the new state, reopens the screen and lays the
 * result over it as an inner view.
 */
#include "modes/arcade/arcade_screen.h"

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/modes/arcade_mode.h"
#include "core/format_string.h"
#include "core/time_utils.h"
#include "data/records/answers/arcade.h"
#include "data/records/api.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/arcade/arcade_ranking.h"
#include "session/net/request.h"
#include "store/derived/arcade_score.h"
#include "store/families/arcade.h"
#include "store/families/conditions.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/season_plate.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ArcadeScreen)

using DataHandler::arcade;

namespace {

constexpr float CountSeconds = 0.8f, NewRecordSeconds = 0.35f;

}  // namespace

void ArcadeScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&seasonPanel_, &lastSeasonPanel_});
    bind.Part("result", result_);
    bind.Part("result/score/value", score_);
    bind.Part("result/best/value", bestScore_);
    bind.Part("result/record", newRecord_);
    bind.Part("result/confetti", confetti_);
    bind.On("CloseResult", [this](const HandlerValue&) { Back(); });
    bind.Part("stage/foot/pass", passButton_);
    // The plate is needed here just to receive the callback, so it has no field. StaleAt is never
    // later than the next change it knows of, so the loaded data counts as stale once that change
    // has come.
    SeasonPlate* season = nullptr;
    bind.Part("stage/season", season);
    if (season) season->onChange = [this] { FetchIfStale(); };
    // Both open above the arcade, which stays open.
    bind.On("OpenShop", [](const HandlerValue&) { Screens::Open("Shop", {.jump = eMoveType::ShopArcade}); });
    bind.On("OpenPass", [](const HandlerValue&) { Screens::Open("Pass", {.jump = eMoveType::Arcade}); });
    // Fetch does not go on to the choice of equipment, so after loading the player has to press
    // the button again.
    bind.On("Enter", [this](const HandlerValue&) {
        // Loads the season first if it has changed, or if it could not be loaded before.
        if (TimeUtils::Now() >= seasonChangesAt_)
            Fetch();
        else
            ChooseSetsAndFight(arcade.state->totalPreset);
    });
}

void ArcadeScreen::Opened(const ScreenArguments& arguments) {
    ChallengeScreen::Opened(arguments);
    DataHandler::AddRecord(eCondition::OpenArcade, 1);
}

void ArcadeScreen::Closed() {
    // Hides the result so that the next opening starts without it. InnerViewCode returns 0 again
    // from here on.
    result_->SetActive(false);
    ChallengeScreen::Closed();
}

// The screen becomes present when it opens, also after a run, and when the shop or the pass above it closes.
void ArcadeScreen::SetPresent(bool present) {
    ChallengeScreen::SetPresent(present);
    if (present) FetchIfStale();
}

void ArcadeScreen::FetchIfStale() {
    if (TimeUtils::Now() >= staleAt_) Fetch();
}

// A failed request leaves the two times in different states: staleAt_ is already reset, so the
// next FetchIfStale tries again, but seasonChangesAt_ keeps its value, so a run can still start in
// a season that was loaded earlier.
Routine ArcadeScreen::Fetch() {
    staleAt_ = DateTime();  // If the request fails, FetchIfStale repeats it.
    const DateTime seasonChange = SeasonPlate::NextChange();  // The answer may arrive after it.
    Request request(*this);
    auto answer = co_await request.Send(Api::ArcadeSeason);
    if (!answer || !answer->playArcade || !answer->arcade) co_return;
    staleAt_ = ArcadeRanking::StaleAt();
    // If the answer arrives after the change, this time has already passed, and the enter button
    // loads again instead of starting a run with the old season.
    seasonChangesAt_ = seasonChange;
    constexpr int noRank = 0;
    // A player without a rank gets a record made from his own data, with rank 0 and no points.
    // ArcadeSeasonPanel takes the presence of the player's record as the sign that the season is
    // loaded and shows no rank text for rank 0.
    if (!answer->myRank || answer->myRank->rank == noRank) {
        answer->myRank = dRankB::BuiltIn(noRank, *DataHandler::PlayData);
        answer->myRank->playPoint = 0;
    }
    // The store has to be filled before Refresh below, which reads the rules from it.
    DataHandler::LoadArcadeTable(answer->arcade);
    DataHandler::SetArcadeState(answer->playArcade);
    DataHandler::SetArcadeRanks(answer->myRank, answer->totalRank, std::move(answer->topRank));
    request.Finish();
    if (IsShown(lastSeasonPanel_)) lastSeasonPanel_.Enter(eMoveType::None);  // It may show an older season.
    Refresh();
}

void ArcadeScreen::Refresh() {
    ChallengeScreen::Refresh();
    if (!IsOpen()) return;
    passButton_->SetBadge(DataHandler::CanClaimPassReward(PassType::Once, eCondition::ArcadePoint));
    avatar->ShowFigure(arcade.rules ? Figures::Monster(arcade.rules->monId) : std::string());
}

// Returns 0 while no result is shown, otherwise the code of the arcade's row plus 3: a row with
// code 100 gives 103.
int ArcadeScreen::InnerViewCode() const {
    constexpr int resultCodeOffset = 3;
    return result_->IsActiveSelf() ? Row().code + resultCodeOffset : 0;
}

void ArcadeScreen::CloseInnerView() {
    ButtonSound::Play();
    result_->SetActive(false);
}

Routine ArcadeScreen::Fight(int loadout) {
    // The season can change while the player chooses equipment. The lobby then shows the new one.
    if (SeasonPlate::IsBetweenSeasons()) co_return Toast::OpenByKey("all_seasonpause");
    if (TimeUtils::Now() >= seasonChangesAt_) co_return;
    // The enter button passes this value on, so the next choice of equipment starts from the
    // loadout used last, even if this run is abandoned.
    arcade.state->totalPreset = loadout;
    const auto run = BattleManager::Begin<ArcadeMode>();
    CloseScreensOverField();
    const BattleResult result = co_await run->Result();
    // An abandoned run ends here: it is not reported and shows no result.
    if (result.IsAbandoned()) co_return;
    Request request(*this, {.mustArrive = true});
    // The step counts from 1: a run without a broken step reports 1, one with four broken steps
    // reports 5.
    const nBattleResultRequest report{.totalPreset = loadout,
                                      .step = result.brokenSteps + 1,
                                      .bestDmg = result.highestHit,
                                      .totalDmg = result.damageDealt};
    const auto answer = co_await request.Send(Api::ReportArcade, report);
    request.Finish();
    if (!answer || !answer->playArcade) co_return;
    // Has to be compared before SetArcadeState replaces the old best. With an old best of 500 and
    // 700 damage this is a record, but against a state that already holds 700 it would not be. An
    // equal score is no record.
    const bool isRecord = result.damageDealt > arcade.state->seasonPoint;
    DataHandler::SetArcadeState(answer->playArcade);
    // Reads bestPoint from the state that was stored just above, so the two lines must keep their
    // order.
    DataHandler::SetPassProgress(eCondition::ArcadePoint, arcade.state->bestPoint.ToInt64());
    co_await run->FadedOut();
    Open();
    ShowResult(result.damageDealt, isRecord);
}

void ArcadeScreen::ShowResult(const BigInt& score, bool isRecord) {
    result_->SetActive(true);
    newRecord_->SetActive(isRecord);
    bestScore_->SetText(FormatString::TextScore(arcade.state->seasonPoint));
    if (isRecord) confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
    Tween::Run(result_, CountSeconds, [this, score](float progress) {
        // Counts in thousandths so that the score itself stays a BigInt and is not turned into a
        // float. At progress 0.5 a score of 12000 shows 12000 * 500 / 1000 = 6000, and at progress
        // 1 the division gives back the exact score.
        const int thousandths = int(progress * 1000);
        score_->SetText(FormatString::TextScore(score * thousandths / 1000));
    }).UseRealTime();
    // The tween below waits until the score is counted. Without this line the sign would stand
    // there at its old size during the wait. If the run is no record, the sign is inactive and the
    // tween changes nothing visible.
    newRecord_->SetScale(0);
    Tween::Scale(newRecord_, {1, 1}, NewRecordSeconds)
        .SetEase(Ease::OutBack)
        .SetDelay(CountSeconds)
        .UseRealTime();
}
