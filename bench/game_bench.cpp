// The whole game, drawn off screen: what a frame costs in time, pixels and memory.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <fstream>
#include <iostream>

#include "battle/battle_manager.h"
#include "bench/at_pace.h"
#include "bench/play_frame.h"
#include "bench/prepare_game.h"
#include "data/records/constants.h"
#include "engine/base/clock.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "social/guild/guild_screen.h"
#include "store/families/guild.h"
#include "tools/drive/script.h"
#include "tools/drive/start.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/screens/screens.h"

namespace {

constexpr double Megabyte = 1 << 20;

// Returns how many pixels a batch draws: half of the box around each triangle, as far as it is within the
// batch's clip. That is exact for upright rectangles.
double PixelsOf(const BatchPainter& frame, const BatchPainter::Batch& batch) {
    const auto vertices = frame.Vertices().subspan(size_t(batch.firstVertex));
    const auto indices = frame.Indices().subspan(size_t(batch.firstIndex), size_t(batch.indexCount));
    const auto length = [](std::initializer_list<float> coordinates, int low, int high) {
        return std::max(
            0.f, std::min(std::max(coordinates), float(high)) - std::max(std::min(coordinates), float(low)));
    };
    const auto [left, top, right, bottom] = batch.clip;
    double pixels = 0;
    for (size_t i = 0; i < indices.size(); i += 3) {
        const auto corner = [&](size_t n) { return vertices[size_t(indices[i + n])]; };
        const Vertex a = corner(0), b = corner(1), c = corner(2);
        pixels += length({a.x, b.x, c.x}, left, right) * length({a.y, b.y, c.y}, top, bottom) / 2;
    }
    return pixels;
}

// Returns the memory that counts on a phone: all that the system can't read again from a file. It includes
// what earlier benchmarks have left behind, so run each alone to compare it.
double OwnMegabytes() {
    double size = 0, resident = 0, fromFiles = 0;
    std::ifstream("/proc/self/statm") >> size >> resident >> fromFiles;
    return (resident - fromFiles) * double(sysconf(_SC_PAGESIZE)) / Megabyte;
}

void CountFrame(benchmark::State& state) {
    Renderer::DrawFrame();
    const BatchPainter& frame = Renderer::BuildFrame();
    double pixels = 0, blended = 0;
    for (const BatchPainter::Batch& batch : frame.Batches()) {
        const double covered = PixelsOf(frame, batch);
        pixels += covered;
        if (!batch.isOpaque || !static_cast<const DeviceTexture*>(batch.texture)->IsOpaque())
            blended += covered;
    }
    state.counters["pixels"] = pixels;
    state.counters["pixels blended"] = blended;
    state.counters["draw calls"] = double(frame.Batches().size());
    state.counters["MB of pictures"] = double(DeviceTexture::BytesOnDevice()) / Megabyte;
    state.counters["MB in all"] = OwnMegabytes();
}

bool EnterGame(GameClient& client, int height, benchmark::State& state, HeadStart player = {}) {
    ClientOptions options = PrepareGame(height);
    options.headStart = std::move(player);
    Script script(std::cerr);
    if (std::string error; !StartGame(client, options, {.enter = true}, script, error)) {
        state.SkipWithError(error.c_str());
        return false;
    }
    GameLoop::StepVirtual(5);
    Renderer::DrawFrame();
    return true;
}

// Measures the processor's time for a frame's steps and its drawing data.
void GameAtPace(benchmark::State& state) {
    GameClient client;
    if (!EnterGame(client, int(state.range(0)), state)) return;
    DrawCalls calls;
    MeasureAtPace(state, [&calls] {
        GameLoop::StepVirtual(1 / 60.);
        calls.Note(Renderer::BuildFrame());
    });
    CountFrame(state);
    calls.Report(state);
}
BENCHMARK(GameAtPace)->ArgName("high")->Arg(720)->Arg(1080)->Apply(AtPace);

// The guild's square with the hero and twelve members, while the fight goes on unseen. It may cost no more
// than GameAtPace.
void SquareAtPace(benchmark::State& state) {
    GameClient client;
    if (!EnterGame(client, int(state.range(0)), state, {.stage = dConst().guildOpenStage})) return;
    Screens::Open("Guild");
    GameLoop::StepVirtual(2);
    DataHandler::SetGuildState(cGuild{.id = 1, .icon = 1, .color = 1, .name = "Bench", .lv = 1});
    std::vector<cGuildMember> members(12);
    for (int n = 0; cGuildMember & member : members) {
        member.userCode = member.playerName = "member" + std::to_string(++n);
        member.costumeView = member.weaponView = n;
        member.msg = "Armory first, please!";
    }
    DataHandler::SetGuildMembers(std::move(members));
    World::Find("Guild")->Get<GuildScreen>()->OnMembershipChanged();
    GameLoop::StepVirtual(5);
    Renderer::DrawFrame();
    MeasureAtPace(state, [] {
        GameLoop::StepVirtual(1 / 60.);
        benchmark::DoNotOptimize(&Renderer::BuildFrame());
    });
    CountFrame(state);
}
BENCHMARK(SquareAtPace)->ArgName("high")->Arg(720)->Arg(1080)->Apply(AtPace);

// Scrolls the arena's ranking of a hundred players in every frame.
void ScrollRanking(benchmark::State& state) {
    GameClient client;
    constexpr int arenaStage = 220;  // It unlocks the arena.
    if (!EnterGame(client, int(state.range(0)), state, {.stage = arenaStage})) return;
    Screens::Open("Arena");
    GameLoop::StepVirtual(3);
    auto* list = World::Find("Arena/sheet/lobby/ranking/list")->Get<RecyclingView>();
    if (list->Count() < 90) return state.SkipWithError("The ranking isn't there");
    MeasureAtPace(state, [list] {
        constexpr float swipe = 60;  // Points a frame, which bring two new rows in three frames.
        const float next = list->Offset() + swipe;
        list->SetOffset(next > list->MaxOffset() ? 0 : next);
        GameLoop::StepVirtual(1 / 60.);
        benchmark::DoNotOptimize(&Renderer::BuildFrame());
    });
    CountFrame(state);
}
BENCHMARK(ScrollRanking)->ArgName("high")->Arg(720)->Apply(AtPace);

// The processor's time for a whole minute in which nobody touches the game, at the game's own frame rate.
void IdleMinute(benchmark::State& state) {
    GameClient client;
    if (!EnterGame(client, 720, state)) return;
    if (state.range(0)) Screens::Open("Sleep");
    GameLoop::StepVirtual(2);
    const int rate = GameLoop::FrameRate();
    const auto frame = [rate] {
        GameLoop::StepVirtual(1. / rate, 1.f / float(rate));
        benchmark::DoNotOptimize(&Renderer::BuildFrame());
    };
    for (auto _ : state) {
        const double median = FramesAtPace(101, frame, rate)[50];
        state.SetIterationTime(60 * rate * median);
    }
    CountFrame(state);
}
BENCHMARK(IdleMinute)
    ->ArgName("asleep")
    ->Arg(0)
    ->Arg(1)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// Enters as a rich player and plays for a minute. From then on time is real, and pictures are drawn in the
// background.
bool EnterInRealTime(GameClient& client, benchmark::State& state) {
    if (!EnterGame(client, int(state.range(0)), state, {.rich = true, .stage = 1950})) return false;
    for (int i = 0; i < 60 * 60; ++i) PlayFrame();
    Clock::UseDeviceClock();
    FramesAtPace(60, PlayFrame);
    return true;
}

// Reports the median and the maximum of `slowest`, which has the slowest frame of each change of area, or of
// each screen's opening.
void Report(benchmark::State& state, std::vector<double> slowest) {
    std::ranges::sort(slowest);
    state.SetIterationTime(slowest[slowest.size() / 2]);
    state.counters["ms at worst"] = 1000 * slowest.back();
}

void ChangeOfArea(benchmark::State& state) {
    GameClient client;
    if (!EnterInRealTime(client, state)) return;
    for (auto _ : state) {
        std::vector<double> slowest;
        for (int area = 1; area <= 5; ++area) {
            BattleManager::GoToStage(area, 1);
            slowest.push_back(FramesAtPace(300, PlayFrame).back());
        }
        Report(state, slowest);
    }
}

// Returns the slowest frame of an opening, from the tap until everything stands still.
double MeasureOpening(const ScreenRow& row) {
    bool tapped = false;
    const double slowest = FramesAtPace(45, [&row, &tapped] {
                               if (!std::exchange(tapped, true)) Screens::Open(row);
                               PlayFrame();
                           }).back();
    Screens::ForceClose(row);
    FramesAtPace(15, PlayFrame);
    return slowest;
}

// The first opening of every screen, and the memory that is in use after all of them.
void EveryScreen(benchmark::State& state) {
    GameClient client;
    if (!EnterInRealTime(client, state)) return;
    for (auto _ : state) {
        std::vector<double> slowest;
        for (const ScreenRow& row : ScreenTable)
            if (Screens::Find(row)) slowest.push_back(MeasureOpening(row));
        Report(state, slowest);
    }
    CountFrame(state);
}

// Screens that are opened many times a day. The reported time is that of the slowest.
void OpeningAgain(benchmark::State& state) {
    GameClient client;
    if (!EnterInRealTime(client, state)) return;
    for (auto _ : state) {
        std::vector<double> medians;
        for (const ScreenId screen :
             std::initializer_list<ScreenId>{"Bag", "Quests", "Pass", "Shop", "Events"}) {
            std::vector<double> openings;
            for (int time = 0; time < 8; ++time) openings.push_back(MeasureOpening(screen.Row()));
            const std::string name(screen.Row().name);
            state.counters["ms for " + name + " at first"] = 1000 * openings.front();
            std::ranges::sort(openings);
            state.counters["ms for " + name] = 1000 * openings[openings.size() / 2];
            medians.push_back(openings[openings.size() / 2]);
        }
        state.SetIterationTime(std::ranges::max(medians));
    }
}

void InRealTime(benchmark::internal::Benchmark* bench) {
    bench->ArgName("high")->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}
BENCHMARK(ChangeOfArea)->Arg(1080)->Apply(InRealTime);
BENCHMARK(EveryScreen)->Arg(720)->Arg(1080)->Apply(InRealTime);
BENCHMARK(OpeningAgain)->Arg(1080)->Apply(InRealTime);

}  // namespace
