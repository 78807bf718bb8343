
/*
 * Plays the monster book through its screen: registering and raising monsters, the bonuses from
 * the sum of levels and from sets, and the kill counts that go to the server. A test enters with a
 * cleared stage and a list of prepared book rows, presses paths on the screen, and then compares
 * the texts, the client's records and the stored player. The fight goes on in the background, so
 * kills of registered monsters may grow by themselves, and checks on them use bounds instead of
 * exact numbers.
 */
#include "battle/spawn/stage_waves.h"
#include "data/records/save_files.h"
#include "engine/base/random.h"
#include "store/families/books.h"
#include "store/families/stages.h"
#include "tests/growth/screen_text_fixture.h"
#include "ui/kit/widgets/recycling_view.h"

using namespace DataHandler;
using enum eEffectType;

namespace {

constexpr int MonstersView = 49000, SetsView = 49001;  // Codes of views.

class BookTest : public ScreenTextFixture {
protected:
    struct Entry {
        int id, level, kills = 0;
    };
    // Sets the cleared stage apart from the stage where the hero fights, so that a test can unlock
    // much while monster 1 still appears. Stages are written as area * 100 + number: 120 is stage
    // 1-20. The entries are captured by value, so the edit owns its list whenever it runs.
    void EnterWith(int clearedStage, std::vector<Entry> entries) {
        EnterAs({.stage = clearedStage, .edit = [entries](Player& player) {
                     // The hero fights in stage 1-1, where monster 1 appears.
                     player.play.playUser->curStage = 101;
                     for (const Entry& entry : entries) {
                         nIdLvInfo& book = FindOrAddRow(player.play.playBook, entry.id);
                         book.lv = entry.level;
                         book.cnt = entry.kills;
                     }
                 }});
    }
    // Reads the server's stored player, not the client's record, so it shows kills that have
    // really been sent. The row must exist already, because the result of the search is used
    // without a check for null.
    int StoredKills(int book) {
        const Player stored = Stored();
        return FindRow(stored.play.playBook, book)->cnt;
    }
    static bool HasBadge() { return Screens::Find("Book")->HasBadge(); }
};

TEST_F(BookTest, StaysLockedAndWithoutABadgeUntilItsStage) {
    EnterWith(110, {});
    EXPECT_FALSE(HasBadge());
    EXPECT_FALSE(Screens::Open("Book"));
    Run(0.3);
    EXPECT_EQ(Toast(), "Unlocks after stage 1-20.");
}

TEST_F(BookTest, MonstersAreRegisteredForFreeAndTheirKillsCountFromThenOn) {
    EnterWith(120, {});
    Run(20);  // Kills of unregistered monsters don't count.
    EXPECT_TRUE(HasBadge());
    OpenScreen("Book");
    EXPECT_EQ(Screens::Find("Book")->TopViewCode(), MonstersView);
    EXPECT_EQ(GetBookById(1)->cnt, 0);
    ExpectViewFits("book_new");
    RefuseOnce("book/upgrade");
    Press("monsters/detail/buttons/raise");
    EXPECT_EQ(GetBookLevelById(1), 0);
    Back();
    // The server handles this request but its answer gets lost. The level must still end at
    // exactly 1, so a repeated request must not raise the monster twice.
    LoseAnswerOnce("book/upgrade");
    Press("monsters/detail/buttons/raise");
    ASSERT_TRUE(Until([] { return GetBookLevelById(1) == 1; }));
    EXPECT_READS("monsters/detail/lines", "Notes|???|???|???|???|Where to find it|Stages 1-1 to 1-19|???|");
    // From level 1 on, raising needs kills, so this press only brings a message.
    Press("monsters/detail/buttons/raise");
    EXPECT_TRUE(Toast().starts_with("Defeat ")) << Toast();
    EXPECT_TRUE(Until([] { return GetBookById(1)->cnt > 0; }));

    // Cells count from 0 and monsters from 1, so cell4 holds monster 5.
    Press("monsters/shelf/content/cell4");
    EXPECT_EQ(Says("monsters/detail/nameText"), "Slime King")
        << "it has already appeared at the end of stage 1-4";
    Press("monsters/shelf/content/cell9");
    EXPECT_EQ(Toast(), "Stage 1-50 must be cleared to reveal this monster.");
    EXPECT_EQ(Says("monsters/detail/nameText"), "???");
    ExpectViewFits("book_closed");
    ComeBack();
    EXPECT_EQ(GetBookLevelById(1), 1);
}

TEST_F(BookTest, OpensAtTheFirstMonsterThatCanBeRegisteredOrRaised) {
    // Without kills, none of these 25 registered monsters can be raised. The first with something
    // to do is therefore number 26, in cell25.
    std::vector<Entry> entries;
    for (int id = 1; id <= 25; ++id) entries.push_back({id, 1});
    EnterWith(820, entries);
    OpenScreen("Book");
    EXPECT_TRUE(Seen("monsters/shelf/content/cell25/select"));
    EXPECT_TRUE(Seen("monsters/detail/buttons/raise"));
}

TEST_F(BookTest, ItsBonusGrowsWithTheSumOfLevels) {
    // Monsters 1 and 2 have the highest level. The Helmet Slime, number 3, has enough kills for its next one.
    // The levels add up to 19. A sum of 10 gives 3 %, and one of 20 gives 6 % instead.
    EnterWith(210, {{1, 5, 8000}, {2, 5, 9000}, {3, 3, 150}, {4, 3, 40}, {5, 1}, {6, 1, 12}, {7, 1}});
    // Bonuses are stored with 10'000 for each percent, so 3 % is 30'000.
    EXPECT_EQ(Bonus(StatSource::BookStep, AtkBuff), 30'000);
    OpenScreen("Book");
    Press("monsters/shelf/content/cell2");
    EXPECT_EQ(Says("monsters/detail/nameText"), "Helmet Slime");
    ExpectViewFits("book_monsters");
    // Monster 3 rises from level 3 to 4, which brings the sum from 19 to 20 and so reaches the
    // second step.
    Press("monsters/detail/buttons/raise");
    EXPECT_READS("monsters/detail/lines", "The helmet echoes when it snores.|???|");
    EXPECT_READS("monsters/total", "20 / 30|Lv.2  Attack, health +6.00%, defense +80");
    EXPECT_EQ(Bonus(StatSource::BookStep, HpBuff), 60'000);
    // Monster 1 has the highest level, so its button must be gone and not just gray, although it
    // has 8000 kills.
    Press("monsters/shelf/content/cell0");
    EXPECT_FALSE(Seen("monsters/detail/buttons/raise"));
}

TEST_F(BookTest, SetsRiseWithTheirMonstersAndLeadToThem) {
    // All monsters that can be registered by stage 1-20, and number 14, which comes later.
    std::vector<Entry> all{{1, 2}};
    for (const int id : {2, 3, 4, 5, 6, 7, 8, 9, 11, 13, 14}) all.push_back({id, 1});
    EnterWith(120, all);
    OpenScreen("Book");
    EXPECT_TRUE(Seen("tabSets/badge") && !Seen("tabMonsters/badge"));
    Press("tabSets");
    EXPECT_EQ(Screens::Find("Book")->TopViewCode(), SetsView);
    EXPECT_TRUE(Seen("filters/blows/badge") && !Seen("filters/reduction/badge"));
    ExpectViewFits("book_sets");
    Press("filters/blows");
    // The set's first level needs each of its monsters at level 1, which they are. The next one
    // needs level 2, so the second press below is refused and the badge goes out.
    Press("list/content/cell0/raise");
    EXPECT_READS("Book/stage/bonuses", "Normal attack damage|+2.00%|");
    Press("list/content/cell0/raise");
    EXPECT_EQ(Toast(), "Raise every monster of this set to level 2.");
    EXPECT_FALSE(Seen("filters/blows/badge"));

    Press("filters/reduction");
    ExpectViewFits("book_sets_filtered");
    Press("filters/skills");
    Press("list/content/cell1/members/tile2");
    EXPECT_EQ(Toast(), "Stage 2-50 must be cleared to reveal this monster.");
    ComeBack();
    EXPECT_EQ(Bonus(StatSource::BookSet, NormalAtk), 20'000);
}

TEST_F(BookTest, AMonsterOfASetIsShownBesideTheListWithoutScrollingIt) {
    EnterWith(820, {});
    OpenScreen("Book");
    Press("tabSets");
    auto& list = *World::Find("sets/list")->Get<RecyclingView>();
    list.JumpTo(7);  // The set of the monsters 18, 19 and 20.
    Run(0.1);
    // The offset is compared exactly later on, so even a slight movement of the list fails the
    // test.
    const float offset = list.Offset();
    Press("list/content/cell7/members/tile0");
    EXPECT_READS("stage/member/lines",
                 "Where to find it|Stages 3-17 to 3-24|Stages 3-31 to 3-41|Stages 4-6 to 4-16|");
    EXPECT_FALSE(Seen("stage/bonuses"));
    ExpectViewFits("book_member");
    Press("stage/member/buttons/raise");
    EXPECT_EQ(GetBookLevelById(18), 1);
    EXPECT_EQ(list.Offset(), offset);
    Press("stage/member/buttons/back");
    EXPECT_TRUE(Seen("stage/bonuses") && !Seen("stage/member"));
    // Shows the monster once more, to check that changing the tab hides it as well as the back
    // button does.
    Press("list/content/cell7/members/tile0");
    Press("tabMonsters");
    EXPECT_FALSE(Seen("stage/member"));
}

// The book's table and the stages' table are edited separately.
TEST_F(BookTest, EveryMonsterAppearsInTheStagesThatTheBookNames) {
    EnterWith(120, {});
    // The fixed seed draws the same waves in each run, so a failure can be repeated.
    Random random(3);
    const auto appears = [&random](int stage, int monster) {
        // Orders are drawn at random, so one wave proves little. Of the 40 tries, 20 are last
        // waves and 20 are others, which also finds monsters that come in just one of the two
        // kinds.
        for (int wave = 0; wave < 40; ++wave) {
            const bool lastWave = wave % 2 == 0;
            for (const SpawnOrder& order : StageWaves::Orders(GetArea(stage), stage, lastWave, {}, random))
                if (order.row.id == monster) return true;
        }
        return false;
    };
    for (const auto& [monster, book] : GetBooks())
        for (const int first : book.spotStages)
            for (int stage = first; stage <= StageWaves::LastStageWith(monster, first); ++stage)
                EXPECT_TRUE(appears(stage, monster)) << "book " << book.id << ", stage " << stage;
}

// An update may move a monster to later stages.
TEST_F(BookTest, ARegisteredMonsterStaysVisibleWhereverItAppearsNow) {
    // Stage 1-20 doesn't reveal monster 10, which needs stage 1-50. Its registered row alone must
    // keep it visible.
    EnterWith(120, {{10, 2, 7}});
    OpenScreen("Book");
    Press("monsters/shelf/content/cell9");
    EXPECT_EQ(Says("monsters/detail/nameText"), "Mother Mushroom");
    EXPECT_FALSE(Seen("monsters/shelf/content/cell9/lock"));
}

TEST_F(BookTest, KillsAreSentRegularlyAndAgainAfterAFailure) {
    EnterWith(120, {{1, 1, 7}});
    // Stands in for five minutes of play, then leaves time for a request to be answered.
    const auto tick = [] {
        GameListener::NotifyAll(&GameListener::EveryFiveMinutes);
        Run(0.5);
    };
    for (int kill = 0; kill < 1000; ++kill) CountBookKill(1);
    tick();
    EXPECT_LT(StoredKills(1), 1000)
        << "kills were sent at the start of the game, and the next time hasn't come";
    // Replaces the stored time of the next sending by a default one, which has long passed.
    Saves().Save("nextsave", DateTime(), SaveFiles::book);  // Kills may be sent again at once.
    RefuseOnce("book/save");
    tick();
    EXPECT_LT(StoredKills(1), 1000);
    // The refused kills must have been kept: 7 stored at first and 1000 counted here make 1007,
    // and the fight may add more.
    tick();
    EXPECT_GE(StoredKills(1), 1007);
}

}  // namespace
