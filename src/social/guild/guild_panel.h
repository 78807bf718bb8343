#pragma once

#include "ui/plan/tab_panel.h"

class GuildScreen;

// A page of the guild's screen. It may have views of its own, such as a form, which the back key closes
// before it leaves the page.
class GuildPanel : public TabPanel {
public:
    explicit GuildPanel(GuildScreen& screen);

    void Leave() override {}
    virtual int InnerView() const { return 0; }  // the code of its topmost view; 0 if none is open
    virtual void CloseInnerView() {}

protected:
    static bool IsOfficer();  // the player leads the guild or helps to

    GuildScreen& guild_;
};
