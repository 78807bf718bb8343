#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/records/endpoint.h"
#include "data/records/server_error.h"
#include "engine/base/http.h"

struct RequestOptions {
    static constexpr int AllServers = 0, PlayersServer = -1;

    bool coversInput = true;  // Ignores touches until the answer is handled.
    // How often a failed request is sent again. A request that changes something is also repeated if its
    // answer gets lost; these repeats don't count.
    int retries = 0;
    // Repeats the request until the server accepts or refuses it, even if it is away. If the server only
    // reports that it has failed itself, it is given up after five minutes. Set for what the player can't do
    // again, such as the result of a fight.
    bool mustArrive = false;
    bool needsSignIn = true;           // The player must be signed in.
    int serverNumber = PlayersServer;  // The game server that the request is about, from 1.
    // Set for requests in the background. They don't wait for the network, are repeated at most twice after
    // a lost answer, and show only errors that end the game.
    bool quiet = false;
};

// The reason why an attempt has failed.
struct RequestFailure {
    enum Kind {
        SignedOut,
        Unreachable,     // The request never reached the server, or the server was too busy.
        ConnectionLost,  // The connection broke. The server may have handled the request.
        EmptyAnswer,     // The answer has no body, or only null; with a ledger also only {}.
        InvalidAnswer,   // The answer can't be parsed.
        GatewayError,    // A proxy or gateway has answered instead of the game server, or a file is missing.
        Refused          // The game server has answered with an error code.
    } kind;
    ServerError error;
    int httpStatus = 0;

    bool MayHaveBeenHandled() const {
        return kind == ConnectionLost || kind == EmptyAnswer || kind == InvalidAnswer ||
               (kind == GatewayError && httpStatus >= 500);
    }
};

// A request with all its attempts: what is sent, and the result.
struct RequestState {
    std::string url;
    Method method = Method::Get;
    Turn turn = Turn::Any;
    std::string body;
    RequestOptions options;
    bool isFile = false;  // Downloads a file, so any text is a valid answer.
    // Parses the answer. Returns false and sets `error` if that fails.
    std::function<bool(const std::string& text, std::string& error)> parse;

    std::string id;                         // The server recognizes a repeated request by it.
    std::optional<RequestFailure> failure;  // The failure of the last attempt; empty after a success.
    bool done = false;

    HttpRequest MakeHttpRequest() const;
    // Handles the answer to one attempt. Returns nothing on success; the store then holds what the answer
    // grants and takes.
    std::optional<RequestFailure> HandleAnswer(const HttpAnswer& answer) const;
};
