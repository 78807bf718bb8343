#pragma once

#include "data/records/answers/guild.h"
#include "data/records/guild.h"
#include "tests/server/handler_fixture.h"

// Players who have come far enough for guilds, and can pay for them. "darn" is a banned word.
//
//     const int guild = Found("lena", "Whales");
//     Join("mia", guild);
//     Appoint("lena", "mia", eAuthentication::Manager);
//     SignIn("mia");  // who asks from here on
class GuildFixture : public HandlerFixture {
protected:
    explicit GuildFixture(bool standIns = false, std::string folder = {})
        : HandlerFixture(std::move(folder), standIns) {
        headStart_ = {.stage = Data().constData->guildOpenStage, .goods = "Currency, FreeGems, 2000"};
        bannedWords_.Load("<words><word>darn</word></words>");
        Restart();
        SignIn("anna");
    }

    static cGuild Plan(const std::string& name, eJoinType joinType = eJoinType::Free) {
        return {.joinType = joinType, .icon = 1, .color = 1, .name = name};
    }
    int Found(const std::string& leader, const std::string& name, eJoinType joinType = eJoinType::Free) {
        SignIn(leader);
        return Ask(Api::CreateGuild, Plan(name, joinType)).guild->id;
    }
    nGuildReturn Join(const std::string& player, int guild) {
        SignIn(player);
        return Ask(Api::JoinGuild, {guild});
    }
    void Appoint(const std::string& leader, const std::string& member, eAuthentication role) {
        const std::string code = CodeOf(member);
        SignIn(leader);
        Ask(Api::DelegateGuild, {code, role});
    }
    nGuildInfo Look(const std::string& player) {
        SignIn(player);
        return Ask(Api::GuildInfo);
    }
    std::string CodeOf(const std::string& player) {
        SignIn(player);
        return Ask(Api::PlayData).playUser->userCode;
    }
    // The names of the accounts' players differ from the accounts: this is a member's row by his account.
    static const cGuildMember* Row(const std::vector<cGuildMember>& members, const std::string& code) {
        const auto found = std::ranges::find(members, code, &cGuildMember::userCode);
        return found == members.end() ? nullptr : &*found;
    }
};
