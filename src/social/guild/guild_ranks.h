#pragma once

#include <vector>

#include "data/records/guild.h"
#include "ui/plan/rank_row.h"

// Makes rows of a ranking from guilds and members.
namespace GuildRanks {

RankEntry Entry(const dGuildMemberRank& member);
RankEntry Entry(const dGuildRank& guild);
std::string Points(int points);  // "1,240 pts"

template <class Row>
std::vector<RankEntry> Entries(const std::vector<Row>& rows) {
    std::vector<RankEntry> entries;
    for (const Row& row : rows) entries.push_back(Entry(row));
    return entries;
}

}  // namespace GuildRanks
