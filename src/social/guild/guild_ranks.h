#pragma once

#include <vector>

#include "data/records/guild.h"
#include "ui/plan/rank_row.h"

// Makes rows of a ranking from guilds and members.
namespace GuildRanks {

RankEntry MakeEntry(const dGuildMemberRank& member);
RankEntry MakeEntry(const dGuildRank& guild);
std::string PointsText(int points);  // "1,240 pts"

template <class Row>
std::vector<RankEntry> MakeEntries(const std::vector<Row>& rows) {
    std::vector<RankEntry> entries;
    for (const Row& row : rows) entries.push_back(MakeEntry(row));
    return entries;
}

}  // namespace GuildRanks
