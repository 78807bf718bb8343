#include "engine/base/http.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

namespace {

using Steady = std::chrono::steady_clock;

constexpr double LongestGap = 0.5;  // seconds between two polls; more is a pause
constexpr int WaitMilliseconds = 100;

// One request on its way. It leaves the engine's list of transfers when it is destroyed.
struct Transfer {
    int number = 0;
    HttpRequest request;
    HttpClient::Done done;
    HttpAnswer answer;
    bool finished = false;
    curl_off_t moved = 0;  // bytes in both directions
    double silent = 0;     // seconds since the last of them
    Steady::time_point looked = Steady::now();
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

// Lists the hosts that are reached without a proxy. This machine always is.
const std::string& WithoutProxy() {
    static const std::string hosts = [] {
        std::string made = "localhost,127.0.0.1,::1";
        for (const char* name : {"no_proxy", "NO_PROXY"})
            if (const char* more = std::getenv(name)) made.append(",").append(more);
        return made;
    }();
    return hosts;
}

size_t Receive(char* data, size_t size, size_t count, void* to) {
    Transfer& transfer = *static_cast<Transfer*>(to);
    if (transfer.answer.body.size() + size * count > transfer.request.largestAnswer) return 0;
    transfer.answer.body.append(data, size * count);
    return size * count;
}

// Ends a connection on which nobody confirms what was sent, such as one from before a change of network. A
// server that is merely slow confirms.
int NoticeLoss(void*, curl_socket_t socket, curlsocktype) {
    constexpr unsigned patience = 5000;  // milliseconds
    setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &patience, sizeof patience);
    return CURL_SOCKOPT_OK;
}

bool IsHeader(const std::pair<std::string, std::string>& header) {
    constexpr std::string_view breaks("\r\n\0", 3);
    return !header.first.empty() &&
           header.first.find_first_of(std::string(breaks) + ":") == std::string::npos &&
           header.second.find_first_of(breaks) == std::string::npos;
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

    int Send(HttpRequest request, Done done) override {
        auto& transfer = *transfers_.emplace_back(std::make_unique<Transfer>());
        transfer.number = ++lastNumber_;
        transfer.request = std::move(request);
        transfer.done = std::move(done);
        if (std::ranges::all_of(transfer.request.headers, IsHeader)) {
            Start(transfer);
        } else {
            transfer.answer.error = "a header holds a line break";
            transfer.finished = true;
        }
        return transfer.number;
    }

    void Cancel(int number) override {
        const auto found =
            std::ranges::find(transfers_, number, [](auto& transfer) { return transfer->number; });
        if (found != transfers_.end()) Take(found);
    }
    void CancelAll() override { const auto canceled = std::exchange(transfers_, {}); }
    int InFlight() const override { return int(transfers_.size()); }

    void Poll(bool wait) override {
        const int last = lastNumber_;  // what is sent by an answer's handler isn't waited for
        Carry();
        const auto pending = [last](auto& transfer) {
            return !transfer->finished && transfer->number <= last;
        };
        while (wait && std::ranges::any_of(transfers_, pending)) {
            curl_multi_poll(multi_, nullptr, 0, WaitMilliseconds, nullptr);
            Carry();
        }
        // In the order of sending. A handler may send and cancel, so the list is looked at afresh each time.
        const auto ready = [last](auto& transfer) { return transfer->finished && transfer->number <= last; };
        for (;;) {
            const auto next = std::ranges::find_if(transfers_, ready);
            if (next == transfers_.end()) return;
            const auto transfer = Take(next);
            if (transfer->done) transfer->done(transfer->answer);
        }
    }

private:
    using Transfers = std::vector<std::unique_ptr<Transfer>>;

    // Out of the list first: what a handler holds may reach back here when it goes.
    std::unique_ptr<Transfer> Take(Transfers::iterator place) {
        auto taken = std::move(*place);
        transfers_.erase(place);
        return taken;
    }

    void Start(Transfer& transfer) {
        const HttpRequest& request = transfer.request;
        for (const auto& [name, value] : request.headers) {
            // The library's way to send a header without a value is a semicolon.
            const std::string line = value.empty() ? name + ";" : name + ": " + value;
            transfer.headers = curl_slist_append(transfer.headers, line.c_str());
        }
        transfer.headers = curl_slist_append(transfer.headers, "Expect:");  // no asking before a large body

        transfer.multi = multi_;
        CURL* easy = transfer.easy = curl_easy_init();
        curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
        curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        // Headers may name the player; they aren't carried on to where a server points.
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, request.headers.empty() ? 1L : 0L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(easy, CURLOPT_NOPROXY, WithoutProxy().c_str());
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // canceling doesn't wait for a silent name server
        curl_easy_setopt(easy, CURLOPT_SOCKOPTFUNCTION, NoticeLoss);
        // This machine's own server would spend more time on packing than it saves.
        if (!request.url.starts_with("http://127.0.0.1")) curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
        curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.error);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, Receive);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
        if (request.post) {
            curl_easy_setopt(easy, CURLOPT_POST, 1L);
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        }
        curl_multi_add_handle(multi_, easy);
        Carry();
    }

    // Moves everything on without waiting, and notes what is over.
    void Carry() {
        int running = 0, left = 0;
        curl_multi_perform(multi_, &running);
        while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const CURLcode result = message->data.result;
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            Finish(*transfer, result);
        }
        for (const auto& transfer : transfers_)
            if (!transfer->finished && HasBeenSilent(*transfer)) {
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

    // The library's own limits run on while the game is paused, and one of them is on length.
    static bool HasBeenSilent(Transfer& transfer) {
        curl_off_t up = 0, down = 0;
        curl_easy_getinfo(transfer.easy, CURLINFO_SIZE_UPLOAD_T, &up);
        curl_easy_getinfo(transfer.easy, CURLINFO_SIZE_DOWNLOAD_T, &down);
        const auto now = Steady::now();
        const std::chrono::duration<double> gap = now - transfer.looked;
        transfer.looked = now;
        const bool moved = transfer.moved != up + down;
        transfer.moved = up + down;
        transfer.silent = moved ? 0 : transfer.silent + std::min(gap.count(), LongestGap);
        return transfer.silent >= transfer.request.silenceSeconds;
    }

    CURLM* multi_;
    Transfers transfers_;  // in the order of sending
    int lastNumber_ = 0;
};

std::unique_ptr<HttpClient>& Current() {
    static auto client = MakeHttpClient();
    return client;
}

}  // namespace

std::unique_ptr<HttpClient> MakeHttpClient() {
    return std::make_unique<CurlClient>();
}

HttpClient& Http() {
    return *Current();
}
void UseHttp(std::unique_ptr<HttpClient> client) {
    Current() = std::move(client);
}
