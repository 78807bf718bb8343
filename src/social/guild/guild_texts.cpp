#include "social/guild/guild_texts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/guild.h"
#include "data/store/rows.h"

using LocalizationText::GetText;

int GuildTexts::Places(int level) {
    const dGuildLv* row = RowAt(DataHandler::guild.levels, level - 1);
    return row ? row->maxUser : 0;
}

std::string GuildTexts::Members(const cGuild& guild) {
    return FormatString::TextCountPerBlank(guild.memberCnt, Places(guild.lv));
}

std::string GuildTexts::Joining(eJoinType way) {
    return GetText(way == eJoinType::Approval ? "guild_joinaccept" : "guild_joinauth");
}

std::string GuildTexts::Role(eAuthentication role) {
    if (role == eAuthentication::Owner) return GetText("guild_owner");
    return role == eAuthentication::Manager ? GetText("guild_manager") : std::string();
}
