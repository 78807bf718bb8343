/*
 * Runs one test over a table of cases, each of which holds drive commands and two functions that
 * read texts from the screen. The test opens a screen, reads the promise, carries out the action
 * and reads the outcome, and the two strings must be equal. The readers look up their objects only
 * when called, so the same path can serve before and after. Some cases also edit the player first,
 * to make an upgrade possible or its outcome certain. A separate test at the end checks shown
 * values against the store and the row data.
 */
#include "core/format_string.h"
#include "data/records/constants.h"
#include "data/records/robots.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/skills.h"
#include "store/families/treasures.h"
#include "tests/app/player_fixture.h"

// Screens show beforehand what an upgrade, a piece of equipment or a reward brings. These tests compare that
// with what the player has afterwards.

namespace {

using TextReader = std::function<std::string()>;

// The tables fill the fields by position, so their order matters. `edit` comes last because many
// cases do without it.
struct Preview {
    std::string name;
    std::string openScreen;  // Commands of `drive` that lead to the preview.
    TextReader promised;
    std::string action;  // Commands that bring what the preview promises.
    TextReader received;
    std::function<void(Player&)> edit = {};  // Changes a player who owns plenty of everything.

    // googletest finds this function by its argument type and names the case in its messages,
    // instead of printing the bytes of the struct.
    friend void PrintTo(const Preview& preview, std::ostream* out) { *out << preview.name; }
};

// Says is made public here because the readers are free functions and call it from outside the
// fixture.
class PreviewTest : public PlayerFixture, public testing::WithParamInterface<Preview> {
public:
    using PlayerFixture::Says;

protected:
    // Takes one command per line. The loop's last part runs after each command, the final one
    // included, so the screen has settled before anything is read.
    void RunCommands(const std::string& lines) {
        std::istringstream script(lines);
        for (std::string line; std::getline(script, line); Run(0.35)) Do(line);
    }
};

// Returns all values below an object: the present ones, or those of the next level.
std::string Values(const std::string& pane, bool next) {
    // Both kinds of list have one entry per active "now" label. With "10" followed by "12", and
    // "5" followed by an empty text, the present values are "10|5|" and the next ones "12|5|".
    std::string values;
    for (Label* present : World::Find(pane)->GetAll<Label>(false)) {
        if (present->object->Name() != "now" || !present->object->IsActive()) continue;
        const std::string& nextText = present->object->Parent()->Child("nextText")->Get<Label>()->Text();
        // An empty next text means that the value won't change, so the present one stands in.
        // Otherwise the promise would lack an entry that the outcome has.
        values += (next && !nextText.empty() ? nextText : present->Text()) + "|";
    }
    return values;
}
TextReader NextValues(std::string pane) {
    // The path is captured by value, since the reader is called long after this function has
    // returned.
    return [pane] { return Values(pane, true); };
}
TextReader PresentValues(std::string pane) {
    return [pane] { return Values(pane, false); };
}
// Reads the number behind the last `mark` in the text.
TextReader NumberAfter(std::string path, std::string mark) {
    // std::atoi stops at the first character that isn't a digit, so texts with different endings
    // compare by number alone. With the mark "/ ", a text such as "80 / 120" gives "120". A
    // missing mark gives an empty string.
    return [path, mark] {
        const std::string text = PreviewTest::Says(path);
        const size_t position = text.rfind(mark);
        return position == std::string::npos
                   ? ""
                   : std::to_string(std::atoi(text.c_str() + position + mark.size()));
    };
}

TEST_P(PreviewTest, TheOutcomeIsAsShown) {
    const Preview& preview = GetParam();
    EnterAs({.rich = true, .edit = preview.edit});
    // Each try to raise a treasure's level succeeds.
    DataHandler::treasures.chances.assign(DataHandler::treasures.chances.size(), dConst::RateMax);
    RunCommands(preview.openScreen);
    // This has to be read before the action, which changes or closes the pane.
    const std::string promised = preview.promised();
    RunCommands(preview.action);
    EXPECT_EQ(preview.received(), promised);
    // Two empty strings would be equal too, for instance when the path leads to a pane without
    // values.
    EXPECT_NE(promised, "");
}

// googletest puts these names into the names of the tests, so they may hold only letters and
// digits and must differ within a suite. "Treasure" can occur twice because its two suites have
// different prefixes.
constexpr auto NameOf = [](const testing::TestParamInfo<Preview>& info) { return info.param.name; };

constexpr int Phoenix = 25;
void WieldPhoenix(Player& player) {
    player.play.playUser->weapon = Phoenix;
    FindOrAddRow(player.play.playGearWeapon, Phoenix).lv = 100;  // At this level it can be awakened.
}
// Puts an upgrade to the next level under way, which the case then completes with the button that
// finishes it.
void BeginSupplyUpgrade(Player& player) {
    cSupplyData& supply = *player.play.playSupply;
    supply.upgradeLv = supply.supplyLv + 1;
    supply.upgradeTime = supply.lastSupplyTime.AddMinutes(30);
}

// Training cases choose a step first, because the promised value covers the whole step of 100 or
// 10 levels. The awakened weapon is the exception among these readers: its promise is a number
// within a question, and its outcome is the cap in the level text.
INSTANTIATE_TEST_SUITE_P(
    Equipment, PreviewTest,
    testing::Values(
        Preview{"WeaponLevel", "tap openBag", NextValues("weapons/detail/lines"),
                "tap weapons/detail/buttons/enhance", PresentValues("weapons/detail/lines")},
        Preview{"AwakenedWeapon", "tap openBag\ntap weapons/detail/buttons/awaken",
                NumberAfter("materialsPopup/message", " to "), "tap materialsPopup/yes",
                NumberAfter("weapons/detail/levelText", "/ "), WieldPhoenix},
        Preview{"GoldTraining", "tap openEnhance\ntap goldSteps/x100", NextValues("gold/content/cell0"),
                "tap gold/content/cell0/buyButton", PresentValues("gold/content/cell0")},
        Preview{"LevelPointTraining", "tap openEnhance\ntap tabPoints\ntap pointSteps/x10",
                NextValues("points/lines/content/cell2"), "tap points/lines/content/cell2/buyButton",
                PresentValues("points/lines/content/cell2")},
        Preview{"Treasure", "tap openEnhance\ntap tabTreasures", NextValues("treasures/content/cell4"),
                "tap treasures/content/cell4/buyButton", PresentValues("treasures/content/cell4")},
        Preview{"SupplyLevel", "tap openSupply", NextValues("Supply/sheet/odds"),
                "tap progress/buttons/finish", PresentValues("Supply/sheet/odds"), BeginSupplyUpgrade}),
    NameOf);

// Reads the odds of all rarities at the summon level that is shown.
std::string SummonOdds() {
    std::string odds;
    // Ends each entry with a bar, so a change between neighbouring rarities can't go unnoticed.
    for (int rarity = 1; rarity <= 7; ++rarity)
        odds += PreviewTest::Says("rarities/rarity" + std::to_string(rarity) + "/oddsText") + "|";
    return odds;
}

// Each of the four parts adds 25 percent to the chance, so the next level is certain.
void PaintMask(Player& player) {
    // The rates are in millionths: 250'000 is 25 percent, and the four together make 1'000'000.
    player.play.playMakeup = cMakeup{.lv = 10, .rates = {250'000, 250'000, 250'000, 250'000}};
}
void BuildRobot(Player& player) {
    player.play.playRobot = std::vector<cPlayRobot>{{.type = 1, .lv = 3, .exp = 60, .have = true}};
    // The robot starts to dig now, so no bolts have piled up yet. The mine must already have a
    // place, since back() needs one.
    player.play.playMine->back() = {.lv = 1, .type = 1, .getAt = Clock::SteadyNow()};
}
void RegisterTwoMonsters(Player& player) {
    for (const int book : {1, 2}) FindOrAddRow(player.play.playBook, book).lv = 2;
}

// The odds are read by the same function both times: first with the next summon level on view,
// then at the level that the draw has brought.
INSTANTIATE_TEST_SUITE_P(
    Collections, PreviewTest,
    testing::Values(Preview{"Pet", "tap openPets", NextValues("Pets/sheet/collection/detail/lines"),
                            "tap Pets/sheet/collection/detail/buttons/enhance",
                            PresentValues("Pets/sheet/collection/detail/lines")},
                    Preview{"Robot", "tap openGrowth\ntap tabRobots", NextValues("robots/detail/lines"),
                            "tap robots/detail/buttons/enhance", PresentValues("robots/detail/lines"),
                            BuildRobot},
                    Preview{"Mine", "tap openGrowth\ntap tabRobots\ntap views/tabMine",
                            NextValues("mine/lines"), "tap mine/buttons/upgradeButton",
                            PresentValues("mine/lines"), BuildRobot},
                    Preview{"Mask", "tap openGrowth\ntap tabMasks", NextValues("masks/detail/lines"),
                            "tap putOn", PresentValues("masks/detail/lines"), PaintMask},
                    Preview{"BookSet", "tap openMenu\ntap openBook\ntap tabSets",
                            NextValues("sets/list/content/cell0"), "tap sets/list/content/cell0/raise",
                            PresentValues("sets/list/content/cell0"), RegisterTwoMonsters},
                    Preview{"SummonOdds", "tap openSummon\ntap tabSkills\ntap odds/levels/head/nextButton",
                            SummonOdds, "tap draws/paid/draw1\nback", SummonOdds}),
    NameOf);

// Reads the amounts of all goods below an object.
TextReader Amounts(std::string path) {
    return [path] {
        // Collects only active labels named "countText", in the order of the objects. The preview
        // and the popup must therefore list their goods in the same order.
        std::string amounts;
        for (Label* label : World::Find(path)->GetAll<Label>(false))
            if (label->object->Name() == "countText" && label->object->IsActive())
                amounts += label->Text() + "|";
        return amounts;
    };
}
TextReader Amount(std::string path) {
    // The bar at the end gives a single amount the form that Amounts has for a list with one
    // entry.
    return [path] { return PreviewTest::Says(path) + "|"; };
}
// Can be called only while the popup is open, so it serves as the outcome and not as a promise.
const TextReader ReceivedGoods = Amounts("goodsPopup");

// Reads the amounts in the area's row and the number of bonus boxes, which is written as "×2".
std::string ExpeditionRewards() {
    // The sign takes more than one byte in UTF-8, so its length is measured instead of cutting off
    // one character: "×2" becomes "2".
    const std::string bonus = PreviewTest::Says("party/bonus/valueText").substr(std::string("×").size());
    return Amounts("expeditions/areas/content/cell0/finds")() + bonus + "|";
}

// FindOrAddRow also creates the rows that are missing, so afterwards the player owns all of the
// treasures 1 to 20.
void RaiseTreasuresToMaxLevel(Player& player) {
    for (int id = 1; id <= 20; ++id) FindOrAddRow(player.play.playGearTreasure, id).lv = 100;
}
void DigBolts(Player& player) {
    // BuildRobot sets the start of the digging to now, so it has to run before the start is moved
    // back.
    BuildRobot(player);
    // Bolts come once a minute. The half minute makes sure that none come during the test.
    player.play.playMine->back().getAt = Clock::SteadyNow().AddSeconds(-90.5 * 60);
}
void ReturnFromAnExpedition(Player& player) {
    // The party's time is up as the player enters, but `isSearching` stays true, because the
    // rewards still wait to be claimed.
    player.play.playPetSearch = std::vector<cPetSearch>{{.searchIndex = 1,
                                                         .area = 1,
                                                         .totalPp = 300,
                                                         .pets = {1, 2, 3, 4, 5},
                                                         .endAt = Clock::SteadyNow(),
                                                         .isSearching = true}};
}

// The outcome of nearly every case is the popup that lists the goods, so each promise is written
// in the popup's form of amounts and bars. Combining first sets the count to the most that is
// possible, and its label is then the promise.
INSTANTIATE_TEST_SUITE_P(
    Winnings, PreviewTest,
    testing::Values(
        Preview{"CombinedWeapons", "tap openBag\ntap combine\ntap itemUsePopup/count/buttons/most",
                Amount("itemUsePopup/count/buttons/count/label"), "tap itemUsePopup/yes", ReceivedGoods},
        Preview{"Box", "tap openBag\ntap tabItems\ntap items/shelf/content/cell0",
                Amounts("items/detail/rewards"), "tap use", ReceivedGoods},
        Preview{"DismantledArmor", "tap openBag\ntap tabArmor\ntap armor/shelf/content/cell0\ntap dismantle",
                Amounts("itemUsePopup/tiles/result"), "tap itemUsePopup/yes", ReceivedGoods},
        Preview{"AllDismantledArmor", "tap openBag\ntap tabArmor\ntap dismantleAll",
                Amounts("rarityCheckPopup/tile"), "tap rarityCheckPopup/yes", ReceivedGoods},
        Preview{"SoldTreasure", "tap openEnhance\ntap tabTreasures",
                Amount("treasures/content/cell0/sell/price/label"), "tap treasures/content/cell0/sell",
                ReceivedGoods, RaiseTreasuresToMaxLevel},
        Preview{"Bolts", "tap openGrowth\ntap tabRobots", Amount("workshop/plate/valueText"), "tap collect",
                ReceivedGoods, DigBolts},
        Preview{"Expedition", "tap openPets\ntap tabExpeditions", ExpeditionRewards, "tap claim",
                ReceivedGoods, ReturnFromAnExpedition}),
    NameOf);

// Reads a gain without its sign, which some outcomes lack.
TextReader Gain(std::string path) {
    return [path] {
        const std::string text = PreviewTest::Says(path);
        // "+5%" and "5%" both give "5%".
        return text.starts_with('+') ? text.substr(1) : text;
    };
}

// The next summon brings the missing treasure, because it leaves out those at their highest level.
void LackATreasure(Player& player) {
    // Raising comes first. The other way round, it would create the erased row again and nothing
    // would be missing.
    RaiseTreasuresToMaxLevel(player);
    player.play.playGearTreasure->erase(player.play.playGearTreasure->begin());
}
void OwnOnlyTheFirstLooks(Player& player) {
    // The totals cover everything that is owned. They can equal the gain of the one new outfit
    // only if the other looks add nothing to the same line.
    player.play.playCostumeOutfit = player.play.playCostumeWeapon = std::vector{1};
}

// Promise and outcome are on different screens here, so the actions go back and open the target
// anew. For the treasure that isn't owned yet, the next values are those that it will have once
// summoned.
INSTANTIATE_TEST_SUITE_P(
    NewThings, PreviewTest,
    testing::Values(
        Preview{"Treasure", "tap openEnhance\ntap tabTreasures", NextValues("treasures/content/cell0"),
                "tap foot/summon\ntap draws/paid/draw0\nback\nback\n"
                "tap openEnhance\ntap tabTreasures",
                PresentValues("treasures/content/cell0"), LackATreasure},
        Preview{"Outfit", "tap openMenu\ntap openWardrobe\ntap sets/content/cell1/pieces/tile0",
                Gain("Wardrobe/sheet/detail/lines/content/ValueLine/valueText"),
                "back\ntap openShop\ntap Shop/rail/tabOutfits\ntap Shop/sheet/offers/content/cell1/buy\n"
                "tap itemBuyPopup/yes\nback\nback\n"
                "tap openMenu\ntap openWardrobe\ntap totalsButton",
                Gain("ownedEffectsPopup/list/content/OwnedEffectRow/value"), OwnOnlyTheFirstLooks}),
    NameOf);

// Many tests above compare a pane only with itself. This one compares present values with the store.
class PaneValuesTest : public PlayerFixture {};

TEST_F(PaneValuesTest, MatchTheStore) {
    using enum eEffectType;
    EnterAs({.goods = "PassiveSkill, 1, 1; Currency, WeaponTicket, 1", .edit = [](Player& player) {
                 FindOrAddRow(player.play.playGearWeapon, 1).lv = 3;
                 FindOrAddRow(player.play.playCharSkillPassive, 1).level = 3;
                 // One short of the 25 that the next summon level takes, so the single ticket
                 // above is enough to reach it.
                 player.play.playUser->gachaWeaponExp = 24;
             }});
    // Formats the store's value just as the pane does and adds the bar that Values puts behind
    // each entry.
    const auto part = [](StatSource source, eEffectType type) {
        return FormatString::TextEffectValue(type, StatTotals::Instance.Value(source, type)) + "|";
    };
    OpenScreen("Bag");
    // The order counts: the effect of the equipped weapon comes first, then that of owning it.
    EXPECT_EQ(Values("weapons/detail/lines", false),
              part(StatSource::WeaponEquip, DmgFinal) + part(StatSource::WeaponHave, AtkFinal));

    Views::CloseAll();
    Run(0.4);
    OpenScreen("Skills");
    Tap("tabPassive");
    Run(0.4);
    // The skill is at level 3, so its effect is the base value plus two increments. The text
    // around the number is left open by searching for it.
    const PassiveEffect& effect = DataHandler::GetSkillPassive(1)->NormalEffect.front();
    EXPECT_NE(Says("Skills/sheet/collection/detail/lines/content/TextLine")
                  .find(FormatString::TextPercentExact(effect.effectValue + 2 * effect.effectValueInc)),
              std::string::npos);

    Views::CloseAll();
    Run(0.4);
    OpenScreen("Summon");
    EXPECT_EQ(Says("Summon/stage/top/gauge/label"), "24 / 25");
    Tap("draws/paid/draw0");
    // The draw needs time to play out before the level label can be read.
    Run(2);
    EXPECT_EQ(Says("Summon/stage/top/label"), "Lv.2");
}

}  // namespace
