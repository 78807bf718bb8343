/*
 * Loads the content tables from the source tree and checks them against each other, and against
 * the texts, pictures and skeletons that they refer to. Lookups such as HasText, HasSprite and
 * IsGoods answer yes or no, and the Expect helpers turn a no into a recorded failure without
 * stopping the test. The plain tests read the tables through Tables() and Data(), which share one
 * loaded copy. The tests at the end use the fixture NewPlayerTest, which sends the same tables
 * through the server's answers into the client's global store. ReachEverything changes that store,
 * so it needs the fixture to have filled it first.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <ranges>
#include <set>
#include <utility>

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <pugixml.hpp>

#include "core/time_utils.h"
#include "data/records/currency.h"
#include "data/records/goods_kinds.h"
#include "data/records/save_files.h"
#include "data/rules/goals.h"
#include "data/rules/season_rules.h"
#include "engine/art/atlas_description.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/xml_file.h"
#include "server/game_api.h"
#include "store/derived/stat_totals.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/night.h"
#include "store/families/passes.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/supply.h"
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/upkeep/loading.h"
#include "store/upkeep/new_day.h"
#include "tools/pack_text/text_packer.h"

// The designers' tables as a whole: what one file says must fit what all others say, and what players see
// must have a text and a picture.
namespace {

namespace fs = std::filesystem;
// Built from a macro that the build sets, so the tests read the tables as they stand in the source
// tree and not copies of them.
const fs::path Content = fs::path(SOURCE_FOLDER) / "content";
// A fixed moment, so that the results don't change with the calendar. NewPlayerTest sets the clock
// and the server time to the same moment, which keeps the player's dates in step with the tables
// loaded here.
const DateTime Today(2026, 3, 12, 9);

// Reads in binary mode, so line ends arrive unchanged. A file that can't be opened gives an empty
// string and no error.
std::string Read(const fs::path& path) {
    std::ifstream in(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Loads on the first call and keeps the result until the program ends, so references into it stay
// valid in all tests. If loading fails, the error is reported only in the test that happened to
// ask first. Later tests then get the empty tables, so read the first failure before the others.
const MasterTables& Tables() {
    static const auto tables = [] {
        std::string error;
        auto loaded = MasterTables::Load(Content / "tables", Today, error);
        if (!loaded) ADD_FAILURE() << error;
        return loaded.value_or(MasterTables());
    }();
    return tables;
}
const nSystemData& Data() {
    return Tables().Data();
}

// Collects the keys once, from the packed result and not from the single files. So a text counts
// only if it gets through TextPacker.
bool HasText(const std::string& key) {
    static const auto keys = [] {
        TextPacker packer;
        for (const auto& file : fs::directory_iterator(Content / "text"))
            if (file.path().extension() == ".xml" && file.path().filename() != "BanWord.xml")
                packer.Add(file.path().filename(), Read(file.path()));
        pugi::xml_document document;
        document.load_string(packer.Pack().c_str());
        std::set<std::string> found;
        // The entries are the children of the root's first child. For missing nodes pugixml gives
        // empty ones, so a pack that can't be parsed leads to an empty set and to failures for the
        // keys asked for, not to a crash.
        for (const auto entry : document.document_element().first_child().children())
            found.insert(entry.attribute("name").value());
        return found;
    }();
    return keys.contains(key);
}

// Reads an atlas when it is first asked for and keeps the names of its sprites for later calls. An
// atlas with an error is kept as well, with whatever was read, so the error itself is reported
// once and not again for each sprite.
bool HasSprite(const std::string& atlas, const std::string& name) {
    static std::map<std::string, std::set<std::string>> atlases;
    auto known = atlases.find(atlas);
    if (known == atlases.end()) {
        XmlFile file(Content / "art/atlases" / (atlas + ".xml"));
        const AtlasDescription described = ReadAtlas(file);
        EXPECT_EQ(file.Error(), "") << atlas;
        known = atlases.emplace(atlas, std::set<std::string>()).first;
        for (auto& sprite : described.sprites) known->second.insert(sprite.name);
    }
    return known->second.contains(name);
}

// The failure is recorded at this place and not at the caller's, so the message has to name the
// key. The test goes on, and one run lists all missing texts that it meets.
void ExpectText(const std::string& key) {
    if (!HasText(key)) ADD_FAILURE() << "there is no text \"" << key << '"';
}
void ExpectSprite(const std::string& atlas, const std::string& name) {
    if (!HasSprite(atlas, name)) ADD_FAILURE() << atlas << " has no picture \"" << name << '"';
}

// The rows must have the ids 1, 2, 3 and so on, in this order. With 1, 2, 4 the third row is
// reported as "4 stands where 3 belongs". It stops there, because one gap shifts all rows behind
// it. Other tests rely on this when they count ids from 1 to the number of rows, or take row id -
// 1. An empty table passes.
template <class Row>
void ExpectIdsWithoutGaps(const char* table, const Rows<Row>& rows) {
    int id = 0;
    for (const Row& row : *rows)
        if (row.id != ++id) {
            ADD_FAILURE() << table << ": " << row.id << " stands where " << id << " belongs";
            return;
        }
}

// Searches row by row for one whose `field` equals `id`. Both must have exactly the same type, or
// the template doesn't match.
template <class Row, class Id>
bool Has(const Rows<Row>& rows, Id Row::* field, Id id) {
    return std::any_of(rows->begin(), rows->end(), [&](const Row& row) { return row.*field == id; });
}

// Returns whether such goods exist.
bool IsGoods(int type, int id) {
    const nSystemData& data = Data();
    // There are three groups: goods with a table, whose id must be in a row of it; currencies; and
    // goods that come in one kind only, whose id must be 0.
    switch (type) {
        // Currencies are recognized by their name's text: currency 7 exists if there is a text
        // "currency7". A new currency without a text therefore fails wherever it is given or asked
        // for as a price.
        case GoodsType::Currency: return HasText("currency" + std::to_string(id));
        case GoodsType::Weapon: return Has(data.sysGearWeapon, &dGear::id, id);
        case GoodsType::Treasure: return Has(data.sysGearTreasure, &dTreasure::id, id);
        // A spirit has the id of its pet, so both are looked up in the same table.
        case GoodsType::Pet:
        case GoodsType::PetSpirit: return Has(data.sysPet, &dPet::id, id);
        case GoodsType::ActiveSkill: return Has(data.sysCharSkillActive, &dSkillActive::id, id);
        case GoodsType::PassiveSkill: return Has(data.sysCharSkillPassive, &dSkillPassive::id, id);
        case GoodsType::Outfit: return Has(data.sysCostumeOutfit, &dCostume::id, id);
        case GoodsType::WeaponSkin: return Has(data.sysCostumeWeapon, &dCostume::id, id);
        case GoodsType::Box: return Has(data.sysBox, &dBox::id, id);
        case GoodsType::Icon: return Has(data.sysProfileIcon, &dIcon::id, id);
        case GoodsType::Title: return Has(data.sysProfileTitle, &dTitle::id, id);
        case GoodsType::AdsRemove:
        case GoodsType::GuildExp:
        case GoodsType::NightCoin:
        case GoodsType::Supply:
        case GoodsType::Blueprint:
        case GoodsType::ArenaTicket: return id == 0;
        // Relies on the dungeon tickets standing side by side in GoodsType. A type put between the
        // first and the last of them would pass as a ticket. Types that no case names and that lie
        // outside this range are not goods.
        default: return type >= GoodsType::GoldVaultTicket && type <= GoodsType::MaskTempleTicket && id == 0;
    }
}

// `source` is only for the message. An empty list is a failure too, so call this only where
// something must be given. A count of 0 or less fails even if the goods exist.
template <class Rewards>
void ExpectRealRewards(const std::string& source, const Rewards& rewards) {
    if (rewards.empty()) ADD_FAILURE() << source << " gives nothing";
    // Lists of other row types, such as nRewardLimit, work as well, since each element only has to
    // bind to a const nReward&.
    for (const nReward& reward : rewards)
        if (!IsGoods(reward.rewardType, reward.rewardId) || reward.rewardCount.Sign() <= 0)
            ADD_FAILURE() << source << " gives " << reward.rewardCount.ToString() << " of "
                          << reward.rewardType << '/' << reward.rewardId;
}

// `count` is the number of possible results, such as rarities or grades. It is checked besides the
// sum, because a list that lacks one chance can still add up to RateMax.
void ExpectChancesAddUp(const std::string& table, const std::vector<int>& chances, size_t count) {
    int sum = 0;
    for (const int chance : chances) sum += chance;
    EXPECT_EQ(sum, dConst::RateMax) << table;
    EXPECT_EQ(chances.size(), count) << table;
}

TEST(Tables, IdsHaveNoGapsAndNoTwoMissionsShareAStep) {
    const nSystemData& data = Data();
    ExpectIdsWithoutGaps("sysMonster", data.sysMonster);
    ExpectIdsWithoutGaps("sysBook", data.sysBook);
    ExpectIdsWithoutGaps("sysBookCount", data.sysBookCount);
    ExpectIdsWithoutGaps("sysBookSet", data.sysBookSet);
    ExpectIdsWithoutGaps("sysExtra", data.sysExtra);
    ExpectIdsWithoutGaps("sysExtraRarity", data.sysExtraRarity);
    ExpectIdsWithoutGaps("sysCharEnhanceGold", data.sysCharEnhanceGold);
    ExpectIdsWithoutGaps("sysCharEnhancePoint", data.sysCharEnhancePoint);
    ExpectIdsWithoutGaps("sysGearWeapon", data.sysGearWeapon);
    ExpectIdsWithoutGaps("sysGearTreasure", data.sysGearTreasure);
    ExpectIdsWithoutGaps("sysCharSkillActive", data.sysCharSkillActive);
    ExpectIdsWithoutGaps("sysCharSkillPassive", data.sysCharSkillPassive);
    ExpectIdsWithoutGaps("sysPet", data.sysPet);
    ExpectIdsWithoutGaps("sysCostumeOutfit", data.sysCostumeOutfit);
    ExpectIdsWithoutGaps("sysCostumeWeapon", data.sysCostumeWeapon);
    ExpectIdsWithoutGaps("sysCostumeOutfitSet", data.sysCostumeOutfitSet);
    ExpectIdsWithoutGaps("sysCostumeWeaponSet", data.sysCostumeWeaponSet);
    ExpectIdsWithoutGaps("sysProfileTitle", data.sysProfileTitle);
    ExpectIdsWithoutGaps("sysProfileIcon", data.sysProfileIcon);
    ExpectIdsWithoutGaps("sysQuestDaily", data.sysQuestDaily);
    ExpectIdsWithoutGaps("sysQuestRepeat", data.sysQuestRepeat);
    ExpectIdsWithoutGaps("sysQuestEvent", data.sysQuestEvent);
    ExpectIdsWithoutGaps("sysQuestMission", data.sysQuestMission);
    // The set starts with 0, so a mission with step 0 fails in the same way as one that repeats
    // another's step. The steps need not ascend or be without gaps.
    std::set<int> steps{0};
    for (const dMission& mission : *data.sysQuestMission)
        EXPECT_TRUE(steps.insert(mission.step).second) << "mission " << mission.id << " has step "
                                                       << mission.step << ", which is 0 or another mission's";
    ExpectIdsWithoutGaps("sysGuildMission", data.sysGuildMission);
}

TEST(Tables, StagesCanBeFought) {
    const nSystemData& data = Data();
    constexpr int perArea = 50;  // Also if players fight in fewer of them.
    // An area may have more rows than stages that are fought. The row whose id ends in stageMax is
    // the one with the boss, as the tests below assume.
    EXPECT_LE(data.constData->stageMax, perArea);
    // Areas are only ever whole, and nothing further is checked if that doesn't hold, since the
    // ids below are derived from blocks of 50.
    ASSERT_EQ(data.sysArea->size() % size_t(perArea), 0u);
    EXPECT_GE(data.sysArea->size(), 12u * 50);
    for (const dMonster& monster : *data.sysMonster) {
        EXPECT_TRUE(fs::exists(Content / "skeletons/mon" / (monster.path + ".xml"))) << monster.path;
        // One minimum stands for all four values: if it is above 0, so is each of them.
        EXPECT_GT(std::min({monster.atkSpeed, monster.movSpeed, monster.detRange, monster.range}), 0)
            << monster.id;
    }
    for (const dBg& background : *data.sysBackground) {
        EXPECT_TRUE(fs::exists(Content / "art/pictures/bg" / (background.path + ".xml"))) << background.path;
        EXPECT_GT(background.intensity, 0) << background.path << " is dark";
    }
    int n = 0;
    const dArea* before = nullptr;
    for (const dArea& stage : *data.sysArea) {
        SCOPED_TRACE(stage.id);
        // The hundreds are the area and the rest is the stage in it, both counted from 1. For n =
        // 0 this gives 0 + 100 + 0 + 1 = 101, for n = 49 it gives 150, and n = 50 starts the
        // second area with 100 + 100 + 0 + 1 = 201.
        EXPECT_EQ(stage.id, n / perArea * 100 + 100 + n % perArea + 1);
        n++;
        EXPECT_TRUE(Has(data.sysBackground, &dBg::id, stage.bgId));
        EXPECT_EQ(stage.monsterNormal.size(), 2u);
        EXPECT_EQ(stage.monsterEpic.size(), 2u);
        EXPECT_EQ(stage.monsterBoss.size(), 1u);
        for (const auto& kinds : {stage.monsterNormal, stage.monsterEpic, stage.monsterBoss})
            for (const int id : kinds) EXPECT_TRUE(Has(data.sysMonster, &dMonster::id, id)) << id;
        // A box id of 0 means that the stage drops no such box.
        for (const int box : {stage.normalBox, stage.gearBox, stage.accBox, stage.petBox})
            EXPECT_TRUE(box == 0 || IsGoods(GoodsType::Box, box)) << box;
        EXPECT_GE(stage.wave, 2);
        EXPECT_GT(stage.hp, 0);
        EXPECT_GT(stage.atk, 0);
        // From stage to stage, health, gold and experience may stay equal but must not fall. The
        // first stage has nothing to be compared with.
        if (before) {
            EXPECT_GE(stage.hp, before->hp);
            EXPECT_GE(stage.gold, before->gold);
            EXPECT_GE(stage.exp, before->exp);
        }
        before = &stage;
    }
}

// A player wins up to 200 stages on the first evening, and some 60 on each of the next days.
TEST(Tables, SomethingNewWaitsEveryFewStagesForTenDays) {
    constexpr int firstHour = 50, firstEvening = 200, tenDays = 800;  // Stages won in this time.
    std::set<int> backgrounds, crowds, elites, bosses;
    std::map<int, int> firstStages;
    int stage = 0, lastNewStage = 0;
    for (const dArea& row : *Data().sysArea) {
        // insert() tells whether the value was missing until now, so this is true only where a
        // background is first used.
        bool isNew = backgrounds.insert(row.bgId).second;
        ++stage;
        // The last stage fought in an area shows the boss in place of the elites. In the other
        // stages the boss list is filled too, but must not count as seen.
        const bool withBoss = row.id % 100 == Data().constData->stageMax;
        // Each list of monsters comes with the set that remembers its role. The sets are separate,
        // so a monster known from the crowd counts as new once more when it first comes as an
        // elite or a boss.
        for (const auto& [seen, kinds] :
             {std::pair{&crowds, &row.monsterNormal},
              withBoss ? std::pair{&bosses, &row.monsterBoss} : std::pair{&elites, &row.monsterEpic}})
            for (const int id : *kinds) {
                // With |= the insertion runs even if the stage is known to be new. A
                // short-circuiting || would skip it, and the monster would wrongly count as new in
                // a later stage.
                isNew |= seen->insert(id).second;
                // emplace() leaves an existing entry alone, so the id of the earliest stage
                // remains, whatever the monster's role there.
                firstStages.emplace(id, row.id);
            }
        // Stages beyond the ten days are still walked through rather than ending the loop, because
        // the check of the books below needs the first stage of every monster.
        if (!isNew || stage > tenDays) continue;
        // The limit depends on where the last new thing was, not on the current stage. After
        // something new in stage 48 the next must come by stage 55; after one in stage 50 it may
        // take until stage 64.
        EXPECT_LE(stage - lastNewStage, lastNewStage < firstHour      ? 7
                                        : lastNewStage < firstEvening ? 14
                                                                      : 25)
            << "too many stages without anything new before " << row.id;
        lastNewStage = stage;
    }
    // A monster that appears in no stage reads as 0 here, so its book fails unless its openStage
    // is 0 too.
    for (const dBook& book : *Data().sysBook)
        EXPECT_EQ(book.openStage, firstStages[book.monId])
            << "book " << book.id << " must open where its monster first appears";
}

// The book names the stages where a monster lives. From each of them on, the monster appears in at least four
// stages in a row. Bosses and the first named stage are exceptions.
TEST(Tables, TheBookNamesStagesWhereAMonsterStaysForAWhile) {
    // Books whose cntId is 3 or more count as those of bosses.
    constexpr int bossGroup = 3, minStages = 4;
    const auto& areas = *Data().sysArea;
    // `stage` is a position in the table, counted from 0, and not a stage's id. As in the test
    // above, the boss list counts only in an area's last fought stage and the elite list only in
    // the others.
    const auto appears = [&](size_t stage, int monster) {
        const dArea& row = areas.at(stage);
        const bool withBoss = row.id % 100 == Data().constData->stageMax;
        return std::ranges::count(row.monsterNormal, monster) > 0 ||
               std::ranges::count(withBoss ? row.monsterBoss : row.monsterEpic, monster) > 0;
    };
    for (const dBook& book : *Data().sysBook)
        for (size_t i = 1; i < book.spotStages.size(); ++i) {
            // StageNumber counts stages from 1, so one less is the position in the table. The loop
            // starts at i = 1 to leave out the first named stage.
            const auto first = size_t(Tables().StageNumber(book.spotStages[i]) - 1);
            // Ends at the first stage without the monster, or at the end of the table. If it
            // appears at positions 99 to 102, `end` stops at 103 and 103 - 99 = 4 stages are just
            // enough.
            size_t end = first;
            while (end < areas.size() && appears(end, book.monId)) ++end;
            EXPECT_GE(end - first, book.cntId < bossGroup ? minStages : 1)
                << "monster " << book.monId << " from " << book.spotStages[i];
        }
}

// Each floor of the tower is as strong as a stage. In the stages, its monsters first appear at most 20 stages
// after that one.
TEST(Tables, TheTowerShowsNoMonsterLongBeforeTheStages) {
    // One flat list holds the stages for the floors of all areas, so `number` runs on from area to
    // area. The access isn't checked here; that the list has one entry per floor is checked in
    // SideModesCanBeFought.
    const auto stagesOfFloors = Tables().ServerData().towerStages.begin();
    int number = 0;
    for (const dTowerSys& area : *Data().sysTower)
        for (const dTowerFloor& floor : area.floors) {
            // The increment comes after the access, so the message below counts floors from 1.
            const int stage = stagesOfFloors[number++];
            // Monster `id` is looked up in row id - 1 of the book, and at() throws for an id
            // without a row. For a floor as strong as stage 100, the monster's book must open by
            // stage 120.
            for (const int id : floor.mons)
                EXPECT_LE(Tables().StageNumber(Data().sysBook->at(size_t(id - 1)).openStage), stage + 20)
                    << "monster " << id << " on floor " << number;
        }
}

TEST(Tables, SideModesCanBeFought) {
    const nSystemData& data = Data();
    // Gathers the backgrounds of all side modes. Each must be new to the set, and at the end no
    // stage may use one of them, so a background tells players which mode they are in.
    std::set<int> backgrounds;
    // `kinds` is the number of kinds of common monsters that the dungeon's waves need.
    const auto check = [&](const char* name, const dDungeonInfo& dungeon, size_t kinds) {
        SCOPED_TRACE(name);
        EXPECT_GE(dungeon.monsterNormal.size(), kinds);
        for (const auto& list : {dungeon.monsterNormal, dungeon.monsterEpic, dungeon.monsterBoss}) {
            EXPECT_FALSE(list.empty());
            for (const int id : list) EXPECT_TRUE(Has(data.sysMonster, &dMonster::id, id)) << id;
        }
        EXPECT_TRUE(Has(data.sysBackground, &dBg::id, dungeon.bgId));
        EXPECT_TRUE(backgrounds.insert(dungeon.bgId).second) << "another mode has the same background";
        // The dungeon must open at a stage that exists; 0 isn't accepted here, unlike for offers
        // in the shop.
        EXPECT_TRUE(Has(data.sysArea, &dArea::id, dungeon.openStage));
        EXPECT_GT(dungeon.timeOut, 0);
        // Each level needs strictly more health than the one before it, so two equal levels fail.
        BigInt previousHealth;
        for (const nDiffRew& level : dungeon.diffs) {
            EXPECT_GT(level.monHp, previousHealth) << "level " << level.id << " isn't harder";
            previousHealth = level.monHp;
            EXPECT_GT(std::min({level.atkSpeed, level.movSpeed, level.detRange}), 0) << "level " << level.id;
            EXPECT_GT(level.monHp, 0) << "level " << level.id;
            // The level is named in the message, and SCOPED_TRACE above adds the dungeon, since
            // level ids repeat between dungeons.
            ExpectRealRewards(fmt::format("level {}", level.id), level.rewards);
        }
    };
    check("Gold Vault", *data.sysDgGold, 1);
    // The number at the end is the least number of common monsters, which differs by mode: the
    // waves here need five kinds and the trial needs three, while one is enough for the others.
    check("Stone Quarry", *data.sysDgReinStone, 5);
    check("Pet Meadow", *data.sysDgPet, 1);
    check("Bolt Factory", *data.sysDgAwakenStone, 1);
    check("Trial of Awakening", *data.sysDgAwaken, 3);
    check("Mask Temple", *data.sysDgRelic, 1);
    check("robot lab", data.sysDgRobot->front(), 1);
    // These three have no row that `check` could take. The && keeps a background that doesn't
    // exist out of the set. For the tower, only the first area's background is looked at.
    for (const int background : {data.sysPvp->bgId, data.sysGuild->bgId, data.sysTower->front().bgId})
        EXPECT_TRUE(Has(data.sysBackground, &dBg::id, background) && backgrounds.insert(background).second)
            << background;
    for (const dArea& stage : *data.sysArea) EXPECT_FALSE(backgrounds.contains(stage.bgId)) << stage.id;

    // One dungeon holds the levels of all robots, and each robot is taken to have as many as the
    // first. With 5 robots of 20 levels it would need 100 rows.
    EXPECT_EQ(data.sysDgRobot->front().diffs.size(),
              data.sysRobot->size() * data.sysRobot->front().levels.size());
    // Each awakening has a level of its own in the trial, so the two tables must grow together.
    EXPECT_EQ(data.sysAwaken->size(), data.sysDgAwaken->diffs.size());
    size_t floors = 0;
    for (const dTowerSys& area : *data.sysTower)
        for (const dTowerFloor& floor : area.floors) {
            ++floors;
            // A floor has a single reward, which is put into a list because the helper takes one.
            ExpectRealRewards("the tower", std::vector{floor.reward});
            for (const int id : floor.mons) EXPECT_TRUE(Has(data.sysMonster, &dMonster::id, id)) << id;
            // The type is an index into towerFights. As a size_t, a negative value becomes huge
            // and fails as well.
            EXPECT_LT(size_t(floor.stageType), Tables().ServerData().towerFights.size());
        }
    EXPECT_EQ(Tables().ServerData().towerStages.size(), floors);
}

// Checks that what an arcade season refers to exists, and that its ranks are covered down to the
// last player.
TEST(Tables, ArcadeSeasonsHaveABossAndBackgroundsAndEveryRankEarnsSomething) {
    const ServerTables& serverData = Tables().ServerData();
    for (const dArcadeSys& season : serverData.arcadeSeasons) {
        EXPECT_TRUE(Has(Data().sysMonster, &dMonster::id, season.monId)) << season.monId;
        for (const int background : {season.bgId1, season.bgId2})
            EXPECT_TRUE(Has(Data().sysBackground, &dBg::id, background)) << background;
        EXPECT_GT(season.timeOut, 0);
    }
    for (const dRankRew& band : serverData.arcadeRanks) ExpectRealRewards("the arcade", band.rewards);
    // The last band must reach to 100 percent. If it ended earlier or at a fixed rank, players
    // behind it would belong to no band.
    EXPECT_TRUE(serverData.arcadeRanks.back().isPercent && serverData.arcadeRanks.back().maxRank == 100);
}

TEST(Tables, EveryGuildThatRaidsEarnsSomething) {
    const auto& bands = Tables().ServerData().raidRanks;
    // With 100 guilds a rank is also its percentage, so rank 31 stands for 31 percent. This tries
    // bands given as ranks and those given as percentages with the same numbers.
    constexpr int guildCount = 100;
    int before = 0;
    for (const int rank : {1, 2, 3, 4, 30, 31, 61, guildCount}) {
        const dGuildRankRew* band = SeasonRules::FindRankReward(bands, rank, guildCount);
        // Stops the test if there is no band, because the pointer is used right below.
        ASSERT_NE(band, nullptr) << rank;
        for (const auto& rewards : {band->rewards1, band->rewards4, band->rewards11})
            ExpectRealRewards("the raid", rewards);
        // The distance from the first band is the index, which holds only while FindRankReward
        // returns a pointer into `bands` and not to a copy. As the ranks rise, the index may stay
        // or grow, so a worse rank can't land in a better band.
        const int index = int(band - bands.data());
        EXPECT_GE(index, before) << rank;
        before = index;
    }
}

// Every offer takes three different cards, and a picked skill or map doesn't come back. The player picks four
// active and two passive skills before the fight. For redraws, at least two more active skills and one more
// passive skill are left.
TEST(Tables, HordeNightCanBePlayed) {
    const nSystemData& data = Data();
    // Counted per kind. A kind that no row has reads as 0 in the sums below.
    std::map<eSelectionKinds, int> cards, offers;
    for (const HordeNightSelection& card : *data.sysHordeNightSelection) {
        cards[card.kind]++;
        // Only for cards with a skill is effectValue an id that must exist. For the others the
        // type is 0 and the value isn't looked up.
        const int type = card.kind == eSelectionKinds::ActiveSkill    ? GoodsType::ActiveSkill
                         : card.kind == eSelectionKinds::PassiveSkill ? GoodsType::PassiveSkill
                                                                      : 0;
        EXPECT_TRUE(type == 0 || IsGoods(type, card.effectValue)) << card.effectValue;
        if (card.effect != eSelection::None)
            ExpectText(fmt::format("HordeNight_special{}_name", int(card.effect)));
    }
    // Counts how many levels offer each kind. With six offers of active skills, 4 + 6 - 1 = 9 are
    // gone before the last one, which shows 3, and 2 must be left: the table needs 14 cards of
    // this kind.
    for (const dHordeNightLevels& level : *data.sysHordeNightLevels) offers[level.selectionType]++;
    // Each sum: cards that are picked before the last offer, those in it, and those that are left.
    EXPECT_GE(cards[eSelectionKinds::ActiveSkill], (4 + offers[eSelectionKinds::ActiveSkill] - 1) + 3 + 2);
    // The same sum for passive skills: four offers would need (2 + 4 - 1) + 3 + 1 = 9 cards.
    EXPECT_GE(cards[eSelectionKinds::PassiveSkill], (2 + offers[eSelectionKinds::PassiveSkill] - 1) + 3 + 1);
    // For maps and debuffs it is enough that a single offer can show three different cards.
    EXPECT_GE(cards[eSelectionKinds::Maps], 3);
    EXPECT_GE(cards[eSelectionKinds::debuff], 3);
    for (const dHordeNightArea& group : *data.sysHordeNightArea) {
        EXPECT_LE(group.monsterCount, 50) << "a group must fit into a wave";
        EXPECT_GT(std::min(group.mov, group.spd), 0);
        EXPECT_TRUE(Has(data.sysMonster, &dMonster::id, group.monsterKinds)) << group.monsterKinds;
    }
    EXPECT_LE(data.sysHordeNightReward->size(), 22u) << "higher grades have no text";
    // A potion's highest level is the number of steps in which it is brewed.
    EXPECT_EQ(data.sysHordeNightPotion->size(), size_t(data.constData->hordeNightEnhanceChance));
}

// A slow replaces the current one unless it is weaker, see CrowdControl.
TEST(Tables, NoSlowCutsALongerOneShort) {
    // One source of slowing, with its length and strength. `source` only serves the message.
    struct Slow {
        std::string source;
        int seconds, rate;
    };
    // Filled from three places: a skill's own effect, its two awakenings, and a card of the horde
    // night. A new source of slowing has to be added here, or it isn't compared.
    std::vector<Slow> slows;
    for (const dSkillActive& skill : *Data().sysCharSkillActive) {
        const std::string name = "skill " + std::to_string(skill.id);
        if (skill.debuffType == eSkillDebuff::DecMove)
            slows.push_back({name, int(skill.debuffTime), skill.debuffValue});
        // A slow that comes with an awakening has a strength of its own but lasts for the skill's
        // debuffTime, even if the skill itself doesn't slow.
        for (const auto& [type, rate] : {std::pair{skill.awakenType1, skill.awakenValue1},
                                         std::pair{skill.awakenType2, skill.awakenValue2}})
            if (type == eActiveType::DecMove) slows.push_back({name, int(skill.debuffTime), rate});
    }
    // The card's 60 seconds are written here and not read from its row. If its length changes in
    // the game, this number has to follow.
    for (const HordeNightSelection& card : *Data().sysHordeNightSelection)
        if (card.effect == eSelection::SlowEnemy) slows.push_back({"Sticky Floor", 60, card.effectValue});
    // A single slow would be compared only with itself, which proves nothing.
    ASSERT_GT(slows.size(), 1u);
    // Compares each slow with each, in both directions. It fails if the shorter one is at least as
    // strong: 2 seconds at rate 30 would end 5 seconds at rate 30, while 2 seconds at rate 20
    // would not replace it. Compared with itself, a slow passes, as the lengths are equal.
    for (const Slow& slow : slows)
        for (const Slow& longer : slows)
            EXPECT_TRUE(slow.seconds >= longer.seconds || slow.rate < longer.rate)
                << slow.source << " ends the slow of " << longer.source;
}

// Clothes that the player owns already are no gift.
TEST(Tables, EveryDailyGiftBringsSomethingToEverybody) {
    const auto isClothing = [](const nReward& reward) {
        return reward.rewardType == GoodsType::Outfit || reward.rewardType == GoodsType::WeaponSkin;
    };
    // all_of is true for an empty list, so a day without any reward fails here as well.
    for (const dAttend& board : *Data().sysAttend)
        for (const AttendReward& day : board.rewards)
            EXPECT_FALSE(std::ranges::all_of(day.rewards, isClothing))
                << "board " << board.attendType << ", day " << day.day;
}

TEST(Tables, ChancesAddUp) {
    const nSystemData& data = Data();
    const auto rarities = size_t(data.constData->rarityMax);
    // The summon levels of weapons, skills and pets have the same row type and need one chance for
    // each rarity. The loop runs over pointers to the tables, hence the two stars below.
    for (auto* levels : {&data.sysGachaWeaponCount, &data.sysGachaSkillCount, &data.sysGachaPetCount})
        for (const dGachaLevel& level : **levels)
            ExpectChancesAddUp(fmt::format("summon level from {} draws on", level.cnt), level.props,
                               rarities);
    ExpectChancesAddUp("grades of weapons", *data.sysGachaWeaponGrade, 4);
    ExpectChancesAddUp("grades of armor", *data.sysSupplyRateGrade, 4);
    for (const dSupply& level : *data.sysSupply)
        ExpectChancesAddUp(fmt::format("supply level for {} blueprints", level.buyingCnt), level.rateRarity,
                           rarities);
    // Here each row has one chance, unlike the tables above, where a row holds a whole list. So
    // the chances are gathered first.
    std::vector<int> extras, wheel;
    for (const dExtraRarity& rarity : *data.sysExtraRarity) extras.push_back(rarity.prop);
    ExpectChancesAddUp("extra abilities", extras, rarities);
    for (const nRewardLimit& prize : data.sysEventRoulette->props) wheel.push_back(prize.prop);
    // The wheel must have exactly eight prizes.
    ExpectChancesAddUp("the wheel", wheel, 8);
}

// These tables are searched for the last row at or below a value.
TEST(Tables, LevelsAscendFromTheirStart) {
    const nSystemData& data = Data();
    // The first row has the value `start`, or any if that is -1.
    const auto ascends = [](const char* table, const auto& rows, auto value, int start) {
        // Starting one below `start` lets the first row equal it. The comparison is strict, so two
        // rows with the same value fail: a search could only ever find one of them.
        int before = start - 1;
        for (const auto& row : *rows) {
            const int now = row.*value;
            EXPECT_GT(now, before) << table;
            before = now;
        }
        // front() is read only if a start is given, so a table with start -1 may even be empty.
        EXPECT_TRUE(start < 0 || rows->front().*value == start) << table;
    };
    // Totals and experience begin at 0, so a table that starts later would have no row for a new
    // player. The tables with -1 may start at any value, and treasure levels start at 1.
    ascends("sysCharSkillEnhance", data.sysCharSkillEnhance, &dTotalLvValue::totalLv, 0);
    ascends("sysGearEnhance", data.sysGearEnhance, &dTotalLvValue::totalLv, 0);
    ascends("sysBookEnhance", data.sysBookEnhance, &dTotalLvValue::totalLv, -1);
    ascends("sysGachaWeaponCount", data.sysGachaWeaponCount, &dGachaLevel::cnt, 0);
    ascends("sysGachaSkillCount", data.sysGachaSkillCount, &dGachaLevel::cnt, 0);
    ascends("sysGachaPetCount", data.sysGachaPetCount, &dGachaLevel::cnt, 0);
    ascends("sysGuildLv", data.sysGuildLv, &dGuildLv::exp, 0);
    ascends("sysBuff", data.sysBuff, &dAdBuff::exp, 0);
    ascends("sysMakeup", data.sysMakeup, &dMakeup::lv, -1);
    ascends("sysMakeupEnhance", data.sysMakeupEnhance, &dMakeupEnhance::lv, -1);
    ascends("sysGearTreasureAbilityInc", data.sysGearTreasureAbilityInc, &nLvAbilityInc::lv, 1);
    // Unlike `ascends`, this accepts neighbours with the same value.
    EXPECT_TRUE(std::is_sorted(data.sysPvp->tier.begin(), data.sysPvp->tier.end(),
                               [](auto& a, auto& b) { return a.condValue < b.condValue; }));
    // Each of the seven rarities has the same number of rows.
    EXPECT_EQ(data.sysPetAwakens->size() % 7, 0u);
    EXPECT_EQ(data.sysPetGrade->size(), 7u);
    EXPECT_EQ(data.sysCharSkillAwaken->size() % 7, 0u);
    // The rows divided by seven are the steps of one rarity, and there must be more of them than
    // SecondAwaken. With 35 rows there are 5 steps, so SecondAwaken could be at most 4.
    EXPECT_GT(data.sysCharSkillAwaken->size() / 7, size_t(data.constData->SecondAwaken));
}

// The bonus for the sum of all levels grows until the player has nearly every level that exists.
TEST(Tables, BonusesForTotalLevelsEndWhereTheLevelsDo) {
    const nSystemData& data = Data();
    // Active and passive skills count together, since their levels go into one sum.
    const auto skills = int(data.sysCharSkillActive->size() + data.sysCharSkillPassive->size());
    // Each entry has the name, the steps of the bonus, and the highest sum there can be: the
    // number of things times their highest level. The tables are held by reference and not copied.
    const std::tuple<const char*, const std::vector<dTotalLvValue>&, int> totals[] = {
        {"skills", *data.sysCharSkillEnhance, skills * data.sysCharSkillAwaken->back().maxLv},
        {"books", *data.sysBookEnhance, int(data.sysBook->size()) * data.constData->bookMaxLv}};
    for (const auto& [name, steps, all] : totals) {
        // A last step above the highest sum could never be reached, and one at 95 percent or less
        // would leave the last levels without a bonus. With 20 skills of 100 levels the sum is
        // 2000, so the last step must lie above 1900 and at most at 2000.
        EXPECT_LE(steps.back().totalLv, all) << name;
        EXPECT_GT(steps.back().totalLv, all * 0.95) << name;
    }
}

// The code relies on the order, ids or number of these rows.
TEST(Tables, RowsThatTheCodeReliesOnStayInPlace) {
    using enum eEffectType;
    const nSystemData& data = Data();
    // Takes the types of all rows, so that the comparisons below catch a missing or additional row
    // as well as a wrong order.
    const auto types = [](const auto& lines) {
        std::vector<eEffectType> list;
        for (auto& line : *lines) list.push_back(line.abilityType);
        return list;
    };
    EXPECT_EQ(types(data.sysCharEnhanceGold),
              (std::vector{AtkBase, HpBase, DefBase, Pierce, CrtRate, CrtDam}));
    EXPECT_EQ(types(data.sysCharEnhancePoint),
              (std::vector{AtkBase, HpBase, GoldDropRate, ExpDropRate, ChestDropRate, Mov, Spd}));
    // The loop below takes the boards by index, so the test can't go on with another number.
    ASSERT_EQ(data.sysAttend->size(), 3u);
    const size_t days[] = {10, 14, 7};
    for (size_t i = 0; i < 3; i++) {
        const dAttend& board = (*data.sysAttend)[i];
        EXPECT_EQ(board.attendType, int(i) + 1);
        // Only the second board, with 14 days, starts over.
        EXPECT_EQ(board.isRepeat, i == 1);
        EXPECT_EQ(board.rewards.size(), days[i]);
        for (auto& day : board.rewards)
            ExpectRealRewards(fmt::format("board {} day {}", i + 1, day.day), day.rewards);
    }
    // The first offer must stay the one that removes advertisements, limited to one purchase per
    // account.
    const dShop& first = data.sysShop->front();
    EXPECT_EQ(first.id, 1);
    EXPECT_EQ(first.shopType, eShopType::SpecialPack);
    EXPECT_EQ(first.rewards.front().rewardType, GoodsType::AdsRemove);
    EXPECT_EQ(first.refreshType, eRefreshType::Account);
    EXPECT_EQ(first.limitCnt, 1);
    // A fresh cPlayData has a title already set, and a row for it must exist.
    EXPECT_TRUE(Has(data.sysProfileTitle, &dTitle::id, cPlayData().playerTitle));
    // An event's id must equal the number of its move type, so new events can't simply be numbered
    // on.
    for (const dEvent& event : *data.sysEvent) EXPECT_EQ(event.id, int(event.moveType));
    // A reward's id is its place in the list, counted from 1. `place` starts over for each event.
    for (const dEventInfo* event : {&*data.sysEventTrade, &*data.sysEventRoulette})
        for (int place = 0; const nRewardLimit& reward : event->rewards) EXPECT_EQ(reward.id, ++place);
    EXPECT_EQ(data.sysArmorBaseValue->size(), 28u);  // Seven rarities with four grades each.
    // Each of the three tables has one coefficient for each of six parts.
    for (auto* parts :
         {&data.sysArmorCoefficientAtk, &data.sysArmorCoefficientDef, &data.sysArmorCoefficientHp})
        EXPECT_EQ((*parts)->size(), 6u);
}

TEST(Tables, EveryRewardAndPriceIsOfExistingGoods) {
    const nSystemData& data = Data();
    std::set<int> offers;
    for (const dShop& offer : *data.sysShop) {
        const std::string source = fmt::format("offer {}", offer.id);
        EXPECT_TRUE(offers.insert(offer.id).second) << source << " comes twice";
        ExpectRealRewards(source, offer.rewards);
        EXPECT_NE(offer.buyingType, GoodsType::Cash) << source;
        EXPECT_GT(offer.buyingCnt, 0) << source;
        // An openStage of 0 means that the offer is open from the start. Any other value must be a
        // stage's id.
        EXPECT_TRUE(offer.openStage == 0 || Has(data.sysArea, &dArea::id, offer.openStage)) << source;
        // Watching an advertisement is a way to pay without being goods, so it is accepted before
        // IsGoods is asked.
        EXPECT_TRUE(offer.buyingType == GoodsType::Ads || IsGoods(offer.buyingType, offer.buyingId))
            << source;
    }
    // Generic, because the tables have different row types that share these fields. A condValue of
    // 0 would ask for nothing, so the goal would be met from the start.
    const auto quests = [](const char* table, const auto& rows) {
        for (auto& quest : *rows) {
            const std::string source = fmt::format("{} {}", table, quest.id);
            EXPECT_GT(quest.condValue, 0) << source;
            ExpectRealRewards(source, quest.rewards);
        }
    };
    quests("daily quest", data.sysQuestDaily);
    quests("repeat quest", data.sysQuestRepeat);
    quests("event quest", data.sysQuestEvent);
    quests("guild mission", data.sysGuildMission);
    quests("mission", data.sysQuestMission);
    // The server only rewards daily and repeat quests whose progress it counts itself. A repeat quest whose
    // progress didn't start over would pay again and again.
    for (const dQuest& quest : *data.sysQuestDaily)
        EXPECT_TRUE(Goals::FindCountingRule(quest.condType)) << quest.id;
    for (const dQuest& quest : *data.sysQuestRepeat) {
        const Goals::CountingRule* rule = Goals::FindCountingRule(quest.condType);
        EXPECT_TRUE(rule && rule->IsRepeatable(nAchievement(quest, eContentType::RepeatQuest))) << quest.id;
    }
    for (const dPass& pass : *data.sysPass) {
        EXPECT_GT(pass.passUnit, 0) << pass.id;
        // A level has one free and one paid reward in plain fields and not in a list, so they are
        // checked one by one with IsGoods.
        for (const dPassLevel& level : pass.levels)
            EXPECT_TRUE(IsGoods(level.freeRewardType, level.freeRewardId) &&
                        IsGoods(level.paidRewardType, level.paidRewardId))
                << "pass " << pass.id << ", " << level.condValue;
    }
    ExpectRealRewards("exchange", data.sysEventTrade->rewards);
    ExpectRealRewards("seedling", data.sysEventRaise->rewards);
    ExpectRealRewards("a number of spins", data.sysEventRoulette->rewards);
    ExpectRealRewards("wheel", data.sysEventRoulette->props);
    ExpectRealRewards("gift", data.sysEventReward->rewards);
    for (const dPetSearch& area : *data.sysPetSearch) {
        EXPECT_EQ(area.rewards.size(), 2u) << area.area;
        ExpectRealRewards(fmt::format("expedition {}", area.area), area.rewards);
    }
    const ServerTables& serverData = Tables().ServerData();
    ExpectRealRewards("a new player", serverData.newPlayer);
    ExpectRealRewards("the welcome", serverData.welcome);
    for (const Coupon& coupon : serverData.coupons) ExpectRealRewards(coupon.code, coupon.rewards);
    for (const MailToEveryone& letter : serverData.mails) {
        EXPECT_TRUE(HasText(letter.header) && HasText(letter.title)) << letter.id;
        // Counts the letters with this id, the letter itself included, so any number but 1 means a
        // duplicate, and each letter with that id is reported.
        EXPECT_EQ(std::ranges::count(serverData.mails, letter.id, &MailToEveryone::id), 1) << letter.id;
    }
}

// Returns for each kind of goods the lowest price of one piece in gems, as a summon or in an offer that
// contains nothing else. Some goods have no such price.
std::map<std::pair<int, int>, double> GemPrices() {
    const dConst& constants = *Data().constData;
    // Starts with what one summon costs in gems, since a ticket stands for one summon. Offers in
    // the shop can only lower these prices.
    std::map<std::pair<int, int>, double> prices = {
        {{GoodsType::Currency, Currency::WeaponTicket}, double(constants.gachaWeaponPrice)},
        {{GoodsType::Currency, Currency::SkillTicket}, double(constants.gachaSkillPrice)},
        {{GoodsType::Currency, Currency::PetTicket}, double(constants.gachaPetPrice)},
        {{GoodsType::Currency, Currency::TreasureTicket}, double(constants.gachaTreasurePrice)}};
    for (const dShop& offer : *Data().sysShop) {
        // An offer with several goods doesn't tell what each of them costs, so only those with a
        // single reward give a price.
        if (offer.rewards.size() != 1 || offer.buyingId != Currency::Gems) continue;
        const nReward& goods = offer.rewards[0];
        // The price of one piece: 300 gems for 10 tickets make 30 each. The division is done in
        // double, or prices below one gem would become 0.
        const double price = offer.buyingCnt / double(goods.rewardCount.ToInt());
        // try_emplace leaves a known price as it is and returns its place, so the lower of the two
        // can be kept.
        const auto [known, added] = prices.try_emplace({goods.rewardType, goods.rewardId}, price);
        if (!added) known->second = std::min(known->second, price);
    }
    return prices;
}

// Players who were already past a step of the guide when it came in never got its reward. So each step may
// only ask them to use what the oldest steps gave until then, and newer ones behind the last of these.
TEST(Tables, TheGuideAsksNobodyToUseWhatHeNeverGot) {
    // Steps up to this number are the oldest ones. Newer steps have higher numbers, wherever they
    // stand in the table.
    constexpr int lastOldStep = 1019;
    // One thing that steps ask players to use. Progress for `inAll` is measured against everything
    // given so far, while `anew` needs goods that are still unspent. `startAmount` is what players
    // own before the guide, and `price` is how many pieces one use takes.
    struct Use {
        eCondition inAll, anew;
        int type, id;
        int oldRewards;  // What the oldest steps give together, which never changes.
        int startAmount = 0, price = 1;
    };
    using enum eCondition;
    // After the id come oldRewards, startAmount and price. Changing an ability takes 10 dice, so a
    // step that asks for 5 changes needs 50. None stands where there is no condition that counts
    // anew.
    constexpr Use uses[] = {
        {SupplyUse, SupplyUseNew, GoodsType::Supply, 0, 20, 5},
        {GachaWeapon, GachaWeaponNew, GoodsType::Currency, Currency::WeaponTicket, 80},
        {GachaSkill, GachaSkillNew, GoodsType::Currency, Currency::SkillTicket, 40},
        {GachaPet, GachaPetNew, GoodsType::Currency, Currency::PetTicket, 40},
        {GachaTreasure, GachaTreasureNew, GoodsType::Currency, Currency::TreasureTicket, 40},
        {UseDia, None, GoodsType::Currency, Currency::FreeGems, 26100, 400},
        {ChangeAbility, None, GoodsType::Currency, Currency::Dice, 50, 0, 10},
    };
    for (const Use& use : uses) {
        int oldRewards = 0, newRewards = 0, unused = 0;
        // Goes through the missions in table order. For weapon tickets, 80 come from the oldest
        // steps. If a newer step behind them gives 10, a step may ask for 90 in all or for 10
        // anew; after the latter, another anew has nothing left to use.
        for (const dMission& mission : *Data().sysQuestMission) {
            const int needed = mission.condValue * use.price;
            const bool anew = mission.condType == use.anew;
            if (anew || mission.condType == use.inAll) {
                // Checked before the step's own reward is added, because players get that only
                // after they finish the step.
                EXPECT_LE(needed, anew ? unused : use.startAmount + oldRewards + newRewards)
                    << "step " << mission.step;
            }
            if (anew) unused -= needed;
            int given = 0;
            for (const nReward& reward : mission.rewards)
                if (reward.rewardType == use.type && reward.rewardId == use.id)
                    given += reward.rewardCount.ToInt();
            if (mission.step <= lastOldStep) {
                oldRewards += given;
                // An old step behind newer ones may already have been passed by players who never
                // saw the newer ones. So what those gave doesn't count from here on.
                newRewards = unused = 0;
            } else {
                newRewards += given;
                unused += given;
            }
        }
        // Guards the amounts that older players received. If a reward of an old step is changed,
        // this fails, even if the steps still fit each other.
        EXPECT_EQ(oldRewards, use.oldRewards) << use.type << '/' << use.id;
    }
}

TEST(Tables, NoPackCostsMoreThanItsPartsElsewhere) {
    const auto prices = GemPrices();
    int compared = 0;
    for (const dShop& offer : *Data().sysShop) {
        // Offers with a single reward are what the prices come from, so only real packs are
        // compared.
        if (offer.rewards.size() < 2 || offer.buyingId != Currency::Gems) continue;
        double parts = 0;
        bool hasUnpricedGoods = false;
        for (const nReward& goods : offer.rewards) {
            const auto price = prices.find({goods.rewardType, goods.rewardId});
            // Goods without a price add nothing to the sum, so `parts` is then only a lower bound
            // for the pack's worth.
            hasUnpricedGoods |= price == prices.end();
            if (price != prices.end()) parts += price->second * goods.rewardCount.ToInt();
        }
        // A pack for 1000 gems whose known parts make 800 can't be judged if it also holds a title
        // without a price. If the known parts make 1200, it passes and counts.
        if (hasUnpricedGoods && parts < offer.buyingCnt)
            continue;  // The goods without a price may be worth the rest.
        EXPECT_LE(offer.buyingCnt, parts) << "offer " << offer.id;
        compared++;
    }
    // Without this, the test would still pass if nearly all packs were skipped for lack of prices.
    EXPECT_GE(compared, 15);
}

// Prices in some currencies rise so fast that a fixed amount of them is soon worth little.
TEST(Tables, MonthlyPacksContainNothingThatLosesItsWorth) {
    using namespace Currency;
    for (const dShop& offer : *Data().sysShop)
        for (const nReward& goods : offer.rewards) {
            if (offer.refreshType != eRefreshType::Monthly || goods.rewardType != GoodsType::Currency)
                continue;
            // The same six currencies are listed in the next test, and both lists must be kept
            // alike.
            for (const int currency : {Gold, GearStone, SkillStone, Pudding, Bolt, Might})
                EXPECT_NE(goods.rewardId, currency) << "offer " << offer.id;
        }
}

// The shop also sells tickets for dungeons, and players would compare what these bring with a fixed amount.
// Offers that can be bought only once, or for watching an advertisement, are exceptions.
TEST(Tables, NoFixedAmountOfWhatADungeonPaysIsSoldAgainAndAgain) {
    using namespace Currency;
    const auto losesItsWorth = [](const nReward& goods) {
        return goods.rewardType == GoodsType::Currency &&
               std::ranges::count(std::array{Gold, GearStone, SkillStone, Pudding, Bolt, Might},
                                  goods.rewardId) > 0;
    };
    for (const dShop& offer : *Data().sysShop) {
        // An offer limited to one purchase per account is not repeatable, and neither is one paid
        // with an advertisement. All others are.
        const bool isRepeatable =
            offer.refreshType != eRefreshType::Account && offer.buyingType != GoodsType::Ads;
        EXPECT_FALSE(isRepeatable && std::ranges::any_of(offer.rewards, losesItsWorth))
            << "offer " << offer.id;
    }
    // Trades in the event have no exceptions, unlike offers.
    EXPECT_TRUE(std::ranges::none_of(Data().sysEventTrade->rewards, losesItsWorth));
}

TEST(Tables, EveryBoxComesFromSomewhere) {
    const nSystemData& data = Data();
    // Gathers the boxes from stages, the pet dungeon, daily gifts, event quests and the event's
    // trades. Boxes from a new source fail until that source is added here.
    std::set<int> found;
    const auto collect = [&found](const auto& rewards) {
        for (const nReward& goods : rewards)
            if (goods.rewardType == GoodsType::Box) found.insert(goods.rewardId);
    };
    for (const dArea& stage : *data.sysArea)
        found.insert({stage.normalBox, stage.gearBox, stage.accBox, stage.petBox});
    for (const nDiffRew& level : data.sysDgPet->diffs) collect(level.rewards);
    for (const dAttend& board : *data.sysAttend)
        for (const AttendReward& day : board.rewards) collect(day.rewards);
    for (const auto& quest : *data.sysQuestEvent) collect(quest.rewards);
    collect(data.sysEventTrade->rewards);
    for (const dBox& box : *data.sysBox) EXPECT_TRUE(found.contains(box.id)) << "box " << box.id;
}

// What a level returns in gems and summon tickets is worth at most half the price of the dungeon's ticket.
// Only the first win of a level gives these. Players who buy a dungeon's tickets have won its first levels,
// so those are left out.
TEST(Tables, NoDungeonTicketPaysForItself) {
    constexpr size_t firstLevelCount = 5;
    const auto prices = GemPrices();
    const nSystemData& data = Data();
    // Each ticket with its dungeon. The tables are optional, so the loop goes through a pointer
    // and then the optional.
    const std::pair<int, const std::optional<dDungeonInfo>*> dungeons[] = {
        {GoodsType::GoldVaultTicket, &data.sysDgGold},
        {GoodsType::StoneQuarryTicket, &data.sysDgReinStone},
        {GoodsType::PetMeadowTicket, &data.sysDgPet},
        {GoodsType::BoltFactoryTicket, &data.sysDgAwakenStone},
        {GoodsType::MaskTempleTicket, &data.sysDgRelic}};
    for (const auto& [ticket, dungeon] : dungeons)
        for (const nDiffRew& level : (*dungeon)->diffs | std::views::drop(firstLevelCount)) {
            double returned = 0;
            for (const nReward& goods : level.rewards)
                if (goods.rewardId == Currency::FreeGems)
                    returned += double(goods.rewardCount.ToInt());
                else if (goods.rewardId == Currency::WeaponTicket)
                    returned += prices.at({goods.rewardType, goods.rewardId}) * goods.rewardCount.ToInt();
            // With a ticket for 100 gems and weapon tickets at 20, a level with 30 gems and one
            // weapon ticket returns 50, which is just allowed. A dungeon ticket without a price in
            // gems makes at() throw, which fails the test.
            EXPECT_LE(returned, prices.at({ticket, 0}) / 2) << "ticket " << ticket << " level " << level.id;
        }
}

// Popups about goods have a list "Where to get it", whose buttons can open a section of the shop.
TEST(Tables, SectionsOfTheShopSellWhatPlayersAreSentThereFor) {
    for (const GoodsKind& kind : GoodsKind::All())
        for (const eMoveType jump : kind.sources) {
            // Skips sources that lead somewhere else than to the shop. This needs the shop's
            // sections to stand together in eMoveType.
            if (jump < eMoveType::ShopEventPack || jump > eMoveType::ShopArcade) continue;
            // The sections must have the same order in eMoveType and eShopType: ShopEventPack is
            // section 0, and the one after it is 1.
            const int section = int(jump) - int(eMoveType::ShopEventPack);
            // Offers hand out gems as FreeGems, so both kinds of gems are looked for under that
            // id.
            const bool gems = kind.id == Currency::Gems || kind.id == Currency::BoughtGems;
            const bool sold = std::ranges::any_of(*Data().sysShop, [&](const dShop& offer) {
                if (int(offer.shopType) != section) return false;
                // Mileage isn't among the rewards of an offer but comes along with a purchase, so
                // any offer with mileage counts as selling it.
                if (kind.id == Currency::Mileage && offer.mileage > 0) return true;
                return std::ranges::any_of(offer.rewards, [&](const nReward& goods) {
                    return goods.rewardType == kind.type &&
                           goods.rewardId == (gems ? int(Currency::FreeGems) : kind.id);
                });
            });
            EXPECT_TRUE(sold) << kind.name << " in section " << section;
        }
}

TEST(Tables, WhatPlayersSeeHasTextsAndPictures) {
    const nSystemData& data = Data();
    struct TextGroup {
        const char* text;   // Its key, with {} for the id.
        const char* atlas;  // Null if there is no picture.
        const char* sprite;
        size_t count;
    };
    // Each group takes the ids to run from 1 to the number of rows. A table with other ids needs a
    // loop of its own, like those below.
    const TextGroup groups[] = {
        {"wp{}", nullptr, nullptr, data.sysGearWeapon->size()},
        {"trs{}", "atlasBagIcon", "trs{}", data.sysGearTreasure->size()},
        {"active{}", "atlasSkillIcon", "{}", data.sysCharSkillActive->size()},
        {"activedesc{}", nullptr, nullptr, data.sysCharSkillActive->size()},
        {"active{}_awaken1_desc", nullptr, nullptr, data.sysCharSkillActive->size()},
        {"active{}_awaken2_desc", nullptr, nullptr, data.sysCharSkillActive->size()},
        {"passivedesc{}", nullptr, nullptr, data.sysCharSkillPassive->size()},
        {"passive{}_awaken1_desc", nullptr, nullptr, data.sysCharSkillPassive->size()},
        {"passive{}_awaken2_desc", nullptr, nullptr, data.sysCharSkillPassive->size()},
        {"pet{}", "atlasPetIcon", "{}", data.sysPet->size()},
        {"petspirit{}", nullptr, nullptr, data.sysPet->size()},
        {"coscloth{}", "atlasCosIcon", "c{}", data.sysCostumeOutfit->size()},
        {"cosweapon{}", "atlasCosIcon", "w{}", data.sysCostumeWeapon->size()},
        {"cosclothset{}", nullptr, nullptr, data.sysCostumeOutfitSet->size()},
        {"cosweaponset{}", nullptr, nullptr, data.sysCostumeWeaponSet->size()},
        {"book{}", "atlasBookIcon", "{}", data.sysBook->size()},
        {"bookset{}", nullptr, nullptr, data.sysBookSet->size()},
        {"makeup{}", nullptr, nullptr, data.sysMakeup->size()},
        {"robot_name{}", nullptr, nullptr, data.sysRobot->size()},
        {"tier{}", nullptr, nullptr, data.sysPvp->tier.size()},
        {"profile_icon_name{}", "atlasPlayerIcon", "{}", data.sysProfileIcon->size()},
        {"profile_title_name{}", nullptr, nullptr, data.sysProfileTitle->size()},
    };
    for (const TextGroup& group : groups)
        for (size_t id = 1; id <= group.count; id++) {
            // The patterns come from the table above and not from literals, so fmt can't check
            // them when compiling and needs fmt::runtime. "active{}_awaken1_desc" with id 3 gives
            // "active3_awaken1_desc".
            ExpectText(fmt::format(fmt::runtime(group.text), id));
            if (group.atlas) ExpectSprite(group.atlas, fmt::format(fmt::runtime(group.sprite), id));
        }
    for (const GoodsKind& kind : GoodsKind::All()) {
        const bool currency = kind.type == GoodsType::Currency;
        // The row for all currencies needs none of these texts, and neither do goods without a source.
        if (currency ? kind.id == 0 : kind.sources.front() == eMoveType::None) continue;
        // Each currency has its own text, while all other goods of one type share the text of that
        // type.
        const std::string text =
            currency ? fmt::format("currency{}", kind.id) : fmt::format("item{}", kind.type);
        ExpectText(text);
        ExpectText(text + "_desc");
        if (currency) ExpectSprite("goodsicon", std::to_string(kind.id));
    }
    // Passive skills share an atlas with the active ones and are set apart by adding 1000: passive
    // skill 7 has the picture "1007".
    for (size_t id = 1; id <= data.sysCharSkillPassive->size(); id++)
        ExpectSprite("atlasSkillIcon", std::to_string(1000 + id));
    for (const char* atlas : {"atlasGuild", "atlasGuildLarge"}) {  // The parts of guild emblems.
        for (int color = 1; color <= data.constData->guildMarkBg; color++)
            ExpectSprite(atlas, std::to_string(1000 + color));
        for (int icon = 1; icon <= data.constData->guildMarkIcon; icon++)
            ExpectSprite(atlas, std::to_string(2000 + icon));
    }
    // The lines count from 0, unlike ids: with two lines, book 3 needs "bookdesc3_0" and
    // "bookdesc3_1".
    for (const dBook& book : *data.sysBook)
        for (int line = 0; line < data.constData->bookInfoCnt; line++)
            ExpectText(fmt::format("bookdesc{}_{}", book.id, line));
    for (const dBox& box : *data.sysBox) {
        ExpectText(fmt::format("box{}", box.id));
        ExpectSprite("atlasBagIcon", box.path);
    }
    for (const dShop& offer : *data.sysShop) {
        // Offers of clothes and weapon skins need no text of their own; the names of costumes are
        // checked in the groups above.
        if (offer.shopType != eShopType::CostumeCloth && offer.shopType != eShopType::CostumeWeapon)
            ExpectText(fmt::format("shop{}", offer.id));
        if (!offer.path.empty()) ExpectSprite("atlasShopIcon", offer.path);
        if (offer.shopType == eShopType::Dia) ExpectSprite("atlasShopIcon", fmt::format("gems{}", offer.id));
    }
    for (const dPass& pass : *data.sysPass) {
        // All event passes share the text "pass1", while other passes have one for each id.
        ExpectText(fmt::format("pass{}", pass.passType == PassType::Event ? 1 : pass.id));
        ExpectText(fmt::format("passcond{}", int(pass.condType)));
    }
    for (const dEvent& event : *data.sysEvent) {
        ExpectText(fmt::format("event{}", int(event.moveType)));
        ExpectSprite("atlasBanner", event.path);
    }
    for (const dBanner& banner : *data.sysBanner) ExpectSprite("atlasBanner", banner.path);

    // Gathered in a set, so each condition's text is checked once, however many goals use it. None
    // is taken out, because a row without a condition has nothing to describe.
    std::set<eCondition> conditions;
    const auto collect = [&](const auto& rows) {
        for (auto& row : *rows) conditions.insert(row.condType);
    };
    collect(data.sysQuestDaily);
    collect(data.sysQuestRepeat);
    collect(data.sysQuestEvent);
    collect(data.sysQuestMission);
    collect(data.sysGuildMission);
    collect(data.sysProfileIcon);
    collect(data.sysProfileTitle);
    conditions.erase(eCondition::None);
    for (const eCondition condition : conditions) ExpectText(fmt::format("cond{}", int(condition)));
}

// Makes the player reach, gain and do everything that the tables have.
void ReachEverything() {
    using namespace DataHandler;
    // Far beyond what the tables ask for, yet small enough for an int: even twice this amount,
    // 2,000,000,000, still fits, but three times doesn't.
    constexpr int many = 1'000'000'000;
    const nSystemData& data = Data();
    // Relies on the conditions being numbered from 0 without gaps up to Etc. Those from Etc on get
    // no record here.
    for (int kind = 0; kind < int(eCondition::Etc); kind++) AddRecord(static_cast<eCondition>(kind), many);
    PlayerDailyRecord->clearDailyQuest = int(data.sysQuestDaily->size());
    // Makes a state for each row, with the level set afterwards. The same level is used for all
    // rows, whatever their rarity.
    const auto rowsAtLevel = [](const auto& rows, int level) {
        std::vector<nIdLvInfo> all;
        for (auto& row : *rows) {
            all.emplace_back(row.id, 1);
            all.back().lv = level;
        }
        return all;
    };
    const auto ids = [](const auto& rows) {
        std::vector<int> all;
        for (auto& row : *rows) all.push_back(row.id);
        return all;
    };
    SetWeaponStates(rowsAtLevel(data.sysGearWeapon, data.sysGearAwaken->back().maxLv));
    SetTreasureStates(rowsAtLevel(data.sysGearTreasure, data.sysGearTreasure->front().maxLv));
    SetPetStates(rowsAtLevel(data.sysPet, data.sysPetAwakens->back().maxLv));
    SetBookStates(rowsAtLevel(data.sysBook, Const->bookMaxLv));
    std::vector<cSkill> activeSkills;
    for (const dSkillActive& skill : *data.sysCharSkillActive) {
        activeSkills.emplace_back(skill.id, true);
        activeSkills.back().level = data.sysCharSkillAwaken->back().maxLv;
    }
    SetActiveSkillStates(activeSkills);
    SetOwnedCostumes(ids(data.sysCostumeOutfit), ids(data.sysCostumeWeapon));
    const auto statsAtMax = [](const auto& rows) {
        std::vector<nIdLv> all;
        for (auto& stat : *rows) all.push_back({stat.id, stat.maxLv});
        return all;
    };
    SetGoldStatLevels(statsAtMax(data.sysCharEnhanceGold));
    SetPointStatLevels(statsAtMax(data.sysCharEnhancePoint));

    PlayData->playerLv = Const->playerMaxLv;
    PlayData->clearStage = data.sysArea->back().id;
    PlayData->weapon = 1;
    PlayData->skillPresets[0][0] = PlayData->armorPresets[0][0] = PlayData->petPresets[0][0] = 1;
    for (auto type :
         {eBattleType::GoldDungeon, eBattleType::EnhanceStoneDungeon, eBattleType::PetDungeon,
          eBattleType::AwakenStoneDungeon, eBattleType::AwakenDungeon, eBattleType::RelicDungeon}) {
        // `lv` goes one past the last level: with 20 levels it is 21, so that all of them count as
        // won.
        Dungeon& dungeon = *GetDungeon(type);
        dungeon.state->lv = int(dungeon.row->diffs.size()) + 1;
        dungeon.state->totalTry = dungeon.state->totalClear = dungeon.state->dailyClear = many;
    }
    SetRobotState({.type = 1, .lv = int(GetRobotRow(1).levels.size())});
    // The mine's reward lies a day after the fixture's fixed moment, so it isn't due yet.
    SetMineState({.lv = dungeons.mineLevels.Size(), .type = 1, .getAt = Today.AddDays(1)});
    PlaySupply->supplyLv = int(supply.levels.size());
    PlaySupply->supplyUsed = UsedGoods->diaFree = many;
    SetExpeditionState({.searchIndex = 1, .isSearching = true});
    conditions.autoSkills = true;
    StartBoost(0);
    // A floor is written as area * 100 + floor, so floor 10 of area 5 is 510. GetTowerFloorLast
    // takes a position counted from 0, hence the - 1.
    tower.state->clearFloor = tower.areas.back().area * 100 + GetTowerFloorLast(tower.areas.back().area - 1);
    tower.state->joinCnt = arena.state->totalTry = many;
    // Ten to the power of 20 no longer fits into 64 bits, so it is built as a BigInt.
    arcade.state->bestPoint = BigInt::PowerOfTen(20);
    night.state.joinCnt = 0;  // The remaining nights of today: all were played.
    night.state.bestRank = int(night.rewards.size());
    guild.membership->guildId = 1;
    guild.membership->reattendAt = Today.AddDays(1);
}

// Reads the global store, so ReachEverything must have run before. A goal counts as reachable if
// it is met at least once.
void ExpectReachable(const char* table, const nAchievement& goal) {
    // EventQuestDayClear asks for claimed event quests, and this player has claimed none.
    if (goal.condition == eCondition::None || goal.condition == eCondition::EventQuestDayClear) return;
    if (DataHandler::GetTimesMet(goal) <= 0)
        ADD_FAILURE() << table << ' ' << goal.id << " asks for " << goal.condValue << " of condition "
                      << int(goal.condition) << ", and nobody gets there";
}

// A new player's store, filled with the very answers that the client gets.
class NewPlayerTest : public testing::Test {
protected:
    NewPlayerTest() {
        // The list is static and shared by all tests of this fixture, so each starts by emptying
        // it.
        warnings.clear();
        // The clock and the server time are set apart from each other and must agree. Both are set
        // before the server answers, so that its answers already carry this time.
        Clock::UseVirtual(Today);
        TimeUtils::SetServerTime(Today);
        GameApi api(Tables(), folder_, 1);
        // All requests share one token, version and server. A wrong status is recorded, and the
        // body is still returned, so the message can show the server's answer.
        const auto send = [&](bool post, const char* path) {
            const ApiAnswer answer = api.Answer({.post = post,
                                                 .path = path,
                                                 .body = R"({"accessToken":"t","server":1})",
                                                 .token = "somebody.1",
                                                 .version = ProtocolVersion,
                                                 .server = 1});
            EXPECT_EQ(answer.status, 200) << path << answer.body;
            return answer.body;
        };
        // The login comes first, as the requests for the tables and the player's data use the same
        // account.
        send(true, "game/login");
        std::string error;
        auto system = Json::Read<nSystemData>(send(false, "game/system"), &error);
        auto play = Json::Read<nPlayData>(send(false, "game/play"), &error);
        EXPECT_TRUE(system && play) << error;
        // A constructor can't stop the test, so this only keeps the empty results from being used.
        // The test's body still runs, on a store that wasn't filled, and its failures then follow
        // from the one above.
        if (!system || !play) return;
        UseSaves(std::make_unique<SaveStore>(""));
        SaveFiles::SetServer(1);
        DataHandler::ResetAll();
        // Set after the reset, so that only warnings from filling the store and from the test
        // itself are gathered. `warnings` is static, so the lambda needs no capture.
        Log::SetSink([](LogLevel level, std::string_view text) {
            if (level >= LogLevel::Warning) warnings.emplace_back(text);
        });
        // The tables go in before the player's data, because these refer to rows by id.
        for (auto step : DataHandler::SystemDataSteps) step(*system);
        for (auto step : DataHandler::PlayDataSteps) step(*play);
    }
    // Undoes the global changes. Otherwise later tests in the same process would run with this
    // player's store, the virtual clock and the collecting log.
    ~NewPlayerTest() override {
        Log::SetSink(nullptr);
        DataHandler::ResetAll();
        Clock::UseDeviceClock();
        fs::remove_all(folder_);
    }
    inline static std::vector<std::string> warnings;

private:
    // The process id keeps test programs that run side by side out of each other's folders. Tests
    // within one process use the same name in turn, which is why the destructor removes the
    // folder.
    const fs::path folder_ = fs::temp_directory_path() / fmt::format("tables_{}", getpid());
};

TEST_F(NewPlayerTest, StartsWithBaseStatsAndWithoutWarnings) {
    const auto before = StatTotals::Instance.Attack();
    DataHandler::FillMissingFromBuiltIn();  // Nothing is missing, so nothing changes.
    EXPECT_EQ(StatTotals::Instance.Attack(), before);

    // What a hero without any growth brings into the first stage.
    EXPECT_EQ(StatTotals::Instance.Attack(), 100);
    EXPECT_EQ(StatTotals::Instance.Health(), 1000);
    EXPECT_EQ(StatTotals::Instance.Total(eEffectType::Spd), 1'000'000);
    EXPECT_EQ(StatTotals::Instance.Total(eEffectType::Mov), 1'000'000);
    EXPECT_EQ(StatTotals::Instance.Defense(), 0);
    // Shows that the store finds the first stage under its own id.
    EXPECT_EQ(DataHandler::GetArea(101).id, 101);
    // Comes last, so it also reports warnings that the calls above caused.
    for (auto& warning : warnings) ADD_FAILURE() << warning;
}

TEST_F(NewPlayerTest, CanReachEveryGoal) {
    ReachEverything();
    const nSystemData& data = Data();
    for (auto& quest : *data.sysQuestDaily)
        ExpectReachable("daily quest", nAchievement(quest, eContentType::DailyQuest));
    for (auto& quest : *data.sysQuestRepeat)
        ExpectReachable("repeat quest", nAchievement(quest, eContentType::RepeatQuest));
    for (auto& quest : *data.sysQuestEvent)
        ExpectReachable("event quest", nAchievement(quest, eContentType::EventQuest));
    for (auto& mission : *data.sysQuestMission) ExpectReachable("mission", nAchievement(mission));
    for (auto& title : *data.sysProfileTitle) ExpectReachable("title", nAchievement(title));
    for (auto& icon : *data.sysProfileIcon) ExpectReachable("icon", nAchievement(icon));
}

TEST_F(NewPlayerTest, StartsEveryDailyQuestAtZeroOnANewDay) {
    ReachEverything();
    Clock::Advance(TimeUtils::SecondsPerDay);
    // If the store saw no new day, the values below would say nothing about the reset, so the test
    // stops.
    ASSERT_TRUE(DataHandler::BeginNewDay());
    // ReachEverything has raised the records before, so a 0 shows that the progress was reset or
    // is measured from the new day on. A daily quest that counts over the player's whole life
    // fails here.
    for (auto& quest : *Data().sysQuestDaily)
        EXPECT_EQ(DataHandler::GetAchievementValue(nAchievement(quest, eContentType::DailyQuest)), 0)
            << "daily quest " << quest.id;
}

TEST_F(NewPlayerTest, CannotClaimTheSameProgressOfARepeatQuestTwice) {
    ReachEverything();
    for (auto& quest : *Data().sysQuestRepeat) {
        const nAchievement goal(quest, eContentType::RepeatQuest);
        // Notes as claimed exactly as many times as the goal is met, as after claiming everything.
        // The number is read before the state changes. If the quest was met 1000 times, 1000 are
        // claimed and none may remain.
        DataHandler::SetRepeatQuestState({.sid = quest.id, .totalCnt = DataHandler::GetTimesMet(goal)});
        EXPECT_EQ(DataHandler::GetTimesMet(goal), 0) << "repeat quest " << quest.id;
    }
}

TEST_F(NewPlayerTest, EveryPassIsListedAndEveryBookSetHasATab) {
    // Gathered in a set, so a pass that is listed twice can't make up for one that is missing.
    std::set<int> ids;
    for (const dPass* pass : DataHandler::GetAllPasses()) ids.insert(pass->id);
    EXPECT_EQ(ids.size(), Data().sysPass->size());
    // A sub tab of 0 is taken as having none, so the set couldn't be found under any tab.
    for (auto& set : *Data().sysBookSet)
        EXPECT_NE(DataHandler::GetSubTab(set.abilityType), 0) << "set " << set.id;
}

}  // namespace
