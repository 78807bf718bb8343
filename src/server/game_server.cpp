#include "server/game_server.h"

#include <fmt/format.h>
#include <httplib.h>

#include <chrono>
#include <mutex>
#include <random>
#include <thread>

#include "data/records/event_image.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "server/connections.h"
#include "server/game_api.h"

namespace {

// With a charset, or the library packs the answer first: seconds for the large ones, and nothing gained on
// one machine.
constexpr const char* JsonType = "application/json; charset=utf-8";
constexpr const char* FileType = "application/octet-stream";
constexpr size_t LargestBody = 4 << 20;

int Number(const std::string& text) {
    int number = 0;
    return Text::ToInt(text, number) ? number : 0;
}

WordList BannedWordsIn(const std::string& contentFolder) {
    std::string xml;
    WordList words;
    if (!Files::Read(contentFolder + "/text/BanWord.xml", xml) || !words.Load(xml))
        Log::Warning("There is no list of banned words: every name is taken as it comes");
    return words;
}

// Made from what lies in the folder.
std::string ListImages(const std::string& folder) {
    dImageList list;
    for (const auto& name : Files::List(folder)) {
        std::string content;
        if (!Files::Read(folder + "/" + name, content)) continue;
        const size_t hash = std::hash<std::string>()(content);
        list.items.push_back({0, name, fmt::format("{:x}", hash), static_cast<int64_t>(content.size())});
    }
    return Json::Write(list);
}

}  // namespace

// What listens: it turns HTTP into requests to the game API, and spoils answers where the faults say so.
class GameServer::Front {
public:
    Front(const ServerSettings& settings, MasterTables tables, uint64_t seed)
        : settings_(settings),
          api_(std::move(tables), settings.dataFolder, seed, settings.headStart,
               BannedWordsIn(settings.contentFolder)) {
        http_.new_task_queue = [] { return new Connections; };
        // A kept connection would hold a thread while its client thinks.
        http_.set_keep_alive_max_count(1);
        http_.set_tcp_nodelay(true);
        http_.set_payload_max_length(LargestBody);
        // The library's own choice lets two servers listen on one port.
        http_.set_socket_options([](socket_t socket) {
            const int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        const auto api = [this](const httplib::Request& request, httplib::Response& response) {
            AnswerApi(request, response);
        };
        http_.Get("/api/(.+)", api);
        http_.Post("/api/(.+)", api);
        http_.Get("/marmot-live/(.+)", [this](const httplib::Request& request, httplib::Response& response) {
            AnswerFile(request, response);
        });
        http_.Post("/faults", [this](const httplib::Request& request, httplib::Response& response) {
            const auto faults = Json::Read<ServerFaults>(request.body);
            if (faults && request.remote_addr == "127.0.0.1")
                SetFaults(*faults);
            else
                response.status = faults ? 403 : 400;
        });
        http_.set_exception_handler([](const httplib::Request& request, httplib::Response& response, auto) {
            Log::Error("Answering {} failed", request.path);
            Put(response, GameApi::Refuse(eErrorCode::DEFAULT_INTERNAL_ERROR));
        });
    }

    ~Front() {
        http_.stop();
        if (listening_.joinable()) listening_.join();
    }

    int Listen() {
        const char* host = settings_.everyInterface ? "0.0.0.0" : "127.0.0.1";
        int port = settings_.port;
        if (port == 0)
            port = http_.bind_to_any_port(host);
        else if (!http_.bind_to_port(host, port))
            port = 0;
        if (port <= 0) return 0;
        listening_ = std::thread([this] { http_.listen_after_bind(); });
        while (!http_.is_running()) std::this_thread::yield();  // a stop before that would be forgotten
        return port;
    }

    void SetFaults(const ServerFaults& faults) {
        api_.SetFaults(faults);
        const std::lock_guard lock(mutex_);
        faults_ = faults.paths;
    }

    GameApi& Api() { return api_; }

private:
    static void Put(httplib::Response& response, ApiAnswer answer) {
        response.status = answer.status;
        response.set_content(std::move(answer.body), JsonType);
    }

    void AnswerApi(const httplib::Request& request, httplib::Response& response) {
        const std::string path = request.matches[1];
        const auto fault = TakeFault(path);
        if (fault && Replace(*fault, response)) return;
        Put(response, api_.Answer({.post = request.method == "POST",
                                   .path = path,
                                   .body = request.body,
                                   .token = request.get_header_value("Access-Token"),
                                   .device = request.get_header_value("Device-ID"),
                                   .id = request.get_header_value("Request-ID"),
                                   .version = Number(request.get_header_value("Game-Version")),
                                   .server = Number(request.get_header_value("server"))}));
        if (fault) Spoil(*fault, response);
    }

    void AnswerFile(const httplib::Request& request, httplib::Response& response) {
        const std::string name = request.matches[1];
        const auto fault = TakeFault(name);
        if (fault && Replace(*fault, response)) return;
        const std::string events = settings_.packedFolder + "/event";
        std::string content;
        if (name == "ImgList.txt")
            content = ListImages(events);
        else if (!Files::IsInside(name) || !Files::Read(settings_.packedFolder + "/" + name, content))
            response.status = 404;
        response.set_content(std::move(content), FileType);
        if (fault) Spoil(*fault, response);
    }

    std::optional<PathFault> TakeFault(const std::string& path) {
        const std::lock_guard lock(mutex_);
        for (auto& fault : faults_) {
            if (fault.times == 0 || (!fault.path.empty() && fault.path != path)) continue;
            if (fault.times > 0) fault.times--;
            return fault;
        }
        return {};
    }

    // Faults that keep the request from its handler.
    static bool Replace(const PathFault& fault, httplib::Response& response) {
        if (fault.delay > 0) std::this_thread::sleep_for(std::chrono::duration<float>(fault.delay));
        if (fault.code != 0) {
            Put(response, GameApi::Refuse(static_cast<eErrorCode>(fault.code), fault.status));
        } else if (fault.status != 0 || !fault.body.empty()) {
            Put(response, {fault.status == 0 ? 200 : fault.status, fault.body});
        } else {
            return false;
        }
        return true;
    }

    // Faults on the way back: the server has done what it was asked.
    static void Spoil(const PathFault& fault, httplib::Response& response) {
        if (fault.broken) response.body.resize(response.body.size() / 2);
        if (fault.empty) response.body.clear();
        if (!fault.drop) return;
        const size_t promised = response.body.size() + 1;
        response.body.clear();
        response.set_content_provider(promised, JsonType,
                                      [](size_t, size_t, httplib::DataSink&) { return false; });
    }

    const ServerSettings settings_;
    GameApi api_;
    std::mutex mutex_;
    std::vector<PathFault> faults_;
    httplib::Server http_;
    std::thread listening_;
};

GameServer::GameServer() = default;
GameServer::~GameServer() = default;

int GameServer::Start(const ServerSettings& settings, std::string& error) {
    Stop();
    playersUnreadable_ = false;
    if (settings.port < 0 || settings.port > 65535) {
        error = fmt::format("There is no port {}", settings.port);
        return 0;
    }
    auto tables = MasterTables::Load(settings.contentFolder + "/tables", Clock::UtcNow(), error);
    if (!tables || !tables->ReadGoods(settings.headStart.goods, error)) return 0;
    const uint64_t seed = settings.seed != 0 ? settings.seed : std::random_device()();
    std::unique_ptr<Front> front;
    try {
        front = std::make_unique<Front>(settings, std::move(*tables), seed);
    } catch (const DatabaseError& cause) {
        error = fmt::format("The players in \"{}\" can't be opened: {}.", settings.dataFolder, cause.what());
        playersUnreadable_ = true;
        return 0;
    }
    const int port = front->Listen();
    if (port == 0) {
        error = fmt::format("Port {} is taken", settings.port);
        return 0;
    }
    front_ = std::move(front);
    return port;
}

void GameServer::Stop() {
    front_.reset();
}

bool GameServer::Running() const {
    return front_ != nullptr;
}

void GameServer::SetFaults(const ServerFaults& faults) {
    if (front_) front_->SetFaults(faults);
}

void GameServer::EditPlayers(const std::function<void(Player&)>& edit) {
    if (front_) front_->Api().EditPlayers([&edit](const PlayerKey&, Player& player) { edit(player); });
}
