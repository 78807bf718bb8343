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

// A request to the game API, without the details of HTTP.
struct ApiRequest {
    bool post = false;
    std::string path;  // The part after "/api/".
    std::string body;
    std::string token;
    std::string start;  // The id of this start of the game.
    std::string id;     // The same for all repetitions of a request. If empty, each one is carried out.
    int version = 0;    // The client's ProtocolVersion.
    int server = 0;
};

struct ApiAnswer {
    int status = 200;
    std::string body;
};

// Answers requests: finds the handler, checks the sender, and commits what the handler has changed before it
// returns the answer. Any number of threads may send requests, which take turns.
class GameApi {
public:
    // Keeps the players in memory if `playersFolder` is empty. With `standIns`, made-up players join the
    // rankings and guilds. Throws DatabaseError.
    GameApi(MasterTables tables, const std::string& playersFolder, uint64_t seed, HeadStart headStart = {},
            WordList bannedWords = {}, bool standIns = false);

    ApiAnswer Answer(const ApiRequest& request);
    // Returns the answer to a refused request. If `status` is 0, it follows from the error code.
    static ApiAnswer MakeRefusal(eErrorCode refusal, int status = 0);

    void SetFaults(const ServerFaults& faults);
    // Calls `edit` for each player who isn't a stand-in, and saves the changes.
    void EditPlayers(const std::function<void(const PlayerKey&, Player&)>& edit);
    // Returns the account that all real players belong to, or an empty text if there are several accounts or
    // none.
    std::string FindOnlyAccount();

private:
    DateTime Now() const;
    Call MakeCall(DateTime now);  // Returns a call without a caller.
    eErrorCode CheckAccess(const ApiRequest& request, Access access, Call& call);
    ApiAnswer Handle(const ApiRequest& request, const Route& route, Call& call);

    std::mutex mutex_;
    MasterTables tables_;
    ServerFaults faults_;
    const HeadStart headStart_;
    const WordList bannedWords_;
    Database database_;
    PlayerCards cards_;
    PlayerStore players_;
    Random random_;
    std::optional<StandIns> standIns_;
    Raid::Seasons raidSeasons_;
    // The first token that each account has sent since the last SetFaults. It counts as expired while the
    // faults let tokens expire.
    std::map<std::string, std::string> expiredTokens_;
};
