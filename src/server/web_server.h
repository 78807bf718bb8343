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
    std::shared_ptr<const std::string> body;  // many may be receiving the same one
    const char* type = "application/json";
    bool packed = false;     // the body is gzip
    bool brokenOff = false;  // the connection ends before the last byte
};

// The limits of one client. A client that exceeds them is refused or disconnected.
struct WebLimits {
    std::chrono::milliseconds request{10'000};  // until it has arrived whole
    std::chrono::milliseconds idle{75'000};     // between two requests; proxies keep theirs for 60 seconds
    std::chrono::milliseconds answer{60'000};   // until it has been received
    size_t header = 8 << 10;
    size_t body = 64 << 10;  // ten times a save
    // Limits for all connections together. Beyond them, the server closes the connection that has held the
    // most memory for the longest time.
    size_t connections = 2000;
    size_t memory = 32 << 20;
};

// Serves HTTP. A connection costs a thread only while its request is answered, and a request is judged by its
// header before anything else is read.
class WebServer {
public:
    // Called by several threads at once; it may wait for a disk, and throws nothing.
    using Handler = std::function<WebAnswer(const WebRequest&)>;

    explicit WebServer(Handler handler, const WebLimits& limits = {});
    ~WebServer();  // finishes the answers that are being worked on

    int Listen(int port, bool everyInterface);  // returns the port: a free one for 0; 0 if it is taken

private:
    class Listener;
    std::unique_ptr<Listener> listener_;
};
