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
#include "data/store/night.h"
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
#include "data/store/tower.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

// Every family of the store: each is defined and emptied by its line here.
#define FAMILIES(DO)               \
    DO(ArcadeState, arcade)        \
    DO(ArmorState, armors)         \
    DO(AwakeningState, awakening)  \
    DO(BookState, books)           \
    DO(CharStatState, charStats)   \
    DO(ConditionState, conditions) \
    DO(CostumeState, costumes)     \
    DO(DungeonState, dungeons)     \
    DO(EventState, events)         \
    DO(GachaState, gacha)          \
    DO(InventoryState, inventory)  \
    DO(GuildState, guild)          \
    DO(MailState, mail)            \
    DO(MakeupState, makeup)        \
    DO(NightState, night)          \
    DO(NoticeState, notices)       \
    DO(PassState, passes)          \
    DO(PetState, pets)             \
    DO(PlayerState, player)        \
    DO(PresetState, presets)       \
    DO(ProfileState, profile)      \
    DO(PvpState, pvp)              \
    DO(QuestState, quests)         \
    DO(RobotState, robots)         \
    DO(ShopState, shop)            \
    DO(SkillState, skills)         \
    DO(StageState, stages)         \
    DO(TowerState, tower)          \
    DO(TreasureState, treasures)   \
    DO(WeaponState, weapons)

namespace DataHandler {

#define DEFINE(State, family) State family;
FAMILIES(DEFINE)
#undef DEFINE

void ResetAll() {
#define RESET(State, family) family = {};
    FAMILIES(RESET)
#undef RESET
    RefreshStrength();
}

}  // namespace DataHandler
