#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/records/endpoint.h"
#include "data/records/server_error.h"
#include "engine/base/http.h"

struct RequestOptions {
    bool cover = true;  // holds the input cover until the answer is handled
    int retries = 0;
    bool login = true;  // the player must be signed in
    int server = -1;    // the number of the game server; -1 is the player's own
    // For requests in the background: they fail soon without a network or an answer, and show the player only
    // errors that end the game.
    bool quiet = false;
};

// The reason why an attempt has failed.
struct Setback {
    enum Kind {
        SignedOut,
        Unreached,   // the request never reached the server, or the server was too busy
        Lost,        // the connection broke; the server may have handled the request
        Empty,       // the response has no body
        Unreadable,  // the response can't be parsed
        Turned,      // a proxy or gateway has answered instead of the game server
        Refused      // the game server has answered with an error code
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
    bool isFile = false;  // a file of the content bucket, so that any text is a valid response
    // Parses the response. Returns false and sets `error` if that fails.
    std::function<bool(const std::string& text, std::string& error)> read;

    std::string id;                  // the id by which the server recognizes a repeated request
    std::optional<Setback> setback;  // why the last attempt has failed; empty after a success
    bool done = false;

    HttpRequest Written() const;
    // Handles the response of one attempt. Returns nothing on success; the store then holds what the answer
    // grants and takes.
    std::optional<Setback> Take(const HttpAnswer& answer) const;
};
