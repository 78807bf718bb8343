// Two players, each with his own game, fight in the arena of one server.

#include "combat/fighters/hero.h"
#include "engine/base/save_store.h"
#include "store/families/arena.h"
#include "store/families/player.h"
#include "tests/modes/modes_fixture.h"

namespace {

using DataHandler::arena;
using DataHandler::PlayData;

class ArenaRivalsTest : public ModesFixture {
protected:
    // The players are in different tiers, whose bonuses give their heroes different health.
    static constexpr int LowerTier = 5, LowerPoints = 500, HigherPoints = 700;

    // Closes the game and continues as this player, on his own phone.
    void TakePhoneOf(const std::string& player, HeadStart start = {}) {
        client.Close();
        options.game.dataFolder = folder / player;
        if (std::filesystem::exists(options.game.dataFolder)) {
            EnterAgain();
            Views::CloseAll();
        } else {
            // Without a stored user, the game would sign in to the only account that its local server has.
            SaveStore(options.game.dataFolder + "/saves").Save("user", player, "identity");
            EnterAs(std::move(start));
        }
        OpenScreen("Arena");
        ASSERT_TRUE(Until([] { return arena.ranks.size() == 100; }));
    }
    static HeadStart Fighter(int tier, int points) {
        return {.stage = 220, .edit = [tier, points](Player& player) {
                    player.play.playPvp->point = points;
                    player.play.rankPvp->tier = tier;
                }};
    }
    static std::vector<std::pair<std::string, int>> Ranking() {
        std::vector<std::pair<std::string, int>> ranking;
        for (const dRank& row : arena.ranks) ranking.emplace_back(row.userCode, row.point);
        return ranking;
    }
    // Wins a duel against the other player's hero, who must have this health.
    void WinDuelAgainst(const std::string& name, const BigInt& health) {
        Tap("Arena/sheet/lobby/detail/enter");
        Tap("BattlePresets/sheet/buttons/confirmButton");
        EXPECT_TRUE(Until([] { return Seen("ArenaVersus/versus"); }));
        EXPECT_EQ(Says("ArenaVersus/opponent/plate/nameText"), name);
        EXPECT_TRUE(Until([] { return !InStages() && Fighting(); }));
        // A duel multiplies the health of both heroes by the factor of the lower of their tiers. Strong
        // heroes get even more, but these two are weak.
        const dPvpTier& tier = DataHandler::GetPvpTier(LowerTier - 1);
        EXPECT_NEAR(BattleManager::CurrentBattle().combat.opponent.HealthPoints().ToDouble(),
                    health.ToDouble() * tier.productHp / 1e6, 1);
        BattleManager::CurrentBattle().flow.Win();
        Tap("ArenaResult/ok");
        EXPECT_TRUE(Until([] { return Screens::IsOpen("Arena") && !InputCover::IsOn(); }));
        // Some minutes later, the arena loads the ranking again when it opens.
        Views::CloseAll();
        Clock::Advance(300);
        OpenScreen("Arena");
        Run(1);
    }
};

TEST_F(ArenaRivalsTest, TwoPlayersFightEachOthersHeroesAndSeeOneRanking) {
    TakePhoneOf("anna", Fighter(LowerTier, LowerPoints));
    const std::string anna = PlayData->playerName;
    const BigInt herHealth = DataHandler::GetArenaFighter(0).charHp;

    TakePhoneOf("bert", Fighter(LowerTier + 1, HigherPoints));
    const std::string bert = PlayData->playerName;
    const BigInt hisHealth = DataHandler::GetArenaFighter(0).charHp;
    EXPECT_NE(hisHealth, herHealth);
    WinDuelAgainst(anna, herHealth);
    const auto seenByBert = Ranking();

    TakePhoneOf("anna");
    EXPECT_EQ(Ranking(), seenByBert);
    EXPECT_EQ(arena.state->point, LowerPoints) << "a lost duel costs the absent player no points";
    WinDuelAgainst(bert, hisHealth);
}

}  // namespace
