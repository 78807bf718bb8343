#pragma once

#include <gtest/gtest.h>

#include <set>

#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/records/game_version.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "server/game_api.h"
#include "server/goods.h"

// The game API with the real tables and one new player, in virtual time and without HTTP.
//
//     Give(GoodsType::Currency, Currency::Gems, 5000);
//     const auto answer = Ask(Api::Rename, {"Nemo"});
//     EXPECT_EQ(Refusal(Api::Rename, {"x"}), eErrorCode::FORBIDDEN_NAME);
class HandlerFixture : public testing::Test {
protected:
    static inline const DateTime Start{2026, 3, 12, 9};

    // With a folder, players outlive a restart. Otherwise they are only in memory. With `standIns`, made-up
    // players are on the server, too.
    explicit HandlerFixture(std::string folder = {}, bool standIns = false)
        : folder_(std::move(folder)), standIns_(standIns) {
        Clock::UseVirtual(Start);
        Log::SetMinLevel(LogLevel::Error);
        Restart();
        SignIn("anna");
    }
    void Restart(const MasterTables& tables = Tables()) {
        constexpr uint64_t seed = 1;
        api_.reset();
        api_.emplace(tables, folder_, seed, headStart_, bannedWords_, standIns_);
    }
    ~HandlerFixture() override {
        Clock::UseDeviceClock();
        Log::SetMinLevel(LogLevel::Debug);
    }

    static const MasterTables& Tables() {
        static const MasterTables tables = [] {
            std::string error;
            auto loaded = MasterTables::Load(SOURCE_FOLDER "/content/tables", Start, error);
            if (!loaded) throw std::runtime_error(error);
            return std::move(*loaded);
        }();
        return tables;
    }
    static const nSystemData& Data() { return Tables().Data(); }

    // All further requests, edits and checks concern this account.
    void SignIn(std::string account, std::string gameStart = "G1") {
        Use(std::move(account), std::move(gameStart));
        Ask(Api::Login, {.server = server_});
    }
    // Switches to an account without signing in. `gameStart` is the id of the running game
    // (server/game_starts.h).
    void Use(std::string account, std::string gameStart) {
        accounts_.insert(account);
        account_ = std::move(account);
        gameStart_ = std::move(gameStart);
    }

    // Returns the answer. A refusal fails the test.
    template <class Body, class Answer>
    Answer Ask(const Endpoint<Body, Answer>& endpoint, const std::type_identity_t<Body>& body) {
        return Read<Answer>(Send(endpoint, Json::Write(body)));
    }
    template <class Answer>
    Answer Ask(const Endpoint<NoBody, Answer>& endpoint) {
        return Read<Answer>(Send(endpoint, {}));
    }

    // Returns why the request is refused, or NONE.
    template <class Body, class Answer>
    eErrorCode Refusal(const Endpoint<Body, Answer>& endpoint, const std::type_identity_t<Body>& body) {
        return ErrorCodeOf(Send(endpoint, Json::Write(body)));
    }
    template <class Answer>
    eErrorCode Refusal(const Endpoint<NoBody, Answer>& endpoint) {
        return ErrorCodeOf(Send(endpoint, {}));
    }

    void Edit(const std::function<void(Player&)>& edit) {
        api_->EditPlayers([&](const PlayerKey& key, Player& player) {
            if (key.account == account_) edit(player);
        });
    }
    void Give(int type, int id, const BigInt& count) {
        Edit([&](Player& player) { Grant(player, type, id, count); });
    }
    void Give(const HeadStart& headStart) {
        Edit([&](Player& player) { headStart.ApplyTo(player, Tables()); });
    }

    // Returns a copy of the stored player. If a new day has come, the server begins it for him first.
    Player Stored() {
        Player stored;
        Edit([&stored](Player& player) { stored = player; });
        return stored;
    }
    BigInt AmountOf(int type, int id) { return HeldAmount(Stored(), type, id); }

    // A change of these takes effect at the next Restart.
    HeadStart headStart_;
    WordList bannedWords_;

    int server_ = 1;         // The game server that accounts sign in to.
    std::string requestId_;  // A request with the id of an earlier one counts as its repetition.

private:
    template <class Body, class Answer>
    ApiAnswer Send(const Endpoint<Body, Answer>& endpoint, std::string body) {
        ApiAnswer answer =
            api_->Answer({.post = IsPosted(endpoint.method),
                          .path = endpoint.Path(),
                          .body = std::move(body),
                          .token = account_ + ".1",  // The part before the last dot is the account.
                          .start = gameStart_,
                          .id = requestId_,
                          .version = ProtocolVersion,
                          .server = server_});
        for (const std::string& account : accounts_)
            EXPECT_EQ(answer.body.find(":\"" + account + '"'), std::string::npos)
                << endpoint.Path() << " tells the secret by which " << account << " signs in";
        return answer;
    }
    // Throws at a refusal, because the test has no answer to go on with.
    template <class Answer>
    static Answer Read(const ApiAnswer& answer) {
        auto record = answer.status == 200 ? Json::Read<Answer>(answer.body) : std::nullopt;
        if (!record) throw std::runtime_error(answer.body);
        return std::move(*record);
    }
    static eErrorCode ErrorCodeOf(const ApiAnswer& answer) {
        return answer.status == 200 ? eErrorCode::NONE : Json::Read<ServerError>(answer.body)->code;
    }

    const std::string folder_;
    const bool standIns_;
    std::optional<GameApi> api_;
    std::string account_, gameStart_;
    std::set<std::string> accounts_;
};
