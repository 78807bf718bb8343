#include "social/guild/guild_ranks.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "social/guild/emblem.h"

using LocalizationText::GetText;

RankEntry GuildRanks::Entry(const dGuildMemberRank& member) {
    return {.rank = member.rank,
            .who = RowFace::Of(member.userCode, member.playerName, member.playerIcon, member.playerLv,
                               member.auth),
            .points = Points(member.point),
            .note = Text::Format(GetText("all_trycnt"), member.joinCnt)};
}

RankEntry GuildRanks::Entry(const dGuildRank& guild) {
    return {.rank = guild.rank, .who = Emblem::FaceOf(guild), .points = Points(guild.point)};
}

std::string GuildRanks::Points(int points) {
    return Text::Format(GetText("all_count"), FormatString::TextInt(points));
}
