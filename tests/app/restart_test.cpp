/*
 * Checks that the store is the same after a restart as before it, and that new days, weeks and
 * months take effect in a running game. Restart tests change the store, take a snapshot before the
 * client closes, start again and compare. Calendar tests move the virtual clock to shortly before
 * 1:00, when a day begins, and then step the game over that moment. They use up limits beforehand
 * so that a reset shows. Tests with a fixed date set it before EnterNew, so that the player begins
 * on that day.
 */
#include "core/time_utils.h"
#include "data/rules/goals.h"
#include "engine/base/random.h"
#include "server/goods.h"
#include "session/heartbeat.h"
#include "session/quit.h"
#include "session/save_service.h"
#include "store/changes.h"
#include "store/derived/stat_totals.h"
#include "store/families/boosts.h"
#include "tests/app/restart_fixture.h"
#include "ui/kit/game_listener.h"
#include "ui/screens/screens.h"

using namespace DataHandler;
namespace fs = std::filesystem;

namespace {

constexpr int DailyTickets = 2;  // Each new day refills a dungeon's tickets to this number.

// A player who owns something of each kind plays, stops and starts again.
class RestartTest : public RestartFixture {
protected:
    void SetUp() override {
        RestartFixture::SetUp();
        // Tests that need another player change this before EnterNew, either as a whole or only
        // its edit function.
        options.headStart = {.rich = true, .stage = 105, .level = 30, .edit = [](Player& player) {
                                 for (int book = 1; book <= 36; book++)
                                     FindOrAddRow(player.play.playBook, book).lv = 1;
                             }};
    }

    // Makes a random change that needs no request.
    void MakeRandomChange() {
        const auto randomBelow = [&](int count) { return random.Int(0, count); };
        switch (randomBelow(10)) {
            case 0: BuyStatLevels(PaidWith::Gold, 1 + randomBelow(2), 1 + randomBelow(10)); break;
            case 1: BuyStatLevels(PaidWith::Points, 1 + randomBelow(7), 1); break;
            case 2: return FillArmorSlot(randomBelow(2), 0, random.Pick(GetArmorIds(GoodsType::ArmorCap)));
            case 3: return FillSkillSlot(randomBelow(2), 0, 1 + randomBelow(3));
            case 4: return FillPetSlot(randomBelow(2), 0, 1 + randomBelow(3));
            case 5: return randomBelow(2) ? EquipArmorPreset(randomBelow(2)) : EquipPetPreset(randomBelow(2));
            case 6:
                return randomBelow(2) ? EquipAwakenPreset(randomBelow(3))
                                      : LockAwakenSlot(randomBelow(3), randomBelow(6), true);
            case 7: return AddDeviceGoods({GoodsType::Box, 1, randomBelow(2) ? 2 : -1});
            case 8: return AddEventCoins(GoodsType::TradeCoin, 3);
            case 9: AddPlayerExp(5000); break;
        }
    }

    void StartServer() {
        std::string error;
        ASSERT_TRUE(client.StartServer(error)) << error;
    }

    // The fixed seed repeats the same changes in each run, so a failure at some moment can be
    // reproduced.
    Random random{7};
};

TEST_F(RestartTest, AKillAtAnyMomentLosesNothing) {
    EnterNew();
    nPlayData server;
    for (int n = 0; n < 100; n++) {
        // For moments 35 to 69 the server is stopped, and only the device's files can hold what
        // changes.
        const bool serverAway = n >= 35 && n < 70;
        if (n == 35) client.Server().Stop();
        if (n == 70) StartServer();
        MakeRandomChange();
        // About one change in ten starts a save, and the step after it may be as short as 0.05
        // seconds, so a moment can also fall into a save under way.
        if (random.Int(0, 10) == 0) SaveService::StartSave();
        GameLoop::StepVirtual(random.Int(1, 30) * 0.05, 0.05f);
        // While the server is away this stays the copy of moment 34. A start then gets old data
        // from the server and has to find the newer changes in the save files.
        if (!serverAway) server = ServersCopy();
        NoteMoment(std::to_string(n), server);
    }
    // Both show that the player really fought; without any progress the comparisons would prove
    // little.
    EXPECT_GT(PlayerTotalRecord->stageClearCnt, 0);
    EXPECT_GT(passes.event->progress, 0);
    CheckMoments();
}

TEST_F(RestartTest, EveryWayToStopLosesNothing) {
    enum class Stop { Quit, Closed, Killed };
    EnterNew();
    for (const bool serverAway : {false, true})
        for (const Stop stop : {Stop::Quit, Stop::Closed, Stop::Killed}) {
            constexpr const char* names[] = {"quit", "window closed", "killed"};
            SCOPED_TRACE(testing::Message() << names[int(stop)] << (serverAway ? ", server away" : ""));
            if (serverAway) client.Server().Stop();
            for (int i = 0; i < 8; i++) MakeRandomChange();
            GameLoop::StepVirtual(6, 0.05f);
            if (stop == Stop::Quit) {
                Quit::AfterServerSave();
                ASSERT_TRUE(Until(World::IsQuitting, 20));
            }
            // Taken only after the wait above, because the game plays on during it and the store
            // may change.
            const StoreSnapshot held = TakeStoreSnapshot();
            // A killed game saves nothing at its end, so its files stay as they are now.
            if (stop == Stop::Killed) {
                Saves().Flush();
                // Closing saves on the server and may write to the folder. With the server stopped
                // and the folder moved aside, neither can rescue what a killed game would lose.
                client.Server().Stop();
                fs::rename(folder / "device/saves", folder / "left");
            }
            client.Close();
            if (stop == Stop::Killed) {
                // Closing may have made a new folder here, and it has to go before the old one can
                // take its name again.
                fs::remove_all(folder / "device/saves");
                fs::rename(folder / "left", folder / "device/saves");
            }
            EXPECT_EQ(Differences(held, StartAgain()), "");
        }
}

TEST_F(RestartTest, AClosedWindowSavesOnTheServer) {
    EnterNew();
    client.Close();
    // Eight hours away earn trade coins. The start below adds them, and the server must hold them
    // a second later.
    Clock::Advance(8 * 3600);
    StartAgain();
    Run(1);
    const int coins = events.trade.state->item;
    EXPECT_EQ(ServersCopy().playEventTrade->item, coins) << "the reward for the time away is saved at once";

    AddEventCoins(GoodsType::TradeCoin, 5);
    ASSERT_TRUE(BuyStatLevels(PaidWith::Gold, 1, 20));
    const BigInt gold = Goods->gold;
    AddPassProgress(eCondition::MonsterCnt, 239);
    const int64_t kills = GetPass(PassType::Once, eCondition::MonsterCnt)->progress;
    client.Close();
    // Removes the save files for server 1, as if the player continued on another phone.
    for (const auto& file : fs::directory_iterator(folder / "device/saves"))
        if (file.path().filename().string().find("1.save") != std::string::npos) fs::remove(file);
    StartAgain();
    // Only a lower bound, while the coins, the level and the gold below must come back exactly.
    // The stat began at level 1, so 20 bought levels make 21.
    EXPECT_GE(GetPass(PassType::Once, eCondition::MonsterCnt)->progress, kills);
    EXPECT_EQ(events.trade.state->item, coins + 5);
    EXPECT_EQ(GetGoldStatLevel(1), 21);
    EXPECT_EQ(Goods->gold, gold);
}

TEST_F(RestartTest, EveryGainGivesTheStrengthThatARestartWould) {
    EnterNew();
    // Stands for the server's side. Each gain below changes both this copy and the store, and the
    // changes add up, so later gains build on earlier ones.
    nPlayData server = ServersCopy();
    client.Close();
    const auto last = [](const auto& rows) { return rows.At(rows.Size() - 1).first; };
    // Gives the goods to both sides: by Grant to a player made from the server's copy, and by
    // AddGoods to the store.
    const auto gain = [&](int type, int id) {
        Player player{.play = server};
        Grant(player, type, id, 1);
        server = player.play;
        AddGoods({{type, id, 1}});
    };
    // Where a row is set inside a call, the assignment changes the copy and its value goes on to
    // the store: FindOrAddRow(server.playPet, 1).lv = 9 also passes 9 to SetPetLevel. The order
    // matters, as the points reset needs the training before it.
    const std::pair<const char*, std::function<void()>> gains[] = {
        {"weapon", [&] { gain(GoodsType::Weapon, last(weapons.rows)); }},
        {"treasure", [&] { gain(GoodsType::Treasure, last(treasures.rows)); }},
        {"pet", [&] { gain(GoodsType::Pet, last(pets.rows)); }},
        {"outfit", [&] { gain(GoodsType::Outfit, last(wardrobe.outfits.rows)); }},
        {"boosts that stay",
         [&] {
             gain(GoodsType::AdsRemove, 0);
             AdvanceBoostsOneSecond();
             server.playBuff = *boosts.state;
         }},
        {"weapon skin", [&] { gain(GoodsType::WeaponSkin, last(wardrobe.weaponSkins.rows)); }},
        {"title",
         [&] {
             for (auto& [id, title] : profile.titles)
                 if (AddPlayerTitle(id)) server.playProfileTitle->push_back(id);
         }},
        {"weapon level", [&] { SetWeaponLevel(2, FindOrAddRow(server.playGearWeapon, 2).lv = 9); }},
        {"equipped weapon", [&] { EquipWeapon(server.playUser->weapon = 2); }},
        {"treasure level", [&] { SetTreasureLevel(1, FindOrAddRow(server.playGearTreasure, 1).lv = 9, 0); }},
        {"skill level",
         [&] {
             SetSkillLevel(GoodsType::ActiveSkill, 1, FindOrAddRow(server.playCharSkillActive, 1).level = 90);
         }},
        {"equipped pet", [&] { FillPetSlot(0, 0, server.playUser->petPresets[0][0] = 1); }},
        {"pet level", [&] { SetPetLevel(1, FindOrAddRow(server.playPet, 1).lv = 9); }},
        {"equipped armor",
         [&] {
             FillArmorSlot(0, 0,
                           server.playUser->armorPresets[0][0] = GetArmorIds(GoodsType::ArmorCap).at(0));
         }},
        {"book set", [&] { UpdateBookSetLevel(2, FindOrAddRow(server.playBookSet, 2).lv = 1); }},
        {"book level", [&] { UpdateBookLevelById(1, FindOrAddRow(server.playBook, 1).lv = 5); }},
        {"gold training",
         [&] { BuyStatLevels(PaidWith::Gold, 1, (FindOrAddRow(server.playCharEnhanceGold, 1).lv = 4) - 1); }},
        {"point training",
         [&] {
             // Sets the row to 4 and buys 4 - 1 = 3 levels, because an untrained stat is at level
             // 1. Gold training above works the same way.
             BuyStatLevels(PaidWith::Points, 5, (FindOrAddRow(server.playCharEnhancePoint, 5).lv = 4) - 1);
         }},
        {"points reset",
         [&] {
             ResetPointStats();
             // A reset brings the stat back to level 1, not 0, so the copy's row stays and gets 1.
             FindOrAddRow(server.playCharEnhancePoint, 5).lv = 1;
         }},
        {"mask", [&] { SetMakeupState(server.playMakeup = cMakeup{.lv = 7}); }},
        {"robot", [&] { SetRobotState(server.playRobot->front() = {.type = 1, .lv = 2, .exp = 40}); }},
        {"awakening",
         [&] {
             server.playDgAwaken->lv += 2;
             SetDungeonState(eBattleType::AwakenDungeon, *server.playDgAwaken);
         }},
        {"awakening ability",
         [&] {
             server.playAwaken->extras[0][0] = 1;
             SetAwakeningState(*server.playAwaken);
         }},
        {"arena tier", [&] { SetPvpMyRank(*(server.rankPvp = dRank{.tier = 5})); }},
        {"guild", [&] { SetGuildFacilityStates(*(server.guildFacility = {{1, 2, 0}})); }},
    };
    // No save files, so the loaded strength rests on the server's copy alone.
    LoadStore("", server);
    for (const auto& [name, apply] : gains) {
        bool notified = false;
        ListenerGuard listening = Changes::Listen(Change::Strength, [&](int) { notified = true; });
        apply();
        listening.Stop();
        EXPECT_TRUE(notified) << name;
        // A copy, because loading the store again replaces the totals in Instance. The strength
        // reached by the gain must equal the one that a load computes from the server's data.
        const StatTotals reached = StatTotals::Instance;
        LoadStore("", server);
        EXPECT_TRUE(StatTotals::Instance == reached) << name;
    }

    // An arena fighter has the best weapon, whichever is equipped.
    const auto finalDamage = [] { return StatTotals::Instance.Total(eEffectType::DmgFinal); };
    ASSERT_TRUE(EquipWeapon(GetBestWeapon()));
    const int64_t bestDamage = finalDamage();
    ASSERT_TRUE(EquipWeapon(2));
    // Makes sure that weapon 2 is weaker; with equal damage the next check would hold for the
    // equipped weapon too.
    EXPECT_LT(finalDamage(), bestDamage);
    EXPECT_EQ(GetArenaFighter(0).damageFinal, bestDamage);

    // An arena fighter has the pets of its loadout, not the equipped ones.
    presets.loadouts = {{.usePetPreset = 4}, {.usePetPreset = 5}};
    AddPet(25, 1);
    // Preset 5 belongs to loadout 1. Loadout 0 uses preset 4, which doesn't get this pet, so only
    // fighter 1 may gain attack.
    FillPetSlot(5, 0, 25);
    EXPECT_GT(GetArenaFighter(1).charAtk, GetArenaFighter(0).charAtk);
    ResetAll();
}

TEST_F(RestartTest, GoodsOfEveryKindFromAMailAreTheSameAfterARestart) {
    options.headStart = {.stage = 105,
                         .edit = [](Player& player) { player.mails = {LetterWithEverything()}; }};
    EnterNew();
    const StoreSnapshot before = TakeStoreSnapshot();
    ASSERT_TRUE(Screens::Open("Mail"));
    Tap("list/content/cell0/claim");
    ASSERT_TRUE(Until([] { return Seen("goodsPopup"); }, 5));
    StoreSnapshot held = TakeStoreSnapshot();
    client.Close();
    StoreSnapshot after = StartAgain();
    for (StoreSnapshot* snapshot : {&held, &after})
        // Skips the mail, which is fetched later, and the order of the shop's offers, because a start moves
        // those that are sold out to the end.
        std::erase_if(*snapshot, [](const auto& member) {
            return member.first.starts_with("mail.") || member.first == "shop.2";
        });
    EXPECT_EQ(Differences(held, after), "");
    // Makes sure that the claim changed the store; otherwise the comparison above would hold for a
    // letter that gave nothing.
    EXPECT_NE(Differences(before, after), "");
}

// Counts how often the game reports a new day. It begins at 1:00.
class DayCounter : public GameListener {
public:
    void NewDay() override { days++; }
    int days = 0;
};

TEST_F(RestartTest, AWeekBeginsInARunningGameAndEventsChangeAfterALongSleep) {
    Clock::UseVirtual(DateTime(2025, 1, 26, 23, 58, 0));  // A Sunday.
    EnterNew();
    arena.state->weeklyTry = arena.state->rewardWeekly = 9;
    const DayCounter counter;
    int eventReports = 0;
    const ListenerGuard events = Changes::Listen(Change::Events, [&](int) { ++eventReports; });
    // The listener above hides DataHandler::events, hence the full name. The pointer is kept over
    // the change of events to check its row below.
    const dEvent* shown = &DataHandler::events.rows.At(0).second;
    const int id = shown->id;
    const auto advancePast = [](DateTime time) {
        // Stops five seconds early so that the new day begins while the game runs: 5 of the 30
        // seconds lie before it and 25 after.
        Clock::Advance((time - Clock::SteadyNow()).TotalSeconds() - 5);
        GameLoop::StepVirtual(30, 0.1f);
    };
    advancePast(DateTime(2025, 1, 27, 1, 0, 0));
    EXPECT_EQ(counter.days, 1);
    EXPECT_EQ(arena.state->weeklyTry, 0);
    EXPECT_EQ(arena.state->rewardWeekly, 0);
    advancePast(DateTime(2025, 1, 28, 1, 0, 0));
    EXPECT_EQ(counter.days, 2);
    EXPECT_EQ(eventReports, 0);
    advancePast(DateTime(2025, 2, 11, 1, 0, 0));  // Sleeps past the first of a month and two Mondays.
    // Two days were counted before. The clock wakes at 0:59:55, still in the day of February 10,
    // and reaches the 11th while running: 2 + 2 = 4, not one for each day slept.
    EXPECT_EQ(counter.days, 4) << "the day of waking, and the next that begins five seconds later";
    EXPECT_EQ(eventReports, 1);
    EXPECT_EQ(shown->id, id);  // The old event's row stays, since a screen may still show it.
}

TEST_F(RestartTest, EachDayBeginsOnceWhateverTheDevicesClockSays) {
    const DateTime firstDayEnd(2025, 1, 7, 1, 0, 0);
    Dungeon* const withTickets[] = {&dungeons.goldVault, &dungeons.stoneQuarry, &dungeons.petMeadow,
                                    &dungeons.boltFactory, &dungeons.maskTemple};
    for (const int deviceAhead : {-3, -7200, 7200}) {  // Seconds.
        SCOPED_TRACE(deviceAhead);
        client.Close();
        fs::remove_all(folder);
        options.headStart = {};
        Clock::UseVirtual(firstDayEnd.AddHours(-4));
        EnterNew();
        client.Close();
        std::string error;
        ASSERT_TRUE(client.Start(options, error)) << error;
        // A device that is 7200 seconds ahead means a server whose clock is 7200 behind. This is
        // set before the tap on main/start, so the game is entered with that difference.
        client.Server().SetFaults({.clockAhead = -deviceAhead});
        Tap("main/start");
        ASSERT_TRUE(Until(InGame));
        const DayCounter counter;

        for (int day = 0; day < 3; day++) {
            // The device sleeps until shortly before the day ends. On the second day its clock is set back by
            // 25 hours, and on the third the device sleeps beyond the end.
            const DateTime serverNow = Clock::SteadyNow().AddSeconds(-deviceAhead);
            // Leaves three seconds by the server's clock, which decides when a day ends. With the
            // device 7200 seconds ahead, it has 2:59:57 while the server has 0:59:57.
            Clock::Advance((firstDayEnd.AddDays(day) - serverNow).TotalSeconds() - 3);
            if (day == 1) Clock::SetVirtualError(-90000);
            // Only 1.5 of the three seconds pass, so no new day may be counted yet, even after the
            // clock was set back.
            GameLoop::StepVirtual(1.5, 0.1f);
            EXPECT_EQ(counter.days, day);
            night.state.joinCnt = 0;
            for (Dungeon* dungeon : withTickets) {
                dungeon->state->ticket = 0;
                dungeon->state->dailyClear = 1;
            }
            // The server's copy loses its tickets as well, so that an old number from there can't
            // pass for a refill.
            client.Server().EditPlayers([](Player& player) {
                nPlayData& play = player.play;
                for (auto* dungeon : {&play.playDgGold, &play.playDgReinStone, &play.playDgPet,
                                      &play.playDgAwakenStone, &play.playDgRelic})
                    (*dungeon)->ticket = 0;
            });
            shop.offers.At(0).second.buyCnt = 1;
            shop.offers.At(0).second.refreshAt = firstDayEnd.AddDays(day);
            // The new day's record starts afresh, but the player may kill some monsters before the
            // checks, hence less than 1000 and not 0.
            AddRecord(eCondition::MonsterCnt, 1000);

            if (day == 2) Clock::Advance(7200);
            GameLoop::StepVirtual(15, 0.1f);
            EXPECT_EQ(counter.days, day + 1);
            EXPECT_EQ(shop.offers.At(0).second.buyCnt, 0);
            for (Dungeon* dungeon : withTickets) {
                EXPECT_EQ(dungeon->state->ticket, DailyTickets);
                EXPECT_EQ(dungeon->state->dailyClear, 0);
            }
            EXPECT_GT(night.state.joinCnt, 0);
            EXPECT_LT(PlayerDailyRecord->monsterKill, 1000);
            EXPECT_LT(ServersCopy().playRecordDaily->monsterKill, 1000);
        }
    }
}

TEST_F(RestartTest, AGameThatStaysOpenGetsTheNextMonthsEvents) {
    Clock::UseVirtual(DateTime(2025, 2, 1, 0, 58, 0));
    EnterNew();
    const int january = events.trade.row->id;  // January ends at 1:00.
    AddEventCoins(GoodsType::TradeCoin, 500);
    // 120 seconds lead to 1:00, and 15 are left for the change of events.
    GameLoop::StepVirtual(135, 0.1f);
    EXPECT_NE(events.trade.row->id, january);
    EXPECT_LT(events.trade.state->item, 500);
    EXPECT_GT(GetBannerCount(), 0);

    AddEventCoins(GoodsType::TradeCoin, 7);
    const StoreSnapshot held = TakeStoreSnapshot();
    client.Close();
    EXPECT_EQ(Differences(held, StartAgain()), "");
}

// The player has used up the day's, the week's and the month's limits, and a screen stays open while the next
// day, week and month begin.
TEST_F(RestartTest, ANewDayWeekAndMonthBeginWhicheverScreenIsOpen) {
    constexpr int daily = 601, weekly = 701, monthly = 104;  // Ids of offers.
    // Replaces only the edit function, so the riches, stage and level from SetUp stay, but its
    // books don't.
    options.headStart.edit = [](Player& player) {
        player.play.playShop = {{.sid = daily, .buyCnt = 5, .refreshAt = {2025, 1, 31, 1}},
                                {.sid = weekly, .buyCnt = 5, .refreshAt = {2025, 2, 3, 1}},
                                {.sid = monthly, .buyCnt = 2, .refreshAt = {2025, 2, 1, 1}}};
        for (cQuestDaily& quest : *player.play.playQuestDaily) quest.cond = Goals::Claimed;
        player.play.playDgGold->ticket = 0;
    };
    for (const char* screen : {"", "Sleep", "Quests", "Shop", "Pass", "Events", "Attendance", "Mail",
                               "AdBuffs", "Profile", "BattleMenu"}) {
        SCOPED_TRACE(screen);
        client.Close();
        fs::remove_all(folder);
        Clock::UseVirtual(DateTime(2025, 1, 30, 23, 0, 0));
        EnterNew();
        Views::CloseAll();
        AddEventCoins(GoodsType::TradeCoin, 500);
        if (*screen) Screens::Open(*FindScreenRow(screen));
        Run(1);
        // January 31 begins a day, February 1 a month, and February 3, a Monday, a week. The
        // weekly offer has to keep its count over the first two and lose it only at the last.
        for (const DateTime begin : {DateTime(2025, 1, 31, 1), {2025, 2, 1, 1}, {2025, 2, 3, 1}}) {
            EXPECT_GT(GetShop(weekly)->buyCnt, 0) << "before " << begin.ToString();
            Clock::Advance((begin - Clock::SteadyNow()).TotalSeconds() - 5);
            GameLoop::StepVirtual(30, 0.1f);
        }
        for (const int offer : {daily, weekly, monthly}) EXPECT_EQ(GetShop(offer)->buyCnt, 0) << offer;
        // Quest 1 counts the claimed daily quests, and the new day has reset them.
        EXPECT_EQ(GetAvailableDailyClaims(1), 0);
        EXPECT_EQ(dungeons.goldVault.state->ticket, DailyTickets);
        EXPECT_LT(events.trade.state->item, 500);

        // Skips the mail, which is fetched later, and the order of the shop's offers, because a start moves
        // those that are sold out to the end.
        const auto withoutMailAndOrder = [](StoreSnapshot snapshot) {
            std::erase_if(snapshot, [](const auto& member) {
                return member.first.starts_with("mail.") || member.first == "shop.2";
            });
            return snapshot;
        };
        const StoreSnapshot held = withoutMailAndOrder(TakeStoreSnapshot());
        client.Close();
        EXPECT_EQ(Differences(held, withoutMailAndOrder(StartAgain())), "");
    }
}

TEST_F(RestartTest, ADayThatBeginsOnTheTitleScreenIsNoticed) {
    Clock::UseVirtual(DateTime(2025, 1, 6, 23, 50, 0));
    EnterNew();
    AddRecord(eCondition::MonsterCnt, 1000);
    Reopen();
    Do("wait main/start 10");
    // Paused, so that the two hours pass without play, like a phone laid aside on the title
    // screen. The clock goes from about 23:50 to 1:50, past the end of the day.
    World::SetPaused(true);
    Clock::Advance(7200);
    World::SetPaused(false);
    Tap("main/start");
    ASSERT_TRUE(Until(InGame));
    // If the hours were missed, the game's time would lag 7200 seconds behind.
    EXPECT_NEAR((TimeUtils::Now() - Clock::SteadyNow()).TotalSeconds(), 0, 1.5);
    // At 1:50 the day of January 7 has already begun, so the next is the 8th. With the time from
    // before the pause it would be the 7th.
    EXPECT_EQ(TimeUtils::NextDay().Date(), DateTime(2025, 1, 8));
    EXPECT_LT(PlayerDailyRecord->monsterKill, 1000);
}

}  // namespace
