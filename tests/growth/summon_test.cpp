/*
 * Buys draws on the summon screen and checks that tickets, gems, counters and cards agree. A
 * typical test enters with chosen amounts, presses a button for draws, waits until the cards have
 * appeared and reads the client's records, some of them again after a new entry. DrawCounter goes
 * another way for the odds: it asks the server itself and sums up thousands of results. The result
 * has a view of its own above the tabs, so it is closed before another tab is chosen.
 */
#include <cmath>
#include <map>

#include "data/records/api.h"
#include "data/records/common_records.h"
#include "data/records/currency.h"
#include "engine/input/input.h"
#include "growth/summon/summon_kind.h"
#include "growth/summon/summon_result_panel.h"
#include "growth/summon/summoned_item.h"
#include "server/goods.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/summons.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "tests/app/player_fixture.h"
#include "ui/goods/goods_look.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

// Draws directly from the server, without the screen, and counts the results.
struct DrawCounter : RoutineHost {
    // Sends the requests one after another, since each co_await holds the loop until its answer
    // has come. A failed request ends the loop early, so a caller must compare the total with 300
    // times the number of requests before it uses the counts.
    Routine Draw(const SummonKind* kind, int requests) {
        while (requests-- > 0) {
            Request request;
            const auto answer = co_await request.Send(kind->draw.WithNumber(300), nGachaType{});
            if (!answer) co_return;
            EXPECT_LE(answer->result.size(), SummonedItem::MaxCards);
            for (const nGoods& goods : answer->result) {
                const GoodsRank rank = GoodsRank::Of(goods.propertyType, goods.propertyId);
                const int count = goods.propertyCount.ToInt();
                total += count;
                byRarity[rank.rarity] += count;
                byGrade[rank.grade] += count;
                byId[goods.propertyId] += count;
            }
        }
    }
    int total = 0;
    std::map<int, int> byRarity, byGrade, byId;
};

// Codes of views. The result has another one while "keepOn" is switched on.
constexpr int WeaponsView = 20100, ResultView = 20102, RepeatView = 20103, PetsView = 20300;

// The buttons paid/draw0 to paid/draw3 make 1, 10, 30 and 300 draws.
class SummonTest : public PlayerFixture {
protected:
    void OpenWith(int tickets, int gems, std::function<void(Player&)> edit = {}) {
        EnterAs({.edit = [=](Player& player) {
            cGoodsData& goods = *player.play.playCurrency;
            goods.gachaWeapon = tickets;
            goods.diaFree = gems;
            if (edit) edit(player);
        }});
        OpenScreen("Summon");
    }
    static void WaitForAllCards() {
        ASSERT_TRUE(Until([] { return Seen("result/controls"); }, 30));
        Run(0.4);
    }
    static int Code() { return Screens::Find("Summon")->TopViewCode(); }
    // Counts the cards on which this part is visible. Each card has a picture.
    static int CardsWith(const std::string& part) {
        int count = 0;
        for (size_t n = 0; n < SummonedItem::MaxCards; n++)
            count += Seen("cards/card" + std::to_string(n) + "/" + part);
        return count;
    }
    static int Cards() { return CardsWith("icon"); }
    static int WeaponCopies() {
        int copies = 0;
        // Stops at the first id without a weapon, so the ids must have no gaps. Both fields are
        // summed so that a draw adds one whether the weapon is new or another copy.
        for (int id = 1; const dGear* weapon = GetWeapon(id); id++) copies += weapon->have + weapon->count;
        return copies;
    }
    // Expects a count within four standard deviations of what the odds make likely.
    static void ExpectOdds(double odds, int found, int total) {
        // At odds of 1% and 10,200 draws, 102 are expected. The deviation is the root of 10,200 *
        // 0.01 * 0.99, about 10, so counts from 62 to 142 pass. Odds of 0 allow no deviation at
        // all.
        EXPECT_NEAR(found, odds * total, 4 * std::sqrt(total * odds * (1 - odds)));
    }
    // std::stod stops at the percent sign, so "2.5%" becomes 0.025.
    static double ShownOdds(const std::string& label) { return std::stod(Says(label)) / 100; }
};

TEST_F(SummonTest, ThePriceIsInTicketsOnceTheShopThatCoveredTheScreenHasBroughtSome) {
    OpenWith(0, 5000);
    const std::string price = "Summon/sheet/draws/paid/draw1/price/label";
    EXPECT_NE(Says(price), "10");
    Screens::Open("Shop");
    Run(0.3);
    // The tickets arrive while the shop covers the screen, so the price has to be worked out again
    // when the shop closes.
    AddCurrency(Currency::WeaponTicket, 10);
    Back();
    EXPECT_EQ(Says(price), "10");
}

TEST_F(SummonTest, ThousandsOfDrawsOfEachKindFollowTheOddsOnTheScreen) {
    EnterAs({.stage = 350, .goods = "Currency, FreeGems, 5000000", .edit = [](Player& player) {
                 cPlayData& user = *player.play.playUser;
                 user.gachaWeaponLv = user.gachaSkillLv = user.gachaPetLv = 10;
                 user.gachaWeaponExp = user.gachaSkillExp = user.gachaPetExp = 9000;
             }});
    OpenScreen("Summon");
    for (int tab = 0; const std::string name : {"tabWeapons", "tabSkills", "tabPets", "tabTreasures"}) {
        SCOPED_TRACE(name);
        // The counter moves with the names, so their order must be that of SummonKind::At.
        const SummonKind& kind = SummonKind::At(tab++);
        Press("Summon/rail/" + name);
        ExpectViewFits("summon_" + name);
        DrawCounter counter;
        // 34 requests of 300 draws make 10,200. The wait also ends when a request fails, which is
        // why the total is checked before the odds.
        const Routine drawing = counter.Draw(&kind, 34);
        ASSERT_TRUE(Until([&] { return !drawing.IsRunning(); }));
        ASSERT_EQ(counter.total, 10'200);
        for (int rarity = 1; kind.Rules().HasLevels() && rarity <= Rarities::Highest; rarity++)
            ExpectOdds(ShownOdds("rarity" + std::to_string(rarity) + "/oddsText"), counter.byRarity[rarity],
                       counter.total);
        for (int grade = 1; kind.type == eGachaType::Weapon && grade <= Rarities::HighestGrade; grade++)
            ExpectOdds(ShownOdds("grade" + std::to_string(grade) + "/label"), counter.byGrade[grade],
                       counter.total);
        // None of the treasures is at its highest level, so all are equally likely.
        for (int id = 1; kind.type == eGachaType::Treasure && GetTreasure(id); id++)
            ExpectOdds(1. / double(GetTreasures().Size()), counter.byId[id], counter.total);
    }
}

TEST_F(SummonTest, PaysWithTicketsWhereThereAreEnoughAndKeepsWhatALostAnswerBrought) {
    OpenWith(9, 250);
    const int price = Const->gachaWeaponPrice, before = WeaponCopies();
    EXPECT_EQ(Says("paid/draw0/price/label"), "1");
    // Nine tickets don't cover ten draws, so the price is in gems for all ten, and the tickets
    // stay untouched.
    EXPECT_EQ(Says("paid/draw1/price/label"), std::to_string(10 * price));
    Press("paid/draw2");
    EXPECT_EQ(Toast(), "Not enough: Gems");

    RefuseOnce("gacha/weapon/1");
    Press("paid/draw0");
    Views::Back();
    EXPECT_EQ(Code(), WeaponsView);
    EXPECT_EQ(PlayerTotalRecord->gachaWeaponCnt, 0);

    LoseAnswerOnce("gacha/weapon/10");
    Run(0.3);
    Press("paid/draw1");
    WaitForAllCards();
    EXPECT_EQ(Cards(), 10);
    // A weapon drawn twice is marked on its first card only, so the marks equal the number of
    // different new weapons.
    EXPECT_EQ(CardsWith("newImage"), weapons.weaponsOwned - 1) << "all but the hero's first weapon are new";
    ExpectViewFits("summon_result");
    Press("again/draw0");
    WaitForAllCards();
    EXPECT_EQ(Cards(), 1);

    EXPECT_EQ(PlayerTotalRecord->gachaWeaponCnt, 11);
    // The lost answer belonged to the ten draws. If repeating the request had drawn again, there
    // would be 21 new copies instead of 11.
    ComeBack();
    EXPECT_EQ(WeaponCopies(), before + 11);
    EXPECT_EQ(GetGems(), 250 - 10 * price);
    EXPECT_EQ(Goods->gachaWeapon, 8);
    EXPECT_EQ(PlayData->gachaWeaponExp, 11);
    EXPECT_EQ(PlayerTotalRecord->gachaWeaponCnt, 11);
}

TEST_F(SummonTest, TenDrawsOfAnyKindShowAllTheirCardsWithinHalfASecond) {
    EnterAs({.rich = true});
    OpenScreen("Summon");
    for (const std::string tab : {"tabWeapons", "tabSkills", "tabPets", "tabTreasures"}) {
        Press("Summon/rail/" + tab);
        Tap("paid/draw1");
        Run(0.5);
        EXPECT_EQ(Cards(), 10) << tab;
        Back();
    }
}

TEST_F(SummonTest, ManyDrawsShareCardsAndTheBackKeyClosesAResultThatIsStillAppearing) {
    OpenWith(330, 0, [](Player& player) { player.play.playUser->gachaWeaponLv = 10; });
    Press("paid/draw3");
    WaitForAllCards();
    int amounts = 0;
    // Where a card has no number, std::atoi turns the empty text into 0, and the maximum makes
    // that one copy.
    for (int n = 0; n < Cards(); n++)
        amounts += std::max(1, std::atoi(Says("card" + std::to_string(n) + "/countText").c_str()));
    EXPECT_EQ(amounts, 300);
    ExpectViewFits("summon_grouped");

    Tap("again/draw2");
    // Catches the moment when five cards are out and more are still to come. The draws are paid by
    // then: 330 - 300 - 30 leaves no ticket.
    ASSERT_TRUE(Until([] { return Cards() == 5; }, 1));
    Back();
    EXPECT_EQ(Code(), WeaponsView);
    EXPECT_EQ(Goods->gachaWeapon, 0);
}

TEST_F(SummonTest, TheFirstCardOfNewGoodsIsMarkedAndTheCardsNeverOverflowTheTable) {
    EnterAs({});
    constexpr bool grouped = false;  // Each copy gets a card of its own.
    const auto finds = SummonedItem::Of({{GoodsType::Weapon, 1, 1},
                                         {GoodsType::Weapon, 5, 3},
                                         {GoodsType::Pet, 1001, 1},
                                         {GoodsType::Weapon, 5, 1},
                                         {GoodsType::Treasure, 1, 1}},
                                        grouped, SummonedItem::GetOwned());
    // One letter for each card. Ids above 1000, such as the pet's, get no card.
    std::string marks;
    // The first weapon is already owned. Weapon 5 is new on the first of its three cards, and its
    // later entry isn't new any more. With the treasure that makes 1 + 3 + 1 + 1 = 6 signs.
    for (const SummonedItem& find : finds) marks += find.isNew ? 'n' : '-';
    EXPECT_EQ(marks, "-n----") << "treasures have no mark";
    EXPECT_EQ(SummonedItem::Of({{GoodsType::Weapon, 2, 100}}, grouped, SummonedItem::GetOwned()).size(),
              SummonedItem::MaxCards);
}

TEST_F(SummonTest, AFullTableFitsAndItsLastRowStandsInTheMiddle) {
    OpenWith(1, 0);
    Press("paid/draw0");
    constexpr bool grouped = true;  // One card for each entry of the result, with its count.
    std::vector<nGoods> result;
    // The counts grow from 0 to 237, so numbers of one, two and three digits have to fit on the
    // cards.
    for (int n = 0; n < 80; n++)
        result.emplace_back(n < 28   ? GoodsType::Weapon
                            : n < 56 ? GoodsType::Pet
                                     : GoodsType::ActiveSkill,
                            n % 28 + 1, 3 * n);
    World::Find("Summon/result")
        ->Get<SummonResultPanel>()
        ->StartReveal(
            {.items = SummonedItem::Of(result, grouped, SummonedItem::GetOwned()), .drawCount = 300});
    Run(2);
    EXPECT_EQ(Cards(), 72);  // The table never shows more cards.
    // The mean of the two outer cards is the middle of a row. 72 cards make four rows of 16 and a
    // last one with 8, cards 64 to 71.
    const auto middle = [](int first, int last) {
        const auto x = [](int n) {
            return ScreenPosition(World::Find("result/cards/card" + std::to_string(n))).x;
        };
        return (x(first) + x(last)) / 2;
    };
    EXPECT_NEAR(middle(64, 71), middle(0, 15), 0.5);  // A full row has 16 cards.
    ExpectViewFits("summon_full");
}

TEST_F(SummonTest, KeepsSummoningUntilItIsStoppedOrTheTicketsRunOut) {
    OpenWith(75, 100'000);
    Press("paid/draw1");
    WaitForAllCards();
    Press("keepOn");
    Press("again/draw1");
    EXPECT_EQ(Code(), RepeatView);
    EXPECT_FALSE(Seen("again/draw1"));
    // Ten draws by hand leave 65 tickets, and the repeating takes 10 at a time. 45 means that it
    // has summoned twice.
    ASSERT_TRUE(Until([] { return Goods->gachaWeapon == 45; }, 5));
    Tap("result/stop");
    Input::PressTouch(ScreenPosition(World::Find("result/stop")));  // A second tap buys nothing.
    Run(0.05);
    Input::ReleaseTouch();
    Run(3);
    EXPECT_EQ(Goods->gachaWeapon, 45);

    Press("keepOn");
    // The answer is lost in the first summon of the repeating, and 45 - 10 = 35 shows that it was
    // paid once and that no other followed.
    LoseAnswerOnce("gacha/weapon/10");
    Tap("again/draw1");
    Run(0.1);
    EXPECT_TRUE(Screens::Find("Summon")->IsBusy());
    Do("back");  // It also stops the repeating while a request runs.
    Run(8);
    EXPECT_EQ(Goods->gachaWeapon, 35);

    Press("keepOn");
    Press("again/draw1");
    // 35 tickets pay for three more summons. The five that remain don't cover another, and the
    // repeating ends rather than go on with gems.
    WaitForAllCards();
    EXPECT_EQ(Goods->gachaWeapon, 5);
    EXPECT_EQ(GetGems(), 100'000);

    Press("keepOn");
    Press("again/draw1");
    Screens::Open("Bag");  // Ends the repeating after the first summon, which gems have paid for.
    Run(3);
    EXPECT_EQ(GetGems(), 100'000 - 10 * Const->gachaWeaponPrice);
}

TEST_F(SummonTest, RepeatingEndsOnceAllTreasuresAreAtTheirBest) {
    EnterAs({.rich = true});
    OpenScreen("Summon");
    Press("Summon/rail/tabTreasures");
    Press("paid/draw0");
    WaitForAllCards();
    Press("keepOn");
    Press("again/draw0");
    // All treasures reach their highest level while the repeating is on. The number of tickets is
    // read after that, so a single further draw would show.
    for (const auto& [id, treasure] : GetTreasures()) SetTreasureLevel(id, treasure.maxLv, 0);
    const int tickets = Goods->gachaTreasure;
    ASSERT_TRUE(Until([] { return Seen("result/controls"); }, 5));
    EXPECT_EQ(Goods->gachaTreasure, tickets);
    EXPECT_EQ(Toast(), LocalizationText::GetText("all_treasure_max"));
}

TEST_F(SummonTest, TheBackKeyGoesLayerByLayerAndTreasuresWaitForTheirStage) {
    OpenWith(1, 0);
    Press("Summon/rail/tabTreasures");
    EXPECT_NE(Toast().find("1-23"), std::string::npos);
    Press("paid/draw0");
    WaitForAllCards();
    Press("keepOn");
    // One step back switches off the repeating, the next closes the result, and the last closes
    // the screen.
    for (const int code : {RepeatView, ResultView, WeaponsView}) {
        EXPECT_EQ(Code(), code);
        Back();
    }
    EXPECT_FALSE(Screens::IsOpen("Summon"));
    // A jump obeys the same lock: it opens nothing for treasures, while pets are open at this
    // stage.
    Router::Jump(eMoveType::GachaTreasure);
    EXPECT_FALSE(Screens::IsOpen("Summon"));
    Router::Jump(eMoveType::GachaPet);
    EXPECT_EQ(Code(), PetsView);
}

TEST_F(SummonTest, OnlyAnAdvertisementThatWasWatchedCounts) {
    // The first advertisement brings 3 draws, and the sixth brings 8.
    OpenWith(0, 0, [](Player& player) { player.play.playRecordTotal->gachaWeaponAdCnt = 5; });
    // Five have been watched before, so this is the sixth: 3 + 5 = 8 draws.
    EXPECT_EQ(Says("draws/ad/label"), "×8");
    Press("draws/ad");
    ASSERT_TRUE(script.Do("tap AdCard/card/skip"));
    Run(1);
    EXPECT_EQ(Says("draws/ad/price/label"), "0 / 1") << "a skipped advertisement isn't counted";

    Press("draws/ad");
    WaitForAllCards();
    EXPECT_EQ(Cards(), 8);
    ComeBack();
    EXPECT_EQ(PlayerTotalRecord->gachaWeaponCnt, 8);
    OpenScreen("Summon");
    EXPECT_EQ(Says("draws/ad/label"), "×9");
    Press("draws/ad");
    EXPECT_EQ(Toast(), "That's all for now.");
}

TEST_F(SummonTest, EachLevelsRewardIsClaimedOnce) {
    OpenWith(0, 0, [](Player& player) {
        player.play.playUser->gachaWeaponLv = 5;
        player.play.playUser->gachaWeaponExp = 600;
        player.play.playUser->gachaWeaponReward = 2;  // The last level whose reward was claimed.
    });
    BigInt tickets;
    for (int level = 3; level <= 5; level++) {
        // Claiming moves the head on to the next level with a reward to claim, so the tick is
        // missing at the start of each round and stays after the last.
        EXPECT_FALSE(Seen("levels/head/reward/tick"));
        if (level == 3) ExpectViewFits("summon_reward");
        Press("foot/claim");
        Back();
        // Adds up what the three levels promise. The player began without tickets, so the sum must
        // equal the stock.
        tickets += GetSummonLevel(eGachaType::Weapon, level)->rewardCount;
    }
    EXPECT_EQ(tickets, Goods->gachaWeapon);
    EXPECT_FALSE(Seen("foot/claim"));
    EXPECT_TRUE(Seen("levels/head/reward/tick"));
    Press("odds/levels/head/nextButton");
    EXPECT_EQ(Says("odds/levels/head/titleText"), "Weapon summons Lv.6");
    EXPECT_FALSE(Seen("levels/head/reward/tick"));
}

}  // namespace
