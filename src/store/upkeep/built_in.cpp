// Built-in rows for tables and records that the server hasn't sent.
#include "core/time_utils.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/costumes.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/gacha.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/makeup.h"
#include "store/families/notices.h"
#include "store/families/passes.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/profile.h"
#include "store/families/pvp.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/shop.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/treasures.h"
#include "store/families/weapons.h"
#include "store/upkeep/loading.h"

namespace DataHandler {

namespace {

// Fills a part of the store with built-in rows, if the server has left it empty.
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

const Default Defaults[] = {
    {Absent<Const>, [] { LoadConst(dConst::BuiltIn()); }},
    {Absent<PlayData>,
     [] {
         LoadPlayData(cPlayData::New());
         LoadPlayCostume({});
         Goods = UsedGoods = cGoodsData();
         LoadPlaySupply(cSupplyData::BuiltIn());
         LoadBox(dBox::BuiltIn());
         LoadPlayBox({});
     }},
    {Absent<presets.totals>, [] { LoadPlayPreset(cPlayPreset::BuiltIn()); }},
    {Absent<costumes.cloth.rows>,
     [] {
         LoadCostumes(dCostume::BuiltInClothes(), dCostume::BuiltInWeapons());
         LoadCostumeSets(dCostumeSet::BuiltInClothes(), dCostumeSet::BuiltInWeapons());
         LoadCostumePlay(BuiltInNumbers::Ids(costumes.cloth.rows.Size()),
                         BuiltInNumbers::Ids(costumes.weapon.rows.Size()));
     }},
    {Absent<stages.areas>, [] { LoadAreas(dArea::BuiltIn()); }},
    {Absent<dungeons.gold.row>, [] { dungeons.gold.row = dDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.reinStone.row>, [] { dungeons.reinStone.row = dDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.pet.row>, [] { dungeons.pet.row = dDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.awakenStone.row>, [] { dungeons.awakenStone.row = dDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.awaken.row>, [] { dungeons.awaken.row = dDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.robotRows>, [] { LoadRobotDungeons(dDungeonInfo::BuiltInRows()); }},
    {Absent<robots.rows>, [] { LoadRobots(dSysRobot::BuiltIn()); }},
    {Absent<dungeons.gold.play>, [] { dungeons.gold.play = cPlayerDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.reinStone.play>, [] { dungeons.reinStone.play = cPlayerDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.pet.play>, [] { dungeons.pet.play = cPlayerDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.awakenStone.play>, [] { dungeons.awakenStone.play = cPlayerDungeonInfo::BuiltIn(); }},
    {Absent<dungeons.awaken.play>, [] { dungeons.awaken.play = cPlayerDungeonInfo::BuiltIn(); }},
    {Absent<stages.monsterRows>, [] { LoadMonsters(dMonster::BuiltIn()); }},
    {Absent<stages.backgrounds>, [] { LoadBackgrounds(dBg::BuiltInBg()); }},
    {Absent<stages.tracks>, [] { LoadTracks(dBgm::BuiltInBgm()); }},
    {Absent<books.killTables>,
     [] {
         LoadBookCount(dBookCount::BuiltIn());
         LoadBook(dBook::BuiltIn());
         LoadBookSet(dBookSet::BuiltIn());
     }},
    {Absent<weapons.extraRarityRates>,
     [] { LoadExtraAbility(dExtraRarity::BuiltIn(), dExtraAbility::BuiltIn()); }},
    {Absent<charStats.goldLines>,
     [] {
         LoadGoldLines(dCharStat::BuiltInStats());
         LoadGoldLevels(nIdLv::BuiltInCharStats());
     }},
    {Absent<charStats.pointLines>,
     [] {
         LoadPointLines(dCharStat::BuiltInLvPoints());
         LoadPointLevels(nIdLv::BuiltInCharLvPoints());
     }},
    {Absent<awakening.play>, [] { awakening.play = cAwakenData::BuiltIn(); }},
    {Absent<weapons.rows>,
     [] {
         LoadWeaponSteps(dAwaken::BuiltIn(), dTotalLvValue::BuiltIn());
         LoadWeapons(dGear::BuiltIn());
         LoadTreasureChances(nProps::BuiltIn());
         LoadTreasures(dTreasure::BuiltIn());
         LoadWeaponsPlay(nIdLvInfo::BuiltIn(weapons.rows.Size()));
         LoadTreasuresPlay(nIdLvInfo::BuiltIn(treasures.rows.Size()));
     }},
    {Absent<armors.blueprints>,
     [] {
         const std::vector<int> rates(6, 100);
         LoadArmor({1, 2, 3, 4, 5, 6, 7}, {10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30}, rates, rates, rates);
         LoadSupply({400000, 300000, 200000, 100000}, dSupply::BuiltIn());
     }},
    {Absent<skills.activeRows>, [] { LoadSkills(dSkillActive::BuiltIn()); }},
    {Absent<pets.rows>, [] { LoadPets(dPet::BuiltIn()); }},
    {Absent<pets.searchAreas>, [] { LoadPetSearch(dPetSearch::BuiltIn()); }},
    {Absent<pets.awakenSteps>, [] { LoadPetAwaken(dPetAwaken::BuiltIn()); }},
    {Absent<pets.grades>, [] { LoadPetGrades(dPetGrade::BuiltIn()); }},
    {Absent<makeup.effects>,
     [] {
         LoadMakeup(dMakeup::BuiltIn(), dMakeupEnhance::BuiltIn());
         LoadMakeupPlay(cMakeup());
     }},
    {[] { return gacha.kinds[0].levels.empty(); },
     [] {
         LoadGacha(dGachaLevel::BuiltIn(), BuiltInNumbers::GachaGrades(), dGachaLevel::BuiltIn(),
                   BuiltInNumbers::GachaGrades(), dGachaLevel::BuiltIn(), BuiltInNumbers::GachaGrades());
     }},
    {Absent<events.adBuffLevels>, [] { LoadAdBuffLevels(dAdBuff::BuiltIn()); }},
    {Absent<events.attendBoards>, [] { LoadAttendBoards(dAttend::BuiltInRows()); }},
    {Absent<quests.eventAttendance>, [] { LoadEventQuestAttendance(cQuestAttend::BuiltIn()); }},
    {Absent<events.adBuffs>, [] { events.adBuffs = cAdBuffLevel::BuiltIn(); }},
    {Absent<events.attendPlays>, [] { LoadPlayAttend(cAttend::BuiltIn()); }},
    {Absent<profile.titles>, [] { LoadPlayerTitle(dTitle::BuiltIn()); }},
    {Absent<profile.icons>, [] { LoadPlayerIcon(dIcon::BuiltIn()); }},
    {Absent<quests.daily>, [] { LoadDailyQuest(dQuest::BuiltInDaily()); }},
    {Absent<quests.repeat>, [] { LoadRepeatQuest(dQuest::BuiltInRepeat()); }},
    {Absent<quests.dailyPlays>, [] { LoadDailyQuestPlay(cQuestDaily::BuiltIn()); }},
    {Absent<quests.repeatPlays>, [] { LoadRepeatQuestPlay(cQuestRepeat::BuiltIn()); }},
    {Absent<quests.missions>, [] { LoadQuestMission(dMission::BuiltIn()); }},
    {Absent<PlayerTotalRecord>, [] { PlayerTotalRecord = cTotalRecord::BuiltIn(); }},
    {Absent<PlayerDailyRecord>, [] { PlayerDailyRecord = cDailyRecord::BuiltIn(); }},
    {Absent<passes.standing>,
     [] {
         LoadPass(dPass::BuiltIn(TimeUtils::NextMonth()));
         LoadPassPlay({});
     }},
    {Absent<shop.offers>,
     [] {
         LoadShop(dShop::BuiltIn());
         LoadShopPlay(sShopPlay::BuiltIn());
     }},
    {[] { return !mail.unread; },
     [] {
         LoadMail({}, false, false);
         LoadMailRead({}, false);
     }},
    {Absent<pvp.rules>, [] { LoadPvp(dPvp::BuiltIn()); }},
    {Absent<pvp.play>, [] { LoadPvpPlay({}, {}); }},
    {Absent<guild.rules>,
     [] {
         LoadGuildRules(dGuildSys::BuiltIn(), dGuildLv::BuiltIn(), dGuildQuest::BuiltIn());
         const auto levels = dGuildFacilityLv::BuiltIn();
         LoadGuildFacilityLevels(levels, levels, levels, levels);
     }},
    {Absent<guild.raidSteps>, [] { LoadGuildSos(dGuildSosStep::BuiltIn()); }},
    {Absent<guild.membership>, [] { LoadGuildMyPlay(cGuildPlay::BuiltIn()); }},
    {Absent<guild.contributions>,
     [] { LoadGuildMyPlayFacility(cGuildFacilityPlay::BuiltIn(TimeUtils::NextDay())); }},
    {Absent<arcade.bossHealths>,
     [] {
         std::vector<BigInt> healths;
         for (int zeros : {3, 4, 6, 8, 10, 12, 14, 16, 18, 20}) healths.push_back(BigInt::PowerOfTen(zeros));
         LoadArcadeStep(std::move(healths));
     }},
    {Absent<arcade.play>, [] { LoadArcadePlay(cArcadePlay()); }},
    {[] { return !notices.board; },
     [] {
         LoadNotice({});
         LoadChatNotice(dChatNotice::BuiltIn());
     }},
};

}  // namespace

void FillFromBuiltIn() {
    for (auto& family : Defaults)
        if (family.missing()) family.fill();
    RefreshStrength();
}

}  // namespace DataHandler
