#pragma once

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
#include "store/families/night.h"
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
#include "store/families/tower.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"

// All families of the store. The list defines them, resets them, and lets a test compare them before and
// after a restart.
#define FAMILIES(DO)               \
    DO(ArcadeState, arcade)        \
    DO(ArmorState, armors)         \
    DO(AwakeningState, awakening)  \
    DO(BookState, books)           \
    DO(BoostState, boosts)         \
    DO(CharStatState, charStats)   \
    DO(ConditionState, conditions) \
    DO(WardrobeState, wardrobe)    \
    DO(DungeonState, dungeons)     \
    DO(EventState, events)         \
    DO(SummonState, summons)       \
    DO(InventoryState, inventory)  \
    DO(GuildState, guild)          \
    DO(MailState, mail)            \
    DO(MaskState, masks)           \
    DO(NightState, night)          \
    DO(NoticeState, notices)       \
    DO(PassState, passes)          \
    DO(PetState, pets)             \
    DO(PlayerState, player)        \
    DO(PresetState, presets)       \
    DO(ProfileState, profile)      \
    DO(ArenaState, arena)          \
    DO(QuestState, quests)         \
    DO(RobotState, robots)         \
    DO(ShopState, shop)            \
    DO(SkillState, skills)         \
    DO(StageState, stages)         \
    DO(SupplyState, supply)        \
    DO(TowerState, tower)          \
    DO(TreasureState, treasures)   \
    DO(WeaponState, weapons)
