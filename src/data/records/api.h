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
struct nChatSay;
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

// Every operation of the game server. The client sends by this list and the server serves by it.
namespace Api {

// The account and the way in.
constexpr Endpoint<NoBody, dGame> GameInfo{"game/info", Method::Get};
constexpr Endpoint<nToken, nMasterData> MasterLogin{"game/master/login", Method::Report};
constexpr Endpoint<nToken, nIdLv> Login{"game/login", Method::Report};
constexpr Endpoint<NoBody, nSystemData> SystemData{"game/system", Method::Get};
constexpr Endpoint<NoBody, nPlayData> PlayData{"game/play", Method::Get};
constexpr Endpoint<nToken, nIdLvInfo> RemovePlayer{"game/removedata"};
constexpr Endpoint<nToken, nIdLvInfo> RemoveAccount{"game/removeaccount"};

// Progress.
constexpr Endpoint<nSaveData, nSaveReturn> Save{"user/save", Method::Report, Turn::OneAtATime};
constexpr Endpoint<nStageRequest, nStageReturn> ClearStage{"user/stage", Method::Report, Turn::OneAtATime};

// The player among others.
constexpr Endpoint<nIdStr, nNameChangeReturn> Rename{"user/rename", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nUserCode, nPlayerInfo> OtherPlayer{"user/other", Method::Report};

constexpr Endpoint<nIdCnt, nIconGetReturn> ClaimIcon{"profile/icon"};
constexpr Endpoint<nIdCnt, nTitleGetReturn> ClaimTitle{"profile/title"};
constexpr Endpoint<nIdCnt, nTitleGetReturn> WearIcon{"profile/change/icon"};
constexpr Endpoint<nIdCnt, nTitleGetReturn> WearTitle{"profile/change/title"};  // -1: none

// Growth.
constexpr Endpoint<nIdEnhance, nCharEnhanceGoldReturn> EnhanceByGold{"char/enhance/gold", Method::Post,
                                                                     Turn::OneAtATime};
constexpr Endpoint<nIdEnhance, nCharEnhancePointReturn> EnhanceByPoints{"char/enhance/point", Method::Post,
                                                                        Turn::OneAtATime};
constexpr Endpoint<NoBody, nCharEnhancePointReturn> ResetPoints{"char/enhance/point/reset"};
constexpr Endpoint<nAwakenPresetSlot, nCharAwakenReturn> RerollAwakening{"awaken/change", Method::Post,
                                                                         Turn::OneAtATime};
constexpr Endpoint<cAwakenData, nCharAwakenReturn> OpenAwakenSlots{"awaken"};
constexpr Endpoint<nIdEnhance, nTreasureEnhanceReturn> EnhanceTreasure{"gear/enhance/treasure", Method::Post,
                                                                       Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nTreasureSellReturn> SellTreasure{"gear/treasure/sell", Method::Post,
                                                             Turn::OneAtATime};

// Weapons.
constexpr Endpoint<nIdLv, nIdLv> EquipWeapon{"gear/weapon", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdEnhance, nGearReturn> EnhanceWeapon{"gear/enhance/weapon", Method::Post,
                                                          Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nGearReturn> AwakenWeapon{"gear/awaken/weapon", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdSlot, nGearReturn> RerollWeapon{"gear/extra/weapon", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nGearComposeReturn> ComposeWeapon{"gear/compose/weapon"};
constexpr Endpoint<nIdCnt, nGearComposeReturn> ComposeAllWeapons{"gear/compose/weaponall"};

// Armour and its supply.
constexpr Endpoint<nIdTypeLock, nIdCnt> LockArmor{"armor/islock"};
constexpr Endpoint<nIdTypeLock, nSupplyResult> DissolveArmor{"armor/decompos"};
constexpr Endpoint<nSupplyDissolveRequest, nSupplyDissolveResult> DissolveAllArmor{"armor/decompos/all"};
constexpr Endpoint<nIdTypeLock, nSupplySelectResult> ChooseArmor{"armor/get"};
constexpr Endpoint<nIdCnt, nSupplyResult> CollectSupply{"supply/free"};
constexpr Endpoint<nIdCnt, nSupplyResult> UpgradeSupply{"supply/upgrade"};
constexpr Endpoint<nIdCnt, nSupplyResult> ShortenSupplyUpgrade{"supply/save/time"};
constexpr Endpoint<nIdCnt, nSupplyResult> CompleteSupplyUpgrade{"supply/complete"};
constexpr Endpoint<nIdCnt, nSupplyOpenResult> OpenSupply{"supply/open"};

// Boxes.
constexpr Endpoint<nIdCnt, nGoodsGet> OpenBox{"box/open", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nBoxRewListReturn> BoxChoices{"box/selection", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdBuyCnt, nGoodsGet> OpenChoiceBox{"box/selection/open", Method::Post, Turn::OneAtATime};

// Presets.
constexpr Endpoint<nPreset, nPlayPresetReturn> SavePreset{"user/preset/save"};
constexpr Endpoint<nPresetName, nPlayPresetReturn> RenamePreset{"user/preset/rename"};

// Summons.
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
constexpr Endpoint<nIdEnhance, nSkillReturn> EnhanceActiveSkill{"skill/enhance/active", Method::Post,
                                                                Turn::OneAtATime};
constexpr Endpoint<nIdEnhance, nSkillReturn> EnhancePassiveSkill{"skill/enhance/passive", Method::Post,
                                                                 Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nSkillReturn> AwakenActiveSkill{"skill/awaken/active"};
constexpr Endpoint<nIdCnt, nSkillReturn> AwakenPassiveSkill{"skill/awaken/passive"};
constexpr Endpoint<nIdCnt, nSkillsReturn> AwakenAllActiveSkills{"skill/awakenall/active"};
constexpr Endpoint<nIdCnt, nSkillsReturn> AwakenAllPassiveSkills{"skill/awakenall/passive"};

// Pets.
constexpr Endpoint<nIdEnhance, nPetReturn> EnhancePet{"pet/enhance", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nPetReturn> AwakenPet{"pet/awaken"};
constexpr Endpoint<nSearch, nSearchReturn> StartPetSearch{"pet/search/start"};
constexpr Endpoint<nIdlLv, nSearchReturn> CancelPetSearch{"pet/search/cancel"};
constexpr Endpoint<nIdCnt, nSearchReturn> CompletePetSearch{"pet/search/complete", Method::Post,
                                                            Turn::OneAtATime};

// The monster book.
constexpr Endpoint<nBookSaveRequest, nIdLv> SaveBooks{"book/save", Method::Report};
constexpr Endpoint<nIdCnt, nIdLv> UpgradeBook{"book/upgrade"};
constexpr Endpoint<nIdCnt, nIdLv> UpgradeBookSet{"book/set/upgrade"};

// Masks and costumes.
constexpr Endpoint<NoBody, nMakeupReturn> PaintMask{"makeup/prob", Method::ChangingGet};
constexpr Endpoint<NoBody, nMakeupReturn> WipeMask{"makeup/reset", Method::ChangingGet};
constexpr Endpoint<nIdCnt, nMakeupReturn> EnhanceMask{"makeup/enhance"};
constexpr Endpoint<nIdCnt, nCostumeReturn> WearOutfit{"costume/outfit"};
constexpr Endpoint<nIdCnt, nCostumeReturn> WearWeaponLook{"costume/weapon"};

// Dungeons.
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> GoldDungeon{"dg/gold", Method::Post,
                                                                      Turn::OneAtATime};
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> ReinStoneDungeon{"dg/reinstone", Method::Post,
                                                                           Turn::OneAtATime};
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> PetDungeon{"dg/pet", Method::Post,
                                                                     Turn::OneAtATime};
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> AwakenStoneDungeon{"dg/awakenstone", Method::Post,
                                                                             Turn::OneAtATime};
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> AwakenDungeon{"dg/awaken", Method::Post,
                                                                        Turn::OneAtATime};
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> RelicDungeon{"dg/relic", Method::Post,
                                                                       Turn::OneAtATime};
constexpr Endpoint<nDungeonTryInfo, nDungeonResultReturn> RobotDungeon{"robot/dg", Method::Post,
                                                                       Turn::OneAtATime};

// Horde Night.
constexpr Endpoint<RequestHNResult, HordeNightPotionReturn> ReportNight{"hn/result", Method::Post,
                                                                        Turn::OneAtATime};
constexpr Endpoint<RequestHNBonus, HordeNightPotionReturn> BuyNightBonus{"hn/result/bonus", Method::Post,
                                                                         Turn::OneAtATime};
constexpr Endpoint<nPotionRequest, HordeNightPotionReturn> BrewPotion{"hn/potion/enhance", Method::Post,
                                                                      Turn::OneAtATime};
constexpr Endpoint<nPotionRequest, HordeNightPotionReturn> EmptyPotion{"hn/potion/reset", Method::Post,
                                                                       Turn::OneAtATime};
constexpr Endpoint<nPotionRequest, HordeNightEquipReturn> UsePotion{"hn/potion/set", Method::Post,
                                                                    Turn::OneAtATime};

// The arena.
constexpr Endpoint<dPvpSpec, nIdCnt> SendFighter{"pvp/spec", Method::Report};
constexpr Endpoint<nIdLv, nRank> ArenaRanking{"pvp/rank", Method::Report};
constexpr Endpoint<nIdCnt, nPvpJoinReturn> JoinDuel{"pvp/join", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nPvpBattleRequest, nPvpBattleReturn> ReportDuel{"pvp/result"};
constexpr Endpoint<nIdLv, nPvpRewReturn> ClaimDuels{"pvp/reward/mission", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdLv, nPvpRewReturn> ClaimTier{"pvp/reward/tier", Method::Post, Turn::OneAtATime};

// The arcade and the tower.
constexpr Endpoint<NoBody, nArcadeInfo> ArcadeSeason{"arcade", Method::Get};
constexpr Endpoint<NoBody, nArcadePrevSeason> LastArcadeSeason{"arcade/lastrank", Method::Get};
constexpr Endpoint<nIdCnt, nRankRewGetReturn> ClaimArcadeRank{"arcade/reward"};
constexpr Endpoint<nBattleResultRequest, nArcadeResultReturn> ReportArcade{"arcade/result"};
constexpr Endpoint<nIdLv, nTowerJoinReturn> JoinFloor{"dg/tower/info", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nBattleResultRequest, nTowerResultReturn> ReportFloor{"dg/tower"};

// Robots and their mine.
constexpr Endpoint<nRobotData, nRobotEnhanceReturn> EnhanceRobot{"robot/enhance", Method::Post,
                                                                 Turn::OneAtATime};
constexpr Endpoint<nRobotData, nMineGetReturn> UpgradeMine{"robot/mine/upgrade", Method::Post,
                                                           Turn::OneAtATime};
constexpr Endpoint<nRobotData, nMineGetReturn> CollectBolts{"robot/mine/bolt", Method::Post,
                                                            Turn::OneAtATime};

// Quests and the guide.
constexpr Endpoint<nIdCnt, QuestDailyReturn> ClaimDailyQuest{"quest/daily", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdCnts, QuestDailyAllReturn> ClaimDailyQuests{"quest/dailyall", Method::Post,
                                                                  Turn::OneAtATime};
constexpr Endpoint<nIdCnt, QuestRepeatReturn> ClaimRepeatQuest{"quest/repeat", Method::Post,
                                                               Turn::OneAtATime};
constexpr Endpoint<nIdCnts, QuestRepeatAllReturn> ClaimRepeatQuests{"quest/repeatall", Method::Post,
                                                                    Turn::OneAtATime};
constexpr Endpoint<nIdCnt, cQuestMissionReturn> ClaimMission{"mission", Method::Post, Turn::OneAtATime};

// Events.
constexpr Endpoint<nIdLv, QuestEventReturn> ClaimEventQuest{"event/mission", Method::Post, Turn::OneAtATime};
constexpr Endpoint<nIdCnts, QuestEventAllReturn> ClaimEventQuests{"event/missionAll", Method::Post,
                                                                  Turn::OneAtATime};
constexpr Endpoint<nIdBuyCnt, EventServerReturn> TradeEvent{"event/trade", Method::Post, Turn::OneAtATime};
constexpr Endpoint<NoBody, EventServerReturn> SpinWheel{"event/roulette/", Method::ChangingGet,
                                                        Turn::OneAtATime};
constexpr Endpoint<nIdBuyCnt, EventServerReturn> SpinReward{"event/roulette", Method::Post, Turn::OneAtATime};
constexpr Endpoint<NoBody, EventServerReturn> WaterSeedling{"event/raise/", Method::ChangingGet,
                                                            Turn::OneAtATime};
constexpr Endpoint<nIdLv, EventRewardReturn> OpeningGift{"event/reward"};

// The shop, and the guild's.
constexpr Endpoint<nIdBuyCnt, nShopBuyReturn> BuyOffer{"shop/buy", Method::Post, Turn::OneAtATime};

// A page of a pass (`cnt`), up to the level `lv`.
constexpr Endpoint<nIdLvInfo, nPassRewardReturn> ClaimPass{"pass/reward", Method::Post, Turn::OneAtATime};
// All three boosts, one of them a level higher.
constexpr Endpoint<nAdBuffReturn, nAdBuffReturn> RaiseBoost{"buff/up", Method::Post, Turn::OneAtATime};

// Mail, notices and attendance.
constexpr Endpoint<NoBody, dNoticeDatas> Notices{"game/notice", Method::Get};
constexpr Endpoint<NoBody, dChatNoticeDatas> ChatNotices{"game/noticechat", Method::Get};
constexpr Endpoint<NoBody, nMailRefreshReturn> Mails{"mail/info", Method::Get};
constexpr Endpoint<NoBody, nMailRefreshReturn> PastMails{"mail/past", Method::Get};
constexpr Endpoint<nIdStr, nMailGetReturn> ReadMail{"mail/readone"};
constexpr Endpoint<NoBody, nMailGetReturn> ReadAllMails{"mail/readall"};
constexpr Endpoint<nCoupon, nGoodsGet> UseCoupon{"coupon/use", Method::Post, Turn::OneAtATime};
constexpr Endpoint<AttendTypeRequest, AttendInfoReturn> Attendance{"attend/info"};
constexpr Endpoint<AttendTypeRequest, AttendInfoReturn> Attend{"attend/get"};

// The world's chat. `ChatSince` takes the number of the last message that is known; 0 brings the newest ones.
constexpr Endpoint<NoBody, nChatNews> ChatSince{"chat/since/", Method::Get};
constexpr Endpoint<nChatSay, nChatNews> Say{"chat/say"};
constexpr Endpoint<nChatReport, nIdCnt> ReportMessage{"chat/report"};

// Guilds. `GuildInfo` also takes note of what the player was told.
constexpr Endpoint<NoBody, nGuildInfo> GuildInfo{"guild", Method::ChangingGet};
constexpr Endpoint<nIdStatRequest, nGuildListReturn> Guilds{"guild/list", Method::Report};
constexpr Endpoint<nIdStr, nGuildListReturn> SearchGuild{"guild/search", Method::Report};
constexpr Endpoint<nIdCnt, nGuildDetailReturn> GuildMembers{"guild/member", Method::Report};
constexpr Endpoint<nIdCnt, nGuildReturn> JoinGuild{"guild/join"};
constexpr Endpoint<nIdCnt, nIdLv> WithdrawJoin{"guild/joincancel"};
constexpr Endpoint<cGuild, nGuildReturn> CreateGuild{"guild/create"};
constexpr Endpoint<nIdCnt, nGuildSimpleReturn> AttendGuild{"guild/attend"};
constexpr Endpoint<nIdStr, nGuildSimpleReturn> SetGuildMessage{"guild/msg"};
constexpr Endpoint<cGuild, nGuildSimpleReturn> EditGuild{"guild/edit"};
constexpr Endpoint<nUserCode, nGuildSimpleReturn> Delegate{"guild/delegate"};
constexpr Endpoint<nUserCode, nGuildSimpleReturn> Banish{"guild/banish"};
constexpr Endpoint<nIdCnt, nGuildSimpleReturn> LeaveGuild{"guild/leave"};
constexpr Endpoint<nIdCnt, nGuildSimpleReturn> BreakGuild{"guild/break"};
constexpr Endpoint<nIdCnt, nGuildJoinListReturn> JoinRequests{"guild/joinlist", Method::Report};
constexpr Endpoint<nIdsStatRequest, nGuildJoinListReturn> DecideJoins{"guild/joinaccept"};

// What guilds do.
constexpr Endpoint<nIdCnts, nGuildQuestReturn> ClaimGuildQuests{"guild/mission", Method::Post,
                                                                Turn::OneAtATime};
constexpr Endpoint<nIdCnt, nGuildFacilityReturn> Donate{"guild/facility/upgrade"};
constexpr Endpoint<NoBody, nGuildRank> GuildRanking{"guild/sos/rank", Method::Get};
constexpr Endpoint<nIdBuyCnt, nGuildMemberRank> GuildMemberRanking{"guild/sos/rank/member", Method::Report};
constexpr Endpoint<nIdCnt, nRankRewGetReturn> ClaimRaidSeason{"guild/sos/season"};
constexpr Endpoint<nBattleResultRequest, nGuildSosResultReturn> ReportRaid{"guild/sos/result"};

}  // namespace Api
