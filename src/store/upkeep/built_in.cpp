// Built-in rows for tables and records that the server hasn't sent.
#include "core/time_utils.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/goods.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/masks.h"
#include "store/families/notices.h"
#include "store/families/passes.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/profile.h"
#include "store/families/quests.h"
#include "store/families/robots.h"
#include "store/families/shop.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/summons.h"
#include "store/families/supply.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/upkeep/device_copy.h"
#include "store/upkeep/loading.h"

namespace DataHandler {

namespace {

// Fills a part of the store with built-in rows, if the server has left it empty.
struct Default {
    // Asked right before the fill, so the answer already includes what earlier parts have filled.
    bool (*isMissing)();
    // May replace several tables and states, although isMissing looks at one field or two.
    void (*fill)();
};

// The field is a template argument, so each field gets its own function without parameters, which
// fits the pointer in Default.
template <auto& field>
bool IsMissing() {
    // Containers count as missing while they have no rows, so a table that the server sent empty
    // is filled too. Other fields are tested as a bool. A Loaded record is present as soon as it
    // has been assigned, even if its values are all zero.
    if constexpr (requires { field.IsEmpty(); })
        return field.IsEmpty();
    else if constexpr (requires { field.empty(); })
        return field.empty();
    else
        return !field;
}

// The parts run from top to bottom. The check of a part stands for everything that its fill
// replaces, so a part is filled as a whole or not at all. For example, if the weapon table has
// rows, the treasures aren't filled either.
const Default Defaults[] = {
    {IsMissing<Const>, [] { LoadConstants(dConst::BuiltIn()); }},
    {IsMissing<PlayData>,
     [] {
         // Without a player record, a new player begins here, together with his costume, goods,
         // supply state and boxes.
         SetPlayData(cPlayData::New());
         SetPlayCostume({});
         // Assigning a record marks it as loaded, even with its default amounts. WriteHoldings
         // skips goods that aren't loaded, so without this line neither of the two would reach the
         // save files.
         Goods = UsedGoods = cGoodsData();
         SetSupplyState(cSupplyData::BuiltIn());
         LoadBoxTable(dBox::BuiltIn());
         SetBoxStates({});
     }},
    {IsMissing<presets.loadouts>, [] { SetLoadouts(cPlayPreset::BuiltIn()); }},
    {IsMissing<wardrobe.outfits.rows>,
     [] {
         LoadCostumeTable(dCostume::BuiltInClothes(), dCostume::BuiltInWeapons());
         LoadCostumeSetTable(dCostumeSet::BuiltInClothes(), dCostumeSet::BuiltInWeapons());
         // Takes the numbers of outfits and weapon skins from the tables filled above, so it has
         // to come after LoadCostumeTable. Before it, the outfit table is empty and its size is 0.
         SetOwnedCostumes(BuiltInNumbers::Ids(wardrobe.outfits.rows.Size()),
                          BuiltInNumbers::Ids(wardrobe.weaponSkins.rows.Size()));
     }},
    {IsMissing<stages.areas>, [] { LoadAreaTable(dArea::BuiltIn()); }},
    {IsMissing<dungeons.goldVault.row>, [] { dungeons.goldVault.row = dDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.stoneQuarry.row>, [] { dungeons.stoneQuarry.row = dDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.petMeadow.row>, [] { dungeons.petMeadow.row = dDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.boltFactory.row>, [] { dungeons.boltFactory.row = dDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.awakeningTrial.row>, [] { dungeons.awakeningTrial.row = dDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.robotRows>, [] { LoadRobotDungeonTable(dDungeonInfo::BuiltInRows()); }},
    {IsMissing<robots.rows>, [] { LoadRobotTable(dSysRobot::BuiltIn()); }},
    {IsMissing<dungeons.goldVault.state>, [] { dungeons.goldVault.state = cPlayerDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.stoneQuarry.state>,
     [] { dungeons.stoneQuarry.state = cPlayerDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.petMeadow.state>, [] { dungeons.petMeadow.state = cPlayerDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.boltFactory.state>,
     [] { dungeons.boltFactory.state = cPlayerDungeonInfo::BuiltIn(); }},
    {IsMissing<dungeons.awakeningTrial.state>,
     [] { dungeons.awakeningTrial.state = cPlayerDungeonInfo::BuiltIn(); }},
    {IsMissing<stages.monsterRows>, [] { LoadMonsterTable(dMonster::BuiltIn()); }},
    {IsMissing<stages.backgrounds>, [] { LoadBackgroundTable(dBg::BuiltInBg()); }},
    {IsMissing<stages.tracks>, [] { LoadTrackTable(dBgm::BuiltInBgm()); }},
    {IsMissing<books.killTables>,
     [] {
         // The counts, books and sets are loaded in the same order as from the server's answer in
         // SystemDataSteps.
         LoadBookCountTable(dBookCount::BuiltIn());
         LoadBookTable(dBook::BuiltIn());
         LoadBookSetTable(dBookSet::BuiltIn());
     }},
    {IsMissing<weapons.extraRarityRates>,
     [] { LoadExtraAbilityTable(dExtraRarity::BuiltIn(), dExtraAbility::BuiltIn()); }},
    {IsMissing<charStats.goldStats>,
     [] {
         LoadGoldStatTable(dCharStat::BuiltInStats());
         // The levels are replaced together with the table. If the server has sent the table, this
         // part doesn't run, and the levels stay as they are.
         SetGoldStatLevels(nIdLv::BuiltInCharStats());
     }},
    {IsMissing<charStats.pointStats>,
     [] {
         LoadPointStatTable(dCharStat::BuiltInLvPoints());
         // As with the gold stats, these levels are set only when their table was missing.
         SetPointStatLevels(nIdLv::BuiltInCharLvPoints());
     }},
    {IsMissing<awakening.state>, [] { awakening.state = cAwakenData::BuiltIn(); }},
    {IsMissing<weapons.rows>,
     [] {
         // Keeps the order that SystemDataSteps uses: awakening before weapons, and treasure
         // chances before treasures.
         LoadWeaponAwakeningTable(dAwaken::BuiltIn(), dTotalLvValue::BuiltIn());
         LoadWeaponTable(dGear::BuiltIn());
         LoadTreasureChanceTable(nProps::BuiltIn());
         LoadTreasureTable(dTreasure::BuiltIn());
         // The size must be read after LoadWeaponTable. Before that call the table has no rows,
         // since this is what the part checks, and BuiltIn would get 0.
         SetWeaponStates(nIdLvInfo::BuiltIn(weapons.rows.Size()));
         // Likewise needs the treasure table to be loaded first, because the number of states
         // follows from its size.
         SetTreasureStates(nIdLvInfo::BuiltIn(treasures.rows.Size()));
     }},
    {IsMissing<armors.blueprints>,
     [] {
         const std::vector<int> blueprints{1, 2, 3, 4, 5, 6, 7};
         // Eleven values, from 10 to 30 in steps of 2.
         const std::vector<int> baseValues{10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30};
         // The parentheses matter: they make six entries of 100, while braces would make two
         // entries, 6 and 100.
         const std::vector<int> rates(6, 100);  // One for each part of armor.
         // The same rates serve attack, defense and health, in this order.
         LoadArmorTable(blueprints, baseValues, rates, rates, rates);
         // The four rates add up to 1000000, so their shares of the sum are 40, 30, 20 and 10
         // percent. The supply table is replaced whenever the armor blueprints are missing.
         LoadSupplyTable({400000, 300000, 200000, 100000}, dSupply::BuiltIn());
     }},
    {IsMissing<skills.activeRows>, [] { LoadActiveSkillTable(dSkillActive::BuiltIn()); }},
    {IsMissing<pets.rows>, [] { LoadPetTable(dPet::BuiltIn()); }},
    {IsMissing<pets.expeditionAreas>, [] { LoadPetSearchTable(dPetSearch::BuiltIn()); }},
    {IsMissing<pets.awakenSteps>, [] { LoadPetAwakenTable(dPetAwaken::BuiltIn()); }},
    {IsMissing<pets.grades>, [] { LoadPetGradeTable(dPetGrade::BuiltIn()); }},
    {IsMissing<masks.effects>,
     [] {
         LoadMakeupTable(dMakeup::BuiltIn(), dMakeupEnhance::BuiltIn());
         // The mask state starts from its defaults along with the built-in table.
         SetMakeupState(cMakeup());
     }},
    {[] { return summons.kinds[0].levels.empty(); },
     [] {
         // Weapons, skills and pets, in this order, get the same levels and grades.
         LoadGachaTable(dGachaLevel::BuiltIn(), BuiltInNumbers::GachaGrades(), dGachaLevel::BuiltIn(),
                        BuiltInNumbers::GachaGrades(), dGachaLevel::BuiltIn(), BuiltInNumbers::GachaGrades());
     }},
    {IsMissing<boosts.levels>, [] { LoadBoostTable(dAdBuff::BuiltIn()); }},
    {IsMissing<events.giftBoards>, [] { LoadGiftBoardTable(dAttend::BuiltInRows()); }},
    {IsMissing<quests.eventAttendance>, [] { SetEventQuestAttendance(cQuestAttend::BuiltIn()); }},
    {IsMissing<boosts.state>, [] { boosts.state = cAdBuffLevel::BuiltIn(); }},
    {IsMissing<events.giftBoardStates>, [] { SetAttendStates(cAttend::BuiltIn()); }},
    {IsMissing<profile.titles>, [] { LoadPlayerTitleTable(dTitle::BuiltIn()); }},
    {IsMissing<profile.icons>, [] { LoadPlayerIconTable(dIcon::BuiltIn()); }},
    // A server that has daily quests may have no repeat quests. The next part fills the daily ones.
    {[] { return quests.daily.IsEmpty() && quests.repeat.IsEmpty(); },
     [] { LoadRepeatQuestTable(dQuest::BuiltInRepeat()); }},
    {IsMissing<quests.daily>, [] { LoadDailyQuestTable(dQuest::BuiltInDaily()); }},
    {IsMissing<quests.dailyStates>, [] { SetDailyQuestStates(cQuestDaily::BuiltIn()); }},
    {IsMissing<quests.repeatStates>, [] { SetRepeatQuestStates(cQuestRepeat::BuiltIn()); }},
    {IsMissing<quests.missions>, [] { LoadQuestMissionTable(dMission::BuiltIn()); }},
    {IsMissing<PlayerTotalRecord>, [] { PlayerTotalRecord = cTotalRecord::BuiltIn(); }},
    {IsMissing<PlayerDailyRecord>, [] { PlayerDailyRecord = cDailyRecord::BuiltIn(); }},
    // If the server has sent its passes, nobody could claim the rewards of others.
    {IsMissing<passes.isLoaded>,
     [] {
         // The check is a flag and not the number of passes. The built-in passes get their end
         // from the next month.
         LoadPassTable(dPass::BuiltIn(TimeUtils::NextMonth()));
         // Needs the pass table from the line above: GetSavedPassProgress goes through the loaded
         // passes and looks up each id in the save file. A pass with a saved progress of 0 gets no
         // row.
         SetPassStates(GetSavedPassProgress());
     }},
    {IsMissing<shop.offers>,
     [] {
         LoadShopTable(dShop::BuiltIn());
         // Follows the shop table, as the states in the other parts follow their tables.
         SetShopStates(sShopPlay::BuiltIn());
     }},
    {IsMissing<mail.unclaimed>, [] { mail.unclaimed.emplace(); }},
    {IsMissing<mail.claimed>, [] { mail.claimed.emplace(); }},
    {IsMissing<arena.rules>, [] { LoadPvpTable(dPvp::BuiltIn()); }},
    {IsMissing<arena.state>, [] { SetPvpState({}, {}); }},
    {IsMissing<guild.rules>,
     [] {
         LoadGuildTables(dGuildSys::BuiltIn(), dGuildLv::BuiltIn(), dGuildQuest::BuiltIn());
         const auto levels = dGuildFacilityLv::BuiltIn();
         // One list of levels serves all four facilities: gun, aid, food and cash, in this order.
         LoadGuildFacilityTables(levels, levels, levels, levels);
     }},
    {IsMissing<guild.raidSteps>, [] { LoadGuildSosTable(dGuildSosStep::BuiltIn()); }},
    {IsMissing<guild.membership>, [] { SetGuildMyState(cGuildPlay::BuiltIn()); }},
    {IsMissing<guild.remainingDonations>,
     [] { SetGuildMyFacilityState(cGuildFacilityPlay::BuiltIn(TimeUtils::NextDay())); }},
    {IsMissing<arcade.bossHealths>,
     [] {
         std::vector<BigInt> healths;
         // The list has ten steps, from 1000 for 3 zeros up to a 1 with 20 zeros. The second step
         // is 10 times the first, and from then on each is 100 times the one before. The last ones
         // don't fit into 64 bits, which is why the healths are of type BigInt.
         for (int zeros : {3, 4, 6, 8, 10, 12, 14, 16, 18, 20}) healths.push_back(BigInt::PowerOfTen(zeros));
         LoadArcadeStepTable(std::move(healths));
     }},
    {IsMissing<arcade.state>, [] { SetArcadeState(cArcadePlay()); }},
    {IsMissing<notices.board>,
     [] {
         // There are no built-in notices for the board, only for the chat.
         LoadNoticeTable({});
         LoadChatNoticeTable(dChatNotice::BuiltIn());
     }},
};

}  // namespace

// Judges what is missing by what the store holds at this moment, so it belongs after the loading
// of the server's answers. A part that has its data is left alone.
void FillMissingFromBuiltIn() {
    // Checks and fills take turns, instead of all checks coming first. So a later check sees the
    // rows that an earlier part has put in.
    for (const Default& part : Defaults)
        if (part.isMissing()) part.fill();
    // Runs once after the last part, so that the strength is calculated from the complete store.
    // It runs even if nothing was missing.
    RefreshStrength();
}

}  // namespace DataHandler
