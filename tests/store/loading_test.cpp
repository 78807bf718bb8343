#include <csignal>
#include <ctime>
#include <filesystem>
#include <fstream>

#include "core/time_utils.h"
#include "data/records/currency.h"
#include "data/rules/goals.h"
#include "data/rules/ledger.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "store/derived/stat_totals.h"
#include "store/families/arcade.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/condition_rules.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "store/families/passes.h"
#include "store/families/pets.h"
#include "store/families/profile.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/shop.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "store/upkeep/new_day.h"
#include "store/upkeep/saving.h"
#include "tests/store/sample_answers.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;

namespace {

class LoadingTest : public StoreFixture {
protected:
    // Starts the game again. Nothing is left in memory, only in the files and on the server. On the server,
    // the sample player has level 7, 5000 gold, 30 free gems, 3 boxes with the id 1, 9 kills in book 1, and a
    // progress of 12 in pass 1.
    static void Restart(nPlayData play = SamplePlay()) {
        ResetAll();
        LoadSamples(SampleSystem(), std::move(play));
    }
    // Returns what a save sends to the server, without the times.
    static std::string Saved() {
        nSaveData data = GetSaveData();
        data.playUser->lastTime = data.playCurrency->lastTime = DateTime();
        return Json::Write(data);
    }
    static std::string Totals() { return Json::Write(GetStrengthInfo()); }
    // Loads a row twice, each time with another value.
    template <class Row>
    static void ExpectNewValue(void (*load)(std::vector<Row>), const OrderedMap<int, Row>& table,
                               int Row::* field) {
        for (const int value : {5, 6}) {
            Row row;
            row.id = 1;
            row.*field = value;
            load({row});
            EXPECT_EQ((*table.Find(1)).*field, value) << typeid(Row).name();
        }
    }
};

}  // namespace

// If server and store counted differently, the server would refuse a quest that is shown as met. Each counter
// gets a value of its own.
TEST_F(LoadingTest, TheServerCountsGoalsAsTheStoreDoes) {
    nPlayData play = SamplePlay();
    int next = 2;
    const auto fill = [&next](auto&... fields) { ((fields = next += 3), ...); };
    cTotalRecord& total = play.playRecordTotal.emplace();
    fill(total.attendCnt, total.stageClearCnt, total.changeAbility, total.monsterKill, total.gachaWeaponCnt,
         total.gachaTreasureCnt, total.gachaSkillCnt, total.gachaPetCnt, total.armorDecompCnt,
         total.composeWeaponCnt, total.renameCnt);
    total.playTime = 600;
    cDailyRecord& today = play.playRecordDaily.emplace();
    fill(today.attendCnt, today.monsterKill, today.gachaWeaponCnt, today.gachaTreasureCnt,
         today.gachaSkillCnt, today.gachaPetCnt, today.armorDecompCnt, today.composeWeaponCnt,
         today.enhanceGoldAtk, today.enhanceGoldHp, today.playTime);
    for (auto* dungeon : {&play.playDgGold, &play.playDgReinStone, &play.playDgAwakenStone, &play.playDgPet,
                          &play.playDgRelic}) {
        cPlayerDungeonInfo& run = dungeon->emplace();
        fill(run.lv, run.totalTry, run.totalClear, run.dailyClear);
    }
    for (nIdLv& line : *play.playCharEnhanceGold) fill(line.lv);
    play.playSupply = cSupplyData{.supplyUsed = 301, .supplyLv = 7};
    play.playArcade = cArcadePlay{.bestPoint = 401};
    fill(play.playUser->gachaWeaponLv, play.playUser->gachaSkillLv, play.playUser->gachaPetLv);
    play.playQuestDaily.emplace({cQuestDaily{.sid = 1, .cond = 2}, cQuestDaily{.sid = 2, .cond = 1}});
    play.playRecordDaily->clearDailyQuest = Goals::CountClaimed(*play.playQuestDaily);
    Restart(play);

    constexpr int wantedValue = 5, goalId = 1;
    int kinds = 0;
    for (int kind = 0; kind <= int(eCondition::Etc); kind++) {
        if (!Goals::FindCountingRule(eCondition{kind})) continue;
        kinds++;
        for (const eContentType content : {eContentType::DailyQuest, eContentType::Title}) {
            const nAchievement goal(content, eCondition{kind}, wantedValue, goalId);
            EXPECT_EQ(Goals::ValueOf(goal, Goals::Records::Of(play)), GetTotalAchievementValue(goal)) << kind;
        }
    }
    EXPECT_GT(kinds, 50);
}

TEST_F(LoadingTest, LoadingAgainChangesNothing) {
    Restart();
    const std::string totals = Totals(), saved = Saved();
    const std::vector<int> shop = GetShopIds(eShopType::General);
    EXPECT_GT(StatTotals::Instance.Attack(), BigInt(0));
    LoadSamples(SampleSystem(), SamplePlay());
    FillMissingFromBuiltIn();
    FillMissingFromBuiltIn();
    EXPECT_EQ(Totals(), totals);
    EXPECT_EQ(Saved(), saved);
    EXPECT_EQ(GetShopIds(eShopType::General), shop);
}

TEST_F(LoadingTest, ARowThatIsLoadedAgainHasItsNewValues) {
    ExpectNewValue(LoadPlayerIconTable, profile.icons, &dIcon::condValue);
    ExpectNewValue(LoadPlayerTitleTable, profile.titles, &dTitle::condValue);
    ExpectNewValue(LoadDailyQuestTable, quests.daily, &dQuest::condValue);
    ExpectNewValue(LoadRepeatQuestTable, quests.repeat, &dQuest::condValue);
    ExpectNewValue(LoadActiveSkillTable, skills.activeRows, &dSkillActive::coolTime);
    ExpectNewValue(LoadMonsterTable, stages.monsterRows, &dMonster::movSpeed);
}

// The sample player's totals, calculated by hand for each source.
TEST_F(LoadingTest, TheTotalsComeFromWhatThePlayerHas) {
    Restart();
    const StatTotals& totals = StatTotals::Instance;
    // The level of each trained stat is ten times its id.
    EXPECT_EQ(totals.Value(StatSource::Enhance, eEffectType::AtkBase), 10 * 10);
    EXPECT_EQ(totals.Value(StatSource::Enhance, eEffectType::HpBase), 100 * 20);
    // Defense is unlocked by a stat that comes later in the same table.
    EXPECT_EQ(totals.Value(StatSource::Enhance, eEffectType::DefBase), 2 * 30);
    EXPECT_EQ(totals.Value(StatSource::LevelPoint, eEffectType::AtkBase), 10 * 10);
    EXPECT_EQ(totals.Value(StatSource::LevelPoint, eEffectType::HpBase), 0);  // It needs player level 999.
    // Each of three pieces of armor gives 10 % of 3,000, the base value of its level.
    EXPECT_EQ(totals.Value(StatSource::ArmorBase, eEffectType::AtkBase), 3 * 300);
    // Three pieces of armor add 20,000 each. The other two sources add nothing to attack.
    EXPECT_EQ(totals.Value({StatSource::ArmorExtra, StatSource::AwakenExtra, StatSource::WeaponExtra},
                           eEffectType::AtkBuff),
              3 * 20000);
    // The bonuses are those for awakening level 2, a guild facility at level 2 and the first arena tier.
    EXPECT_EQ(totals.Value(StatSource::AwakenLevel, eEffectType::AtkBuff), 1000000);
    EXPECT_EQ(totals.Value(StatSource::Guild, eEffectType::AtkBuff), 2000000);
    EXPECT_EQ(totals.Value(StatSource::PvpTier, eEffectType::AtkBuff), 10000);
    EXPECT_EQ(totals.Value(StatSource::PvpTier, eEffectType::HpBuff), 20000);
    EXPECT_EQ(totals.Value(StatSource::Costume, eEffectType::AtkBuff),
              50000 + 50000 + 10000);  // An outfit, its set and a weapon skin.
    // The player owns weapons 1, 3, 5, 7 and 9, at a level equal to their id. Each adds rarity x level.
    EXPECT_EQ(totals.Value(StatSource::WeaponHave, eEffectType::AtkFinal),
              1 * 1 + 1 * 3 + 2 * 5 + 2 * 7 + 3 * 9);
    // 100 %, the weapon's bonus at level 1, and that of two more levels.
    EXPECT_EQ(totals.Total(eEffectType::DmgFinal), 1000000 + 13000 + 2 * 10000);
}

TEST_F(LoadingTest, ATableThatTheGameCantLiveWithIsNamedInTheLog) {
    static std::string log;
    Log::SetSink([](LogLevel, std::string_view text) { log = text; });
    const auto arePlayable = [](const std::string& tables) {
        return ArePlayable(Json::Read<nSystemData>("{" + tables + "}").value());
    };
    const std::string constants = R"("constData":{},)", gold = R"("sysCharEnhanceGold":[{"id":1}],)",
                      points = R"("sysCharEnhancePoint":[{"id":1}])", needed = constants + gold + points;
    EXPECT_TRUE(ArePlayable(SampleSystem()));
    EXPECT_TRUE(arePlayable(needed));
    const std::pair<const char*, std::string> faults[] = {
        {"constData", gold + points},
        {"sysCharEnhanceGold", constants + points},
        {"sysCharEnhancePoint", constants + gold + R"("sysCharEnhancePoint":[])"},
        {"sysGearWeapon", needed + R"(,"sysGearWeapon":[{"id":2}])"},
        {"sysPet", needed + R"(,"sysPet":[{"id":1},{"id":3}])"},
        {"sysQuestDaily", needed + R"(,"sysQuestDaily":[{"id":1},{"id":3},{"id":3}])"},
        {"sysQuestRepeat", needed + R"(,"sysQuestRepeat":[{"id":2}])"},
        {"sysQuestEvent", needed + R"(,"sysQuestEvent":[{"id":3}])"},
        {"sysGachaSkillCount", needed + R"(,"sysGachaWeaponCount":[{"cnt":0}])"},
        {"sysDgGold", needed + R"(,"sysDgGold":{"wave":2000000000})"},
        {"sysDgRobot", needed + R"(,"sysDgRobot":[{"wave":2000000000}])"},
        {"sysHordeNightArea", needed + R"(,"sysHordeNightArea":[{"monsterCount":2000000000}])"}};
    for (const auto& [table, tables] : faults) {
        EXPECT_FALSE(arePlayable(tables)) << table;
        EXPECT_TRUE(log.ends_with(table)) << log;
    }
    Log::SetSink({});
}

// A server may send rows that nobody can use. The others count.
TEST_F(LoadingTest, OddRowsAreLeftOut) {
    nSystemData system = Json::Read<nSystemData>(R"({"constData":{},
        "sysCharEnhanceGold":[null, {"id":1}], "sysCharEnhancePoint":[{"id":1}, null],
        "sysRobot":[null, {"type":2}, {"type":2000000000}, {"type":1}, {"type":1, "levels":[{"lv":1}]}],
        "sysShop":[{"id":1}, {"id":2, "rewards":[{}]}],
        "sysPet":[null, {"id":1}, {"id":2}, {"id":2}],
        "sysPass":[{"id":1, "passType":1, "passUnit":9, "condType":1}, {"id":2, "passType":1, "condType":2,
                    "levels":[{}]}, {"id":3, "passType":1, "passUnit":9, "condType":10, "levels":[{}]}]})")
                             .value();
    EXPECT_TRUE(ArePlayable(system));
    for (auto step : SystemDataSteps) step(system);
    EXPECT_EQ(charStats.goldStats.Size(), 1);
    EXPECT_EQ(charStats.pointStats.Size(), 1);
    ASSERT_EQ(robots.rows.Size(), 2);
    EXPECT_EQ(robots.rows.At(0).first, 1);
    EXPECT_EQ(robots.rows[1].levels.size(), 1u);
    EXPECT_FALSE(GetShop(1));
    EXPECT_TRUE(GetShop(2));
    EXPECT_EQ(GetPets().Size(), 2);
    EXPECT_EQ(passes.regular.Size(), 1);
    EXPECT_TRUE(GetPassById(3));
}

TEST_F(LoadingTest, RobotsMayComeInAnyOrderButWithoutAGap) {
    nPlayData play = SamplePlay();
    play.playRobot = {
        {.type = 2, .lv = 3}, {.type = 0, .lv = 9}, {.type = 1, .lv = 15}, {.type = 4, .lv = 1}};
    Restart(play);
    EXPECT_EQ(robots.states.Size(), 2);
    EXPECT_EQ(GetNewestRobot()->lv, 3);
    EXPECT_EQ(GetRobotTotalLevel(), 18);
    play.playRobot = {{.type = 2, .lv = 1}};
    Restart(play);
    ASSERT_NE(GetNewestRobot(), nullptr);
    EXPECT_FALSE(GetNewestRobot()->have);
}

// The server may list only what is under way, and in any order.
TEST_F(LoadingTest, ExpeditionsAndGiftsThatTheServerDoesntListHaventBegun) {
    nPlayData play = SamplePlay();
    play.playPetSearch = {{{.searchIndex = 3, .area = 5, .isSearching = true},
                           {.searchIndex = 2, .area = 4, .isSearching = true}}};
    play.playAttend = {{{.attendType = 2, .day = 3}}};
    Restart(play);
    FillMissingFromBuiltIn();
    const auto& expeditions = GetExpeditionStates();
    for (const auto& [index, area] : {std::pair(0, 0), {1, 4}, {2, 5}}) {
        EXPECT_EQ(expeditions[index].searchIndex, index + 1);
        EXPECT_EQ(expeditions[index].area, area);
        EXPECT_EQ(expeditions[index].isSearching, area != 0);
    }
    SetExpeditionState({.searchIndex = 2});  // Recalled.
    EXPECT_FALSE(expeditions[1].isSearching);
    EXPECT_FALSE(CanClaimGift(2)) << "the server has no boards of its own";
    ApplyClaimedGift({.attendType = 1, .day = 1});
    EXPECT_EQ(GetGiftBoardState(1).day, 1);
    play.playAttend->clear();  // Nothing has begun yet.
    Restart(play);
    LoadGiftBoardTable({{.attendType = 1, .rewards = {{.day = 1}}, .endAt = DateTime(2099, 1, 1)}});
    FillMissingFromBuiltIn();
    EXPECT_TRUE(CanClaimGift(1));
}

// The makers have restored a hero. Their server stores what it gets, and sends that back.
TEST_F(LoadingTest, AServersCopyReplacesTheDevicesOnlyOnce) {
    nPlayData server = SamplePlay();
    Restart(server);
    AddGold(1000);
    Clock::Advance(10);
    SaveChanges();
    server.playUser->forceOverwrite = true;
    Restart(server);
    EXPECT_EQ(Goods->gold, BigInt(5000));
    server.playUser = GetSaveData().playUser;
    Clock::Advance(10);
    AddGold(77);
    SaveChanges();
    Restart(server);
    EXPECT_EQ(Goods->gold, BigInt(5077));
}

// Nobody could claim what only the game itself has.
TEST_F(LoadingTest, AServerMayLackRepeatQuestsAndAllButOnePass) {
    nSystemData system = SampleSystem();
    system.sysQuestRepeat->clear();
    std::erase_if(*system.sysPass, [](const dPass& pass) { return pass.passType != PassType::Event; });
    LoadSamples(std::move(system), SamplePlay());
    FillMissingFromBuiltIn();
    EXPECT_TRUE(GetRepeatQuests().IsEmpty());
    EXPECT_FALSE(GetDailyQuests().IsEmpty());
    EXPECT_TRUE(passes.regular.IsEmpty());
    EXPECT_TRUE(passes.event);
}

TEST_F(LoadingTest, NoPassIsMadeUpWhenTheServersLastHasEnded) {
    nSystemData system = SampleSystem();
    std::erase_if(*system.sysPass, [](const dPass& pass) { return pass.passType != PassType::Event; });
    for (dPass& pass : *system.sysPass) pass.endAt = TimeUtils::Now();
    LoadSamples(std::move(system), SamplePlay());
    FillMissingFromBuiltIn();
    EXPECT_TRUE(GetAllPasses().empty());
}

TEST_F(LoadingTest, BuiltInPassesHaveTheProgressOfTheDevice) {
    const auto start = [] {
        ResetAll();
        nSystemData system = SampleSystem();
        system.sysPass.reset();
        LoadSamples(std::move(system), SamplePlay());
        FillMissingFromBuiltIn();
    };
    start();
    AddPassProgress(eCondition::MonsterCnt, 19);
    SaveData();
    start();
    EXPECT_EQ(GetPassById(1)->progress, 19);
}

TEST_F(LoadingTest, WithoutAServerTheGameIsComplete) {
    FillMissingFromBuiltIn();
    EXPECT_TRUE(PlayData);
    EXPECT_EQ(PlayData->curStage, 101);
    EXPECT_FALSE(stages.areas.empty());
    EXPECT_TRUE(inventory.boxes);
    EXPECT_EQ(GetBoxCounts().Size(), inventory.boxRows.Size());
    EXPECT_EQ(arcade.bossHealths.front().ToString(), "1000");
    EXPECT_EQ(arcade.bossHealths.back().ToString(), "100000000000000000000");
    const std::string totals = Totals();
    FillMissingFromBuiltIn();
    EXPECT_EQ(Totals(), totals);
}

TEST_F(LoadingTest, WhatWasPlayedSurvivesARestart) {
    Restart();
    FillMissingFromBuiltIn();
    // None of these changes reaches the server.
    Clock::Advance(10);
    AddGold(77);
    AddBox(1, 4);
    AddPlayerExp(GetExpForNextLevel(7));
    ClearStage(true);
    EquipAwakenPreset(2);
    const int stage = PlayData->curStage, cleared = PlayData->clearStage, level = PlayData->playerLv;
    SaveChanges();
    Clock::Advance(1);
    Restart();
    EXPECT_EQ(Goods->point, 1);  // The point for the new level, which the server hasn't seen.
    EXPECT_TRUE(player.needsServerSave && player.hasNewPoints);
    EXPECT_EQ(Goods->gold, BigInt(5077));
    EXPECT_EQ(GetBoxCount(1), 7);
    EXPECT_EQ(PlayData->curStage, stage);
    EXPECT_EQ(PlayData->clearStage, cleared);
    EXPECT_EQ(PlayData->playerLv, level);
    EXPECT_EQ(awakening.state->usePreset, 2);

    SaveData();
    const std::string saved = Saved();
    nPlayData server = SamplePlay();  // The save has reached the server.
    nSaveData body = GetSaveData();
    server.playUser = body.playUser;
    server.playCurrency = body.playCurrency;
    server.playBox = body.playBox;
    Restart(server);
    EXPECT_EQ(Saved(), saved);
    EXPECT_FALSE(player.needsServerSave);
}

// After being killed at any moment, the game continues with a state that is at most a second old.
TEST_F(LoadingTest, AKilledProcessLosesAtMostASecond) {
    const auto folder = std::filesystem::temp_directory_path() / "store_killed_test";
    for (int seconds : {0, 1, 3}) {
        std::filesystem::remove_all(folder);
        auto play = [&] {
            UseSaves(std::make_unique<SaveStore>(folder.string()));
            Restart();
            FillMissingFromBuiltIn();
            SaveData();
            Saves().Flush();
            for (int second = 0; second <= seconds; second++) {
                if (second > 0) Saves().Advance(1);
                Clock::Advance(1);
                AddGold(1);
                AddBox(1, 1);
                AddPlayerExp(GetExpForNextLevel(PlayData->playerLv));
                SaveChanges();
            }
            raise(SIGKILL);
        };
        EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");
        UseSaves(std::make_unique<SaveStore>(folder.string()));
        Clock::Advance(60);
        Restart();
        // The player gained 1 gold, a box and a level every second, but the last gain wasn't written yet.
        EXPECT_EQ(Goods->gold, BigInt(5000 + seconds));
        EXPECT_EQ(GetBoxCount(1), 3 + seconds);
        EXPECT_EQ(PlayData->playerLv, 7 + seconds);
    }
    UseSaves(std::make_unique<SaveStore>(""));
    std::filesystem::remove_all(folder);
}

// The server sends everything that the player has gained and leveled up, so the totals must be the same.
TEST_F(LoadingTest, TotalsAfterPlayingAreThoseOfTheNextStart) {
    Restart();
    AddGoods({{GoodsType::Weapon, 2, 1},
              {GoodsType::Treasure, 2, 1},
              {GoodsType::Pet, 2, 1},
              {GoodsType::ActiveSkill, 3, 1},
              {GoodsType::Outfit, 5, 1}});
    SetWeaponStates({nIdLvInfo(4, true, 3)});  // Weapon 4 was combined from others.
    SetWeaponLevel(3, 8);
    EquipWeapon(5);
    SetPetLevel(1, 6);
    SetSkillLevel(GoodsType::ActiveSkill, 1, 60);
    RemoveArmor(GoodsType::ArmorUniform, 2120);
    UpdateBookLevelById(1, 4);
    const std::string totals = Totals();

    nPlayData server = SamplePlay();
    server.playUser = *PlayData;
    server.playGearWeapon->clear();
    for (auto& [id, weapon] : GetWeapons()) server.playGearWeapon->push_back(nIdLvInfo(weapon));
    auto copyHoldings = [](auto& rows, auto& holdings) {
        holdings->clear();
        for (auto& [id, row] : rows) {
            nIdLvInfo info(id, row.have, row.count);
            info.lv = row.level;
            holdings->push_back(info);
        }
    };
    copyHoldings(GetTreasures(), server.playGearTreasure);
    copyHoldings(GetPets(), server.playPet);
    server.playCharSkillActive->clear();
    for (auto& [id, skill] : skills.actives) server.playCharSkillActive->push_back(skill);
    server.playCostumeOutfit->push_back(5);
    server.playArmorUniform->erase(server.playArmorUniform->begin());
    (*server.playBook)[0].lv = 4;
    UseSaves(std::make_unique<SaveStore>(""));  // Another device has no files.
    Restart(server);
    EXPECT_EQ(Totals(), totals);
}

// The server's copy is of 10:00, at level 7 with stage 111 cleared. A copy with a lower level and no
// later stage cleared is outdated, whatever its time.
TEST_F(LoadingTest, EachValueFollowsItsOwner) {
    const struct {
        const char* name;
        int hour, level, cleared;  // The time, level and last cleared stage of the device's copy.
        bool serverForces, deviceWins;
        bool largerWins;  // Applies to values that only grow.
    } cases[] = {
        {"older files", 9, 7, 111, false, false, true},
        {"the same time", 10, 7, 111, false, true, true},
        {"newer files", 11, 7, 111, false, true, true},
        {"an outdated game that saved last", 11, 1, 0, false, false, true},
        {"the server has the save of an outdated game", 9, 50, 900, false, true, true},
        {"the last win reached the server only", 11, 7, 110, false, true, true},
        {"the server overrides the device", 11, 50, 900, true, false, false},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        UseSaves(std::make_unique<SaveStore>(""));
        Clock::UseVirtual(DateTime(2024, 3, 5, c.hour, 0, 0));
        Restart();
        PlayData->playerLv = c.level;
        PlayData->clearStage = c.cleared;
        PlayData->stageRepeat = true;
        Goods = cGoodsData{.diaFree = 999, .gold = 123};
        AddBox(1, 85);
        FillSkillSlot(0, 0, 2);
        AddPassProgress(eCondition::MonsterCnt, 19);
        AddRecord(eCondition::MonsterCnt, 19);
        CountBookKill(GetBookById(1)->monId);
        SaveData();

        nPlayData server = SamplePlay();
        server.playUser->forceOverwrite = c.serverForces;
        Clock::UseVirtual(Noon);
        // A value that lost at the first start doesn't return at the second.
        for (int start = 0; start < 2; start++) {
            Restart(server);
            EXPECT_EQ(PlayData->playerLv, c.largerWins ? std::max(c.level, 7) : 7);
            EXPECT_EQ(PlayData->clearStage, c.largerWins ? std::max(c.cleared, 111) : 111);
            EXPECT_TRUE(PlayData->stageRepeat);
            EXPECT_EQ(Goods->diaFree, 30);
            EXPECT_EQ(Goods->gold, BigInt(c.deviceWins ? 123 : 5000));
            EXPECT_EQ(GetBoxCount(1), c.deviceWins ? 88 : 3);
            EXPECT_EQ(PlayData->skillPresets[0][0], c.deviceWins ? 2 : -1);
            EXPECT_EQ(PlayerDailyRecord->monsterKill, c.largerWins ? 19 : 0);
            EXPECT_EQ(PlayerTotalRecord->monsterKill, c.largerWins ? 19 : 0);
            EXPECT_EQ(GetPassById(1)->progress, c.largerWins ? 31 : 12);
            EXPECT_EQ(GetBookById(1)->cnt, c.largerWins ? 10 : 9);
            EXPECT_EQ(GetPassById(2)->progress, PlayData->playerLv)
                << "pass 2 counts the player's level, and the server sent no state of it";
        }
    }
}

// The device would save what it begins anew on the server, too.
TEST_F(LoadingTest, WhatAnAnswerLacksIsTakenFromTheDevice) {
    Restart();
    AddGold(77);
    AddLevelPoints(4);
    AddRecord(eCondition::MonsterCnt, 19);
    boosts.state = cAdBuffLevel{.atkLv = 2, .atkExp = 50};
    SaveData();
    nPlayData incomplete = SamplePlay();
    incomplete.playCurrency.reset();
    incomplete.playRecordTotal.reset();
    incomplete.playRecordDaily.reset();
    Restart(incomplete);
    EXPECT_EQ(Goods->gold, BigInt(5077));
    EXPECT_EQ(Goods->diaFree, 30);
    EXPECT_EQ(Goods->point, 4);
    EXPECT_EQ(PlayerTotalRecord->monsterKill, 19);
    EXPECT_EQ(PlayerDailyRecord->monsterKill, 19);
    EXPECT_EQ(boosts.state->atkExp, 50);
}

TEST_F(LoadingTest, YesterdaysDailyCountersAreNeitherSentNorLoaded) {
    Restart();
    AddRecord(eCondition::MonsterCnt, 19);
    SaveChanges();
    Clock::UseVirtual(TimeUtils::NextDay());
    EXPECT_FALSE(GetSaveData().playRecordDaily);
    Restart();
    EXPECT_EQ(PlayerDailyRecord->monsterKill, 0);
    EXPECT_EQ(PlayerTotalRecord->monsterKill, 19);
    EXPECT_FALSE(BeginNewDay()) << "the start has begun it already";
}

cLedger LedgerWithResets(int count) {
    return {.lines = {{.type = Ledger::PointReset, .granted = count}}};
}

// Stat 1 is at level 10. The player buys five more levels with points, and then the game is killed. A reset
// sets the stat to level 1 and returns the points for the other 14 levels.
TEST_F(LoadingTest, PointsAreNeitherLostNorGivenTwice) {
    using enum PaidWith;
    const struct {
        const char* name;
        void (*afterPurchase)();
        int resets, level, points;
    } cases[] = {
        {"no request was sent yet", [] {}, 0, 15, 0},
        {"the request failed", [] { RefundStatLevelsAbove(Points, 1, 10); }, 0, 10, 5},
        {"another purchase was answered meanwhile", [] { SetCurrencyState({.point = 5}); }, 0, 15, 0},
        {"a reset was answered", [] { ApplyLedger(LedgerWithResets(1)); }, 1, 1, 14},
        {"the answer to a reset was lost", [] {}, 1, 1, 14},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.name);
        UseSaves(std::make_unique<SaveStore>(""));
        nPlayData server = SamplePlay();
        server.playCharEnhancePoint = {{{1, 10}, {2, 1}}};
        Restart(server);
        AddLevelPoints(5);
        ASSERT_TRUE(BuyStatLevels(Points, 1, 5));
        c.afterPurchase();
        SaveChanges();
        server.playLedger = LedgerWithResets(c.resets);
        Restart(server);
        EXPECT_EQ(GetPointStatLevel(1), c.level);
        EXPECT_EQ(Goods->point, c.points);
    }
}

TEST_F(LoadingTest, CoinsThatTheServerChargedStaySpent) {
    nPlayData server = SamplePlay();
    server.playEventTrade = cEventItem{.sid = 202403, .item = 100};
    Restart(server);
    AddEventCoins(GoodsType::TradeCoin, 7);
    Ledger::AddChange(server.playLedger.emplace(), GoodsType::TradeCoin, 0, -30);
    ApplyLedger(*server.playLedger);
    SetEventState(GoodsType::TradeCoin, {.sid = 202403, .item = 70, .itemUsed = 30});
    EXPECT_EQ(events.trade.state->item, 77);
    SaveChanges();
    server.playEventTrade = cEventItem{.sid = 202403, .item = 50, .itemUsed = 50};
    // The answer to this purchase was lost.
    Ledger::AddChange(*server.playLedger, GoodsType::TradeCoin, 0, -20);
    Restart(server);
    EXPECT_EQ(events.trade.state->item, 57);
    server.playEventTrade = cEventItem{.sid = 202404};  // The next event begins without coins.
    Restart(server);
    EXPECT_EQ(events.trade.state->item, 0);
}

// The files are from a time with an empty ledger. Then the server kept none, and the game added the gold
// itself. When the server keeps a ledger again, it already counts this gold.
TEST_F(LoadingTest, ANewLedgerAddsNothingThatCameWithoutOne) {
    nPlayData server = SamplePlay();
    Restart(server);
    server.playLedger.reset();
    Restart(server);
    const BigInt before = Goods->gold;
    AddGoodsWithoutLedger({{GoodsType::Currency, Currency::Gold, 50}});
    SaveChanges();
    Ledger::AddChange(server.playLedger.emplace(), GoodsType::Currency, Currency::Gold, 50);
    Restart(server);
    EXPECT_EQ(Goods->gold, before + 50);
}

TEST_F(LoadingTest, AnotherAccountsFilesAreSetAside) {
    Restart();
    FillMissingFromBuiltIn();
    Clock::Advance(10);
    AddGold(77);
    AddPlayerExp(GetExpForNextLevel(7));
    EquipAwakenPreset(2);

    SaveChanges();
    nPlayData other = SamplePlay();
    other.playUser->userCode = "OTHER";
    Restart(other);
    EXPECT_EQ(PlayData->playerLv, 7);
    EXPECT_EQ(Goods->gold, BigInt(5000));
    EXPECT_EQ(awakening.state->usePreset, 0);
    AddGold(1);
    SaveChanges();
    Restart(other);
    EXPECT_EQ(Goods->gold, BigInt(5001));

    Restart();  // The first account plays again.
    EXPECT_EQ(PlayData->playerLv, 8);
    EXPECT_EQ(Goods->gold, BigInt(5077));
}

// Values in a damaged file come from the server, all others from this device. The player's level is in both
// "pg1" and "pd1".
TEST_F(LoadingTest, ADamagedFileLeavesTheServersCopy) {
    const auto folder = std::filesystem::temp_directory_path() / "store_test";
    const struct {
        const char* damaged;
        int gold, boxes, pass, level;
    } cases[] = {
        {"pg1", 5000, 7, 20, 8}, {"pb1", 5077, 3, 20, 8}, {"cps1", 5077, 7, 12, 8}, {"pd1", 5077, 7, 20, 8}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.damaged);
        std::filesystem::remove_all(folder);
        UseSaves(std::make_unique<SaveStore>(folder.string()));
        Restart();
        Clock::Advance(10);
        AddGold(77);
        AddBox(1, 4);
        AddPassProgress(eCondition::MonsterCnt, 8);
        AddPlayerExp(GetExpForNextLevel(7));
        SaveData();
        UseSaves(std::make_unique<SaveStore>(""));  // Writes the files.
        int found = 0;
        for (auto& file : std::filesystem::directory_iterator(folder))
            if (file.path().stem() == c.damaged) {
                std::ofstream(file.path()) << "{ \"half a fi";
                found++;
            }
        EXPECT_EQ(found, 1);

        Log::SetSink([](LogLevel, std::string_view) {});
        UseSaves(std::make_unique<SaveStore>(folder.string()));
        Restart();
        Log::SetSink({});
        EXPECT_EQ(Goods->gold, BigInt(c.gold));
        EXPECT_EQ(GetBoxCount(1), c.boxes);
        EXPECT_EQ(GetPassById(1)->progress, c.pass);
        EXPECT_EQ(PlayData->playerLv, c.level);
        EXPECT_EQ(Goods->point, 1) << "the point for the new level";
        UseSaves(std::make_unique<SaveStore>(""));
    }
    std::filesystem::remove_all(folder);
}

TEST_F(LoadingTest, NothingIsSavedAfterADeletion) {
    Restart();
    FillMissingFromBuiltIn();
    SaveData();
    const std::string playData = SaveFiles::playData, goodsUsed = SaveFiles::goodsUsed;
    DeletePlayerFiles(1);
    SaveData();
    AddGold(1);
    EXPECT_FALSE(Saves().HasKey(cPlayData::PrefsKey, playData));
    EXPECT_FALSE(Saves().HasKey(cGoodsData::PrefsKey, goodsUsed));
}

TEST_F(LoadingTest, DeletingTheAccountDeletesItsFilesForEveryServer) {
    for (int server : {1, 3, 12}) {
        SaveFiles::SetServer(server);
        SaveFiles::Save(cPlayData::PrefsKey, cPlayData(), SaveFiles::playData);
    }
    Saves().Save("Server", 3, "sm");  // The selected server.
    Saves().Save("language", 22);     // A setting of the device, which stays.
    DeleteAll();
    for (const char* file : {"pd1", "pd3", "pd12"}) EXPECT_FALSE(Saves().HasKey(cPlayData::PrefsKey, file));
    EXPECT_FALSE(Saves().HasKey("Server", "sm"));
    EXPECT_TRUE(Saves().HasKey("language"));
}

TEST_F(LoadingTest, AFailedSaveIsStillNeeded) {
    player.needsServerSave = true;
    OnServerSaveSent();
    EXPECT_FALSE(player.needsServerSave);
    OnServerSaveFailed();
    EXPECT_TRUE(player.needsServerSave);
    // If nothing had changed before the save, nothing needs to be sent again.
    player.needsServerSave = false;
    OnServerSaveSent();
    OnServerSaveFailed();
    EXPECT_FALSE(player.needsServerSave);
}

// A server could freeze the game by long lists if each row took longer with every other one. This test would
// then take minutes.
TEST_F(LoadingTest, LongListsLoadQuickly) {
    constexpr int first = 1000, count = 60'000;
    nSystemData system = SampleSystem();
    nPlayData play = SamplePlay();
    play.playLedger.emplace();
    play.playRobot.emplace();
    std::vector<nGoods> granted;
    for (int id = first; id < first + count; id++) {
        system.sysPet->push_back({.id = id});
        system.sysGearTreasure->push_back({.id = id});
        system.sysCharSkillPassive->push_back({.id = id});
        system.sysCharSkillPassiveEffect->push_back({.sid = id});
        system.sysPass->push_back({.id = id, .passType = PassType::Once, .condType = eCondition{id}});
        system.sysProfileTitle->push_back({.id = id});
        play.playRobot->push_back({.type = id - first + 1, .lv = 1});
        play.playPet->push_back(nIdLvInfo(id));
        play.playGearTreasure->push_back(nIdLvInfo(id));
        play.playPass->push_back({.sid = id});
        play.playLedger->lines.push_back({.type = GoodsType::Box, .id = id, .granted = 1});
        granted.emplace_back(GoodsType::Robot, id - first + 1 + count, 1);
        granted.emplace_back(GoodsType::Title, id, 1);
    }
    for (int id = first; id < first + 3 * count; id++) {
        play.playBox->push_back({.sid = id});
        play.playCharEnhanceGold->push_back({.sid = id, .lv = 1});
    }
    const std::clock_t start = std::clock();
    for (int starts = 0; starts < 2; starts++) {  // The second one merges the files of the first.
        ResetAll();
        LoadSamples(system, play);
    }
    AddGoods(granted);
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 10);
    EXPECT_EQ(GetRobotTotalLevel(), 2 * count);
}

TEST_F(LoadingTest, ExtraAbilitiesStandInForRaritiesWithoutTheirOwn) {
    using enum eEffectType;
    // The first table has the chance of each rarity; the other the id, rarity, type and value of an ability.
    LoadExtraAbilityTable(
        {{1, 1, 9}, {2, 2, 8}, {3, 3, 7}},
        {{1, 2, AtkBuff, 10}, {2, 3, AtkBuff, 20}, {3, 1, HpBuff, 30}, {4, 3, AtkBuff, 40}});
    const auto& ids = weapons.extraAbilityIds;
    ASSERT_EQ(ids.size(), 3u);
    EXPECT_EQ(*ids[0].Find(AtkBuff), 1);  // Rarity 1 has no ability for attack, so it uses the first one.
    EXPECT_EQ(*ids[1].Find(AtkBuff), 1);
    EXPECT_EQ(*ids[2].Find(AtkBuff), 4);  // Rarity 3 has two of its own, and uses the last one.
    EXPECT_EQ(*ids[2].Find(HpBuff), 3);
}

TEST_F(LoadingTest, PassesArePreparedInPages) {
    auto pass = [](int type, int levels, DateTime start, DateTime end = DateTime::Max()) {
        return dPass{.passType = type,
                     .passUnit = 10,
                     .condType = eCondition::MonsterCnt,
                     .levels = std::vector<dPassLevel>(size_t(levels)),
                     .startAt = start,
                     .endAt = end};
    };
    using namespace PassType;
    // The last one, which is over, doesn't replace the running one.
    LoadPassTable({pass(Once, 21, {}), pass(Event, 20, Noon), pass(Event, 1, Noon.AddSeconds(1)),
                   pass(Repeat, 5, {}), pass(Event, 50, {}, Noon)});
    // `haveLvFrees` has an entry for each page of ten levels.
    EXPECT_EQ(passes.regular[eCondition::MonsterCnt].haveLvFrees.size(), 3u);
    EXPECT_EQ(passes.event->haveLvFrees.size(), 2u);
    EXPECT_EQ(passes.nextEvent->haveLvFrees.size(), 1u);
    EXPECT_EQ(passes.regular.Size(), 1);  // Rows of the type Repeat are ignored.
}
