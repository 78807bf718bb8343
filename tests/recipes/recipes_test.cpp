// Tries the examples of docs/recipes.md. examples.awk writes them into files, which are included here as if
// they stood where the page says.

#include <fstream>
#include <iterator>
#include <regex>

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/battle_manager.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/fighters/monster.h"
#include "data/records/currency.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "server/tables/master_tables.h"
#include "store/families/goods.h"
#include "tests/app/game_fixture.h"
#include "ui/screens/screen_table.h"
#include "ui/screens/views.h"

namespace BattleKinds {
#include "new/src/battle/battle_kinds.h"
}

#include "src/battle/modes/survival_mode.h"
#include "src/growth/kennel/feed_popup.cpp"
#include "src/growth/kennel/kennel_screen.cpp"

namespace {

// The page's card of Horde Night.
namespace NewCard {
// Holds only the page's lines, under the same type name as in the game, so that they compile
// unchanged. A test below converts the value to the game's own eSelection by its number.
enum class eSelection {
#include "new/src/data/records/night_survival.h"
};
using enum eSelection;
// The fields stand in the order in which the page's line gives its values. A line that doesn't fit
// them fails to compile.
constexpr struct {
    eSelection card;
    eEffectType stat;
} HeroStats[] = {
#include "new/src/battle/modes/night_cards.cpp"
};
}  // namespace NewCard

namespace fs = std::filesystem;
// Both paths are set by the build. An example has the same relative path as the file that it
// quotes. Lines to be added to a file stand under "new" in Examples.
const fs::path Project = SOURCE_FOLDER, Examples = EXAMPLES_FOLDER;
constexpr int PageMonster = 38, PageOffer = 630;  // The ids in the page's examples.

// The page's line is compiled inside an array, as it would stand in the real table, and the first
// row is taken out. The lambda keeps the short names of the two enums from spreading to the rest
// of the file.
constexpr ScreenRow KennelRow = [] {
    using enum ScreenKind;
    using enum MainLayerButton::Place;
    const ScreenRow rows[] = {
#include "new/src/ui/screens/screen_table.h"
    };
    return rows[0];
}();

// Returns the bytes unchanged. A file that can't be opened gives an empty text and no error, so
// callers notice it only when they find nothing in the text.
std::string Read(const fs::path& path) {
    std::ifstream in(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Changes only the first place where the old text stands. The file is read completely before the
// stream empties it. If the text isn't found, the test fails and the file stays as it was.
void Replace(const fs::path& path, const std::string& old, const std::string& replacement) {
    std::string text = Read(path);
    const size_t position = text.find(old);
    ASSERT_NE(position, text.npos) << path << " has no " << old;
    std::ofstream(path, std::ios::binary) << text.replace(position, old.size(), replacement);
}

// Plays the page's battle, as a screen does.
class SurvivalScreen : public Component {
public:
    // The page's lines that follow become members of this class. There is no real screen to close
    // here, so ForceClose does nothing.
    void ForceClose() {}
#include "new/src/growth/kennel/kennel_screen.cpp"
};

// The game with the page's screen, popup, monster, offer and card in its content.
class RecipesTest : public GameFixture {
protected:
    // Builds a copy of the content, puts the page's examples into it and points the options to it.
    // The project's own files are only read. The tests start the game later with EnterNew, so they
    // can still change other options.
    void SetUp() override {
        GameFixture::SetUp();
        const fs::path content = folder / "content";
        // fs::copy creates the last folder of its target but not the parents, so the test's folder
        // has to exist first.
        fs::create_directories(folder);
        fs::copy(Project / "content", content, fs::copy_options::recursive);
        // The table of screens is compiled in, so the kennel takes the row of another screen here.
        std::string kennel = Read(Examples / "content/scenes/screens/kennel.xml");
        // The quotation mark limits the change to values that end in Kennel: name="Kennel" becomes
        // name="Holdings", while a longer word that goes on after Kennel stays.
        kennel = std::regex_replace(kennel, std::regex("Kennel\""), "Holdings\"");
        std::ofstream(content / "scenes/screens/holdings.xml") << kennel;

        // Puts the page's lines directly after the text in `previous`, which stays. That text
        // therefore has to be in the file exactly as written here, and its first occurrence
        // counts.
        const auto add = [&](const std::string& file, const std::string& previous) {
            Replace(content / file, previous, previous + "\n" + Read(Examples / "new/content" / file));
        };
        add("scenes/main_popups.xml", R"(set.code="41"/>)");
        add("tables/stages.xml", R"(<row id="37" movSpeed="300000" range="5" group="3"/>)");
        add("tables/shop.xml", R"(<each shopType="General" refreshType="Daily" mileage="5">)");
        add("tables/night.xml", R"(<each kind="buff" weight="10">)");
        // This example extends an existing row, so it goes behind one of the row's attributes and
        // not on a line of its own.
        Replace(content / "tables/names.xml", R"(addSelectChance="100")",
                R"(addSelectChance="100" SummonTimeInc="101")");

        std::smatch found;
        const std::string page = Read(Project / "docs/recipes.md");
        // The group leaves out the backticks around the term in the page. The match points into
        // `page`, which must live as long as `found` is used.
        const std::regex newTerm("`(\\+ \\(stage == 22\\) \\* 38)`");
        ASSERT_TRUE(std::regex_search(page, found, newTerm));
        const std::string lastTerm = "+ (stage == 772) * 37";
        // The table computes the monster's id as a sum of such terms. In stage number 22, whose id
        // is 122, the comparison gives 1 and the new term adds 38. In other stages it adds 0.
        Replace(content / "tables/stages.xml", lastTerm, lastTerm + " " + found[1].str());

        // The new monster takes its figure from the first example of the figures' README.
        const std::string figures = Read(Project / "content/skeletons/README.md");
        // Matches a block of XML without backticks inside, and the group holds its text without
        // the fences. The search stops at the first one.
        const std::regex block("```xml\n([^`]*)```");
        ASSERT_TRUE(std::regex_search(figures, found, block));
        std::ofstream(content / "skeletons/mon/38.xml") << found[1];
        options.game.contentFolder = content;
    }
};

// A file under "new" only needs a file to be added to, and a file without an original is skipped.
// Of the others, each line of code must occur in the original.
TEST_F(RecipesTest, ExamplesQuoteTheirFiles) {
    int quotes = 0;
    for (const auto& entry : fs::recursive_directory_iterator(Examples)) {
        const fs::path name = fs::relative(entry.path(), Examples);
        const bool added = *name.begin() == "new";
        // For example, new/src/battle/battle_kinds.h leads to src/battle/battle_kinds.h in the
        // project.
        const fs::path original = Project / (added ? fs::relative(name, "new") : name);
        // Skips the kennel's files, which exist only on the page.
        if (!entry.is_regular_file() || name.string().find("kennel") != std::string::npos) continue;
        if (added) {  // The page adds lines to this file, which doesn't contain them yet.
            EXPECT_TRUE(fs::exists(original)) << original;
            continue;
        }
        if (!fs::exists(original)) continue;  // The whole file is new.
        const std::string text = Read(original);
        std::ifstream lines(entry.path());
        for (std::string line; std::getline(lines, line);) {
            // Cuts a comment off the line, so the page may explain code in its own words. Trimming
            // lets the page indent differently. The order of the lines isn't checked, only that
            // each occurs.
            const std::string code(Text::Trim(std::regex_replace(line, std::regex("(//|<!--|--) .*"), "")));
            if (code.empty() || code == "…") continue;
            EXPECT_NE(text.find(code), text.npos) << name << " has no " << code;
            ++quotes;
        }
    }
    // Keeps the test from passing when no lines were compared at all.
    EXPECT_GT(quotes, 20);
}

TEST_F(RecipesTest, AScreenIsReachedFromTheMenu) {
    // The page's row needs a code that no other screen has, and its button must come after the
    // others in the same place of the menu.
    for (const ScreenRow& row : ScreenTable) {
        EXPECT_NE(row.code, KennelRow.code) << row.name;
        const bool comesAfterKennel =
            row.button.place == KennelRow.button.place && row.button.order >= KennelRow.button.order;
        EXPECT_FALSE(comesAfterKennel)
            << row.name << " keeps the page's button from being the last of the menu";
    }
    EnterNew();
    Views::CloseAll();
    std::smatch found;
    const std::string page = Read(Project / "docs/recipes.md");
    ASSERT_TRUE(std::regex_search(page, found, std::regex("printf '(.*)' \\| build/bin/drive --enter\n")));
    std::string commands = std::regex_replace(found[1].str(), std::regex("Kennel"), "Holdings");
    bool shown = false;
    // The page writes the commands for printf, so they are divided by a backslash and an n, two
    // characters and not a line break. The last command needs them too, because the next position
    // is counted from them.
    for (size_t position = 0; position < commands.size();) {
        const size_t end = commands.find("\\n", position);
        const std::string command = commands.substr(position, end - position);
        position = end + 2;
        // A shot isn't taken here. The test looks instead at what the picture would show at this
        // moment, and the last shot decides.
        if (command.starts_with("shot"))
            shown = Seen("Holdings/sheet/shelf") && Says("Holdings/sheet/detail/nameText") != "";
        else
            Do(command);
    }
    EXPECT_TRUE(shown);
}

TEST_F(RecipesTest, ATabHasAViewOfItsOwn) {
    EnterNew();
    Views::CloseAll();
    Tap("openQuests");
    const std::string tabs = Read(Examples / "content/scenes/screens/quests.xml");
    // Takes the name and the code of a tab from the example, which must stand on one line, as the
    // dot doesn't match a line break.
    const std::regex tab("name=\"(\\w+)\".* set.code=\"(\\d+)\"");
    int count = 0;
    for (std::sregex_iterator found(tabs.begin(), tabs.end(), tab), end; found != end; ++found, ++count) {
        Tap("Quests/rail/" + found->str(1));
        Run(0.5);
        EXPECT_EQ(std::to_string(Views::TopCode()), found->str(2));
    }
    // Without this count the test would pass if the pattern matched no tab.
    EXPECT_EQ(count, 2);
}

// The page offers 10 dice for 150 bolts, from stage 147 on.
TEST_F(RecipesTest, AnOfferIsBoughtWithItsCurrency) {
    using DataHandler::GetGoodsCount;
    // Stage 147 is the first with the offer, and 400 bolts less the price of 150 leave the 250
    // that are checked at the end.
    options.headStart = {.stage = 147, .goods = "Currency, Bolt, 400"};
    EnterNew();
    Views::CloseAll();
    const BigInt dice = GetGoodsCount(GoodsType::Currency, Currency::Dice);
    Tap("openShop");
    Tap("Shop/rail/tabItems");
    Run(0.5);
    EXPECT_EQ(Says("Shop/sheet/offers/content/cell0/nameText"), "shop630")
        << "an offer without a text shows the text's key";
    Tap("Shop/sheet/offers/content/cell0/buy");
    Run(0.5);
    Tap("itemBuyPopup/yes");
    ASSERT_TRUE(Until([&] { return GetGoodsCount(GoodsType::Currency, Currency::Dice) == dice + 10; }, 10));
    EXPECT_EQ(GetGoodsCount(GoodsType::Currency, Currency::Bolt), 250);
}

TEST_F(RecipesTest, ACardOfTheNightRaisesItsStat) {
    EnterNew();
    Views::CloseAll();
    Hero& hero = BattleManager::CurrentBattle().hero;
    // The player's usual rate is measured and not assumed, so the test shows that the bonus is
    // added to it and that clearing takes away exactly that bonus.
    const int usual = hero.Stats().summonBonus.durationRate;
    constexpr int value = 200'000;
    hero.SetNightBonus(NewCard::HeroStats[0].stat, value);
    EXPECT_EQ(hero.Stats().summonBonus.durationRate, usual + value);
    hero.ClearNightBonuses();
    EXPECT_EQ(hero.Stats().summonBonus.durationRate, usual);
}

TEST_F(RecipesTest, APopupAsksItsQuestion) {
    EnterNew();
    Views::CloseAll();
    int fed = 0;
    FeedPopup::Open(1, [&] { ++fed; });
    Run(0.5);
    Tap("feedPopup/yes");
    EXPECT_EQ(fed, 1);
}

TEST_F(RecipesTest, AMonsterAppearsInItsStage) {
    options.headStart.stage = 122;
    EnterNew();
    Views::CloseAll();
    Battle& battle = BattleManager::CurrentBattle();
    // Each try looks at all slots before it hits. In the other order the hit could remove the
    // page's monster before it was seen.
    ASSERT_TRUE(Until([&] {
        for (int slot = 0; slot < Battlefield::MonsterSlots; ++slot)
            if (battle.monsters.At(slot).CanFight() &&
                battle.monsters.SpawnOrderOf(slot).row.id == PageMonster)
                return true;
        battle.combat.targets.Enemies().ApplyHit({BigInt::PowerOfTen(40)});  // Clears the earlier waves.
        return false;
    }));
}

// The page's battle sends two ghosts, and is won after 30 seconds.
TEST_F(RecipesTest, AKindOfBattleIsPlayedByAScreen) {
    EnterNew();
    Views::CloseAll();
    Run(5);
    World::SceneRoot()->AddChild("survival")->Add<SurvivalScreen>()->Play();
    // Kinds of battle are told apart by address. Survival is the object that the page's lines
    // define in BattleKinds at the top.
    ASSERT_TRUE(Until([] { return &BattleManager::CurrentBattle().Kind() == &BattleKinds::Survival; }));
    // The battle is won by time, so the hero gets enough health to last until then.
    BattleManager::CurrentBattle().hero.SetStatus({.health = BigInt::PowerOfTen(12)});
    ASSERT_TRUE(Until([] { return BattleManager::CurrentBattle().monsters.AliveCount() == 2; }));
    ASSERT_TRUE(Until([] { return &BattleManager::CurrentBattle().Kind() == &BattleKinds::Stage; }));
}

TEST_F(RecipesTest, TablesTakeTheirNewRows) {
    std::string error;
    const auto tables =
        MasterTables::Load(options.game.contentFolder + "/tables", DateTime(2025, 1, 6), error);
    ASSERT_TRUE(tables) << error;
    const nSystemData& data = tables->Data();
    // The monster must be in stage 122 and in no other, so a term that adds 38 elsewhere fails
    // too.
    for (const dArea& stage : *data.sysArea)
        EXPECT_EQ(std::ranges::count(stage.monsterEpic, PageMonster) > 0, stage.id == 122) << stage.id;
    EXPECT_EQ(std::ranges::count(*data.sysShop, PageOffer, &dShop::id), 1);
    // The cast goes by number, so the page's enum line and its row in night.xml must mean the same
    // card.
    const auto card = eSelection(int(NewCard::HeroStats[0].card));
    EXPECT_EQ(std::ranges::count(*data.sysHordeNightSelection, card, &HordeNightSelection::effect), 1);
}

// The Monster Book leads to the stages in which a monster appears. From each of them on, the monster must
// appear in four stages in a row. Only the first that the book names may stand alone. Bosses aren't checked.
TEST_F(RecipesTest, TheMonsterBookNamesStagesWithItsMonsters) {
    std::string error;
    const auto tables =
        MasterTables::Load(options.game.contentFolder + "/tables", DateTime(2025, 1, 6), error);
    ASSERT_TRUE(tables) << error;
    const auto& stages = *tables->Data().sysArea;
    constexpr int bossGroup = 3, stagesInARow = 4;
    for (const dBook& book : *tables->Data().sysBook) {
        if (book.cntId >= bossGroup) continue;
        // The first stage named is checked alone, and the later ones together with the three that
        // follow.
        for (size_t spot = 0; spot < book.spotStages.size(); ++spot)
            for (int after = 0; after < (spot == 0 ? 1 : stagesInARow); ++after) {
                // Stage numbers count from 1 and the index from 0. A spot with number 22 is
                // checked at the indexes 21 to 24, which are the stages 22 to 25. If the book
                // names a stage too near the end of the table, at() throws.
                const dArea& stage =
                    stages.at(size_t(tables->StageNumber(book.spotStages[spot]) - 1 + after));
                EXPECT_TRUE(std::ranges::count(stage.monsterNormal, book.monId) +
                            std::ranges::count(stage.monsterEpic, book.monId))
                    << "monster " << book.monId << " in stage " << stage.id;
            }
    }
}

}  // namespace
