// What battles cost and give reaches the device, also when the server's answer gets lost.

#include "tests/app/lost_answers_fixture.h"

const std::vector<SentRequest> BattleRequests = {
    {"dg/awaken", "Growth", "tabAwakening; trials/content/cell0/enter; confirmButton; win"},
    {"robot/dg", "Growth", "tabRobots; lab/content/cell0/enter; confirmButton; win"},

    {"pvp/join", "Arena", "lobby/detail/enter; confirmButton"},
    {"pvp/result", "Arena", "lobby/detail/enter; confirmButton; win"},

    {"dg/tower/info", "Tower", "sheet/detail/enter; confirmButton"},
    {"dg/tower", "Tower", "sheet/detail/enter; confirmButton; win"},

    {"hn/result", "Night", "overview/detail/enter; confirmButton; win"},
    {"hn/result/bonus", "Night",
     "overview/detail/enter; confirmButton; win; NightReport/sheet/reward/bonus0/buy"},

    {"arcade/result", "Arcade", "season/detail/enter; confirmButton; win"},
    {.path = "arcade/reward",
     .screen = "Arcade",
     .steps = "tabLast; last/detail/claim",
     .before = [] { AdvanceTime(TimeSpan::Days(7)); }},
};

TEST_P(LostAnswersTest, CostsAndRewardsOfBattlesReachTheDevice) {
    EnterOnFirstStage();
    LoseAnswers(BattleRequests);
}
