// What battles cost and give reaches the device, also when the server's answer gets lost or the server can't
// be reached for a while.

#include "tests/app/lost_answers_fixture.h"

// Plays battles whose requests fail and checks that their costs and rewards still count.
// BattleRequests gives the taps up to the start of a battle or to its victory. The first test
// loses the answers of all rows. The second keeps the server away until the hero is back in the
// stages, then lifts the fault and waits for the stored result. The arcade reward stands last,
// because its row moves the clock by seven days.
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

TEST_P(LostAnswersTest, AWonBattleCountsAsSoonAsTheServerIsBack) {
    // Numbers that a victory changes.
    const std::map<std::string_view, int (*)(const Player&)> counts = {
        {"dg/awaken", [](const Player& player) { return player.play.playDgAwaken->lv; }},
        {"robot/dg", [](const Player& player) { return player.play.playRobot->back().lv; }},
        {"pvp/result", [](const Player& player) { return player.play.playPvp->totalClear; }},
        {"dg/tower", [](const Player& player) { return player.play.playTower->clearCnt; }},
        {"hn/result", [](const Player& player) { return -player.play.playHordeNight->joinCnt; }},
        {"arcade/result", [](const Player& player) { return player.play.playArcade->bestPoint.ToInt(); }},
    };
    EnterOnFirstStage();
    for (const SentRequest& sent : BattleRequests) {
        // Rows without a number to watch, such as pvp/join or arcade/reward, are left to the test
        // above.
        if (!counts.contains(sent.path)) continue;
        SCOPED_TRACE(sent.path);
        // Reads the number from the server's own player and not from the device, so only a victory
        // that has arrived there counts.
        const auto count = [this, read = counts.at(sent.path)] {
            int count = 0;
            client.Server().EditPlayers([&](Player& player) { count = read(player); });
            return count;
        };
        const int before = count();
        ASSERT_NO_FATAL_FAILURE(Send(sent, {.status = 302}));
        Hide(sent);
        EXPECT_TRUE(Until(InStages, 70)) << "the hero would stand still until the server is back";
        client.Server().SetFaults({});
        // Each number has to grow. The tries of the night go down with a victory, so they are read
        // with a minus: from 3 to 2 becomes from -3 to -2.
        EXPECT_TRUE(Until([&] { return count() > before; }, 70));
        Run(2.5);  // The reward of a trial appears after the awakening.
        ASSERT_NO_FATAL_FAILURE(ComeBackToTheStages());
        NoteMoment(sent.path, Fetch(Api::PlayData));
    }
    CheckMoments();
}
