#pragma once

#include <array>
#include <string>
#include <vector>

#include "assets/lobby_music.h"
#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "data/records/server_error.h"
#include "social/guild/create_panel.h"
#include "social/guild/facilities_panel.h"
#include "social/guild/guild_square.h"
#include "social/guild/join_panel.h"
#include "social/guild/lobby_panel.h"
#include "social/guild/quests_panel.h"
#include "social/guild/raid_panel.h"
#include "social/guild/ranking_panel.h"
#include "social/guild/shop_panel.h"
#include "ui/plan/tab_panel_screen.h"

class Emblem;
class Gauge;
class Image;
class Label;
class InfoLines;

// The subject of a failed request.
struct GuildRequestSubject {
    std::string userCode;  // The code of a member.
    int id = 0;            // The id of a facility or of a request to join.
};

// The screen of the guild. A player without a guild joins or creates one here. Members see the square, whose
// houses open the other pages. On these, the close button becomes an arrow. It returns to the square, and so
// does the back key.
//
// Panels pass the errors of their requests to the screen, which handles them for all pages:
//
//     const auto answer = co_await request.Send(Api::DonateToFacility, {.sid = facility});
//     if (!answer) co_return guildScreen_.ProcessError(request.Error(), {.id = facility});
class GuildScreen : public TabPanelScreen {
public:
    enum Page { Join, Create, Square, Lobby, Quests, Raid, Ranking, Shop, Facilities };

    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments&) const override;
    void Refresh() override;
    void NewDay() override { Refresh(); }

    void Show(Page page);

    void ProcessError(const ServerError& error, const GuildRequestSubject& subject = {});
    void RequestRefused(const ServerError& error) override { ProcessError(error); }

    // Shows a guild's emblem or a member on the stage. Refresh shows the emblem of the player's guild, unless
    // the open page shows something else in its Draw.
    void ShowOnStage(const cGuild& guild);
    void ShowOnStage(const cGuildMember& member);
    void ShowFigureOnStage(const std::string& figure = {});  // Shows no name. The default is the hero.

    void ClearJoinRequest();  // Call it after the player's request to join was withdrawn or decided.
    // Call it after the player has joined or created a guild.
    void OnJoined(const nGuildReturn& answer, const char* messageKey);
    // Call it after the player has joined, created or left a guild. It shows the pages that he can see now.
    void OnMembershipChanged();

    Routine FetchState();  // Fetches the guild's state, and shows news of the player's membership.
    bool IsStateFresh() const;

private:
    bool ConfirmOpen(const ScreenArguments& arguments) override;
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void TabEntered() override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

    Routine FetchAndOpen(ScreenArguments arguments);
    GuildPanel& CurrentPanel() const { return *panels_.at(size_t(CurrentTab())); }
    Page HomePage() const;
    bool CanSee(Page page) const;  // Depends on the player's membership.
    void UpdateTabs();
    void DrawLevel();
    void ShowLevels();
    void HandleFullFacility(int facilityId);

    JoinPanel join_{*this};
    CreatePanel create_{*this};
    GuildSquare square_{*this};
    LobbyPanel lobby_{*this};
    QuestsPanel quests_{*this};
    RaidPanel raid_{*this};
    RankingPanel ranking_{*this};
    ShopPanel shop_{*this};
    FacilitiesPanel facilities_{*this};
    const std::array<GuildPanel*, 9> panels_ = {&join_, &create_,  &square_, &lobby_,     &quests_,
                                                &raid_, &ranking_, &shop_,   &facilities_};

    Label *title_ = nullptr, *stageName_ = nullptr, *level_ = nullptr;
    Object *emblemGroup_ = nullptr, *levelWindow_ = nullptr;
    Emblem* emblem_ = nullptr;
    Gauge* experience_ = nullptr;
    InfoLines* levelLines_ = nullptr;
    Image* closeIcon_ = nullptr;
    std::vector<Object*> headBarParts_;  // The square hides these parts of the head.
    DateTime stateExpiresAt_;            // The next opening after this time fetches the state again.
    bool fetchedForOpening_ = false;     // The next opening needn't fetch again.
    LobbyMusic music_;
};
