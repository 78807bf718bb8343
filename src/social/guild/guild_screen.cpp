/*
 * Runs the guild's screen: it decides which pages the player can see, fetches the guild's state
 * and draws the stage and the tabs around the open page. ConfirmOpen puts off an opening until an
 * old state has been fetched again. Answers go into the shared guild store first, and
 * OnMembershipChanged then moves the player to a page that he can see and refreshes the screen.
 * The pages put their figures on the stage through this class and hand it their failed requests,
 * which ProcessError uses to correct the store.
 */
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
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/rows.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/season_plate.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screen_table.h"

REGISTER_COMPONENT(GuildScreen)

using DataHandler::guild;
using LocalizationText::GetText;

namespace {

// FetchState shortens this if the season changes earlier.
constexpr TimeSpan StateLifetime = TimeSpan::Minutes(10);

// The titles in the order of GuildScreen::Page.
constexpr std::array TitleKeys = {"guild_title", "guild_title", "guild_title", "guild_lobby",   "guild_quest",
                                  "guild_dg",    "guild_rank",  "guild_shop",  "guild_facility"};

// Closes the toasts first. One of them may show that a request has failed because of the same change.
void ShowNews(const char* textKey) {
    Toast::CloseAll();
    MessagePopup::OpenByKey(textKey);
}

// Shows the player how his role and membership have changed since the state was last fetched.
void ShowMembershipNews(const nGuildInfo& state) {
    // The case of the former owner comes first, so he reads about the handover and not about a
    // dismissal, whatever his new role is.
    if (state.curAuth != state.prevAuth) {
        if (state.prevAuth == eAuthentication::Owner)
            ShowNews("guild_delegated_auto");
        else if (state.curAuth == eAuthentication::Normal)
            ShowNews("guild_dismissed_me");
        else if (state.curAuth == eAuthentication::Manager)
            ShowNews("guild_nominated_me");
        else if (state.curAuth == eAuthentication::Owner)
            ShowNews("guild_delegated_me");
    }
    // Checked apart from the role, because both can change between two fetches. Other join states
    // bring no message.
    if (state.curJoin != state.prevJoin) {
        if (state.curJoin == eJoin::Joined) ShowNews("guild_joined");
        if (state.curJoin == eJoin::Refused) ShowNews("guild_refused_me");
        if (state.curJoin == eJoin::Banished) ShowNews("guild_banished_me");
    }
}

}  // namespace

void GuildScreen::Bind(Binder& bind) {
    TabPanelScreen::Bind(bind);
    BindPanels(bind, {panels_.begin(), panels_.end()});
    bind.Part("head/label", title_);
    bind.Part("head/closeButton/icon", closeIcon_);
    // The elements must exist before Part can fill them.
    headBarParts_.resize(2);
    bind.Part("head/back", headBarParts_[0]);
    bind.Part("head/edge", headBarParts_[1]);
    bind.Part("stage/emblem", emblemGroup_);
    bind.Part("stage/emblem/emblem", emblem_);
    bind.Part("stage/plate/label", stageName_);
    bind.Part("stage/level/label", level_);
    bind.Part("stage/level/gauge", experience_);
    bind.Part("levels", levelWindow_);
    bind.Part("levels/lines", levelLines_);
    SeasonPlate* season = nullptr;
    bind.Part("stage/season", season);
    // Part has filled the pointer by now. The plate is left alone if there is none.
    if (season)
        season->onChange = [this] {
            FetchState();  // It says whether there is a reward for the last season.
            CurrentPanel().Enter(eMoveType::None);
        };
    bind.On("Back", [this](const HandlerValue&) { Back(); });
    BindTap(bind, "ShowLevels", [this] { ShowLevels(); });
    bind.On("ShowPage", this, &GuildScreen::Show);
}

// An empty text means unlocked. The stage is checked first, so a player who hasn't cleared it is
// told about the stage even while the guilds are closed.
std::string GuildScreen::LockReason(const ScreenArguments&) const {
    const int stage = DataHandler::Const->guildOpenStage;
    if (!DataHandler::IsStageCleared(stage)) return FormatString::TextOpenStageClear(stage);
    return guild.rules->isOpen ? std::string() : GetText("msg_prepare");
}

// Fetches the state first if it is old. A popup explains that the server has closed the guilds.
bool GuildScreen::ConfirmOpen(const ScreenArguments& arguments) {
    if (!guild.rules->isOpen && DataHandler::IsStageCleared(DataHandler::Const->guildOpenStage)) {
        MessagePopup::OpenByKey("msg_prepare");
        DataHandler::AddRecord(eCondition::OpenGuild, 1);  // Otherwise a guide that leads here would stop.
        return false;
    }
    // FetchAndOpen sets this flag just before it calls Open again. The flag lets that opening pass
    // even if the fetch has failed and the state is still old. Without it, a failing server would
    // cause one fetch after another. Clearing it here limits it to a single opening.
    const bool justFetched = std::exchange(fetchedForOpening_, false);
    // A locked screen passes without a fetch, as LockReason already has the explanation.
    if (justFetched || IsStateFresh() || !LockReason(arguments).empty()) return true;
    FetchAndOpen(arguments);
    return false;
}

// Takes the arguments by value, because it needs them after the server has answered, when the
// caller's may be gone.
Routine GuildScreen::FetchAndOpen(ScreenArguments arguments) {
    SaveService::StartSaveIfIdle();  // The server may not know yet that the player has unlocked guilds.
    co_await FetchState();
    fetchedForOpening_ = true;
    Open(arguments);
}

bool GuildScreen::IsStateFresh() const {
    return TimeUtils::Now() < stateExpiresAt_;
}

Routine GuildScreen::FetchState() {
    // Set before the request, so that another opening in the meantime doesn't fetch again. If the
    // season changes in 4 minutes, the state expires then and not after 10.
    stateExpiresAt_ = std::min(TimeUtils::Now() + StateLifetime, SeasonPlate::NextChange());
    Request request(*this);
    auto state = co_await request.Send(Api::GuildInfo);
    request.Finish();
    if (!state || !state->playGuild) {
        // Ends the lifetime at once, so the next opening tries again.
        stateExpiresAt_ = TimeUtils::Now();
        co_return;
    }
    DataHandler::SetGuildMyState(state->playGuild);
    DataHandler::SetGuildState(state->guild);
    DataHandler::SetGuildFacilityStates(state->guildFacility);
    DataHandler::SetGuildSosState(state->guildSos, state->playGuildSos);
    DataHandler::SetGuildMembers(state->guildMembers);
    // The news and the change of page come after the store is filled, because OnMembershipChanged
    // reads guild.joined from it.
    ShowMembershipNews(*state);
    OnMembershipChanged();
}

void GuildScreen::Opened(const ScreenArguments& arguments) {
    // The tab of the last visit may be out of reach by now, for example a member's page after he
    // was banished.
    if (!CanSee(static_cast<Page>(CurrentTab()))) {
        // Selects the home page without entering it, because TabPanelScreen::Opened enters the page.
        const auto enterPage = std::exchange(rail->onSelect, nullptr);
        rail->Select(HomePage());
        rail->onSelect = enterPage;
    }
    TabPanelScreen::Opened(arguments);
    // The square becomes the home page as soon as he joins, so its picture is loaded ahead.
    if (!guild.joined) square_.PreloadPicture();
    music_.Begin(BGM::goldDg);  // The guild has no track of its own.
    DataHandler::AddRecord(eCondition::OpenGuild, 1);
}

void GuildScreen::Closed() {
    levelWindow_->SetActive(false);
    music_.End();
    Sounds::PlayMusic(BattleManager::CurrentBattle().Kind().music);
    TabPanelScreen::Closed();
}

GuildScreen::Page GuildScreen::HomePage() const {
    return guild.joined ? Square : Join;
}

// Relies on the order of Page: the pages before Square are for players without a guild, Square and
// those after it for members. A new page must go on the right side of Square, with its title at
// the same place in TitleKeys.
bool GuildScreen::CanSee(Page page) const {
    return guild.joined ? page >= Square : page < Square;
}

void GuildScreen::Show(Page page) {
    if (IsBusy() || !CanSee(page)) return;
    ButtonSound::Play();
    rail->Select(page);
}

// Stores the guild that the player has just entered. The later call moves him to the square,
// because the pages before it are now hidden from him. Unlike FetchState, this leaves the SOS
// state alone.
void GuildScreen::OnJoined(const nGuildReturn& answer, const char* messageKey) {
    DataHandler::SetGuildMyState(answer.playGuild);
    DataHandler::SetGuildState(answer.guild);
    DataHandler::SetGuildFacilityStates(answer.guildFacility);
    DataHandler::SetGuildMembers(answer.guildMembers);
    Toast::OpenByKey(messageKey);
    OnMembershipChanged();
}

void GuildScreen::ClearJoinRequest() {
    guild.membership->reqGuildName.clear();
    // Pages test for a level above 0 to find an open request, so -1 means none.
    guild.membership->reqGuildLv = -1;
}

void GuildScreen::OnMembershipChanged() {
    if (guild.joined) join_.ForgetGuilds();  // They will be outdated when he leaves his guild.
    // The state can also arrive while the screen is closed. Opened then picks the page.
    if (!IsOpen()) return;
    if (!CanSee(static_cast<Page>(CurrentTab()))) {
        // The window shows the levels of a guild that the player may just have left.
        levelWindow_->SetActive(false);
        rail->Select(HomePage());
    }
    Refresh();
}

void GuildScreen::TabEntered() {
    TabPanelScreen::TabEntered();
    UpdateTabs();
}

void GuildScreen::Refresh() {
    if (!IsOpen()) return;
    DataHandler::RefreshPlayerInGuild();
    // The guild goes on the stage before the page is refreshed, so a page such as the facilities
    // can replace it with a figure. UpdateTabs comes last, because it hides parts of the stage on
    // the square.
    if (guild.joined) ShowOnStage(*guild.joined);
    DrawLevel();
    TabPanelScreen::Refresh();
    UpdateTabs();
}

// The stage shows either an emblem or a figure, so each function that fills it hides the other.
void GuildScreen::ShowOnStage(const cGuild& shownGuild) {
    avatar->object->SetActive(false);
    emblemGroup_->SetActive(shownGuild.icon > 0);
    emblem_->Show(shownGuild);
    stageName_->SetText(shownGuild.name);
    // The parent is the plate behind the label. Hiding it avoids an empty plate while a new guild
    // has no name.
    stageName_->object->Parent()->SetActive(!shownGuild.name.empty());
}

void GuildScreen::ShowOnStage(const cGuildMember& member) {
    emblemGroup_->SetActive(false);
    avatar->object->SetActive(true);
    avatar->Show({.outfit = member.costumeView, .weapon = member.weaponView});
    stageName_->SetText(member.playerName);
    stageName_->object->Parent()->SetActive(true);
}

void GuildScreen::ShowFigureOnStage(const std::string& figure) {
    emblemGroup_->SetActive(false);
    avatar->object->SetActive(true);
    // Without a name of a figure, the player's own avatar appears.
    if (figure.empty())
        avatar->ShowPlayer();
    else
        avatar->ShowFigure(figure);
    stageName_->object->Parent()->SetActive(false);
}

void GuildScreen::DrawLevel() {
    const cGuild& joined = *guild.joined;
    level_->SetText(FormatString::TextLevel(joined.lv));
    // Level n is at index n - 1, so the second row is the next level, or null at the highest. With
    // starts at 500 and 800, 650 points show as 150 of 300.
    const auto *current = RowAt(guild.levels, joined.lv - 1), *next = RowAt(guild.levels, joined.lv);
    if (current && next)
        experience_->SetCount(joined.exp - current->exp, next->exp - current->exp);
    else
        experience_->SetMax();
}

void GuildScreen::ShowLevels() {
    // The lines are written anew each time, since the highlighted level can change. Without this,
    // each opening would add the whole list again.
    levelLines_->Clear();
    for (const dGuildLv& level : guild.levels) {
        const Color color = level.id == guild.joined->lv ? TextColors::Value : TextColors::Plain;
        levelLines_->AddValue(FormatString::TextLevel(level.id),
                              Text::Format(GetText("all_count_user"), level.maxUser), color, color);
    }
    levelWindow_->SetActive(true);
    ViewChanges::Add();
}

// Shows the tabs of the pages that the player can see. The square has no tabs, because its houses open the
// pages.
void GuildScreen::UpdateTabs() {
    // The square is left out even for members, so its own tab never appears.
    const bool onSquare = CurrentTab() == Square;
    for (int page = Join; page <= Facilities; ++page)
        rail->At(page).object->SetActive(!onSquare && page != Square && CanSee(static_cast<Page>(page)));
    for (Object* part : headBarParts_) part->SetActive(!onSquare);
    if (onSquare)
        for (Object* part : {emblemGroup_, stageName_->object->Parent()}) part->SetActive(false);
    title_->object->SetActive(!onSquare);
    title_->SetKey(TitleKeys.at(size_t(CurrentTab())));
    // Beyond the square the button leads back to it, and the icon says so.
    closeIcon_->SetSprite(CurrentTab() > Square ? "ui/back" : "ui/close");
}

// Asks for views in the same order in which CloseInnerView closes them: the level window, a view
// of the page, then the page itself. If the two orders differed, the back key would close
// something other than the view reported here.
int GuildScreen::InnerViewCode() const {
    constexpr int levelsCodeOffset = 17;
    if (levelWindow_->IsActiveSelf()) return Row().code + levelsCodeOffset;
    const int view = CurrentPanel().InnerViewCode();
    // A page beyond the square counts as a view within it, so that the back key returns to the square.
    return view == 0 && CurrentTab() > Square ? Code() : view;
}

void GuildScreen::CloseInnerView() {
    if (levelWindow_->IsActiveSelf()) {
        ButtonSound::Play();
        levelWindow_->SetActive(false);
    } else if (CurrentPanel().InnerViewCode() != 0) {
        ButtonSound::Play();
        CurrentPanel().CloseInnerView();
    } else {
        Sounds::PlayInterface(SoundName::GetGoods);  // This is also the sound of returning to the square.
        rail->Select(Square);
    }
}

// Corrects the local state after the server has refused a request. The subject names what the
// request was about: a member by userCode, a join request or a facility by id.
void GuildScreen::ProcessError(const ServerError& error, const GuildRequestSubject& subject) {
    switch (error.code) {
        case eErrorCode::GUILD_JOIN_GUILD:
        case eErrorCode::GUILD_NO_AUTH:
        case eErrorCode::GUILD_NO_GUILDJOINED:
        // These errors call for the whole state again. The Refresh below doesn't wait for it, but
        // FetchState refreshes the screen once more when the answer has been stored.
        case eErrorCode::GUILD_USER_OTHER: FetchState(); break;
        case eErrorCode::GUILD_JOIN_FULL:
            // A player without a guild gets just the Refresh.
            if (guild.joined) FetchState();
            break;
        case eErrorCode::GUILD_NO_USER: DataHandler::RemoveGuildMember(subject.userCode); break;
        case eErrorCode::GUILD_NO_JOIN: lobby_.RemoveRequest(subject.id); break;
        case eErrorCode::GUILD_NO_JOIN_REQ: ClearJoinRequest(); break;
        case eErrorCode::GUILD_FACILITY_MAX: HandleFullFacility(subject.id); break;
        case eErrorCode::GUILD_NO_SOS: guild.raidState->ticket = 0; break;
        case eErrorCode::GUILD_NO_FACILITY_CNT: Toast::OpenByKey("msg_noreincnt"); break;
        // Other errors leave the store unchanged, so there is nothing to redraw.
        default: return;
    }
    Refresh();
}

// Other members have donated until the facility reached the highest level that the guild's level allows.
void GuildScreen::HandleFullFacility(int facilityId) {
    // An id of 0 would become a huge index here and fail the check below.
    const auto index = size_t(facilityId - 1);
    if (index >= guild.facilityLevels.size() || guild.facilityLevels[index].empty()) return;
    const auto& levels = guild.facilityLevels[index];
    const int level = guild.joined->maxLv;
    // The number of rows is also the highest level. With 10 rows and a limit of 6, the toast asks
    // for guild level 7. With a limit of 10, it says that the highest level is reached.
    const bool hasNextLevel = level < int(levels.size());
    DataHandler::UpdateGuildFacility(
        {.facilityId = facilityId, .lv = level, .exp = GuildRules::MaxExp(levels, level)});
    Toast::Open(hasNextLevel ? Text::Format(GetText("guild_facility_needlv"), level + 1)
                             : GetText("error_maxlv"));
}
