// The game server over loopback, with many players on disk and as many connections as the benchmark's
// argument says. The reported time is that of the median answer.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <mutex>
#include <thread>

#include "data/records/answers/ranking.h"
#include "data/records/api.h"
#include "data/records/play_data.h"
#include "data/records/pvp.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "server/database.h"
#include "server/game_api.h"
#include "server/game_server.h"
#include "tests/server/raw_connection.h"

namespace {

using Steady = std::chrono::steady_clock;
using Milliseconds = std::chrono::duration<double, std::milli>;

constexpr int Players = 10'000;
constexpr int Stage = 220;  // All players have reached it, and it unlocks the arena and guilds.
constexpr auto Duration = std::chrono::seconds(2);

// The part of the token before the dot is the account.
std::string TokenOf(int player) {
    return fmt::format("player{}.1", player);
}

// A server with many players, which runs until the program ends.
class BusyServer {
public:
    BusyServer() {
        Log::SetMinLevel(LogLevel::Error);
        std::string error;
        Clock::UseVirtual(Clock::UtcNow());  // In virtual time the server doesn't wait for the disk.
        auto tables = MasterTables::Load(settings_.contentFolder + "/tables", Clock::UtcNow(), error);
        if (!tables) throw std::runtime_error(error);
        const int stageNumber = tables->StageNumber(Stage);
        {
            GameApi api(std::move(*tables), settings_.dataFolder, 1,
                        {.stage = Stage, .goods = "ArenaTicket, 0, 1000"});
            for (int player = 0; player < Players; player++) {
                ApiRequest request{.post = true,
                                   .path = Api::Login.Path(),
                                   .body = R"({"server":1})",
                                   .token = TokenOf(player),
                                   .start = "bench",
                                   .version = ServerFaults().versionMax,
                                   .server = 1};
                api.Answer(request);
                if (player != 0) continue;
                request.post = false;
                request.path = Api::PlayData.Path();
                play_ = *Json::Read<nPlayData>(api.Answer(request).body);
            }
        }
        Clock::UseDeviceClock();
        Database database(settings_.dataFolder + "/game.db", false);
        for (const auto& row : database.Run("SELECT code FROM player_cards ORDER BY player"))
            codes_.push_back(row.Text(0));
        database.Run(
            R"(INSERT INTO chat_messages (server, player, name, icon, title, language, text, sent_at)
               SELECT server, player, name, icon, title, 10, 'Hello', ? FROM player_cards LIMIT 500)",
            {Clock::UtcNow().Ticks()});
        // Points are kept as texts of 60 digits, see server/ranking.cpp.
        database.Run(
            R"(INSERT INTO scores (player, server, ranking, points, reached_at)
               SELECT player, server, 'arena', PRINTF('%060d', player * 7919 % 3000), 0 FROM player_cards)");
        database.Run(
            "INSERT INTO arena_fighters (player, server, fighter, stage) "
            "SELECT player, server, ?, ? FROM player_cards",
            {Json::Write(dPvpSpec{.charAtk = 100, .charHp = 1000}), stageNumber});
        // Every tenth player leads a guild. The players between him and the next leader are its members.
        database.RunAll(R"(
            INSERT INTO guilds (id, server, name, lower_name, notice, icon, color, join_type)
            SELECT player, server, 'Guild ' || player, 'guild ' || player, '', 1, 1, 1
            FROM player_cards WHERE player % 10 = 0;
            INSERT INTO guild_members (player, guild, role, joined_at)
            SELECT player, player - player % 10, iif(player % 10 = 0, 2, 0), 0
            FROM player_cards WHERE player >= 10 AND player - player % 10 IN (SELECT id FROM guilds))");
        port_ = server_.Start(settings_, error);
        if (port_ == 0) throw std::runtime_error(error);
    }
    ~BusyServer() {
        server_.Stop();
        std::filesystem::remove_all(settings_.dataFolder);
    }

    int Port() const { return port_; }

    // Returns the save that a game sends from time to time.
    std::string Save(int player) const {
        nSaveData save{.playUser = play_.playUser,
                       .playCurrency = play_.playCurrency,
                       .playRecordTotal = play_.playRecordTotal,
                       .playRecordDaily = play_.playRecordDaily,
                       .playLedger = play_.playLedger};
        save.playUser->userCode = codes_[player];
        return Request(player, Api::Save.Path(), Json::Write(save));
    }
    std::string Poll(int player) const {
        constexpr int lastKnownId = 497;  // The client lacks the last three of the 500 chat messages.
        return Request(player, Api::NewChatMessages.WithNumber(lastKnownId).Path());
    }
    std::string Ranking(int player) const { return Request(player, Api::ArenaRanking.Path(), "{}"); }
    std::string Guilds(int player) const { return Request(player, Api::Guilds.Path(), "{}"); }
    std::string Duel(int player) const { return Request(player, Api::JoinDuel.Path(), "{}"); }
    // Returns a save for each third player and a poll of the chat for the others. The saves stand for all
    // requests that change something.
    std::string SaveOrPoll(int player) const { return player % 3 == 0 ? Save(player) : Poll(player); }

private:
    static std::string Request(int player, const std::string& path, const std::string& body = {}) {
        const std::string length = body.empty() ? "" : fmt::format("Content-Length: {}\r\n", body.size());
        return fmt::format(
            "{} /api/{} HTTP/1.1\r\nContent-Type: application/json\r\nGame-Version: {}\r\nDevice-ID: "
            "bench\r\n"
            "Access-Token: {}\r\nserver: 1\r\n{}\r\n{}",
            body.empty() ? "GET" : "POST", path, ServerFaults().versionMax, TokenOf(player), length, body);
    }

    GameServer server_;
    int port_ = 0;
    const ServerSettings settings_{
        .dataFolder = std::filesystem::temp_directory_path() / fmt::format("bench_{}", getpid()), .seed = 1};
    nPlayData play_;
    std::vector<std::string> codes_;
};

using Writer = std::string (BusyServer::*)(int player) const;

// Each connection sends a request for one player after another, each as soon as the previous one is answered.
// With `perSecond`, all connections together send that many requests per second. A request that has to wait
// for an earlier answer then counts from the time at which it was due.
void MeasureAnswers(benchmark::State& state, Writer write, int perSecond = 0) {
    static const BusyServer server;
    std::mutex mutex;
    std::vector<double> times;
    size_t refused = 0;
    const int connections = int(state.range(0));
    const auto sendRequests = [&](int first) {
        RawConnection connection(server.Port());
        std::vector<double> durations;
        size_t failed = 0;
        const auto begin = Steady::now(), end = begin + Duration;
        for (int player = first; Steady::now() < end; player += connections) {
            const std::string request = (server.*write)(player % Players);
            auto start = Steady::now();
            if (perSecond != 0) {
                start = begin + std::chrono::microseconds(int64_t{1'000'000} * player / perSecond);
                std::this_thread::sleep_until(start);
            }
            connection.Send(request);
            failed += connection.Receive().status != 200;
            durations.push_back(Milliseconds(Steady::now() - start).count());
        }
        const std::lock_guard lock(mutex);
        times.insert(times.end(), durations.begin(), durations.end());
        refused += failed;
    };
    for (auto _ : state) {
        std::vector<std::thread> threads;
        for (int i = 0; i < connections; i++) threads.emplace_back(sendRequests, i);
        for (std::thread& thread : threads) thread.join();
        std::ranges::sort(times);
        state.SetIterationTime(times[times.size() / 2] / 1000);
    }
    if (refused != 0) state.SkipWithError(fmt::format("{} requests were refused", refused).c_str());
    state.counters["99th percentile in ms"] = times[times.size() * 99 / 100];
    state.counters["answers a second"] = double(times.size()) / std::chrono::seconds(Duration).count();
}

void UseManyConnections(benchmark::internal::Benchmark* bench) {
    bench->Arg(16)->Arg(200)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}
void ServerSave(benchmark::State& state) {
    MeasureAnswers(state, &BusyServer::Save);
}
void ServerPoll(benchmark::State& state) {
    MeasureAnswers(state, &BusyServer::Poll);
}
void ServerRanking(benchmark::State& state) {
    MeasureAnswers(state, &BusyServer::Ranking);
}
void ServerGuilds(benchmark::State& state) {
    MeasureAnswers(state, &BusyServer::Guilds);
}
void ServerDuel(benchmark::State& state) {
    MeasureAnswers(state, &BusyServer::Duel);
}
// The requests of 1,000 players in a second: each polls the chat every ten seconds and changes something
// three times a minute.
void ServerWithAThousand(benchmark::State& state) {
    MeasureAnswers(state, &BusyServer::SaveOrPoll, 1'000 * (6 + 3) / 60);
}
BENCHMARK(ServerSave)->Apply(UseManyConnections);
BENCHMARK(ServerPoll)->Apply(UseManyConnections);
BENCHMARK(ServerRanking)->Apply(UseManyConnections);
BENCHMARK(ServerGuilds)->Apply(UseManyConnections);
BENCHMARK(ServerDuel)->Apply(UseManyConnections);
BENCHMARK(ServerWithAThousand)->Arg(200)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
