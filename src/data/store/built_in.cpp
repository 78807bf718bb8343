// What fills the store where the server sent nothing.
#include "core/time_utils.h"
#include "data/store/arcade.h"
#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/books.h"
#include "data/store/char_stats.h"
#include "data/store/conditions.h"
#include "data/store/costumes.h"
#include "data/store/dungeons.h"
#include "data/store/events.h"
#include "data/store/gacha.h"
#include "data/store/goods.h"
#include "data/store/guild.h"
#include "data/store/loading.h"
#include "data/store/mail.h"
#include "data/store/makeup.h"
#include "data/store/notices.h"
#include "data/store/passes.h"
#include "data/store/pets.h"
#include "data/store/player.h"
#include "data/store/presets.h"
#include "data/store/profile.h"
#include "data/store/pvp.h"
#include "data/store/quests.h"
#include "data/store/robots.h"
#include "data/store/shop.h"
#include "data/store/skills.h"
#include "data/store/stages.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

// A family that the server left empty, and what is built in for it.
struct Default {
    bool (*missing)();
    void (*fill)();
};

template <auto& field>
bool Absent() {
    if constexpr (requires { field.Empty(); })
        return field.Empty();
    else if constexpr (requires { field.empty(); })
        return field.empty();
    else
        return !field;
}

const Default defaults[] = {
    {Absent<Const>, [] { LoadConst(dConst::LocalData()); }},
    {Absent<PlayData>,
     [] {
         LoadPlayData({});
         LoadPlayCostume({});
         LoadGoods({});
         LoadGoodsUsed({});
         LoadPlaySupply(cSupplyData::LocalData());
         LoadBox(dBox::LocalDatas());
         LoadPlayBox({});
     }},
    {Absent<PlayPresets>, [] { LoadPlayPreset(cPlayPreset::LocalDatas()); }},
    {Absent<clothRows>,
     [] {
         LoadCostumes(dCostume::LocalClothes(), dCostume::LocalWeapons());
         LoadCostumeSets(dCostumeSet::LocalClothes(), dCostumeSet::LocalWeapons());
         LoadCostumePlay(tLocalDatas::LocalDatas(clothRows.Size()),
                         tLocalDatas::LocalDatas(weaponLookRows.Size()));
     }},
    {Absent<Areas>, [] { LoadAreas(dArea::LocalDatas()); }},
    {Absent<sysDgGold>, [] { LoadDungeonInfoGold(dDungeonInfo::LocalData()); }},
    {Absent<sysDgReinStone>, [] { LoadDungeonInfoReinStone(dDungeonInfo::LocalData()); }},
    {Absent<sysDgPet>, [] { LoadDungeonInfoPet(dDungeonInfo::LocalData()); }},
    {Absent<sysDgAwakenStone>, [] { LoadDungeonInfoAwakenStone(dDungeonInfo::LocalData()); }},
    {Absent<sysDgAwaken>, [] { LoadDungeonInfoAwaken(dDungeonInfo::LocalData()); }},
    {Absent<sysDgGuardian>, [] { LoadDungeonInfoGuardian(dDungeonInfo::LocalDatas()); }},
    {Absent<robots.sysRobot>, [] { LoadSysRobot(dSysRobot::LocalDatas()); }},
    {Absent<PlayDungeonGold>, [] { LoadPlayerDungeonInfoGold(cPlayerDungeonInfo::LocalData()); }},
    {Absent<PlayDungeonReinStone>, [] { LoadPlayerDungeonInfoReinStone(cPlayerDungeonInfo::LocalData()); }},
    {Absent<PlayDungeonPet>, [] { LoadPlayerDungeonInfoPet(cPlayerDungeonInfo::LocalData()); }},
    {Absent<PlayDungeonAwakenStone>,
     [] { LoadPlayerDungeonInfoAwakenStone(cPlayerDungeonInfo::LocalData()); }},
    {Absent<PlayDungeonAwaken>, [] { LoadPlayerDungeonInfoAwaken(cPlayerDungeonInfo::LocalData()); }},
    {Absent<stages.monsterRows>, [] { LoadMonsters(dMonster::LocalDatas()); }},
    {Absent<stages.backgrounds>, [] { LoadBgs(dBg::LocalBg()); }},
    {Absent<stages.tracks>, [] { LoadBgms(dBgm::LocalBgm()); }},
    {Absent<books.bookCounts>,
     [] {
         LoadBookCount(dBookCount::LocalDatas());
         LoadBook(dBook::LocalDatas());
         LoadBookSet(dBookSet::LocalDatas());
     }},
    {Absent<weapons.extraRarityRates>,
     [] { LoadExtraAbility(dExtraRarity::LocalDatas(), dExtraAbility::LocalDatas()); }},
    {Absent<charStats.goldLines>,
     [] {
         LoadCharStats(dCharStat::LocalStats());
         LoadCharStatsPlay(nIdLv::LocalCharStats());
     }},
    {Absent<charStats.pointLines>,
     [] {
         LoadCharLevelPoints(dCharStat::LocalLvPoints());
         LoadCharLevelPointsPlay(nIdLv::LocalCharLvPoints());
     }},
    {Absent<AwakenSlot>, [] { LoadServerAwakenSlots(cAwakenData::LocalData()); }},
    {Absent<weapons.weaponRows>,
     [] {
         LoadGearGeneral(dAwaken::LocalDatas(), dTotalLvValue::LocalDatas());
         LoadWeapons(dGear::LocalDatas());
         LoadGearTreasureProps(nProps::LocalData());
         LoadGearTreasures(dTreasure::LocalDatas());
         LoadWeaponsPlay(nIdLvInfo::LocalDatas(weapons.weaponRows.Size()));
         LoadGearTreasuresPlay(nIdLvInfo::LocalDatas(treasures.treasureRows.Size()));
     }},
    {Absent<weapons.ownedWeapons>, LoadCurrentWeaponHave},
    {Absent<armorBlueprints>,
     [] {
         const std::vector<int> share(6, 100);
         LoadArmor({1, 2, 3, 4, 5, 6, 7}, {10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30}, share, share, share);
         LoadSupply({400000, 300000, 200000, 100000}, dSupply::LocalDatas());
     }},
    {Absent<skills.activeRows>, [] { LoadSkills(dSkillActive::LocalDatas()); }},
    {Absent<pets.petRows>, [] { LoadPets(dPet::LocalDatas()); }},
    {Absent<pets.searchAreas>, [] { LoadPetSearch(dPetSearch::LocalDatas()); }},
    {Absent<petAwakens>, [] { LoadPetAwaken(dPetAwaken::LocalDatas()); }},
    {Absent<petGrades>, [] { LoadPetGrades(dPetGrade::LocalDatas()); }},
    {Absent<makeup.makeupEfcs>,
     [] {
         LoadMakeup(dMakeup::LocalDatas(), dMakeupEnhance::LocalDatas());
         LoadMakeupPlay(cMakeup(), false);
     }},
    {[] { return gacha.kinds[0].levels.empty(); },
     [] {
         LoadGacha(dGachaLevel::LocalDatas(), tLocalDatas::LocalGachaGrades(), dGachaLevel::LocalDatas(),
                   tLocalDatas::LocalGachaGrades(), dGachaLevel::LocalDatas(),
                   tLocalDatas::LocalGachaGrades());
     }},
    {Absent<events.sysBuff>, [] { LoadAdBuff(dAdBuff::LocalData()); }},
    {Absent<events.sysAttend>, [] { LoadSysAttend(dAttend::LocalDatas()); }},
    {Absent<quests.playQuestEventAttend>, [] { LoadPlayEventQuestAttendPlay(cQuestAttend::Localdatas()); }},
    {Absent<PlayBuff>, [] { LoadAdBuffData(cAdBuffLevel::LocalData()); }},
    {Absent<events.playAttend>, [] { LoadPlayAttend(cAttend::Localdatas()); }},
    {Absent<profile.sysProfileTitle>, [] { LoadPlayerTitle(dTitle::localDatas()); }},
    {Absent<profile.sysProfileIcon>, [] { LoadPlayerIcon(dIcon::localDatas()); }},
    {Absent<quests.sysQuestDaily>, [] { LoadDailyQuest(dQuest::localDatasDaily()); }},
    {Absent<quests.sysQuestRepeat>, [] { LoadRepeatQuest(dQuest::localDatasRepeat()); }},
    {Absent<quests.playQuestDaily>, [] { LoadDailyQuestPlay(cQuestDaily::LocalDatas()); }},
    {Absent<quests.playQuestRepeat>, [] { LoadRepeatQuestPlay(cQuestRepeat::LocalDatas()); }},
    {Absent<quests.sysQuestMission>, [] { LoadQuestMission(dMission::LocalDatas()); }},
    {Absent<PlayerTotalRecord>, [] { LoadPlayerTotalRecordPlay(cTotalRecord::LocalData(), true); }},
    {Absent<PlayerDailyRecord>, [] { LoadPlayerDailyRecord(cDailyRecord::LocalData()); }},
    {Absent<passes.passRows>,
     [] {
         LoadPass(dPass::LocalDatas(TimeUtils::NextMonthUtc()));
         LoadPassPlay(sPassPlay::LocalDatas());
     }},
    {Absent<shop.shopRows>,
     [] {
         LoadShop(dShop::LocalDatas());
         LoadShopPlay(sShopPlay::LocalDatas());
     }},
    {[] { return !mail.Mails; },
     [] {
         LoadMail({}, false, false);
         LoadMailRead({}, false);
     }},
    {Absent<pvpSys>, [] { LoadPvp(dPvp::LocalData()); }},
    {Absent<pvpPlay>, [] { LoadPvpPlay({}, {}); }},
    {Absent<guildSys>,
     [] {
         LoadGuildSys(dGuildSys::LocalData(), dGuildLv::LocalDatas(), dGuildQuest::LocalDatas());
         const auto levels = dGuildFacilityLv::LocalDatas();
         LoadGuildSysFacility(levels, levels, levels, levels);
     }},
    {Absent<guildSosSteps>, [] { LoadGuildSos(dGuildSosStep::LocalDatas()); }},
    {Absent<guildMyPlay>, [] { LoadGuildMyPlay(cGuildPlay::LocalData()); }},
    {Absent<guildMyFacility>,
     [] { LoadGuildMyPlayFacility(cGuildFacilityPlay::LocalData(TimeUtils::NextDayUtc())); }},
    {Absent<arcadeHps>,
     [] {
         std::vector<BigInt> hps;
         for (int zeros : {3, 4, 6, 8, 10, 12, 14, 16, 18, 20}) hps.push_back(BigInt::PowerOfTen(zeros));
         LoadArcadeStep(std::move(hps));
     }},
    {Absent<arcadePlay>, [] { LoadArcadePlay(cArcadePlay()); }},
    {[] { return !notices.noticeDatas; },
     [] {
         LoadNotice({});
         LoadChatNotice(dChatNotice::LocalDatas());
     }},
};

}  // namespace

void InitLocalData() {
    for (auto& family : defaults)
        if (family.missing()) family.fill();
    CalcHoldings();
}

}  // namespace DataHandler
