#pragma once

#include <string>

#include "growth/player_info/player_facts.h"
#include "growth/player_info/player_page.h"

// Another player's page. It opens when the server has sent his data:
//
//     Screens::Open("OtherPlayer", {.text = userCode});
class OtherPlayerScreen : public PlayerPage {
public:
    void Bind(Binder& bind) override;

private:
    bool ConfirmOpen(const Opening& opening) override;
    void TabEntered() override;
    void Draw() override;

    Routine Fetch(std::string code);

    Label* power_ = nullptr;
    PlayerFacts facts_;
    bool arrived_ = false;  // Lets the screen open once.
};
