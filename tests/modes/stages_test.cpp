// The list of stages, and the way to another stage.

#include "store/families/stages.h"

#include "battle/modes/stage_rewards.h"
#include "engine/ui/graphics.h"
#include "store/families/events.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "tests/battle/samples.h"
#include "tests/modes/modes_fixture.h"

namespace {

using DataHandler::PlayData;

// Names the stage that is selected in the list, which needn't be the one where the hero fights.
constexpr const char* Title = "Stages/sheet/detail/nameText";

// Opens the list over a running fight and compares its rows with the progress that a test has set.
// A stage is one number, its area times 100 plus its place there, so 230 is stage 2-30. Rows are
// cells counted from zero, so Row(30) is cell29.
class StagesScreenTest : public ModesFixture {
protected:
    void OpenWithClearedStage(int stage) {
        EnterAs({.stage = stage});
        TapInFight("openStages");
        Run(0.3);
    }
    static std::string Row(int number) {
        return "Stages/sheet/shelf/content/cell" + std::to_string(number - 1);
    }
};

TEST_F(StagesScreenTest, ItOpensWhereTheHeroFightsAndLeadsToAnyStageThatWasReached) {
    OpenWithClearedStage(230);
    EXPECT_EQ(Says(Title), "Stage 2-30");
    // With 230 cleared, 31 is the next stage and open, and 32 is the first locked one.
    EXPECT_TRUE(Seen(Row(30) + "/face") && Seen(Row(29) + "/done") && Seen(Row(32) + "/lock"));
    EXPECT_FALSE(Seen(Row(31) + "/lock"));
    EXPECT_EQ(Says(Row(32) + "/note"), "Clear the previous stage");
    Tap("goButton");
    EXPECT_TRUE(IsShown("You're fighting here"));
    Tap(Row(32));
    Tap("goButton");
    EXPECT_TRUE(IsShown("Clear the previous stage"));
    ExpectViewFits("stages");

    Tap("Stages/stage/top/previousButton");
    Tap("Stages/stage/top/previousButton");  // Does nothing, because no area comes before the first.
    EXPECT_EQ(Says(Title), "Stage 1-1");
    Tap(Row(3));
    TapInFight("goButton");
    EXPECT_EQ(PlayData->curStage, 103);
    EXPECT_EQ(Views::TopCode(), 0);

    Tap("openStages");
    Run(0.3);
    Tap(Row(5));
    Tap("goButton");
    EXPECT_EQ(PlayData->curStage, 103) << "refused while the hero is still on his way to 1-3";
    // Without repeating, the win takes the hero from 1-3 to 1-4, which the next check needs.
    PlayData->stageRepeat = false;
    Win();
    Run(1);
    EXPECT_TRUE(Seen(Row(4) + "/face")) << "the list follows the hero";
    EXPECT_EQ(Says(Title), "Stage 1-5") << "the stage that the player has tapped stays selected";

    Views::CloseAll();
    Run(1);
    Tap("repeatStage");
    EXPECT_TRUE(Heard("BtnPress") && PlayData->stageRepeat);
}

TEST_F(StagesScreenTest, ItShowsTheStrongestMonsterAndWhatAWinMayBring) {
    OpenWithClearedStage(150);
    // Stage 1-49 ends with an elite. Its row names the same boss as stage 1-50, which the screen shows first.
    dArea& row = DataHandler::stages.areas[48];
    // Only accessory boxes are left to drop, so the text of the box entry can come from no other
    // kind. The row is changed before it is tapped, because the tap fills the details.
    row.normalBoxCnt = row.gearBox = row.petBox = 0;
    row.accBox = row.accBoxCnt = 1;
    DataHandler::Const->gearBoxRate = 25'000;
    EXPECT_EQ(Says("Stages/stage/plate/label"),
              LocalizationText::GetText("book" + std::to_string(row.monsterBoss[0])));
    Tap(Row(49));
    Run(0.1);
    EXPECT_EQ(Says("Stages/stage/plate/label"),
              LocalizationText::GetText("book" + std::to_string(row.monsterEpic[0])));
    EXPECT_EQ(Says("goods2/countText"), "2%") << "accessory boxes drop at the rate of gear boxes";
    // The boxes share one goods type, so they must make a single entry and not one for each kind.
    EXPECT_EQ(std::ranges::count(StageRewards::Chances(row), GoodsType::Box, &StageRewards::Chance::type), 1);
    // Index 47 is stage 1-48. With two elites, the plate names both.
    DataHandler::stages.areas[47].monsterEpic = {3, 4};
    Tap(Row(48));
    Run(0.1);
    EXPECT_EQ(Says("Stages/stage/plate/label"),
              LocalizationText::GetText("book3") + " /\n" + LocalizationText::GetText("book4"));
}

TEST_F(StagesScreenTest, AWinPaysWhatTheScreenShows) {
    constexpr int TreasureNose = 4;  // A passive skill that finds more gold and experience.
    EnterAs({.stage = 150, .level = 100});
    DataHandler::AddSkillCount(GoodsType::PassiveSkill, TreasureNose, 1);
    // The passive slots follow the active ones in a set, so this index is the first passive slot.
    DataHandler::FillSkillSlot(PlayData->usePreset, int(Skills::ActiveSlotsPerSet), TreasureNose);
    Run(16);  // A new set of passive skills starts after 15 seconds.
    // Stage 1-3 is won without and with repeating, and 1-50 once, because what the screen promises
    // must hold in each case.
    for (const auto& [stage, repeats] : {std::pair{103, false}, {103, true}, {150, false}}) {
        SCOPED_TRACE(stage);
        PlayData->stageRepeat = repeats;
        BattleManager::GoToStage(1, stage % 100);
        TapInFight("openStages");
        Run(0.3);
        // The texts are read before the screen closes. Comparing texts also covers how the amounts
        // are rounded.
        const std::string gold = Says("goods0/countText"), experience = Says("goods1/countText");
        Views::CloseAll();
        Win();
        ASSERT_TRUE(Until([] { return Seen("rewardWindow"); }));
        EXPECT_EQ(Says("rewardWindow/goodsRow/content/goods/countText"), gold);
        EXPECT_EQ(Says("rewardWindow/goodsRow/content/goods (1)/countText"), experience);
    }
}

TEST_F(StagesScreenTest, TheFirstFourAreasHavePicturesOfTheirOwn) {
    OpenWithClearedStage(330);
    const auto picture = [] { return World::Find("Stages/stage/place/picture")->Get<Image>()->GetSprite(); };
    // Starting in area 3, each tap leads one area further: 3, 4, 5 and 6. The last two have no
    // picture of their own and show that of area 1. The picture may be missing while it loads, so
    // it is checked for null first.
    for (const char* name : {"area/3", "area/4", "area/1", "area/1"}) {
        EXPECT_TRUE(Until([&] { return picture() && picture()->name == name; })) << name;
        Tap("Stages/stage/top/nextButton");
    }
}

TEST_F(StagesScreenTest, ItDoesntOpenInAnotherBattle) {
    EnterAs({.stage = 210});
    // The list belongs to the stages, so a gold dungeon is begun first, and Open must then return
    // false.
    const auto run = Samples::Begin(eBattleType::GoldDungeon);
    EXPECT_FALSE(Screens::Open("Stages"));
}

}  // namespace
