#pragma once

#include <string>

#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/records/guild.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"
#include "tests/social/friend.h"

// A player in the real client who has unlocked guilds, and his friends on the same server.
class GuildScreenFixture : public PlayerFixture {
protected:
    // Views of the guild's screen.
    static constexpr int JoinView = 99000, SquareView = 99002, LobbyView = 99003, EffectsView = 99011,
                         RaidResultView = 99014, ManageView = 99015, LevelsView = 99017;

    void EnterWithGuildsUnlocked() {
        EnterAs({.stage = dConst().guildOpenStage, .level = 100, .goods = "Currency, FreeGems, 2000"});
    }
    // The notice, like the name in JoinGuildOf, consists of the widest letter, to check that it fits.
    static cGuild GuildForm(const std::string& name, eJoinType joinType = eJoinType::Free) {
        return {.joinType = joinType, .icon = 3, .color = 2, .name = name, .notice = std::string(40, 'W')};
    }
    // Creates a guild and returns its id.
    static int CreateGuild(Friend& leader, const std::string& name, eJoinType joinType = eJoinType::Free) {
        return leader.Ask(Api::CreateGuild, GuildForm(name, joinType)).guild->id;
    }
    // Creates a guild as the friend, joins it as the player, and waits for its square.
    void JoinGuildOf(Friend& leader) {
        CreateGuild(leader, "WWWWWWWW");
        OpenScreen("Guild");
        Do("type Guild/sheet/join/left/search WWWWWWWW");
        Tap("searchButton");
        Run(0.5);
        Tap("detail/buttons/ask");
        Tap("questionPopup/yes");
        ASSERT_TRUE(Until([] { return Seen("Guild/stage/square") && !InputCover::IsOn(); }, 10));
        Run(0.3);
    }
    // Goes from the square into the hall, and there to a tab.
    void GoTo(const std::string& tab) {
        Tap("Guild/stage/square/world/houses/hall");
        Run(0.3);
        Tap(tab);
        Run(0.3);
    }
    // Closes the guild's screen and opens it by its button.
    void ReopenGuild() {
        Screens::ForceClose("Guild");
        Run(0.5);
        OpenScreen("Guild");
    }
};
