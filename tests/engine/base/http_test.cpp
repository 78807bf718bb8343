/*
 * Runs the HTTP client against a small server in the same process, which listens on the loopback
 * address from a thread of its own. The path of a request selects how the server behaves: it may
 * echo, delay, redirect, cut off or withhold its answer. The tests send requests and then poll,
 * because callbacks run only while the client is polled. The server's request counter is shared by
 * both threads and shows what really reached it.
 */
#include "engine/base/http.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include <gtest/gtest.h>

namespace {

// A server on this machine that answers as the path says, one connection after the other.
class TestServer {
public:
    // The port is left at 0, so the system picks a free one and getsockname tells which. The
    // socket listens before the constructor returns, so a client can connect at once, even if the
    // thread hasn't called accept yet. The thread starts last, because it uses the socket and the
    // port.
    TestServer() : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
        listen(socket_, 16);
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        thread_ = std::thread([this] { Run(); });
    }
    ~TestServer() {
        // Makes the waiting accept fail, which ends the loop in Run. The socket is closed only
        // after the join, so that the thread never uses a descriptor that has been closed or given
        // to something else.
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }
    std::string Url(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(port_) + "/" + path;
    }

    std::atomic<int> requests = 0;

private:
    void Run() {
        // The peer is closed in the loop's last clause, so that continue closes it, too.
        for (int peer; (peer = accept(socket_, nullptr, nullptr)) >= 0; close(peer)) {
            requests++;
            const std::string request = ReadRequest(peer), answer = Answer(request);
            for (size_t sent = 0; sent < answer.size();) {
                // send may take only a part, as with the large answer, hence the loop. Without
                // MSG_NOSIGNAL, a client that has hung up would end the whole test program with
                // SIGPIPE.
                const ssize_t part = send(peer, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
                if (part <= 0) break;
                sent += size_t(part);
            }
            if (!request.starts_with("GET /kept ")) continue;
            // Keeps the connection for a moment, and closes it when a second request has arrived.
            const timeval patience{.tv_sec = 0, .tv_usec = 500'000};
            // While the server waits here it accepts nobody else, so the wait has to end by
            // itself.
            setsockopt(peer, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
            if (!ReadRequest(peer).empty()) requests++;
        }
    }

    // Collects parts until the head and the announced body are there. The result is empty if the
    // peer closes or the receive timeout passes before the first byte.
    static std::string ReadRequest(int peer) {
        std::string text;
        char part[4096];
        for (size_t expected = std::string::npos; text.size() < expected;) {
            const ssize_t size = recv(peer, part, sizeof part, 0);
            if (size <= 0) break;
            text.append(part, size_t(size));
            const size_t head = text.find("\r\n\r\n"), length = text.find("Content-Length: ");
            if (head == std::string::npos) continue;
            // The head's length, its empty line and the body: a head that ends at offset 100 with
            // "Content-Length: 12" makes 100 + 4 + 12 = 116 bytes. The length counts only if it
            // stands within the head; a request without it has no body.
            expected = head + 4 + (length < head ? std::stoul(text.substr(length + 16)) : 0);
        }
        return text;
    }

    std::string Answer(const std::string& request) const {
        // In "GET /hello HTTP/1.1" the slash is at 4 and " HTTP" at 10, so 10 - 4 - 1 = 5
        // characters are taken from 5 on.
        const std::string path =
            request.substr(request.find('/') + 1, request.find(" HTTP") - request.find('/') - 1);
        if (path == "silent") return {};
        if (path == "slow") std::this_thread::sleep_for(std::chrono::milliseconds(50));
        // Announces 100 bytes but sends 4, after which Run closes the connection.
        if (path == "broken") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
        std::string status = "200 OK", headers, body = path;
        if (path == "echo") body = request;
        if (path == "large") body.assign(8'000'000, 'x');
        if (path == "error") status = "500 Error";
        if (path == "moved") headers = "Location: " + Url("there") + "\r\n";
        if (path == "away") headers = "Location: file:///etc/hostname\r\n";
        if (!headers.empty()) status = "302 Found";
        return "HTTP/1.1 " + status + "\r\n" + headers + (path == "kept" ? "" : "Connection: close\r\n") +
               "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }

    int socket_;
    int port_ = 0;
    std::thread thread_;
};

class HttpTest : public testing::Test {
protected:
    // Sends one request and waits for its answer. The callback must run exactly once, for failures
    // as well, so tests can examine the result without checking whether it came.
    HttpAnswer Ask(HttpRequest request) {
        HttpAnswer result;
        int calls = 0;
        client->Send(std::move(request), [&](const HttpAnswer& answer) {
            result = answer;
            calls++;
        });
        EXPECT_EQ(calls, 0);  // The callback never runs inside Send.
        client->Poll(true);
        EXPECT_EQ(calls, 1);
        return result;
    }

    // Declared before the client and so destroyed after it: the server still runs while the client
    // shuts down.
    TestServer server;
    std::unique_ptr<HttpClient> client = MakeHttpClient();
};

TEST_F(HttpTest, SendsWhatItIsGiven) {
    EXPECT_EQ(Ask({.url = server.Url("hello")}).body, "hello");
    const std::string body("{\"a\":\"\0가\"}", 12);  // 12 bytes, one of them zero.
    const auto answer = Ask({.url = server.Url("echo"),
                             .post = true,
                             .body = body,
                             .headers = {{"Content-Type", "application/json"}, {"Zebra", "1"}, {"Ant", ""}}});
    EXPECT_TRUE(answer.IsOk());
    EXPECT_TRUE(answer.body.starts_with("POST /echo HTTP/1.1\r\n")) << answer.body;
    EXPECT_TRUE(answer.body.ends_with("\r\n\r\n" + body)) << answer.body;
    // The headers arrive in the given order, not sorted, and one with an empty value is still
    // sent.
    EXPECT_NE(answer.body.find("Content-Type: application/json\r\nZebra: 1\r\nAnt:\r\n"), std::string::npos)
        << answer.body;
    EXPECT_EQ(Ask({.url = server.Url("large")}).body.size(), 8'000'000u);
}

TEST_F(HttpTest, TellsFailuresApart) {
    auto answer = Ask({.url = server.Url("error")});
    EXPECT_TRUE(answer.arrived);
    EXPECT_FALSE(answer.IsOk());
    EXPECT_EQ(answer.status, 500);
    EXPECT_EQ(answer.body, "error");

    const int before = server.requests;
    // None of these may reach the server. In the last one the line break would turn the rest of
    // the value into a header of its own.
    const HttpRequest refused[] = {{.url = "file:///etc/hostname"},
                                   {.url = "ftp://127.0.0.1/"},
                                   {.url = "http://127.0.0.1:1/"},  // No server listens there.
                                   {.url = ""},
                                   {.url = server.Url("echo"), .headers = {{"Name", "a\r\nToken: b"}}}};
    for (const auto& request : refused) {
        answer = Ask(request);
        EXPECT_FALSE(answer.arrived) << request.url;
        EXPECT_NE(answer.error, "") << request.url;
        EXPECT_EQ(answer.body, "");
    }
    EXPECT_EQ(server.requests, before);
    // One connection ends without a byte and the other in the middle of the body. Neither counts
    // as an answer, although "broken" began with status 200.
    for (const char* path : {"silent", "broken"})
        EXPECT_FALSE(Ask({.url = server.Url(path)}).arrived) << path;
}

TEST_F(HttpTest, FollowsRedirectsOnlyWithoutHeadersAndNeverToFiles) {
    EXPECT_EQ(Ask({.url = server.Url("moved")}).body, "there");
    // With headers of its own, a request isn't redirected, so they don't go to an address that the
    // caller didn't name. The caller gets the 302 itself.
    EXPECT_EQ(Ask({.url = server.Url("moved"), .headers = {{"Access-Token", "secret"}}}).status, 302);
    EXPECT_FALSE(Ask({.url = server.Url("away")}).arrived);
}

TEST_F(HttpTest, EachPollDeliversItsAnswersInTheOrderOfSending) {
    std::string order;
    const auto note = [&](const HttpAnswer& answer) { order += answer.body + " "; };
    client->Send({.url = server.Url("slow")}, note);
    client->Send({.url = server.Url("b")}, [&](const HttpAnswer& answer) {
        note(answer);
        client->Send({.url = server.Url("later")}, note);
    });
    client->Send({.url = server.Url("c")}, note);
    // The server takes 50 ms for the first answer, so nothing can be delivered yet.
    client->Poll(false);
    EXPECT_EQ(order, "");
    // Waits for the three requests sent before the call. The one that b's callback sends is left
    // to a later Poll.
    client->Poll(true);
    EXPECT_EQ(order, "slow b c ");
    for (int frame = 0; !order.ends_with("later ") && frame < 5000; frame++) {
        client->Poll(false);
        usleep(1000);
    }
    EXPECT_EQ(order, "slow b c later ");
}

TEST_F(HttpTest, WhatIsCanceledNeverAnswers) {
    int calls = 0;
    const auto never = [](const HttpAnswer&) { ADD_FAILURE(); };
    client->Cancel(client->Send({.url = server.Url("slow")}, never));
    // Filled in only after a's request is sent. That is early enough, because callbacks don't run
    // before Poll.
    int idOfB = 0;
    client->Send({.url = server.Url("a")}, [&](const HttpAnswer&) {
        calls++;
        client->Cancel(idOfB);  // Its answer has arrived, too, but wasn't delivered yet.
    });
    idOfB = client->Send({.url = server.Url("b")}, never);
    client->Send({.url = server.Url("c")}, [&](const HttpAnswer&) {
        calls++;
        client->CancelAll();
    });
    client->Send({.url = server.Url("d")}, never);
    client->Poll(true);
    // The callbacks of a and c ran. The first canceled b, the second d.
    EXPECT_EQ(calls, 2);
    client->Cancel(12345);  // An unknown id is ignored.

    // Destroying the client while a request is under way must not call its callback either.
    client->Send({.url = server.Url("slow")}, never);
    client.reset();
}

TEST_F(HttpTest, GivesUpAfterItsTimeout) {
    // Clients can connect to this socket, but get no answer.
    const int silent = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), size), 0);
    // The system completes connections to a listening socket even if accept is never called, so
    // the client connects and then waits in vain.
    ASSERT_EQ(listen(silent, 1), 0);
    getsockname(silent, reinterpret_cast<sockaddr*>(&address), &size);
    const auto answer = Ask(
        {.url = "http://localhost:" + std::to_string(ntohs(address.sin_port)) + "/", .timeoutSeconds = 0.2});
    EXPECT_FALSE(answer.arrived);
    EXPECT_NE(answer.error, "");
    close(silent);
}

TEST_F(HttpTest, TimeWithoutPollingCausesNoTimeout) {
    HttpAnswer got;
    client->Send({.url = server.Url("slow"), .timeoutSeconds = 1.5},
                 [&](const HttpAnswer& answer) { got = answer; });
    // Longer than the timeout of 1.5 seconds, while the answer is due after 50 ms. The pause
    // between sending and polling must not count against the request.
    std::this_thread::sleep_for(std::chrono::milliseconds(1600));
    client->Poll(true);
    EXPECT_TRUE(got.IsOk()) << got.error;
}

TEST_F(HttpTest, RefusesAnswersThatAreTooLong) {
    EXPECT_FALSE(Ask({.url = server.Url("large"), .maxAnswerBytes = 1'000'000}).arrived);
}

TEST_F(HttpTest, TellsWhetherTheRequestMayHaveReachedTheServer) {
    // The server reads this request before it hangs up, so it may have acted on it. Nothing can
    // have been sent where no connection came about.
    EXPECT_TRUE(Ask({.url = server.Url("silent"), .post = true}).sent);
    EXPECT_FALSE(Ask({.url = "http://127.0.0.1:1/", .post = true}).sent);
}

TEST_F(HttpTest, SendsARequestOnceEvenIfAKeptConnectionEnds) {
    Ask({.url = server.Url("kept")});
    EXPECT_TRUE(Ask({.url = server.Url("silent"), .post = true, .sendOnce = true}).sent);
    // One request for "kept" and one for "silent". If the second went over the kept connection,
    // the server would count it and close without an answer; sending it again over a new
    // connection would make the count 3.
    EXPECT_EQ(server.requests, 2);
}

}  // namespace
