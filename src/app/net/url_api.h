#pragma once

#include <string>
#include <string_view>

// Every path of the game server and every file of the content bucket, and the addresses that they lie under.
namespace UrlApi {

// Settings: the game server's address ends in "/api/", the bucket's in "/marmot-live/". The development pair
// serves clients that are newer than the live server knows.
inline std::string PreUrlLive, PreUrlDev, AsPreUrlLive, AsPreUrlDev;
inline std::string PreUrl, AsPreUrl;  // those in use

inline std::string GetUrl(std::string_view path) {
    return PreUrl + std::string(path);
}
inline std::string GetAssetUrl(std::string_view name) {
    return AsPreUrl + std::string(name);
}

// Files of the bucket; {0} is an image's name.
constexpr const char* AsLocalize = "Localization.xml";
constexpr const char* AsBanWord = "BanWord.xml";
constexpr const char* AsImageList = "ImgList.txt";
constexpr const char* AsEventImage = "event/{0}";

// Paths of the game server. A count goes behind those that end in "/", and into {0}.
constexpr const char* ResetMission = "test/resetmission";
constexpr const char* Property = "test/property";
constexpr const char* Refresh = "test/refresh";
constexpr const char* ResetGoodsAll = "test/resetproperty";
constexpr const char* ResetGoods = "test/resetpropertybyid";

constexpr const char* Time = "game/time";
constexpr const char* GetTime = "game/time";
constexpr const char* GameVer = "game/info";
constexpr const char* MasterLogin = "game/master/login";
constexpr const char* Login = "game/login";
constexpr const char* System = "game/system";
constexpr const char* Play = "game/play";
constexpr const char* Notice = "game/notice";
constexpr const char* ChatNotice = "game/noticechat";
constexpr const char* DeleteServer = "game/removedata";
constexpr const char* DeleteAccount = "game/removeaccount";

constexpr const char* SaveData = "user/save";
constexpr const char* UserInfo = "user/other";
constexpr const char* PresetRename = "user/preset/rename";
constexpr const char* PresetSave = "user/preset/save";
constexpr const char* SaveGold = "user/currency/save";
constexpr const char* NameCheck = "user/player-name/check";
constexpr const char* NameSave = "user/player-name";
constexpr const char* NameChange = "user/rename";
constexpr const char* StageSave = "user/stage/save";
constexpr const char* CurrentStageSave = "user/stage";

constexpr const char* MailList = "mail/info";
constexpr const char* MailReadOne = "mail/readone";
constexpr const char* MailReadAll = "mail/readall";
constexpr const char* MailReadList = "mail/past";

constexpr const char* GoldEnhance = "char/enhance/gold";
constexpr const char* PointEnhance = "char/enhance/point";
constexpr const char* PointReset = "char/enhance/point/reset";

constexpr const char* AwakenUp = "awaken";
constexpr const char* AwakenEnhance = "awaken/change";

constexpr const char* BagWeaponEquip = "gear/weapon";
constexpr const char* BagWeaponEnhance = "gear/enhance/weapon";
constexpr const char* BagWeaponAwaken = "gear/awaken/weapon";
constexpr const char* BagWeaponCompose = "gear/compose/weapon";
constexpr const char* BagWeaponComposeRand = "gear/compose/weapon";
constexpr const char* BagWeaponComposeAll = "gear/compose/weaponall";
constexpr const char* BagWeaponEfcAdd = "gear/extra/weapon";
constexpr const char* TreasureEnhance = "gear/enhance/treasure";
constexpr const char* TreasureSell = "gear/treasure/sell";

constexpr const char* BagConsumeOpen = "box/open";
constexpr const char* BagSelectList = "box/selection";
constexpr const char* BagSelectOpen = "box/selection/open";

constexpr const char* SupplyUpgrade = "supply/upgrade";
constexpr const char* SupplyReduce = "supply/save/time";
constexpr const char* SupplyComp = "supply/complete";
constexpr const char* SupplyGet = "supply/free";
constexpr const char* SupplyOpen = "supply/open";

constexpr const char* SupplySelect = "armor/get";
constexpr const char* ArmorLock = "armor/islock";
constexpr const char* ArmorDissolve = "armor/decompos";
constexpr const char* ArmorDissolveAll = "armor/decompos/all";

constexpr const char* ProfileIcon = "profile/icon";
constexpr const char* ProfileTitle = "profile/title";
constexpr const char* ProfileIconChange = "profile/change/icon";
constexpr const char* ProfileTitleChange = "profile/change/title";

constexpr const char* QuestDaily = "quest/daily";
constexpr const char* QuestRepeat = "quest/repeat";
constexpr const char* QuestDailyAll = "quest/dailyall";
constexpr const char* QuestRepeatAll = "quest/repeatall";

constexpr const char* QuestMission = "mission";

constexpr const char* QuestEventGrow = "event/mission";
constexpr const char* QuestEventGrowAll = "event/missionAll";
constexpr const char* EventTrade = "event/trade";
constexpr const char* EventRaise = "event/raise/{0}";
constexpr const char* EventRoulette = "event/roulette/{0}";
constexpr const char* EventRouletteCountReward = "event/roulette";
constexpr const char* EventReward = "event/reward";

constexpr const char* BookLvUp = "book/upgrade";
constexpr const char* BookSetLvUp = "book/set/upgrade";
constexpr const char* BookSave = "book/save";

constexpr const char* SkillEnhanceActive = "skill/enhance/active";
constexpr const char* SkillEnhancePassive = "skill/enhance/passive";
constexpr const char* SkillAwakenActive = "skill/awaken/active";
constexpr const char* SkillAwakenPassive = "skill/awaken/passive";
constexpr const char* SkillAwakenAllActive = "skill/awakenall/active";
constexpr const char* SkillAwakenAllPassive = "skill/awakenall/passive";

constexpr const char* PetEnhance = "pet/enhance";
constexpr const char* PetAwaken = "pet/awaken";
constexpr const char* PetSpiritCompose = "pet/compose";
constexpr const char* PetSpiritComposeAll = "pet/composeall";
constexpr const char* PetSearchStart = "pet/search/start";
constexpr const char* PetSearchCancel = "pet/search/cancel";
constexpr const char* PetSearchComp = "pet/search/complete";

constexpr const char* MakeupAddRate = "makeup/prob";
constexpr const char* MakeupResetRate = "makeup/reset";
constexpr const char* MakeupEnhance = "makeup/enhance";

constexpr const char* MaskEnhance = "relic/enhance";

constexpr const char* DungeonGold = "dg/gold";
constexpr const char* DungeonReinStone = "dg/reinstone";
constexpr const char* DungeonPet = "dg/pet";
constexpr const char* DungeonAwakenStone = "dg/awakenstone";
constexpr const char* DungeonAwaken = "dg/awaken";
constexpr const char* DungeonRelic = "dg/relic";
constexpr const char* TowerJoin = "dg/tower/info";
constexpr const char* TowerResult = "dg/tower";

constexpr const char* DungeonRobot = "robot/dg";
constexpr const char* RobotEnhance = "robot/enhance";
constexpr const char* MineEnhance = "robot/mine/upgrade";
constexpr const char* MineGet = "robot/mine/bolt";

constexpr const char* HordeNightResult = "hn/result";
constexpr const char* HordeNightBonus = "hn/result/bonus";
constexpr const char* HordeNightEnhance = "hn/potion/enhance";
constexpr const char* HordeNightEquip = "hn/potion/set";
constexpr const char* HordeNightReset = "hn/potion/reset";

constexpr const char* GachaWeapon = "gacha/weapon/";
constexpr const char* GachaArmor = "gacha/armor/";
constexpr const char* GachaAcce = "gacha/acc/";
constexpr const char* GachaTreasure = "gacha/treasure/";
constexpr const char* GachaSkill = "gacha/skill/";
constexpr const char* GachaPet = "gacha/pet/";
constexpr const char* GachaWeaponAd = "gacha/weapon/ad";
constexpr const char* GachaSkillAd = "gacha/skill/ad";
constexpr const char* GachaPetAd = "gacha/pet/ad";
constexpr const char* GachaRewardWeapon = "gacha/reward/weapon";
constexpr const char* GachaRewardArmor = "gacha/reward/armor";
constexpr const char* GachaRewardAcce = "gacha/reward/acc";
constexpr const char* GachaRewardSkill = "gacha/reward/skill";
constexpr const char* GachaRewardPet = "gacha/reward/pet";

constexpr const char* CosClothEquip = "costume/outfit";
constexpr const char* CosWeaponEquip = "costume/weapon";

constexpr const char* SaveAdBuffLevel = "buff/up";

constexpr const char* Attend = "attend/info";
constexpr const char* AttendGet = "attend/get";

constexpr const char* Coupon = "coupon/use";

constexpr const char* ShopBuy = "shop/buy";

constexpr const char* PassReward = "pass/reward";

constexpr const char* PvpRank = "pvp/rank";
constexpr const char* PvpSpec = "pvp/spec";
constexpr const char* PvpJoin = "pvp/join";
constexpr const char* PvpResult = "pvp/result";
constexpr const char* PvpRew = "pvp/reward/mission";
constexpr const char* PvpTierRew = "pvp/reward/tier";

constexpr const char* GuildInfo = "guild";
constexpr const char* GuildCreate = "guild/create";
constexpr const char* GuildEdit = "guild/edit";
constexpr const char* GuildList = "guild/list";
constexpr const char* GuildSearch = "guild/search";
constexpr const char* GuildDetail = "guild/member";
constexpr const char* GuildJoin = "guild/join";
constexpr const char* GuildJoinCancel = "guild/joincancel";
constexpr const char* GuildLeave = "guild/leave";
constexpr const char* GuildBreak = "guild/break";
constexpr const char* GuildBanish = "guild/banish";
constexpr const char* GuildDelegate = "guild/delegate";
constexpr const char* GuildJoinList = "guild/joinlist";
constexpr const char* GuildJoinAccept = "guild/joinaccept";
constexpr const char* GuildMsg = "guild/msg";
constexpr const char* GuildAttend = "guild/attend";
constexpr const char* GuildQuest = "guild/mission";
constexpr const char* GuildFacilityRein = "guild/facility/upgrade";
constexpr const char* GuildRank = "guild/sos/rank";
constexpr const char* GuildRankRew = "guild/sos/season";
constexpr const char* GuildRankMember = "guild/sos/rank/member";
constexpr const char* GuildSosResult = "guild/sos/result";

constexpr const char* ArcadeInfo = "arcade";
constexpr const char* ArcadeRankPrev = "arcade/lastrank";
constexpr const char* ArcadeRankRew = "arcade/reward";
constexpr const char* ArcadeResult = "arcade/result";

}  // namespace UrlApi
