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

// Writes the texts that need the store: names of goods, effects, skills, conditions and screens. Unknown
// codes give an empty text.
namespace FormatString {

std::string GetGoodsName(int type, int id);
std::string GetGoodsNameByRarity(int type, int id, int rarity);  // for armor that isn't owned
std::string GetGoodsDescription(int type, int id);
int GetBoxDescriptionId(int id);           // boxes that differ only in size share a description
std::string GetSetName(int type, int id);  // of a costume set
std::string GetRewardType(int type, int key);

std::string TextEffectTitle(eEffectType type);
std::string TextEffectValue(eEffectType type, int64_t value);
std::string TextEffectTitleValue(eEffectType type, int64_t value, bool breakLine = false,
                                 bool richText = false);  // Attack +12.34%
std::string TextEffectTitleValuesInLines(eEffectType type1, int64_t value1, eEffectType type2,
                                         int64_t value2);
std::string TextEffectTitleValuesComma(eEffectType type1, int64_t value1, eEffectType type2, int64_t value2);
std::string TextDebuffTitle(eSkillDebuff type);
std::string TextDebuffValue(eSkillDebuff type, int value, float time);

std::string TextActiveEffect(int id);
std::string TextPassiveEffect(int id);  // at the player's level
std::string TextActiveSkillAwaken(int id, int step);
std::string TextPassiveSkillAwaken(int id, int step);

std::string TextTierProgress(const LevelTier& tier);  // 40 / 50, and at last 180 / Max

std::string TextCondition(eCondition kind, int value);
std::string TextConditionValue(eCondition kind, int value);
std::string TextConditionRate(const nAchievement& achievement);  // 3 / 10
std::string TextMoveContents(eMoveType type);                    // the screen that a jump opens
std::string TextOpenStageClear(int stage);
std::string TextNeedStageClear(int stage);
std::string TextShopLimit(eRefreshType refreshType, int refreshValue, int count, int limit);

// Markup in what players write has no effect: it is shown as plain text.
const char* GetChatColor(int title, bool system);
std::string GetChatMessageSmall(std::string_view userCode, int title, std::string_view name,
                                std::string_view message, bool system);
std::string GetChatName(int rank, int title, std::string_view name, bool system);

}  // namespace FormatString
