#include "social/guild/guild_panel.h"

#include "social/guild/guild_screen.h"

GuildPanel::GuildPanel(GuildScreen& screen) : TabPanel(screen), guild_(screen) {}
