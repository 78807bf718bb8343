/*
 * Runs the arena's lobby and its duels. Opening the screen sends the hero if he has changed and
 * loads the ranking once the stored one is stale, while the button leads through the choice of a
 * loadout to Fight. Each round there joins a duel, plays the introduction while the battle is
 * held, waits for the result, reports it and shows the points gained. Answers are stored through
 * DataHandler, and Refresh and the next round read them back from there.
 */
#include "modes/arena/arena_screen.h"

#include "battle/battle_manager.h"
#include "battle/modes/duel_mode.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/pvp.h"
#include "data/records/answers/ranking.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "modes/arena/arena_result_screen.h"
#include "modes/arena/arena_versus_screen.h"
#include "session/net/request.h"
#include "store/families/arena.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/preset_session.h"
#include "ui/plan/player_row.h"
#include "ui/popups/message_popup.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ArenaScreen)

using DataHandler::arena;
using DataHandler::PlayData;
using LocalizationText::GetText;

namespace {

// The ratios are the health each side has lost in percent: an opponent left with 30 gives a
// damageRatio of 70, and an unhurt hero gives a vsDamageRatio of 0. Whatever isn't a win counts as
// lost, so Fight leaves the loop on an abandoned duel before it comes here.
nPvpBattleRequest MakeReport(const BattleResult& result, int opponent) {
    constexpr int won = 1, lost = 2;
    return {.vsUserId = opponent,
            .battleResult = result.IsWon() ? won : lost,
            .damageRatio = 100 - result.opponentHealthPercent,
            .vsDamageRatio = 100 - result.heroHealthPercent,
            .battleDmg = result.damageDealt,
            .vsBattleDmg = result.damageTaken};
}

}  // namespace

void ArenaScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&lobby_, &rewards_});
    bind.Part("stage/who", playerRow_);
    bind.Part("stage/plate/valueText", rank_);
    // useTotalPreset is read at each press, so the choice starts from the loadout stored by then.
    bind.On("Enter", [this](const HandlerValue&) { ChooseSetsAndFight(arena.state->useTotalPreset); });
}

// A stage that is still locked takes precedence; the closed arena is named only when the base
// class finds no reason.
std::string ArenaScreen::LockReason(const ScreenArguments& arguments) const {
    std::string lockReason = ChallengeScreen::LockReason(arguments);
    return lockReason.empty() && !arena.rules->isOpen ? GetText("msg_prepare") : lockReason;
}

// A popup explains that the server has closed the arena.
bool ArenaScreen::ConfirmOpen(const ScreenArguments& arguments) {
    const bool isClosed = !arena.rules->isOpen && ChallengeScreen::LockReason(arguments).empty();
    if (!isClosed) return true;
    MessagePopup::OpenByKey("msg_prepare");
    DataHandler::AddRecord(eCondition::OpenPvp, 1);  // Otherwise a guide that leads here would stop.
    return false;
}

void ArenaScreen::Opened(const ScreenArguments& arguments) {
    ChallengeScreen::Opened(arguments);
    listeners_.clear();
    listeners_.push_back(Changes::Listen(Change::Currency, [this](int) { Refresh(); }));
    DataHandler::AddRecord(eCondition::OpenPvp, 1);
    FetchRanking();
}

void ArenaScreen::Closed() {
    listeners_.clear();
    ChallengeScreen::Closed();
}

void ArenaScreen::Refresh() {
    ChallengeScreen::Refresh();
    // FetchRanking comes here after waiting for the server, when the screen may have closed
    // already.
    if (!IsOpen()) return;
    playerRow_->Show(PlayerSummary::Of(PlayData->userCode, PlayData->playerName, PlayData->playerIcon,
                                       PlayData->playerLv));
    rank_->SetText(FormatString::TextRank(arena.playerRank->rank));
}

// Sends the hero to the server if he has changed. Then loads the ranking if it is some minutes old.
Routine ArenaScreen::FetchRanking() {
    co_await SendHero(arena.state->useTotalPreset);
    if (TimeUtils::Now() < arena.ranksStaleAt) co_return;
    Request request({.coversInput = false});
    auto ranks = co_await request.Send(Api::ArenaRanking, {});
    if (!ranks || !ranks->myRank) co_return;
    DataHandler::SetPvpMyRank(std::move(*ranks->myRank));
    DataHandler::SetPvpRanks(std::move(ranks->topRank));
    Refresh();
}

Routine ArenaScreen::SendHero(int loadout) {
    const dPvpSpec hero = DataHandler::GetArenaFighter(loadout);
    std::string json = Json::Write(hero);
    if (json == sentHeroJson_) co_return;
    Request request({.coversInput = false});
    const auto answer = co_await request.Send(Api::SendFighter, hero);
    // Kept only after an answer, so a failed send is tried again at the next call even if the hero
    // hasn't changed.
    if (answer) sentHeroJson_ = std::move(json);
}

Routine ArenaScreen::Fight(int loadout) {
    auto* versus = Screens::Find<ArenaVersusScreen>();
    auto* resultScreen = Screens::Find<ArenaResultScreen>();
    DataHandler::SetPvpPreset(loadout);
    const bool autoNextBefore = Hud::AutoNext();  // Restored below, as dungeons use the same checkbox.
    Hud::SetAutoNext(lobby_.IsAutoNextOn());
    const SetChoice sets = DataHandler::GetEquippedSets();
    PresetSession session;
    // Declared outside the loop because each round asks whether a duel came before it: run is
    // empty only in the first.
    BattleRun<DuelMode> run;
    // Failures leave the loop with break rather than co_return, so that the checkbox is still
    // restored below.
    for (bool autoNext = true; autoNext;) {
        // Whoever lets duels follow each other may not be there to start the next one again.
        Request joining(*this, {.mustArrive = bool(run)});
        co_await SendHero(loadout);  // If this fails, the duel begins all the same.
        auto joined = co_await joining.Send(Api::JoinDuel, {});
        if (!joined || !joined->playPvp || !joined->vsBattleInfo || !joined->vsRank) break;
        joining.Finish();
        DataHandler::SetPvpState(*joined->playPvp);
        dPvpSpec& opponent = *joined->vsBattleInfo;
        opponent.itier = joined->vsRank->tier;
        DataHandler::FillSkillCooldowns(opponent);

        session.Equip(sets);  // The stages may have gone on before the server answered.
        run = BattleManager::Begin<DuelMode>(opponent, joined->vsRank->playerName);
        // Keeps the duel from starting until the introduction has ended and the battle is ready.
        Hold startHold = run->HoldStart();
        CloseScreensOverField();
        // A copy, because name and points are replaced for the introduction and the stored rank
        // must not change with them.
        dRank player = *arena.playerRank;
        player.playerName = PlayData->playerName;
        player.point = arena.state->point;
        co_await versus->Play(std::move(player), *joined->vsRank);
        co_await run->Ready();
        startHold.Release();
        const BattleResult result = co_await run->Result();
        if (result.IsAbandoned()) break;

        Request reporting(*this, {.mustArrive = true});
        const nPvpBattleRequest report = MakeReport(result, joined->vsUserId);
        auto answer = co_await reporting.Send(Api::ReportDuel, report);
        if (!answer || !answer->playPvp || !answer->rankPvp) break;
        // Both values are taken before the answer is stored: going from 1,425 to 1,440 points
        // gives 15, but after SetPvpState the old number would be gone.
        const int tierBefore = arena.playerRank->tier,
                  gainedPoints = answer->playPvp->point - arena.state->point;
        DataHandler::SetPvpState(*answer->playPvp);
        DataHandler::SetPvpMyRank(std::move(*answer->rankPvp));
        co_await run->FadedOut();
        reporting.Finish();
        // The tickets are those of the answer just stored, and the checkbox is read again because
        // it may have changed during the duel.
        autoNext = Hud::AutoNext() && arena.state->ticket > 0;
        resultScreen->Show(result.IsWon(), gainedPoints, tierBefore);
        co_await resultScreen->Dismissed(autoNext);
    }
    Hud::SetAutoNext(autoNextBefore);
    lobby_.TurnOffAutoNext();
}
