#pragma once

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
#include "data/store/tower.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

// Every family of the store. By its line here it is defined, emptied, and compared across a restart.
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
