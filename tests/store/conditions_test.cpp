#include "store/families/conditions.h"

#include "core/time_utils.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/guild.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/profile.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/tower.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/upkeep/saving.h"
#include "tests/store/store_fixture.h"

using namespace DataHandler;
using enum eCondition;

namespace {

class ConditionsTest : public StoreFixture {
protected:
    ConditionsTest() {
        PlayData = cPlayData::New();
        PlayerTotalRecord = cTotalRecord();
        PlayerDailyRecord = cDailyRecord();
        weapons.ownedByRarity.assign(7, 0);
    }
    static nAchievement Goal(eCondition kind, int value, eContentType content = eContentType::Title) {
        return {content, kind, value, 1};
    }
    static int Value(eCondition kind, int value = 0, eContentType content = eContentType::Title) {
        return GetAchievementValue(Goal(kind, value, content));
    }
    static int Met(eCondition kind, int value, eContentType content = eContentType::Title) {
        return GetTimesMet(Goal(kind, value, content));
    }
};

}  // namespace

// Each case sets a state, and gives the highest goal that it meets and the value that is shown. Some kinds
// of goals count only the levels gained: for them, level 4 counts as three.
TEST_F(ConditionsTest, StatesMeetGoals) {
    const struct {
        eCondition kind;
        void (*setUp)();
        int highestGoal, value;
    } cases[] = {
        {StageClear,
         [] {
             PlayData->clearStage = 110;
             stages.areas.resize(50);
         },
         110, 110},
        {PlayerLv, [] { PlayData->playerLv = 12; }, 12, 12},
        {PlayerAwaken, [] { dungeons.awakeningTrial.state = cPlayerDungeonInfo{.lv = 3}; }, 2, 2},
        {PlayTimeH, [] { PlayerTotalRecord->playTime = 179; }, 2, 2},  // 179 minutes are two full hours.
        {EquipLvWeapon, [] { weapons.weaponLevels = 30, weapons.weaponsOwned = 4; }, 26, 26},
        {SkillLvActive, [] { skills.activeLevels = 9, skills.activesOwned = 4; }, 5, 5},
        {EnhanceGoldAll,
         [] { charStats.goldStats = {{1, {.level = 5}}, {2, {.level = 0}}, {3, {.level = 3}}}; }, 6, 6},
        {EnhancePointAll, [] { charStats.pointStats = {{1, {.level = 5}}, {2, {.level = 3}}}; }, 6, 6},
        {EnhanceGoldCrtRate, [] { charStats.goldStats = {{5, {.level = 8}}}; }, 8, 8},
        {EnhancePointMov, [] { charStats.pointStats = {{6, {.level = 8}}}; }, 8, 8},
        {EnhanceWeapon, [] { weapons.rows = {{1, {.have = true, .level = 4}}, {2, {.level = 9}}}; }, 3, 3},
        {DgTryAll,
         [] {
             dungeons.goldVault.state = cPlayerDungeonInfo{.totalTry = 3};
             dungeons.maskTemple.state = cPlayerDungeonInfo{.totalTry = 50};
         },
         53, 53},
        {DgClearAll,
         [] {
             dungeons.goldVault.state = cPlayerDungeonInfo{.totalClear = 7};
             dungeons.maskTemple.state = cPlayerDungeonInfo{.totalClear = 3};
         },
         10, 10},
        // Each enhancement adds 20 % to a robot's level, so a level takes five.
        {EnhanceRobot, [] { SetRobotState({.type = 1, .lv = 2, .exp = 45}); }, 7, 7},
        {EnhanceMine, [] { SetMineState({.lv = 4, .type = 1}); }, 3, 3},
        {BookTotalLevel, [] { books.levels = 14; }, 14, 14},
        {SignBookCount, [] { books.rows = {{1, {.lv = 1}}, {2, {}}, {3, {.lv = 2}}}; }, 2, 2},
        {TowerStage, [] { tower.state = cTowerPlay{.clearFloor = 203}; }, 203, 203},
        {TryHordeNight, [] { night.state.joinCnt = 1; }, 1, 1},  // One of two entries is left.
        {ArcadePoint, [] { arcade.state = cArcadePlay{.bestPoint = BigInt::PowerOfTen(20)}; }, INT_MAX,
         INT_MAX},
        {PvpClear, [] { arena.state = cPvpPlay{.totalClear = 6}; }, 6, 6},
        {UseDia, [] { UsedGoods = cGoodsData(), UsedGoods->diaPaid = 5, UsedGoods->diaFree = 6; }, 11, 11},
        {ADbuffExpLv, [] { boosts.state = cAdBuffLevel{.expLv = 3}; }, 3, 3},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(int(c.kind));
        c.setUp();
        EXPECT_EQ(Value(c.kind), c.value);
        EXPECT_EQ(Met(c.kind, c.highestGoal), 1);
        if (c.highestGoal < INT_MAX) {
            EXPECT_EQ(Met(c.kind, c.highestGoal + 1), 0);
        }
    }
}

TEST_F(ConditionsTest, YesNoConditionsAreMetOrNot) {
    weapons.ownedByRarity.assign(7, 0);
    const struct {
        eCondition kind;
        int goal;  // An id, a level or a rank. Kinds that don't ask for one ignore it.
        void (*setUp)();
    } cases[] = {
        {SkillEquip, 0, [] { PlayData->skillPresets[0][5] = 3; }},
        {CosHave, 4, [] { wardrobe.outfits.rows = {{4, {.id = 4, .have = true}}}; }},
        {CosSetHave, 2, [] { wardrobe.outfits.sets = {{2, {.id = 2, .set = {4, -1}}}}; }},
        {EquipCosOutfit, 0, [] { WearSkins(2, 1); }},
        {EquipHaveWeaponS, 99, [] { weapons.ownedByRarity[4] = 4; }},
        {EquipHaveWeaponHOne, 99, [] { weapons.ownedByRarity[5] = 1; }},
        {EquipHaveWeaponAll, 99, [] { weapons.ownedByRarity[0] = 23; }},  // With the five above, all 28.
        {EquipArmorAny, 0, [] { PlayData->armorPresets[0][2] = 1; }},
        // The highest unlocked level is 5, so the player has won level 4.
        {DgStageRelic, 4, [] { dungeons.maskTemple.state = cPlayerDungeonInfo{.lv = 5}; }},
        {eCondition::EquipWeapon, 0, [] { PlayData->weapon = 1; }},
        {PetHave, 3, [] { pets.rows = {{3, {.have = true}}}; }},
        {PetSearch, 0, [] { pets.expeditions[2].isSearching = true; }},
        {EquipIcon, 5, [] { PlayData->playerIcon = 5; }},
        {GetRobot, 1, [] { SetRobotState({.type = 1, .lv = 1}); }},
        {GetMineBolt, 0, [] { SetMineState({.type = 1, .getAt = TimeUtils::Today().AddSeconds(1)}); }},
        {SignBook, 7, [] { books.rows = {{7, {.lv = 1}}}; }},
        {HordeNightRank, 3, [] { night.state.bestRank = 3; }},
        // The path of every potion begins at cell 0. Without a potion this is -1.
        {EquipPotion, 0, [] { night.equippedPotions.potion[4][0] = 0; }},
        {GuildJoin, 0, [] { guild.membership = cGuildPlay{.guildId = 4}; }},
        {GuildAttend, 0,
         [] {
             guild.membership = cGuildPlay::BuiltIn();
             EXPECT_EQ(Met(GuildAttend, 0), 0);  // The player has no guild.
             guild.membership->guildId = 1;
         }},
        {AutoBattle, 0, [] { conditions.autoSkills = true; }},
        {ActivateADbuffExp, 0, [] { boosts.state = cAdBuffLevel{.adTimer = {0, 0, 9}}; }},
        {OpenArcade, 1, [] { AddRecord(OpenArcade, 1); }},
        {OpenAttend, 1, [] { AddRecord(OpenAttend, 1); }},
        {OpenPointEnhance, 1, [] { AddRecord(OpenPointEnhance, 1); }},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(int(c.kind));
        EXPECT_TRUE(IsYesNo(c.kind));
        EXPECT_EQ(Met(c.kind, c.goal), 0);
        c.setUp();
        EXPECT_EQ(Met(c.kind, c.goal), 1);
        EXPECT_EQ(Value(c.kind, c.goal), 1);
    }
    EXPECT_EQ(Met(EquipHaveWeaponLOne, 0), 1);  // L is rarity S, of which the player has four.
    EXPECT_EQ(Met(EquipHaveWeaponMOne, 0), 0);
    EXPECT_FALSE(IsYesNo(MonsterCnt));
}

TEST_F(ConditionsTest, RepeatQuestsCountFromTheirLastClaim) {
    constexpr auto Repeat = eContentType::RepeatQuest;
    quests.repeatStates = {{1, 2}};  // The first quest was claimed twice, each time for 100 kills.
    const struct {
        int kills, value, timesMet;
    } cases[] = {{199, -1, 0}, {350, 150, 1}, {399, 199, 1}, {400, 200, 2}};
    for (auto& c : cases) {
        PlayerTotalRecord->monsterKill = c.kills;
        EXPECT_EQ(Value(MonsterCnt, 100, Repeat), c.value);
        EXPECT_EQ(Met(MonsterCnt, 100, Repeat), c.timesMet);
    }
    EXPECT_EQ(Met(MonsterCnt, 400), 1);
    EXPECT_EQ(Met(MonsterCnt, 0, Repeat), 0);
    // Goals for training count from the last claim even for titles. At level 30, the stat was trained 29
    // times, and two claims of 10 are subtracted.
    charStats.goldStats = {{1, {.level = 30}}};
    EXPECT_EQ(Value(EnhanceGoldAtkCount, 10), 9);
    EXPECT_EQ(Met(EnhanceGoldAtkCount, 10), 0);
    PlayerDailyRecord->enhanceGoldAtk = 9;  // A daily quest counts today's levels instead.
    EXPECT_EQ(Value(EnhanceGoldAtkCount, 10, eContentType::DailyQuest), 9);
    EXPECT_EQ(Met(EnhanceGoldAtkCount, 10, eContentType::DailyQuest), 0);
}

TEST_F(ConditionsTest, AGoalShownAsCompleteCanBeClaimed) {
    // Each of the two records has ten summons.
    PlayerDailyRecord->gachaSkillCnt = 4;
    PlayerDailyRecord->gachaPetCnt = PlayerDailyRecord->gachaTreasureCnt = 3;
    PlayerTotalRecord->gachaPetCnt = 9;
    PlayerTotalRecord->gachaTreasureCnt = 1;
    PlayerTotalRecord->composeWeaponCnt = 10;
    for (auto content : {eContentType::DailyQuest, eContentType::Title}) {
        EXPECT_EQ(Value(GachaAll, 10, content), 10);
        EXPECT_EQ(Met(GachaAll, 10, content), 1);
    }
    EXPECT_EQ(Value(EquipComposeAll, 10), 10);
    EXPECT_EQ(Met(EquipComposeAll, 10), 1);
    EXPECT_EQ(Met(EquipComposeAll, 10, eContentType::DailyQuest), 0);
}

TEST_F(ConditionsTest, WhatThePlayerDoesIsCountedAndSaved) {
    using Total = cTotalRecord;
    using Daily = cDailyRecord;
    const struct {
        eCondition kind;
        // The counters that must increase, or null for records that don't count this kind.
        int Total::* total;
        int Daily::* daily;
        int MissionRecord::* mission;
    } cases[] = {
        {PlayTimeM, &Total::playTime, &Daily::playTime, nullptr},
        {MonsterCnt, &Total::monsterKill, &Daily::monsterKill, &MissionRecord::MonsterKillCnt},
        {StageClearCnt, &Total::stageClearCnt, nullptr, nullptr},
        {GachaPet, &Total::gachaPetCnt, &Daily::gachaPetCnt, &MissionRecord::GachaPetCnt},
        {GachaWeaponAd, &Total::gachaWeaponAdCnt, &Daily::gachaWeaponAdCnt, nullptr},
        {SupplyUseNew, nullptr, nullptr, &MissionRecord::SupplyUseCntNew},
        {GuildSos, nullptr, &Daily::guildSosJoin, nullptr},
        {EnhanceGoldHp, nullptr, &Daily::enhanceGoldHp, nullptr},
        {GachaWeaponNew, nullptr, nullptr, nullptr},  // Summons are reported as GachaWeapon.
        {EnhanceGear, nullptr, nullptr, nullptr},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(int(c.kind));
        PlayerTotalRecord = cTotalRecord();
        PlayerDailyRecord = cDailyRecord();
        Saves().DeleteFile(SaveFiles::record);
        player.needsServerSave = false;
        AddRecord(c.kind, 3);
        EXPECT_EQ(c.total ? (*PlayerTotalRecord).*c.total : 3, 3);
        EXPECT_EQ(c.daily ? (*PlayerDailyRecord).*c.daily : 3, 3);
        // If missions don't count the kind, their counter of weapon summons must still be 0.
        const MissionRecord& mission = PlayerTotalRecord->missionRecord;
        EXPECT_EQ(c.mission ? mission.*c.mission : mission.GachaWeaponCnt + 3, 3);
        EXPECT_TRUE(player.needsServerSave);
        SaveChanges();
        EXPECT_TRUE(Saves().HasKey(cTotalRecord::PrefsKey, SaveFiles::record));
    }
}

// Each claimed gift changes the state of its own board.
TEST_F(ConditionsTest, OnlyGiftsOfARepeatingBoardCountAsAttending) {
    LoadGiftBoardTable({{.attendType = 1, .isRepeat = true}, {.attendType = 2}});
    SetAttendStates({{.attendType = 1}, {.attendType = 2}});
    ApplyClaimedGift({.attendType = 2, .day = 4});
    EXPECT_EQ(events.giftBoardStates[1].day, 4);
    EXPECT_EQ(Met(PlayAttend, 1, eContentType::DailyQuest), 0);
    ApplyClaimedGift({.attendType = 1, .day = 1});
    EXPECT_EQ(Met(PlayAttend, 1, eContentType::DailyQuest), 1);
    EXPECT_EQ(Value(PlayAttend), 1);
}

TEST_F(ConditionsTest, AMissionCountsFromItsStartAndStaysMet) {
    LoadQuestMissionTable({{.id = 1, .condType = MonsterCntNew, .condValue = 20, .step = 11},
                           {.id = 2, .condType = MonsterCntNew, .condValue = 10, .step = 12},
                           {.id = 3, .condType = PetSearch, .condValue = 1, .step = 13}});
    AddRecord(MonsterCntNew, 19);
    EXPECT_FALSE(CheckMission());  // The first mission of a new player asks for 20 kills.
    AddRecord(MonsterCntNew, 1);
    EXPECT_TRUE(CheckMission());
    StartNextMission({.missionLv = 2});
    EXPECT_FALSE(CheckMission());

    AddRecord(MonsterCntNew, 10);
    pets.expeditions[0].isSearching = true;
    EXPECT_TRUE(CheckMission());
    // The server has paid for the second mission, but its answer was lost. A restart loads the third one.
    PlayerTotalRecord->missionLv = 3;
    EXPECT_TRUE(CheckMission());
    EXPECT_EQ(PlayerTotalRecord->missionRecord.MonsterKillCnt, 0);
    pets.expeditions[0].isSearching = false;
    EXPECT_TRUE(CheckMission());
    StartNextMission({.missionLv = 4});
    EXPECT_FALSE(CheckMission() || GetCurrentMission());
}

TEST_F(ConditionsTest, AMissionInsertedBeforeAMetOneIsNotMet) {
    const dMission slimes{.id = 1, .condType = MonsterCntNew, .condValue = 5, .step = 1};
    LoadQuestMissionTable({slimes});
    AddRecord(MonsterCntNew, 5);
    EXPECT_TRUE(CheckMission());
    LoadQuestMissionTable({{.id = 1, .condType = PetSearch, .condValue = 1, .step = 2}, slimes});
    EXPECT_FALSE(CheckMission()) << "the new mission has the number of the met one";
}

// The server doesn't count it as one of today's.
TEST_F(ConditionsTest, ANightThatEndsAfterMidnightCompletesItsStep) {
    SetHordeNightState(cHordeNight{.joinCnt = Const->HordeNightEnterCount});
    EXPECT_EQ(Met(TryHordeNight, 1, eContentType::QuestMission), 0);
    SetHordeNightState(cHordeNight{.joinCnt = Const->HordeNightEnterCount, .bestRank = 1});
    EXPECT_EQ(Met(TryHordeNight, 1, eContentType::QuestMission), 1);
    EXPECT_EQ(Met(TryHordeNight, 1, eContentType::DailyQuest), 0);
}

TEST_F(ConditionsTest, UnknownKindsAreNeverMet) {
    for (int kind : {-1, 0, 11, 80, 171, 503, 900, 12345}) {
        EXPECT_EQ(Met(static_cast<eCondition>(kind), 0), 0) << kind;
        EXPECT_LE(Value(static_cast<eCondition>(kind)), 0) << kind;
    }
}

TEST_F(ConditionsTest, IconsAndTitlesCanBeClaimedWhileTheirGoalsAreMet) {
    constexpr size_t summon = size_t(eContent::Summon) - 1, etc = size_t(eContent::Etc) - 1;
    LoadPlayerTitleTable(
        {{.id = 1, .category = eContent::Summon, .condType = PlayerLv, .condValue = 5},
         {.id = 2, .category = eContent::Etc, .condType = PlayerLv, .condValue = 5},
         {.id = 3, .category = eContent::Etc, .condType = PlayerLv, .condValue = 50},
         {.id = 4, .category = static_cast<eContent>(6), .condType = PlayerLv, .condValue = 5}});
    LoadPlayerIconTable({{.id = 1, .condType = PlayerLv, .condValue = 5}, {.id = 2, .condType = PlayerLv}});
    for (int i = 0; i < 2; i++) {  // Loading again must not add the goals twice.
        SetOwnedIcons({2});
        SetOwnedTitles({99});
    }
    EXPECT_EQ(conditions.pending[summon].size(), 1u);
    EXPECT_EQ(conditions.pending[etc].size(), 3u);  // Titles 2 and 3, and icon 1. The player owns icon 2.

    PlayData->playerLv = 5;
    UpdateIconBadges();
    UpdateTitleBadges();
    EXPECT_EQ(profile.iconBadges, 1);
    // One title can be claimed in the group Summon, and one in Etc.
    EXPECT_EQ(profile.titleBadges, (std::array<int, 5>{0, 0, 1, 0, 1}));
    for (const int unknownContent : {0, 6}) CheckAchievement(unknownContent);
    CheckAllAchievements();
    EXPECT_EQ(conditions.pending[summon].size(), 0u);
    EXPECT_EQ(conditions.pending[etc].size(), 1u);

    // Some goals are only met for a moment. Titles stay earned.
    PlayData->playerLv = 4;
    UpdateIconBadges();
    UpdateTitleBadges();
    EXPECT_EQ(profile.iconBadges, 0);
    EXPECT_EQ(profile.titleBadges, (std::array<int, 5>{0, 0, 1, 0, 1}));

    EXPECT_TRUE(AddPlayerTitle(1));
    EXPECT_FALSE(AddPlayerTitle(1));
    EXPECT_FALSE(AddPlayerIcon(99));
}
