#pragma once

#include <string>

#include "data/records/guild.h"

class Gauge;

// What the guild's pages write alike.
namespace GuildTexts {

int Places(int level);                     // how many members a guild of that level takes
std::string Members(const cGuild& guild);  // "11 / 14"
std::string Joining(eJoinType way);
std::string Role(eAuthentication role);                  // empty for plain members
void ShowExperience(Gauge& gauge, const cGuild& guild);  // "1,240/2,000" of its level

}  // namespace GuildTexts
