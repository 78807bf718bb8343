#include "server/game_api.h"

#include <charconv>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "server/new_day.h"
#include "server/new_player.h"
#include "server/route.h"

namespace {

int StatusOf(eErrorCode refusal) {
    switch (refusal) {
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

// Takes the count off a path such as "gacha/pet/10".
int TakeCount(std::string_view& path) {
    const std::string_view last = path.substr(path.rfind('/') + 1);
    int count = 0;
    const auto [end, error] = std::from_chars(last.begin(), last.end(), count);
    if (error != std::errc() || end != last.end()) return 0;
    path.remove_suffix(last.size());
    return count;
}

const Route* FindRoute(bool post, std::string_view path) {
    for (const Route& route : Routes())
        if (route.post == post && route.path == path) return &route;
    return nullptr;
}

}  // namespace

GameApi::GameApi(MasterTables tables, std::string playersFolder, uint64_t seed)
    : tables_(std::move(tables)),
      players_(std::move(playersFolder),
               [this](Player& player) { Complete(player, tables_, Clock::UtcNow()); }),
      dice_(seed) {}

ApiAnswer GameApi::Refuse(eErrorCode refusal, int status) {
    if (status == 0) status = StatusOf(refusal);
    ServerError error(refusal, "Refused with " + std::to_string(static_cast<int>(refusal)));
    error.status = status;
    return {status, Json::Write(error)};
}

void GameApi::SetFaults(const ServerFaults& faults) {
    const std::lock_guard lock(mutex_);
    faults_ = faults;
    if (faults_.updateAt == DateTime())
        faults_.updateAt = Clock::UtcNow().AddMinutes(faults.maintenance ? 0 : 10);
    if (faults.expireTokens)
        for (auto& [account, session] : sessions_) session.expired = true;
}

// A token is "account.serial": the sign-in service renews the serial, the account stays.
eErrorCode GameApi::Admit(const ApiRequest& request, const Route& route, std::string& account) {
    if (route.access == Access::Everyone) return eErrorCode::NONE;
    if (faults_.maintenance) return eErrorCode::FORBIDDEN_GAME_MAINTENANCE;
    if (request.version < faults_.versionMin) return eErrorCode::FORBIDDEN_GAME_VERSION;
    account = request.token.substr(0, request.token.rfind('.'));
    if (account.empty() || account.size() > 60) return eErrorCode::UNAUTHORIZED_ACCESS_TOKEN;
    Session& session = sessions_.try_emplace(account, Session{.device = request.device}).first->second;
    if (session.expired && session.token == request.token) return eErrorCode::EXPIRED_ACCESS_TOKEN;
    // Two devices with one player would overwrite each other's progress: the one that came last stays.
    if (route.access != Access::SignedIn && session.device != request.device)
        return eErrorCode::MULTI_CONNECTION;
    session = {.device = request.device, .token = request.token};
    return eErrorCode::NONE;
}

ApiAnswer GameApi::Answer(const ApiRequest& request) {
    const std::lock_guard lock(mutex_);
    std::string_view path = request.path;
    const int count = TakeCount(path);
    const Route* route = FindRoute(request.post, path);
    if (!route) {
        Log::Warning("Nothing answers {} \"{}\"", request.post ? "POST" : "GET", request.path);
        return Refuse(eErrorCode::NO_SUCH_PATH);
    }
    std::string account;
    if (const eErrorCode refusal = Admit(request, *route, account); refusal != eErrorCode::NONE)
        return Refuse(refusal);

    const DateTime now = Clock::UtcNow();
    tables_.BeginDay(now);
    Call call{.tables = tables_,
              .faults = faults_,
              .players = players_,
              .dice = dice_,
              .now = now,
              .account = account,
              .server = request.server,
              .count = count};
    Player* stored = nullptr;
    Player draft;
    if (route->access == Access::Player) {
        stored = players_.Find(account, request.server);
        if (!stored) return Refuse(eErrorCode::NOT_MATCHED_USERDATA);
        if (BeginDay(*stored, tables_, call.now)) players_.Changed(account, request.server);
        draft = *stored;
        call.draft = &draft;
    }
    ApiAnswer answer;
    const eErrorCode refusal = route->handle(call, request.body, answer.body);
    if (refusal != eErrorCode::NONE) {
        Log::Info("\"{}\" was refused with {}", request.path, static_cast<int>(refusal));
        return Refuse(refusal);
    }
    if (stored && request.post) {
        *stored = std::move(draft);
        players_.Changed(account, request.server);
    }
    return answer;
}
