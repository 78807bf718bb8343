/*
 * Turns one API request into one answer while a single lock is held. Answer strips a trailing
 * number from the path, finds the route, checks the sender, and lets Handle load the player, run
 * the route's handler and store the result. A Call object carries the shared tables, stores and
 * random generator through these steps; CheckAccess must fill in its account and card before
 * Handle builds the player's key from it. Whatever CheckAccess and Handle change is committed
 * together, and only if the answer has status 200.
 */
#include "server/game_api.h"

#include <fmt/format.h>

#include <charconv>

#include "data/rules/game_calendar.h"
#include "data/rules/supply_rules.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "server/features/quests.h"
#include "server/game_starts.h"
#include "server/new_day.h"
#include "server/new_player.h"
#include "server/route.h"
#include "server/schema.h"

namespace {

// Codes without a case of their own, such as NOT_MATCHED_USERDATA, become 400.
int StatusOf(eErrorCode refusal) {
    switch (refusal) {
        case eErrorCode::DB_ROLLBACK:
        case eErrorCode::DAMAGED_PLAYER:
        case eErrorCode::DEFAULT_INTERNAL_ERROR: return 500;
        case eErrorCode::MULTI_CONNECTION: return 409;
        case eErrorCode::NO_SUCH_PATH:
        case eErrorCode::EMPTY_DATA: return 404;
        case eErrorCode::UNAUTHORIZED_ACCESS_TOKEN:
        case eErrorCode::EXPIRED_ACCESS_TOKEN: return 401;
        case eErrorCode::FORBIDDEN_GAME_VERSION:
        case eErrorCode::FORBIDDEN_GAME_MAINTENANCE:
        case eErrorCode::FORBIDDEN_BAN_USER:
        case eErrorCode::FORBIDDEN_NOT_ALLOWED: return 403;
        default: return 400;
    }
}

// Removes the number from the end of a path such as "gacha/pet/10" and returns it, or 0 if there is none.
int RemovePathNumber(std::string_view& path) {
    // Without a slash, rfind returns npos, and npos + 1 wraps to 0, so the whole path is tried as
    // a number.
    const std::string_view last = path.substr(path.rfind('/') + 1);
    int number = 0;
    const auto [end, error] = std::from_chars(last.begin(), last.end(), number);
    // The number must fill the last part completely: "10a" or a number too large for an int leaves
    // the path whole. For "gacha/pet/10" the path becomes "gacha/pet/", so a route that takes a
    // number is found with its closing slash.
    if (error != std::errc() || end != last.end()) return 0;
    path.remove_suffix(last.size());
    return number;
}

// A known path that is requested with the wrong verb also gives null, and thus the same refusal as
// an unknown path.
const Route* FindRoute(bool post, std::string_view path) {
    for (const Route& route : Routes())
        if (IsPosted(route.method) == post && route.path == path) return &route;
    return nullptr;
}

// Logs only a few lines of each level a minute. Otherwise a sender of nonsense could fill the disk, and a
// full disk would fill the log.
void LogRefusal(LogLevel level, const std::string& line) {
    constexpr int maxPerMinute = 20;
    // The function needs a mutex of its own, because Answer calls it for unknown paths before it
    // takes `mutex_`.
    static std::mutex mutex;
    static DateTime minute;
    static std::map<LogLevel, int> lines;
    const std::lock_guard lock(mutex);
    const DateTime now = Clock::SteadyNow();
    // The first comparison starts a new minute if the clock has been set back. Otherwise the old
    // count would last until the clock caught up.
    if (now < minute || now >= minute.AddMinutes(1)) {
        minute = now;
        lines.clear();
    }
    if (lines[level]++ < maxPerMinute) Log::Write(level, line);
}

// Adds the fields of `changes` to the JSON object of an answer.
void AddToAnswer(std::string& answer, const nServerGoodsChanges& changes) {
    // With the answer {"a":1} and the changes {"b":2}, `fields` becomes {"b":2, and replaces the
    // opening brace, which gives {"b":2,"a":1}. After an empty object no comma may follow, so a
    // space takes its place. The answer must begin with its brace.
    std::string fields = Json::Write(changes);
    if (fields == "{}") return;
    fields.back() = answer == "{}" ? ' ' : ',';
    answer.replace(0, 1, fields);
}

std::string DatabaseFile(const std::string& folder) {
    if (folder.empty()) return Database::InMemory;
    Files::MakeFolder(folder);
    return folder + "/game.db";
}

}  // namespace

// Members are built in the order of their declaration. `cards_` and `players_` are given
// `database_`, and the callback reads `tables_` and, through Now, `faults_`, so all of these must
// stay declared before `players_`.
GameApi::GameApi(MasterTables tables, const std::string& playersFolder, uint64_t seed, HeadStart headStart,
                 WordList bannedWords, bool standIns)
    : tables_(std::move(tables)),
      headStart_(std::move(headStart)),
      bannedWords_(std::move(bannedWords)),
      // Virtual time is for tests and `drive`, whose players needn't outlive a power cut.
      database_(DatabaseFile(playersFolder), !Clock::IsVirtual()),
      cards_(database_),
      players_(database_, cards_, [this](Player& player) { CompletePlayer(player, tables_, Now()); }),
      random_(seed) {
    if (standIns) standIns_.emplace();
    // The schema has to be current before the import writes players. The missing cards come last,
    // so that imported players get theirs too.
    MigrateDatabase(database_);
    if (!playersFolder.empty()) players_.ImportFiles(playersFolder);
    Database::Transaction transaction(database_);
    players_.WriteMissingCards(random_);
    transaction.Commit();
}

ApiAnswer GameApi::MakeRefusal(eErrorCode refusal, int status) {
    if (status == 0) status = StatusOf(refusal);
    ServerError error(refusal, "Refused with " + std::to_string(int(refusal)));
    error.status = status;
    return {status, Json::Write(error)};
}

void GameApi::SetFaults(const ServerFaults& faults) {
    const std::lock_guard lock(mutex_);
    faults_ = faults;
    // Counted from this call on the clock without `clockAhead`: at once with maintenance,
    // otherwise ten minutes later.
    faults_.updateAt = Clock::SteadyNow().AddMinutes(faults.maintenance ? 0 : 10);
    // Forgetting the tokens makes the next token of each account count as its first again.
    expiredTokens_.clear();
}

void GameApi::EditPlayers(const std::function<void(const PlayerKey&, Player&)>& edit) {
    const std::lock_guard lock(mutex_);
    // One transaction spans all players, so an exception from `edit` keeps the changes of every
    // one of them from being committed.
    Database::Transaction transaction(database_);
    for (const PlayerKey& key : players_.ListKeys()) {
        if (key.account.front() == PlayerKey::StandInPrefix) continue;
        Player player = *players_.Load(key);
        Call call = MakeCall(Now());
        call.account = key.account;
        call.server = key.server;
        call.card = *cards_.CardOf(key);
        call.loadedPlayer = &player;
        // Runs before `edit`, so that the edit meets a player whose new day has already begun. The
        // result can be ignored here, because the player is saved in any case.
        BeginDay(call);
        edit(key, player);
        Quests::StoreGuideProgress(player, tables_.Data());
        players_.Save(key, player);
    }
    transaction.Commit();
}

std::string GameApi::FindOnlyAccount() {
    const std::lock_guard lock(mutex_);
    std::string only;
    for (const PlayerKey& key : players_.ListKeys()) {
        // An account with players on several servers appears once for each and still counts as
        // one. A second, different account ends the search with an empty text.
        if (key.account.front() == PlayerKey::StandInPrefix || key.account == only) continue;
        if (!only.empty()) return {};
        only = key.account;
    }
    return only;
}

// A token is "account.serial": the sign-in service renews the serial, the account stays.
eErrorCode GameApi::CheckAccess(const ApiRequest& request, Access access, Call& call) {
    // These routes are answered even during maintenance and for old versions, and their handlers
    // get a call without an account.
    if (access == Access::Everyone) return eErrorCode::NONE;
    if (faults_.maintenance) return eErrorCode::FORBIDDEN_GAME_MAINTENANCE;
    if (request.version < faults_.versionMin) return eErrorCode::FORBIDDEN_GAME_VERSION;
    call.account = request.token.substr(0, request.token.rfind('.'));
    if (call.account.empty() || call.account.front() == PlayerKey::StandInPrefix)
        return eErrorCode::UNAUTHORIZED_ACCESS_TOKEN;
    // try_emplace keeps the token that came first. If "ann.7" is the first, it is refused each
    // time it comes, while the renewed "ann.8" differs from the stored one and passes.
    if (faults_.expireTokens &&
        expiredTokens_.try_emplace(call.account, request.token).first->second == request.token)
        return eErrorCode::EXPIRED_ACCESS_TOKEN;
    // Such routes stop before the card and the start of the game are checked, so they also work
    // for an account that has no player yet.
    if (access == Access::SignedIn) return eErrorCode::NONE;
    const auto card = cards_.CardOf({call.account, call.server});
    if (!card) return eErrorCode::NOT_MATCHED_USERDATA;
    call.card = *card;
    return GameStarts::IsPlaying(database_, card->player, request.start) ? eErrorCode::NONE
                                                                         : eErrorCode::MULTI_CONNECTION;
}

ApiAnswer GameApi::Answer(const ApiRequest& request) {
    std::string_view path = request.path;
    const int pathNumber = RemovePathNumber(path);
    const Route* route = FindRoute(request.post, path);
    if (!route) {
        LogRefusal(LogLevel::Info,
                   fmt::format("Nothing answers {} \"{}\"", request.post ? "POST" : "GET", request.path));
        return MakeRefusal(eErrorCode::NO_SUCH_PATH);
    }
    const std::lock_guard lock(mutex_);
    const DateTime now = Now();
    tables_.BeginDay(now);
    Call call = MakeCall(now);
    call.start = request.start;
    call.server = request.server;
    call.pathNumber = pathNumber;
    try {
        if (standIns_) standIns_->BeginDay(call);
        if (route->path.starts_with("guild") || raidSeasons_.MustMailRewards(call)) {
            if (standIns_) standIns_->BeginGuildDay(call);
            raidSeasons_.EndIfDue(call);
        }
        Database::Transaction transaction(database_, route->method != Method::Get);
        if (const eErrorCode refusal = CheckAccess(request, route->access, call); refusal != eErrorCode::NONE)
            return MakeRefusal(refusal);
        ApiAnswer answer = Handle(request, *route, call);
        // Get routes are committed too, because Handle may have saved the player's new day. After
        // a refusal that save is dropped with the rest, and the next request begins the day again.
        if (answer.status == 200) transaction.Commit();
        return answer;
    } catch (const DamagedPlayer& damaged) {
        Log::Error("A damaged player on server {} is set aside: {}", damaged.key.server, damaged.cause);
        // The request's transaction has already ended when the exception left the try block, so
        // setting the player aside needs one of its own.
        Database::Transaction transaction(database_);
        players_.MoveToDamaged(damaged.key);
        transaction.Commit();
        return MakeRefusal(eErrorCode::DAMAGED_PLAYER);
    } catch (const DatabaseError& error) {
        LogRefusal(LogLevel::Error, fmt::format("\"{}\" changed nothing: {}", request.path, error.what()));
        return MakeRefusal(eErrorCode::DB_ROLLBACK);
    }
}

DateTime GameApi::Now() const {
    return GameCalendar::WholeSecond(Clock::SteadyNow().AddSeconds(faults_.clockAhead));
}

Call GameApi::MakeCall(DateTime now) {
    return {.tables = tables_,
            .faults = faults_,
            .headStart = headStart_,
            .bannedWords = bannedWords_,
            .database = database_,
            .players = players_,
            .cards = cards_,
            .random = random_,
            .now = now};
}

ApiAnswer GameApi::Handle(const ApiRequest& request, const Route& route, Call& call) {
    const PlayerKey key{call.account, call.server};
    const bool changes = route.method != Method::Get;
    const bool isFromPlayer = route.access == Access::CardOnly || route.access == Access::Player;
    // Only successful answers to changing requests with an id are kept. A client that missed its
    // answer can repeat the request and gets the stored body, without the handler running, and
    // thus paying or granting, a second time.
    const bool keepsAnswer = isFromPlayer && changes && !request.id.empty();
    if (keepsAnswer)
        if (auto earlier = players_.FindAnswer(key, request.id)) return {.body = std::move(*earlier)};

    std::optional<Player> player;
    if (route.access == Access::Player) {
        player = players_.Load(key);
        if (!player) return MakeRefusal(eErrorCode::NOT_MATCHED_USERDATA);
        // Points into the local `player`, so it must not be used after Handle returns.
        call.loadedPlayer = &*player;
        // Saved here because a Get route doesn't reach the save below.
        if (BeginDay(call)) players_.Save(key, *player);
        SupplyRules::FinishIfDue(*player->play.playSupply, call.now);
    }
    // The copy lets the code below send the ledger only if the handler has changed it.
    const std::optional<cLedger> ledgerBefore = player ? player->play.playLedger : std::nullopt;
    ApiAnswer answer;
    if (const eErrorCode refusal = route.handle(call, request.body, answer.body);
        refusal != eErrorCode::NONE) {
        LogRefusal(LogLevel::Info, fmt::format("\"{}\" was refused with {}", request.path, int(refusal)));
        return MakeRefusal(refusal);
    }
    if (player && changes) {
        player->seenAt = call.now;
        Quests::StoreGuideProgress(*player, tables_.Data());
        players_.Save(key, *player);
    }
    if (player) {
        if (player->play.playLedger != ledgerBefore) player->news.playLedger = player->play.playLedger;
        AddToAnswer(answer.body, player->news);
    }
    // Stored after the news was added, so that a repetition gets it too, and in the same
    // transaction as the player, so that neither is kept without the other.
    if (keepsAnswer) players_.SaveAnswer(key, request.id, answer.body);
    return answer;
}
