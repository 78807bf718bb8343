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
#include "server/features/guild/activities.h"
#include "server/features/guild/guilds.h"
#include "server/features/guild/members.h"
#include "server/features/guild/raid.h"
#include "server/features/hub/awakening.h"
#include "server/features/hub/masks.h"
#include "server/features/hub/robots.h"
#include "server/features/mail.h"
#include "server/features/night.h"
#include "server/features/passes.h"
#include "server/features/pets/collections.h"
#include "server/features/pets/expeditions.h"
#include "server/features/profile.h"
#include "server/features/progress.h"
#include "server/features/quests.h"
#include "server/features/resets.h"
#include "server/features/shop.h"
#include "server/features/summons.h"
#include "server/features/supplies.h"
#include "server/features/tower.h"
#include "server/features/training.h"
#include "server/features/wardrobe.h"
#include "server/route.h"

// A new operation is one row here and its handler in `features/`.
std::span<const Route> Routes() {
    using enum Access;
    static constexpr Route routes[] = {
        Serve<Account::GameInfo>(Api::GameInfo, Everyone),
        Serve<Account::MasterLogin>(Api::MasterLogin, SignedIn),
        Serve<Account::Login>(Api::Login, SignedIn),
        Serve<Account::SystemData>(Api::SystemData, SignedIn),
        Serve<Account::PlayData>(Api::PlayData),
        Serve<Account::Remove>(Api::RemovePlayer, SignedIn),
        Serve<Account::RemoveAccount>(Api::RemoveAccount, SignedIn),
        Serve<Mail::Notices>(Api::Notices, Card),
        Serve<Mail::ChatNotices>(Api::ChatNotices, Card),
        Serve<Chat::Since>(Api::ChatSince, Card),
        Serve<Chat::Say>(Api::Say),
        Serve<Chat::Report>(Api::ReportMessage, Card),

        Serve<Progress::Save>(Api::Save),
        Serve<Progress::ClearStage>(Api::ClearStage),
        Serve<Progress::SaveBooks>(Api::SaveBooks),
        Serve<Progress::CheckGoldLevel>(Api::EnhanceByGold),
        Serve<Progress::CheckPointLevel>(Api::EnhanceByPoints),
        Serve<Training::ResetPoints>(Api::ResetPoints),
        Serve<Training::EnhanceTreasure>(Api::EnhanceTreasure),
        Serve<Training::SellTreasure>(Api::SellTreasure),
        Serve<Profile::Rename>(Api::Rename),
        Serve<Profile::Other>(Api::OtherPlayer),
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
        Serve<Masks::PutOn>(Api::EnhanceMask),
        Serve<Robots::Enhance>(Api::EnhanceRobot),
        Serve<Robots::CollectBolts>(Api::CollectBolts),
        Serve<Robots::UpgradeMine>(Api::UpgradeMine),

        Serve<Weapons::Equip>(Api::EquipWeapon),
        Serve<Weapons::Enhance>(Api::EnhanceWeapon),
        Serve<Weapons::Awaken>(Api::AwakenWeapon),
        Serve<Weapons::Reroll>(Api::RerollWeapon),
        Serve<Weapons::Combine>(Api::ComposeWeapon),
        Serve<Weapons::CombineAll>(Api::ComposeAllWeapons),
        Serve<Armory::Lock>(Api::LockArmor),
        Serve<Armory::Dissolve>(Api::DissolveArmor),
        Serve<Armory::DissolveAll>(Api::DissolveAllArmor),
        Serve<Supplies::Collect>(Api::CollectSupply),
        Serve<Supplies::Open>(Api::OpenSupply),
        Serve<Supplies::Choose>(Api::ChooseArmor),
        Serve<Supplies::Upgrade>(Api::UpgradeSupply),
        Serve<Supplies::Shorten>(Api::ShortenSupplyUpgrade),
        Serve<Supplies::Complete>(Api::CompleteSupplyUpgrade),

        Serve<Summons::Of<eGachaType::Weapon>::Bought>(Api::SummonWeapons),
        Serve<Summons::Of<eGachaType::Weapon>::Watched>(Api::SummonWeaponsForAd),
        Serve<Summons::Of<eGachaType::Weapon>::Reward>(Api::WeaponSummonReward),
        Serve<Summons::Of<eGachaType::Skill>::Bought>(Api::SummonSkills),
        Serve<Summons::Of<eGachaType::Skill>::Watched>(Api::SummonSkillsForAd),
        Serve<Summons::Of<eGachaType::Skill>::Reward>(Api::SkillSummonReward),
        Serve<Summons::Of<eGachaType::Pet>::Bought>(Api::SummonPets),
        Serve<Summons::Of<eGachaType::Pet>::Watched>(Api::SummonPetsForAd),
        Serve<Summons::Of<eGachaType::Pet>::Reward>(Api::PetSummonReward),
        Serve<Summons::Of<eGachaType::Treasure>::Bought>(Api::SummonTreasures),

        Serve<Boxes::Open>(Api::OpenBox),
        Serve<Boxes::Choices>(Api::BoxChoices),
        Serve<Boxes::OpenChosen>(Api::OpenChoiceBox),

        Serve<Dungeons::Report<eBattleType::GoldDungeon>>(Api::GoldDungeon),
        Serve<Dungeons::Report<eBattleType::EnhanceStoneDungeon>>(Api::ReinStoneDungeon),
        Serve<Dungeons::Report<eBattleType::PetDungeon>>(Api::PetDungeon),
        Serve<Dungeons::Report<eBattleType::AwakenStoneDungeon>>(Api::AwakenStoneDungeon),
        Serve<Dungeons::Report<eBattleType::RelicDungeon>>(Api::RelicDungeon),
        Serve<Dungeons::Report<eBattleType::AwakenDungeon>>(Api::AwakenDungeon),
        Serve<Dungeons::ReportRobotTrial>(Api::RobotDungeon),

        Serve<Night::Judge>(Api::ReportNight),
        Serve<Night::SellBonus>(Api::BuyNightBonus),
        Serve<Night::Brew>(Api::BrewPotion),
        Serve<Night::Empty>(Api::EmptyPotion),
        Serve<Night::Use>(Api::UsePotion),

        Serve<Arena::TakeFighter>(Api::SendFighter),
        Serve<Arena::Ranks>(Api::ArenaRanking, Card),
        Serve<Arena::Join>(Api::JoinDuel),
        Serve<Arena::Judge>(Api::ReportDuel),
        Serve<Arena::ClaimDuels>(Api::ClaimDuels),
        Serve<Arena::ClaimTier>(Api::ClaimTier),
        Serve<Arcade::Season>(Api::ArcadeSeason),
        Serve<Arcade::LastSeason>(Api::LastArcadeSeason),
        Serve<Arcade::TakeResult>(Api::ReportArcade),
        Serve<Arcade::ClaimRank>(Api::ClaimArcadeRank),
        Serve<Tower::Join>(Api::JoinFloor),
        Serve<Tower::Judge>(Api::ReportFloor),

        Serve<Guilds::Info>(Api::GuildInfo),
        Serve<Guilds::List>(Api::Guilds, Card),
        Serve<Guilds::Search>(Api::SearchGuild, Card),
        Serve<Guilds::Details>(Api::GuildMembers, Card),
        Serve<Guilds::Found>(Api::CreateGuild),
        Serve<Guilds::Join>(Api::JoinGuild),
        Serve<Guilds::Withdraw>(Api::WithdrawJoin, Card),
        Serve<Guilds::CheckIn>(Api::AttendGuild),
        Serve<Guilds::SetMessage>(Api::SetGuildMessage),
        Serve<Guilds::Edit>(Api::EditGuild),
        Serve<Guilds::Leave>(Api::LeaveGuild),
        Serve<Guilds::Break>(Api::BreakGuild),
        Serve<Members::Requests>(Api::JoinRequests, Card),
        Serve<Members::Decide>(Api::DecideJoins, Card),
        Serve<Members::Appoint>(Api::Delegate),
        Serve<Members::Banish>(Api::Banish),
        Serve<GuildActivities::ClaimQuests>(Api::ClaimGuildQuests),
        Serve<GuildActivities::Donate>(Api::Donate),
        Serve<Raid::Guilds>(Api::GuildRanking, Card),
        Serve<Raid::Members>(Api::GuildMemberRanking, Card),
        Serve<Raid::ClaimSeason>(Api::ClaimRaidSeason),
        Serve<Raid::TakeResult>(Api::ReportRaid),

        Serve<Books::Upgrade>(Api::UpgradeBook),
        Serve<Books::UpgradeSet>(Api::UpgradeBookSet),
        Serve<Wardrobe::WearOutfit>(Api::WearOutfit),
        Serve<Wardrobe::WearWeaponLook>(Api::WearWeaponLook),

        Serve<Collections::EnhanceSkill<GoodsType::ActiveSkill>>(Api::EnhanceActiveSkill),
        Serve<Collections::EnhanceSkill<GoodsType::PassiveSkill>>(Api::EnhancePassiveSkill),
        Serve<Collections::AwakenSkill<GoodsType::ActiveSkill>>(Api::AwakenActiveSkill),
        Serve<Collections::AwakenSkill<GoodsType::PassiveSkill>>(Api::AwakenPassiveSkill),
        Serve<Collections::AwakenAllSkills<GoodsType::ActiveSkill>>(Api::AwakenAllActiveSkills),
        Serve<Collections::AwakenAllSkills<GoodsType::PassiveSkill>>(Api::AwakenAllPassiveSkills),
        Serve<Collections::EnhancePet>(Api::EnhancePet),
        Serve<Collections::AwakenPet>(Api::AwakenPet),
        Serve<Expeditions::Start>(Api::StartPetSearch),
        Serve<Expeditions::Cancel>(Api::CancelPetSearch),
        Serve<Expeditions::Complete>(Api::CompletePetSearch),

        Serve<Quests::ClaimDaily>(Api::ClaimDailyQuest),
        Serve<Quests::ClaimAllDaily>(Api::ClaimDailyQuests),
        Serve<Quests::ClaimRepeat>(Api::ClaimRepeatQuest),
        Serve<Quests::ClaimAllRepeat>(Api::ClaimRepeatQuests),
        Serve<Quests::ClaimMission>(Api::ClaimMission),

        Serve<Events::ClaimQuest>(Api::ClaimEventQuest),
        Serve<Events::ClaimQuests>(Api::ClaimEventQuests),
        Serve<Events::Trade>(Api::TradeEvent),
        Serve<Events::Spin>(Api::SpinWheel),
        Serve<Events::SpinReward>(Api::SpinReward),
        Serve<Events::Raise>(Api::WaterSeedling),
        Serve<Events::Gift>(Api::OpeningGift),

        Serve<Shop::Buy>(Api::BuyOffer),
        Serve<Passes::Claim>(Api::ClaimPass),
        Serve<Boosts::Raise>(Api::RaiseBoost),
        Serve<Attendance::Info>(Api::Attendance),
        Serve<Attendance::Get>(Api::Attend),
        Serve<Mail::List>(Api::Mails),
        Serve<Mail::Past>(Api::PastMails),
        Serve<Mail::ReadOne>(Api::ReadMail),
        Serve<Mail::ReadAll>(Api::ReadAllMails),
        Serve<Mail::UseCoupon>(Api::UseCoupon),

        Serve<Resets::Missions>(TestApi::ResetMissions),
        Serve<Resets::AllGoods>(TestApi::ResetAllGoods),
        Serve<Resets::Goods>(TestApi::ResetGoods),
    };
    return routes;
}
