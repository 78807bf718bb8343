/*
 * Puts shared widgets one by one on a bare sheet, fills them with made-up records, then reads
 * their texts, taps them and compares what their callbacks logged. The fixture enters a new game
 * with a known stage and number of gems, and the expected texts and refusals depend on both. Add
 * places a widget under a name, and the tests use that name in the paths they look up and tap.
 * Where a test passes a show function to ExpectViewFits, that function has to be repeatable, so it
 * removes or refills what it made before.
 */
#include "core/time_utils.h"
#include "data/records/attendance.h"
#include "data/records/currency.h"
#include "data/records/quests.h"
#include "data/records/shop.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "store/families/stages.h"
#include "tests/app/player_fixture.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/day_board.h"
#include "ui/plan/offer_card.h"
#include "ui/plan/player_row.h"
#include "ui/plan/quest_row.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/tier_badge.h"
#include "ui/screens/screens.h"

namespace {

const nReward SomeGems{GoodsType::Currency, Currency::FreeGems, 200};
const nReward Stones{GoodsType::Currency, Currency::GearStone, 5000};
// Large enough that the count has to be shortened: the quest test expects 3'000'000 to read
// "3.0B".
const nReward ManyStones{GoodsType::Currency, Currency::GearStone, 3'000'000};
const nReward Tickets{GoodsType::Currency, Currency::WeaponTicket, 30};

// Widgets that screens share, such as quest rows and offers, on an otherwise empty sheet.
class PlanWidgetsTest : public PlayerFixture {
protected:
    void SetUp() override {
        PlayerFixture::SetUp();
        // Other tests rely on these numbers. Stage 210 lies beyond the quest's goal of 105 but
        // before the offer's 504, and 1000 gems pay for a pack at 800 but not for an outfit at
        // 5000 or a button at 5000.
        options.headStart = {.stage = 210, .goods = "Currency, FreeGems, 1000"};
        EnterNew();
        ASSERT_TRUE(Screens::Open("Holdings"));
        sheet = Screens::Find("Holdings")->object->Child("sheet");
        // The screen's own contents are hidden, not destroyed, so only widgets added later are
        // seen on the sheet.
        for (int n = 0; n < sheet->ChildCount(); ++n) sheet->Child(n)->SetActive(false);
        Run(0.3);
    }
    // Adds a widget to the sheet. `at` is its distance from the upper left corner. A widget that stretches
    // with the sheet ignores it.
    template <class Part>
    Part& Add(const char* name, const char* templateName, Vec2 at) const {
        // The template must have a Part on its root object, as the last line dereferences what Get
        // returns.
        Object* widget = ScreenFile::MakeFromTemplate(templateName, sheet);
        widget->Rename(name);
        Placement placement = widget->GetPlacement();
        if (placement.anchorMin == placement.anchorMax) {
            // Anchors and pivot all move to the upper left corner. Since y grows upward, the
            // distance down is negated: {0, 112} becomes the position {0, -112}, which puts the
            // widget's top edge 112 below the sheet's.
            placement.anchorMin = placement.anchorMax = placement.pivot = {0, 1};
            placement.position = {at.x, -at.y};
            widget->SetPlacement(placement);
        }
        return *widget->Get<Part>();
    }

    // Set by SetUp, so it is valid only after the screen "Holdings" has opened.
    Object* sheet = nullptr;
};

// Two goals, one missed and one reached, are shown as wide and narrow rows. Each claim button that
// works adds its row's name to the log, so the log shows which taps counted and in which order.
TEST_F(PlanWidgetsTest, AQuestTellsHowFarItIsAndOnlyAReadyOneCanBeClaimed) {
    // The player has cleared stage 1-5, but hasn't defeated 300 monsters yet.
    const nAchievement kills{eContentType::DailyQuest, eCondition::MonsterCnt, 300, 2};
    const nAchievement stageGoal{eContentType::EventQuest, eCondition::StageClear, 105, 1};
    std::string log;
    const auto show = [&] {
        const struct {
            const char *name, *kind;
            Vec2 at;
            QuestRow::Quest quest;
        } rows[] = {
            {"total", "TotalQuestRow", {0, 0}, QuestRow::Quest::Of(kills, {SomeGems}, false)},
            {"done", "QuestRow", {0, 112}, QuestRow::Quest::Of(stageGoal, {Stones}, true)},
            {"ready", "QuestRow", {0, 212}, QuestRow::Quest::Of(stageGoal, {ManyStones}, false)},
            {"narrowDone", "NarrowQuestRow", {0, 312}, QuestRow::Quest::Of(stageGoal, {Stones}, true)},
            {"narrowReady", "NarrowQuestRow", {0, 404}, QuestRow::Quest::Of(stageGoal, {Stones}, false)},
            {"narrow", "NarrowQuestRow", {0, 496}, QuestRow::Quest::Of(kills, {SomeGems}, false)},
        };
        for (const auto& row : rows) {
            // Without this, a second call would leave two children of the same name, and paths
            // such as "ready/claim" would be ambiguous. On the first call there is no such child
            // yet.
            if (Object* old = sheet->Child(row.name)) old->Destroy();
            auto& widget = Add<QuestRow>(row.name, row.kind, row.at);
            // The name is copied into the callback, because the tap comes after show has returned
            // and its table is gone. The log is captured by reference and outlives the taps.
            widget.onClaim = [&log, name = row.name] { log += std::string(name) + " "; };
            widget.Show(row.quest);
        }
    };
    show();
    Run(0.1);
    EXPECT_EQ(Says("total/claim/label"), "Not yet");
    EXPECT_EQ(Says("done/done"), "Done");
    // A claimed quest has no button at all, whereas the unfinished "total" row keeps one that
    // reads "Not yet".
    EXPECT_FALSE(Seen("done/claim"));
    EXPECT_TRUE(Seen("ready/claim/badge"));
    EXPECT_EQ(Says("ready/tile/countText"), "3.0B") << "millions (B), as seven digits would stick out";
    // A narrow row shows either its bar or its button: the ready one has lost the bar, the
    // unfinished one the button.
    EXPECT_FALSE(Seen("narrowReady/bar") || Seen("narrow/claim"));
    Tap("ready/claim");
    Tap("narrowReady/claim");
    // This button can be tapped although the quest isn't finished. It must raise a toast and leave
    // the log alone, which is why "total" is absent from the expected text below.
    Tap("total/claim");
    EXPECT_EQ(log, "ready narrowReady ");
    EXPECT_FALSE(Toast().empty());  // The message tells what is missing.
    ExpectViewFits("quest_rows", show);
}

// Six offers differ in price, limit or stage. Each card logs its number when it agrees to a
// purchase, so a card that refuses leaves a gap in the log.
TEST_F(PlanWidgetsTest, AnOfferSaysWhyItCantBeBought) {
    // The price of 800 is within the 1000 gems of the head start, and none of the 2 purchases is
    // used up, hence "2 / 2" on the card.
    dShop pack{.id = 1,
               .refreshType = eRefreshType::Monthly,
               .limitCnt = 2,
               .buyingType = GoodsType::Currency,
               .buyingId = Currency::Gems,
               .buyingCnt = 800,
               .rewards = {Stones, Tickets, SomeGems}};
    // It has no price, and its card offers the button "watch" in place of "buy".
    dShop advertisement{.id = 2,
                        .refreshType = eRefreshType::Daily,
                        .limitCnt = 3,
                        .buyingType = GoodsType::Ads,
                        .rewards = {SomeGems}};
    dShop outfit{.id = 3,
                 .shopType = eShopType::CostumeCloth,
                 .buyingType = GoodsType::Currency,
                 .buyingId = Currency::Gems,
                 .buyingCnt = 5000,
                 .mileage = 50,
                 .rewards = {{GoodsType::Outfit, 5, 1}}};
    // The copies are taken before the changes below, so each differs from the pack only in the
    // fields set here.
    dShop locked = pack, soldOut = pack, cashPack = pack;
    // 504 is stage 5-4, as the label expected below says, and the player starts at 210.
    locked.openStage = 504;
    locked.limitCnt = 0;  // The missing stage is shown even if the offer is sold out.
    // Two purchases reach the limit of 2 copied from the pack.
    soldOut.buyCnt = 2;
    cashPack.buyingType = GoodsType::Cash;
    std::string log;
    const auto show = [&] {
        int n = 0;
        // The order in this list gives the cards their numbers: the pack is card0, the locked
        // offer card3 and the cash pack card5.
        for (const dShop& row : {pack, advertisement, outfit, locked, soldOut, cashPack}) {
            const std::string name = "card" + std::to_string(n);
            if (Object* old = sheet->Child(name)) old->Destroy();
            // Three cards make a row. Card 4 is in column 4 % 3 = 1 and row 4 / 3 = 1, so it lies
            // at {332, 306}.
            auto& card =
                Add<OfferCard>(name.c_str(), "OfferCard", {332.f * float(n % 3), 306.f * float(n / 3)});
            // The number is copied, as n has moved on to 6 by the time a card is tapped.
            card.onBuy = [&log, n] { log += std::to_string(n) + " "; };
            Offer offer = Offer::Of(row);
            // An offer with several rewards gets a chest as its picture. The advertisement and the
            // outfit have one reward each and keep what Offer::Of chose.
            if (row.rewards.size() > 1) offer.picture = Pictures::FindSprite("large/chest");
            card.Show(offer);
            ++n;
        }
    };
    show();
    Run(0.1);
    EXPECT_EQ(Says("card0/left"), "2 / 2");
    EXPECT_TRUE(Seen("card1/watch"));
    EXPECT_EQ(Says("card3/overlay/plate/label"), "Clear stage 5-4");
    EXPECT_EQ(Says("card4/overlay/plate/label"), "Sold out");
    for (const char* button : {"card0/buy", "card1/watch", "card2/buy", "card5/buy"}) Tap(button);
    EXPECT_FALSE(Seen("card4/buy"));
    EXPECT_EQ(log, "0 1 ");  // The player hasn't 5,000 gems, and real money isn't accepted.
    ExpectViewFits("offer_cards", show);
}

TEST_F(PlanWidgetsTest, OnlyOneDayOfAGiftBoardCanBeClaimed) {
    auto& board = Add<DayBoard>("board", "DayBoard", {});
    std::vector<AttendReward> days;
    // Days count from 1, and gems and stones alternate. The shorter boards below use the first 7
    // or 10 of these.
    for (int day = 1; day <= 14; ++day) days.push_back({day, {day % 2 ? SomeGems : Stones}});
    int claimed = 0;
    board.onClaim = [&](int day) { claimed = day; };
    // Each length needs two rows: 7 days in 4 columns, 10 in 5 and 14 in 7.
    for (const auto& [length, columns] : {std::pair{7, 4}, {10, 5}, {14, 7}}) {
        const std::vector<AttendReward> shownDays(days.begin(), days.begin() + length);
        board.object->Get<LayoutGroup>()->columns = columns;
        // Four gifts are claimed, and the fifth can be.
        const auto show = [&] { board.Show(shownDays, 4, true); };
        show();
        Run(0.1);
        // The board must show exactly as many days as it was given, so the last one is seen and
        // the next one isn't.
        EXPECT_TRUE(Seen("day" + std::to_string(length)));
        EXPECT_FALSE(Seen("day" + std::to_string(length + 1)));
        Tap("board/day5");
        // Resetting the number to 0 makes the next round prove its own tap, as a 5 left over would
        // pass unnoticed. It also gives the last check below its starting value.
        EXPECT_EQ(std::exchange(claimed, 0), 5);
        ExpectViewFits("day_board_" + std::to_string(length), show);
    }
    board.Show(days, 5, false);  // The sixth gift can't be claimed yet.
    Run(0.1);
    Tap("board/day6");
    EXPECT_EQ(claimed, 0);
}

TEST_F(PlanWidgetsTest, ARankingWithOrWithoutAPodiumTellsWhichPlayerWasTapped) {
    std::vector<RankEntry> ranks;
    // Points fall from 2495 to 2000. Five ranks share a tier: ranks 1 to 5 get 1 + 19 = 20, and
    // ranks 96 to 100 get 1 + 0 = 1.
    for (int n = 1; n <= 100; ++n)
        ranks.push_back({.rank = n,
                         .player = PlayerSummary::Of(
                             "code" + std::to_string(n), "Marmalade " + std::to_string(n), 1 + n % 9, 300 - n,
                             n == 5 ? eAuthentication::Owner : eAuthentication::Normal),
                         .points = std::to_string(2500 - 5 * n) + " RP",
                         .tier = 1 + (100 - n) / 5,
                         .outfit = n,
                         .weapon = n});
    // Indexes start at 0, so this is the player of rank 52.
    RankEntry playersEntry = ranks[51];
    std::string tapped;
    for (const bool podium : {true, false}) {
        auto& list =
            Add<RankingList>(podium ? "best" : "plain", podium ? "PodiumRanking" : "RankingList", {});
        list.onTap = [&](const RankEntry& entry) { tapped += std::to_string(entry.rank) + " "; };
        list.Show(ranks, playersEntry, true);
        Run(0.2);
        // Cell 0 of the list with a podium shows the first three players, as place0 to place2.
        Tap(podium ? "best/list/content/cell0/place1" : "plain/list/content/cell1");
        // Both taps hit rank 4. Below a podium, cell 1 comes right after the first three players,
        // while in the plain list cell 3 is the fourth.
        Tap(podium ? "best/list/content/cell1" : "plain/list/content/cell3");
        Tap(podium ? "best/own" : "plain/own");
        ExpectViewFits(podium ? "ranking_podium" : "ranking");
        // Both lists are added to the same sheet, so the first one is hidden before the second is
        // shown and tapped.
        list.object->SetActive(false);
    }
    EXPECT_EQ(tapped, "2 4 52 2 4 52 ");
}

TEST_F(PlanWidgetsTest, ACountdownEndsOnceAndIsHiddenIfThereIsNoEnd) {
    auto& countdown = Add<Countdown>("countdown", "Countdown", {20, 20});
    int ended = 0;
    countdown.onEnd = [&] { ++ended; };
    countdown.Show(TimeUtils::Now().AddSeconds(90));
    Run(0.1);
    EXPECT_EQ(Says("countdown/time"), "00:01:30");
    // 88.1 of the 90 seconds have passed by now, so the end is still 1.9 seconds away.
    Run(88);
    EXPECT_EQ(ended, 0);
    // This runs about 8 seconds past the end. The count must stay at 1, although the widget goes
    // on running.
    Run(10);
    EXPECT_EQ(ended, 1);
    countdown.Show(DateTime(2099, 1, 1));  // This year stands for "never".
    EXPECT_FALSE(Seen("countdown"));
    // A countdown that has hidden itself must appear again once it gets a real end.
    countdown.Show(TimeUtils::Now().AddDays(2));
    EXPECT_TRUE(Seen("countdown"));
}

TEST_F(PlanWidgetsTest, AClaimableRewardIsClaimedByATap) {
    auto& tile = Add<GoodsItem>("reward", "GoodsItem", {40, 40});
    bool claimed = false;
    tile.SetData(SomeGems);
    // The callback changes the very tile that is handling the tap, as it fills it again and marks
    // it as claimed. The tile has to cope with that.
    tile.SetClaimable([&] {
        claimed = true;
        tile.SetData(SomeGems);
        tile.SetClaimed();
    });
    Run(0.1);
    EXPECT_TRUE(Seen("reward/WaitingReward/badge"));
    Tap("reward");
    EXPECT_TRUE(claimed);
    EXPECT_TRUE(Seen("reward/TakenReward"));
    EXPECT_FALSE(Seen("reward/WaitingReward"));
    Run(1);
    EXPECT_FALSE(Heard("BtnPress")) << "the sound of the first tap has ended";
    Tap("reward");  // Once claimed, the tile explains its goods, as others do.
    EXPECT_TRUE(Seen("goodsInfoPopup"));
    EXPECT_TRUE(Heard("BtnPress"));
}

TEST_F(PlanWidgetsTest, ACostButtonTellsWhatIsMissing) {
    Add<CostButton>("tooExpensive", "CostButton", {40, 40})
        .SetPrice({GoodsType::Currency, Currency::FreeGems, 5000});
    EXPECT_EQ(World::Find("tooExpensive/price/label")->Get<Label>()->color, TextColors::Worse);
    Run(1);
    // Silence is required first, so that the sound heard after the tap can only come from that
    // tap.
    ASSERT_FALSE(Heard("BtnPress"));
    Tap("tooExpensive");
    EXPECT_EQ(Toast(), "Not enough: Gems");
    EXPECT_TRUE(Heard("BtnPress"));
}

}  // namespace
