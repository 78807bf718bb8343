#pragma once

#include <map>
#include <mutex>
#include <string>

#include "engine/base/random.h"
#include "server/player_store.h"
#include "server/reply.h"
#include "server/server_faults.h"
#include "server/tables/master_tables.h"

struct Route;

// A request to the game API, already free of its transport.
struct ApiRequest {
    bool post = false;
    std::string path;  // below "/api/"
    std::string body;
    std::string token;
    std::string device;
    int version = 0;  // build of the client
    int server = 0;
};

struct ApiAnswer {
    int status = 200;
    std::string body;
};

// Finds the handler, checks who asks, and keeps what the handler changed. Requests take turns.
class GameApi {
public:
    GameApi(MasterTables tables, std::string playersFolder, uint64_t seed);

    ApiAnswer Answer(const ApiRequest& request);
    static ApiAnswer Refuse(eErrorCode refusal, int status = 0);

    void SetFaults(const ServerFaults& faults);

private:
    eErrorCode Admit(const ApiRequest& request, const Route& route, std::string& account);

    std::mutex mutex_;
    MasterTables tables_;
    ServerFaults faults_;
    PlayerStore players_;
    Random dice_;
    struct Session {
        std::string device;    // that signed in last
        std::string token;     // that it showed last
        bool expired = false;  // the token is no longer good
    };
    std::map<std::string, Session> sessions_;  // by account
};
