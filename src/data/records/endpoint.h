#pragma once

#include <string>
#include <string_view>

struct NoBody;  // The body of a request without one.

// How a request is sent, and whether it is safe to lose or repeat it.
enum class Method {
    Get,
    ChangingGet,  // Sent as a GET, but otherwise like Post.
    // Changes something. The server does it only once, even if the request is repeated, and the client waits
    // for the answer.
    Post,
    // A POST that may be lost or repeated. It sends the current state, which the next one replaces, or only
    // asks for something.
    RepeatablePost
};

constexpr bool IsPosted(Method method) {
    return method == Method::Post || method == Method::RepeatablePost;
}
constexpr bool IsDoneOnce(Method method) {
    return method == Method::Post || method == Method::ChangingGet;
}

// Whether a request waits for others. Requests that need the values of the last save, or change values that
// saves contain, are sent one at a time. All others are sent immediately.
enum class Turn { Any, OneAtATime };

// A request that the game server answers: its path, and the records of its body and its answer. Client and
// server both use it, so a wrong record doesn't compile on either side.
template <class Body, class Answer>
struct Endpoint {
    std::string_view path;  // If it ends with "/", the number is added.
    Method method = Method::Post;
    Turn turn = Turn::Any;
    int number = 0;  // A count, an id or the like.

    constexpr Endpoint WithNumber(int value) const { return {path, method, turn, value}; }
    std::string Path() const {
        return std::string(path) + (path.ends_with('/') ? std::to_string(number) : "");
    }
};

// A request that is sent one at a time.
template <class Body, class Answer>
struct Queued : Endpoint<Body, Answer> {
    constexpr Queued(std::string_view path, Method method = Method::Post)
        : Endpoint<Body, Answer>{path, method, Turn::OneAtATime} {}
};
