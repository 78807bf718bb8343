/*
 * Tests how the server guards accounts and keeps players: who may play, which saves count, and
 * what outlasts a restart or a change of the tables. Use chooses the account and the start of the
 * game that ask, and SignIn also signs them in. Ask then returns the answer and Refusal the error
 * code, which the tests compare with the stored player. Restart shows whether something was stored
 * or only remembered. Time comes from the virtual Clock, so tests move it instead of waiting.
 */
#include <unistd.h>

#include <filesystem>

#include <fmt/format.h>

#include "data/records/answers/char_stats.h"
#include "data/records/answers/player.h"
#include "data/records/answers/quests.h"
#include "data/records/answers/shop.h"
#include "data/records/answers/stages.h"
#include "data/records/constants.h"
#include "data/records/currency.h"
#include "data/records/stages.h"
#include "data/rules/gold_stat_levels.h"
#include "engine/base/files.h"
#include "tests/server/handler_fixture.h"

namespace {

namespace fs = std::filesystem;
using enum eErrorCode;

// One account on a phone and a tablet. "G1", "G2" and "G3" are the ids of starts of the game on the phone,
// and "tablet" is that of the only start on the tablet.
class AccountsTest : public HandlerFixture {
protected:
    AccountsTest() : HandlerFixture((Folder / "players").string()) {}
    // The folder is shared by all tests of the process, so each one removes it and the next begins
    // without players or changed tables.
    ~AccountsTest() override { fs::remove_all(Folder); }

    // Returns a save that the device wrote this many minutes after Start.
    nSaveData SaveAfter(int minutes) {
        // Takes the stored user and currency, so the save differs from them only in its time and
        // in what the test changes afterwards. The time counts from Start, not from the current
        // clock.
        nSaveData save{.playUser = Stored().play.playUser, .playCurrency = Stored().play.playCurrency};
        save.playUser->lastTime = Start.AddMinutes(minutes);
        return save;
    }
    // Returns the game's tables with another text in one file.
    static MasterTables TablesWith(const std::string& file, const std::string& text, const std::string& by) {
        // Can be used once in a test, because fs::copy throws when the files are already there.
        const fs::path changed = Folder / "tables";
        fs::copy(SOURCE_FOLDER "/content/tables", changed, fs::copy_options::recursive);
        std::string content, error;
        Files::Read((changed / file).string(), content);
        // Changes the first occurrence. If the text isn't in the file, find gives npos and replace
        // throws, so a changed table can't go unnoticed.
        content.replace(content.find(text), text.size(), by);
        Files::Write((changed / file).string(), content);
        return MasterTables::Load(changed.string(), Start, error).value();
    }
    // The process id keeps test programs that run at the same time out of each other's folders.
    static inline const fs::path Folder = fs::temp_directory_path() / fmt::format("accounts_{}", getpid());
};

TEST_F(AccountsTest, OnlyTheGameThatSignedInLastCanPlay) {
    SignIn("anna", "tablet");
    // The second round asks a restarted server, so it must have stored which start signed in last.
    for (int restart = 0; restart < 2; restart++) {
        Use("anna", "G1");
        EXPECT_EQ(Refusal(Api::Save, SaveAfter(1)), MULTI_CONNECTION);
        EXPECT_EQ(Refusal(Api::Notices), MULTI_CONNECTION);
        EXPECT_EQ(Refusal(Api::RemovePlayer, {}), MULTI_CONNECTION);
        EXPECT_EQ(Refusal(Api::RemoveAccount, {}), MULTI_CONNECTION);
        EXPECT_EQ(Ask(Api::MasterLogin, {}).user.size(), 1u);  // It only lists the account's players.
        EXPECT_EQ(Refusal(Api::SystemData), NONE);
        Use("anna", "tablet");
        EXPECT_EQ(Refusal(Api::Save, SaveAfter(1)), NONE);
        Restart();
    }
    // Signing in again takes the right to play back from the tablet.
    SignIn("anna", "G1");
    EXPECT_EQ(Refusal(Api::RemoveAccount, {}), NONE);
    EXPECT_EQ(Refusal(Api::RemoveAccount, {}), NONE) << "the first answer may have got lost";
    EXPECT_EQ(Refusal(Api::PlayData), NOT_MATCHED_USERDATA);
}

TEST_F(AccountsTest, EachStartHearsWhichOneHasSavedLast) {
    // The answer names the start whose save is the latest, which needn't be the one that asks or
    // the one that signed in last.
    const auto savedBy = [this] { return Ask(Api::PlayData).origin->after; };
    EXPECT_EQ(savedBy(), "");
    Ask(Api::Save, SaveAfter(0));
    SignIn("anna", "tablet");
    EXPECT_EQ(savedBy(), "G1");
    SignIn("anna", "G2");
    EXPECT_EQ(savedBy(), "G1") << "the tablet has saved nothing";
    Ask(Api::Save, SaveAfter(1));
    Clock::Advance(600);
    Restart();
    SignIn("anna", "G3");
    EXPECT_EQ(savedBy(), "G2");
    // G3 saves with the time Start, a minute before the save of G2, so G2 remains the last one.
    Ask(Api::Save, SaveAfter(0));  // This earlier save arrives late.
    EXPECT_EQ(savedBy(), "G2");
}

TEST_F(AccountsTest, FrequentRequestsReadNoPlayersDocument) {
    // Breaks the document of every player, so a request that reads one can't succeed. The order of
    // the checks matters: ChatNotices passes without reading it, PlayData finds the damage, and
    // after that the player is gone.
    Database((Folder / "players/game.db").string(), false).Run("UPDATE players SET document = '{'");
    EXPECT_EQ(Refusal(Api::ChatNotices), NONE);
    EXPECT_EQ(Refusal(Api::PlayData), DAMAGED_PLAYER);
    EXPECT_EQ(Refusal(Api::ChatNotices), NOT_MATCHED_USERDATA) << "the damaged player was removed";
}

// Old versions stored only the row number of the current mission, in a table of 109 missions. Now the server
// also stores the last claimed mission's `step`, which never changes. Those 109 missions have their old row
// numbers as `step`.
TEST_F(AccountsTest, NewMissionsOfTheGuideMoveNobodyBack) {
    // Writes past the server, to make documents as an old version would have left them. The
    // argument is an SQL expression.
    const auto setDocument = [](const char* change) {
        Database((Folder / "players/game.db").string(), false)
            .Run(std::string("UPDATE players SET document = ") + change);
    };
    // The player's number counts rows from 1, so 22 means rows[21]. A number past the end means
    // that no mission is left, which gives 0. The number must be at least 1.
    const auto currentStep = [this](const nSystemData& tables) {
        const int number = Ask(Api::PlayData).playRecordTotal->missionLv;
        const auto& rows = *tables.sysQuestMission;
        return number > int(rows.size()) ? 0 : rows[size_t(number) - 1].step;
    };
    // Without guideStep the number has to be read as a row of the old table. A player with 110 had
    // claimed all 109 missions and goes on with step 110.
    for (const auto& [number, step] : {std::pair{22, 22}, {109, 109}, {110, 110}}) {
        Edit([&](Player& player) { player.play.playRecordTotal->missionLv = number; });
        setDocument("json_remove(document, '$.guideStep')");
        EXPECT_EQ(currentStep(Data()), step);
    }

    // The player has claimed the mission with step 35, which was row 39 and no longer exists. The next one
    // has moved up from row 40 to row 39, where the player finds it today and tomorrow.
    const int number = 40, following = Data().sysQuestMission->at(number - 2).step;
    Edit([&](Player& player) { player.play.playRecordTotal->missionLv = number; });
    setDocument("json_set(document, '$.guideStep', 35)");
    // The expected step is at index 40 - 2 = 38, which is row 39. The second round shows that the
    // corrected number isn't moved once more on the next day.
    for (int day = 0; day < 2; day++) {
        EXPECT_EQ(currentStep(Data()), following);
        Clock::Advance(24 * 3600);
    }

    // A new mission before all others doesn't change the current one.
    Edit([](Player& player) {
        player.play.playRecordTotal->missionLv = 27;  // "Clear stage 1-20"
        player.play.playUser->clearStage = 120;
    });
    // Index 27 is row 28, the mission that follows the claimed row 27.
    const int next = Data().sysQuestMission->at(27).step;
    Ask(Api::ClaimMission, {});
    const std::string first = "<row step=\"1\" ";
    // The added row moves every mission down by one, so the next one goes from row 28 to row 29.
    // The player must be found there by its step, not by the old number.
    const MasterTables tables = TablesWith(
        "quests.xml", first, "<row step=\"5001\" condType=\"StageClear\" condValue=\"101\"/>" + first);
    Restart(tables);
    SignIn("anna");
    EXPECT_EQ(currentStep(tables.Data()), next);
}

TEST_F(AccountsTest, AQuestThatATableNamesTwiceHasOneState) {
    const std::string row = "<row condType=\"PlayAttend\"";
    // Adds a second row with the id 1 before the existing one. The player is new, so the quests
    // are created from this table.
    Restart(TablesWith("quests.xml", row, "<row id=\"1\"/>" + row));
    SignIn("nina");
    EXPECT_EQ(std::ranges::count(*Stored().play.playQuestDaily, 1, &cQuestDaily::sid), 1);
}

TEST_F(AccountsTest, LevelsOutliveTheRowOfTheirStat) {
    constexpr int attackSpeed = 7;
    Edit([](Player& player) { FindRow(player.play.playCharEnhancePoint, attackSpeed)->lv = 8; });
    // With times="0" the stat has no row in these tables. The player is then stored while it is
    // absent, which is when the level could get lost, and read again with the usual tables.
    Restart(TablesWith("stats.xml", "<row abilityType=\"Spd\"", "<row times=\"0\" abilityType=\"Spd\""));
    Give(GoodsType::Currency, Currency::Gems, 1);  // Stores the player.
    Restart();
    // The player is kept in a variable because FindRow leads to a row inside it.
    Player stored = Stored();
    EXPECT_EQ(FindRow(stored.play.playCharEnhancePoint, attackSpeed)->lv, 8);
}

TEST_F(AccountsTest, NobodySignsInAsAStandInOrWithoutAnAccount) {
    // The accounts of stand-ins begin with "~".
    for (const char* account : {"~1", ""}) {
        Use(account, "G1");
        EXPECT_EQ(Refusal(Api::Login, {.server = 1}), UNAUTHORIZED_ACCESS_TOKEN) << account;
    }
}

TEST_F(AccountsTest, ADeletedPlayerCantBeReadInAnyFile) {
    Ask(Api::Rename, {"Rumpelstil"});
    // Searches the raw bytes of all files in the folder and not the rows, because a database can
    // leave deleted text in its file or in a journal beside it.
    const auto isFound = [] {
        for (const auto& entry : fs::directory_iterator(Folder / "players")) {
            std::string content;
            Files::Read(entry.path(), content);
            for (const char* trace : {"Rumpelstil", "anna"})
                if (content.find(trace) != std::string::npos) return true;
        }
        return false;
    };
    // Proves that the search finds the traces while they exist. Otherwise the last check would say
    // nothing.
    EXPECT_TRUE(isFound());
    Ask(Api::RemoveAccount, {});
    EXPECT_FALSE(isFound());
}

TEST_F(AccountsTest, BoughtLevelsAreStoredOnlyTogetherWithTheGoldThatIsLeft) {
    nIdEnhance request(1, 1);
    request.aftLv = 57;
    // The answers confirm level 57, but the stored levels stay at 1 until a save brings them
    // together with the gold that was spent.
    EXPECT_EQ(Ask(Api::EnhanceByGold, request).playCharEnhanceGold->lv, 57);
    EXPECT_EQ(Ask(Api::EnhanceByPoints, request).playCharEnhancePoint->lv, 57);
    EXPECT_EQ(Stored().play.playCharEnhanceGold->front().lv, 1);
    EXPECT_EQ(Stored().play.playCharEnhancePoint->front().lv, 1);

    nSaveData save = SaveAfter(1);
    save.playCurrency->gold = 5;
    // The levels cover the edges: an ordinary one, one far above the maximum, one below 1, one in
    // the old counting, and one of a stat that doesn't exist. They must become 57, the table's
    // maximum, 1 and 11, and the last is dropped.
    save.playCharEnhanceGold = {{1, 57}, {2, INT_MAX}, {3, -7}, {5, 11}, {99, 5}};
    Ask(Api::Save, save);
    const nPlayData play = Stored().play;
    EXPECT_EQ(play.playCurrency->gold, 5);
    EXPECT_EQ(play.playCharEnhanceGold->size(), 6u) << "there are six stats, and none has the id 99";
    for (const auto& [id, level] : {std::pair{1, 57}, {2, Data().sysCharEnhanceGold->at(1).maxLv}, {3, 1}})
        EXPECT_EQ(play.playCharEnhanceGold->at(size_t(id) - 1).lv, level) << id;
    // Index 4 is the stat with the id 5. Its old level 11 becomes 1 + (11 - 1) * 10 = 101.
    EXPECT_EQ(GoldStatLevels::FromStored(*play.playCharEnhanceGold).at(4).lv, 101)
        << "each old level of critical chance after the first is worth ten new ones";
}

// The device's clock was set back, and the player has reached two levels that the server doesn't know yet.
TEST_F(AccountsTest, EachLevelBringsAPointWhateverTheDevicesClockSays) {
    Clock::Advance(600);
    nSaveData save = SaveAfter(5);
    save.playCurrency->point = 3;
    Ask(Api::Save, save);
    // The second save still names 3 points and is five minutes older than the first. Even so its
    // two new levels must bring a point each.
    save.playUser->playerLv += 2;
    save.playUser->lastTime = Start;
    Ask(Api::Save, save);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::LevelPoint), 3 + 2);
}

TEST_F(AccountsTest, ASaveCountsThoughTheDevicesClockWasJustSetBackALittle) {
    Clock::Advance(600);
    nSaveData save = SaveAfter(5);
    Ask(Api::Save, save);
    // Two seconds back are accepted as a small change of the clock. In the next test a save that
    // is two minutes older is not.
    save.playUser->lastTime = save.playUser->lastTime.AddSeconds(-2);
    save.playCurrency->gold = 700;
    Ask(Api::Save, save);
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gold), 700);
}

TEST_F(AccountsTest, ALateRequestLowersNothing) {
    // Stage 104 arrives after 109, so neither the cleared nor the current stage may go back.
    for (const int stage : {109, 104}) {
        const cPlayData user = *Ask(Api::ClearStage, {stage, stage, true}).playUser;
        EXPECT_EQ(user.clearStage, 109);
        EXPECT_EQ(user.curStage, 109);
    }
    Clock::Advance(600);
    // The save of minute 5 sets 5000 gold. That of minute 3 comes later with 3000 and must not
    // replace it.
    for (const int minute : {5, 3}) {  // The earlier save of a game that was killed arrives last.
        nSaveData save = SaveAfter(minute);
        save.playCurrency->gold = minute * 1000;
        Ask(Api::Save, save);
    }
    EXPECT_EQ(AmountOf(GoodsType::Currency, Currency::Gold), 5000);
}

TEST_F(AccountsTest, NoNumberIsTooLongToBeReadAgain) {
    nSaveData save = SaveAfter(1);
    ASSERT_TRUE(BigInt::Parse(std::string(600, '9'), save.playCurrency->gold));
    Ask(Api::Save, save);
    Give(GoodsType::Currency, Currency::Gold, 5);  // This makes 601 digits, but only 600 can be read.
    Restart();
    // The amount must have been limited to 600 digits before it was stored, or the restarted
    // server couldn't read it.
    EXPECT_EQ(Ask(Api::PlayData).playCurrency->gold.DigitCount(), 600);
}

TEST_F(AccountsTest, NamesAreUniqueAndHaveNoInvisibleCharacters) {
    Ask(Api::Rename, {"Alice"});
    SignIn("bert");
    // Names that differ only in upper and lower case count as the same.
    for (const char* name : {"Alice", "aLICE"}) EXPECT_EQ(Refusal(Api::Rename, {name}), DUPLICATED_NAME);
    // The escapes are a zero width space, a mark that turns the writing direction, so that "ecilA"
    // looks like "Alice", and a letter that shows as blank. The others have a space, markup or
    // just one letter.
    for (const char* name : {"Alice\u200b", "\u202eecilA", "\u3164\u3164\u3164", "Al ice", "<b>A</b>", "A"})
        EXPECT_EQ(Refusal(Api::Rename, {name}), FORBIDDEN_NAME) << name;
    // The byte FF never occurs in UTF-8, so the request itself is malformed and not merely the
    // name.
    EXPECT_EQ(Refusal(Api::Rename, {"Alic\xff"}), BAD_REQUEST_VALIDATION);

    SignIn("anna");
    Give(GoodsType::Currency, Currency::FreeGems, 1000);  // Only the first name is free.
    EXPECT_EQ(Refusal(Api::Rename, {"Alice"}), DUPLICATED_NAME);
    EXPECT_EQ(Refusal(Api::Rename, {"ALICE"}), NONE) << "nobody else has this name";
    EXPECT_EQ(Refusal(Api::Rename, {"Jörg"}), NONE);
    SignIn("bert");
    // The comparison ignores case beyond ASCII too, so Ö and ö are the same.
    EXPECT_EQ(Refusal(Api::Rename, {"JÖRG"}), DUPLICATED_NAME);
}

// Among 600 random names one is very likely drawn twice.
TEST_F(AccountsTest, EveryNewPlayerFindsAFreeName) {
    for (int player = 0; player < 600; player++) {
        // Each login creates a player for a new account. When the drawn name is taken, the server
        // has to find another and not refuse the login.
        Use(fmt::format("player {}", player), "G1");
        ASSERT_EQ(Refusal(Api::Login, {.server = 1}), NONE) << player;
    }
}

// Days begin at 01:00 UTC. March 16 is a Monday.
TEST_F(AccountsTest, PurchasesAndDuelsAreCountedAnewEachDayWeekOrMonth) {
    // Takes the first offer with this period. The table must contain one, because the result of
    // find is used without a check.
    const auto offerBy = [](eRefreshType period) {
        return std::ranges::find(*Data().sysShop, period, &dShop::refreshType)->id;
    };
    const int daily = offerBy(eRefreshType::Daily), weekly = offerBy(eRefreshType::Weekly),
              monthly = offerBy(eRefreshType::Monthly), once = offerBy(eRefreshType::Account);
    Edit([&](Player& player) {
        *player.play.playPvp = {
            .point = 40, .rewardTier = 2, .rewardWeekly = 3, .weeklyTry = 9, .totalTry = 30};
    });
    Give({.stage = 450, .goods = "Currency, FreeGems, 20000; Currency, Mileage, 500"});
    for (const int offer : {daily, weekly, monthly, once}) Ask(Api::BuyOffer, {.sid = offer, .buyCnt = 1});
    // Each pair lies a minute before and exactly at the start of a day. March 13 resets only the
    // daily purchase, Monday March 16 also the weekly one and the duels, and April 1 the monthly
    // one. The purchase allowed once per account stays counted.
    const struct {
        DateTime now;
        int weeklyTry;
        std::vector<int> bought;  // Purchases of `daily`, `weekly`, `monthly` and `once`.
    } cases[] = {{{2026, 3, 13, 0, 59}, 9, {1, 1, 1, 1}}, {{2026, 3, 13, 1}, 9, {0, 1, 1, 1}},
                 {{2026, 3, 16, 0, 59}, 9, {0, 1, 1, 1}}, {{2026, 3, 16, 1}, 0, {0, 0, 1, 1}},
                 {{2026, 4, 1, 0, 59}, 0, {0, 0, 1, 1}},  {{2026, 4, 1, 1}, 0, {0, 0, 0, 1}}};
    // The moments must stay in order, since the same player goes through all of them and nothing
    // is bought again.
    for (const auto& [now, weeklyTry, bought] : cases) {
        SCOPED_TRACE(now.ToString());
        Clock::UseVirtual(now);
        nPlayData play = Ask(Api::PlayData);
        EXPECT_EQ(play.playPvp->weeklyTry, weeklyTry);
        // The weekly reward is reset together with the weekly tries, while the points stay at 40.
        EXPECT_EQ(play.playPvp->rewardWeekly, weeklyTry ? 3 : 0);
        EXPECT_EQ(play.playPvp->point, 40);
        std::vector<int> counts;
        // A reset may leave an offer without a row, so a missing one is added to this copy of the
        // answer and counts as 0.
        for (const int offer : {daily, weekly, monthly, once})
            counts.push_back(FindOrAddRow(play.playShop, offer).buyCnt);
        EXPECT_EQ(counts, bought);
    }
}

}  // namespace
