/*
 * Sets up the client from the command line, starts it and hands standard input to a Script. The
 * script reaches what main owns through two callbacks: `play` lets a virtual player act, and
 * `sleep` closes the game, moves the clock on and starts it again with the same options. The clock
 * becomes virtual before the client exists. Locals end in reverse order, so the player and the
 * script go before the client, and the client before its temporary folder.
 */
#include <SDL.h>

#include <cstdio>
#include <filesystem>
#include <iostream>
#include <memory>

#include "client/game_client.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "session/heartbeat.h"
#include "tools/drive/player/guided_player.h"
#include "tools/drive/player/sensible_player.h"
#include "tools/drive/script.h"
#include "tools/drive/start.h"

// The client without a window: reads commands from standard input and plays them in virtual time. If one
// fails, the program ends with an error that names its line.

namespace {

int Fail(const std::string& error) {
    // Puts the script's output so far ahead of the error when both go to the same place.
    std::cout.flush();
    std::fprintf(stderr, "%s\n", error.c_str());
    return 1;
}

// A new folder for the game's data, which is deleted when the program ends. It is in memory if possible,
// because the game waits for each write.
struct TemporaryFolder {
    // The unique id keeps programs that run at the same time apart.
    std::filesystem::path path =
        (std::filesystem::exists("/dev/shm") ? std::filesystem::path("/dev/shm")
                                             : std::filesystem::temp_directory_path()) /
        ("drive_" + MakeUniqueId());
    // Runs on each return from main, failures included. If the folder was never made, there is
    // nothing to remove.
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
};

}  // namespace

int main(int count, char** words) {
    ClientOptions options;
    GameSettings& settings = options.game;
    settings.contentFolder = GameLoop::FindContentFolder();
    settings.window = settings.sound = false;
    settings.seed = 1;
    // SDL may return null, and then the cache folder keeps its default. The string belongs to the
    // caller and must be given back with SDL_free. Unlike the game's data, this cache outlasts the
    // run.
    if (char* folder = SDL_GetBasePath()) {
        settings.cacheFolder = std::string(folder) + "cache";
        SDL_free(folder);
    }
    StartOptions start;
    std::vector<ProgramOption> programOptions = MakeProgramOptions(options);
    programOptions.push_back({"--seed", "N",
                              "seeds the random numbers; the same seed plays the same game (1)",
                              ProgramOption::StoreNumber(settings.seed)});
    programOptions.push_back({"--blind", "",
                              "draws nothing and takes no screenshots, but plays twice as fast",
                              [&settings](const std::string&) {
                                  settings.pictures = false;
                                  return true;
                              }});
    programOptions.push_back(
        {"--enter", "", "goes through the title into the game, with the player saved in --data or a new one",
         [&start](const std::string&) { return start.enter = true; }});
    // A reference, so that the options below write straight into what StartGame receives.
    HeadStart& player = options.headStart;
    programOptions.push_back({"--rich", "", "a new player finds everything open and owns nearly all there is",
                              [&player](const std::string&) { return player.rich = true; }});
    programOptions.push_back({"--stage", "ID",
                              "a new player has cleared this stage and fights in it: 350 is 3-50",
                              ProgramOption::StoreNumber(player.stage)});
    programOptions.push_back(
        {"--level", "N", "a new player has this level", ProgramOption::StoreNumber(player.level)});
    programOptions.push_back(
        {"--give", "GOODS",
         "a new player owns these, written as in tables: \"Currency, FreeGems, 100; Pet, 3, 1\"",
         ProgramOption::StoreText(player.goods)});
    // A result means that the program ends here with that exit code. Otherwise the options are
    // filled in and it goes on.
    if (const auto result = ReadOptions(count, words, "drive [options] <script", programOptions,
                                        "Commands:\n" + Script::Help()))
        return *result;

    // Zero and empty stand for an option that wasn't given.
    const bool headStart = player.rich || player.stage > 0 || player.level > 0 || !player.goods.empty();
    if (headStart && !options.server.empty())
        return Fail("--rich, --stage, --level and --give need the game's own server: leave out --server.");

    // Must be declared before the client, so that the folder is deleted only after the client is
    // gone. With --data it isn't used.
    const TemporaryFolder temporary;
    if (options.game.dataFolder.empty()) options.game.dataFolder = temporary.path;

    // Starts on a Monday morning, so that a script always finds the same day.
    Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
    GameClient client;
    Script script(std::cout);
    std::string error;
    if (!StartGame(client, options, start, script, error)) return Fail(error);
    std::unique_ptr<VirtualPlayer> virtualPlayer;  // The one that played last.
    // Keeps the player from one command to the next and replaces it only when the other kind is
    // asked for: guided, guided, sensible makes two players. Returns false while no game is being
    // played.
    script.play = [&virtualPlayer](int minutes, bool guided, bool diary) {
        if (!Heartbeat::IsPlaying()) return false;
        if (!virtualPlayer || guided != (dynamic_cast<GuidedPlayer*>(virtualPlayer.get()) != nullptr)) {
            // Ends the old player before the new one is made. Assignment alone would make the new
            // one first.
            virtualPlayer.reset();
            if (guided)
                virtualPlayer = std::make_unique<GuidedPlayer>(std::cout);
            else
                virtualPlayer = std::make_unique<SensiblePlayer>(std::cout);
        }
        virtualPlayer->Play(minutes, diary);
        return true;
    };
    // The hours pass while the client is closed, so the game meets them as time away: 8 hours
    // advance the clock by 28800 seconds. If a player exists, it gets the restart to carry out
    // itself, otherwise the restart runs directly.
    script.sleep = [&](float hours) {
        if (!Heartbeat::IsPlaying()) return false;
        const auto restart = [&] {
            client.Close();
            Clock::Advance(hours * 3600.);
            return StartGame(client, options, start, script, error);
        };
        return virtualPlayer ? virtualPlayer->Sleep(restart) : restart();
    };
    if (!script.Run(std::cin)) return Fail(script.Error());
    return 0;
}
