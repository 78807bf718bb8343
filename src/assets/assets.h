#pragma once

#include <string>
#include <string_view>

#include "data/records/battle_type.h"
#include "engine/draw/sprite.h"
#include "engine/skeleton/skeleton_data.h"

// Finds the icons of everything that players own and meet. A look-up returns null if there is no
// such picture.
namespace Assets {

// Where figures, scenery and music lie; {0} is the id or name.
constexpr const char* MonsterPath = "mon/{0}";
constexpr const char* BackgroundPath = "bg/{0}";
constexpr const char* TrackPath = "bgm/ac{0}";

// Fetches the catalog's content and then the icons, once a process. LoadingCount falls to 0 or below when
// everything has arrived or failed.
void Init(int server);
int LoadingCount();
void Close();  // forgets everything, so that Init runs again

SpriteRef GetIcon(int type, int id);              // of goods
SpriteRef GetIcon(int type, int id, int rarity);  // where the rarity is known but not the piece
SpriteRef GetGoodsIcon(int key);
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
SpriteRef GetGradeIcon(int grade);
SpriteRef GetGradeLetterIcon(int grade);
SpriteRef GetLockIcon(bool locked);
SpriteRef GetTicketIcon(eBattleType type);
SpriteRef GetBanner(std::string_view name);
SpriteRef GetLocalizedBanner(std::string_view name);  // in the player's language, where there is one
SpriteRef GetDungeonPanel(eBattleType type);
SpriteRef GetDungeonTier(int tier);
SpriteRef GetDungeonTierNumber(int tier);

}  // namespace Assets
