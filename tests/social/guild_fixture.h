/*
 * Prepares a player in the real client for guild tests and lets friends act beside him on the same
 * server. EnterFarAhead brings the player in, Found lets a friend create a guild from a Plan, and
 * Reopen and Stands deal with the screen and its toast. Friends change the server's state only, so
 * the client notices what they did when it asks next.
 */
#pragma once

#include <string>
#include <type_traits>
#include <utility>

#include "data/records/api.h"
#include "data/records/guild.h"
#include "data/records/play_data.h"
#include "data/store/guild.h"
#include "data/store/player.h"
#include "engine/base/http.h"
#include "engine/base/json.h"
#include "session/net/addresses.h"
#include "tests/app/screen_fixture.h"

// The player in the real client, who has come far enough for guilds, and friends of his on the same server.
class GuildScreenFixture : public ScreenFixture {
protected:
    // Another player, who acts by requests alone. Names are as wide as they can be.
    class Friend {
    public:
        explicit Friend(std::string account) : account_(std::move(account)) {
            // The login comes first, as the later requests act for this account. The code
            // identifies the friend in requests of other players.
            Ask(Api::Login, {.server = 1});
            name = "WWWWWWWWW" + account_.substr(0, 1);
            Ask(Api::Rename, {name});
            code = Ask(Api::PlayData).playUser->userCode;
        }

        template <class Body, class Answer>
        Answer Ask(const Endpoint<Body, Answer>& endpoint, const std::type_identity_t<Body>& body) {
            return Send(endpoint, Json::Write(body));
        }
        // Serves endpoints that take no body, and sends an empty one.
        template <class Answer>
        Answer Ask(const Endpoint<NoBody, Answer>& endpoint) {
            return Send(endpoint, {});
        }

        std::string name, code;

    private:
        template <class Body, class Answer>
        Answer Send(const Endpoint<Body, Answer>& endpoint, std::string body) {
            // Stays at its defaults if the answer can't be read, so members that callers
            // dereference may then be unset.
            Answer answer;
            const auto http = MakeHttpClient();
            http->Send({.url = Addresses::OfApi(endpoint.Path()),
                        .post = IsPosted(endpoint.method),
                        .body = std::move(body),
                        .headers = {{"Content-Type", "application/json"},
                                    {"Game-Version", "3"},
                                    {"Device-ID", account_},
                                    {"Access-Token", account_ + ".1"},
                                    {"server", "1"}}},
                       [&](const HttpAnswer& told) {
                           EXPECT_TRUE(told.Ok()) << endpoint.Path() << ": " << told.body;
                           if (auto read = Json::Read<Answer>(told.body)) answer = std::move(*read);
                       });
            // Has to deliver the answer before the method returns, because the callback writes
            // into a local variable.
            http->Poll(true);
            return answer;
        }

        std::string account_;
    };

    void EnterFarAhead() {
        // The stage is read from the game's constants, so the fixture follows if guilds open
        // earlier or later.
        EnterAs({.stage = dConst().guildOpenStage, .level = 100, .goods = "Currency, FreeGems, 2000"});
    }
    static cGuild Plan(const std::string& name, eJoinType joinType = eJoinType::Free) {
        // Forty wide letters in the notice show whether the views have room for a long one.
        return {.joinType = joinType, .icon = 3, .color = 2, .name = name, .notice = std::string(40, 'W')};
    }
    static int Found(Friend& leader, const std::string& name, eJoinType joinType = eJoinType::Free) {
        // Relies on the answer holding the new guild, so the friend must be able to found one.
        return leader.Ask(Api::CreateGuild, Plan(name, joinType)).guild->id;
    }
    // Comes back to the guild, by its button.
    void Reopen() {
        Screens::Shut("Guild");
        // Half a second lets the screen finish closing before its button is used again.
        Run(0.5);
        OpenScreen("Guild");
    }
    static bool Stands(const std::string& text) { return Says("toastTop/message") == text; }
};
