/*
 * Connects a page to its GuildScreen and tells whether the player helps to lead the guild.
 */
#include "social/guild/guild_panel.h"

#include "social/guild/guild_screen.h"
#include "store/families/guild.h"

GuildPanel::GuildPanel(GuildScreen& screen) : TabPanel(screen), guildScreen_(screen) {}

bool GuildPanel::IsOfficer() {
    // Without a guild the role doesn't count.
    return DataHandler::guild.joined && DataHandler::guild.membership->auth >= eAuthentication::Manager;
}
