#include "data/records/answers/arcade.h"
#include "data/records/answers/armor.h"
#include "data/records/answers/attendance.h"
#include "data/records/answers/awakening.h"
#include "data/records/answers/boxes.h"
#include "data/records/answers/char_stats.h"
#include "data/records/answers/costumes.h"
#include "data/records/answers/dungeons.h"
#include "data/records/answers/events.h"
#include "data/records/answers/guild.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/makeup.h"
#include "data/records/answers/night_survival.h"
#include "data/records/answers/passes.h"
#include "data/records/answers/pets.h"
#include "data/records/answers/player.h"
#include "data/records/answers/profile.h"
#include "data/records/answers/pvp.h"
#include "data/records/answers/quests.h"
#include "data/records/answers/ranking.h"
#include "data/records/answers/robots.h"
#include "data/records/answers/shop.h"
#include "data/records/answers/skills.h"
#include "data/records/answers/stages.h"
#include "data/records/answers/tower.h"
#include "data/records/answers/treasures.h"
#include "data/records/answers/weapons.h"
#include "data/records/api.h"
#include "data/records/test_api.h"
#include "server/features/account.h"
#include "server/features/arcade.h"
#include "server/features/arena.h"
#include "server/features/attendance.h"
#include "server/features/bag/armory.h"
#include "server/features/bag/boxes.h"
#include "server/features/bag/weapons.h"
#include "server/features/books.h"
#include "server/features/boosts.h"
#include "server/features/chat.h"
#include "server/features/dungeons.h"
#include "server/features/events.h"
#include "server/features/growth_tabs/awakening.h"
#include "server/features/growth_tabs/masks.h"
#include "server/features/growth_tabs/robots.h"
#include "server/features/guild/activities.h"
#include "server/features/guild/guild_management.h"
#include "server/features/guild/guilds.h"
#include "server/features/guild/raid.h"
#include "server/features/mail.h"
#include "server/features/night.h"
#include "server/features/passes.h"
#include "server/features/pets/expeditions.h"
#include "server/features/pets/skills_and_pets.h"
#include "server/features/points_and_treasures.h"
#include "server/features/profile.h"
#include "server/features/progress.h"
#include "server/features/quests.h"
#include "server/features/resets.h"
#include "server/features/shop.h"
#include "server/features/summons.h"
#include "server/features/supplies.h"
#include "server/features/tower.h"
#include "server/features/wardrobe.h"
#include "server/route.h"

// A new request needs a line in `data/records/api.h`, a row here and a handler in `features/`.
std::span<const Route> Routes() {
    using enum Access;
    static constexpr Route routes[] = {
        Serve<Account::GameInfo>(Api::GameInfo, Everyone),
        Serve<Account::MasterLogin>(Api::MasterLogin, SignedIn),
        Serve<Account::Login>(Api::Login, SignedIn),
        Serve<Account::SystemData>(Api::SystemData, SignedIn),
        Serve<Account::PlayData>(Api::PlayData),
        Serve<Account::RemovePlayer>(Api::RemovePlayer, SignedIn),
        Serve<Account::RemoveAccount>(Api::RemoveAccount, SignedIn),
        Serve<Mail::Notices>(Api::Notices, CardOnly),
        Serve<Mail::ChatNotices>(Api::ChatNotices, CardOnly),
        Serve<Chat::ListMessages>(Api::NewChatMessages, CardOnly),
        Serve<Chat::SendMessage>(Api::SendChatMessage),
        Serve<Chat::ReportMessage>(Api::ReportMessage, CardOnly),

        Serve<Progress::Save>(Api::Save),
        Serve<Progress::ClearStage>(Api::ClearStage),
        Serve<Progress::SaveBooks>(Api::SaveBooks),
        Serve<Progress::CheckGoldLevel>(Api::EnhanceByGold),
        Serve<Progress::CheckPointLevel>(Api::EnhanceByPoints),
        Serve<PointsAndTreasures::ResetPoints>(Api::ResetPoints),
        Serve<PointsAndTreasures::EnhanceTreasure>(Api::EnhanceTreasure),
        Serve<PointsAndTreasures::SellTreasure>(Api::SellTreasure),
        Serve<Profile::Rename>(Api::Rename),
        Serve<Profile::OtherPlayer>(Api::OtherPlayer),
        Serve<Profile::ClaimIcon>(Api::ClaimIcon),
        Serve<Profile::ClaimTitle>(Api::ClaimTitle),
        Serve<Profile::WearIcon>(Api::WearIcon),
        Serve<Profile::WearTitle>(Api::WearTitle),
        Serve<Profile::SavePreset>(Api::SavePreset),
        Serve<Profile::RenamePreset>(Api::RenamePreset),

        Serve<Awakening::OpenSlots>(Api::OpenAwakenSlots),
        Serve<Awakening::Reroll>(Api::RerollAwakening),
        Serve<Masks::Paint>(Api::PaintMask),
        Serve<Masks::Wipe>(Api::WipeMask),
        Serve<Masks::Enhance>(Api::EnhanceMask),
        Serve<Robots::Enhance>(Api::EnhanceRobot),
        Serve<Robots::CollectBolts>(Api::CollectBolts),
        Serve<Robots::UpgradeMine>(Api::UpgradeMine),

        Serve<Weapons::Equip>(Api::EquipWeapon),
        Serve<Weapons::Enhance>(Api::EnhanceWeapon),
        Serve<Weapons::Awaken>(Api::AwakenWeapon),
        Serve<Weapons::Reroll>(Api::RerollWeapon),
        Serve<Weapons::Combine>(Api::CombineWeapon),
        Serve<Weapons::CombineAll>(Api::CombineAllWeapons),
        Serve<Armory::Lock>(Api::LockArmor),
        Serve<Armory::Dismantle>(Api::DismantleArmor),
        Serve<Armory::DismantleAll>(Api::DismantleAllArmor),
        Serve<Supplies::Collect>(Api::CollectSupply),
        Serve<Supplies::Open>(Api::OpenSupply),
        Serve<Supplies::Choose>(Api::ChooseArmor),
        Serve<Supplies::Upgrade>(Api::UpgradeSupply),
        Serve<Supplies::Shorten>(Api::ShortenSupplyUpgrade),
        Serve<Supplies::Complete>(Api::CompleteSupplyUpgrade),

        Serve<Summons::Buy, eGachaType::Weapon>(Api::SummonWeapons),
        Serve<Summons::SummonForAdvertisement, eGachaType::Weapon>(Api::SummonWeaponsForAd),
        Serve<Summons::ClaimReward, eGachaType::Weapon>(Api::WeaponSummonReward),
        Serve<Summons::Buy, eGachaType::Skill>(Api::SummonSkills),
        Serve<Summons::SummonForAdvertisement, eGachaType::Skill>(Api::SummonSkillsForAd),
        Serve<Summons::ClaimReward, eGachaType::Skill>(Api::SkillSummonReward),
        Serve<Summons::Buy, eGachaType::Pet>(Api::SummonPets),
        Serve<Summons::SummonForAdvertisement, eGachaType::Pet>(Api::SummonPetsForAd),
        Serve<Summons::ClaimReward, eGachaType::Pet>(Api::PetSummonReward),
        Serve<Summons::Buy, eGachaType::Treasure>(Api::SummonTreasures),

        Serve<Boxes::Open>(Api::OpenBox),
        Serve<Boxes::Choices>(Api::BoxChoices),
        Serve<Boxes::OpenChosen>(Api::OpenChoiceBox),

        Serve<Dungeons::HandleResult, eBattleType::GoldDungeon>(Api::GoldDungeon),
        Serve<Dungeons::HandleResult, eBattleType::EnhanceStoneDungeon>(Api::ReinStoneDungeon),
        Serve<Dungeons::HandleResult, eBattleType::PetDungeon>(Api::PetDungeon),
        Serve<Dungeons::HandleResult, eBattleType::AwakenStoneDungeon>(Api::AwakenStoneDungeon),
        Serve<Dungeons::HandleResult, eBattleType::RelicDungeon>(Api::RelicDungeon),
        Serve<Dungeons::HandleResult, eBattleType::AwakenDungeon>(Api::AwakenDungeon),
        Serve<Dungeons::HandleRobotLabResult>(Api::RobotDungeon),

        Serve<Night::HandleResult>(Api::ReportNight),
        Serve<Night::BuyBonus>(Api::BuyNightBonus),
        Serve<Night::BrewPotion>(Api::BrewPotion),
        Serve<Night::EmptyPotion>(Api::EmptyPotion),
        Serve<Night::UsePotion>(Api::UsePotion),

        Serve<Arena::HandleFighter>(Api::SendFighter),
        Serve<Arena::Ranks>(Api::ArenaRanking, CardOnly),
        Serve<Arena::Join>(Api::JoinDuel),
        Serve<Arena::HandleResult>(Api::ReportDuel),
        Serve<Arena::ClaimDuelRewards>(Api::ClaimDuelRewards),
        Serve<Arena::ClaimTierRewards>(Api::ClaimTierRewards),
        Serve<Arcade::Season>(Api::ArcadeSeason),
        Serve<Arcade::LastSeason>(Api::LastArcadeSeason),
        Serve<Arcade::HandleResult>(Api::ReportArcade),
        Serve<Arcade::ClaimRankReward>(Api::ClaimArcadeRank),
        Serve<Tower::Join>(Api::JoinFloor),
        Serve<Tower::HandleResult>(Api::ReportFloor),

        Serve<Guilds::Info>(Api::GuildInfo),
        Serve<Guilds::List>(Api::Guilds, CardOnly),
        Serve<Guilds::Search>(Api::SearchGuild, CardOnly),
        Serve<Guilds::Details>(Api::GuildMembers, CardOnly),
        Serve<Guilds::Create>(Api::CreateGuild),
        Serve<Guilds::Join>(Api::JoinGuild),
        Serve<Guilds::CancelRequest>(Api::CancelJoinRequest, CardOnly),
        Serve<Guilds::CheckIn>(Api::AttendGuild),
        Serve<Guilds::SetMessage>(Api::SetGuildMessage),
        Serve<Guilds::Edit>(Api::EditGuild),
        Serve<Guilds::Leave>(Api::LeaveGuild),
        Serve<Guilds::Disband>(Api::DisbandGuild),
        Serve<GuildManagement::ListRequests>(Api::JoinRequests, CardOnly),
        Serve<GuildManagement::DecideRequests>(Api::AnswerJoinRequests, CardOnly),
        Serve<GuildManagement::Appoint>(Api::DelegateGuild),
        Serve<GuildManagement::Banish>(Api::BanishMember),
        Serve<GuildActivities::ClaimQuests>(Api::ClaimGuildQuests),
        Serve<GuildActivities::Donate>(Api::DonateToFacility),
        Serve<Raid::GuildRanking>(Api::GuildRanking, CardOnly),
        Serve<Raid::MemberRanking>(Api::GuildMemberRanking, CardOnly),
        Serve<Raid::ClaimSeasonReward>(Api::ClaimRaidSeason),
        Serve<Raid::HandleResult>(Api::ReportRaid),

        Serve<Books::Upgrade>(Api::UpgradeBook),
        Serve<Books::UpgradeSet>(Api::UpgradeBookSet),
        Serve<Wardrobe::WearOutfit>(Api::WearOutfit),
        Serve<Wardrobe::WearWeaponSkin>(Api::WearWeaponSkin),

        Serve<SkillsAndPets::EnhanceSkill, GoodsType::ActiveSkill>(Api::EnhanceActiveSkill),
        Serve<SkillsAndPets::EnhanceSkill, GoodsType::PassiveSkill>(Api::EnhancePassiveSkill),
        Serve<SkillsAndPets::AwakenSkill, GoodsType::ActiveSkill>(Api::AwakenActiveSkill),
        Serve<SkillsAndPets::AwakenSkill, GoodsType::PassiveSkill>(Api::AwakenPassiveSkill),
        Serve<SkillsAndPets::AwakenAllSkills, GoodsType::ActiveSkill>(Api::AwakenAllActiveSkills),
        Serve<SkillsAndPets::AwakenAllSkills, GoodsType::PassiveSkill>(Api::AwakenAllPassiveSkills),
        Serve<SkillsAndPets::EnhancePet>(Api::EnhancePet),
        Serve<SkillsAndPets::AwakenPet>(Api::AwakenPet),
        Serve<Expeditions::Start>(Api::StartExpedition),
        Serve<Expeditions::Cancel>(Api::CancelExpedition),
        Serve<Expeditions::Complete>(Api::CompleteExpedition),

        Serve<Quests::ClaimDaily>(Api::ClaimDailyQuest),
        Serve<Quests::ClaimAllDaily>(Api::ClaimDailyQuests),
        Serve<Quests::ClaimRepeat>(Api::ClaimRepeatQuest),
        Serve<Quests::ClaimAllRepeat>(Api::ClaimRepeatQuests),
        Serve<Quests::ClaimMission>(Api::ClaimMission),

        Serve<Events::ClaimQuest>(Api::ClaimEventQuest),
        Serve<Events::ClaimQuests>(Api::ClaimEventQuests),
        Serve<Events::Trade>(Api::TradeEvent),
        Serve<Events::Spin>(Api::SpinWheel),
        Serve<Events::ClaimSpinReward>(Api::SpinReward),
        Serve<Events::WaterSeedling>(Api::WaterSeedling),
        Serve<Events::ClaimGift>(Api::OpeningGift),

        Serve<Shop::Buy>(Api::BuyOffer),
        Serve<Passes::Claim>(Api::ClaimPass),
        Serve<Boosts::Raise>(Api::RaiseBoost),
        Serve<Attendance::Info>(Api::Attendance),
        Serve<Attendance::ClaimGift>(Api::Attend),
        Serve<Mail::List>(Api::Mails),
        Serve<Mail::ListPast>(Api::PastMails),
        Serve<Mail::ReadOne>(Api::ReadMail),
        // Earlier clients send no body, so it isn't read.
        Serve<Mail::ReadAll>(Endpoint<NoBody, nMailGetReturn>{Api::ReadAllMails.path}),
        Serve<Mail::UseCoupon>(Api::UseCoupon),

        Serve<Resets::Missions>(TestApi::ResetMissions),
        Serve<Resets::AllGoods>(TestApi::ResetAllGoods),
        Serve<Resets::Goods>(TestApi::ResetGoods),
    };
    return routes;
}
