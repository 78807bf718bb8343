#include "client/game_client.h"

#include <SDL.h>
#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>

#include "app/startup/splash_screen.h"
#include "assets/assets.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "core/preferences.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/base/text.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "platform/identity.h"
#include "session/heartbeat.h"
#include "session/language.h"
#include "session/net/addresses.h"
#include "session/net/event_images.h"
#include "session/save_service.h"
#include "store/upkeep/device_copy.h"
#include "store/upkeep/loading.h"
#include "ui/kit/input_cover.h"
#include "ui/popups/message_popup.h"

namespace {

// Returns the folder with the texts and event pictures: the content folder, or the one that the build writes
// them to.
std::string FindDownloadsFolder(const std::string& contentFolder) {
    if (Files::Exists(contentFolder + "/Localization.xml")) return contentFolder;
    char* base = SDL_GetBasePath();
    const std::filesystem::path program = base ? base : ".";
    SDL_free(base);
    return (program.parent_path().parent_path() / "content").string();
}

// Stores an address in its usual form, even if a player writes it as "HTTPS://Play.example.com/".
std::function<bool(const std::string&)> StoreAddress(std::string& target) {
    return [&target](std::string address) {
        while (address.ends_with('/')) address.pop_back();
        const size_t path = std::min(address.find('/', address.find("://") + 3), address.size());
        target = Text::ToLower(address.substr(0, path)) + address.substr(path);
        return !target.empty();
    };
}

// Returns whether it is safe to send requests to this address. Without encryption others could read them and
// sign in as this player, so http is allowed only on this machine.
bool IsSafeAddress(const std::string& address) {
    // In "https://play@example.com" all that precedes the @ is only a user's name.
    if (address.find('@') != address.npos) return false;
    if (address.starts_with("https://")) return true;
    for (const char* loopback : {"http://127.0.0.1", "http://localhost", "http://[::1]"}) {
        if (!address.starts_with(loopback)) continue;
        const std::string end = address.substr(std::string_view(loopback).size());
        if (end.empty() || end[0] == ':' || end[0] == '/') return true;
    }
    return false;
}

Addresses::BaseUrls BaseUrlsOf(const std::string& server) {
    return {server + "/api/", server + "/marmot-live/"};
}

// Sets the addresses of the game server, and of those that the options name beside it.
bool SetAddresses(const Addresses::BaseUrls& gameServer, const ClientOptions& options, std::string& error) {
    for (const std::string& address : {options.server, options.downloadServer, options.developmentServer})
        if (!address.empty() && !IsSafeAddress(address)) {
            error =
                fmt::format("\"{}\" won't do: a server's address begins with https:// and has no @", address);
            return false;
        }
    Addresses::current = gameServer;
    if (!options.downloadServer.empty())
        Addresses::current.bucket = BaseUrlsOf(options.downloadServer).bucket;
    Addresses::development =
        options.developmentServer.empty() ? Addresses::current : BaseUrlsOf(options.developmentServer);
    return true;
}

// Returns the name of the folder for save files: "saves-play.example.com-8443" for a server at
// https://play.example.com:8443. Each game server has a folder of its own, which begins empty: a server that
// got the key to the player's account on another one could play there in his place.
std::string SavesFolderOf(std::string_view address) {
    std::string folder = "saves";
    if (address.empty()) return folder;
    if (const size_t host = address.find("://"); host != address.npos) address.remove_prefix(host + 3);
    folder += '-';
    const size_t beforePort = address.substr(0, address.find('/')).find_last_not_of("0123456789");
    for (size_t i = 0; i < address.size(); ++i) {
        const char c = address[i];
        // The colon before a port becomes a hyphen. So that "play-1" gets another folder than "play:1", a
        // hyphen in that place is written as its code, like all other characters.
        const char hyphen = i == beforePort ? ':' : '-';
        if (c == hyphen)
            folder += '-';
        else if (c == '.' || std::isalnum(static_cast<unsigned char>(c)))
            folder += c;
        else
            folder += fmt::format("_{:02x}", static_cast<unsigned char>(c));
    }
    return folder;
}

// Takes over the settings of this device from an older game, which kept them with the save files of each
// server. Those of the server on which the player was last hold; its folder has the newest files.
void TakeOverDeviceSettings(const std::string& dataFolder) {
    if (Saves().HasKey(Global::LanguageKey, Global::DeviceFile)) return;
    namespace fs = std::filesystem;
    fs::path last;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(dataFolder, ignored))
        if (entry.is_directory(ignored) && entry.path().filename().string().starts_with("saves") &&
            (last.empty() || entry.last_write_time(ignored) > fs::last_write_time(last, ignored)))
            last = entry.path();
    if (last.empty()) return;
    const SaveStore lastSaves(last);
    for (const char* setting : {"language", "bgm", "bgmvol", "efcvol", "voicevol", "zoom", "shake", "dmgtxt",
                                "skilleffect", "lowoption", "autosleep"})
        Saves().CopyValue(setting, lastSaves, Global::DeviceFile);
}

// Sets the error to a text in the player's language, and returns false. The game itself selects that language
// only at the title screen.
bool Refuse(const char* key, const ClientOptions& options, std::string& error) {
    const SaveStore saves(options.game.dataFolder + '/' + SavesFolderOf(options.server));
    const int language = saves.Load(Global::LanguageKey, int(Language::OfDevice()), Global::DeviceFile);
    LocalizationText::SetLanguage(LocalizationText::LanguageCode(language));
    error = LocalizationText::GetText(key);
    return false;
}

// Returns true if the player has no right to write to the folder or to create it. A full disk doesn't count.
bool IsWriteProtected(const std::string& folder) {
    std::error_code ignored;
    std::filesystem::path existing = std::filesystem::absolute(folder, ignored);
    while (!std::filesystem::exists(existing, ignored) && existing.has_relative_path())
        existing = existing.parent_path();
    return access(existing.c_str(), W_OK) != 0 || !std::filesystem::is_directory(existing, ignored);
}

// Returns whether the disk has room for a new database.
bool HasRoomIn(const std::string& folder) {
    const std::string testFile = folder + "/probe";
    return Files::Write(testFile, std::string(1 << 20, ' ')) && std::remove(testFile.c_str()) == 0;
}

// Returns the settings of the local server, which runs inside the game.
ServerSettings MakeServerSettings(const ClientOptions& options, const std::string& dataFolder,
                                  const std::string& downloadsFolder) {
    ServerSettings settings;
    settings.contentFolder = options.game.contentFolder;
    settings.downloadsFolder = downloadsFolder;
    settings.dataFolder = options.playersFolder.empty() ? dataFolder + "/players" : options.playersFolder;
    settings.headStart = options.headStart;
    settings.seed = options.game.seed;
    settings.standIns = true;
    settings.testPaths = Global::TestMode;
    // The two words differ, because other users can see the address of a page that the browser opens.
    settings.apiRoot = fmt::format("/{}/api/", MakeUniqueId());
    settings.downloadsRoot = fmt::format("/{}/marmot-live/", MakeUniqueId());
    return settings;
}

bool isGameOpen = false;

// Ends the process without cleaning up if something calls exit() while the game runs, as the window library
// does when it loses the display. Cleaning up would destroy objects that other threads still use.
void ExitImmediately() {
    if (!isGameOpen) return;
    Saves().Flush();
    std::_Exit(EXIT_FAILURE);
}

bool ReadMargin(const std::string& text, Screen::Margin& margin) {
    const auto words = Text::Split(text, ',');
    size_t next = 0;
    const auto read = [&](float& side) { return Text::ToFloat(words[next++], side) && side >= 0; };
    return words.size() == 4 && read(margin.left) && read(margin.top) && read(margin.right) &&
           read(margin.bottom);
}

}  // namespace

std::vector<ProgramOption> MakeProgramOptions(ClientOptions& options) {
    GameSettings& game = options.game;
    return {
        {"--server", "ADDRESS", "the game server; without it a local one starts",
         StoreAddress(options.server)},
        {"--bucket", "ADDRESS", "the server for downloading texts and pictures (the game server)",
         StoreAddress(options.downloadServer)},
        {"--development", "ADDRESS",
         "the server for clients newer than the game server allows (the game server)",
         StoreAddress(options.developmentServer)},
        {"--data", "FOLDER", "contains the saved game", ProgramOption::StoreText(game.dataFolder)},
        {"--size", "WxH", "the screen's size in pixels (1560x720)",
         [&game](const std::string& value) {
             const size_t x = value.find('x');
             return x != value.npos && Text::ToInt(value.substr(0, x), game.width) &&
                    Text::ToInt(value.substr(x + 1), game.height) && game.width > 0 && game.height > 0 &&
                    (game.hasRequestedSize = true);
         }},
        {"--safe", "L,T,R,B", "points along the edges that a camera hole hides (as the device tells)",
         [&game](const std::string& value) { return ReadMargin(value, game.safeMargin.emplace()); }},
        {"--scene", "NAME", "begins in this scene instead of the title: platformer, tint … (see the README)",
         ProgramOption::StoreText(options.firstScene)},
        {"--release", "", "leaves out what is there for developers",
         [&options](const std::string&) { return options.isRelease = true; }},
    };
}

bool GameClient::Start(const ClientOptions& options, std::string& error) {
    Close();
    const std::string downloadsFolder = options.downloadsFolder.empty()
                                            ? FindDownloadsFolder(options.game.contentFolder)
                                            : options.downloadsFolder;
    LocalizationText::SetPackagedFile(downloadsFolder + "/Localization.xml");
    Label::translate = [](const std::string& key) { return LocalizationText::GetText(key); };
    const std::string& folder = options.game.dataFolder;
    GameSettings settings = options.game;
    settings.savesFolder = SavesFolderOf(options.server);
    DataHandler::serverAddress = options.server;
    if (!folder.empty() && IsWriteProtected(folder)) {
        Refuse("msg_foldershut", options, error);
        error = Text::Format(error, folder);
        return false;
    }
    // Refuses a second window for the same folder. The window that closes last would overwrite the other's
    // saves.
    if (Files::MakeFolder(folder) && dataFolderGuard_.emplace(folder).IsRefused())
        return Refuse("msg_secondwindow", options, error);
    if (!GameLoop::Open(settings, error)) return false;
    isOpen_ = isGameOpen = true;
    static const int registered = std::atexit(ExitImmediately);
    (void)registered;
    if (!Saves().ReadAll()) return Refuse("msg_savesunreadable", options, error);
    TakeOverDeviceSettings(folder);
    Preferences::Load();

    if (options.game.window) SplashScreen::Show();

    Global::TestMode = !options.isRelease;
    if (options.game.dataFolder.empty())
        temporaryFolder_ = std::filesystem::temp_directory_path() / ("game_" + MakeUniqueId());
    const std::string& data = temporaryFolder_.empty() ? options.game.dataFolder : temporaryFolder_;
    EventImages::folder = data + "/events";

    Addresses::BaseUrls gameServer = BaseUrlsOf(options.server);
    if (options.server.empty()) {
        serverSettings_ = MakeServerSettings(options, data, downloadsFolder);
        if (!StartOwnServer(options, error)) return false;
        const std::string address = fmt::format("http://127.0.0.1:{}", serverSettings_.port);
        gameServer = {address + serverSettings_.apiRoot, address + serverSettings_.downloadsRoot};
    }
    if (!SetAddresses(gameServer, options, error)) return false;

    const std::string tool = "devtools/" + options.firstScene;
    const bool isTool = ScreenFile::Exists(tool);
    Global::SkipTitle = options.firstScene == "game";
    if (options.isRelease && (isTool || Global::SkipTitle || options.firstScene.starts_with("devtools"))) {
        error = fmt::format("The scene \"{}\" is for developers: leave out --release.", options.firstScene);
        return false;
    }
    // "game" also begins with the title's scene, which then signs in and goes on by itself.
    World::LoadScene(isTool ? tool : Global::SkipTitle ? "start" : options.firstScene);
    return true;
}

bool GameClient::ShowStartError(const ClientOptions& options, const std::string& reason) {
    Close();
    GameSettings settings = options.game;
    const std::string cache = std::exchange(settings.dataFolder, {}) + "/cache";
    if (Files::Exists(cache)) settings.cacheFolder = cache;
    settings.sound = false;
    std::string error;
    isOpen_ = GameLoop::Open(settings, error);
    if (!isOpen_) return false;
    for (const auto scene = World::LoadScene("trouble"); !scene->done;) World::Step(0.01);
    MessagePopup::Open({.message = reason, .yes = World::Quit});
    GameLoop::Run();
    Close();
    return true;
}

bool GameClient::StartOwnServer(const ClientOptions& options, std::string& error) {
    if (!StartServer(error)) {
        if (!server_.HasUnreadablePlayers()) return false;
        Log::Error("{}", error);
        return Refuse(HasRoomIn(serverSettings_.dataFolder) ? "msg_savesdamaged" : "msg_diskfull", options,
                      error);
    }
    // If the files of the player's sign-in were lost, the server's only account is his.
    const std::string onlyAccount = server_.FindOnlyAccount();
    if (!onlyAccount.empty() && Service<Identity>::Get().CurrentUser().empty())
        Identity::StoreLocalUser(onlyAccount);
    return true;
}

bool GameClient::StartServer(std::string& error) {
    const int port = server_.Start(serverSettings_, error);
    if (port != 0) serverSettings_.port = port;
    return port != 0;
}

void GameClient::Close() {
    if (!isOpen_) return;
    isOpen_ = false;
    if (Heartbeat::IsPlaying()) SaveService::SaveBeforeClosing();
    Assets::Close();
    GameLoop::Close();
    InputCover::Reset();
    DataHandler::ResetAll();
    server_.Stop();
    serverSettings_ = {};
    isGameOpen = false;
    std::error_code ignored;
    if (!temporaryFolder_.empty()) std::filesystem::remove_all(temporaryFolder_, ignored);
    temporaryFolder_.clear();
    dataFolderGuard_.reset();
}
