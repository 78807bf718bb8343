/*
 * Stores the constants, the player's record and the outfit, and turns gained experience into
 * levels. AddPlayerExp and GetPlayerExpFraction share the cost formula in GetExpForNextLevel and
 * the limit in Const, so the constants must be loaded before either is used with a record.
 */
#include "store/families/player.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/changes.h"
#include "store/families/goods.h"
#include "store/families/passes.h"

namespace DataHandler {

void LoadConstants(std::optional<dConst> constants) {
    if (!constants) return;
    Const = *constants;
    // A stage's id has two digits for its number in the area.
    Const->stageMax = std::clamp(Const->stageMax, 1, 99);
}

void SetPlayData(cPlayData record) {
    // AfterRead runs on the local copy, so PlayData gets the record only when that step is done.
    record.AfterRead();
    PlayData = std::move(record);
    player.day = TimeUtils::Today().Date();
}

// Without a record, an outfit that is already loaded stays. The default one is used only if there
// is none yet.
void SetPlayCostume(std::optional<cPlayCostume> record) {
    if (record)
        PlayCostume = *record;
    else if (!PlayCostume)
        PlayCostume = cPlayCostume();
    Changes::Report(Change::Looks);
}

BigInt CalcBattlePower(const BigInt& attack, const BigInt& health) {
    return attack * 5 + health;
}

BigInt GetExpForNextLevel(int level) {
    // Level 1 needs 0 + 449 + 50 = 499, and level 10 needs 50 + 4495 + 50 = 4595. Both the half
    // and the float product are cut to whole numbers. The int64_t keeps the square from
    // overflowing an int.
    return int64_t{level} * level / 2 + int64_t(float(level) * 449.5f) + 50;
}

bool AddPlayerExp(BigInt added) {
    if (!PlayData) return false;
    const int maxLevel = Const->playerMaxLv;
    BigInt need = GetExpForNextLevel(PlayData->playerLv);
    if (PlayData->playerLv > maxLevel || (PlayData->playerLv == maxLevel && PlayData->playerExp >= need))
        return false;
    int levels = 0;
    while (true) {
        const BigInt remaining = need - PlayData->playerExp;
        // Experience that exactly fills the bar counts as a level up and leaves 0. For example,
        // level 1 with 400 of 499 gains 150: 99 of it completes the level, and the other 51 go to
        // level 2, which needs 951.
        if (remaining > added) {
            PlayData->playerExp += added;
            break;
        }
        if (PlayData->playerLv >= maxLevel) {
            PlayData->playerExp = need;  // The bar of the highest level stays full.
            break;
        }
        added -= remaining;
        PlayData->playerLv++;
        PlayData->playerExp = 0;
        levels++;
        need = GetExpForNextLevel(PlayData->playerLv);
    }
    MarkHoldingsChanged();
    if (levels > 0) {
        // These steps run once after the loop, so several levels gained together give one level-up
        // report, with the final level.
        SetPassProgress(eCondition::PlayerLv, PlayData->playerLv);
        AddLevelPoints(levels);
        RefreshStrength();  // A stat may have been unlocked.
        Changes::Report(Change::LevelUp, PlayData->playerLv);
    }
    Changes::Report(Change::Experience);
    return levels > 0;
}

float GetPlayerExpFraction() {
    if (!PlayData) return 0;
    const BigInt need = GetExpForNextLevel(PlayData->playerLv);
    const int maxLevel = Const->playerMaxLv;
    if (PlayData->playerLv > maxLevel || (PlayData->playerLv == maxLevel && PlayData->playerExp >= need))
        return 1;
    // The scaling comes before the division, so that the quotient keeps digits of the fraction. It
    // is undone afterwards in float.
    return (PlayData->playerExp * dConst::RateMaxBi / need).ToFloat() / dConst::RateMaxFloat;
}

}  // namespace DataHandler
