/*
 * Builds two bundles of made-up data, the game's tables and the records of one player, and feeds
 * them to the store through the loading steps of DataHandler. Many tables come from the local data
 * that the record types bring along, and some are then adjusted or written out by hand so that a
 * test can work with known numbers. The two bundles belong together: the player wears pieces,
 * holds items and has levels under ids that small helpers number from 1 upward. LoadSamples passes
 * the tables on before the player.
 */
#include "tests/data/store/sample_answers.h"

#include "data/store/loading.h"

namespace {

using enum eEffectType;

// Gives ten steps for each of seven rarities, 70 rows in all, sorted by rarity and then by level.
// Rarity 2 at level 3, for example, becomes {3, 2, 30, 5}.
std::vector<dSkillAwaken> SkillSteps() {
    std::vector<dSkillAwaken> steps;
    for (int rarity = 1; rarity <= 7; rarity++)
        for (int lv = 1; lv <= 10; lv++) steps.push_back({lv, rarity, 10 * lv, 5});
    return steps;
}

// Only odd ids count as held, and a held row has its own id as its level. Holdings(4) thus gives
// the levels 1, 0, 3, 0, so a test meets both held and missing items.
std::vector<nIdLvInfo> Holdings(int count) {
    std::vector<nIdLvInfo> rows;
    for (int id = 1; id <= count; id++) {
        nIdLvInfo row(id, id % 2 == 1, 4);
        // Replaces whatever level the constructor has set, so that a row that isn't held stays at
        // 0.
        row.lv = row.have ? id : 0;
        rows.push_back(row);
    }
    return rows;
}

// Levels grow by ten with the id: Levels(4) gives 10, 20, 30 and 40.
std::vector<nIdLv> Levels(int count) {
    std::vector<nIdLv> rows;
    for (int id = 1; id <= count; id++) rows.push_back({id, 10 * id});
    return rows;
}

// The ids derive from the type, so type 211 gives 2110 and 2111. Only the first piece has an
// extra. SamplePlay puts these first pieces into its armour preset, which would name unknown
// pieces if the numbering changed.
std::vector<cArmor> Pieces(int type) {
    return {{.id = type * 10, .type = type, .rarity = 3, .grade = 1, .lv = 3, .extras = {{AtkBuff, 20000}}},
            {.id = type * 10 + 1, .type = type, .rarity = 1, .grade = 1, .lv = 1}};
}

}  // namespace

nSystemData SampleSystem() {
    nSystemData data;
    data.constData = dConst::LocalData();
    data.sysBox = dBox::LocalDatas();
    data.sysArea = dArea::LocalDatas();
    data.sysMonster = dMonster::LocalDatas();
    data.sysBackground = dBg::LocalBg();
    data.sysBookEnhance = dTotalLvValue::LocalDatas();
    data.sysBookCount = dBookCount::LocalDatas();
    data.sysBook = dBook::LocalDatas();
    data.sysBookSet = dBookSet::LocalDatas();
    data.sysExtraRarity = dExtraRarity::LocalDatas();
    data.sysExtra = dExtraAbility::LocalDatas();
    // The ids 1 to 4 are the ones for which SamplePlay sets levels with Levels(4).
    data.sysCharEnhanceGold = {{1, 1, AtkBase, 5000, 0, 10, 100, 1000500},
                               {2, 2, HpBase, 5000, 0, 100, 100, 1000500},
                               {3, 3, DefBase, 5000, 0, 2, 100, 1000500, 4, 20},  // after the line below
                               {4, 4, Pierce, 5000, 0, 1000, 100, 1000500}};
    data.sysCharEnhancePoint = {{1, 1, AtkBase, 100, 0, 10, 1}, {2, 2, HpBase, 100, 0, 50, 1, 0, 0, 999}};
    data.sysGearWeapon = dGear::LocalDatas();
    // Each weapon gets the same first ability. The table has to be filled before, because the loop
    // dereferences it.
    for (auto& weapon : *data.sysGearWeapon) weapon.abilityType1 = AtkFinal;
    data.sysGearAwaken = dAwaken::LocalDatas();
    data.sysGearEnhance = dTotalLvValue::LocalDatas();
    data.sysArmorBluePrint = {1, 2, 3};
    data.sysArmorBaseValue = {1000, 2000, 3000};
    // The assignments run from right to left, so each of the three tables ends up with the same
    // six entries of 100000.
    data.sysArmorCoefficientAtk = data.sysArmorCoefficientDef = data.sysArmorCoefficientHp =
        std::vector<int>(6, 100000);
    // The four rates add up to 1000000.
    data.sysSupplyRateGrade = {400000, 300000, 200000, 100000};
    data.sysSupply = dSupply::LocalDatas();
    data.sysGearTreasure = dTreasure::LocalDatas();
    data.sysGearTreasureEnhance = nProps::LocalData();
    data.sysGearTreasureAbilityInc = {{1, 1000, 100}, {10, 2000, 200}};
    data.sysCharSkillPassiveEffect = PassiveEffect::LocalDatas();
    data.sysCharSkillPassive = dSkillPassive::LocalDatas();
    data.sysCharSkillActive = dSkillActive::LocalDatas();
    // Numbers the skills 1, 2, 3 and so on in list order, whatever ids they came with. The active
    // skills in SamplePlay refer to ids 1 and 2.
    for (int id = 1; auto& skill : *data.sysCharSkillActive) skill.id = id++;
    data.sysCharSkillAwaken = SkillSteps();
    data.sysCharSkillEnhance = dTotalLvValue::LocalDatas();
    data.sysDgGold = data.sysDgReinStone = data.sysDgPet = data.sysDgAwakenStone = data.sysDgAwaken =
        data.sysDgRelic = dDungeonInfo::LocalData();
    data.sysAwaken = dAwakenReward::LocalDatas();
    data.sysPet = dPet::LocalDatas();
    data.sysPetAwakens = dPetAwaken::LocalDatas();
    data.sysPetGrade = dPetGrade::LocalDatas();
    data.sysPetSearch = dPetSearch::LocalDatas();
    data.sysMakeup = dMakeup::LocalDatas();
    data.sysMakeupEnhance = dMakeupEnhance::LocalDatas();
    data.sysCostumeOutfit = dCostume::LocalClothes();
    data.sysCostumeWeapon = dCostume::LocalWeapons();
    data.sysCostumeOutfitSet = dCostumeSet::LocalClothes();
    data.sysCostumeWeaponSet = dCostumeSet::LocalWeapons();
    data.sysShop = dShop::LocalDatas();
    data.sysPass = dPass::LocalDatas(DateTime::Max());
    data.sysBuff = dAdBuff::LocalData();
    data.sysPvp = dPvp::LocalData();
    // Changes the first tier only, and only after the table itself has been set.
    data.sysPvp->tier[0].abilityValue = {10000, 20000, 0, 0};
    data.sysGuild = dGuildSys::LocalData();
    data.sysGuildLv = dGuildLv::LocalDatas();
    data.sysGuildFacilityGunLv = data.sysGuildFacilityAidLv = data.sysGuildFacilityFoodLv =
        data.sysGuildFacilityCashLv = dGuildFacilityLv::LocalDatas();
    data.sysGuildMission = dGuildQuest::LocalDatas();
    data.sysProfileTitle = dTitle::localDatas();
    data.sysProfileIcon = dIcon::localDatas();
    data.sysQuestDaily = dQuest::localDatasDaily();
    data.sysQuestRepeat = dQuest::localDatasRepeat();
    data.sysQuestMission = dMission::LocalDatas();
    return data;
}

nPlayData SamplePlay() {
    nPlayData data;
    // The record must exist before its fields are set through the arrow below. The same goes for
    // the currency and awakening records.
    data.playUser = cPlayData();
    data.playUser->server = 1;
    data.playUser->userCode = "ABC";
    data.playUser->playerLv = 7;
    data.playUser->curStage = 112;
    data.playUser->clearStage = 111;
    // Weapon 3 is among those that Holdings(10) marks as held, at level 3.
    data.playUser->weapon = 3;
    // These are the first pieces that Pieces makes for the types 211, 212 and 216. The three
    // places between them hold -1 instead of a piece id.
    data.playUser->armorPresets[0] = {2110, 2120, -1, -1, -1, 2160};
    // Pets 1 and 3 are the two that Holdings(4) marks as held.
    data.playUser->petPresets[0] = {1, -1, 3};
    data.playUser->lastTime = DateTime(2024, 3, 5, 10, 0, 0);
    data.playPreset = cPlayPreset::LocalDatas();
    data.playCurrency = cGoodsData();
    data.playCurrency->gold = 5000;
    data.playCurrency->diaFree = 30;
    data.playCurrencyUsed = cGoodsData();
    data.playCostumeInfo = cPlayCostume();
    data.playAwaken = cAwakenData();
    data.playAwaken->awaken = 2;
    data.playAwaken->extras[0] = {1, -1, -1, -1, -1, -1};
    data.playSupply = cSupplyData::LocalData();
    data.playBox = {{1, 3}, {100, 1}};
    data.playProfileTitle = {1, 2};
    data.playProfileIcon = {1};
    data.playGearWeapon = Holdings(10);
    data.playGearTreasure = Holdings(5);
    data.playArmorCap = Pieces(211);
    data.playArmorUniform = Pieces(212);
    data.playArmorGlove = Pieces(216);
    data.playCharSkillActive = {{cSkill(1, true), cSkill(2, true)}};
    data.playCharSkillPassive = {{cSkill(1, true)}};
    data.playPet = Holdings(4);
    data.playMakeup = cMakeup{.lv = 5};
    data.playCostumeOutfit = {1, 2, 3, 4};
    data.playCostumeWeapon = {1, 2};
    data.playCharEnhanceGold = Levels(4);
    data.playCharEnhancePoint = Levels(2);
    data.playDgAwaken = cPlayerDungeonInfo::LocalData();
    data.playPass = {{.sid = 1, .progress = 12, .refreshAt = DateTime(2024, 3, 6)}};
    data.playPvp = cPvpPlay();
    data.rankPvp = dRank{.tier = 1};
    data.guild = cGuild{.id = 5, .maxLv = 3, .lv = 3};
    data.guildFacility = {{1, 2, 0}, {2, 1, 0}, {3, 1, 0}, {4, 1, 0}};
    data.playBook = {{nIdLvInfo(1)}};
    (*data.playBook)[0].cnt = 9;
    data.playRecordTotal = cTotalRecord();
    data.playRecordDaily = cDailyRecord();
    return data;
}

// Takes both bundles by value, so a caller can pass temporaries or go on using its own. All system
// steps run before the first play step, and within each group the order is that of the list in
// DataHandler.
void LoadSamples(nSystemData system, nPlayData play) {
    for (auto step : DataHandler::SystemSteps) step(system);
    for (auto step : DataHandler::PlaySteps) step(play);
}
