// Whatever a request has done on the server reaches the device, also where its answer gets lost and the
// screen that asked is covered, closed or asleep meanwhile.

#include <algorithm>

#include "data/records/api.h"
#include "data/records/awakening.h"
#include "data/rules/boost_rules.h"
#include "data/store/conditions.h"
#include "data/store/events.h"
#include "data/store/passes.h"
#include "data/store/pvp.h"
#include "engine/base/text.h"
#include "server/goods.h"
#include "server/route.h"
#include "session/net/request.h"
#include "tests/app/restart_fixture.h"

namespace {

// Where a request is sent. Steps are divided by "; ": a button to tap, or another line of a script. The last
// one sends it. "? " stands before what is only tapped where it can be seen. A request that no screen sends
// yet is asked for by itself.
struct Sent {
    const char* path;
    const char* screen;  // "": the main one
    const char* steps;
    Routine (*ask)(GameScreen& screen) = nullptr;
    eMoveType jump = eMoveType::None;  // to its tab, where that has no button of its own
};

template <class Body, class Answer>
Routine Ask(GameScreen& screen, const Endpoint<Body, Answer>& endpoint, std::type_identity_t<Body> body) {
    Request request(screen);
    co_await request.Send(endpoint, body);
}

Routine AskForAll(GameScreen& screen, std::optional<nPlayData>& answer) {
    Request request(screen);
    answer = co_await request.Send(Api::PlayData);
}

constexpr Sent AllRequests[] = {
    // Boxes go first: more kinds are found by and by.
    {"box/selection", "Bag", "tabWeapons; tabItems; items/shelf/content/cell1"},
    {"box/selection/open", "Bag", "tabItems; items/shelf/content/cell1; rewards/content/cell1; use"},
    {"box/open", "Bag", "tabItems; items/shelf/content/cell0; use"},

    {"char/enhance/point/reset", "Enhance",
     "tabPoints; points/lines/content/cell0/buyButton; account/reset; questionPopup/yes"},
    {"gear/enhance/treasure", "Enhance", "tabTreasures; treasures/content/cell1/buyButton"},
    {"gear/treasure/sell", "Enhance", "tabTreasures; treasures/content/cell0/sell"},

    {"gear/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell22; equipAside"},
    {"gear/enhance/weapon", "Bag",
     "tabWeapons; weapons/shelf/content/cell21; weapons/detail/buttons/enhance"},
    {"gear/awaken/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell24; awaken; materialsPopup/yes"},
    {"gear/extra/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell24; tabAbilities; rerollButton"},
    {"gear/compose/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell22; combine; itemUsePopup/yes"},
    {"gear/compose/weaponall", "Bag", "tabWeapons; combineAll; questionPopup/yes"},
    {"armor/islock", "Bag", "tabArmor; armor/shelf/content/cell4; lockButton"},
    {"armor/decompos", "Bag", "tabArmor; armor/shelf/content/cell5; dismantle; itemUsePopup/yes"},
    {"armor/decompos/all", "Bag", "tabArmor; dismantleAll; rarityCheckPopup/yes; questionPopup/yes"},

    {"supply/free", "Supply", "collect"},
    {"supply/open", "Supply", "Supply/stage/foot/open"},
    {"armor/get", "SupplyOffer", "take"},
    {"supply/upgrade", "Supply", "upgradeButton"},
    {"supply/save/time", "Supply", "shorten"},
    {"supply/complete", "Supply", "upgradeButton; finish"},

    {"awaken", "Growth", "", [](GameScreen& screen) { return Ask(screen, Api::OpenAwakenSlots, {}); }},
    {"awaken/change", "Growth", "tabAwakening; pane/buttons/rerollButton"},
    {"makeup/prob", "Growth", "tabMasks; paintButton"},
    {"makeup/reset", "Growth", "tabMasks; wipe"},
    {"makeup/enhance", "Growth", "tabMasks; paintButton; paintButton; paintButton; paintButton; putOn"},
    {"robot/enhance", "Growth", "tabRobots; robots/detail/buttons/enhance"},
    {"robot/mine/bolt", "Growth", "tabRobots; tabMine; collect"},
    {"robot/mine/upgrade", "Growth", "tabRobots; tabMine; mine/buttons/upgradeButton"},

    {"skill/enhance/active", "Skills",
     "tabActive; collection/shelf/content/cell2; collection/detail/buttons/enhance"},
    {"skill/awaken/active", "Skills", "tabActive; collection/shelf/content/cell1; buttons/awaken"},
    {"skill/awakenall/active", "Skills", "tabActive; awakenAll"},
    {"skill/enhance/passive", "Skills",
     "tabPassive; collection/shelf/content/cell2; collection/detail/buttons/enhance"},
    {"skill/awaken/passive", "Skills", "tabPassive; collection/shelf/content/cell1; buttons/awaken"},
    {"skill/awakenall/passive", "Skills", "tabPassive; awakenAll"},
    {"pet/enhance", "Pets", "tabPets; collection/shelf/content/cell2; collection/detail/buttons/enhance"},
    {"pet/awaken", "Pets", "tabPets; collection/shelf/content/cell1; buttons/awaken"},
    {"pet/search/start", "Pets",
     "tabExpeditions; areas/content/cell1; detail/pets/content/cell0; detail/pets/content/cell1; setOff"},
    {"pet/search/cancel", "Pets", "tabExpeditions; areas/content/cell1; callBack; questionPopup/yes"},
    {"pet/search/complete", "Pets", "tabExpeditions; areas/content/cell0; claim"},

    {"gacha/weapon/", "Summon", "tabWeapons; paid/draw0"},
    {"gacha/skill/", "Summon", "tabSkills; paid/draw0"},
    {"gacha/pet/", "Summon", "tabPets; paid/draw0"},
    {"gacha/treasure/", "Summon", "tabTreasures; paid/draw0"},
    {"gacha/weapon/ad", "Summon", "tabWeapons; draws/ad"},
    {"gacha/skill/ad", "Summon", "tabSkills; draws/ad"},
    {"gacha/pet/ad", "Summon", "tabPets; draws/ad"},
    {"gacha/reward/weapon", "Summon", "tabWeapons; foot/claim"},
    {"gacha/reward/skill", "Summon", "tabSkills; foot/claim"},
    {"gacha/reward/pet", "Summon", "tabPets; foot/claim"},

    {"book/upgrade", "Book", "tabMonsters; monsters/detail/buttons/raise"},
    {"book/set/upgrade", "Book", "tabSets; list/content/cell0/raise"},
    {"costume/outfit", "Wardrobe", "tabOutfits; sets/content/cell0/pieces/tile1; apply"},
    {"costume/weapon", "Wardrobe", "tabWeaponSkins; sets/content/cell0/pieces/tile1; apply"},
    {"user/preset/save", "Presets",
     "Presets/sheet/rows/skills/picker/nextButton; Presets/sheet/buttons/saveButton"},
    {"user/preset/rename", "Presets",
     "Presets/stage/foot/renameButton; type inputPopup/field Boss; inputPopup/yes"},

    {"dg/gold", "BattleMenu", "tabGold; sweep; itemUsePopup/yes"},
    {"dg/reinstone", "BattleMenu", "tabStones; sweep; itemUsePopup/yes"},
    {"dg/pet", "BattleMenu", "tabPets; sweep; itemUsePopup/yes"},
    {"dg/awakenstone", "BattleMenu", "tabBolts; sweep; itemUsePopup/yes"},
    {"dg/relic", "BattleMenu", "tabMasks; sweep; itemUsePopup/yes"},

    {"quest/daily", "Quests", "tabDaily; Quests/sheet/daily/quests/content/cell1/claim"},
    {"quest/dailyall", "Quests", "tabDaily; Quests/sheet/claimAll"},
    {"quest/repeat", "Quests", "tabRepeat; Quests/sheet/repeat/quests/content/cell0/claim"},
    {"quest/repeatall", "Quests", "tabRepeat; Quests/sheet/claimAll"},
    {"mission", "", "missions/bar"},

    {"mail/readone", "Mail", "list/content/cell0/claim"},
    {"mail/readall", "Mail", "claimAll"},
    {"coupon/use", "Settings", "tabAccount; type left/coupon hello hero\\n"},
    {"user/rename", "Settings", "tabAccount; left/rename; type namePopup/field N; namePopup/yes"},

    {"profile/icon", "Profile", "tabIcons; icons/content/cell13; mainButton"},
    {"profile/change/icon", "Profile", "tabIcons; icons/content/cell13; mainButton"},
    {"profile/title", "Profile", "tabBattle; titles/content/cell0; mainButton"},
    {"profile/change/title", "Profile", "tabBattle; titles/content/cell0; mainButton"},

    {"pvp/reward/mission", "Arena", "tabRewards; claimWeekly"},
    {"pvp/reward/tier", "Arena", "tabRewards; claimTier"},

    {"hn/potion/enhance", "Night", "overview/potions/potion0; brewing/detail/buttons/brew"},
    {"hn/potion/reset", "Night", "overview/potions/potion0; brewing/detail/buttons/brew; startOver"},
    {"hn/potion/set", "Night", "overview/potions/potion2; brewing/detail/buttons/brew; question/window/yes"},

    {"guild/create", "Guild",
     "tabFound; type form/texts/name Owls; form/texts/buttons/found; questionPopup/yes"},
    {"guild/attend", "Guild", "? Guild/stage/square/world/houses/hall; mine/checkIn"},
    {"guild/msg", "Guild", "? Guild/stage/square/world/houses/hall; type mine/message Hello; mine/save"},
    {"guild/edit", "Guild",
     "? Guild/stage/square/world/houses/hall; Guild/stage/managing/manage; "
     "manage/form/emblem/parts/content/cell4; manage/form/texts/buttons/change"},
    {"guild/break", "Guild",
     "? Guild/stage/square/world/houses/hall; tabMembers; left/members/content/cell0; lobby/member/leave; "
     "questionPopup/yes"},

    {"attend/get", "Attendance", "Attendance/window/gifts/claim"},
    {"attend/info", "Bag", "",
     [](GameScreen& screen) { return Ask(screen, Api::Attendance, {.attendType = 2}); }},
    {"event/trade", "Events", "exchange/offers/content/cell0/buy; itemBuyPopup/yes", nullptr,
     eMoveType::Exchange},
    {"event/roulette/", "Events", "roulette/buttons/one", nullptr, eMoveType::Roulette},
    {"event/roulette", "Events",
     "roulette/buttons/many; goodsPopup/yes; roulette/rewards/list/content/cell0/claim", nullptr,
     eMoveType::Roulette},
    {"event/raise/", "Events", "raise/buttons/one", nullptr, eMoveType::Raise},
    {"event/reward", "OpeningGift", "claim"},
    {"event/mission", "Events", "growth/tasks/content/cell0/claim", nullptr, eMoveType::Mission},
    {"event/missionAll", "Events", "growth/claimAll", nullptr, eMoveType::Mission},
    {"pass/reward", "Pass", "tabHunter; Pass/sheet/claimAll"},
    {"buff/up", "AdBuffs", "cards/boost0/foot/raise"},
    {"shop/buy", "Shop", "tabItems; Shop/sheet/offers/content/cell0/buy; itemBuyPopup/yes"},
};

// These end the game, are sent by the save of all holdings, are won in a battle, need friends, change nothing
// or are for developers. Their own tests lose their answers.
// clang-format off
constexpr std::string_view Elsewhere[] = {
    "game/removedata", "game/removeaccount", "char/enhance/gold", "char/enhance/point", "dg/awaken", "robot/dg",
    "user/other", "pvp/join", "pvp/result", "arcade/result", "dg/tower/info", "dg/tower", "hn/result",
    "hn/result/bonus", "arcade/reward", "guild/join",
    "guild/joincancel", "guild/leave", "guild/joinaccept", "guild/delegate", "guild/banish", "guild",
    "guild/mission", "guild/facility/upgrade", "guild/sos/season", "guild/sos/result", "chat/say",
    "chat/report", "test/resetmission", "test/resetproperty", "test/resetpropertybyid"};
// clang-format on

enum class Meanwhile { Covered, Closed, Asleep };

class LostAnswers : public RestartFixture, public testing::WithParamInterface<Meanwhile> {
protected:
    void SetUp() override {
        RestartFixture::SetUp();
        options.headStart.rich = true;
        options.headStart.edit = [](Player& player) {
            nPlayData& play = player.play;
            cPlayData& user = *play.playUser;
            RowOf(play.playGearTreasure, 1).lv = 100;
            user.weapon = 25;  // the bag opens there
            RowOf(play.playGearWeapon, 25).lv = 100;
            std::erase_if(*play.playBox, [](const nIdCnt& box) { return box.sid != 1 && box.sid != 301; });
            play.playAwaken->awaken = 3;
            play.playDgAwaken->lv = 4;
            play.playPetSearch = {{1, 2, 1000, {5, 6, 7, 8, 9}, Clock::Steady(), true}};
            play.playRobot = {{.type = 1, .lv = 3, .have = true}};
            play.playMine->back() = {2, 1, Clock::Steady().AddMinutes(-600)};
            play.playSupply->lastSupplyTime = Clock::Steady().AddMinutes(-600);
            user.gachaWeaponLv = user.gachaSkillLv = user.gachaPetLv = 5;
            for (int skill = 1; skill <= 2; ++skill)
                RowOf(play.playCharSkillActive, skill).level = RowOf(play.playCharSkillPassive, skill).level =
                    20;
            RowOf(play.playPet, 2).lv = 20;
            for (int book = 1; book <= 12; ++book) RowOf(play.playBook, book).lv = 1;
            play.playPvp->point = 500;
            play.playHordeNightPotion->at(0).potion[2] = {0, 3, 12, 27, 40, -1, -1};  // is finished
            for (auto* dungeon : {&play.playDgGold, &play.playDgReinStone, &play.playDgPet,
                                  &play.playDgAwakenStone, &play.playDgRelic})
                (*dungeon)->lv = 5;
            const nReward dice{GoodsType::Currency, Currency::Dice, 7}, box{GoodsType::Box, 1, 2};
            for (const char* id : {"1", "2", "3"})
                player.mails.push_back({id, "mail_from_team", "mail_gift", {dice, box}, DateTime::Max()});
        };
    }
    void TearDown() override {
        Log::SetSink(nullptr);
        RestartFixture::TearDown();
    }

    // What a start would bring now.
    nPlayData ServersAnswer() {
        std::optional<nPlayData> answer;
        AskForAll(*Screens::Find("Bag"), answer);
        EXPECT_TRUE(Until([&] { return answer.has_value(); }, 10));
        return answer.value_or(nPlayData());
    }

    void Step(std::string step) {
        if (step.starts_with("? ")) {
            step.erase(0, 2);
            if (!Seen(step)) return;
        }
        const bool command = step.starts_with("type ") || step.starts_with("hold ");
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }, 10));
        ASSERT_TRUE(script.Do(command ? step : "wait " + step + " 10")) << script.Error();
        if (!command) {
            ASSERT_TRUE(script.Do("tap " + step)) << script.Error();
        }
        Run(0.4);
    }
    void Send(const Sent& sent) {
        const std::vector<std::string> steps = Text::Split(sent.steps, ';');
        for (size_t n = 0; n < steps.size(); ++n) {
            const bool last = n + 1 == steps.size();
            if (last) {
                const std::string path =
                    std::string(sent.path) + (std::string_view(sent.path).ends_with('/') ? "1" : "");
                client.Server().SetFaults({.paths = {{.path = path, .drop = true, .times = 1}}});
            }
            if (sent.ask) {
                sent.ask(*Screens::Find(*FindScreenRow(sent.screen)));
            } else {
                ASSERT_NO_FATAL_FAILURE(Step(std::string(Text::Trim(steps[n]))));
            }
        }
        ASSERT_TRUE(Until([] { return !Seen("AdCard"); }, 20));
    }
    void Hide(const Sent& sent) {
        if (GetParam() == Meanwhile::Closed && *sent.screen) Screens::Shut(*FindScreenRow(sent.screen));
        if (GetParam() == Meanwhile::Covered) Screens::Open("Holdings");
        if (GetParam() == Meanwhile::Asleep) Screens::Open("Sleep");
    }
    void ComeBackToTheStages() {
        if (Screens::IsOpen("Sleep")) Do("drag wake/track/handle 620 0");
        Screens::Shut("Presets");
        const auto closed = [] {
            Views::CloseAll();
            return Views::Top() == 0 && !InputCover::IsOn();
        };
        ASSERT_TRUE(Until(closed, 20)) << "stuck in view " << Views::Top();
    }

    // What the client says of the request that was lost.
    static inline std::vector<std::string> lost;
};

TEST_P(LostAnswers, OfEveryRequestThatChangesSomethingReachTheDevice) {
    EnterAs(options.headStart);
    client.Server().EditPlayers([](Player& player) {
        player.play.playPvp->weeklyTry = 10;
        DataHandler::LoadPvpPlay(*player.play.playPvp, dRank(*DataHandler::pvp.ownRank));
    });
    DataHandler::AddRecord(eCondition::MonsterCnt, 2000);
    DataHandler::AddRecord(eCondition::StageClearCnt, 30);
    DataHandler::AddPassProgress(eCondition::MonsterCnt, 2000);
    DataHandler::events.adBuffs->atkExp = BoostRules::SecondsAFilm;
    Log::SetLevel(LogLevel::Info);
    Log::SetSink([](LogLevel, std::string_view line) {
        if (line.find("can't be reached") != line.npos) lost.emplace_back(line);
    });
    for (const Sent& sent : AllRequests) {
        SCOPED_TRACE(sent.path);
        lost.clear();
        if (*sent.screen) Screens::Open(*FindScreenRow(sent.screen), {.jump = sent.jump});
        ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }, 10));
        Run(0.3);
        Send(sent);
        Hide(sent);
        EXPECT_TRUE(Until([] { return !lost.empty(); }, 6)) << "it wasn't sent";
        Run(2);
        ComeBackToTheStages();
        NoteMoment(sent.path, ServersAnswer());
    }
    Log::SetSink(nullptr);
    CheckMoments();
}

INSTANTIATE_TEST_SUITE_P(, LostAnswers,
                         testing::Values(Meanwhile::Covered, Meanwhile::Closed, Meanwhile::Asleep));

TEST(LostAnswersTable, LeavesNoRequestOut) {
    for (const Route& route : Routes()) {
        const auto rows = std::ranges::count(AllRequests, route.path,
                                             [](const Sent& sent) { return std::string_view(sent.path); });
        if (IsDoneOnce(route.method) && std::ranges::count(Elsewhere, route.path) == 0) {
            EXPECT_EQ(rows, 1) << route.path;
        }
    }
}

}  // namespace
