#pragma once

#include <string>
#include <string_view>

struct NoBody;  // of a request that sends nothing

enum class Method {
    Get,
    ChangingGet,  // travels as a GET, and is like a Post in all else
    Post,   // changes something: it is done once, and the client doesn't go on before it knows whether it was
    Report  // a POST that tells how things stand: the next one makes up for one that was lost
};

constexpr bool IsPosted(Method method) {
    return method == Method::Post || method == Method::Report;
}
constexpr bool IsDoneOnce(Method method) {
    return method == Method::Post || method == Method::ChangingGet;
}

// Whether a request may cross another on its way. Those that go by what a save has told the server, or that a
// save would tell anew, run one at a time.
enum class Turn { Any, OneAtATime };

// One operation of the game server: where it lies, what is sent and what is answered. Client and server both
// go by it, so a wrong record doesn't compile on either side.
template <class Body, class Answer>
struct Endpoint {
    std::string_view path;  // one that ends in "/" takes a count behind it
    Method method = Method::Post;
    Turn turn = Turn::Any;
    int count = 0;

    constexpr Endpoint Times(int times) const { return {path, method, turn, times}; }
    std::string Path() const {
        return std::string(path) + (path.ends_with('/') ? std::to_string(count) : "");
    }
};

// An operation that runs one at a time.
template <class Body, class Answer>
struct Queued : Endpoint<Body, Answer> {
    constexpr Queued(std::string_view path, Method method = Method::Post)
        : Endpoint<Body, Answer>{path, method, Turn::OneAtATime} {}
};
