#include "server/web_server.h"

#include <fmt/format.h>
#include <sys/resource.h>

#include <algorithm>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/error.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/read.hpp>
#include <future>
#include <optional>
#include <set>
#include <thread>

// The compiler wrongly warns that Asio's operators new and delete for coroutines don't match.
#pragma GCC diagnostic ignored "-Wmismatched-new-delete"

namespace asio = boost::asio;
namespace http = boost::beast::http;
using Tcp = asio::ip::tcp;
using SteadyClock = std::chrono::steady_clock;
using boost::system::error_code;

namespace {

constexpr auto UseAwaitable = asio::use_awaitable;

constexpr size_t MaxWorkers = 16;               // Threads that answer.
constexpr size_t FirstReadSize = 4 << 10;       // Enough for most requests.
constexpr size_t ConnectionOverhead = 8 << 10;  // The memory of a connection without its request and answer.
// The rest of a refused request is read up to this size, so that its sender sees the answer.
constexpr size_t MaxDiscardedBytes = 1 << 20;

// Returns the status for refusing a request before its body is read, or `unknown` if it is accepted. The game
// never compresses its requests.
http::status CheckHeader(const http::request_header<>& header) {
    const bool post = header.method() == http::verb::post;
    if (!post && header.method() != http::verb::get) return http::status::method_not_allowed;
    if (header.count(http::field::transfer_encoding) != 0) return http::status::length_required;
    if (post && header.count(http::field::content_length) == 0) return http::status::length_required;
    if (header.count(http::field::content_encoding) != 0) return http::status::unsupported_media_type;
    return http::status::unknown;
}

// Returns the status for a failed read, or `unknown` if the client is gone.
http::status StatusOf(const error_code& error) {
    if (error == http::error::header_limit || error == http::error::buffer_overflow)
        return http::status::request_header_fields_too_large;
    if (error == http::error::body_limit) return http::status::payload_too_large;
    if (error == http::error::end_of_stream || error == http::error::partial_message)
        return http::status::unknown;
    const bool malformed = error.category() == make_error_code(http::error::bad_method).category();
    return malformed ? http::status::bad_request : http::status::unknown;
}

// Limits the connections to half of the files that the process may open, because each counts as one.
size_t ConnectionsAllowed(size_t maxConnections) {
    rlimit files{};
    if (getrlimit(RLIMIT_NOFILE, &files) != 0) return maxConnections;
    return std::min<size_t>(maxConnections, files.rlim_cur / 2);
}

}  // namespace

// One thread reads and writes all connections; others answer the requests.
class WebServer::Listener {
public:
    Listener(Handler handler, const WebLimits& limits)
        : handler_(std::move(handler)),
          limits_(limits),
          maxConnections_(ConnectionsAllowed(limits.maxConnections)) {}

    ~Listener() {
        if (!thread_.joinable()) return;
        std::promise<void> closed;
        asio::post(context_, [&] {  // Runs on the thread that receives requests, so that none arrives later.
            error_code ignored;
            acceptor_.close(ignored);
            workGuard_.reset();
            closed.set_value();
        });
        closed.get_future().wait();
        for (std::thread& worker : workers_) worker.join();
        // Runs after Send has begun to write the last answers.
        asio::post(context_, [this] { context_.stop(); });
        thread_.join();
    }

    int Listen(int port, bool everyInterface) {
        const auto address = everyInterface ? asio::ip::address_v4::any() : asio::ip::address_v4::loopback();
        error_code error;
        acceptor_.open(Tcp::v4());
        acceptor_.set_option(Tcp::acceptor::reuse_address(true));
        acceptor_.bind({address, uint16_t(port)}, error);
        if (!error) acceptor_.listen(asio::socket_base::max_listen_connections, error);
        return error ? 0 : acceptor_.local_endpoint().port();
    }

    void Serve() {
        asio::co_spawn(context_, Accept(), asio::detached);
        asio::co_spawn(context_, CloseLateConnections(), asio::detached);
        thread_ = std::thread([this] { context_.run(); });
    }

private:
    // Lives as long as the coroutine Serve. It is listed in `connections_` until it ends or EnforceLimits
    // closes it.
    struct Connection {
        Connection(Listener& listener, Tcp::socket accepted)
            : listener(listener), socket(std::move(accepted)) {
            listener.connections_.insert(this);
        }
        ~Connection() { listener.RemoveConnection(*this); }
        Connection(const Connection&) = delete;
        Connection& operator=(const Connection&) = delete;

        Listener& listener;
        Tcp::socket socket;
        boost::beast::flat_buffer buffer{listener.limits_.maxHeaderSize};
        size_t usedMemory = 0;   // The size of its request or answer.
        bool isWaiting = false;  // Set while the server waits for the client.
        SteadyClock::time_point waitingSince, deadline;
        http::status timeoutStatus = http::status::unknown;  // Becomes `refusal` after the deadline.
        // The error that the client gets before the connection is closed; `unknown` sends none.
        http::status refusal = http::status::unknown;
    };

    asio::awaitable<void> Accept() {
        while (true) {
            error_code error;
            Tcp::socket socket = co_await acceptor_.async_accept(asio::redirect_error(UseAwaitable, error));
            if (!error) {
                asio::co_spawn(context_, Serve(std::move(socket)), asio::detached);
                continue;
            }
            // Waits, because most likely there are no free file descriptors at the moment.
            asio::steady_timer pause(context_, std::chrono::milliseconds(100));
            co_await pause.async_wait(UseAwaitable);
        }
    }

    // Closes connections whose deadline is over.
    asio::awaitable<void> CloseLateConnections() {
        asio::steady_timer timer(context_);
        while (true) {
            timer.expires_after(limits_.requestTimeout / 10);
            co_await timer.async_wait(UseAwaitable);
            const auto now = SteadyClock::now();
            for (Connection* connection : connections_) {
                if (!connection->isWaiting || now < connection->deadline) continue;
                connection->refusal = connection->timeoutStatus;
                // Canceling alone may miss a client that sends without a pause.
                error_code ignored;
                connection->socket.shutdown(Tcp::socket::shutdown_receive, ignored);
                connection->socket.cancel(ignored);
            }
        }
    }

    asio::awaitable<void> Serve(Tcp::socket socket) {
        Connection connection(*this, std::move(socket));
        if (!EnforceLimits()) co_return;
        try {
            connection.socket.set_option(Tcp::no_delay(true));
            for (bool keepAlive = true; keepAlive;) {
                const auto request = co_await Receive(connection);
                if (!request) break;
                const WebAnswer answer = co_await Answer(*request);
                keepAlive = request->keep_alive() && !answer.truncated;
                co_await Send(connection, answer, keepAlive);
            }
        } catch (const boost::system::system_error& error) {
            if (connection.refusal == http::status::unknown) connection.refusal = StatusOf(error.code());
        }
        if (connection.refusal != http::status::unknown) co_await Refuse(connection);
    }

    // Returns a request, or nothing if it is refused.
    asio::awaitable<std::optional<WebRequest>> Receive(Connection& connection) {
        Tcp::socket& socket = connection.socket;
        auto& buffer = connection.buffer;
        ReserveMemory(connection, 0);
        if (buffer.size() == 0) {
            StartTimeout(connection, limits_.idleTimeout);
            buffer.commit(co_await socket.async_read_some(buffer.prepare(FirstReadSize), UseAwaitable));
        }
        StartTimeout(connection, limits_.requestTimeout, http::status::request_timeout);
        http::request_parser<http::string_body> parser;
        parser.header_limit(uint32_t(limits_.maxHeaderSize));
        parser.body_limit(limits_.maxBodySize);
        co_await http::async_read_header(socket, buffer, parser, UseAwaitable);
        connection.refusal = CheckHeader(parser.get());
        if (connection.refusal != http::status::unknown) co_return std::nullopt;
        if (!ReserveMemory(connection, parser.content_length().value_or(0))) {
            connection.refusal = http::status::service_unavailable;
            co_return std::nullopt;
        }
        co_await http::async_read(socket, buffer, parser, UseAwaitable);
        connection.isWaiting = false;
        co_return parser.release();
    }

    // Answers on a thread that may block. Another thread starts if all are busy.
    asio::awaitable<WebAnswer> Answer(const WebRequest& request) {
        // Drops requests that arrive while the server closes.
        if (!workGuard_) throw boost::system::system_error(asio::error::operation_aborted);
        ++pendingRequests_;
        if (pendingRequests_ > workers_.size() && workers_.size() < MaxWorkers)
            workers_.emplace_back([this] { workerContext_.run(); });
        const auto answer = [&]() -> asio::awaitable<WebAnswer> { co_return handler_(request); };
        WebAnswer answered = co_await asio::co_spawn(workerContext_, answer, UseAwaitable);
        pendingRequests_--;
        co_return answered;
    }

    asio::awaitable<void> Send(Connection& connection, const WebAnswer& answer, bool keepAlive) {
        const std::string_view body = answer.body ? std::string_view(*answer.body) : std::string_view();
        // A truncated answer promises a byte that never comes.
        const std::string header = fmt::format(
            "HTTP/1.1 {} {}\r\nContent-Type: {}\r\nContent-Length: {}\r\n{}{}\r\n", answer.status,
            std::string(http::obsolete_reason(static_cast<http::status>(answer.status))), answer.contentType,
            body.size() + (answer.truncated ? 1 : 0), answer.gzipped ? "Content-Encoding: gzip\r\n" : "",
            keepAlive ? "" : "Connection: close\r\n");
        // A body that several answers share needs no memory of its own.
        ReserveMemory(connection, answer.body.use_count() > 1 ? 0 : body.size());
        StartTimeout(connection, limits_.answerTimeout);
        const std::array parts{asio::buffer(header), asio::buffer(body)};
        co_await asio::async_write(connection.socket, parts, UseAwaitable);
        connection.isWaiting = false;
    }

    // Sends the refusal. Then reads the rest of the request, within limits, because a client that is still
    // sending would miss the answer.
    asio::awaitable<void> Refuse(Connection& connection) {
        const WebAnswer answer{.status = int(connection.refusal), .contentType = "text/plain"};
        error_code ignored;
        try {
            co_await Send(connection, answer, false);
            connection.socket.shutdown(Tcp::socket::shutdown_send, ignored);
            StartTimeout(connection, limits_.requestTimeout / 10);
            char rest[FirstReadSize];
            for (size_t read = 0; read < MaxDiscardedBytes;)
                read += co_await connection.socket.async_read_some(asio::buffer(rest), UseAwaitable);
        } catch (const boost::system::system_error&) {
        }
    }

    // Marks the connection as waiting for its client, and sets its deadline.
    static void StartTimeout(Connection& connection, std::chrono::milliseconds timeout,
                             http::status timeoutStatus = http::status::unknown) {
        connection.isWaiting = true;
        connection.waitingSince = SteadyClock::now();
        connection.deadline = connection.waitingSince + timeout;
        connection.timeoutStatus = timeoutStatus;
    }

    // Counts the memory that the connection needs from now on, in place of what it needed before. Returns
    // false if there isn't enough.
    bool ReserveMemory(Connection& connection, size_t bytes) {
        usedMemory_ += bytes - connection.usedMemory;
        connection.usedMemory = bytes;
        return usedMemory_ <= limits_.maxMemory || EnforceLimits();
    }

    // Closes the connections that have used the most memory for the longest time, until the limits are kept.
    // Returns false if that isn't possible.
    bool EnforceLimits() {
        const auto now = SteadyClock::now();
        const auto weight = [now](const Connection* connection) {
            const auto time =
                connection->isWaiting ? now - connection->waitingSince : SteadyClock::duration::zero();
            return double(connection->usedMemory + ConnectionOverhead) * double(time.count());
        };
        while (usedMemory_ > limits_.maxMemory || connections_.size() > maxConnections_) {
            Connection& heaviest = **std::ranges::max_element(connections_, {}, weight);
            if (weight(&heaviest) == 0) return false;
            RemoveConnection(heaviest);
            error_code ignored;
            heaviest.socket.close(ignored);
        }
        return true;
    }

    void RemoveConnection(Connection& connection) {
        connections_.erase(&connection);
        usedMemory_ -= connection.usedMemory;
        connection.usedMemory = 0;
    }

    const Handler handler_;
    const WebLimits limits_;
    const size_t maxConnections_;
    std::set<Connection*> connections_;
    size_t usedMemory_ = 0;
    asio::io_context context_{1};
    Tcp::acceptor acceptor_{context_};
    asio::io_context workerContext_;
    // Keeps the workers waiting for requests. Without it they end after the last one that has arrived.
    std::optional<asio::executor_work_guard<asio::io_context::executor_type>> workGuard_{
        workerContext_.get_executor()};
    std::vector<std::thread> workers_;
    size_t pendingRequests_ = 0;  // Includes those that are being answered.
    std::thread thread_;
};

WebServer::WebServer(Handler handler, const WebLimits& limits)
    : listener_(std::make_unique<Listener>(std::move(handler), limits)) {}
WebServer::~WebServer() = default;

int WebServer::Listen(int port, bool everyInterface) {
    return listener_->Listen(port, everyInterface);
}

void WebServer::Serve() {
    listener_->Serve();
}
