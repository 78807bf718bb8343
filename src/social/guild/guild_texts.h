#pragma once

#include <string>

#include "data/records/guild.h"

class Gauge;

// Texts that several pages of the guild show.
namespace GuildTexts {

int Places(int guildLevel);
std::string Members(const cGuild& guild);  // "11 / 14"
std::string Joining(eJoinType type);
std::string Role(eAuthentication role);                  // Empty for normal members.
void ShowExperience(Gauge& gauge, const cGuild& guild);  // "1,240 / 2,000", the points of this level.

}  // namespace GuildTexts
