#include "social/guild/guild_screen.h"

#include <algorithm>
#include <array>
#include <utility>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/battle_manager.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/records/stages.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "social/guild/emblem.h"
#include "social/guild/guild_texts.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/ink.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/lines.h"
#include "ui/plan/season_plate.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_table.h"

REGISTER_COMPONENT(GuildScreen)

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

constexpr TimeSpan GoodFor = TimeSpan::Minutes(10);

constexpr std::array TitleOf = {"guild_title", "guild_title", "guild_title", "guild_lobby",   "guild_quest",
                                "guild_dg",    "guild_rank",  "guild_shop",  "guild_facility"};

// Closes the toasts first. If the news made a request fail, one of them has just shown the error.
void Say(const char* textKey) {
    Toast::CloseAll();
    MessagePopup::Say(textKey);
}

// Shows the player the changes of his role and membership since the last time.
void TellNews(const nGuildInfo& state) {
    if (state.curAuth != state.prevAuth) {
        if (state.prevAuth == eAuthentication::Owner)
            Say("guild_delegated_auto");
        else if (state.curAuth == eAuthentication::Normal)
            Say("guild_dismissed_me");
        else if (state.curAuth == eAuthentication::Manager)
            Say("guild_nominated_me");
        else if (state.curAuth == eAuthentication::Owner)
            Say("guild_delegated_me");
    }
    if (state.curJoin != state.prevJoin) {
        if (state.curJoin == eJoin::Joined) Say("guild_joined");
        if (state.curJoin == eJoin::Refused) Say("guild_refused_me");
        if (state.curJoin == eJoin::Banished) Say("guild_banished_me");
    }
}

}  // namespace

void GuildScreen::Bind(Binder& bind) {
    PanelScreen::Bind(bind);
    BindPanels(bind, {panels_.begin(), panels_.end()});
    bind.Part("head/label", title_);
    bind.Part("head/closeButton/icon", closeIcon_);
    headBar_.resize(2);
    bind.Part("head/back", headBar_[0]);
    bind.Part("head/edge", headBar_[1]);
    bind.Part("stage/emblem", emblemPiece_);
    bind.Part("stage/emblem/emblem", emblem_);
    bind.Part("stage/plate/label", featured_);
    bind.Part("stage/level/label", level_);
    bind.Part("stage/level/gauge", experience_);
    bind.Part("levels", levels_);
    bind.Part("levels/lines", levelLines_);
    bind.On("Back", [this](const HandlerValue&) { Back(); });
    OnTap(bind, "ShowLevels", [this] { ShowLevels(); });
    bind.On("ShowPage", this, &GuildScreen::Show);
}

std::string GuildScreen::LockedText(const Opening&) const {
    const int stage = DataHandler::Const->guildOpenStage;
    if (!DataHandler::IsStageCleared(stage)) return FormatString::TextOpenStageClear(stage);
    return guild.rules->isOpen ? std::string() : GetText("msg_prepare");
}

// Fetches the state first if it is old, or if the guild may have decided the player's request to join.
bool GuildScreen::ConfirmOpen(const Opening& opening) {
    const bool hasRequest = guild.membership->reqGuildLv > 0;
    const bool fresh = TimeUtils::Now() < staleAt_ && !hasRequest;
    const bool justFetched = fetched_;
    fetched_ = false;
    if (justFetched || fresh || !LockedText(opening).empty()) return true;
    FetchAndOpen(opening);
    return false;
}

Routine GuildScreen::FetchAndOpen(Opening opening) {
    SaveService::Soon();  // The server may not know yet that the player has unlocked guilds.
    co_await Fetch();
    fetched_ = true;
    Open(opening);
}

Routine GuildScreen::Fetch() {
    Request request(*this);
    fetching_ = true;
    turnsAt_ = SeasonPlate::NextTurn();
    auto state = co_await request.Send(Api::GuildInfo);
    fetching_ = false;
    request.Finish();
    staleAt_ = TimeUtils::Now();
    if (!state || !state->playGuild) co_return;
    staleAt_ = std::min(TimeUtils::Now() + GoodFor, turnsAt_);
    DataHandler::LoadGuildMyPlay(state->playGuild);
    DataHandler::LoadGuildPlay(state->guild);
    DataHandler::LoadGuildPlayFacility(state->guildFacility);
    DataHandler::LoadGuildSosPlay(state->guildSos, state->playGuildSos);
    DataHandler::LoadGuildMember(state->guildMembers);
    TellNews(*state);
    MembershipChanged();
}

// Fetches the state again when the season changes, because there may be a reward.
void GuildScreen::EverySecond() {
    PanelScreen::EverySecond();
    if (!IsOpen() || Busy() || TimeUtils::Now() < turnsAt_) return;
    Fetch();
    if (Tab() == Raid || Tab() == Ranking) Panel().Enter({});
    Refresh();
}

void GuildScreen::Opened(const Opening& opening) {
    if (!Fits(static_cast<Page>(Tab()))) {
        const auto onChoose = std::exchange(rail->onChoose, nullptr);  // PanelScreen::Opened enters the page.
        rail->Choose(Home());
        rail->onChoose = onChoose;
    }
    PanelScreen::Opened(opening);
    if (!guild.joined) square_.Prepare();
    music_.Begin(BGM::goldDg);
    DataHandler::AddRecord(eCondition::OpenGuild, 1);
}

void GuildScreen::Closed() {
    levels_->SetActive(false);
    music_.End();
    Sounds::PlayMusic(BattleManager::Field().Kind().music);
    PanelScreen::Closed();
}

GuildScreen::Page GuildScreen::Home() const {
    return guild.joined ? Square : Join;
}

bool GuildScreen::Fits(Page page) const {
    return guild.joined ? page >= Square : page < Square;
}

void GuildScreen::Show(Page page) {
    if (Busy() || !Fits(page)) return;
    ButtonSound::Play();
    rail->Choose(page);
}

// Also fetches the whole state, because the answer lacks the player's raid.
void GuildScreen::Joined(const nGuildReturn& answer, const char* message) {
    DataHandler::LoadGuildMyPlay(answer.playGuild);
    DataHandler::LoadGuildPlay(answer.guild);
    DataHandler::LoadGuildPlayFacility(answer.guildFacility);
    DataHandler::LoadGuildMember(answer.guildMembers);
    Toast::Say(message);
    MembershipChanged();
    Fetch();
}

void GuildScreen::ForgetRequest() {
    guild.membership->reqGuildName.clear();
    guild.membership->reqGuildLv = -1;
}

void GuildScreen::MembershipChanged() {
    if (!IsOpen()) return;
    if (!Fits(static_cast<Page>(Tab()))) {
        levels_->SetActive(false);
        rail->Choose(Home());
    }
    Refresh();
}

void GuildScreen::TabEntered() {
    PanelScreen::TabEntered();
    ShowPages();
}

void GuildScreen::Refresh() {
    if (!IsOpen()) return;
    FollowMembers();
    if (guild.joined) Feature(*guild.joined);
    DrawLevel();
    PanelScreen::Refresh();
    ShowPages();
}

// Fetches the members again if their number has changed. Most answers contain only the number.
void GuildScreen::FollowMembers() {
    DataHandler::UpdateOwnGuildMember();
    if (guild.joined && guild.joined->memberCnt != std::ssize(guild.members) && !fetching_) Fetch();
}

void GuildScreen::Feature(const cGuild& shownGuild) {
    avatar->object->SetActive(false);
    emblemPiece_->SetActive(shownGuild.icon > 0);
    emblem_->Show(shownGuild);
    featured_->SetText(shownGuild.name);
    featured_->object->Parent()->SetActive(!shownGuild.name.empty());
}

void GuildScreen::Feature(const cGuildMember& member) {
    emblemPiece_->SetActive(false);
    avatar->object->SetActive(true);
    avatar->Show({.outfit = member.costumeView, .weapon = member.weaponView});
    featured_->SetText(member.playerName);
    featured_->object->Parent()->SetActive(true);
}

void GuildScreen::FeatureFigure(const std::string& figure) {
    emblemPiece_->SetActive(false);
    avatar->object->SetActive(true);
    if (figure.empty())
        avatar->ShowPlayer();
    else
        avatar->ShowFigure(figure);
    featured_->object->Parent()->SetActive(false);
}

void GuildScreen::DrawLevel() {
    level_->SetText(FormatString::TextLevel(guild.joined->lv));
    GuildTexts::ShowExperience(*experience_, *guild.joined);
}

void GuildScreen::ShowLevels() {
    levelLines_->Clear();
    for (const dGuildLv& level : guild.levels) {
        const Color color = level.id == guild.joined->lv ? Ink::Value : Ink::Plain;
        levelLines_->Value(FormatString::TextLevel(level.id),
                           Text::Format(GetText("all_count_user"), level.maxUser), color, color);
    }
    levels_->SetActive(true);
    ViewChanges::Note();
}

// Shows the tabs of the pages that the player can see. The square has no tabs, because its houses open the
// pages.
void GuildScreen::ShowPages() {
    const bool onSquare = Tab() == Square;
    for (int page = Join; page <= Facilities; ++page)
        rail->At(page).object->SetActive(!onSquare && page != Square && Fits(static_cast<Page>(page)));
    for (Object* part : headBar_) part->SetActive(!onSquare);
    if (onSquare)
        for (Object* part : {emblemPiece_, featured_->object->Parent()}) part->SetActive(false);
    title_->object->SetActive(!onSquare);
    title_->SetKey(TitleOf.at(size_t(Tab())));
    closeIcon_->SetSprite(Tab() > Square ? "ui/back" : "ui/close");
}

int GuildScreen::InnerView() const {
    constexpr int levelsCode = 17;
    if (levels_->ActiveSelf()) return Row().code + levelsCode;
    const int view = Panel().InnerView();
    return view == 0 && Tab() > Square ? Code() : view;
}

void GuildScreen::CloseInnerView() {
    if (levels_->ActiveSelf()) {
        ButtonSound::Play();
        levels_->SetActive(false);
    } else if (Panel().InnerView() != 0) {
        ButtonSound::Play();
        Panel().CloseInnerView();
    } else {
        Sounds::PlayInterface(SoundName::GetGoods);
        rail->Choose(Square);
    }
}

void GuildScreen::ProcessError(const ServerError& error, const GuildSubject& about) {
    switch (error.code) {
        case eErrorCode::GUILD_JOIN_GUILD:
        case eErrorCode::GUILD_NO_AUTH:
        case eErrorCode::GUILD_NO_GUILDJOINED:
        case eErrorCode::GUILD_USER_OTHER: Fetch(); break;
        case eErrorCode::GUILD_JOIN_FULL:
            if (guild.joined) Fetch();
            break;
        case eErrorCode::GUILD_NO_USER: DataHandler::RemoveGuildMember(about.userCode); break;
        case eErrorCode::GUILD_NO_JOIN: lobby_.ForgetRequest(about.id); break;
        case eErrorCode::GUILD_NO_JOIN_REQ:
            ForgetRequest();
            Fetch();  // It was accepted or declined.
            break;
        case eErrorCode::GUILD_FACILITY_MAX: FacilityIsFull(about.id); break;
        case eErrorCode::GUILD_NO_SOS: guild.raidPlay->ticket = 0; break;
        case eErrorCode::GUILD_NO_FACILITY_CNT: Toast::Say("msg_noreincnt"); break;
        default: return;
    }
    Refresh();
}

// Other members have donated until the facility reached the limit of the guild's level.
void GuildScreen::FacilityIsFull(int facilityId) {
    const auto slot = size_t(facilityId - 1);
    if (slot >= guild.facilityLevels.size() || guild.facilityLevels[slot].empty()) return;
    const auto& levels = guild.facilityLevels[slot];
    const int level = guild.joined->maxLv;
    const bool hasNextLevel = level < int(levels.size());
    DataHandler::UpdateGuildFacility(
        {.facilityId = facilityId, .lv = level, .exp = GuildRules::FullExp(levels, level)});
    Toast::Open(hasNextLevel ? Text::Format(GetText("guild_facility_needlv"), level + 1)
                             : GetText("error_maxlv"));
}
