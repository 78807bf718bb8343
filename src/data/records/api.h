#pragma once

#include "data/records/endpoint.h"

struct AttendInfoReturn;
struct AttendTypeRequest;
struct EventRewardReturn;
struct EventServerReturn;
struct HordeNightEquipReturn;
struct HordeNightPotionReturn;
struct QuestDailyAllReturn;
struct QuestDailyReturn;
struct QuestEventAllReturn;
struct QuestEventReturn;
struct QuestRepeatAllReturn;
struct QuestRepeatReturn;
struct RequestHNBonus;
struct RequestHNResult;
struct cAwakenData;
struct cGuild;
struct cQuestMissionReturn;
struct dChatNoticeDatas;
struct dGame;
struct dNoticeDatas;
struct dPvpSpec;
struct nAdBuffReturn;
struct nArcadeInfo;
struct nArcadePrevSeason;
struct nArcadeResultReturn;
struct nAwakenPresetSlot;
struct nBattleResultRequest;
struct nBookSaveRequest;
struct nBoxRewListReturn;
struct nCharAwakenReturn;
struct nCharEnhanceGoldReturn;
struct nCharEnhancePointReturn;
struct nChatNews;
struct nChatReport;
struct nChatMessageRequest;
struct nCostumeReturn;
struct nCoupon;
struct nDungeonResultReturn;
struct nDungeonTryInfo;
struct nGachaType;
struct nGearComposeReturn;
struct nGearReturn;
struct nGoodsGet;
struct nGuildDetailReturn;
struct nGuildFacilityReturn;
struct nGuildInfo;
struct nGuildJoinListReturn;
struct nGuildListReturn;
struct nGuildMemberRank;
struct nGuildQuestReturn;
struct nGuildRank;
struct nGuildReturn;
struct nGuildSimpleReturn;
struct nGuildSosResultReturn;
struct nIconGetReturn;
struct nIdBuyCnt;
struct nIdCnt;
struct nIdCnts;
struct nIdEnhance;
struct nIdLv;
struct nIdLvInfo;
struct nIdSlot;
struct nIdStatRequest;
struct nIdStr;
struct nIdTypeLock;
struct nIdlLv;
struct nIdsStatRequest;
struct nMailGetReturn;
struct nMailRefreshReturn;
struct nMakeupReturn;
struct nMasterData;
struct nMineGetReturn;
struct nNameChangeReturn;
struct nPassRewardReturn;
struct nPetReturn;
struct nPlayData;
struct nPlayPresetReturn;
struct nPlayerInfo;
struct nPotionRequest;
struct nPreset;
struct nPresetName;
struct nPvpBattleRequest;
struct nPvpBattleReturn;
struct nPvpJoinReturn;
struct nPvpRewReturn;
struct nRank;
struct nRankRewGetReturn;
struct nRobotData;
struct nRobotEnhanceReturn;
struct nSaveData;
struct nSaveReturn;
struct nSearch;
struct nSearchReturn;
struct nShopBuyReturn;
struct nSkillReturn;
struct nSkillsReturn;
struct nStageRequest;
struct nStageReturn;
struct nSupplyDissolveRequest;
struct nSupplyDissolveResult;
struct nSupplyOpenResult;
struct nSupplyResult;
struct nSupplySelectResult;
struct nSystemData;
struct nTitleGetReturn;
struct nToken;
struct nTowerJoinReturn;
struct nTowerResultReturn;
struct nTreasureEnhanceReturn;
struct nTreasureSellReturn;
struct nUserCode;

// All requests that the game server answers, except those for files and those in test_api.h. Client and
// server both use this list.
//
// Where a request doesn't need all fields of its body, the server ignores the others. CollectSupply, for
// example, needs none. An answer that is an nIdCnt, nIdLv or nIdLvInfo only tells that the request has
// succeeded, except for the new levels that UpgradeBook and UpgradeBookSet return.
namespace Api {

// Account and login.
constexpr Endpoint<NoBody, dGame> GameInfo{"game/info", Method::Get};
// Lists the account's players on all servers, for the server choice.
constexpr Endpoint<nToken, nMasterData> MasterLogin{"game/master/login", Method::RepeatablePost};
constexpr Endpoint<nToken, nIdLv> Login{"game/login", Method::RepeatablePost};
constexpr Endpoint<NoBody, nSystemData> SystemData{"game/system", Method::Get};
constexpr Endpoint<NoBody, nPlayData> PlayData{"game/play", Method::Get};
constexpr Endpoint<nToken, nIdLvInfo> RemovePlayer{"game/removedata"};
constexpr Endpoint<nToken, nIdLvInfo> RemoveAccount{"game/removeaccount"};

// Progress.
constexpr Queued<nSaveData, nSaveReturn> Save{"user/save", Method::RepeatablePost};
constexpr Queued<nStageRequest, nStageReturn> ClearStage{"user/stage", Method::RepeatablePost};

// The player's name and profile, and other players.
constexpr Queued<nIdStr, nNameChangeReturn> Rename{"user/rename"};
constexpr Endpoint<nUserCode, nPlayerInfo> OtherPlayer{"user/other", Method::RepeatablePost};

constexpr Endpoint<nIdCnt, nIconGetReturn> ClaimIcon{"profile/icon"};
constexpr Endpoint<nIdCnt, nTitleGetReturn> ClaimTitle{"profile/title"};
constexpr Endpoint<nIdCnt, nTitleGetReturn> WearIcon{"profile/change/icon"};
constexpr Endpoint<nIdCnt, nTitleGetReturn> WearTitle{"profile/change/title"};  // -1 removes it.

// Growth.
constexpr Queued<nIdEnhance, nCharEnhanceGoldReturn> EnhanceByGold{"char/enhance/gold"};
constexpr Queued<nIdEnhance, nCharEnhancePointReturn> EnhanceByPoints{"char/enhance/point"};
constexpr Queued<NoBody, nCharEnhancePointReturn> ResetPoints{"char/enhance/point/reset"};
constexpr Queued<nAwakenPresetSlot, nCharAwakenReturn> RerollAwakening{"awaken/change"};
constexpr Endpoint<cAwakenData, nCharAwakenReturn> OpenAwakenSlots{"awaken"};
constexpr Queued<nIdEnhance, nTreasureEnhanceReturn> EnhanceTreasure{"gear/enhance/treasure"};
constexpr Queued<nIdCnt, nTreasureSellReturn> SellTreasure{"gear/treasure/sell"};  // Sells all spare copies.

// Weapons.
constexpr Queued<nIdLv, nIdLv> EquipWeapon{"gear/weapon"};
constexpr Queued<nIdEnhance, nGearReturn> EnhanceWeapon{"gear/enhance/weapon"};
constexpr Queued<nIdCnt, nGearReturn> AwakenWeapon{"gear/awaken/weapon"};
constexpr Queued<nIdSlot, nGearReturn> RerollWeapon{"gear/extra/weapon"};
// `cnt` is the number of copies that all combinations together use up.
constexpr Endpoint<nIdCnt, nGearComposeReturn> CombineWeapon{"gear/compose/weapon"};
constexpr Endpoint<nIdCnt, nGearComposeReturn> CombineAllWeapons{"gear/compose/weaponall"};

// Armor and its supply.
constexpr Endpoint<nIdTypeLock, nIdCnt> LockArmor{"armor/islock"};
constexpr Endpoint<nIdTypeLock, nSupplyResult> DismantleArmor{"armor/decompos"};
constexpr Endpoint<nSupplyDissolveRequest, nSupplyDissolveResult> DismantleAllArmor{"armor/decompos/all"};
constexpr Endpoint<nIdTypeLock, nSupplySelectResult> ChooseArmor{"armor/get"};
constexpr Endpoint<nIdCnt, nSupplyResult> CollectSupply{"supply/free"};
constexpr Endpoint<nIdCnt, nSupplyResult> UpgradeSupply{"supply/upgrade"};
constexpr Endpoint<nIdCnt, nSupplyResult> ShortenSupplyUpgrade{"supply/save/time"};
constexpr Endpoint<nIdCnt, nSupplyResult> CompleteSupplyUpgrade{"supply/complete"};
constexpr Endpoint<nIdCnt, nSupplyOpenResult> OpenSupply{"supply/open"};

// Boxes.
constexpr Queued<nIdCnt, nGoodsGet> OpenBox{"box/open"};
constexpr Queued<nIdCnt, nBoxRewListReturn> BoxChoices{"box/selection"};
// Opens `cnt` boxes of the kind `sid`. `cond` is the id of the selected reward.
constexpr Queued<nIdBuyCnt, nGoodsGet> OpenChoiceBox{"box/selection/open"};

// Loadouts.
constexpr Endpoint<nPreset, nPlayPresetReturn> SavePreset{"user/preset/save"};
constexpr Endpoint<nPresetName, nPlayPresetReturn> RenamePreset{"user/preset/rename"};

// Summons. The number that is added to a path tells how many draws to make.
constexpr Endpoint<nGachaType, nGoodsGet> SummonWeapons{"gacha/weapon/"};
constexpr Endpoint<nGachaType, nGoodsGet> SummonSkills{"gacha/skill/"};
constexpr Endpoint<nGachaType, nGoodsGet> SummonPets{"gacha/pet/"};
constexpr Endpoint<nGachaType, nGoodsGet> SummonTreasures{"gacha/treasure/"};
constexpr Endpoint<nGachaType, nGoodsGet> SummonWeaponsForAd{"gacha/weapon/ad"};
constexpr Endpoint<nGachaType, nGoodsGet> SummonSkillsForAd{"gacha/skill/ad"};
constexpr Endpoint<nGachaType, nGoodsGet> SummonPetsForAd{"gacha/pet/ad"};
constexpr Endpoint<nIdCnt, nGoodsGet> WeaponSummonReward{"gacha/reward/weapon"};
constexpr Endpoint<nIdCnt, nGoodsGet> SkillSummonReward{"gacha/reward/skill"};
constexpr Endpoint<nIdCnt, nGoodsGet> PetSummonReward{"gacha/reward/pet"};

// Skills.
constexpr Queued<nIdEnhance, nSkillReturn> EnhanceActiveSkill{"skill/enhance/active"};
constexpr Queued<nIdEnhance, nSkillReturn> EnhancePassiveSkill{"skill/enhance/passive"};
constexpr Endpoint<nIdCnt, nSkillReturn> AwakenActiveSkill{"skill/awaken/active"};
constexpr Endpoint<nIdCnt, nSkillReturn> AwakenPassiveSkill{"skill/awaken/passive"};
constexpr Endpoint<nIdCnt, nSkillsReturn> AwakenAllActiveSkills{"skill/awakenall/active"};
constexpr Endpoint<nIdCnt, nSkillsReturn> AwakenAllPassiveSkills{"skill/awakenall/passive"};

// Pets.
constexpr Queued<nIdEnhance, nPetReturn> EnhancePet{"pet/enhance"};
constexpr Endpoint<nIdCnt, nPetReturn> AwakenPet{"pet/awaken"};
constexpr Endpoint<nSearch, nSearchReturn> StartExpedition{"pet/search/start"};
// In the next two, `sid` is the area.
constexpr Endpoint<nIdlLv, nSearchReturn> CancelExpedition{"pet/search/cancel"};
constexpr Queued<nIdCnt, nSearchReturn> CompleteExpedition{"pet/search/complete"};

// The Monster Book.
constexpr Endpoint<nBookSaveRequest, nIdLv> SaveBooks{"book/save", Method::RepeatablePost};
constexpr Endpoint<nIdCnt, nIdLv> UpgradeBook{"book/upgrade"};  // `cnt` is the number of kills.
constexpr Endpoint<nIdCnt, nIdLv> UpgradeBookSet{"book/set/upgrade"};

// Masks and costumes.
constexpr Endpoint<NoBody, nMakeupReturn> PaintMask{"makeup/prob", Method::ChangingGet};
constexpr Endpoint<NoBody, nMakeupReturn> WipeMask{"makeup/reset", Method::ChangingGet};
// `sid` is the current level. `cnt` is 1 to use a wrench.
constexpr Endpoint<nIdCnt, nMakeupReturn> EnhanceMask{"makeup/enhance"};
constexpr Endpoint<nIdCnt, nCostumeReturn> WearOutfit{"costume/outfit"};
constexpr Endpoint<nIdCnt, nCostumeReturn> WearWeaponSkin{"costume/weapon"};

// Dungeons.
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> GoldDungeon{"dg/gold"};
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> ReinStoneDungeon{"dg/reinstone"};
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> PetDungeon{"dg/pet"};
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> AwakenStoneDungeon{"dg/awakenstone"};
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> AwakenDungeon{"dg/awaken"};
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> RelicDungeon{"dg/relic"};
constexpr Queued<nDungeonTryInfo, nDungeonResultReturn> RobotDungeon{"robot/dg"};

// Horde Night.
constexpr Queued<RequestHNResult, HordeNightPotionReturn> ReportNight{"hn/result"};
constexpr Queued<RequestHNBonus, HordeNightPotionReturn> BuyNightBonus{"hn/result/bonus"};
constexpr Queued<nPotionRequest, HordeNightPotionReturn> BrewPotion{"hn/potion/enhance"};
constexpr Queued<nPotionRequest, HordeNightPotionReturn> EmptyPotion{"hn/potion/reset"};
constexpr Queued<nPotionRequest, HordeNightEquipReturn> UsePotion{"hn/potion/set"};

// The arena.
constexpr Endpoint<dPvpSpec, nIdCnt> SendFighter{"pvp/spec", Method::RepeatablePost};
constexpr Endpoint<nIdLv, nRank> ArenaRanking{"pvp/rank", Method::RepeatablePost};
constexpr Queued<nIdCnt, nPvpJoinReturn> JoinDuel{"pvp/join"};
constexpr Endpoint<nPvpBattleRequest, nPvpBattleReturn> ReportDuel{"pvp/result"};
constexpr Queued<nIdLv, nPvpRewReturn> ClaimDuelRewards{"pvp/reward/mission"};
constexpr Queued<nIdLv, nPvpRewReturn> ClaimTierRewards{"pvp/reward/tier"};

// The arcade and the tower.
constexpr Endpoint<NoBody, nArcadeInfo> ArcadeSeason{"arcade", Method::Get};
constexpr Endpoint<NoBody, nArcadePrevSeason> LastArcadeSeason{"arcade/lastrank", Method::Get};
constexpr Endpoint<nIdCnt, nRankRewGetReturn> ClaimArcadeRank{"arcade/reward"};
constexpr Endpoint<nBattleResultRequest, nArcadeResultReturn> ReportArcade{"arcade/result"};
constexpr Queued<nIdLv, nTowerJoinReturn> JoinFloor{"dg/tower/info"};  // `sid` is the area, `lv` the floor.
constexpr Endpoint<nBattleResultRequest, nTowerResultReturn> ReportFloor{"dg/tower"};

// Robots and their mine.
constexpr Queued<nRobotData, nRobotEnhanceReturn> EnhanceRobot{"robot/enhance"};
constexpr Queued<nRobotData, nMineGetReturn> UpgradeMine{"robot/mine/upgrade"};
constexpr Queued<nRobotData, nMineGetReturn> CollectBolts{"robot/mine/bolt"};

// Quests and the guide's missions.
constexpr Queued<nIdCnt, QuestDailyReturn> ClaimDailyQuest{"quest/daily"};
constexpr Queued<nIdCnts, QuestDailyAllReturn> ClaimDailyQuests{"quest/dailyall"};
// In the next two, `cnt` tells how many times to claim a quest's reward.
constexpr Queued<nIdCnt, QuestRepeatReturn> ClaimRepeatQuest{"quest/repeat"};
constexpr Queued<nIdCnts, QuestRepeatAllReturn> ClaimRepeatQuests{"quest/repeatall"};
constexpr Queued<nIdCnt, cQuestMissionReturn> ClaimMission{"mission"};

// Events.
constexpr Queued<nIdLv, QuestEventReturn> ClaimEventQuest{"event/mission"};
constexpr Queued<nIdCnts, QuestEventAllReturn> ClaimEventQuests{"event/missionAll"};
// Buys the offer `sid` `buyCnt` times.
constexpr Queued<nIdBuyCnt, EventServerReturn> TradeEvent{"event/trade"};
// The numbers that are added to the paths of SpinWheel and WaterSeedling tell how often to spin or to water.
constexpr Queued<NoBody, EventServerReturn> SpinWheel{"event/roulette/", Method::ChangingGet};
// Claims the reward `sid`, which the player gets for a number of spins.
constexpr Queued<nIdBuyCnt, EventServerReturn> SpinReward{"event/roulette"};
constexpr Queued<NoBody, EventServerReturn> WaterSeedling{"event/raise/", Method::ChangingGet};
// A gift that each player can claim once during a period.
constexpr Endpoint<nIdLv, EventRewardReturn> OpeningGift{"event/reward"};

// The shop and the guild's shop.
constexpr Queued<nIdBuyCnt, nShopBuyReturn> BuyOffer{"shop/buy"};  // Buys the offer `sid` `buyCnt` times.

// Claims the rewards on a page of a pass, up to a level. `cnt` is the page, `lv` the level.
constexpr Queued<nIdLvInfo, nPassRewardReturn> ClaimPass{"pass/reward"};
// Levels up a boost. The body has the levels of all three, with one of them increased.
constexpr Queued<nAdBuffReturn, nAdBuffReturn> RaiseBoost{"buff/up"};

// Notices, mail and attendance. ReadMail claims the goods of a letter. PastMails lists the claimed letters.
constexpr Endpoint<NoBody, dNoticeDatas> Notices{"game/notice", Method::Get};
constexpr Endpoint<NoBody, dChatNoticeDatas> ChatNotices{"game/noticechat", Method::Get};
constexpr Endpoint<NoBody, nMailRefreshReturn> Mails{"mail/info", Method::Get};
constexpr Endpoint<NoBody, nMailRefreshReturn> PastMails{"mail/past", Method::Get};
constexpr Endpoint<nIdStr, nMailGetReturn> ReadMail{"mail/readone"};
constexpr Endpoint<nIdCnt, nMailGetReturn> ReadAllMails{"mail/readall"};
constexpr Queued<nCoupon, nGoodsGet> UseCoupon{"coupon/use"};
constexpr Endpoint<AttendTypeRequest, AttendInfoReturn> Attendance{"attend/info"};
constexpr Endpoint<AttendTypeRequest, AttendInfoReturn> Attend{"attend/get"};

// The chat. The number that is added to the path of NewChatMessages is the id of the last message that the
// client has, or 0 for the newest messages.
constexpr Endpoint<NoBody, nChatNews> NewChatMessages{"chat/since/", Method::Get};
constexpr Endpoint<nChatMessageRequest, nChatNews> SendChatMessage{"chat/say"};
constexpr Endpoint<nChatReport, nIdCnt> ReportMessage{"chat/report"};

// Guilds. `GuildInfo` changes the player: the server remembers that the client knows the player's guild and
// role.
constexpr Endpoint<NoBody, nGuildInfo> GuildInfo{"guild", Method::ChangingGet};
// `id` is 0 for suggested guilds and 1 for those with the most experience. `status` is the page, from 0.
constexpr Endpoint<nIdStatRequest, nGuildListReturn> Guilds{"guild/list", Method::RepeatablePost};
constexpr Endpoint<nIdStr, nGuildListReturn> SearchGuild{"guild/search", Method::RepeatablePost};
constexpr Endpoint<nIdCnt, nGuildDetailReturn> GuildMembers{"guild/member", Method::RepeatablePost};
constexpr Endpoint<nIdCnt, nGuildReturn> JoinGuild{"guild/join"};
constexpr Endpoint<nIdCnt, nIdLv> CancelJoinRequest{"guild/joincancel"};
constexpr Endpoint<cGuild, nGuildReturn> CreateGuild{"guild/create"};
constexpr Endpoint<nIdCnt, nGuildSimpleReturn> AttendGuild{"guild/attend"};
constexpr Endpoint<nIdStr, nGuildSimpleReturn> SetGuildMessage{"guild/msg"};
constexpr Endpoint<cGuild, nGuildSimpleReturn> EditGuild{"guild/edit"};
// Gives a member another role, such as officer or leader.
constexpr Endpoint<nUserCode, nGuildSimpleReturn> DelegateGuild{"guild/delegate"};
constexpr Endpoint<nUserCode, nGuildSimpleReturn> BanishMember{"guild/banish"};
constexpr Endpoint<nIdCnt, nGuildSimpleReturn> LeaveGuild{"guild/leave"};
constexpr Endpoint<nIdCnt, nGuildSimpleReturn> DisbandGuild{"guild/break"};
constexpr Endpoint<nIdCnt, nGuildJoinListReturn> JoinRequests{"guild/joinlist", Method::RepeatablePost};
// `status` is 1 to accept and 2 to decline.
constexpr Endpoint<nIdsStatRequest, nGuildJoinListReturn> AnswerJoinRequests{"guild/joinaccept"};

// The guild's quests, facilities and raid.
constexpr Queued<nIdCnts, nGuildQuestReturn> ClaimGuildQuests{"guild/mission"};
// `cnt` is 0 for a free donation and 1 for a paid one.
constexpr Endpoint<nIdCnt, nGuildFacilityReturn> DonateToFacility{"guild/facility/upgrade"};
constexpr Endpoint<NoBody, nGuildRank> GuildRanking{"guild/sos/rank", Method::Get};
// The ranking of a guild's members. `sid` is the guild, `cnt` is 1 for the current season and 0 for the last
// one. The server ignores `buyCnt`.
constexpr Endpoint<nIdBuyCnt, nGuildMemberRank> GuildMemberRanking{"guild/sos/rank/member",
                                                                   Method::RepeatablePost};
constexpr Endpoint<nIdCnt, nRankRewGetReturn> ClaimRaidSeason{"guild/sos/season"};
constexpr Endpoint<nBattleResultRequest, nGuildSosResultReturn> ReportRaid{"guild/sos/result"};

}  // namespace Api
