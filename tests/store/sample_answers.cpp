/*
 * Builds two sets of test data for the store, game tables and one player who uses them, and runs
 * the loading steps over both. Most tables come from the BuiltIn() functions of their record
 * types, while others are written out here or changed after they are filled. The helpers at the
 * top derive levels and amounts from an id or a position, so an expected value can be worked out
 * by hand. The player names his weapon, armor, pets and stats by id only, so a change to the ids
 * in one place has to be followed in the others.
 */
#include "tests/store/sample_answers.h"

#include "store/upkeep/loading.h"

namespace {

using enum eEffectType;

// Gives 70 rows, ten levels for each of seven rarities, sorted by rarity and then by level. The
// values don't depend on the rarity: level 3 has a maxLv of 30 in all seven.
std::vector<dSkillAwaken> SkillAwakenSteps() {
    std::vector<dSkillAwaken> steps;
    for (int rarity = 1; rarity <= 7; rarity++)
        for (int lv = 1; lv <= 10; lv++)
            steps.push_back({.lv = lv, .rarity = rarity, .maxLv = 10 * lv, .buyingCnt = 5});
    return steps;
}

// Returns the player's state of goods with the ids 1 to `count`. He owns those with odd ids, each with four
// spare copies and at a level equal to its id.
std::vector<nIdLvInfo> Holdings(int count) {
    std::vector<nIdLvInfo> rows;
    for (int id = 1; id <= count; id++) {
        nIdLvInfo row(id, id % 2 == 1, 4);
        // Goods that aren't owned stay at level 0, so Holdings(4) gives the levels 1, 0, 3 and 0.
        row.lv = row.have ? id : 0;
        rows.push_back(row);
    }
    return rows;
}

// Ids start at 1, and the level is ten times the id: Levels(4) gives 10, 20, 30 and 40.
std::vector<nIdLv> Levels(int count) {
    std::vector<nIdLv> rows;
    for (int id = 1; id <= count; id++) rows.push_back({id, 10 * id});
    return rows;
}

// An id is the type times ten, plus 0 or 1, so pieces of different types can't share one. Type 211
// gives 2110 and 2111. Only the first piece has an extra ability.
std::vector<cArmor> ArmorPieces(int type) {
    return {{.id = type * 10, .type = type, .rarity = 3, .grade = 1, .lv = 3, .extras = {{AtkBuff, 20000}}},
            {.id = type * 10 + 1, .type = type, .rarity = 1, .grade = 1, .lv = 1}};
}

}  // namespace

nSystemData SampleSystem() {
    nSystemData data;
    data.constData = dConst::BuiltIn();
    data.sysBox = dBox::BuiltIn();
    data.sysArea = dArea::BuiltIn();
    data.sysMonster = dMonster::BuiltIn();
    data.sysBackground = dBg::BuiltInBg();
    data.sysBookEnhance = dTotalLvValue::BuiltIn();
    data.sysBookCount = dBookCount::BuiltIn();
    data.sysBook = dBook::BuiltIn();
    data.sysBookSet = dBookSet::BuiltIn();
    data.sysExtraRarity = dExtraRarity::BuiltIn();
    data.sysExtra = dExtraAbility::BuiltIn();
    data.sysCharEnhanceGold = {{.id = 1, .abilityType = AtkBase, .maxLv = 5000, .abilityValueInc = 10},
                               {.id = 2, .abilityType = HpBase, .maxLv = 5000, .abilityValueInc = 100},
                               // Unlocked by the stat with the id 4 at level 20.
                               {.id = 3,
                                .abilityType = DefBase,
                                .maxLv = 5000,
                                .abilityValueInc = 2,
                                .condType = 4,
                                .condValue = 20},
                               {.id = 4, .abilityType = Pierce, .maxLv = 5000, .abilityValueInc = 1000}};
    // The player of SamplePlay() has level 7, so he doesn't meet the condition of the second row.
    data.sysCharEnhancePoint = {
        {.id = 1, .abilityType = AtkBase, .maxLv = 100, .abilityValueInc = 10},
        // Unlocked at player level 999.
        {.id = 2, .abilityType = HpBase, .maxLv = 100, .abilityValueInc = 50, .condValue = 999}};
    // The table has to be filled before the loop below, which changes its rows in place.
    data.sysGearWeapon = dGear::BuiltIn();
    for (auto& weapon : *data.sysGearWeapon) weapon.abilityType1 = AtkFinal;  // The built-in type is random.
    data.sysGearAwaken = dAwaken::BuiltIn();
    data.sysGearEnhance = dTotalLvValue::BuiltIn();
    data.sysArmorBluePrint = {1, 2, 3};
    data.sysArmorBaseValue = {1000, 2000, 3000};
    data.sysArmorCoefficientAtk = data.sysArmorCoefficientDef = data.sysArmorCoefficientHp =
        std::vector<int>(6, 100000);
    // The four rates add up to 1,000,000.
    data.sysSupplyRateGrade = {400000, 300000, 200000, 100000};
    data.sysSupply = dSupply::BuiltIn();
    data.sysGearTreasure = dTreasure::BuiltIn();
    data.sysGearTreasureEnhance = nProps::BuiltIn();
    data.sysGearTreasureAbilityInc = {{1, 1000, 100}, {10, 2000, 200}};
    data.sysCharSkillPassiveEffect = PassiveEffect::BuiltIn();
    data.sysCharSkillPassive = dSkillPassive::BuiltIn();
    data.sysCharSkillActive = dSkillActive::BuiltIn();
    // The built-in skills have no ids.
    for (int id = 1; auto& skill : *data.sysCharSkillActive) skill.id = id++;
    data.sysCharSkillAwaken = SkillAwakenSteps();
    data.sysCharSkillEnhance = dTotalLvValue::BuiltIn();
    data.sysDgGold = data.sysDgReinStone = data.sysDgPet = data.sysDgAwakenStone = data.sysDgAwaken =
        data.sysDgRelic = dDungeonInfo::BuiltIn();
    data.sysAwaken = dAwakenReward::BuiltIn();
    data.sysPet = dPet::BuiltIn();
    data.sysPetAwakens = dPetAwaken::BuiltIn();
    data.sysPetGrade = dPetGrade::BuiltIn();
    data.sysPetSearch = dPetSearch::BuiltIn();
    data.sysMakeup = dMakeup::BuiltIn();
    data.sysMakeupEnhance = dMakeupEnhance::BuiltIn();
    data.sysCostumeOutfit = dCostume::BuiltInClothes();
    data.sysCostumeWeapon = dCostume::BuiltInWeapons();
    data.sysCostumeOutfitSet = dCostumeSet::BuiltInClothes();
    data.sysCostumeWeaponSet = dCostumeSet::BuiltInWeapons();
    data.sysShop = dShop::BuiltIn();
    data.sysPass = dPass::BuiltIn(DateTime::Max());
    data.sysBuff = dAdBuff::BuiltIn();
    data.sysPvp = dPvp::BuiltIn();
    // Changes the first tier only. The line above has to fill the table first, with at least one
    // tier.
    data.sysPvp->tier[0].abilityValue = {10000, 20000, 0, 0};
    data.sysGuild = dGuildSys::BuiltIn();
    data.sysGuildLv = dGuildLv::BuiltIn();
    data.sysGuildFacilityGunLv = data.sysGuildFacilityAidLv = data.sysGuildFacilityFoodLv =
        data.sysGuildFacilityCashLv = dGuildFacilityLv::BuiltIn();
    data.sysGuildMission = dGuildQuest::BuiltIn();
    data.sysProfileTitle = dTitle::BuiltIn();
    data.sysProfileIcon = dIcon::BuiltIn();
    data.sysQuestDaily = dQuest::BuiltInDaily();
    data.sysQuestRepeat = dQuest::BuiltInRepeat();
    data.sysQuestMission = dMission::BuiltIn();
    return data;
}

nPlayData SamplePlay() {
    nPlayData data;
    // The object has to exist before the lines below write to its members through the arrow. The
    // same goes for playCurrency and playAwaken further down.
    data.playUser = cPlayData();
    data.playUser->server = 1;
    data.playUser->userCode = "ABC";
    data.playUser->playerLv = 7;
    data.playUser->curStage = 112;
    data.playUser->clearStage = 111;
    // Holdings(10) marks the odd ids as owned, so the player does own this weapon.
    data.playUser->weapon = 3;
    // The first cap, uniform and gloves from ArmorPieces().
    data.playUser->armorPresets[0] = {2110, 2120, -1, -1, -1, 2160};
    // Pets 1 and 3 are the two that Holdings(4) marks as owned. The slot between them is empty.
    data.playUser->petPresets[0] = {1, -1, 3};
    data.playUser->lastTime = DateTime(2024, 3, 5, 10, 0, 0);
    data.playPreset = cPlayPreset::BuiltIn();
    data.playCurrency = cGoodsData();
    data.playCurrency->gold = 5000;
    data.playCurrency->diaFree = 30;
    data.playCurrencyUsed = cGoodsData();
    data.playLedger.emplace();
    data.playCostumeInfo = cPlayCostume();
    data.playAwaken = cAwakenData();
    data.playAwaken->awaken = 2;
    data.playAwaken->extras[0] = {1, -1, -1, -1, -1, -1};
    data.playSupply = cSupplyData::BuiltIn();
    data.playBox = {{.sid = 1, .cnt = 3}, {.sid = 100, .cnt = 1}};
    data.playProfileTitle = {1, 2};
    data.playProfileIcon = {1};
    data.playGearWeapon = Holdings(10);
    data.playGearTreasure = Holdings(5);
    data.playArmorCap = ArmorPieces(GoodsType::ArmorCap);
    data.playArmorUniform = ArmorPieces(GoodsType::ArmorUniform);
    data.playArmorGlove = ArmorPieces(GoodsType::ArmorGlove);
    data.playCharSkillActive = {{cSkill(1, true), cSkill(2, true)}};
    data.playCharSkillPassive = {{cSkill(1, true)}};
    data.playPet = Holdings(4);
    data.playMakeup = cMakeup{.lv = 5};
    data.playCostumeOutfit = {1, 2, 3, 4};
    data.playCostumeWeapon = {1, 2};
    // The third gold stat in SampleSystem() needs the fourth at level 20. Here the fourth has
    // level 40, so the condition is met.
    data.playCharEnhanceGold = Levels(4);
    data.playCharEnhancePoint = Levels(2);
    data.playDgAwaken = cPlayerDungeonInfo::BuiltIn();
    // The refresh time is the midnight after the player's lastTime, 14 hours later.
    data.playPass = {{.sid = 1, .progress = 12, .refreshAt = DateTime(2024, 3, 6)}};
    data.playPvp = cPvpPlay();
    data.rankPvp = dRank{.tier = 1};
    data.guild = cGuild{.id = 5, .maxLv = 3, .lv = 3};
    // Only the first facility is above level 1, so its level tells it apart from the other three.
    data.guildFacility = {{.facilityId = 1, .lv = 2},
                          {.facilityId = 2, .lv = 1},
                          {.facilityId = 3, .lv = 1},
                          {.facilityId = 4, .lv = 1}};
    // The constructor gets the id alone, so the count is set afterwards. Index 0 is valid because
    // the list has just received its one row.
    data.playBook = {{nIdLvInfo(1)}};
    (*data.playBook)[0].cnt = 9;
    data.playRecordTotal = cTotalRecord();
    data.playRecordDaily = cDailyRecord();
    return data;
}

// Runs all steps for the tables before the first step for the player, and keeps the order of each
// list. Both answers are taken by value, so a test can change a sample and then pass it on.
void LoadSamples(nSystemData system, nPlayData play) {
    for (auto step : DataHandler::SystemDataSteps) step(system);
    for (auto step : DataHandler::PlayDataSteps) step(play);
}
