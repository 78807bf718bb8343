#pragma once

#include <span>
#include <string>
#include <string_view>

#include "data/records/endpoint.h"
#include "engine/base/json.h"
#include "server/call.h"

// The senders that a path accepts, and how much the server loads of them. A player's requests are accepted
// only from the start of the game that signed in last: see game_starts.h.
enum class Access {
    Everyone,
    SignedIn,  // Any account, even without a player on this server.
    CardOnly,  // A player, without his document. Saves time if the handler doesn't need it.
    Player     // A player with his document.
};

// One path of the game API.
struct Route {
    Method method;
    std::string_view path;
    Access access;
    eErrorCode (*handle)(Call& call, std::string_view body, std::string& answer);
};

// Returns the table of all requests that the server answers.
std::span<const Route> Routes();

// Reads the request, calls the handler and writes its answer. A handler is `Reply<Answer> Name(Call&)` or
// `Reply<Answer> Name(Call&, const Body&)`; `Reply<SerializedAnswer<Answer>>` returns an answer as JSON.
// Fixed values of a route are passed before the body.
template <auto Handler, class Body, class Answer, auto... fixed>
eErrorCode Handle(Call& call, std::string_view text, std::string& answer) {
    const auto reply = [&] {
        if constexpr (std::is_same_v<Body, NoBody>) {
            return Handler(call, fixed...);
        } else {
            const auto body = Json::Read<Body>(text, nullptr, Json::Form::Request);
            return body ? Handler(call, fixed..., *body) : eErrorCode::BAD_REQUEST_VALIDATION;
        }
    }();
    if (!reply) return reply.Refusal();
    if constexpr (requires(Answer record) { record.playCurrencyUsed; })
        // The answer has this record already, so it isn't added again.
        if (call.loadedPlayer) call.loadedPlayer->news.playCurrencyUsed.reset();
    if constexpr (std::is_same_v<decltype(reply), const Reply<SerializedAnswer<Answer>>>)
        answer = (*reply).text;
    else
        answer = Json::Write<Answer>(*reply);
    return eErrorCode::NONE;
}

// Example: Serve<Summons::Buy, eGachaType::Pet> calls Summons::Buy(call, eGachaType::Pet, body).
template <auto Handler, auto... fixed, class Body, class Answer>
constexpr Route Serve(const Endpoint<Body, Answer>& endpoint, Access access = Access::Player) {
    return {endpoint.method, endpoint.path, access, &Handle<Handler, Body, Answer, fixed...>};
}
