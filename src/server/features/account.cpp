/*
 * Answers the requests with which a client starts, and deletes players. GameInfo passes on the
 * versions, the notice and the maintenance state from the server's settings. MasterLogin looks for
 * a player card under each server number, and Login creates a missing player before it signs him
 * in. PlayData completes the player's state with values from mail, arena, guild and game starts.
 * Both deletions ask CanDelete first and erase nothing if it refuses.
 */
#include "server/features/account.h"

#include <fmt/format.h>

#include <numeric>

#include "server/features/arena.h"
#include "server/features/guild/guild_records.h"
#include "server/features/mail.h"
#include "server/game_starts.h"
#include "server/new_player.h"
#include "server/player_store.h"
#include "server/server_faults.h"
#include "server/tables/master_tables.h"

namespace {

// Returns the same number on every machine (FNV-1a).
uint32_t HashOf(std::string_view text) {
    // Unsigned arithmetic wraps at 32 bits, which the hash relies on. The cast below keeps bytes
    // above 127 from being sign-extended where char is signed.
    uint32_t hash = 2166136261;
    for (const char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619;
    return hash;
}

// Returns whether the caller may delete his players on these servers. He may if his game is playing one of
// them, or if all are deleted already.
bool CanDelete(Call& call, const std::vector<int>& servers) {
    // Servers without a player card count as deleted, so a repeated deletion succeeds again.
    bool allDeleted = true;
    for (const int server : servers)
        if (const auto card = call.cards.CardOf({call.account, server})) {
            // One player in play is enough, even if the caller has others on the remaining
            // servers.
            if (GameStarts::IsPlaying(call.database, card->player, call.start)) return true;
            allDeleted = false;
        }
    return allDeleted;
}

}  // namespace

Reply<dGame> Account::GameInfo(Call& call) {
    dGame info;
    info.aosMin = info.iosMin = info.oneMin = call.faults.versionMin;
    info.aosMax = info.iosMax = info.oneMax = call.faults.versionMax;
    info.isUpdate = call.faults.maintenance;
    info.isNotice = call.faults.notice;
    info.updateMsg = "update_notice";
    info.updateStartAt = call.faults.updateAt;
    info.updateEndAt = info.updateStartAt.AddHours(1);
    info.serverTime = call.now;
    return info;
}

Reply<nMasterData> Account::MasterLogin(Call& call, const nToken&) {
    nMasterData data;
    // The code has eight hexadecimal digits, padded with zeros: a hash of 255 gives M000000FF. It
    // depends only on the account, so it stays the same at every login.
    data.master = cMasterData{fmt::format("M{:08X}", HashOf(call.account))};
    for (int server = 1; server <= PlayerStore::MaxServerNumber; server++)
        if (const auto card = call.cards.CardOf({call.account, server}))
            data.user.push_back({.server = server,
                                 .userCode = card->code,
                                 .playerName = card->name,
                                 .playerIcon = card->icon,
                                 .playerTitle = card->title,
                                 .playerLv = card->level,
                                 .clearStage = card->stage});
    return data;
}

Reply<nIdLv> Account::Login(Call& call, const nToken& request) {
    if (request.server < 1 || request.server > PlayerStore::MaxServerNumber) return eErrorCode::INVALID_DATA;
    const PlayerKey key{call.account, request.server};
    // This must come before the sign-in, which uses the player's card without checking that there
    // is one.
    if (!call.players.Load(key)) call.players.Save(key, NewPlayer(call, request.server));
    GameStarts::SignIn(call.database, call.cards.CardOf(key)->player, call.start);
    return nIdLv{1, 0};  // The client ignores these values.
}

Reply<SerializedAnswer<nSystemData>> Account::SystemData(Call& call) {
    return SerializedAnswer<nSystemData>{call.tables.JsonText()};
}

Reply<nPlayData> Account::PlayData(Call& call) {
    // This is a copy, so the values filled in below go into the answer and not into the caller's
    // own record.
    nPlayData data = call.play();
    data.mailCount = Mail::CountUnclaimed(call);
    data.rankPvp = Arena::CallerRank(call);
    GuildRecords::FillAnswer(call, data);
    data.origin = GameStarts::OriginOf(call.database, call.card.player);
    return data;
}

Reply<nIdLvInfo> Account::RemovePlayer(Call& call, const nToken&) {
    if (!CanDelete(call, {call.server})) return eErrorCode::MULTI_CONNECTION;
    call.players.Erase({call.account, call.server});
    return nIdLvInfo(1);  // The client ignores the value.
}

Reply<nIdLvInfo> Account::RemoveAccount(Call& call, const nToken&) {
    std::vector<int> servers(PlayerStore::MaxServerNumber);
    std::iota(servers.begin(), servers.end(), 1);
    // Checks all servers before the first deletion, so a refusal leaves every player in place.
    if (!CanDelete(call, servers)) return eErrorCode::MULTI_CONNECTION;
    for (const int server : servers) call.players.Erase({call.account, server});
    return nIdLvInfo(1);  // The client ignores the value.
}
