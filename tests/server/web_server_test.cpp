/*
 * Runs a WebServer inside the test process and talks to it over RawConnection, so that malformed,
 * slow, oversized and simultaneous requests can be sent byte by byte. Start gives the server a
 * handler that counts requests and echoes their bodies, with two paths for a slow and a large
 * answer. A test picks its limits, sends text and judges the server by what Receive returns, where
 * status 0 means that the connection ended without an answer. Honest requests sent in between show
 * whether bad clients delay others.
 */
#include "server/web_server.h"

#include <atomic>
#include <list>
#include <thread>

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "tests/server/raw_connection.h"

// The web server refuses or disconnects broken and hostile clients, while honest ones get quick answers.
namespace {

using namespace std::chrono_literals;
using Steady = std::chrono::steady_clock;

// The length matches the five bytes of the body, so this text can be sent twice in a row on one
// connection and still be read as two requests.
const std::string HonestRequest = "POST /echo HTTP/1.1\r\nContent-Length: 5\r\n\r\nhello";

// Returns the header alone. Callers append as much of the body as they like, so they can announce
// bytes that never come.
std::string HeaderWithLength(size_t length) {
    return fmt::format("POST /x HTTP/1.1\r\nContent-Length: {}\r\n\r\n", length);
}

class WebServerTest : public testing::Test {
protected:
    // A second call within a test replaces the server and the port, so connections made earlier
    // belong to the server that is gone.
    void Start(const WebLimits& limits = {}) {
        server_ = std::make_unique<WebServer>(
            [this](const WebRequest& request) -> WebAnswer {
                // Counted before the handler does anything else, so a test that sees the count
                // rise knows that the handler is at work, for example still sleeping for /slow.
                requests_++;
                if (request.target() == "/slow") std::this_thread::sleep_for(100ms);
                // Shares the string instead of copying it. Its use count therefore stays above 1
                // for as long as the server holds the answer.
                if (request.target() == "/large") return {.body = large_};
                return {.body = std::make_shared<std::string>(request.body())};
            },
            limits);
        constexpr int anyFreePort = 0;
        constexpr bool everyInterface = false;
        port_ = server_->Listen(anyFreePort, everyInterface);
        ASSERT_GT(port_, 0);
        server_->Serve();
    }
    RawConnection Connect(std::string_view text = {}) {
        RawConnection connection(port_);
        connection.Send(text);
        return connection;
    }
    // Adds one to requests_, which tests that compare the count must allow for. The bound is the
    // default timeout, even if the test started the server with a shorter one.
    void ExpectHonestAnswer() {
        const auto start = Steady::now();
        EXPECT_EQ(Connect(HonestRequest).Receive().body, "hello");
        EXPECT_LT(Steady::now() - start, WebLimits().requestTimeout) << "it waited for another client";
    }

    // Both requests_ and large_ stand before server_ because members are destroyed in reverse
    // order: the server must go first, since its handler uses them.
    std::atomic<int> requests_ = 0;
    const std::shared_ptr<const std::string> large_ = std::make_shared<std::string>(20'000'000, 'x');
    std::unique_ptr<WebServer> server_;
    int port_ = 0;
};

TEST_F(WebServerTest, RefusesInvalidRequestsByTheirHeader) {
    Start();
    const std::string line = "X-Line: " + std::string(100, 'x') + "\r\n", get = "GET /x HTTP/1.1\r\n";
    std::string lines = get;
    // Each line has 110 bytes, so this makes 22 MB of header lines without the empty line that
    // would end the header.
    for (int i = 0; i < 200'000; i++) lines += line;
    // Some cases announce a body that they don't send, so the refusal has to come from the header
    // alone. The first one promises 9 bytes and sends none.
    const struct {
        const char* what;
        std::string text;
        int status;
    } cases[] = {
        {"a compressed body", "POST /x HTTP/1.1\r\nContent-Encoding: gzip\r\nContent-Length: 9\r\n\r\n", 415},
        {"a body in chunks", "POST /x HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\nfffffff\r\n", 411},
        {"a body without a length", "POST /x HTTP/1.1\r\n\r\n{}", 411},
        {"two lengths", "POST /x HTTP/1.1\r\nContent-Length: 1\r\nContent-Length: 9\r\n\r\n{}", 400},
        {"the header of a body that is too long", HeaderWithLength(WebLimits().maxBodySize + 1), 413},
        {"a body that is too long, sent completely",
         HeaderWithLength(9'000'000) + std::string(9'000'000, 'x'), 413},
        {"a header without an end", lines, 431},
        {"a line without an end", get + "X: " + std::string(20'000'000, 'x'), 431},
        {"a method that isn't supported", "DELETE /x HTTP/1.1\r\n\r\n", 405},
        {"no HTTP", "hello\r\n\r\n", 400},
    };
    for (const auto& [what, text, status] : cases) {
        SCOPED_TRACE(what);
        RawConnection connection = Connect(text);
        EXPECT_EQ(connection.Receive().status, status);
        ExpectHonestAnswer();
    }
    // Each of the ten cases makes one honest request. A refused request that reached the handler
    // would push the count above ten.
    EXPECT_EQ(requests_, std::size(cases)) << "only the honest requests arrive";
}

// If the range were honored, the answer would be status 206 with "el", the bytes 1 to 2 of
// "hello".
TEST_F(WebServerTest, ARequestForAPartGetsTheWhole) {
    Start();
    const std::string part = "POST /echo HTTP/1.1\r\nRange: bytes=1-2\r\nContent-Length: 5\r\n\r\nhello";
    const RawConnection::Answer answer = Connect(part).Receive();
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.body, "hello");
}

// The requests arrive slowly or without a pause until the server closes their connection. They are so long
// that this takes minutes if it doesn't.
TEST_F(WebServerTest, ARequestTimesOutEvenIfItKeepsArriving) {
    constexpr size_t length = 2'000'000;
    constexpr auto timeout = 500ms;
    // The memory limit of 200 MB exceeds what 42 requests of 2 MB can fill, so only the timeout
    // can end them.
    Start({.requestTimeout = timeout,
           .maxHeaderSize = length,
           .maxBodySize = length,
           .maxMemory = 100 * length});
    std::atomic<int> timeouts = 0;
    std::vector<std::thread> senders;
    const auto addSender = [&](const std::string& start, std::chrono::microseconds pause) {
        // The text and the pause are copied because they may be gone before the thread reads them.
        // What is captured by reference lives until the threads are joined.
        senders.emplace_back([&, start, pause] {
            const auto begin = Steady::now();
            RawConnection endless = Connect(start);
            while (endless.Send("X: y\r\n")) std::this_thread::sleep_for(pause);
            // The clock starts before the connection does, so a server that waits for the full
            // timeout can't appear too early here.
            EXPECT_GE(Steady::now() - begin, timeout);
            timeouts += endless.Receive().status == 408;
        });
    };
    addSender("GET /x HTTP/1.1\r\n", 10ms);
    addSender(HeaderWithLength(length), 10ms);
    for (int i = 0; i < 40; i++) addSender(HeaderWithLength(length), 10us);
    ExpectHonestAnswer();
    for (std::thread& sender : senders) sender.join();
    // One endless header, one slow body and 40 fast ones.
    EXPECT_EQ(timeouts, 42);
}

TEST_F(WebServerTest, ClosesTheConnectionThatUsedTheMostMemoryForLongest) {
    Start({.maxConnections = 20, .maxMemory = 320'000});
    std::list<RawConnection> silent, large;
    // With room for 20 connections, the oldest silent ones must give way long before the fiftieth
    // arrives.
    for (int i = 0; i < 50; i++) {
        silent.push_back(Connect("GET "));
        ExpectHonestAnswer();
    }
    EXPECT_TRUE(silent.front().IsClosed());
    EXPECT_FALSE(silent.back().IsClosed());

    for (int i = 0; i < 15; i++) {
        // One byte is missing, so the server has to keep the unfinished body. Counting the bodies
        // alone, five fit into 320,000 bytes and a sixth would make 360,000.
        large.push_back(Connect(HeaderWithLength(60'000) + std::string(59'999, 'x')));
        ExpectHonestAnswer();
    }
    EXPECT_TRUE(large.front().IsClosed());
    EXPECT_FALSE(large.back().IsClosed());
    EXPECT_TRUE(large.back().Send("x"));  // The last byte of the body.
    EXPECT_EQ(large.back().Receive().body.size(), 60'000u);
}

// The loop also checks requests_, because before the handler runs nobody shares large_ yet and the
// use count alone would end the wait too early.
TEST_F(WebServerTest, DisconnectsAClientThatDoesntReadItsAnswer) {
    Start({.answerTimeout = 1s});
    RawConnection connection = Connect("GET /large HTTP/1.1\r\n\r\n");
    // Waits until the server drops the answer.
    while (requests_ == 0 || large_.use_count() > 1) std::this_thread::sleep_for(10ms);
    EXPECT_LT(connection.Receive().body.size(), large_->size());
    EXPECT_EQ(Connect(HonestRequest).Receive().body, "hello");
}

TEST_F(WebServerTest, AConnectionBringsSeveralRequestsAndIsClosedWhenIdle) {
    Start({.requestTimeout = 200ms});
    RawConnection connection = Connect();
    for (int i = 0; i < 3; i++) {
        // Both requests arrive in one piece, so the server must keep the second while it answers
        // the first.
        EXPECT_TRUE(connection.Send(HonestRequest + HonestRequest));
        EXPECT_EQ(connection.Receive().body, "hello");
        EXPECT_EQ(connection.Receive().body, "hello");
        std::this_thread::sleep_for(300ms);  // The timeout for a request doesn't run between requests.
    }
    EXPECT_FALSE(connection.IsClosed());

    Start({.idleTimeout = 1s});
    EXPECT_EQ(Connect().Receive().status, 0);  // Waits until the server closes the idle connection.

    RawConnection last = Connect("GET /x HTTP/1.1\r\nConnection: close\r\n\r\n");
    EXPECT_EQ(last.Receive().status, 200);
    EXPECT_EQ(last.Receive().status, 0);
}

TEST_F(WebServerTest, ManyRequestsAtOnceAreAllAnsweredAndAStopLosesNoAnswer) {
    Start();
    std::list<RawConnection> connections;
    for (int i = 0; i < 300; i++) connections.push_back(Connect(HonestRequest));
    for (RawConnection& connection : connections) EXPECT_EQ(connection.Receive().body, "hello");

    // The 300 requests above have been counted. Without the reset, the loop below would end before
    // the slow request reaches the handler.
    requests_ = 0;
    RawConnection slow = Connect("POST /slow HTTP/1.1\r\nContent-Length: 2\r\n\r\n{}");
    while (requests_ == 0) std::this_thread::yield();
    // The handler is still in its sleep of 100 ms here, so the server has to finish the answer
    // before it goes.
    server_.reset();
    EXPECT_EQ(slow.Receive().body, "{}");
    EXPECT_TRUE(slow.IsClosed());
}

TEST_F(WebServerTest, AStopAmongArrivingRequestsAnswersEachWholeOrNotAtAll) {
    for (int stop = 0; stop < 200; stop++) {
        Start();
        std::list<RawConnection> connections;
        for (int i = 0; i < 8; i++) connections.push_back(Connect());
        std::thread sender([&connections] {
            for (RawConnection& connection : connections) connection.Send(HonestRequest);
        });
        // The delays run from 0 to 190 microseconds, and the 200 rounds use each of the twenty
        // delays ten times.
        std::this_thread::sleep_for(stop % 20 * 10us);  // Stops at different moments of the sending.
        server_.reset();
        // The sender still uses the connections after the server is gone, so it must end before
        // they are read.
        sender.join();
        for (RawConnection& connection : connections) {
            const auto answer = connection.Receive();
            EXPECT_TRUE(answer.status == 0 || answer.body == "hello") << answer.status;
        }
    }
}

}  // namespace
