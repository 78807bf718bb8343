#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

struct HttpRequest {
    std::string url;
    bool post = false;
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;  // sent in this order
    // Seconds without a byte after which a request is given up. Time without a poll, as in a pause, doesn't
    // count.
    double silenceSeconds = 30;
    size_t largestAnswer = 32 << 20;
};

struct HttpAnswer {
    bool arrived = false;  // false: no connection, a time-out, or a broken transfer
    bool sent = false;     // false: the server can't have heard of the request
    int status = 0;
    std::string body;
    std::string error;  // a sentence for the log; never holds headers
    bool Ok() const { return arrived && status >= 200 && status < 300; }
};

// Requests whose answers come on the frame loop. Https is checked against the system's certificates; other
// schemes than http and https are refused. A request with headers isn't redirected: they may name the player.
class HttpClient {
public:
    using Done = std::function<void(const HttpAnswer&)>;

    virtual ~HttpClient() = default;
    virtual int Send(HttpRequest request, Done done) = 0;  // answers a number for Cancel
    virtual void Cancel(int number) = 0;                   // its `done` is never called
    virtual void CancelAll() = 0;
    virtual int InFlight() const = 0;
    // Delivers what has arrived, in the order of sending; a `done` may send and cancel. With `wait` it first
    // waits for every answer in flight: in virtual time a frame takes as long as its requests.
    virtual void Poll(bool wait) = 0;
};

std::unique_ptr<HttpClient> MakeHttpClient();
HttpClient& Http();
void UseHttp(std::unique_ptr<HttpClient> client);
