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

// What a refused request was about.
struct GuildSubject {
    std::string userCode;  // a member
    int id = 0;            // an application or a facility
};

// The guild. A player without a guild finds or founds one here. A member comes to the square, whose houses
// open the other pages; from each of them the arrow and the back key lead to the square again.
//
// A guild request that fails tells the screen, which draws the same conclusions for all:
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

    // Shows a guild's emblem or a member on the stage. The default is the emblem of the player's guild.
    void Feature(const cGuild& guild);
    void Feature(const cGuildMember& member);
    void FeatureFigure(const std::string& figure = {});  // without a name; an empty one is the hero

    Routine Fetch();       // the state anew, and what has changed in the player's membership
    void ForgetRequest();  // the request to join was withdrawn, or is gone
    // The player has joined or founded a guild.
    void Joined(const nGuildReturn& answer, const char* message);
    // Call it after the player has joined, founded or left a guild. It shows the pages that he may see now.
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
    bool Fits(Page page) const;  // whether the player may see it, by his membership
    void ShowPages();
    void DrawLevel();
    void ShowLevels();
    void FacilityIsFull(int facility);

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
    std::vector<Object*> headBar_;  // what the square hides of the head
    DateTime staleAt_;              // when an opening asks for the state again
    DateTime turnsAt_;              // when the raid's season ends, has its results or begins
    bool fetching_ = false;
    bool fetched_ = false;  // for the opening that follows
    LobbyMusic music_;
};
