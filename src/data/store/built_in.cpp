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
#include "data/store/strength.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

// A family that the server left empty, and what is built in for it.
struct Default {
    // Plain function pointers, so the table can hold both instances of Absent and lambdas, as long
    // as the lambdas capture nothing.
    bool (*missing)();
    void (*fill)();
};

// The field is a template argument, so each instance is a function without parameters that looks
// at the live store when it is called.
template <auto& field>
bool Absent() {
    // Tried in this order: the store's own maps offer Empty(), standard containers offer empty(),
    // and whatever has neither is tested as a pointer or flag would be. The branches not chosen
    // are dropped when the template is instantiated, so a field needs to support only one of the
    // three.
    if constexpr (requires { field.Empty(); })
        return field.Empty();
    else if constexpr (requires { field.empty(); })
        return field.empty();
    else
        return !field;
}

// Worked through from top to bottom. One test stands for everything its fill loads: if the tested
// field is empty, the other tables named in that fill are loaded from the built-in rows along with
// it. A table that may arrive without the rest of its family therefore needs an entry of its own.
const Default defaults[] = {
    {Absent<Const>, [] { LoadConst(dConst::LocalData()); }},
    {Absent<PlayData>,
     [] {
         // A missing PlayData means a new player, so the worn costume, goods, supply and boxes
         // start afresh with it.
         LoadPlayData(cPlayData::New());
         LoadPlayCostume({});
         // Assigned from right to left: what the player holds and what was spent both start from
         // the same fresh record.
         Goods = UsedGoods = cGoodsData();
         LoadPlaySupply(cSupplyData::LocalData());
         LoadBox(dBox::LocalDatas());
         LoadPlayBox({});
     }},
    {Absent<presets.totals>, [] { LoadPlayPreset(cPlayPreset::LocalDatas()); }},
    {Absent<costumes.cloth.rows>,
     [] {
         // Only the clothes are tested, yet the weapon costumes and both kinds of sets are loaded
         // here too.
         LoadCostumes(dCostume::LocalClothes(), dCostume::LocalWeapons());
         LoadCostumeSets(dCostumeSet::LocalClothes(), dCostumeSet::LocalWeapons());
         // The number of play rows is taken from the tables, so the costumes must already be
         // loaded at this point.
         LoadCostumePlay(tLocalDatas::LocalDatas(costumes.cloth.rows.Size()),
                         tLocalDatas::LocalDatas(costumes.weapon.rows.Size()));
     }},
    {Absent<stages.areas>, [] { LoadAreas(dArea::LocalDatas()); }},
    {Absent<dungeons.gold.row>, [] { dungeons.gold.row = dDungeonInfo::LocalData(); }},
    {Absent<dungeons.reinStone.row>, [] { dungeons.reinStone.row = dDungeonInfo::LocalData(); }},
    {Absent<dungeons.pet.row>, [] { dungeons.pet.row = dDungeonInfo::LocalData(); }},
    {Absent<dungeons.awakenStone.row>, [] { dungeons.awakenStone.row = dDungeonInfo::LocalData(); }},
    {Absent<dungeons.awaken.row>, [] { dungeons.awaken.row = dDungeonInfo::LocalData(); }},
    {Absent<dungeons.robotRows>, [] { LoadRobotDungeons(dDungeonInfo::LocalDatas()); }},
    {Absent<robots.rows>, [] { LoadRobots(dSysRobot::LocalDatas()); }},
    {Absent<dungeons.gold.play>, [] { dungeons.gold.play = cPlayerDungeonInfo::LocalData(); }},
    {Absent<dungeons.reinStone.play>, [] { dungeons.reinStone.play = cPlayerDungeonInfo::LocalData(); }},
    {Absent<dungeons.pet.play>, [] { dungeons.pet.play = cPlayerDungeonInfo::LocalData(); }},
    {Absent<dungeons.awakenStone.play>, [] { dungeons.awakenStone.play = cPlayerDungeonInfo::LocalData(); }},
    {Absent<dungeons.awaken.play>, [] { dungeons.awaken.play = cPlayerDungeonInfo::LocalData(); }},
    {Absent<stages.monsterRows>, [] { LoadMonsters(dMonster::LocalDatas()); }},
    {Absent<stages.backgrounds>, [] { LoadBackgrounds(dBg::LocalBg()); }},
    {Absent<stages.tracks>, [] { LoadTracks(dBgm::LocalBgm()); }},
    {Absent<books.killTables>,
     [] {
         // LoadBook also sets the kill count of the side mode to 0 for each monster it enters. No
         // player levels are loaded here, so a book keeps the level its built-in row has.
         LoadBookCount(dBookCount::LocalDatas());
         LoadBook(dBook::LocalDatas());
         LoadBookSet(dBookSet::LocalDatas());
     }},
    {Absent<weapons.extraRarityRates>,
     [] { LoadExtraAbility(dExtraRarity::LocalDatas(), dExtraAbility::LocalDatas()); }},
    {Absent<charStats.goldLines>,
     [] {
         // The lines go in first, then the levels, which come as pairs of a line's id and its
         // level.
         LoadGoldLines(dCharStat::LocalStats());
         LoadGoldLevels(nIdLv::LocalCharStats());
     }},
    {Absent<charStats.pointLines>,
     [] {
         LoadPointLines(dCharStat::LocalLvPoints());
         LoadPointLevels(nIdLv::LocalCharLvPoints());
     }},
    {Absent<awakening.play>, [] { awakening.play = cAwakenData::LocalData(); }},
    {Absent<weapons.rows>,
     [] {
         // Weapons and treasures hang on the one test of weapons.rows.
         LoadWeaponSteps(dAwaken::LocalDatas(), dTotalLvValue::LocalDatas());
         LoadWeapons(dGear::LocalDatas());
         LoadTreasureChances(nProps::LocalData());
         LoadTreasures(dTreasure::LocalDatas());
         // The sizes are read when these two lines run, so LoadWeapons and LoadTreasures have to
         // come before them; moved up, they would ask for play rows by the size of a table not yet
         // filled.
         LoadWeaponsPlay(nIdLvInfo::LocalDatas(weapons.rows.Size()));
         LoadTreasuresPlay(nIdLvInfo::LocalDatas(treasures.rows.Size()));
     }},
    {Absent<armors.blueprints>,
     [] {
         // Round brackets matter: this is six entries of 100, while braces would make a list of
         // the two numbers 6 and 100.
         const std::vector<int> share(6, 100);
         LoadArmor({1, 2, 3, 4, 5, 6, 7}, {10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30}, share, share, share);
         // The four numbers add up to 1,000,000; keep that sum when changing one of them.
         LoadSupply({400000, 300000, 200000, 100000}, dSupply::LocalDatas());
     }},
    {Absent<skills.activeRows>, [] { LoadSkills(dSkillActive::LocalDatas()); }},
    {Absent<pets.rows>, [] { LoadPets(dPet::LocalDatas()); }},
    {Absent<pets.searchAreas>, [] { LoadPetSearch(dPetSearch::LocalDatas()); }},
    {Absent<pets.awakenSteps>, [] { LoadPetAwaken(dPetAwaken::LocalDatas()); }},
    {Absent<pets.grades>, [] { LoadPetGrades(dPetGrade::LocalDatas()); }},
    {Absent<makeup.effects>,
     [] {
         LoadMakeup(dMakeup::LocalDatas(), dMakeupEnhance::LocalDatas());
         // A default record, where the rows above come from the built-in lists.
         LoadMakeupPlay(cMakeup());
     }},
    {[] { return gacha.kinds[0].levels.empty(); },
     [] {
         // The three kinds get the same levels and grades, and the test looks at the first kind
         // only.
         LoadGacha(dGachaLevel::LocalDatas(), tLocalDatas::LocalGachaGrades(), dGachaLevel::LocalDatas(),
                   tLocalDatas::LocalGachaGrades(), dGachaLevel::LocalDatas(),
                   tLocalDatas::LocalGachaGrades());
     }},
    {Absent<events.adBuffLevels>, [] { LoadAdBuffLevels(dAdBuff::LocalData()); }},
    {Absent<events.attendBoards>, [] { LoadAttendBoards(dAttend::LocalDatas()); }},
    {Absent<quests.eventAttendance>, [] { LoadEventQuestAttendance(cQuestAttend::Localdatas()); }},
    {Absent<events.adBuffs>, [] { events.adBuffs = cAdBuffLevel::LocalData(); }},
    {Absent<events.attendPlays>, [] { LoadPlayAttend(cAttend::Localdatas()); }},
    {Absent<profile.titles>, [] { LoadPlayerTitle(dTitle::localDatas()); }},
    {Absent<profile.icons>, [] { LoadPlayerIcon(dIcon::localDatas()); }},
    {Absent<quests.daily>, [] { LoadDailyQuest(dQuest::localDatasDaily()); }},
    {Absent<quests.repeat>, [] { LoadRepeatQuest(dQuest::localDatasRepeat()); }},
    {Absent<quests.dailyPlays>, [] { LoadDailyQuestPlay(cQuestDaily::LocalDatas()); }},
    {Absent<quests.repeatPlays>, [] { LoadRepeatQuestPlay(cQuestRepeat::LocalDatas()); }},
    {Absent<quests.missions>, [] { LoadQuestMission(dMission::LocalDatas()); }},
    {Absent<PlayerTotalRecord>, [] { PlayerTotalRecord = cTotalRecord::LocalData(); }},
    {Absent<PlayerDailyRecord>, [] { PlayerDailyRecord = cDailyRecord::LocalData(); }},
    {Absent<passes.standing>,
     [] {
         // The time is asked for when the fill runs, not when the table is set up, so a late fill
         // still counts from the current month.
         LoadPass(dPass::LocalDatas(TimeUtils::NextMonth()));
         LoadPassPlay({});
     }},
    {Absent<shop.offers>,
     [] {
         LoadShop(dShop::LocalDatas());
         LoadShopPlay(sShopPlay::LocalDatas());
     }},
    {[] { return !mail.unread; },
     [] {
         // Filled with empty lists: there is no built-in mail, and the calls only put the mailbox
         // in its loaded state.
         LoadMail({}, false, false);
         LoadMailRead({}, false);
     }},
    {Absent<pvp.rules>, [] { LoadPvp(dPvp::LocalData()); }},
    {Absent<pvp.play>, [] { LoadPvpPlay({}, {}); }},
    {Absent<guild.rules>,
     [] {
         LoadGuildRules(dGuildSys::LocalData(), dGuildLv::LocalDatas(), dGuildQuest::LocalDatas());
         // Built once and handed over four times, so the four facilities share the same level
         // table.
         const auto levels = dGuildFacilityLv::LocalDatas();
         LoadGuildFacilityLevels(levels, levels, levels, levels);
     }},
    {Absent<guild.raidSteps>, [] { LoadGuildSos(dGuildSosStep::LocalDatas()); }},
    {Absent<guild.membership>, [] { LoadGuildMyPlay(cGuildPlay::LocalData()); }},
    {Absent<guild.contributions>,
     [] { LoadGuildMyPlayFacility(cGuildFacilityPlay::LocalData(TimeUtils::NextDay())); }},
    {Absent<arcade.bossHealths>,
     [] {
         std::vector<BigInt> healths;
         // Ten steps from 10^3 to 10^20. The last one is beyond a 64-bit integer, whose unsigned
         // limit is about 1.8 * 10^19, hence BigInt.
         for (int zeros : {3, 4, 6, 8, 10, 12, 14, 16, 18, 20}) healths.push_back(BigInt::PowerOfTen(zeros));
         LoadArcadeStep(std::move(healths));
     }},
    {Absent<arcade.play>, [] { LoadArcadePlay(cArcadePlay()); }},
    {[] { return !notices.board; },
     [] {
         LoadNotice({});
         LoadChatNotice(dChatNotice::LocalDatas());
     }},
};

}  // namespace

// Call it after the server's answers have been loaded: a family that is present is left alone,
// while one filled here too early would have to be replaced by its loader.
void FillFromBuiltIn() {
    // Each family is tested right before its own fill, not all of them up front, so something
    // loaded by an earlier fill counts as present for the later ones.
    for (auto& family : defaults)
        if (family.missing()) family.fill();
    // Runs once at the end, when the tables are in place, and also when nothing had to be filled.
    RefreshStrength();
}

}  // namespace DataHandler
