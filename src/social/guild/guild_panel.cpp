#include "social/guild/guild_panel.h"

#include "data/store/guild.h"
#include "social/guild/guild_screen.h"

GuildPanel::GuildPanel(GuildScreen& screen) : TabPanel(screen), guild_(screen) {}

bool GuildPanel::IsOfficer() {
    return DataHandler::guild.joined && DataHandler::guild.membership->auth >= eAuthentication::Manager;
}
