#pragma once

#include "ui/plan/tab_panel.h"

class GuildScreen;

// A page of the guild's screen. It may open views of its own, such as a form. The back key closes them before
// it leaves the page.
class GuildPanel : public TabPanel {
public:
    explicit GuildPanel(GuildScreen& screen);

    virtual int InnerViewCode() const { return 0; }  // The code of the topmost view; 0 if none is open.
    virtual void CloseInnerView() {}

protected:
    static bool IsOfficer();  // True if the player is the leader or an officer.

    GuildScreen& guildScreen_;
};
