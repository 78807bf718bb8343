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
    std::vector<std::pair<std::string, std::string>> headers;
    // The request fails after this time without a byte in either direction. Time without a Poll, as in a
    // pause, doesn't count.
    double timeoutSeconds = 30;
    size_t maxAnswerBytes = 32 << 20;
    // Uses a new connection. On a kept one that ends before the answer, the request would be sent again.
    bool sendOnce = false;
};

struct HttpAnswer {
    bool arrived = false;  // False after a failed connection, a timeout or a broken transfer.
    bool sent = false;     // False if the server can't have received the request.
    int status = 0;
    std::string body;
    std::string error;  // A sentence for the log, without any headers.
    bool IsOk() const { return arrived && status >= 200 && status < 300; }
};

// Sends HTTP requests and delivers their answers on the main thread, in Poll. Only http and https are
// allowed, and https servers are checked against the system's certificates. A request with headers follows no
// redirect, because headers may identify the player.
class HttpClient {
public:
    using AnswerHandler = std::function<void(const HttpAnswer&)>;

    virtual ~HttpClient() = default;
    virtual int Send(HttpRequest request, AnswerHandler onAnswer) = 0;  // Returns an id for Cancel.
    virtual void Cancel(int id) = 0;  // The request's handler is never called.
    virtual void CancelAll() = 0;
    // Calls the handlers of all finished requests, in the order of sending. Handlers may send and cancel.
    // With `wait` it first waits for every request in flight, as in virtual time, where a frame lasts until
    // its requests are answered.
    virtual void Poll(bool wait) = 0;
};

std::unique_ptr<HttpClient> MakeHttpClient();
HttpClient& Http();
void UseHttp(std::unique_ptr<HttpClient> client);
