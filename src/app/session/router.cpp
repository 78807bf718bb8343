#include "app/session/router.h"

#include "app/screens.h"
#include "battle/battle_manager.h"
#include "data/records/battle_type.h"
#include "data/records/move_type.h"
#include "ui/main/game_ui_mgr.h"

namespace {

// Which screen answers which codes; both ends belong to the range.
struct Range {
    eMoveType from, to;
    const char* screen;
};
constexpr Range ranges[] = {
    {eMoveType::EnhanceGold, eMoveType::Treasure, "EnhanceMgr"},
    {eMoveType::Awaken, eMoveType::Mine, "GrowthMgr"},
    {eMoveType::GachaWeapon, eMoveType::GachaTreasure, "GachaMgr"},
    {eMoveType::BagWeapon, eMoveType::ArmorGlove, "BagMgr"},
    {eMoveType::BagConsume, eMoveType::BagConsume, "BagMgr"},
    {eMoveType::SkillActive, eMoveType::SkillPassive, "SkillMgr"},
    {eMoveType::QuestDaily, eMoveType::QuestRepeat, "QuestMgr"},
    {eMoveType::CostumeCloth, eMoveType::CostumeWeapon, "CustomizeMgr"},
    {eMoveType::Book, eMoveType::Book, "BookMgr"},
    {eMoveType::Pass, eMoveType::Pass, "PassMgr"},
    {eMoveType::Pet, eMoveType::PetSearch, "PetMgr"},
    {eMoveType::DgGold, eMoveType::DgPet, "BattleContentsMgr"},
    {eMoveType::DgRelic, eMoveType::DgRelic, "BattleContentsMgr"},
    {eMoveType::ProfileIcon, eMoveType::ProfileTitleEtc, "ProfileMgr"},
    {eMoveType::ShopEventPack, eMoveType::ShopArcade, "ShopMgr"},
    {eMoveType::Supply, eMoveType::Supply, "SupplyMgr"},
    {eMoveType::Pvp, eMoveType::Pvp, "PvpMgr"},
    {eMoveType::Arcade, eMoveType::Arcade, "ArcadeMgr"},
    {eMoveType::HordeNight, eMoveType::HordeNight, "HordeNightMgr"},
    {eMoveType::Tower, eMoveType::Tower, "TowerMgr"},
    {eMoveType::Guild, eMoveType::Guild, "GuildMgr"},
    {eMoveType::AdBuff, eMoveType::AdBuff, "AdBuffMgr"},
    {eMoveType::Attend, eMoveType::Attend, "AttendMgr"},
    {eMoveType::SettingSys, eMoveType::SettingId, "Preferences"},
};

}  // namespace

const ScreenEntry* Router::Target(int content) {
    const auto code = static_cast<eMoveType>(content);
    for (const Range& range : ranges)
        if (range.from <= code && code <= range.to) return Screens::Find(range.screen);
    return nullptr;
}

void Router::MoveContent(int content) {
    if (BattleManager::GetBattleType() != eBattleType::Stage) return;
    GameUIMgr::SbtnBackAll(false);
    if (const ScreenEntry* screen = Target(content); screen && screen->jump) screen->jump(content);
}
