#pragma once

#include "settings/account_panel.h"
#include "settings/game_panel.h"
#include "settings/inner_popups.h"
#include "ui/plan/tab_panel_screen.h"

// The settings: a panel for the game and one for the account. The fight stays visible beside them, so that
// changes of its camera and effects are seen at once.
class SettingsScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;

private:
    void SetPresent(bool present) override;
    void Closed() override;
    int InnerViewCode() const override { return popups_.Code(); }
    void CloseInnerView() override { popups_.Close(); }

    InnerPopups popups_;
    GamePanel game_{*this, popups_};
    AccountPanel account_{*this, popups_};
};
