#include "engine/base/http.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr double MaxPollInterval = 0.5;   // Seconds. A longer interval means that the game was paused.
constexpr int MaxWaitMilliseconds = 100;  // After this time without data, Poll checks the timeouts.

// A request in flight. The destructor removes it from the library's list of transfers.
struct Transfer {
    int id = 0;
    HttpRequest request;
    HttpClient::AnswerHandler onAnswer;
    HttpAnswer answer;
    bool finished = false;
    curl_off_t movedBytes = 0;  // Sent and received.
    double silentSeconds = 0;   // Without a byte in either direction.
    SteadyClock::time_point lastCheck = SteadyClock::now();
    CURLM* multi = nullptr;
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = "";

    ~Transfer() {
        if (easy) curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }
};

// Returns the hosts that need no proxy: this machine, and those that the environment names.
const std::string& HostsWithoutProxy() {
    static const std::string hosts = [] {
        std::string list = "localhost,127.0.0.1,::1";
        for (const char* name : {"no_proxy", "NO_PROXY"})
            if (const char* more = std::getenv(name)) list.append(",").append(more);
        return list;
    }();
    return hosts;
}

size_t ReceiveBody(char* data, size_t size, size_t count, void* receiver) {
    Transfer& transfer = *static_cast<Transfer*>(receiver);
    if (transfer.answer.body.size() + size * count > transfer.request.maxAnswerBytes) return 0;
    transfer.answer.body.append(data, size * count);
    return size * count;
}

// Ends a connection if sent data isn't acknowledged in time, as after a change of network. A slow server
// acknowledges it and keeps its connection.
int SetSendTimeout(void*, curl_socket_t socket, curlsocktype) {
    constexpr unsigned milliseconds = 5000;
    setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof milliseconds);
    return CURL_SOCKOPT_OK;
}

bool IsValidHeader(const std::pair<std::string, std::string>& header) {
    constexpr std::string_view lineBreaks("\r\n\0", 3);
    return !header.first.empty() &&
           header.first.find_first_of(std::string(lineBreaks) + ":") == std::string::npos &&
           header.second.find_first_of(lineBreaks) == std::string::npos;
}

class CurlClient : public HttpClient {
public:
    CurlClient() {
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        (void)ready;
        multi_ = curl_multi_init();
    }
    ~CurlClient() override {
        CancelAll();
        curl_multi_cleanup(multi_);
    }

    int Send(HttpRequest request, AnswerHandler onAnswer) override {
        auto& transfer = *transfers_.emplace_back(std::make_unique<Transfer>());
        transfer.id = ++lastId_;
        transfer.request = std::move(request);
        transfer.onAnswer = std::move(onAnswer);
        if (std::ranges::all_of(transfer.request.headers, IsValidHeader)) {
            Start(transfer);
        } else {
            transfer.answer.error = "a header isn't valid";
            transfer.finished = true;
        }
        return transfer.id;
    }

    void Cancel(int id) override {
        const auto found = std::ranges::find(transfers_, id, [](auto& transfer) { return transfer->id; });
        if (found != transfers_.end()) Extract(found);
    }
    void CancelAll() override { const auto canceled = std::exchange(transfers_, {}); }

    void Poll(bool wait) override {
        const int last = lastId_;  // Requests that a handler sends below are left to the next Poll.
        UpdateTransfers();
        const auto pending = [last](auto& transfer) { return !transfer->finished && transfer->id <= last; };
        while (wait && std::ranges::any_of(transfers_, pending)) {
            curl_multi_poll(multi_, nullptr, 0, MaxWaitMilliseconds, nullptr);
            UpdateTransfers();
        }
        // Calls the handlers in the order of sending. Each may change the list, so the search starts anew.
        const auto ready = [last](auto& transfer) { return transfer->finished && transfer->id <= last; };
        for (;;) {
            const auto next = std::ranges::find_if(transfers_, ready);
            if (next == transfers_.end()) return;
            const auto transfer = Extract(next);
            if (transfer->onAnswer) transfer->onAnswer(transfer->answer);
        }
    }

private:
    using Transfers = std::vector<std::unique_ptr<Transfer>>;

    // Removes a transfer from the list and returns it. It must be removed before it is destroyed, because the
    // destructor of its handler may call this client.
    std::unique_ptr<Transfer> Extract(Transfers::iterator position) {
        auto transfer = std::move(*position);
        transfers_.erase(position);
        return transfer;
    }

    void Start(Transfer& transfer) {
        const HttpRequest& request = transfer.request;
        for (const auto& [name, value] : request.headers) {
            // The library sends a header without a value if a semicolon follows its name.
            const std::string line = value.empty() ? name + ";" : name + ": " + value;
            transfer.headers = curl_slist_append(transfer.headers, line.c_str());
        }
        // Sends large bodies without asking the server first.
        transfer.headers = curl_slist_append(transfer.headers, "Expect:");

        transfer.multi = multi_;
        CURL* easy = transfer.easy = curl_easy_init();
        curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
        curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        // Headers may identify the player, so a redirect must not send them to another server.
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, request.headers.empty() ? 1L : 0L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(easy, CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // Canceling doesn't wait for a name server.
        curl_easy_setopt(easy, CURLOPT_SOCKOPTFUNCTION, SetSendTimeout);
        curl_easy_setopt(easy, CURLOPT_FRESH_CONNECT, request.sendOnce ? 1L : 0L);
        // For the server on this machine compression takes longer than it saves.
        if (!request.url.starts_with("http://127.0.0.1")) curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
        curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.error);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, ReceiveBody);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
        if (request.post) {
            curl_easy_setopt(easy, CURLOPT_POST, 1L);
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        }
        curl_multi_add_handle(multi_, easy);
        UpdateTransfers();
    }

    // Sends and receives what is possible without waiting, and finishes the transfers that have ended or
    // timed out.
    void UpdateTransfers() {
        int running = 0, remaining = 0;
        curl_multi_perform(multi_, &running);
        while (const CURLMsg* message = curl_multi_info_read(multi_, &remaining)) {
            if (message->msg != CURLMSG_DONE) continue;
            const CURLcode result = message->data.result;
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            Finish(*transfer, result);
        }
        for (const auto& transfer : transfers_)
            if (!transfer->finished && UpdateTimeout(*transfer)) {
                Finish(*transfer, CURLE_OPERATION_TIMEDOUT);
                curl_multi_remove_handle(multi_, transfer->easy);
            }
    }

    static void Finish(Transfer& transfer, CURLcode result) {
        long status = 0, sent = 0;
        curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(transfer.easy, CURLINFO_REQUEST_SIZE, &sent);
        transfer.finished = true;
        transfer.answer.arrived = result == CURLE_OK;
        transfer.answer.sent = sent > 0;
        transfer.answer.status = int(status);
        if (result != CURLE_OK)
            transfer.answer.error = transfer.error[0] ? transfer.error : curl_easy_strerror(result);
    }

    // Returns true when the request has timed out. The library's own timeouts don't fit: they also run while
    // the game is paused, and one of them limits the whole duration.
    static bool UpdateTimeout(Transfer& transfer) {
        curl_off_t up = 0, down = 0;
        curl_easy_getinfo(transfer.easy, CURLINFO_SIZE_UPLOAD_T, &up);
        curl_easy_getinfo(transfer.easy, CURLINFO_SIZE_DOWNLOAD_T, &down);
        const auto now = SteadyClock::now();
        const std::chrono::duration<double> interval = now - transfer.lastCheck;
        transfer.lastCheck = now;
        const bool moved = transfer.movedBytes != up + down;
        transfer.movedBytes = up + down;
        transfer.silentSeconds =
            moved ? 0 : transfer.silentSeconds + std::min(interval.count(), MaxPollInterval);
        return transfer.silentSeconds >= transfer.request.timeoutSeconds;
    }

    CURLM* multi_;
    Transfers transfers_;  // Sorted by the time of sending.
    int lastId_ = 0;
};

std::unique_ptr<HttpClient>& CurrentClient() {
    static auto client = MakeHttpClient();
    return client;
}

}  // namespace

std::unique_ptr<HttpClient> MakeHttpClient() {
    return std::make_unique<CurlClient>();
}

HttpClient& Http() {
    return *CurrentClient();
}
void UseHttp(std::unique_ptr<HttpClient> client) {
    CurrentClient() = std::move(client);
}
