/*
 * Gives the tests a second player who talks to the local server by plain HTTP requests. The
 * constructor logs in, takes a name and reads the user code; after that, Ask sends a typed body to
 * an endpoint and returns the typed answer.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <type_traits>
#include <utility>

#include "core/global.h"
#include "data/records/answers/guild.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/play_data.h"
#include "engine/base/http.h"
#include "engine/base/json.h"
#include "session/net/addresses.h"

// Another player on the same server, who sends requests without a client. His name is almost as wide as
// names can be, so that tests notice where long names don't fit.
class Friend {
public:
    explicit Friend(std::string account) : account_(std::move(account)) {
        Ask(Api::Login, {.server = 1});
        // "mossy" becomes "WWWWWWWWWm". Accounts with the same first letter therefore share a
        // name, but not a user code.
        name = "WWWWWWWWW" + account_.substr(0, 1);
        Ask(Api::Rename, {name});
        userCode = Ask(Api::PlayData).playUser->userCode;
    }

    // The body's type is taken from the endpoint alone, which lets callers pass a braced list such
    // as {.server = 1}.
    template <class Body, class Answer>
    Answer Ask(const Endpoint<Body, Answer>& endpoint, const std::type_identity_t<Body>& body) {
        return Send(endpoint, Json::Write(body));
    }
    template <class Answer>
    Answer Ask(const Endpoint<NoBody, Answer>& endpoint) {
        return Send(endpoint, {});
    }

    std::string name, userCode;

private:
    template <class Body, class Answer>
    Answer Send(const Endpoint<Body, Answer>& endpoint, std::string body) {
        Answer answer;
        const auto http = MakeHttpClient();
        http->Send({.url = Addresses::ApiUrl(endpoint.Path()),
                    .post = IsPosted(endpoint.method),
                    .body = std::move(body),
                    .headers = {{"Content-Type", "application/json"},
                                {"Game-Version", std::to_string(Global::GameVersion)},
                                {"Device-ID", account_},
                                {"Access-Token", account_ + ".1"},  // The account and the token's number.
                                {"server", "1"}}},
                   [&](const HttpAnswer& received) {
                       // A failed request marks the test as failed but doesn't stop it. The caller
                       // then gets a default answer, unless the body can still be read.
                       EXPECT_TRUE(received.IsOk()) << endpoint.Path() << ": " << received.body;
                       if (auto read = Json::Read<Answer>(received.body)) answer = std::move(*read);
                   });
        // The callback refers to the local answer, so it has to run before this method returns.
        http->Poll(true);
        return answer;
    }

    std::string account_;
};
