#include "social/guild/raid_panel.h"

#include "assets/assets.h"
#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "battle/lobby_battle.h"
#include "battle/modes/raid_mode.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "session/net/request.h"
#include "social/guild/guild_ranks.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "social/guild/raid_result.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "ui/kit/effects/fade.h"
#include "ui/kit/input_cover.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/season_plate.h"
#include "ui/popups/toast.h"

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

constexpr int ResultViewCode = 99014;
constexpr int ThisSeason = 1;  // Requests for the season before it use 0.

}  // namespace

void RaidPanel::Bind(Binder& bind) {
    bind.Part("sheet/raid/ranking", ranking_);
    bind.Part("sheet/raid/enter", enterButton_);
    bind.Part("raidResult", result_);
    BindTap(bind, "EnterRaid", [this] {
        if (SeasonPlate::IsBetweenSeasons()) return;  // The season has just ended, and the button gets gray.
        StartLobbyBattle(screen_, guild.raidState->useTotalPreset,
                         [this](int loadout) { return RunRaid(loadout); });
    });
}

void RaidPanel::Enter(eMoveType) {
    if (!cacheTimer_.IsFresh()) Fetch();
}

Routine RaidPanel::Fetch() {
    Request request(screen_);
    auto answer = co_await request.Send(
        Api::GuildMemberRanking,
        {.sid = guild.joined->id, .buyCnt = GuildTexts::MaxMembers(guild.joined->lv), .cnt = ThisSeason});
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    DataHandler::SetGuildMemberRanks(std::move(answer->topRank));
    cacheTimer_.Restart();
    request.Finish();
    screen_.Refresh();
}

void RaidPanel::Draw() {
    guildScreen_.ShowFigureOnStage(Figures::Monster(DataHandler::Const->guildSosMon));
    dGuildMemberRank player = *guild.playerRank;  // Its name, icon and level may be outdated.
    player.playerName = DataHandler::PlayData->playerName;
    player.playerIcon = DataHandler::PlayData->playerIcon;
    player.playerLv = DataHandler::PlayData->playerLv;
    ranking_->Show(GuildRanks::MakeEntries(guild.memberRanks),
                   guild.playerRank ? std::optional(GuildRanks::MakeEntry(player)) : std::nullopt,
                   bool(guild.playerRank));
    // Tickets expire at the end of the season. The next season starts with a new ticket.
    const bool pausing = SeasonPlate::IsBetweenSeasons();
    const int tickets = pausing ? 0 : guild.raidState->ticket;
    enterButton_->SetPrice(Assets::GetIcon(GoodsType::RaidTicket, 0),
                           FormatString::TextCountPerBlank(tickets, 1),
                           tickets > 0 ? std::string() : GetText("msg_nojoin"));
    if (pausing) enterButton_->SetLockReason(GetText("all_seasonpause"));
}

void RaidPanel::Leave() {
    result_->Close();
}

int RaidPanel::InnerViewCode() const {
    return result_->IsOpen() ? ResultViewCode : 0;
}

void RaidPanel::CloseInnerView() {
    result_->Close();
}

// Flashes the screen red twice, and then fades to black.
Routine RaidPanel::PlayAlarm() {
    constexpr Color red{0.5f, 0, 0, 0.4f};
    constexpr float flashSeconds = 0.3f, fadeSeconds = 0.7f;
    constexpr double margin = 0.05;  // Lets each fade end before the next step.
    const Hold busy = screen_.KeepBusy();
    const Hold cover = InputCover::ShowForPause(4 * flashSeconds + fadeSeconds);
    Sounds::PlayInterface(SoundName::Siren);
    Fade::SetColor(red.WithAlpha(0));
    for (const float alpha : {red.a, 0.f, red.a, 0.f}) {
        Fade::ToColor(red.WithAlpha(alpha), flashSeconds);
        co_await RealSeconds(flashSeconds + margin);
    }
    Fade::SetColor({0, 0, 0, 0});
    Fade::Out(fadeSeconds);
    co_await RealSeconds(fadeSeconds + margin);
}

Routine RaidPanel::RunRaid(int loadout) {
    // The season may have ended while the player was choosing his sets.
    if (SeasonPlate::IsBetweenSeasons()) co_return Toast::OpenByKey("all_seasonpause");
    guild.raidState->useTotalPreset = loadout;
    const auto run = BattleManager::Begin<RaidMode>();
    Hold startHold = run->HoldStart();
    co_await PlayAlarm();
    CloseScreensOverField();
    Fade::In(0.7f);
    startHold.Release();
    const BattleResult result = co_await run->Result();
    if (result.IsAbandoned()) co_return;
    const int step = result.brokenSteps + 1;
    Request request(screen_, {.mustArrive = true});
    // GCC 12 destroys a large number twice if it is created within the co_await.
    const nBattleResultRequest report{
        .totalPreset = loadout, .step = step, .bestDmg = result.highestHit, .totalDmg = result.damageDealt};
    const auto answer = co_await request.Send(Api::ReportRaid, report);
    request.Finish();
    if (!answer || !answer->playGuildSos) {
        guildScreen_.ProcessError(request.Error());
        // The guild's screen opens again when this routine ends. ProcessError may still be fetching the
        // guild's state.
        const auto isReady = [this] { return !IsBusy(); };
        co_await Until(isReady);
        co_return;
    }
    const int points = answer->playGuildSos->dailyPoint - guild.raidState->dailyPoint;
    DataHandler::SetGuildSosState(answer->guildSos, answer->playGuildSos);
    DataHandler::AddRecord(eCondition::GuildSos, 1);
    co_await run->FadedOut();
    screen_.Open();
    result_->Show(step, points, answer->rewards);
}
