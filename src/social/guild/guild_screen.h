#pragma once

#include <array>
#include <string>
#include <vector>

#include "assets/lobby_music.h"
#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "data/records/server_error.h"
#include "social/guild/facilities_panel.h"
#include "social/guild/found_panel.h"
#include "social/guild/guild_square.h"
#include "social/guild/join_panel.h"
#include "social/guild/lobby_panel.h"
#include "social/guild/quests_panel.h"
#include "social/guild/raid_panel.h"
#include "social/guild/ranking_panel.h"
#include "social/guild/shop_panel.h"
#include "ui/plan/panel_screen.h"

class Emblem;
class Gauge;
class Image;
class Label;
class Lines;

// The subject of a failed request.
struct GuildSubject {
    std::string userCode;  // The code of a member.
    int id = 0;            // The id of a request to join or a facility.
};

// The screen of the guild. A player without a guild joins or creates one here. Members see the square, whose
// houses open the other pages. The arrow and the back key return from each page to the square.
//
// Panels pass the errors of their requests to the screen, which handles them for all pages:
//
//     const auto answer = co_await request.Send(Api::Donate, {facility, paid});
//     if (!answer) co_return guild_.ProcessError(request.Error(), {.id = facility});
class GuildScreen : public PanelScreen {
public:
    enum Page { Join, Found, Square, Lobby, Quests, Raid, Ranking, Shop, Facilities };

    void Bind(Binder& bind) override;
    std::string LockedText(const Opening&) const override;
    void Refresh() override;
    void NewDay() override { Refresh(); }
    void EverySecond() override;

    void Show(Page page);
    bool HasNews(Page page) const { return panels_.at(size_t(page))->Badge(); }

    void ProcessError(const ServerError& error, const GuildSubject& about = {});
    void Refused(const ServerError& error) override { ProcessError(error); }

    // Shows a guild's emblem or a member on the stage. Refresh shows the emblem of the player's guild.
    void Feature(const cGuild& guild);
    void Feature(const cGuildMember& member);
    void FeatureFigure(const std::string& figure = {});  // Shows no name. The default is the hero.

    Routine Fetch();       // Fetches the guild's state, and shows news of the player's membership.
    void ForgetRequest();  // The request to join was withdrawn or decided.
    // Call it after the player has joined or created a guild.
    void Joined(const nGuildReturn& answer, const char* message);
    // Call it after the player has joined, created or left a guild. It shows the pages that he can see now.
    void MembershipChanged();

private:
    bool ConfirmOpen(const Opening& opening) override;
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    int InnerView() const override;
    void CloseInnerView() override;

    Routine FetchAndOpen(Opening opening);
    void FollowMembers();
    GuildPanel& Panel() const { return *panels_.at(size_t(Tab())); }
    Page Home() const;
    bool Fits(Page page) const;  // Depends on the player's membership.
    void ShowPages();
    void DrawLevel();
    void ShowLevels();
    void FacilityIsFull(int facilityId);

    JoinPanel join_{*this};
    FoundPanel found_{*this};
    GuildSquare square_{*this};
    LobbyPanel lobby_{*this};
    QuestsPanel quests_{*this};
    RaidPanel raid_{*this};
    RankingPanel ranking_{*this};
    ShopPanel shop_{*this};
    FacilitiesPanel facilities_{*this};
    const std::array<GuildPanel*, 9> panels_ = {&join_, &found_,   &square_, &lobby_,     &quests_,
                                                &raid_, &ranking_, &shop_,   &facilities_};

    Label *title_ = nullptr, *featured_ = nullptr, *level_ = nullptr;
    Object *emblemPiece_ = nullptr, *levels_ = nullptr;
    Emblem* emblem_ = nullptr;
    Gauge* experience_ = nullptr;
    Lines* levelLines_ = nullptr;
    Image* closeIcon_ = nullptr;
    std::vector<Object*> headBar_;  // The square hides these parts of the head.
    DateTime staleAt_;              // The next opening after this time fetches the state again.
    DateTime turnsAt_;              // The time at which the raid's season ends, has results or begins.
    bool fetching_ = false;
    bool fetched_ = false;  // The next opening needn't fetch again.
    LobbyMusic music_;
};
