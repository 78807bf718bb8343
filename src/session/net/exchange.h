#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/records/endpoint.h"
#include "data/records/server_error.h"
#include "engine/base/http.h"

struct RequestOptions {
    bool cover = true;  // Ignores touches until the answer is handled.
    int retries = 0;
    bool login = true;  // The player must be signed in.
    int server = -1;    // The number of the game server; -1 is the player's server.
    // For requests in the background. They fail soon if there is no network or no answer, and show only
    // errors that end the game.
    bool quiet = false;
};

// The reason why an attempt has failed.
struct Setback {
    enum Kind {
        SignedOut,
        Unreached,   // The request never reached the server, or the server was too busy.
        Lost,        // The connection broke. The server may have handled the request.
        Empty,       // The response has no body.
        Unreadable,  // The response can't be parsed.
        Turned,      // A proxy or gateway has answered instead of the game server.
        Refused      // The game server has answered with an error code.
    } kind;
    ServerError error;
    int httpStatus = 0;

    bool MayHaveBeenDone() const { return kind == Lost || kind == Empty || kind == Unreadable; }
};

// A request with all its attempts: what is sent, and the result.
struct Exchange {
    std::string url;
    Method method = Method::Get;
    Turn turn = Turn::Any;
    std::string body;
    RequestOptions options;
    bool isFile = false;  // A file of the content bucket: any text is a valid response.
    // Parses the response. Returns false and sets `error` if that fails.
    std::function<bool(const std::string& text, std::string& error)> read;

    std::string id;                  // The server recognizes a repeated request by it.
    std::optional<Setback> setback;  // The failure of the last attempt; empty after a success.
    bool done = false;

    HttpRequest Written() const;
    // Handles the response of one attempt. Returns nothing on success; the store then holds what the answer
    // grants and takes.
    std::optional<Setback> Take(const HttpAnswer& answer) const;
};
