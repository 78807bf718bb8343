#pragma once

#include "growth/player_info/player_page.h"

class StatDetailsPanel;

// The player's own page: his equipment beside his stats or records, and details of where the stats come from.
class PlayerInfoScreen : public PlayerPage {
public:
    void Bind(Binder& bind) override;

private:
    enum { Stats, Records };

    void Opened(const ScreenArguments& arguments) override;
    void TabEntered() override { ShowDetails(false); }
    void Draw() override;
    int InnerViewCode() const override;
    void CloseInnerView() override { ShowDetails(false); }

    void ShowDetails(bool shown);
    void OpenScreen(eMoveType jump);

    StatDetailsPanel* details_ = nullptr;
    Object *page_ = nullptr, *profileButton_ = nullptr, *presetsButton_ = nullptr;
};
