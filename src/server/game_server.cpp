/*
 * Puts a web server in front of GameApi. Start loads the tables and builds a Gateway, which claims
 * the data folder and the port, opens the players and only then serves requests. Gateway::Handle
 * tells API calls from downloads by the beginning of the path, applies a configured fault before
 * or after the real answer, and turns exceptions into an error answer. The path faults have a
 * mutex of their own, apart from the lock inside GameApi. Without a successful Start there is no
 * gateway, and SetFaults and EditPlayers do nothing.
 */
#include "server/game_server.h"

#include <fmt/format.h>

#include <boost/beast/http/rfc7230.hpp>
#include <mutex>
#include <optional>
#include <random>

#include "data/records/api.h"
#include "data/records/event_image.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/folder_guard.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "server/download_cache.h"
#include "server/game_api.h"
#include "server/web_server.h"

namespace http = boost::beast::http;

namespace {

constexpr const char* FileType = "application/octet-stream";
constexpr const char* PageType = "text/html; charset=utf-8";
constexpr size_t MaxNameLength = 128;  // Limits paths, tokens and ids.

// A missing or malformed header counts as 0. A client without a version is therefore refused by
// routes that check it as soon as `versionMin` is above 0.
int ParseNumber(std::string_view text) {
    int number = 0;
    return Text::ToInt(text, number) ? number : 0;
}

WordList LoadBannedWords(const std::string& contentFolder) {
    std::string xml;
    WordList words;
    if (!Files::Read(contentFolder + "/text/BanWord.xml", xml) || !words.Load(xml))
        Log::Warning("There is no list of banned words: names and messages aren't checked");
    return words;
}

// Returns a list of the folder's files as JSON, each with its hash and its size.
std::string ListImages(const std::string& folder) {
    dImageList list;
    for (const auto& name : Files::List(folder)) {
        std::string content;
        if (!Files::Read(folder + "/" + name, content)) continue;
        // std::hash only promises equal results within one run of the program, so an unchanged
        // file may get another hash after a restart.
        const size_t hash = std::hash<std::string>()(content);
        list.items.push_back({0, name, fmt::format("{:x}", hash), int64_t(content.size())});
    }
    return Json::Write(list);
}

WebAnswer MakeWebAnswer(ApiAnswer answer) {
    return {.status = answer.status, .body = std::make_shared<const std::string>(std::move(answer.body))};
}

// Returns the fault's answer in place of the handler's, or nothing if the handler shall answer.
std::optional<WebAnswer> MakeFaultAnswer(const PathFault& fault) {
    // The error code takes precedence over the fault's body. A status of 0 is passed on and lets
    // MakeRefusal derive it from the code.
    if (fault.code != 0)
        return MakeWebAnswer(GameApi::MakeRefusal(static_cast<eErrorCode>(fault.code), fault.status));
    // A fault with no code, status or body replaces nothing. It can still damage the handler's
    // answer in DamageAnswer.
    if (fault.status == 0 && fault.body.empty()) return {};
    return MakeWebAnswer({fault.status == 0 ? 200 : fault.status, fault.body});
}

// Damages an answer as the fault says. The request itself has been carried out.
WebAnswer DamageAnswer(WebAnswer answer, const PathFault& fault) {
    // A late fault only replaces the finished answer. If it has nothing to put in its place, the
    // real answer goes out whole, and `broken`, `empty` and `drop` have no effect.
    if (fault.late) return MakeFaultAnswer(fault).value_or(std::move(answer));
    // Keeps the first half, such as 50 of 101 bytes. The body is shared and constant, so the cut
    // makes a new string.
    if (fault.broken && answer.body)
        answer.body = std::make_shared<const std::string>(*answer.body, 0, answer.body->size() / 2);
    if (fault.empty || fault.drop) answer.body = nullptr;
    answer.truncated = fault.drop;
    return answer;
}

}  // namespace

// Answers HTTP requests, from the game API or with a file, and damages answers as the faults say.
class GameServer::Gateway {
public:
    explicit Gateway(const ServerSettings& settings) : settings_(settings) {}

    // Returns the port, or 0 and the reason in `error`. Throws DatabaseError. Takes the folder and the port
    // before it opens the database, because that may change tables which another server still uses.
    int Open(MasterTables tables, uint64_t seed, std::string& error) {
        const std::string& players = settings_.dataFolder;
        // The guard is kept in a member, so the folder stays claimed for as long as the gateway
        // lives.
        if (Files::MakeFolder(players) && folderGuard_.emplace(players).IsRefused()) {
            error = fmt::format("Another server already uses the players in \"{}\"", players);
            return 0;
        }
        const int port = web_.Listen(settings_.port, settings_.everyInterface);
        if (port == 0) {
            error = fmt::format("Port {} can't be used", settings_.port);
            return 0;
        }
        // Must happen before Serve, because Handle uses `api_` without checking that it exists.
        api_.emplace(std::move(tables), players, seed, settings_.headStart,
                     LoadBannedWords(settings_.contentFolder), settings_.standIns);
        web_.Serve();
        return port;
    }

    void SetFaults(const ServerFaults& faults) {
        // The two parts are set one after the other, so a request in between can meet the new
        // server faults together with the old path faults.
        api_->SetFaults(faults);
        const std::lock_guard lock(mutex_);
        faults_ = faults.paths;
    }

    GameApi& Api() { return *api_; }

private:
    WebAnswer Handle(const WebRequest& request) {
        // Without a question mark, find returns npos and substr keeps the whole target.
        std::string path(request.target().substr(0, request.target().find('?')));
        const bool isApi = path.starts_with(settings_.apiRoot);
        if (!isApi && !path.starts_with(settings_.downloadsRoot)) return {.status = 404};
        // With the default root, "/api/gacha/pet/10" becomes "gacha/pet/10", the form in which
        // faults and routes name their paths.
        path.erase(0, (isApi ? settings_.apiRoot : settings_.downloadsRoot).size());
        if (path.size() > MaxNameLength || (path.starts_with("test/") && !settings_.testPaths))
            return MakeWebAnswer(GameApi::MakeRefusal(eErrorCode::NO_SUCH_PATH));
        // Called once for each request, because it uses up one of the fault's times, whatever
        // becomes of the request.
        const auto fault = UseFault(path);
        // A fault that isn't late answers before the API is reached, so the request isn't carried
        // out at all.
        if (fault && !fault->late)
            if (auto answer = MakeFaultAnswer(*fault)) return std::move(*answer);
        try {
            WebAnswer answer = isApi ? AnswerFromApi(request, path) : AnswerWithFile(request, path);
            return fault ? DamageAnswer(std::move(answer), *fault) : answer;
        } catch (const std::exception& error) {
            Log::Error("Answering \"{}\" failed: {}", path, error.what());
            return MakeWebAnswer(GameApi::MakeRefusal(eErrorCode::DEFAULT_INTERNAL_ERROR));
        }
    }

    WebAnswer AnswerFromApi(const WebRequest& request, const std::string& path) {
        const auto header = [&request](const char* name) { return std::string(request[name]); };
        // Earlier clients send only the id of their device.
        const char* start = request.count("Start-ID") > 0 ? "Start-ID" : "Device-ID";
        ApiRequest apiRequest{.post = request.method() == http::verb::post,
                              .path = path,
                              .body = request.body(),
                              .token = header("Access-Token"),
                              .start = header(start),
                              .id = header("Request-ID"),
                              .version = ParseNumber(header("Game-Version")),
                              .server = ParseNumber(header("server"))};
        // The request id is stored with its answer and the token may be kept in a map, so their
        // length is limited before the API gets them.
        if (std::max({apiRequest.token.size(), apiRequest.start.size(), apiRequest.id.size()}) >
            MaxNameLength)
            return MakeWebAnswer(GameApi::MakeRefusal(eErrorCode::BAD_REQUEST_VALIDATION));
        ApiAnswer answer = api_->Answer(apiRequest);
        // This answer alone goes through the download cache and may be compressed. Other API
        // answers are sent as they are.
        if (path != Api::SystemData.path || answer.status != 200) return MakeWebAnswer(std::move(answer));
        return MakeDownload(request, path, std::move(answer.body));
    }

    WebAnswer AnswerWithFile(const WebRequest& request, const std::string& name) {
        const std::string events = settings_.downloadsFolder + "/event";
        const bool isPage = name.ends_with(".html");
        const std::string folder = isPage ? settings_.contentFolder + "/pages" : settings_.downloadsFolder;
        std::string content;
        // The list is made from the event folder at each request and comes before the lookup of
        // files, so a file of that name is never sent. For other names, IsSafeName has to pass
        // before the name becomes part of a file path.
        if (name == "ImgList.txt")
            content = ListImages(events);
        else if (!Files::IsSafeName(name) || !Files::Read(folder + "/" + name, content))
            return {.status = 404};
        WebAnswer answer = MakeDownload(request, name, std::move(content));
        answer.contentType = isPage ? PageType : FileType;
        return answer;
    }

    WebAnswer MakeDownload(const WebRequest& request, const std::string& name, std::string text) {
        // ext_list reads the header as a list, so "deflate, gzip" is recognized as well.
        const bool gzipped = http::ext_list(request[http::field::accept_encoding]).exists("gzip");
        return {.body = downloads_.Get(name, std::move(text), gzipped), .gzipped = gzipped};
    }

    std::optional<PathFault> UseFault(const std::string& path) {
        const std::lock_guard lock(mutex_);
        for (auto& fault : faults_) {
            // `times` counts down to 0, where the fault is spent; a negative number never runs
            // out. An empty path fits every request. Only the first match applies, so the order of
            // the list decides.
            if (fault.times == 0 || (!fault.path.empty() && fault.path != path)) continue;
            if (fault.times > 0) fault.times--;
            // Returns a copy, which the caller can read after the lock is released.
            return fault;
        }
        return {};
    }

    const ServerSettings settings_;
    // Declared before `api_`, so that the folder is given up only after the database has been
    // closed.
    std::optional<FolderGuard> folderGuard_;
    std::optional<GameApi> api_;
    DownloadCache downloads_;
    std::mutex mutex_;
    std::vector<PathFault> faults_;
    // Must be the last member, so that it stops before those that it uses are destroyed.
    WebServer web_{[this](const WebRequest& request) { return Handle(request); }};
};

// Defined here because unique_ptr needs the complete Gateway to destroy it, and the header only
// declares that class.
GameServer::GameServer() = default;
GameServer::~GameServer() = default;

int GameServer::Start(const ServerSettings& settings, std::string& error) {
    // Frees the folder and the port first. Otherwise a restart with the same settings would find
    // both taken by its own predecessor.
    Stop();
    hasUnreadablePlayers_ = false;
    if (settings.port < 0 || settings.port > 65535) {
        error = fmt::format("There is no port {}", settings.port);
        return 0;
    }
    auto tables = MasterTables::Load(settings.contentFolder + "/tables", Clock::UtcNow(), error);
    if (!tables || !settings.headStart.IsValid(*tables, error)) return 0;
    const uint64_t seed = settings.seed != 0 ? settings.seed : std::random_device()();
    auto gateway = std::make_unique<Gateway>(settings);
    try {
        const int port = gateway->Open(std::move(*tables), seed, error);
        // After a failure the local gateway is destroyed on return, which releases what it had
        // already claimed.
        if (port != 0) gateway_ = std::move(gateway);
        return port;
    } catch (const DatabaseError& cause) {
        error = fmt::format("The players in \"{}\" can't be opened: {}.", settings.dataFolder, cause.what());
        // Set only for database errors. A port in use or invalid tables leave it false.
        hasUnreadablePlayers_ = true;
        return 0;
    }
}

void GameServer::Stop() {
    gateway_.reset();
}

void GameServer::SetFaults(const ServerFaults& faults) {
    if (gateway_) gateway_->SetFaults(faults);
}

std::string GameServer::FindOnlyAccount() {
    return gateway_ ? gateway_->Api().FindOnlyAccount() : "";
}

void GameServer::EditPlayers(const std::function<void(Player&)>& edit) {
    if (gateway_) gateway_->Api().EditPlayers([&edit](const PlayerKey&, Player& player) { edit(player); });
}
