#pragma once

#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "tests/server/handler_fixture.h"

// All players have reached the stage that unlocks guilds and can pay for one. "darn" is a banned word.
//
//     const int guild = CreateGuild("lena", "Whales");
//     Join("mia", guild);
//     Appoint("lena", "mia", eAuthentication::Manager);
//     SignIn("mia");  // Mia sends the next requests.
class GuildFixture : public HandlerFixture {
protected:
    // The lists of Api::Guilds. A request names one of them and its page, which counts from 0.
    static constexpr int Suggested = 0, Ranked = 1;
    static constexpr int Accept = 1, Decline = 2;  // For Api::AnswerJoinRequests.

    explicit GuildFixture(bool standIns = false, std::string folder = {})
        : HandlerFixture(std::move(folder), standIns) {
        headStart_ = {.stage = Data().constData->guildOpenStage, .goods = "Currency, FreeGems, 2000"};
        bannedWords_.Load("<words><word>darn</word></words>");
        Restart();
        SignIn("anna");
    }

    static cGuild GuildRequest(const std::string& name, eJoinType joinType = eJoinType::Free) {
        return {.joinType = joinType, .icon = 1, .color = 1, .name = name};
    }
    // After each of the next five functions, the player in its first parameter is signed in.
    int CreateGuild(const std::string& leader, const std::string& name,
                    eJoinType joinType = eJoinType::Free) {
        SignIn(leader);
        return Ask(Api::CreateGuild, GuildRequest(name, joinType)).guild->id;
    }
    nGuildReturn Join(const std::string& player, int guild) {
        SignIn(player);
        return Ask(Api::JoinGuild, {guild});
    }
    void Appoint(const std::string& leader, const std::string& member, eAuthentication role) {
        const std::string code = SignInForCode(member);
        SignIn(leader);
        Ask(Api::DelegateGuild, {code, role});
    }
    nGuildInfo GetGuildInfo(const std::string& player) {
        SignIn(player);
        return Ask(Api::GuildInfo);
    }
    std::string SignInForCode(const std::string& player) {
        SignIn(player);
        return Ask(Api::PlayData).playUser->userCode;
    }
    // Finds a member by the player's code. Returns null if there is none.
    static const cGuildMember* FindMember(const std::vector<cGuildMember>& members, const std::string& code) {
        const auto found = std::ranges::find(members, code, &cGuildMember::userCode);
        return found == members.end() ? nullptr : &*found;
    }
};
