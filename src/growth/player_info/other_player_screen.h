#pragma once

#include <string>

#include "growth/player_info/player_page.h"
#include "growth/player_info/player_page_data.h"

// Another player's page. To fetch his data and then open the page:
//
//     Screens::Open("OtherPlayer", {.text = userCode});
class OtherPlayerScreen : public PlayerPage {
public:
    void Bind(Binder& bind) override;

private:
    bool ConfirmOpen(const ScreenArguments& arguments) override;
    void TabEntered() override;
    void Draw() override;

    Routine Fetch(std::string code);

    Label* power_ = nullptr;
    PlayerPageData data_;
    bool fetched_ = false;  // True from the server's answer until the page opens.
};
