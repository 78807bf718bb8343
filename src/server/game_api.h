#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "engine/base/random.h"
#include "engine/base/word_list.h"
#include "server/database.h"
#include "server/features/guild/raid.h"
#include "server/features/stand_ins.h"
#include "server/head_start.h"
#include "server/player_store.h"
#include "server/reply.h"
#include "server/server_faults.h"
#include "server/tables/master_tables.h"

struct Call;
struct Route;
enum class Access;

// A request to the game API, already free of its transport.
struct ApiRequest {
    bool post = false;
    std::string path;  // below "/api/"
    std::string body;
    std::string token;
    std::string start;  // the name of this start of the game
    std::string id;     // the same when a request is sent again; empty: it is done each time
    int version = 0;    // build of the client
    int server = 0;
};

struct ApiAnswer {
    int status = 200;
    std::string body;
};

// Finds the handler, checks who asks, and commits what the handler changed before the answer leaves. Requests
// come from any number of threads and take turns, but wait for the disk together: the more threads ask, the
// more changes share one confirmation.
class GameApi {
public:
    // Without a folder the players are kept in memory. Throws DatabaseError.
    GameApi(MasterTables tables, const std::string& playersFolder, uint64_t seed, HeadStart headStart = {},
            WordList bannedWords = {}, bool standIns = false);

    ApiAnswer Answer(const ApiRequest& request);
    static ApiAnswer Refuse(eErrorCode refusal, int status = 0);

    void SetFaults(const ServerFaults& faults);
    void EditPlayers(const std::function<void(const PlayerKey&, Player&)>& edit);  // each real one in turn
    std::string OnlyAccount();  // of all real players; empty where there are several, or none

private:
    DateTime Now() const;
    Call CallAt(DateTime now);  // nobody's yet
    ApiAnswer AnswerInTurn(const ApiRequest& request, const Route& route, int count);
    eErrorCode Admit(const ApiRequest& request, Access access, Call& call);
    ApiAnswer Handle(const ApiRequest& request, const Route& route, Call& call);

    std::mutex mutex_;
    MasterTables tables_;
    ServerFaults faults_;
    const HeadStart headStart_;
    const WordList bannedWords_;
    Database database_;
    PlayerCards cards_;
    PlayerStore players_;
    Random dice_;
    std::optional<StandIns> standIns_;
    Raid::Seasons raidSeasons_;
    // The first token of each account, which counts as expired while the faults let tokens expire.
    std::map<std::string, std::string> expiredTokens_;
};
