/*
 * Turns guild data into the short texts and the member limit that several guild pages share, using
 * the level table and localized strings.
 */
#include "social/guild/guild_texts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "store/families/guild.h"
#include "store/rows.h"

using LocalizationText::GetText;

int GuildTexts::MaxMembers(int guildLevel) {
    // Levels start at 1 and rows at 0, so level 3 reads row 2. A level without a row gives 0.
    const dGuildLv* row = RowAt(DataHandler::guild.levels, guildLevel - 1);
    return row ? row->maxUser : 0;
}

std::string GuildTexts::MemberCountText(const cGuild& guild) {
    return FormatString::TextCountPerBlank(guild.memberCnt, MaxMembers(guild.lv));
}

std::string GuildTexts::JoinTypeText(eJoinType type) {
    return GetText(type == eJoinType::Approval ? "guild_joinaccept" : "guild_joinauth");
}

std::string GuildTexts::RoleText(eAuthentication role) {
    if (role == eAuthentication::Owner) return GetText("guild_owner");
    return role == eAuthentication::Manager ? GetText("guild_manager") : std::string();
}
