#pragma once

#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>
#include <chrono>
#include <functional>
#include <memory>
#include <string>

using WebRequest = boost::beast::http::request<boost::beast::http::string_body>;

struct WebAnswer {
    int status = 200;
    std::shared_ptr<const std::string> body;  // Several answers can share one body.
    const char* contentType = "application/json";
    bool gzipped = false;
    bool truncated = false;  // Ends the connection before the last byte, as a simulated fault.
};

// Limits for clients. A client that exceeds them is refused or disconnected.
struct WebLimits {
    std::chrono::milliseconds requestTimeout{10'000};  // For receiving a whole request.
    // For the time between two requests. Proxies keep idle connections for 60 seconds.
    std::chrono::milliseconds idleTimeout{75'000};
    std::chrono::milliseconds answerTimeout{60'000};  // For sending an answer.
    size_t maxHeaderSize = 8 << 10;
    size_t maxBodySize = 64 << 10;  // Several times the size of a save.
    // Limits for all connections together. Beyond them, the server closes the connection with the largest
    // product of used memory and time spent waiting for its client.
    size_t maxConnections = 2000;
    size_t maxMemory = 32 << 20;
};

// Serves HTTP. A connection needs a thread only while its request is answered. The header of a request is
// checked before its body is read.
class WebServer {
public:
    // Called by several threads at once; it may wait for the disk, and must not throw.
    using Handler = std::function<WebAnswer(const WebRequest&)>;

    explicit WebServer(Handler handler, const WebLimits& limits = {});
    ~WebServer();  // Finishes the requests that are being answered, but may cut off long answers.

    // Returns the port, or 0 if it can't be used. Port 0 picks a free one. Without `everyInterface`, only
    // this machine can connect. Clients that connect before Serve is called wait for it.
    int Listen(int port, bool everyInterface);
    void Serve();  // Begins to answer.

private:
    class Listener;
    std::unique_ptr<Listener> listener_;
};
