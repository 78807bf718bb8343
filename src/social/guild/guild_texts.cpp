#include "social/guild/guild_texts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "store/families/guild.h"
#include "store/rows.h"
#include "ui/kit/widgets/gauge.h"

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

void GuildTexts::ShowExperience(Gauge& gauge, const cGuild& guild) {
    const auto& levels = DataHandler::guild.levels;
    const auto *from = RowAt(levels, guild.lv - 1), *next = RowAt(levels, guild.lv);
    if (!from || !next) return gauge.SetMax();
    const int gained = guild.exp - from->exp, needed = next->exp - from->exp;
    gauge.Set(float(gained) / float(needed),
              FormatString::TextCountPerBlank(FormatString::TextInt(gained), FormatString::TextInt(needed)));
}
