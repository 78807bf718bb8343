/*
 * Converts ranking records into RankEntry values. MakeEntries in the header picks the version of
 * MakeEntry by the record's type, and both format their points with PointsText.
 */
#include "social/guild/guild_ranks.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "social/guild/emblem.h"

using LocalizationText::GetText;

// Adds a note with joinCnt, which a guild's entry doesn't have.
RankEntry GuildRanks::MakeEntry(const dGuildMemberRank& member) {
    return {.rank = member.rank,
            .player = PlayerSummary::Of(member.userCode, member.playerName, member.playerIcon,
                                        member.playerLv, member.auth),
            .points = PointsText(member.point),
            .note = Text::Format(GetText("all_trycnt"), member.joinCnt)};
}

RankEntry GuildRanks::MakeEntry(const dGuildRank& guild) {
    return {.rank = guild.rank, .player = Emblem::SummaryOf(guild), .points = PointsText(guild.point)};
}

std::string GuildRanks::PointsText(int points) {
    // The number is formatted first and then put into the translated text.
    return Text::Format(GetText("all_count"), FormatString::TextInt(points));
}
