#pragma once

#include <string>

#include "data/records/guild.h"

// Texts that several pages of the guild show.
namespace GuildTexts {

int MaxMembers(int guildLevel);
std::string MemberCountText(const cGuild& guild);  // "11 / 14"
std::string JoinTypeText(eJoinType type);
std::string RoleText(eAuthentication role);  // Empty for normal members.

}  // namespace GuildTexts
