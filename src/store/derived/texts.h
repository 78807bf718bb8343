#pragma once

#include <cstdint>
#include <string>
#include <string_view>

enum class eCondition;
enum class eEffectType;
enum class eMoveType;
enum class eRefreshType;
enum class eSkillDebuff;
struct LevelTier;
struct nAchievement;

// Texts that need the store: names of goods, effects, skills, conditions and screens. Names and descriptions
// of goods are empty for unknown types.
namespace FormatString {

std::string GetGoodsName(int type, int id);
std::string GetGoodsNameByRarity(int type, int id, int rarity);  // Names armor that isn't in the store, too.
std::string GetGoodsDescription(int type, int id);
// Returns the number of a box's description. Several boxes share one.
int GetBoxDescriptionId(int id);
std::string GetSetName(int type, int id);  // The name of a set of outfits or weapon skins.

std::string TextEffectTitle(eEffectType type);
std::string TextEffectValue(eEffectType type, int64_t value);
// Example: Attack bonus +12.34%
std::string TextEffectTitleValue(eEffectType type, int64_t value, bool breakLine = false,
                                 bool richText = false);
std::string TextEffectTitleValuesInLines(eEffectType type1, int64_t value1, eEffectType type2,
                                         int64_t value2);
std::string TextEffectTitleValuesComma(eEffectType type1, int64_t value1, eEffectType type2, int64_t value2);
// No screen uses these two.
std::string TextDebuffTitle(eSkillDebuff type);
std::string TextDebuffValue(eSkillDebuff type, int value, float time);

std::string TextActiveEffect(int id);
std::string TextPassiveEffect(int id);
// A skill gains two effects by awakenings. `step` is 1 for the first and 2 for the second.
std::string TextActiveSkillAwaken(int id, int step);
std::string TextPassiveSkillAwaken(int id, int step);

std::string TextTierProgress(const LevelTier& tier);  // Examples: 40 / 50, 180 / Max

std::string TextCondition(eCondition kind, int value);
std::string TextConditionValue(eCondition kind, int value);
std::string TextConditionRate(const nAchievement& achievement);  // Example: 3 / 10
std::string TextMoveContents(eMoveType type);                    // The name of the screen that a jump opens.
std::string TextOpenStageClear(int stage);                       // Example: Unlocks after stage 3-10.
std::string TextNeedStageClear(int stage);                       // Example: Clear stage 3-10 first.
std::string TextShopPeriod(eRefreshType refreshType, int refreshValue);  // Example: Month
std::string TextShopLimit(eRefreshType refreshType, int refreshValue, int remaining, int limit);

// Markup in the names and messages of players has no effect. `system` is true for messages of the game
// itself.
const char* GetChatColor(int title, bool system);
// Returns a line such as "Ann: Hello", and cuts long ones.
std::string GetChatMessageSmall(int title, std::string_view name, std::string_view message, bool system);
std::string GetChatName(int title, std::string_view name, bool system);

}  // namespace FormatString
