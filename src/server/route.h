#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "server/call.h"

// Whom a path serves.
enum class Access {
    Everyone,
    SignedIn,  // an account; it may have no player on this server yet
    Player
};

// One path of the game API.
struct Route {
    bool post;
    std::string_view path;
    Access access;
    eErrorCode (*handle)(Call& call, std::string_view body, std::string& answer);
};

// The one table of everything that the server answers.
std::span<const Route> Routes();

template <class Function>
struct HandlerOf;
template <class Answer>
struct HandlerOf<Reply<Answer> (*)(Call&)> {
    template <auto Handler>
    static Reply<Answer> Run(Call& call, std::string_view) {
        return Handler(call);
    }
};
template <class Answer, Record Body>
struct HandlerOf<Reply<Answer> (*)(Call&, const Body&)> {
    template <auto Handler>
    static Reply<Answer> Run(Call& call, std::string_view text) {
        const auto body = Json::Read<Body>(text);
        if (!body) return eErrorCode::BAD_REQUEST_VALIDATION;
        return Handler(call, *body);
    }
};

// Makes a handler `Reply<Answer> Name(Call&)` or `Reply<Answer> Name(Call&, const Body&)` a row of the table.
template <auto Handler>
eErrorCode Handle(Call& call, std::string_view body, std::string& answer) {
    const auto reply = HandlerOf<decltype(Handler)>::template Run<Handler>(call, body);
    if (!reply) return reply.Why();
    if constexpr (std::is_same_v<std::decay_t<decltype(*reply)>, std::string>)
        answer = *reply;  // text that is ready
    else
        answer = Json::Write(*reply);
    return eErrorCode::NONE;
}

template <auto Handler>
constexpr Route Get(std::string_view path, Access access = Access::Player) {
    return {false, path, access, &Handle<Handler>};
}
template <auto Handler>
constexpr Route Post(std::string_view path, Access access = Access::Player) {
    return {true, path, access, &Handle<Handler>};
}
