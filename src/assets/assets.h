#pragma once

#include <string>
#include <string_view>

#include "data/records/battle_type.h"
#include "engine/draw/sprite.h"
#include "engine/skeleton/skeleton_data.h"

// Finds the icons of everything that players own and meet. Each function returns null if there is no such
// picture.
namespace Assets {

// Keys of figures, backgrounds and music. {0} is the path in the row of the monster, background or track.
constexpr const char* MonsterPath = "mon/{0}";
constexpr const char* BackgroundPath = "bg/{0}";
constexpr const char* TrackPath = "bgm/ac{0}";

// Starts to load the content and the icons. Only the first call has an effect. `server` is passed to
// AssetCatalog::SelectServer.
void Init(int server);
// Returns how many loads must still end before the game can start. The game doesn't wait for the last one, so
// the count ends at -1. Loads that failed have ended, too.
int LoadingCount();
void Close();  // Releases the icons, so that Init can run again.

SpriteRef GetIcon(int type, int id);              // Works for all goods.
SpriteRef GetIcon(int type, int id, int rarity);  // Needs no id for weapons, armor and player icons.
SpriteRef GetGoodsIcon(int key);  // Takes the id of a currency. goodsicon.xml explains the other keys.
SpriteRef GetBagIcon(std::string_view name);
SpriteRef GetSkillActiveIcon(int id);
SpriteRef GetSkillPassiveIcon(int id);
SpriteRef GetSmallSkillActiveIcon(int id);
SpriteRef GetSmallSkillPassiveIcon(int id);
SpriteRef GetCostumeClothIcon(int id);
SpriteRef GetCostumeWeaponIcon(int id);
SpriteRef GetPetIcon(int id);
SpriteRef GetPetTypeIcon(int type);
SpriteRef GetPlayerIcon(int id);
SpriteRef GetBookIcon(int id);
SpriteRef GetEnhanceIcon(int id);
SpriteRef GetGradeIcon(int frame);  // The frame around an icon. atlasGradeIcon.xml explains the numbers.
SpriteRef GetGradeLetterIcon(int rarity);
SpriteRef GetLockIcon(bool locked);
SpriteRef GetTicketIcon(eBattleType type);  // Not used by the game today.
SpriteRef GetBanner(std::string_view name);
SpriteRef GetLocalizedBanner(std::string_view name);  // Prefers a picture in the player's language.
SpriteRef GetDungeonPanel(eBattleType type);          // A mode's picture, or the Gold Vault's if it has none.
// The emblem and the numeral of a tier of the arena. Tiers count from 1.
SpriteRef GetDungeonTier(int tier);
SpriteRef GetDungeonTierNumeral(int tier);

}  // namespace Assets
