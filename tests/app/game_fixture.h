#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <set>
#include <sstream>
#include <string>

#include "client/game_client.h"
#include "core/preferences.h"
#include "data/records/server_error.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "server/player.h"
#include "session/heartbeat.h"
#include "tools/drive/script.h"
#include "tools/drive/sight.h"
#include "ui/kit/input_cover.h"

// The real client with a real local server, without pictures and in virtual time, so that a minute of play
// takes only a moment.
class GameFixture : public testing::Test {
protected:
    // A code with which the server refuses a request for good.
    static constexpr int RefusalCode = int(eErrorCode::BAD_REQUEST_VALIDATION);

    // Makes trouble with the requests of one path, and ends the faults that were set before.
    void SetFault(PathFault fault) { client.Server().SetFaults({.paths = {std::move(fault)}}); }
    // The server carries out the next request of this path, but its answer gets lost.
    void LoseAnswerOnce(const std::string& path) { SetFault({.path = path, .drop = true, .times = 1}); }
    // The server refuses the next request of this path.
    void RefuseOnce(const std::string& path, eErrorCode code = eErrorCode(RefusalCode)) {
        SetFault({.path = path, .code = int(code), .times = 1});
    }
    // Returns a copy of the player as the server has stored him.
    Player Stored() {
        Player stored;
        client.Server().EditPlayers([&stored](Player& player) { stored = player; });
        return stored;
    }

    void SetUp() override {
        const auto* test = testing::UnitTest::GetInstance()->current_test_info();
        folder = std::filesystem::temp_directory_path() /
                 (std::string("game_") + test->name() + "_" + std::to_string(getpid()));
        std::filesystem::remove_all(folder);
        options.game.contentFolder = SOURCE_FOLDER "/content";
        options.game.dataFolder = folder / "device";
        options.game.cacheFolder =
            std::filesystem::temp_directory_path() / "game_pictures";  // All tests share it.
        options.game.window = options.game.pictures = options.game.sound = false;
        options.game.seed = 1;
        options.playersFolder = folder / "players";
        options.isRelease = true;
        Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
        Log::SetMinLevel(LogLevel::Error);
    }
    void TearDown() override {
        client.Close();
        Clock::UseDeviceClock();
        Log::SetMinLevel(LogLevel::Debug);
        std::filesystem::remove_all(folder);
    }

    // Replaces texts in the server's tables. Call this before the game opens.
    void ReplaceInTables(const std::vector<std::pair<std::string, std::string>>& replacements) {
        namespace fs = std::filesystem;
        const fs::path content = SOURCE_FOLDER "/content", copy = folder / "content";
        fs::create_directories(copy / "tables");
        for (const auto& entry : fs::directory_iterator(content))
            if (entry.path().filename() != "tables")
                fs::create_directory_symlink(entry, copy / entry.path().filename());
        std::set<std::string> found;
        for (const auto& table : fs::directory_iterator(content / "tables")) {
            std::string text;
            ASSERT_TRUE(Files::Read(table.path(), text));
            for (const auto& [from, to] : replacements)
                for (size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size())) {
                    text.replace(at, from.size(), to);
                    found.insert(from);
                }
            ASSERT_TRUE(Files::Write(copy / "tables" / table.path().filename(), text));
        }
        ASSERT_EQ(found.size(), replacements.size());
        options.game.contentFolder = copy;
    }

    // Opens the game, as if the player had tapped on its icon.
    void Open() {
        std::string error;
        ASSERT_TRUE(client.Start(options, error)) << error;
        if (!fallsAsleep) Preferences::Set(Switch::AutoSleep, false);
        Run(0.1);
    }
    void Reopen() {
        client.Close();
        Open();
    }
    static void Run(double seconds) { GameLoop::StepVirtual(seconds); }

    // Plays on until the condition is true. Returns false if that takes longer than `seconds` or
    // the game ends before.
    template <class Condition>
    static bool Until(const Condition& condition, double seconds = 60) {
        for (double end = Time::RealSeconds() + seconds; !condition();) {
            if (Time::RealSeconds() > end || World::IsQuitting()) return condition();
            Run(1 / 60.);
        }
        return true;
    }

    // Runs a command of `drive`: "tap serverChoice/confirm". It fails for a button that is covered.
    void Do(const std::string& line) {
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); })) << line << ": the cover stays on";
        ASSERT_TRUE(script.Do(line)) << script.Error();
    }
    void Tap(const std::string& path) {
        Do("wait " + path + " 10");
        Do("tap " + path);
    }
    static bool Seen(std::string_view path) { return FindSeen(path) != nullptr; }
    // Returns the text of the object at this path, or an empty one if it isn't visible.
    static std::string Says(std::string_view path) {
        const Object* seen = FindSeen(path);
        return seen ? TextOf(seen) : std::string{};
    }
    // Returns the short message at the top of the screen.
    static std::string Toast() { return Says("toastTop/message"); }

    // Plays on until the title screen has loaded everything and shows the terms to a new player.
    static void ReachTerms() {
        ASSERT_TRUE(Until([] { return Seen("terms") && !InputCover::IsOn(); }));
    }
    static bool InGame() { return Heartbeat::IsPlaying() && !InputCover::IsOn(); }

    // Enters the game as a new player, past the prologue.
    void EnterNew(int server = 1) {
        ReachPrologue(server);
        if (Seen("prologue/sheet")) Tap("controls/skip");
        Run(Seen("prologue/sheet") ? 1.1 : 0);  // The prologue fades out.
    }
    void ReachPrologue(int server = 1) {
        Open();
        Tap("terms/acceptAll");
        Tap("terms/confirm");
        Tap("main/firstStart");
        if (server != 1) Tap("\"servers/server (" + std::to_string(server - 1) + ")\"");
        Tap("serverChoice/confirm");
        ASSERT_TRUE(Until(InGame)) << Says("status");
        Run(0.6);  // The game fades in.
    }
    void EnterAgain() {
        Reopen();
        Tap("main/start");
        ASSERT_TRUE(Until(InGame)) << Says("status");
        Run(0.6);  // The game fades in.
    }

    bool fallsAsleep = false;  // Whether the game saves power after five minutes without a touch.
    ClientOptions options;
    GameClient client;
    std::filesystem::path folder;
    std::ostringstream out;
    Script script{out};
};
