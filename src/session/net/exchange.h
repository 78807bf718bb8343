#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/records/endpoint.h"
#include "data/records/server_error.h"
#include "engine/base/http.h"

struct RequestOptions {
    bool cover = true;  // hold the input cover until the answer is handled
    int retries = 0;
    bool login = true;  // needs the signed-in player
    int server = -1;    // -1: the player's own
};

// Why one attempt brought no answer.
struct Setback {
    enum Kind {
        SignedOut,
        Unreached,   // the server hasn't heard of it, or was too busy to listen
        Lost,        // on the way there or back
        Empty,       // what came says nothing
        Unreadable,  // what came is no answer to this
        Turned,      // away by something that doesn't speak the game's language
        Refused      // by the game
    } kind;
    ServerError error;
    int httpStatus = 0;

    bool MayHaveBeenDone() const { return kind == Lost || kind == Empty || kind == Unreadable; }
};

// One request over all its attempts: what is sent, and what came of it.
struct Exchange {
    std::string url;
    Method method = Method::Get;
    Turn turn = Turn::Any;
    std::string body;
    RequestOptions options;
    bool isFile = false;  // of the content bucket: any text will do
    // Takes an answer's text in; false, and the cause, where it can't be read.
    std::function<bool(const std::string& text, std::string& error)> read;

    std::string id;                  // by which the server knows a request that comes again
    std::optional<Setback> setback;  // of the last attempt
    bool done = false;

    HttpRequest Written() const;
    // Returns nothing on success. By then the store has what the answer grants and takes.
    std::optional<Setback> Take(const HttpAnswer& answer) const;
};
