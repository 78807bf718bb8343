#include "modes/arcade/arcade_screen.h"

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/modes/arcade_mode.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/arcade.h"
#include "data/records/api.h"
#include "engine/base/text.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"
#include "store/derived/lost_fights.h"
#include "store/derived/scores.h"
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

constexpr double GoodForMinutes = 5;
constexpr float CountSeconds = 0.8f, RecordSeconds = 0.35f;
constexpr int Steps = 1000;

}  // namespace

void ArcadeScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&season_, &last_});
    bind.Part("result", result_);
    bind.Part("result/score/value", score_);
    bind.Part("result/best/value", best_);
    bind.Part("result/record", record_);
    bind.Part("result/confetti", confetti_);
    bind.On("CloseResult", [this](const HandlerValue&) { Back(); });
    bind.Part("stage/foot/pass", pass_);
    // Both open above the arcade, which stays open.
    bind.On("OpenShop", [](const HandlerValue&) { Screens::Open("Shop", {.jump = eMoveType::ShopArcade}); });
    bind.On("OpenPass", [](const HandlerValue&) { Screens::Open("Pass", {.jump = eMoveType::Arcade}); });
    bind.On("Enter", [this](const HandlerValue&) {
        if (arcade.rules)
            EnterWith(arcade.play->totalPreset);
        else
            Fetch();  // The last request failed.
    });
}

std::string ArcadeScreen::Caption() const {
    if (!SeasonPlate::Pausing()) return FormatString::TextTimeLeft(TimeUtils::NextSeason());
    return Text::Format(LocalizationText::GetText("event_begins"),
                        FormatString::TextTimeLeftExact(TimeUtils::NextWeek()));
}

void ArcadeScreen::Opened(const Opening& opening) {
    ChallengeScreen::Opened(opening);
    DataHandler::AddRecord(eCondition::OpenArcade, 1);
    if (TimeUtils::Now() >= staleAt_) Fetch();
}

void ArcadeScreen::Closed() {
    result_->SetActive(false);
    ChallengeScreen::Closed();
}

// Loads the next season if the last one ends while this screen is open.
void ArcadeScreen::EverySecond() {
    if (!IsOpen() || Busy() || TimeUtils::Now() < turnsAt_) return;
    Fetch();
    TabEntered();  // Also loads the last season again.
}

Routine ArcadeScreen::Fetch() {
    turnsAt_ = SeasonPlate::NextTurn();
    staleAt_ = DateTime();  // If the request fails, the next opening repeats it.
    Request request(*this);
    auto answer = co_await request.Send(Api::ArcadeSeason);
    if (!answer || !answer->playArcade || !answer->arcade) co_return;
    staleAt_ = TimeUtils::Now().AddMinutes(GoodForMinutes);
    if (!answer->myRank || answer->myRank->rank == 0) {
        answer->myRank = dRankB::BuiltIn(0, *DataHandler::PlayData);
        answer->myRank->playPoint = 0;
    }
    DataHandler::LoadArcade(answer->arcade);
    DataHandler::LoadArcadePlay(answer->playArcade);
    DataHandler::LoadArcadeRank(answer->myRank, answer->totalRank, std::move(answer->topRank));
    request.Finish();
    Refresh();
}

void ArcadeScreen::Refresh() {
    ChallengeScreen::Refresh();
    if (!IsOpen()) return;
    pass_->SetBadge(DataHandler::HasPassReward(PassType::Once, eCondition::ArcadePoint));
    avatar->ShowFigure(arcade.rules ? Figures::Monster(arcade.rules->monId) : std::string());
}

int ArcadeScreen::InnerView() const {
    constexpr int resultOffset = 3;
    return result_->ActiveSelf() ? Row().code + resultOffset : 0;
}

void ArcadeScreen::CloseInnerView() {
    ButtonSound::Play();
    result_->SetActive(false);
}

Routine ArcadeScreen::Fight(int loadout) {
    // The season can end while the player chooses equipment.
    if (SeasonPlate::Pausing()) co_return Toast::Say("all_seasonpause");
    arcade.play->totalPreset = loadout;
    const auto run = BattleManager::Begin<ArcadeMode>();
    ShowField();
    const BattleResult result = co_await run->Result();
    if (result.Left()) co_return;
    LostFights::Note(eBattleType::Arcade, 0);
    Request request(*this);
    const nBattleResultRequest report{.totalPreset = loadout,
                                      .step = result.steps + 1,
                                      .bestDmg = result.bestBlow,
                                      .totalDmg = result.dealt};
    const auto answer = co_await request.Send(Api::ReportArcade, report);
    request.Finish();
    if (!answer || !answer->playArcade) co_return;
    const bool isRecord = result.dealt > arcade.play->seasonPoint;
    DataHandler::LoadArcadePlay(answer->playArcade);
    DataHandler::SetPassProgress(eCondition::ArcadePoint, arcade.play->bestPoint.ToInt64());
    staleAt_ = DateTime();
    co_await run->Dark();
    Open();
    ShowResult(result.dealt, isRecord);
}

void ArcadeScreen::ShowResult(const BigInt& score, bool isRecord) {
    result_->SetActive(true);
    record_->SetActive(isRecord);
    best_->SetText(FormatString::TextScore(arcade.play->seasonPoint));
    if (isRecord) confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
    Tween::Run(result_, CountSeconds, [this, score](float progress) {
        score_->SetText(FormatString::TextScore(score * int(progress * Steps) / Steps));
    }).OnRealTime();
    record_->SetScale(0);
    Tween::Scale(record_, {1, 1}, RecordSeconds).With(Ease::OutBack).After(CountSeconds).OnRealTime();
}
