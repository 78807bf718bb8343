// The guide gives the player one mission after another, here called steps. A bar names the current step, and
// a hand points at the button to press next.

#include <algorithm>
#include <set>

#include "battle/battle_manager.h"
#include "liveops/guide/guide_pointer.h"
#include "liveops/guide/guide_views.h"
#include "liveops/guide/team_advice.h"
#include "server/goods.h"
#include "store/derived/ability_slots.h"
#include "store/derived/stat_totals.h"
#include "store/families/awakening.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "store/families/stages.h"
#include "store/families/weapons.h"
#include "tests/app/player_fixture.h"
#include "tools/drive/player/hands.h"
#include "ui/screens/router.h"

using DataHandler::GetCurrentMission;

namespace {

using enum eCondition;

// A strong hero needs no hand for these steps: they are done by fighting on, or by opening the screen to
// which the bar leads.
constexpr eCondition WithoutHand[] = {StageClear, PlayerLv, OpenArcade};

// The buttons that lead on from a battle outside the stages.
constexpr const char* BattleButtons[] = {"ArenaResult/ok", "Arcade/result/ok", "CardTable/sheet/cards/card1",
                                         "NightReport/sheet/reward/send"};

class GuideTest : public PlayerFixture {
protected:
    static constexpr int StrongWeapon = 28;
    // The ids of some steps, named by what they ask for.
    static constexpr int ClearStage110 = 11, ClearStage113 = 15, WinGoldVault = 16, ClearStage128 = 27,
                         ClearStage144 = 38, StartExpedition = 42, VisitArcade = 50, ClearStage228 = 53;
    static constexpr int LastVariedStep = 54;  // All later steps only ask to clear a further stage.
    static constexpr int AllDone = 999;        // An id after the last step.

    // Makes the player so strong that he needn't train between the steps.
    static void GiveStrongGear(Player& player) {
        Grant(player, GoodsType::Weapon, StrongWeapon, 1);
        player.play.playUser->weapon = StrongWeapon;
        for (int look = 2; look <= 12; ++look) {  // Looks give a bonus even if they aren't worn.
            Grant(player, GoodsType::Outfit, look, 1);
            Grant(player, GoodsType::WeaponSkin, look, 1);
        }
        player.play.playMakeup = cMakeup{.lv = 100};  // Gives him the power that dungeons suggest.
    }
    // Returns the button at which the hand points, or null.
    static const Object* HandTarget() { return GuidePointer::Current()->Target(); }
    static bool OnTheStages() { return BattleManager::Type() == eBattleType::Stage; }

    // Does what the bar and the hand say until the next step has come.
    void FollowStep(double seconds) {
        const dMission* step = GetCurrentMission();
        SCOPED_TRACE("step " + std::to_string(step->id));
        // The step may be done already: if the player lacked gold for an earlier one, the hand led him to
        // other improvements.
        const bool needsHand =
            std::ranges::count(WithoutHand, step->condType) == 0 && !DataHandler::CheckMission();
        bool usedHand = false;
        for (const double end = Time::RealSeconds() + seconds; GetCurrentMission() == step;) {
            ASSERT_LT(Time::RealSeconds(), end) << "stuck in view " << Views::TopCode();
            hands_.Wait(0.5f);
            if (!OnTheStages()) {
                for (const char* button : BattleButtons) hands_.Tap(button);
            } else if (Hands::Sees("missions/bar/step/done") && Views::TopCode() == 0) {
                hands_.Tap("missions/bar");
            } else if (hands_.WaitUntil([] { return HandTarget() != nullptr; },
                                        Views::TopCode() == 0 ? 0.f : 1.5f)) {
                usedHand |= hands_.TapAndConfirm(HandTarget()->Path());
            } else if (hands_.Tap("SupplyOffer/sheet/cards/card0")) {
                continue;  // Only the player knows which piece of armor he wants.
            } else if (Views::TopCode() != 0) {
                hands_.ReturnToGame();
            } else if (Hands::Sees("missions/bar/step/go")) {
                hands_.Tap("missions/bar");
            }
        }
        EXPECT_EQ(usedHand, needsHand);
        hands_.ReturnToGame();
    }

    Hands hands_{out};
};

TEST_F(GuideTest, BarAndHandLeadANewPlayerThroughAllSteps) {
    options.headStart = {.goods = "Currency, GearStone, 100000", .edit = GiveStrongGear};
    EnterNew();
    const int errors = Log::ErrorCount();
    while (GetCurrentMission()->id <= LastVariedStep) {
        const int step = GetCurrentMission()->id;
        FollowStep(1800);
        ASSERT_EQ(GetCurrentMission()->id, step + 1) << out.str();
    }
    EXPECT_EQ(Log::ErrorCount(), errors);
}

TEST_F(GuideTest, AfterADefeatTheHandLeadsToUpgradesAndBackToTheNewestStage) {
    EnterAs({.stage = 108,
             .goods = "Currency, Gold, 3000; Currency, GearStone, 200",
             .edit = [](Player& player) { player.play.playRecordTotal->missionLv = ClearStage110; }});
    bool& repeats = DataHandler::PlayData->stageRepeat;
    const auto lose = [&repeats] {
        repeats = true;
        DataHandler::FailStage();
        Run(0.1);
        EXPECT_TRUE(HandTarget()) << "the hand appears at once";
        Run(1);
    };
    lose();
    std::vector<std::string> pressed;
    for (int touches = 0; touches < 200 && repeats; ++touches)
        if (hands_.WaitUntil([] { return HandTarget() != nullptr; }, 1.5f)) {
            pressed.push_back(HandTarget()->Name());
            hands_.Tap(HandTarget()->Path());
        } else {
            hands_.ReturnToGame();
        }
    EXPECT_FALSE(repeats);
    EXPECT_EQ(pressed.front(), "openEnhance");
    for (const char* button : {"buyButton", "openBag", "enhance", "boost0", "watch"})
        EXPECT_GT(std::ranges::count(pressed, button), 0) << button;
    EXPECT_EQ(pressed.back(), "repeatStage");

    // After a defeat, a tap on the bar also leads back to the newest stage.
    EXPECT_FALSE(Seen("missions/bar/step/go"));
    lose();
    EXPECT_TRUE(Seen("missions/bar/step/go"));
    Tap("missions/bar");
    EXPECT_FALSE(repeats);
}

TEST_F(GuideTest, NothingLeadsIntoADungeonThatIsFarTooHard) {
    EnterAs({.stage = 113, .edit = [](Player& player) {
                 player.play.playRecordTotal->missionLv = WinGoldVault;
                 player.play.playDgGold->lv = 20;
                 player.play.playDgGold->ticket = 2;
             }});
    Run(1.1);
    EXPECT_FALSE(Seen("missions/bar/step/go"));
    Tap("missions/bar");
    ASSERT_TRUE(Until([] { return Screens::IsOpen("BattleMenu"); }, 3));
    Run(1.5);
    EXPECT_FALSE(HandTarget()) << HandTarget()->Path();
    // The recommended button is yellow.
    EXPECT_EQ(Hands::SpriteName("BattleMenu/sheet/dungeon/detail/buttons/sweep"), "buttonYellow");
    EXPECT_EQ(Hands::SpriteName("BattleMenu/sheet/dungeon/detail/buttons/enter"), "buttonBlue");
}

// Health has fallen behind when its level is below 80 percent of the level of attack.
TEST_F(GuideTest, GoldGoesIntoAttackUntilHealthHasFallenBehind) {
    EnterAs({.goods = "Currency, Gold, 1000000"});
    constexpr int attackRow = 0, healthRow = 1;
    constexpr struct {
        int attack, health, row;
    } heroes[] = {{90, 100, attackRow}, {100, 90, attackRow}, {100, 70, healthRow}};
    for (const auto& [attack, health, row] : heroes) {
        DataHandler::charStats.goldStats.Find(1)->level = attack;
        DataHandler::charStats.goldStats.Find(2)->level = health;
        EXPECT_EQ(GrowthAdvice().TargetsFor(GuideView::GoldTraining).front().rowIndex, row)
            << attack << ", " << health;
    }
}

TEST_F(GuideTest, TheHandLeadsToSummonsForTicketsBeforeThoseForGems) {
    EnterAs({.stage = 112,
             .goods = "Currency, FreeGems, 2000; Currency, WeaponTicket, 10",
             .edit = [](Player& player) { player.play.playRecordTotal->missionLv = ClearStage113; }});
    Screens::Open("Summon", {.jump = eMoveType::GachaSkill});
    const auto pointsAt = [](const char* button) {
        return Until([=] { return HandTarget() && HandTarget()->Path().find(button) != std::string::npos; },
                     3);
    };
    ASSERT_TRUE(pointsAt("rail/tabWeapons"));
    Tap(HandTarget()->Path());
    EXPECT_TRUE(pointsAt("draws/paid/draw1"));
}

TEST_F(GuideTest, TheHandChoosesTheCheapestSummonThatSpendsTheGemsAStepWants) {
    EnterAs({});
    const int price = DataHandler::Const->gachaWeaponPrice;
    // These buttons summon 1, 10 and 30 weapons.
    for (const auto& [wanted, button] :
         {std::pair{price, "draw0"}, {price + 1, "draw1"}, {11 * price, "draw2"}})
        EXPECT_EQ(
            GuideTargetsFor({.condType = UseDia, .condValue = wanted}, GuideView::SummonWeapons).front().path,
            std::string("sheet/draws/paid/") + button);
}

TEST_F(GuideTest, TheHandEnhancesOnlyTheEquippedWeapon) {
    EnterAs({.stage = 112, .goods = "Weapon, 7, 1; Currency, GearStone, 500", .edit = [](Player& player) {
                 player.play.playRecordTotal->missionLv = ClearStage113;
             }});
    DataHandler::EquipWeapon(7);
    OpenScreen("Bag");
    const auto pointsAt = [](const char* button) {
        return Until([=] { return HandTarget() && HandTarget()->Path().ends_with(button); }, 3);
    };
    EXPECT_TRUE(pointsAt("buttons/enhance"));
    Tap("Bag/sheet/weapons/shelf/content/cell0");
    EXPECT_TRUE(pointsAt("shelf/content/cell6")) << "the hand leads back to the equipped weapon";
    Tap(HandTarget()->Path());
    EXPECT_TRUE(pointsAt("buttons/enhance"));
}

TEST_F(GuideTest, TheHandKeepsARareAbilityBeforeItRollsTheEmptySlot) {
    constexpr int rarity = 6;
    EnterAs({.stage = 140, .goods = "Currency, Dice, 100", .edit = [](Player& player) {
                 player.play.playRecordTotal->missionLv = ClearStage144;
                 // Two trials are won, so two slots are unlocked.
                 player.play.playAwaken->awaken = 2;
                 player.play.playDgAwaken->lv = 3;
             }});
    const int ability = DataHandler::GetExtraAbilityByType(rarity, eEffectType::AtkBuff)->id;
    DataHandler::awakening.state->extras[0][0] = ability;
    client.Server().EditPlayers([=](Player& player) { player.play.playAwaken->extras[0][0] = ability; });
    OpenScreen("Growth");
    // A tap on the ability in cell0 keeps it, so that the roll doesn't change it.
    for (const char* button : {"abilities/content/cell0", "rerollButton"}) {
        ASSERT_TRUE(Until([=] { return HandTarget() && HandTarget()->Path().ends_with(button); }, 3))
            << button;
        Tap(HandTarget()->Path());
    }
    Run(1);
    EXPECT_FALSE(DataHandler::CanFillAwakenSlot());
    EXPECT_EQ(DataHandler::awakening.state->extras[0][0], ability);
}

// The id of a pet tells which stat it raises: attack (1, 5 …), health (2, 6 …), critical damage (3, 7 …) or
// damage to monsters (4, 8 …). Of two pets for the same stat, the higher id is rarer and raises it more.
TEST_F(GuideTest, TheHandNeverReplacesAPetByOneThatGivesLessPower) {
    EnterAs({.stage = 140,
             .edit = [](Player& player) { player.play.playRecordTotal->missionLv = ClearStage144; }});
    const auto addPet = [](int pet, int level) {
        nIdLvInfo info(pet, true, 0);
        info.lv = level;
        DataHandler::SetPet(pet, info);
    };
    const auto equip = [](std::array<int, 3> pets) {
        for (int slot = 0; slot < 3; ++slot)
            DataHandler::EditPetPreset(DataHandler::PlayData->usePetPreset, slot, pets[size_t(slot)]);
    };
    for (const int pet : {9, 10, 13}) addPet(pet, 10);
    addPet(27, 60);
    addPet(28, 60);
    equip({9, 10, 13});
    EXPECT_EQ(TeamAdvice::FindBestReplacement(GoodsType::Pet).id, 0) << "the two rarest add no power";
    equip({9, -1, 13});
    EXPECT_EQ(TeamAdvice::FindBestReplacement(GoodsType::Pet).id, 10);
    equip({9, 10, 28});
    EXPECT_EQ(TeamAdvice::FindBestReplacement(GoodsType::Pet).slot, 2);

    addPet(17, 1);
    addPet(1, 400);
    OpenScreen("Pets");
    const BigInt power = StatTotals::Instance.BattlePower();
    // Pet 1 replaces pet 28, and then pet 17 replaces pet 9. The list must scroll down to cell16.
    for (const char* button : {"shelf/content/cell0", "slots/slot2", "shelf/content/cell16", "slots/slot0"}) {
        ASSERT_TRUE(Until([=] { return HandTarget() && HandTarget()->Path().ends_with(button); }, 3))
            << button << ", not " << (HandTarget() ? HandTarget()->Path() : "");
        Tap(HandTarget()->Path());
    }
    EXPECT_GT(StatTotals::Instance.BattlePower(), power);
}

TEST_F(GuideTest, ShortcutsOpenTheirTabAndALockedJumpSaysWhy) {
    EnterAs({.stage = 113});
    OpenScreen("Bag");
    Tap("Bag/rail/tabItems");
    Do("back");
    Screens::Open("Defeat");
    Tap("Defeat/window/bg/defeatShortcuts/weapons");
    EXPECT_EQ(Views::TopCode(), GuideView::Weapons);
    Views::CloseAll();

    OpenScreen("Holdings");
    Router::JumpOrExplain(eMoveType::DgPet);
    Run(0.3);
    EXPECT_EQ(Views::TopCode(), 0);
    EXPECT_EQ(Says("toastTop/message"), "Unlocks after stage 1-37.");
}

// The arcade is closed from Sunday afternoon until Monday, but its screen can be opened.
TEST_F(GuideTest, TheArcadesStepCanBeDoneWhileItIsClosed) {
    Clock::Advance(6 * 86400 + 7 * 3600.);  // From Monday at 9:00 to Sunday at 16:00.
    EnterAs(
        {.stage = 214, .edit = [](Player& player) { player.play.playRecordTotal->missionLv = VisitArcade; }});
    ASSERT_EQ(GetCurrentMission()->moveType, eMoveType::Arcade);
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/go"));
    Tap("missions/bar");
    ASSERT_TRUE(Until([] { return Screens::IsOpen("Arcade"); }, 5));
    Do("back");
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/done"));
}

TEST_F(GuideTest, EachStepsTextFitsTheBarInEachLanguage) {
    EnterAs({});
    Run(0.5);
    for (const eLanguage language :
         {eLanguage::Korean, eLanguage::Japanese, eLanguage::ChineseTraditional, eLanguage::English}) {
        Language::Apply(language);
        // One of the later steps stands for all of them. After it, the bar says that all is done.
        for (int step = 1; step <= LastVariedStep + 2; step++) {
            DataHandler::PlayerTotalRecord->missionLv = step <= LastVariedStep + 1 ? step : AllDone;
            Run(1.05);
            for (const char* part : {"step/goal", "step/done", "step/progress/label", "step/go/label",
                                     "allDone/title", "allDone/description"})
                for (const Object* found : World::FindAll(std::string("missions/bar/") + part)) {
                    auto* label = found->Get<Label>();
                    if (!CanBeSeen(found)) continue;
                    EXPECT_FALSE(label->IsOverflowing()) << label->Text();
                    EXPECT_GE(label->FontSize(), ViewCheck::SmallestText) << label->Text();
                }
        }
    }
}

TEST_F(GuideTest, TheBarCanBeFoldedAndIsHiddenInADungeon) {
    EnterAs({.stage = 113, .edit = [](Player& player) {
                 GiveStrongGear(player);
                 player.play.playRecordTotal->missionLv = WinGoldVault;
             }});
    Tap("missions/fold");
    EXPECT_FALSE(Seen("missions/bar/step"));
    EXPECT_TRUE(Seen("missions/bar/reward"));
    Tap("missions/bar");
    ASSERT_TRUE(Until([] { return HandTarget() != nullptr; }, 3));
    Tap(HandTarget()->Path());
    Run(0.5);
    ASSERT_TRUE(Screens::IsOpen("BattlePresets") && HandTarget());
    Tap(HandTarget()->Path());
    ASSERT_TRUE(Until([] { return !OnTheStages(); }, 10));
    Run(2);
    EXPECT_FALSE(Seen("missions") || HandTarget());
}

TEST_F(GuideTest, TheHandCoversNoText) {
    EnterAs({.stage = 220,
             .goods = "Currency, Gold, 3000000000; Currency, GearStone, 5000; Currency, SkillStone, 5000;"
                      "Currency, Dice, 500; ActiveSkill, 1, 1; ActiveSkill, 2, 1; ActiveSkill, 3, 1",
             .edit = [](Player& player) {
                 player.play.playRecordTotal->missionLv = ClearStage228;
                 player.play.playAwaken->awaken = 3;
                 player.play.playDgAwaken->lv = 4;
             }});
    DataHandler::charStats.goldStats.Find(1)->level = 1'234'567;  // Makes the texts of its row long.
    for (const ScreenId screen :
         {ScreenId("Enhance"), ScreenId("Bag"), ScreenId("Skills"), ScreenId("Growth")}) {
        OpenScreen(screen);
        for (int touch = 0; touch < 3; ++touch) {
            const bool points = Until([] { return HandTarget() != nullptr; }, 3);
            ASSERT_TRUE(points || touch > 0) << screen.Row().name;
            if (!points) break;
            const std::string target = HandTarget()->Path();
            Run(0.1);
            const Vec2 hand = ScreenPosition(World::Find("guide/pointer/hand"));
            for (Label* label : World::Find(screen.Row().name)->GetAll<Label>(false)) {
                const Rect text = OverlapCheck::TextArea(*label);
                constexpr float near = 25;  // Less than half of the hand's width: its edge may touch a text.
                const Rect around{text.x - near, text.y - near, text.width + 2 * near,
                                  text.height + 2 * near};
                EXPECT_FALSE(!label->Text().empty() && CanBeSeen(label->object) && around.Contains(hand))
                    << target << ": " << label->Text();
            }
            Tap(target);
            Run(1);
        }
        ASSERT_TRUE(hands_.ReturnToGame());
    }
}

// The guide uses only the last kind of step in this test's table today.
TEST_F(GuideTest, TheHandFindsTheButtonForFurtherKindsOfSteps) {
    EnterAs({.rich = true, .edit = [](Player& player) { player.play.playDgAwaken->lv = 3; }});
    // Otherwise the hand would equip this weapon before it enhances one.
    DataHandler::EquipWeapon(DataHandler::GetBestWeapon());
    using enum eMoveType;
    constexpr struct {
        eCondition kind;
        int goal;
        eMoveType jump;
        const char* button;
    } steps[] = {
        {EnhancePointAtk, 9999, EnhancePoint, "points/lines/content/cell0/buyButton"},
        {EnhancePointHp, 9999, EnhancePoint, "points/lines/content/cell1/buyButton"},
        {ChangeAbility, 9999, Awaken, "reroll/pane/buttons/rerollButton"},
        {SkillLvActive, 9999, SkillActive, "detail/buttons/enhance"},
        {SkillLvPassive, 9999, SkillPassive, "detail/buttons/enhance"},
        {EquipLvWeapon, 9999, BagWeapon, "detail/buttons/enhance"},
        {DecompArmorCount, 9999, Armor, "wardrobe/foot/dismantleAll"},
        {GachaWeaponNew, 1, eMoveType::GachaWeapon, "draws/paid/draw0"},
        {GachaSkillNew, 2, eMoveType::GachaSkill, "draws/paid/draw1"},
        {GachaPetNew, 11, eMoveType::GachaPet, "draws/paid/draw2"},
        // The guide never suggests draw3, which summons 300 at once.
        {GachaTreasureNew, 300, eMoveType::GachaTreasure, "draws/paid/draw2"},
        {SupplyUseNew, 9999, Stage, "openSupplyOffer"},
        {AutoBattle, 1, Stage, "skillBar/automatic"},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.button);
        DataHandler::PlayerTotalRecord->missionLv = 1;
        DataHandler::PlayerTotalRecord->missionProgress = 0;
        DataHandler::LoadQuestMission(
            {{.id = 1, .condType = step.kind, .condValue = step.goal, .moveType = step.jump}});
        Views::CloseAll();
        Run(1.1);
        Tap("missions/bar");
        EXPECT_TRUE(Until([&] { return HandTarget() && HandTarget()->Path().ends_with(step.button); }, 3))
            << (HandTarget() ? HandTarget()->Path() : "nothing");
    }
}

TEST_F(GuideTest, AfterTheLastStepTheBarSaysThatAllIsDone) {
    EnterAs({.edit = [](Player& player) { player.play.playRecordTotal->missionLv = AllDone; }});
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/allDoneFolded")) << "the bar folds by itself";
    EXPECT_FALSE(Seen("missions/bar/allDone"));
    Tap("missions/fold");
    EXPECT_TRUE(Seen("missions/bar/allDone"));
    EXPECT_FALSE(Seen("missions/bar/step") || Seen("missions/bar/reward") || HandTarget());
    Tap("missions/bar");
    EXPECT_EQ(Views::TopCode(), 0);
}

TEST_F(GuideTest, AStepThatWasSavedAsDoneIsCheckedAgainIfTheServerChecksItToo) {
    EnterAs({.stage = 110, .edit = [](Player& player) {
                 player.play.playRecordTotal->missionLv = ClearStage128;
                 // The same number as in the mission's field `step`, which means that its goal was met.
                 player.play.playRecordTotal->missionProgress = 24;
             }});
    ASSERT_EQ(GetCurrentMission()->condValue, 128);
    Run(1.1);
    EXPECT_FALSE(Seen("missions/bar/step/done"));
    DataHandler::PlayData->clearStage = 128;
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/done"));
}

// Only the client can check some steps, and these stay done: an expedition, for example, may have returned
// before its step is claimed.
TEST_F(GuideTest, AStepThatWasDoneCanBeClaimedAlthoughItsConditionNoLongerHolds) {
    EnterAs({.edit = [](Player& player) { player.play.playRecordTotal->missionLv = StartExpedition; }});
    DataHandler::pets.expeditions[0].isSearching = true;
    DataHandler::AddRecord(OpenWeapon, 1);
    Run(1.1);
    DataHandler::pets.expeditions[0].isSearching = false;
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/done"));
    ComeBack();
    Run(1.1);
    Tap("missions/bar");
    script.Do("tap missions/bar");  // A second tap hits the cover, the popup or the next step.
    ASSERT_TRUE(Until([] { return GetCurrentMission()->id > StartExpedition; }, 10));
    Run(2);
    EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"), "10") << "the reward comes once";
    EXPECT_EQ(GetCurrentMission()->id, StartExpedition + 1);
    EXPECT_FALSE(DataHandler::PlayerTotalRecord->missionRecord.OpenWeapon) << "each step counts anew";
}

// In five minutes the game only saves, and asks for maintenance and chat messages.
TEST_F(GuideTest, BarHandAndRedDotsSendNoRequests) {
    EnterAs({.rich = true});
    Run(5);
    static std::set<std::string> requests;
    requests.clear();
    Log::SetMinLevel(LogLevel::Debug);
    Log::SetSink([](LogLevel, std::string_view line) {
        if (const size_t path = line.find("/api/"); path != line.npos)
            requests.emplace(line.substr(path + 5));
    });
    Run(310);
    Log::SetMinLevel(LogLevel::Error);
    Log::SetSink(nullptr);
    EXPECT_TRUE(Seen("openEvents/badge") && Seen("missions/bar"));
    std::erase_if(requests, [](const std::string& path) { return path.starts_with("chat"); });
    EXPECT_EQ(requests, (std::set<std::string>{"game/info", "user/save"}));
}

}  // namespace
