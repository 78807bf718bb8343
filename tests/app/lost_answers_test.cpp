// The changes of a request reach the device, also when its answer gets lost and the screen that asked is
// covered or closed meanwhile. An answer that lacks what the screen needs shows no prize.

#include <ranges>

#include "data/records/answers/attendance.h"
#include "data/records/answers/awakening.h"
#include "data/records/awakening.h"
#include "data/records/currency.h"
#include "data/rules/boost_rules.h"
#include "server/goods.h"
#include "server/route.h"
#include "store/families/arena.h"
#include "store/families/boosts.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "store/families/passes.h"
#include "tests/app/lost_answers_fixture.h"

namespace {

// Goes through requests that one player can send without a battle, and checks the device after
// their answers get lost or come back empty. PersonalRequests pairs each path with a screen and
// the taps that trigger it, while two rows send theirs directly through Ask. The rows share one
// player and run from top to bottom, so what an early row spends or wins is what a later one
// finds. PrepareForRequests and ReachGoals first give that player something to act on for these
// rows. The last test holds all request tables against the server's routes.
template <class Body, class Answer>
Routine Ask(GameScreen& screen, const Endpoint<Body, Answer>& endpoint, std::type_identity_t<Body> body) {
    // The request lives in the coroutine's frame until the answer is there. The body is a
    // parameter by value, so it is kept there too, and callers may pass a braced temporary. Screen
    // and endpoint are only references and have to outlive the wait.
    Request request(screen);
    co_await request.Send(endpoint, body);
}

}  // namespace

// Requests that change only the player himself, without a battle.
const std::vector<SentRequest> PersonalRequests = {
    // Boxes come first, because later requests bring other kinds, which would move the cells.
    {"box/selection", "Bag", "tabWeapons; tabItems; items/shelf/content/cell1"},
    {"box/selection/open", "Bag", "tabItems; items/shelf/content/cell1; rewards/content/cell1; use"},
    {"box/open", "Bag", "tabItems; items/shelf/content/cell0; use"},

    {"char/enhance/gold", "Enhance", "tabGold; gold/content/cell0/buyButton"},
    {"char/enhance/point", "Enhance", "tabPoints; points/lines/content/cell0/buyButton"},
    {"char/enhance/point/reset", "Enhance", "tabPoints; account/reset; questionPopup/yes"},
    {"gear/enhance/treasure", "Enhance", "tabTreasures; treasures/content/cell1/buyButton"},
    {"gear/treasure/sell", "Enhance", "tabTreasures; treasures/content/cell0/sell"},

    {"gear/enhance/weapon", "Bag",
     "tabWeapons; weapons/shelf/content/cell21; weapons/detail/buttons/enhance"},
    {"gear/awaken/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell24; awaken; materialsPopup/yes"},
    {"gear/extra/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell24; tabAbilities; rerollButton"},
    {"gear/compose/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell22; combine; itemUsePopup/yes"},
    {"gear/compose/weaponall", "Bag", "tabWeapons; combineAll; questionPopup/yes"},
    {"gear/weapon", "Bag", "tabWeapons; weapons/shelf/content/cell22; buttons/equip"},
    {"armor/islock", "Bag", "tabArmor; armor/shelf/content/cell4; lockButton"},
    {"armor/decompos", "Bag", "tabArmor; armor/shelf/content/cell5; dismantle; itemUsePopup/yes"},
    {"armor/decompos/all", "Bag", "tabArmor; dismantleAll; rarityCheckPopup/yes"},

    {"supply/free", "Supply", "collect"},
    {"supply/open", "Supply", "Supply/stage/foot/open"},
    {"armor/get", "SupplyOffer", "cards/card0; take"},
    {"supply/upgrade", "Supply", "upgradeButton"},
    {"supply/save/time", "Supply", "shorten"},
    {"supply/complete", "Supply", "upgradeButton; finish"},

    {"awaken", "Growth", "", [](GameScreen& screen) { return Ask(screen, Api::OpenAwakenSlots, {}); }},
    {"awaken/change", "Growth", "tabAwakening; pane/buttons/rerollButton"},
    {"makeup/prob", "Growth", "tabMasks; paintButton"},
    {"makeup/reset", "Growth", "tabMasks; wipe"},
    // A mask can be put on when its four parts are painted.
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
    {"user/rename", "Settings",
     "tabAccount; left/rename; key ctrl+a; key delete; type namePopup/field Nina; namePopup/yes"},

    {"profile/icon", "Profile", "tabIcons; icons/content/cell13; mainButton"},
    {"profile/change/icon", "Profile", "tabIcons; icons/content/cell13; mainButton"},
    {"profile/title", "Profile", "tabBattle; titles/content/cell0; mainButton"},
    {"profile/change/title", "Profile", "tabBattle; titles/content/cell0; mainButton"},

    {"pvp/reward/mission", "Arena", "tabRewards; claimWeekly"},
    {"pvp/reward/tier", "Arena", "tabRewards; claimTier"},

    {"hn/potion/enhance", "Night", "overview/potions/potion0; brewing/detail/buttons/brew"},
    {"hn/potion/reset", "Night", "overview/potions/potion0; brewing/detail/buttons/brew; startOver"},
    {"hn/potion/set", "Night", "overview/potions/potion2; brewing/detail/buttons/brew; question/window/yes"},

    {"attend/get", "Attendance", "Attendance/window/gifts/board/day1"},
    {"attend/info", "Bag", "",
     [](GameScreen& screen) { return Ask(screen, Api::Attendance, {.attendType = GiftBoards::Fortnight}); }},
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

// Edits the player with whom both tests enter. Times are set relative to the clock's present
// moment, so the state doesn't depend on the date of the run. Whoever adds a row to
// PersonalRequests that needs goods, levels or elapsed time provides them here or in ReachGoals.
void PrepareForRequests(Player& player) {
    nPlayData& play = player.play;
    cPlayData& user = *play.playUser;
    FindOrAddRow(play.playGearTreasure, 1).lv = 100;
    user.weapon = 25;  // The bag opens with this one selected.
    FindOrAddRow(play.playGearWeapon, 25).lv = 100;
    // Keeps an ordinary box, and one from which the player chooses a reward.
    std::erase_if(*play.playBox, [](const nIdCnt& box) { return box.sid != 1 && box.sid != 301; });
    play.playAwaken->awaken = 3;
    play.playDgAwaken->lv = 4;
    // One expedition, which ends now.
    play.playPetSearch = {{.searchIndex = 1,
                           .area = 2,
                           .totalPp = 1000,
                           .pets = {5, 6, 7, 8, 9},
                           .endAt = Clock::SteadyNow(),
                           .isSearching = true}};
    play.playRobot = {{.type = 1, .lv = 3, .have = true}};
    // Replaces the last mine entry as a whole, so fields that aren't named fall back to their
    // defaults. The list must not be empty. Its last collection lies 600 minutes, or ten hours,
    // back, which leaves something for robot/mine/bolt to collect.
    play.playMine->back() = {.lv = 2, .type = 1, .getAt = Clock::SteadyNow().AddMinutes(-600)};
    play.playSupply->lastSupplyTime = Clock::SteadyNow().AddMinutes(-600);
    user.gachaWeaponLv = user.gachaSkillLv = user.gachaPetLv = 5;
    for (int skill = 1; skill <= 2; ++skill)
        FindOrAddRow(play.playCharSkillActive, skill).level =
            FindOrAddRow(play.playCharSkillPassive, skill).level = 20;
    FindOrAddRow(play.playPet, 2).lv = 20;
    for (int book = 1; book <= 12; ++book) FindOrAddRow(play.playBook, book).lv = 1;
    play.playPvp->point = 500;
    play.playHordeNightPotion->at(0).potion[2] = {0, 3, 12, 27, 40, -1, -1};  // A finished potion.
    // The five sweep rows of the table run in these dungeons. The loop goes over pointers to the
    // members, so the levels are set in the player himself and not in copies.
    for (auto* dungeon : {&play.playDgGold, &play.playDgReinStone, &play.playDgPet, &play.playDgAwakenStone,
                          &play.playDgRelic})
        (*dungeon)->lv = 5;
    const nReward dice{GoodsType::Currency, Currency::Dice, 7}, box{GoodsType::Box, 1, 2};
    // Three letters with the same gifts: mail/readone claims the first, and mail/readall still
    // finds others to claim.
    for (const char* id : {"1", "2", "3"})
        player.mails.push_back({id, "mail_from_team", "mail_sorry", {dice, box}, DateTime::Max()});
}

// Must run after EnterAs, because it works on the running server's player and on the tables and
// records that the device has loaded by then. It fills the counters from which quests, missions,
// passes and arena rewards become claimable.
void ReachGoals(GameServer& server) {
    server.EditPlayers([](Player& player) {
        player.play.playPvp->weeklyTry = 10;
        // Hands the state just edited on the server to the device as well, so that both agree on
        // the ten weekly tries before the first arena reward is claimed.
        DataHandler::SetPvpState(*player.play.playPvp, dRank(*DataHandler::arena.playerRank));
    });
    DataHandler::AddRecord(eCondition::MonsterCnt, 2000);
    DataHandler::AddRecord(eCondition::StageClearCnt, 30);
    // Progress of passes is added by a call of its own, with the same 2000 kills as the record
    // above.
    DataHandler::AddPassProgress(eCondition::MonsterCnt, 2000);
    // Gives the boost as many seconds as one ad is worth, for the row buff/up.
    DataHandler::boosts.state->atkExp = BoostRules::SecondsPerAd;
}

namespace {

// Runs once for each value of Meanwhile. The goals have to be reached before the first row, since
// claims without a reached goal would have nothing to send.
TEST_P(LostAnswersTest, ChangesReachTheDevice) {
    EnterAs({.rich = true, .edit = PrepareForRequests});
    ReachGoals(client.Server());
    LoseAnswers(PersonalRequests);
}

// GoogleTest applies these values to each TEST_P of the suite, also to those in other source
// files. The tests for battles, guilds and resets therefore run in the same three situations
// without an instantiation of their own.
INSTANTIATE_TEST_SUITE_P(, LostAnswersTest,
                         testing::Values(Meanwhile::Covered, Meanwhile::Closed, Meanwhile::Sleeping));

// A suite of its own allows TEST_F, so its test runs once and not for each Meanwhile. It has no
// parameter, and nothing that it calls may use GetParam.
class IncompleteAnswersTest : public LostAnswersTest {};

TEST_F(IncompleteAnswersTest, ShowNoPrizeAndChangeNothing) {
    EnterAs({.rich = true, .edit = PrepareForRequests});
    ReachGoals(client.Server());
    // Picks rows by the beginning of their path. "event" takes in event/trade as well as
    // event/missionAll, and "gacha/reward" leaves out the draws such as gacha/weapon/. The path
    // "mission" begins with none of these words and isn't sent here.
    const auto bringsGoods = [](const SentRequest& sent) {
        const auto isSent = [path = std::string_view(sent.path)](auto kind) {
            return path.starts_with(kind);
        };
        const auto kinds = {"attend/get", "coupon", "event", "gacha/reward", "quest", "shop"};
        return std::ranges::any_of(kinds, isSent);
    };
    // The filter keeps the order of the table. Rows that it skips are never sent, so the remaining
    // ones can't rely on what those would have changed.
    for (const SentRequest& sent : PersonalRequests | std::views::filter(bringsGoods)) {
        SCOPED_TRACE(sent.path);
        // A fatal failure inside a helper ends only the helper. The macro passes it on and ends
        // the test, which would otherwise go on from an unknown screen.
        ASSERT_NO_FATAL_FAILURE(Send(sent, {.body = R"({"result":[]})", .times = 1}));
        // Leaves time for a wrong popup to open. Without the wait, the checks below could pass
        // merely because they came too early.
        Run(3);
        for (const char* popup : {"goodsPopup", "messagePopup"}) EXPECT_FALSE(Seen(popup)) << popup;
        ASSERT_NO_FATAL_FAILURE(ComeBackToTheStages());
        // Notes the state under the row's path, next to freshly fetched play data. The check of
        // all noted moments follows after the loop.
        NoteMoment(sent.path, Fetch(Api::PlayData));
    }
    CheckMoments();
}

// Guards the tables against gaps: a new route that is done once has no row yet and fails with 0,
// and a path listed twice fails with 2. Routes of other methods are skipped.
TEST(SentRequestsTest, HaveExactlyOneRowForEachRequestThatIsDoneOnceEvenIfRepeated) {
    for (const Route& route : Routes()) {
        if (!IsDoneOnce(route.method)) continue;
        ptrdiff_t rows = 0;
        // Some of these tables are defined in other source files. They may be read here in the
        // body of a test, but not while static objects are being set up, because the order between
        // source files isn't fixed then.
        for (const auto* requests :
             {&PersonalRequests, &BattleRequests, &SocialRequests, &ResetRequests, &DeleteRequests})
            rows += std::ranges::count(*requests, route.path,
                                       [](const SentRequest& sent) { return std::string_view(sent.path); });
        // Paths are compared as whole texts, so event/roulette/ and event/roulette are two routes,
        // and each needs its own row.
        EXPECT_EQ(rows, 1) << route.path;
    }
}

}  // namespace
